import { expect, onTestFinished, test, vi } from 'vitest'
import { callHook, pages } from '@/platform/pages'
import { $auth, $prompt, events } from '@/utils'
import { dataOf, refuse } from '@/utils/reply'
import { RequestError } from '@/utils/request'
import { inTestPage } from '../../tests/page'
import { useSending } from './useSending'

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

test.each([
  { act: () => dataOf({ msg: 0, msbox: '手机号错误' }), text: '手机号错误' },
  { act: () => dataOf(false), text: '操作失败，请重试' },
  { act: () => refuse(), text: '操作失败，请重试' },
])('a refusal ends the action, is told as "$text", and leaves the button free', async ({ act, text }) => {
  const toast = vi.spyOn($prompt, 'toast').mockReturnValue()
  const after = vi.fn()
  const [send, sending] = useSending(async () => {
    act()
    after()
  })

  await expect(send()).resolves.toBeUndefined()
  expect(toast.mock.calls).toEqual([[text]])
  expect(after).not.toHaveBeenCalled()
  expect(sending.value).toBe(false)
})

test('pages hear of a lost answer, for what they show may have changed all the same', async () => {
  const heard = vi.fn()
  onTestFinished(events.on('answer-lost', heard))
  const errors = [new RequestError('no answer'), new RequestError('not signed in', 401), new Error('a fault')]
  for (const error of errors) await expect(useSending(() => Promise.reject(error))[0]()).rejects.toBe(error)
  expect(heard).toHaveBeenCalledTimes(1)
})

test('the pages below hear of an answer that comes after their user went back to them', async () => {
  const heard = vi.fn()
  onTestFinished(events.on('answer-lost', heard))
  let answer!: () => void
  const wait = () => new Promise(resolve => setTimeout(resolve))
  function closeWhileSending() {
    const [send] = inTestPage(() => useSending(() => new Promise<void>(resolve => (answer = resolve))))
    void send()
    callHook(pages.pop()!, 'unload')
  }

  // The action itself has closed the page.
  closeWhileSending()
  answer()
  await wait()
  expect(heard).not.toHaveBeenCalled()

  closeWhileSending()
  await wait()
  answer()
  await wait()
  expect(heard).toHaveBeenCalledTimes(1)
})

test('a guest is asked to sign in, and the button stays free for another try', async () => {
  const check = vi.spyOn($auth, 'check').mockReturnValueOnce(new Promise(() => {}))
  const action = vi.fn(async (id: number) => id)
  const [send, sending] = useSending(action, { signedIn: true })

  void send(1)
  await Promise.resolve()
  expect(action).not.toHaveBeenCalled()
  expect(sending.value).toBe(false)

  check.mockResolvedValue()
  // Both taps pass the question before either holds the button.
  expect(await Promise.all([send(2), send(3)])).toEqual([2, undefined])
})
