import { expect, test } from 'vitest'
import { onlyOnce } from './once'
import { RequestError } from './request'

test('what arrived without an answer is not sent again, though the server cannot be asked at once', async () => {
  let sum = 300
  let isOffline = false
  const read = async () => {
    if (isOffline) throw new RequestError('no answer')
    return sum
  }
  const once = onlyOnce()
  const append = (arrives: boolean, what?: string) =>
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
      what,
    )
  for (const arrives of [false, true]) {
    await expect(append(arrives)).rejects.toThrow('no answer')
    isOffline = false
  }
  await append(true)
  expect(sum).toBe(350)

  // The change since then was not sent yet.
  await expect(append(true, '50')).rejects.toThrow('no answer')
  isOffline = false
  await expect(append(true, '80')).rejects.toThrow('上一次提交已经成功')
  expect(sum).toBe(400)
})
