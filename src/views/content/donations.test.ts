import { expect, test } from 'vitest'
import { RequestError } from '@/utils/request'
import { amountOf, onlyOnce, toCents } from './donations'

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

test('what arrived without an answer is not sent again, though the server cannot be asked at once', async () => {
  let sum = 300
  let isOffline = false
  const read = async () => {
    if (isOffline) throw new RequestError('no answer')
    return sum
  }
  const once = onlyOnce()
  const append = (arrives: boolean) =>
    once(
      async () => {
        const before = await read()
        return async () => (await read()) > before
      },
      async () => {
        if (arrives) sum += 50
        isOffline = true
        throw new RequestError('no answer')
      },
    )
  for (const arrives of [false, true]) {
    await expect(append(arrives)).rejects.toThrow('no answer')
    isOffline = false
  }
  await append(true)
  expect(sum).toBe(350)
})
