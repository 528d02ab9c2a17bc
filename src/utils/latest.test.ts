import { expect, test } from 'vitest'
import { latestOnly } from './latest'

test('only what began last counts, until it is dropped', () => {
  const searches = latestOnly()
  const others = latestOnly()
  const begun = [searches.begin(), searches.begin()]
  const isOther = others.begin()
  expect(begun.map(isLatest => isLatest())).toEqual([false, true])
  searches.drop()
  expect(begun.map(isLatest => isLatest())).toEqual([false, false])
  expect(isOther()).toBe(true)
})
