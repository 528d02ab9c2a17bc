import { expect, test, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { pages } from '@/platform/pages'
import { restartApp } from '@/platform/web'
import { session } from '@/utils/session'
import { leavePage, router } from '.'
import { prepare } from './initial'

vi.mock('./initial')

vi.mock('../views/pages/other/not-support.vue', () => {
  throw new Error('no network')
})
// The pages themselves take long to load, and this is about their addresses.
vi.mock('../views/pages/index/index.vue', () => ({ default: {} }))
vi.mock('../views/pages/other/not-found.vue', () => ({ default: {} }))
vi.mock('../views/pages/other/privacy.vue', () => ({ default: {} }))
vi.mock('../views/pages/other/video.vue', () => ({ default: {} }))

test('a page that cannot be fetched says so, and the first one can be tried again', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
  session.hold({ id: 1, token: 'guest' })
  await expect(router.push('/pages/other/not-support')).rejects.toThrow()
  expect([feedback.launchFailed, feedback.toast]).toEqual([restartApp, null])

  await router.push('/clan/tree')
  expect(pages.map(({ path }) => path)).toEqual(['/pages/other/not-found'])
  await expect(router.push('/pages/other/not-support')).rejects.toThrow()
  expect(feedback.toast?.title).toBe('网络异常，请稍后重试')
  expect(pages).toHaveLength(1)
})

test('a page that is long in coming says so, and the one below can be used meanwhile', async () => {
  session.hold(null)
  let started = () => {}
  vi.mocked(prepare).mockReturnValueOnce(new Promise(resolve => (started = resolve)))
  const opened = router.push('/pages/other/video')
  await vi.waitFor(() => expect(feedback.loading).toMatchObject({ mask: false }), 5000)
  started()
  await opened
  expect(feedback.loading).toBeNull()
})

test('of two pages that are asked for while the app starts, the later one opens', async () => {
  session.hold(null)
  let started = () => {}
  const start = new Promise<void>(resolve => (started = resolve))
  vi.mocked(prepare).mockReturnValue(start)
  // The first one would lead on to the sign-in page.
  const moves = []
  for (const path of ['/mine/coupon', '/pages/other/privacy']) {
    moves.push(router.push(path))
    await vi.waitFor(() => expect(prepare).toHaveBeenLastCalledWith(path))
  }
  started()
  await Promise.all(moves)
  expect(router.currentRoute.value.path).toBe('/pages/other/privacy')
})

test("the phone's back key closes the page, or the app when none lies below or home is shown", async () => {
  const quit = vi.fn()
  globalThis.qarvelWeb = { quit }
  session.hold({ id: 1, token: 'guest' })
  await router.push('/pages/other/not-found')
  const depth = pages.length
  await router.push('/pages/other/video')
  leavePage()
  await vi.waitFor(() => expect(pages).toHaveLength(depth))
  expect(quit).not.toHaveBeenCalled()
  await router.push('/')
  leavePage()
  expect(quit).toHaveBeenCalledTimes(1)
  pages.splice(0, pages.length - 1)
  await router.replace('/pages/other/video')
  leavePage()
  expect(quit).toHaveBeenCalledTimes(2)
  globalThis.qarvelWeb = undefined
})
