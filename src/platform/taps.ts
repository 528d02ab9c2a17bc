/** As long, and as far apart, as the two taps of a double tap may be. */
const SOON = 500
const NEAR = 30

/** The page or layer that a tap meets. The way back counts as one of its own, since it means the same on every page. */
const surfaceOf = (target: Element) =>
  target.closest('[aria-label="返回"]') ? 'back' : target.closest('.van-popup, .van-overlay, .page')

interface Tap {
  at: number
  x: number
  y: number
  surface: ReturnType<typeof surfaceOf>
  /** The button under the finger, rather than the icon on it. A row of a wheel is none, as taps turn the wheel row by row. */
  control: Element | null
}

/** A closed layer fades away, and a tap on it was meant for what it showed. */
const isFading = (target: Element) => !!target.closest('[class*="-leave-active"]')
/** Nobody has read a question that is just coming up, as late as it may follow the tap that asked for it. */
const isUnread = (target: Element) => !!target.closest('.van-dialog[class*="-enter-active"]')

/**
 * Another control now lies where the first tap was. A list that unfolds above 展开 puts a row there, for example. The + beside a
 * growing number moves only a little, and the second tap still meets it. One that is gone has another in its place.
 */
const hasMovedAway = ({ control, x, y }: Tap, target: Element) =>
  control?.isConnected &&
  !isFading(control) &&
  !control.contains(target) &&
  !control.contains(document.elementFromPoint(x, y))

/**
 * A double tap means what its first tap met. When that has opened or closed a page or a layer, or has moved away, the
 * second one would press whatever lies at the same place now, and is dropped. So is a third that follows as soon: it would
 * answer the question that the first has opened.
 */
export function dropStrayTaps() {
  let last: Tap | undefined
  window.addEventListener(
    'click',
    event => {
      const { timeStamp: at, clientX: x, clientY: y, detail, target } = event
      // Keys and code click without a place.
      if (!detail || !(target instanceof Element)) return
      const surface = surfaceOf(target)
      const isSecond =
        // A mouse counts by itself.
        (event as PointerEvent).pointerType === 'mouse'
          ? detail > 1
          : last && at - last.at < SOON && Math.hypot(x - last.x, y - last.y) < NEAR
      const first = isSecond ? last : undefined
      if (
        isFading(target) ||
        isUnread(target) ||
        (first && (surface !== first.surface || hasMovedAway(first, target)))
      ) {
        event.preventDefault()
        event.stopImmediatePropagation()
        if (first) first.at = at
      } else last = { at, x, y, surface, control: target.closest('button, a, label, [role="tab"]') }
    },
    true,
  )
}
