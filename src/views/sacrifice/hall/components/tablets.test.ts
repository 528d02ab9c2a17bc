/*
 * Checks the pure functions that lay out a hall's wall: pager numbers, places on a page, the ring
 * of sections and the columns of a name.
 */
import { expect, test } from 'vitest'
import type { Tablet } from '@/types/hall'
import { beside, columnsOf, pageWindow, slotsOf } from './tablets'

test.each([
  [3, 2, '1 2 3'],
  [10, 2, '1 2 3 4 … 10'],
  [10, 5, '5 6 7 8 9 10'],
  [12, 5, '5 6 7 8 … 12'],
  [12, 12, '7 8 9 10 11 12'],
  [6, 4, '1 2 3 4 … 6'],
  [1, 1, '1'],
])('of %i pages, at page %i the pager shows %s', (total, current, shown) => {
  // At page 5 of 10 only five pages follow, so the tail 5 to 9 is shown uncut; at 5 of 12 seven
  // follow, so it stops at 8.
  const { pages, isCut } = pageWindow(current, total)
  expect([...pages, ...(isCut ? ['…'] : []), total].join(' ')).toBe(shown)
})

test('every page has thirty places but the first of the centre, where the master stands', () => {
  const tablet = { id: 5, sort: 3, name: '陈启明' } as Tablet
  const first = slotsOf([tablet], 1, 0, 1)
  // The list starts at sort 2, so the tablet with sort 3 lands at index 1.
  expect(first).toHaveLength(26)
  expect(first[1]).toBe(tablet)
  expect(first[0]).toMatchObject({ id: 0, sort: 2, name: '' })
  expect([slotsOf([], 1, 0, 2), slotsOf([], 1, 1, 1)].map(slots => slots.length)).toEqual([30, 30])
})

test('the sections form a ring', () => {
  expect([beside(0, 1), beside(2, 1), beside(1, -1), beside(2, -1)]).toEqual([2, 1, 2, 0])
})

test('long names stand in two columns, and a rare character is one', () => {
  // Four UTF-16 units but three signs; counting units would split it into two columns.
  expect(columnsOf('𠅤文远')).toEqual([['𠅤', '文', '远']])
  expect(columnsOf('欧阳淑贞氏').map(column => column.join(''))).toEqual(['欧阳淑', '贞氏'])
})
