import { Popup } from 'vant/es'
import { useLayer } from './leaving'

/** Vant's popups, and what it builds from them, are layers of the page. Loaded with each control that has one. */

const { setup } = Popup

Popup.setup = (props, context) => {
  const close = async () => {
    if (!props.beforeClose || (await props.beforeClose())) context.emit('update:show', false)
  }
  useLayer(() => props.show, close)
  // Vant would close some by itself whenever the browser moves through its history.
  return setup!(Object.create(props, { closeOnPopstate: { value: false } }), context)
}
