/** Whether a drag to the side moves an element: it is wider than what it shows, or says so by its class. */
const movesSideways = (element: Element) =>
  element.matches('.sideways, .van-swipe') ||
  (element.scrollWidth > element.clientWidth && /auto|scroll/.test(getComputedStyle(element).overflowX))

/**
 * Browsers go back a page when a drag to the right finds nothing left to scroll. Somebody who drags a tree to its edge doesn't
 * want that, so there it means nothing. Elsewhere it stays the browser's way back.
 */
export function keepDragsOnPage() {
  window.addEventListener(
    'touchstart',
    ({ changedTouches }) => {
      const { clientX, clientY } = changedTouches[0]!
      const touched = document.elementsFromPoint(clientX, clientY)
      // A toast covers the page for a moment: 保存成功, and on with the tree.
      let element = touched.find(one => !one.closest('.layer.mask')) ?? null
      while (element && !movesSideways(element)) element = element.parentElement
      document.documentElement.style.overscrollBehaviorX = element ? 'none' : ''
    },
    { capture: true, passive: true },
  )
}
