const isText = (target: unknown) =>
  target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement

/**
 * Vant measures a text field that grows by making it short for a moment, at every character and whenever it is tapped or left.
 * The page would lose its place meanwhile, and the tap its button, so the row around the field keeps its height.
 */
export function keepPlaceWhileTyping() {
  const hold = ({ target }: Event) => {
    const row = target instanceof HTMLTextAreaElement && target.parentElement
    if (!row) return
    row.style.minHeight = `${row.offsetHeight}px`
    requestAnimationFrame(() => (row.style.minHeight = ''))
  }
  for (const name of ['focus', 'input', 'blur']) document.addEventListener(name, hold, true)
}

/** As long as a phone's keyboard may take to open, in ms. */
const OPENING = 1000
/** The room that a line needs above and below the finger, in px. */
const AROUND = 24

/** The keyboard takes the lower half of the screen. What was tapped there to write in it comes up. */
export function showTappedLine() {
  let tapped = { at: -OPENING, line: 0 }
  window.addEventListener(
    'click',
    ({ target, clientY, timeStamp }) => {
      if (isText(target)) tapped = { at: timeStamp, line: clientY - target.getBoundingClientRect().top }
    },
    true,
  )
  window.addEventListener('resize', ({ timeStamp }) => {
    const field = document.activeElement
    if (!isText(field) || timeStamp - tapped.at > OPENING) return
    // A long text is higher than the screen, so all but the line is left out.
    const { line } = tapped
    field.style.scrollMargin = `${AROUND - line}px 0 ${line + AROUND - field.offsetHeight}px`
    field.scrollIntoView({ block: 'nearest' })
    field.style.scrollMargin = ''
  })
}

/**
 * The keys that write a Chinese word belong to the keyboard, and no page hears them: the Enter that ends it would send half a
 * text. Safari tells that one by its code alone.
 */
export function keepWritingKeys() {
  const keep = (event: KeyboardEvent) => {
    if (event.isComposing || event.keyCode === 229) event.stopPropagation()
  }
  window.addEventListener('keydown', keep, true)
}
