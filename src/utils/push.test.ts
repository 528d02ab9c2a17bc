/*
 * Sends messages through the push service's global entry and taps the banner that appears, then
 * watches which page is opened. The listener is registered once, and its pending timer is shared
 * by all tests, so the fake clock decides when a tap takes effect.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { banner } from '@/platform/push'
import { $navigate } from './navigate'
import { clientIdWithin, getClientId, pushListener } from './push'

pushListener()

const message = (payload?: string) => ({ title: '家族通知', content: '清明祭祖', payload })
const tap = (payload?: string) => {
  globalThis.qarvel!.push(message(payload))
  banner.value!.tap()
}

beforeEach(() => {
  vi.useFakeTimers()
  // Vitest runs the returned function after each test.
  return () => vi.useRealTimers()
})

test('of several tapped messages the last one opens its page, after a pause', () => {
  const nav = vi.spyOn($navigate, 'nav').mockReturnValue()
  for (const id of [1, 2, 3]) {
    tap(`/clan/activity/details?id=${id}`)
    // 1400 ms is just short of the 1500 ms pause, so each new tap cancels the one before.
    vi.advanceTimersByTime(1400)
  }
  expect(nav).not.toHaveBeenCalled()
  vi.advanceTimersByTime(100)
  expect(nav.mock.calls).toEqual([['/clan/activity/details?id=3']])
})

test.each([
  [undefined, []],
  ['/pages/account/h5-auto?code=1', [['/pages/other/not-found']]],
  ['/no/such/page', [['/pages/other/not-found']]],
])('a message that leads to %j', (payload, opened) => {
  const nav = vi.spyOn($navigate, 'nav').mockReturnValue()
  tap(payload)
  vi.runAllTimers()
  expect(nav.mock.calls).toEqual(opened)
})

test('only messages that arrive while the app runs are shown', () => {
  globalThis.qarvel!.push({ ...message(), type: 'click' })
  expect(banner.value).toBeNull()
})

test('a browser has no client id and lets nobody wait for one', async () => {
  const callback = vi.fn()
  getClientId(callback)
  // The faked clock is never moved on, so the null cannot come from the minute running out.
  expect(await clientIdWithin(60_000)).toBeNull()
  expect(callback).not.toHaveBeenCalled()
})
