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
