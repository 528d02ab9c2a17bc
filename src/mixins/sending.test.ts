import { expect, test } from 'vitest'
import { useSending } from './sending'

test('a second tap does nothing until the first has answered or failed', async () => {
  let calls = 0
  let fail!: (error: Error) => void
  const [send, sending] = useSending(() => {
    calls++
    return new Promise<void>((_, reject) => (fail = reject))
  })

  const first = send()
  await send()
  expect(calls).toBe(1)
  expect(sending.value).toBe(true)

  fail(new Error('no answer'))
  await expect(first).rejects.toThrow('no answer')
  expect(sending.value).toBe(false)

  void send()
  expect(calls).toBe(2)
})
