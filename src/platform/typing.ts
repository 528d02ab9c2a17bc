/**
 * Vant measures a text field that grows by making it short for a moment, at every character and whenever it is tapped or left.
 * The page would lose its place meanwhile, so the row around the field keeps its height.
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
