/** Tells whenever an element comes into view (or close to it) or leaves. Call the result to stop. */
export function watchVisible(element: Element, tell: (visible: boolean) => void, margin = 200): () => void {
  if (!globalThis.IntersectionObserver) {
    tell(true)
    return () => {}
  }
  const observer = new IntersectionObserver(entries => tell(entries.at(-1)!.isIntersecting), {
    rootMargin: `${margin}px`,
    // Pages scroll inside the window, whose own margin does not reach into them.
    scrollMargin: `${margin}px`,
  })
  observer.observe(element)
  return () => observer.disconnect()
}
