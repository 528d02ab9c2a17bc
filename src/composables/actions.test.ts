import { beforeEach, expect, test, vi, type MockInstance } from 'vitest'
import { api } from '@/api'
import { feedback } from '@/platform/feedback'
import type { MemorialRedirect } from '@/types/sacrifice'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'
import { onScanHandle, toChat, toReport, toSacrificeDetails } from './actions'

let nav: MockInstance<typeof $navigate.nav>

beforeEach(() => {
  nav = vi.spyOn($navigate, 'nav').mockImplementation(() => {})
  session.hold({ id: 2, token: 't' })
  feedback.toast = null
})

test.each([
  [{ vrId: 12, style: 2, id: 3 }, '/sacrifice/tomb-vr2?id=12'],
  [{ vrId: 0, style: 2, id: 0, memberId: 33 }, '/sacrifice/modern?memberId=33'],
  [{ vrId: null, style: 1, id: 4 }, '/sacrifice/abstract?id=4'],
  [{ vrId: 0, style: 9, id: 4 }, '/sacrifice/detail?id=4'],
])('a memorial %j opens %s', async (data, path) => {
  const reply = { msg: 1 as const, data: data as MemorialRedirect }
  vi.spyOn(api.sacrifice, 'redirect').mockResolvedValue(reply)
  await toSacrificeDetails(4)
  expect(nav).toHaveBeenCalledWith(path)
})

test.each([
  ['login://a b&c', '/pages/account/scan?code=a%20b%26c'],
  ['qrvl:///clan/index?id=5', '/clan/index?id=5'],
  ['qrvl:///clan/gone?id=5', '/pages/other/not-found'],
  ['qrvl:///pages/account/debug?code=1', '/pages/other/not-found'],
  ['https://example.com/clan/index?id=5', undefined],
])('a scanned %s opens %s', async (text, path) => {
  vi.useFakeTimers()
  void onScanHandle(text)
  await vi.advanceTimersByTimeAsync(900)
  vi.useRealTimers()
  expect(nav.mock.calls).toEqual(path ? [[path]] : [])
})

test('nobody chats with herself', async () => {
  await toChat('2')
  expect(feedback.toast?.title).toBe('不能和自己发消息')
  await toChat(3)
  expect(nav.mock.calls).toEqual([['/pages/chat/index?id=3']])
})

test('reports somebody in the name of who is signed in, and asks a guest to sign in first', async () => {
  await toReport(3)
  expect(nav.mock.calls).toEqual([['/pages/chat/report?userId=2&toUserId=3']])
  session.hold(null)
  const modal = vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: false, cancel: true, errMsg: '' })
  void toReport(3)
  await vi.waitFor(() => expect(modal).toHaveBeenCalled())
  expect(nav).toHaveBeenCalledTimes(1)
})
