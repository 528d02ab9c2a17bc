import { expect, test } from 'vitest'
import { pageAt, positionOf, ringAround, typedPage } from './positions'

test('pages and positions agree in both directions', () => {
  expect(positionOf(3, 10, 1)).toBe(7)
  expect(positionOf(3, 10, 0)).toBe(2)
  for (const direction of [0, 1] as const)
    for (const page of [1, 4, 10]) expect(pageAt(positionOf(page, 10, direction), 10, direction)).toBe(page)
})

test('only whole numbers are pages', () => {
  expect(['12', ' 7 ', 3, '2.5', 'abc', '', '-1', '1e3'].map(typedPage)).toEqual([12, 7, 3, 0, 0, 0, 0, 0])
})

test('the places beside the shown one hold its neighbours', () => {
  expect(ringAround(0, 5, 10)).toEqual([5, 6, 4])
  expect(ringAround(2, 9, 10)).toEqual([0, 8, 9])
  expect(ringAround(1, 0, 1)).toEqual([0, 0, 0])
  expect(ringAround(1, 0, 0)).toEqual([0, 0, 0])
})
