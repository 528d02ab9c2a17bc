/*
 * Checks how moved renumbers a catalog and how inLink escapes names.
 */
import { expect, test } from 'vitest'
import { inLink, moved } from './order'

test('a move changes the places of two neighbours, and none at the ends', () => {
  // The equal sorts of 5 show that places come from the index, not from the stored sort.
  const essays = [7, 8, 9].map(id => ({ id, name: '', isApp: true, sort: 5 }))
  expect(moved(essays, 1, -1)).toEqual([
    { id: 7, sort: 1 },
    { id: 8, sort: 0 },
  ])
  expect(moved(essays, 0, -1)).toEqual([])
  expect(moved(essays, 2, 1)).toEqual([])
})

test('an essay passes those that its writer may not move', () => {
  // Essay 9 skips the fixed 8 and swaps with 7, while 8 keeps place 1.
  const essays = [7, 8, 9].map(id => ({ id, name: '', isApp: true, sort: 5, isFixed: id === 8 }))
  expect(moved(essays, 2, -1)).toEqual([
    { id: 7, sort: 2 },
    { id: 9, sort: 0 },
  ])
  // Here the fixed essay comes first, so the search runs off the start.
  expect(moved(essays.slice(1), 1, -1)).toEqual([])
})

test('only reserved characters of a name are escaped in a link', () => {
  expect(inLink('家训·上卷')).toBe('家训·上卷')
  expect(new URLSearchParams(`a=${inLink('A&B=1 #2+50%')}`).get('a')).toBe('A&B=1 #2+50%')
})
