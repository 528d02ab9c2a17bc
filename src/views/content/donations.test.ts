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
  const arrived: string[] = []
  let isOffline = true
  const once = onlyOnce()
  const send = (name: string) =>
    once(
      async () => {
        if (!isOffline || name !== 'lost') arrived.push(name)
        if (isOffline) throw new RequestError('no answer')
        return { msg: 1, data: null }
      },
      async () => {
        if (isOffline) throw new RequestError('no answer')
        return arrived.includes(name)
      },
    )
  await expect(send('50')).rejects.toThrow('no answer')
  isOffline = false
  await send('50')
  expect(arrived).toEqual(['50'])

  isOffline = true
  await expect(send('lost')).rejects.toThrow('no answer')
  isOffline = false
  await send('lost')
  expect(arrived).toEqual(['50', 'lost'])
})
