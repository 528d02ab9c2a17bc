import { expect, test } from 'vitest'
import { onceInList, readList } from './lists'

test('rows of one list read once what they have in common, and everybody else reads it anew', () => {
  let reads = 0
  const row = (key = 'tree') => onceInList(key, () => ++reads)
  expect([row(), row()]).toEqual([1, 2])
  expect(readList(() => [row(), readList(row), row('other'), row()])).toEqual([3, 3, 4, 3])
  expect(() =>
    readList(() => {
      throw new Error(`${row()}`)
    }),
  ).toThrow('5')
  expect([row(), row()]).toEqual([6, 7])
})
