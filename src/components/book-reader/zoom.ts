import type { Ref } from 'vue'

interface Point {
  x: number
  y: number
}

const LARGEST = 3
export const clamp = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most)

/** Enlarges what an area shows with two fingers, and moves what is larger than the area about in it. */
export function useZoom(area: Ref<HTMLElement | null>, sheet: () => HTMLElement | null) {
  let scale = 1
  let x = 0
  let y = 0

  /** A page that is longer than the area begins at its top, so its middle lies this much lower. */
  const lower = () => Math.max(0, ((sheet()?.offsetHeight ?? 0) - (area.value?.clientHeight ?? 0)) / 2)

  function draw() {
    const shown = sheet()
    if (!shown || !area.value) return
    const { clientWidth, clientHeight } = area.value
    // The trimmed margins of a page's picture stay outside, however large the page is.
    const wide = (clientWidth * (scale - 1)) / 2
    const high = Math.max(0, (shown.offsetHeight * scale - clientHeight) / 2)
    x = clamp(x, -wide, wide)
    y = clamp(y, -high - lower(), high - lower())
    shown.style.transform = scale > 1 || y ? `translate3d(${x}px, ${y}px, 0) scale(${scale})` : ''
    // The picture as it is follows the fingers; drawn anew at every step, a page of many strokes would lag behind.
    shown.style.willChange = 'transform'
  }

  /** The fingers have left the page: now it is drawn sharp in its size. */
  function rest() {
    const shown = sheet()
    if (shown) shown.style.willChange = ''
  }

  return {
    isLarge: () => scale > 1,
    rest,
    pan(byX: number, byY: number) {
      x += byX
      y += byY
      draw()
    },
    /** One of two fingers moved: the point between them stays where it is on the page. */
    pinch(before: Point, now: Point, other: Point) {
      const distance = (a: Point) => Math.max(Math.hypot(a.x - other.x, a.y - other.y), 1)
      const next = clamp((scale * distance(now)) / distance(before), 1, LARGEST)
      const box = area.value!.getBoundingClientRect()
      const middle = (a: Point): Point => ({
        x: (a.x + other.x) / 2 - box.left - box.width / 2,
        y: (a.y + other.y) / 2 - box.top - box.height / 2 - lower(),
      })
      const from = middle(before)
      const to = middle(now)
      x = to.x - ((from.x - x) * next) / scale
      y = to.y - ((from.y - y) * next) / scale
      scale = next
      draw()
    },
    reset() {
      const shown = sheet()
      scale = 1
      x = y = 0
      if (shown) shown.style.transform = ''
      rest()
    },
  }
}
