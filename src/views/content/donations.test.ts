import { expect, test } from 'vitest'
import { amountOf, toCents } from './donations'

test.each([
  ['1200.5', '1200.5', 1200.5],
  ['0.019', '0.01', 0.01],
  ['-50', '50', 50],
  ['50.', '50.', 50],
  ['.5', '.5', 0.5],
  ['0.00', '0.00', 0],
  ['', '', 0],
])('"%s" stays as "%s" in a field for amounts, and counts as %d yuan', (typed, kept, yuan) => {
  expect([toCents(typed), amountOf(kept)]).toEqual([kept, yuan])
})

test.each(['abc', '1e3', '1.234', '5元'])('"%s" is no amount', typed => expect(amountOf(typed)).toBe(0))
