import { Popup } from 'vant/es'
import { getCurrentInstance, nextTick, watch, type Ref } from 'vue'
import { keepFocus } from './dom'
import { useLayer } from './leaving'

/** Vant's popups, and what it builds from them, are layers of the page. Loaded with each control that has one. */

const { setup } = Popup

/** The style scopes of those components that draw nothing but this popup. Vant itself passes on only the nearest. */
function outerScopes() {
  const scopes: PropertyDescriptorMap = {}
  let component = getCurrentInstance()!
  while (component.parent?.subTree === component.vnode) {
    component = component.parent
    const { scopeId } = component.vnode
    if (scopeId) scopes[scopeId] = { value: '', enumerable: true }
  }
  return scopes
}

/** Whoever uses keys, or listens, comes into what opens, and back to where they were. */
function useFocus(isOpen: () => boolean) {
  const popup = getCurrentInstance()!.proxy as unknown as { popupRef: Ref<HTMLElement | undefined> }
  let giveBack = () => {}
  watch(
    isOpen,
    async open => {
      if (open) giveBack = keepFocus()
      await nextTick()
      const box = popup.popupRef.value
      const focused = document.activeElement
      const isInside = !!box?.contains(focused)
      // Some begin with a field of their own.
      if (open && !isInside) box?.focus({ preventScroll: true })
      if (!open && (isInside || focused === document.body)) giveBack()
    },
    { immediate: true },
  )
}

Popup.setup = (props, context) => {
  const close = async () => {
    if (!props.beforeClose || (await props.beforeClose())) context.emit('update:show', false)
  }
  useLayer(() => props.show, close)
  useFocus(() => props.show)
  const vantProps = Object.create(props, {
    // Vant would close some by itself whenever the browser moves through its history.
    closeOnPopstate: { value: false },
    // The shade around it is no button of its own.
    overlayProps: { get: () => ({ role: undefined, tabindex: undefined, ...props.overlayProps }) },
  })
  const attrs = Object.create(context.attrs, {
    ...outerScopes(),
    'aria-modal': { value: 'true', enumerable: true },
    // Vant's dialog gives its title where the id of one belongs.
    'aria-label': {
      get: () => context.attrs['aria-label'] ?? context.attrs['aria-labelledby'],
      enumerable: true,
    },
  })
  // Vant's dialog would take the Enter that has opened it for its answer, too.
  const emit: typeof context.emit = (event, ...args) => event !== 'keydown' && context.emit(event, ...args)
  return setup!(vantProps, { ...context, attrs, emit })
}
