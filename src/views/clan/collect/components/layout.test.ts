import { expect, test } from 'vitest'
import { household, type Kin } from './fixtures'
import { layoutHousehold, offsetOf } from './layout'

const drawn = (kin: Kin) => {
  const { cards, width, height } = layoutHousehold(household(kin))
  const places = Object.fromEntries(cards.map(({ member, left, top }) => [member.fullName, [left, top]]))
  return { places, size: [width, height], line: cards.at(-1)!.line }
}

test.each<[string, Kin, object]>([
  [
    'everybody stands at the left edge of what is below them',
    { H: { A: { A1: 0, A2: 0, wives: 1 }, B: 0, C: 0, D: { D1: 0 }, wives: 1 } },
    {
      places: {
        H: [0, 0],
        A: [0, 142],
        B: [150, 142],
        C: [235, 142],
        D: [340, 142],
        A1: [0, 284],
        A2: [85, 284],
        D1: [340, 284],
      },
      size: [425, 426],
      line: 340,
    },
  ],
  [
    'who has no children fits into the room beside',
    { H: { A: { A1: 0, A2: 0, A3: 0 }, B: 0, C: { C1: 0 } } },
    {
      places: {
        H: [0, 0],
        A: [0, 142],
        B: [85, 142],
        C: [255, 142],
        A1: [0, 284],
        A2: [85, 284],
        A3: [170, 284],
        C1: [255, 284],
      },
      size: [340, 426],
      line: 255,
    },
  ],
  [
    'a father above the head',
    { F: { H: { K: 0, wives: 1 }, S: 0, wives: 1 } },
    { places: { F: [0, 0], H: [0, 142], K: [0, 284], S: [150, 142] }, size: [235, 426], line: 150 },
  ],
  ['a lone head', { H: 0 }, { places: { H: [0, 0] }, size: [85, 142], line: 0 }],
])('%s', (_name, kin, layout) => {
  expect(drawn(kin)).toEqual(layout)
})

test('the drawing is scrolled to a marked member, and to whom a marked spouse is married', () => {
  const root = household({ H: { A: { A1: 0, wives: 1 }, B: 0, C: { C1: 0, wives: 1 } } })
  const { cards } = layoutHousehold(root)
  const [a, , c] = root.children!
  const at = (id?: number) => offsetOf(cards, id, 100, 100)
  expect(at(a!.id)).toEqual({ left: 0, top: 94 })
  expect(at(c!.wife![0]!.id)).toEqual({ left: 235 + 32 - 100, top: 94 })
  expect([at(0), at()]).toEqual([undefined, undefined])
})
