/** Tells when an element takes another size, and once at the start. Call the result to stop. */
export function watchSize(element: Element, tell: () => void): () => void {
  if (!globalThis.ResizeObserver) {
    tell()
    return () => {}
  }
  const observer = new ResizeObserver(() => tell())
  observer.observe(element)
  return () => observer.disconnect()
}

/** Keeps what stands at the lower edge of a list there when the keyboard makes it shorter, and when it has gone. */
export function keepEnd(list: HTMLElement) {
  let end = list.clientHeight
  list.addEventListener('scroll', () => (end = list.scrollTop + list.clientHeight), { passive: true })
  watchSize(list, () => (list.scrollTop = end - list.clientHeight))
}

/**
 * Phones enlarge all letters for whoever asks them to. `--letters` tells how much: where a drawing leaves no room for it, its
 * letters are divided by that.
 */
export function watchLetters() {
  const letter = document.createElement('i')
  letter.style.cssText = 'position: fixed; top: 0; visibility: hidden; font-size: 100px; line-height: 1'
  letter.ariaHidden = 'true'
  letter.textContent = '一'
  document.body.append(letter)
  watchSize(letter, () => {
    const scale = letter.offsetHeight / 100 || 1
    document.documentElement.style.setProperty('--letters', String(scale))
  })
}
