import { expect, test } from 'vitest'
import { cover, follow, frameIn, type Placement } from './placement'

const stage = { width: 375, height: 700 }
const picture = { width: 1200, height: 900 }
const square = frameIn(stage, { width: 295, height: 295 })
const tall = frameIn(stage, { width: 295, height: 413 })

test.each<[string, Placement]>([
  ['too small', { x: 187, y: 350, scale: 0, turns: 0 }],
  ['dragged away', { x: 2000, y: -2000, scale: 0.5, turns: 0 }],
  ['turned', { x: 187, y: 350, scale: 0.3, turns: 1 }],
])('a picture that is %s still fills the frame', (_, placement) => {
  for (const frame of [square, tall]) {
    const { x, y, scale, turns } = cover(picture, frame, placement)
    const [width, height] = turns ? [picture.height, picture.width] : [picture.width, picture.height]
    expect(x - (width * scale) / 2).toBeLessThanOrEqual(frame.x + 1e-6)
    expect(x + (width * scale) / 2).toBeGreaterThanOrEqual(frame.x + frame.width - 1e-6)
    expect(y - (height * scale) / 2).toBeLessThanOrEqual(frame.y + 1e-6)
    expect(y + (height * scale) / 2).toBeGreaterThanOrEqual(frame.y + frame.height - 1e-6)
  }
})

test('a taller frame shows the same part of the picture, and more above and below', () => {
  const before = { x: 150, y: 380, scale: 0.6, turns: 0 }
  const after = follow(before, square, tall)
  /** Where a frame's left edge and middle lie in the picture. */
  const seen = ({ x, y, scale }: Placement, frame: typeof tall) => [
    (frame.x - x) / scale,
    (frame.y + frame.height / 2 - y) / scale,
  ]
  seen(after, tall).forEach((value, i) => expect(value).toBeCloseTo(seen(before, square)[i]!))
})
