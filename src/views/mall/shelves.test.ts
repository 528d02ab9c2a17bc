import { expect, test } from 'vitest'
import { shelfAt } from './shelves'

test('the shelf whose beginning has gone by is read, the last one to the end', () => {
  const beginnings = [0, 400, 700]
  const read = [0, 399, 400, 401, 700, 701, 5000].map(scrolled => shelfAt(beginnings, scrolled))
  expect(read).toEqual([0, 0, 0, 1, 1, 2, 2])
})
