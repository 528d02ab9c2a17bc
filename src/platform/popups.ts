import { Popup } from 'vant/es'
import { getCurrentInstance, nextTick, useId, watch, type VNode } from 'vue'
import { focusInside, keepFocus } from './dom'
import { stayInside } from './keys'
import { useLayer } from './leaving'

/** Vant's popups, and what it builds from them, are layers of the page. Loaded with each control that has one. */

const { setup } = Popup

/** The style scopes of those components that draw nothing but this popup. Vant itself passes on only the nearest. */
function outerScopes() {
  const scopes: Record<string, string> = {}
  let component = getCurrentInstance()!
  while (component.parent?.subTree === component.vnode) {
    component = component.parent
    const { scopeId } = component.vnode
    if (scopeId) scopes[scopeId] = ''
  }
  return scopes
}

/** Headings that name a popup where its page gives it no name. */
const TITLES = 'h1, h2, h3, .van-picker__title, .van-action-sheet__header, .van-dialog__header'

/**
 * Moves the focus into a popup when it opens, keeps it there, and then gives it back, for people who use keys or listen.
 * Gives the listeners that the popup's element needs.
 */
function useFocus(isOpen: () => boolean, titleId: string) {
  let popup: HTMLElement | undefined
  const onDrawn = ({ el }: VNode) => {
    popup = el as HTMLElement
    popup.querySelector(TITLES)?.setAttribute('id', titleId)
    popup.querySelector('.van-popup__close-icon')?.setAttribute('aria-label', '关闭')
  }
  watch(
    isOpen,
    async (open, _, onClosed) => {
      if (!open) return
      const giveBack = keepFocus()
      onClosed(() => {
        const { activeElement } = document
        // A page or sheet that the popup has opened may have the focus already.
        if (popup?.contains(activeElement) || activeElement?.contains(popup!)) giveBack()
      })
      await nextTick()
      // Some begin with a field of their own.
      if (popup) focusInside(popup)
    },
    { immediate: true },
  )
  return {
    onVnodeMounted: onDrawn,
    onVnodeUpdated: onDrawn,
    onKeydown: (event: KeyboardEvent) => popup && stayInside(popup, event),
  }
}

Popup.setup = (props, context) => {
  const close = async () => {
    if (!props.beforeClose || (await props.beforeClose())) context.emit('update:show', false)
  }
  useLayer(() => props.show, close)
  const vantProps = Object.create(props, {
    // Vant would close some by itself whenever the browser moves through its history.
    closeOnPopstate: { value: false },
    // The shade around it is no button of its own.
    overlayProps: { get: () => ({ role: undefined, tabindex: undefined, ...props.overlayProps }) },
  })
  const titleId = useId()
  const ownAttrs = {
    ...outerScopes(),
    ...useFocus(() => props.show, titleId),
    'aria-modal': 'true',
    // Vant's dialog gives its title where the id of one belongs.
    get 'aria-labelledby'() {
      return context.attrs['aria-label'] ? undefined : titleId
    },
  }
  const attrs = Object.create(context.attrs, Object.getOwnPropertyDescriptors(ownAttrs))
  // Vant's dialog would take the Enter that has opened it for its answer, too.
  const emit: typeof context.emit = (event, ...args) => event !== 'keydown' && context.emit(event, ...args)
  return setup!(vantProps, { ...context, attrs, emit })
}
