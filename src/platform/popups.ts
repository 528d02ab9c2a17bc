import { Popup } from 'vant/es'
import { getCurrentInstance } from 'vue'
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

Popup.setup = (props, context) => {
  const close = async () => {
    if (!props.beforeClose || (await props.beforeClose())) context.emit('update:show', false)
  }
  useLayer(() => props.show, close)
  // Vant would close some by itself whenever the browser moves through its history.
  const vantProps = Object.create(props, { closeOnPopstate: { value: false } })
  return setup!(vantProps, { ...context, attrs: Object.create(context.attrs, outerScopes()) })
}
