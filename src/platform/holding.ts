/** As long as most phones take a touch for a tap. */
const HOLD = 600

// One finger holds one thing at a time.
let timer: ReturnType<typeof setTimeout> | undefined
let held = false

const release = () => clearTimeout(timer)

/**
 * Listeners that hear a long press, or a mouse's right button: `<li v-on="whenHeld(() => edit(item))">`. iPhones only tell
 * that a finger came down, others would open a menu of their own.
 */
export function whenHeld(action: () => unknown) {
  function hold() {
    release()
    if (!held) void action()
    held = true
  }
  return {
    pointerdown({ pointerType }: PointerEvent) {
      release()
      held = false
      if (pointerType === 'touch') timer = setTimeout(hold, HOLD)
    },
    pointerup: release,
    pointerleave: release,
    // The finger scrolls.
    pointercancel: release,
    contextmenu(event: Event) {
      event.preventDefault()
      hold()
    },
    /** The finger that held something leaves it with a tap that means nothing. */
    touchend(event: Event) {
      if (held && event.cancelable) event.preventDefault()
      held = false
    },
  }
}
