/** Vant moves these with a finger alone: pictures beside each other, also large ones, and the wheels of its pickers. */
const MOVED = '.van-swipe, .van-picker'
/** A click may move the mouse by less than this, in px. */
const STILL = 5

/** Lets a mouse drag them, too. A drag presses nothing. */
export function dragWithMouse() {
  let start: PointerEvent | undefined
  let held: Element | undefined

  function touch(name: string, { clientX, clientY }: PointerEvent) {
    const fingers = [{ clientX, clientY }]
    const touches = { changedTouches: fingers, touches: name === 'touchend' ? [] : fingers }
    held?.dispatchEvent(Object.assign(new Event(name, { bubbles: true, cancelable: true }), touches))
  }
  function release(event: PointerEvent) {
    touch('touchend', event)
    // `keepDragsOnPage` took this for a finger, and would keep trackpads from going back a page until the next one.
    if (held) document.documentElement.style.overscrollBehaviorX = ''
    held = undefined
  }

  window.addEventListener('pointerdown', event => {
    const { target, pointerType, button } = event
    const isDrag = pointerType === 'mouse' && !button && target instanceof Element && target.closest(MOVED)
    start = isDrag ? event : undefined
    held = isDrag ? target : undefined
    touch('touchstart', event)
  })
  window.addEventListener('pointermove', event =>
    event.buttons ? touch('touchmove', event) : release(event),
  )
  window.addEventListener('pointerup', release)
  // Else the browser would take the picture along.
  window.addEventListener('dragstart', event => held && event.preventDefault())
  window.addEventListener(
    'click',
    event => {
      const { detail, clientX: x, clientY: y } = event
      // Keys click without a place.
      if (!start || !detail || Math.hypot(x - start.clientX, y - start.clientY) < STILL) return
      event.preventDefault()
      event.stopImmediatePropagation()
    },
    true,
  )
}
