import { expect, test } from 'vitest'
import { amountOf, cutToCents, inFours } from './donations'

test.each([
  ['1200.5', '1200.5', 1200.5],
  ['0.019', '0.01', 0.01],
  ['-50', '50', 50],
  ['50.', '50.', 50],
  ['.5', '.5', 0.5],
  ['0.00', '0.00', 0],
  ['', '', 0],
])('"%s" stays as "%s" in a field for amounts, and counts as %d yuan', (typed, kept, yuan) => {
  expect([cutToCents(typed), amountOf(kept)]).toEqual([kept, yuan])
})

test.each(['abc', '1e3', '1.234', '5元'])('"%s" is no amount', typed => expect(amountOf(typed)).toBe(0))

test.each([
  ['6222021402000123456', '6222 0214 0200 0123 456'],
  ['6222 0214 0200 0123', '6222 0214 0200 0123'],
  ['', ''],
])('the account "%s" reads "%s"', (number, read) => expect(inFours(number)).toBe(read))
