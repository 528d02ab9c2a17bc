import { expect, test } from 'vitest'
import { ref } from 'vue'
import { useZoom } from './zoom'

/** A page in an area of 300 by 400. It begins at the area's top where it is longer, else it stands in the middle. */
function open(offsetHeight: number) {
  const sized = (sizes: Partial<HTMLElement>) => {
    const element = document.createElement('div')
    for (const [name, value] of Object.entries(sizes)) Object.defineProperty(element, name, { value })
    return element
  }
  const box = () => new DOMRect(0, 0, 300, 400)
  const area = sized({ clientWidth: 300, clientHeight: 400, getBoundingClientRect: box })
  const sheet = sized({ offsetHeight })
  return { zoom: useZoom(ref(area), () => sheet), place: () => sheet.style.transform }
}

test('a page that is longer than the screen moves up to its end, and back to its top', () => {
  const { zoom, place } = open(640)
  zoom.pan(0, -1000)
  expect(place()).toBe('translate3d(0px, -240px, 0) scale(1)')
  zoom.pan(0, 1000)
  expect(place()).toBe('')
})

test.each([640, 300])('two fingers enlarge a page of %i px around the point between them', height => {
  const { zoom, place } = open(height)
  const finger = (y: number) => ({ x: 150, y })
  zoom.pinch(finger(220), finger(240), finger(200))
  const [, y, scale] = /, (-?[\d.]+)px, 0\) scale\((.*)\)/.exec(place())!.map(Number) as [0, number, number]
  expect(scale).toBe(2)
  const middle = Math.max(height, 400) / 2
  const at = (point: number) => middle + y + (point - middle) * scale
  expect(at(210)).toBeCloseTo(220)
})
