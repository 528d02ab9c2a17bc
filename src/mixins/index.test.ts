import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi, type MockInstance } from 'vitest'
import { shallowReactive } from 'vue'
import { api } from '@/api'
import { feedback } from '@/platform/feedback'
import { PAGE, pages, type Page } from '@/platform/pages'
import { useProjectStore } from '@/store/modules/project'
import type { MemorialRedirect } from '@/types/sacrifice'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'
import { usePage } from '.'

let nav: MockInstance<typeof $navigate.nav>
let redirect: MockInstance<typeof $navigate.redirect>
let error: MockInstance<typeof $prompt.error>
const settled = () => new Promise(resolve => setTimeout(resolve))

/** The page on the screen. */
function open() {
  const page = shallowReactive({ loading: true, hooks: {}, told: {} }) as unknown as Page
  pages.push(page)
  let taken!: ReturnType<typeof usePage>
  mount(
    { setup: () => ((taken = usePage()), () => null) },
    { global: { provide: { [PAGE as symbol]: page } } },
  )
  return taken
}

beforeEach(() => {
  nav = vi.spyOn($navigate, 'nav').mockImplementation(() => {})
  redirect = vi.spyOn($navigate, 'redirect').mockImplementation(() => {})
  error = vi.spyOn($prompt, 'error').mockResolvedValue()
  setActivePinia(createPinia())
  session.hold({ id: 2, token: 't' })
  feedback.toast = null
  pages.length = 0
})

test('a family page gets the client of the lineage that the server settled', async () => {
  vi.spyOn(api.project, 'auth').mockResolvedValue({ msg: 1, data: { projectId: 5, clanId: 9 } } as never)
  const page = open()
  expect(await page.projectAuth('5')).toMatchObject({ projectId: 5, clanId: 9 })
  expect(page.api.value).toMatchObject({ projectId: 5, clanId: 9 })
})

test.each([
  ['refused', () => Promise.resolve({ msg: 0, msbox: '没有权限' }), 1, 0],
  ['not answered', () => Promise.reject(new Error('no answer')), 0, 1],
])('a family page that is %s goes no further', async (_, answer, redirects, errors) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(api.project, 'auth').mockImplementation(answer as never)
  const goesOn = vi.fn()
  void open().projectAuth(5).then(goesOn)
  await settled()
  expect([redirect.mock.calls.length, error.mock.calls.length]).toEqual([redirects, errors])

  // Once the user has gone back, the page below must not pay for it.
  void open().projectAuth(5).then(goesOn)
  pages.pop()
  await settled()
  expect([redirect.mock.calls.length, error.mock.calls.length]).toEqual([redirects, errors])
  expect(goesOn).not.toHaveBeenCalled()
})

test('the held family is not asked for again, and another one that is refused gives nothing', async () => {
  const get = vi.spyOn(api.project, 'get').mockResolvedValue({ msg: 0, msbox: '没有权限' })
  const info = { id: 7 } as never
  Object.assign(useProjectStore(), { id: 7, info })
  const { getProject } = open()
  expect(await getProject('7')).toEqual(info)
  expect(get).not.toHaveBeenCalled()
  expect(await getProject(8)).toBeNull()
  expect(feedback.toast?.title).toBe('没有权限')
})

test.each([
  [{ vrId: 12, style: 2, id: 3 }, '/sacrifice/tomb-vr2?id=12'],
  [{ vrId: 0, style: 2, id: 0, memberId: 33 }, '/sacrifice/modern?memberId=33'],
  [{ vrId: null, style: 1, id: 4 }, '/sacrifice/abstract?id=4'],
  [{ vrId: 0, style: 9, id: 4 }, '/sacrifice/detail?id=4'],
])('a memorial %j opens %s', async (data, path) => {
  const reply = { msg: 1 as const, data: data as MemorialRedirect }
  vi.spyOn(api.sacrifice, 'redirect').mockResolvedValue(reply)
  await open().toSacrificeDetails(4)
  expect(nav).toHaveBeenCalledWith(path)
})

test.each([
  ['login://a b&c', '/pages/account/scan?code=a%20b%26c'],
  ['qrvl:///clan/index?id=5', '/clan/index?id=5'],
  ['qrvl:///pages/account/debug?code=1', undefined],
  ['https://example.com/clan/index?id=5', undefined],
])('a scanned %s opens %s', async (text, path) => {
  vi.useFakeTimers()
  void open().onScanHandle(text)
  await vi.advanceTimersByTimeAsync(900)
  vi.useRealTimers()
  expect(nav.mock.calls).toEqual(path ? [[path]] : [])
})

test('nobody chats with herself', async () => {
  const { toChat } = open()
  await toChat('2')
  expect(feedback.toast?.title).toBe('不能和自己发消息')
  await toChat(3)
  expect(nav.mock.calls).toEqual([['/pages/chat/index?id=3']])
})
