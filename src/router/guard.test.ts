import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { START_LOCATION, type RouteLocationNormalized } from 'vue-router'
import { BuildConfig } from '@/config'
import { pages, type Page } from '@/platform/pages'
import { $cache } from '@/utils/cache'
import { $navigate } from '@/utils/navigate'
import { session } from '@/utils/session'
import { guard } from './guard'

const at = (path: string, query = {}) =>
  ({ path, fullPath: path, query }) as unknown as RouteLocationNormalized
const HOME = '/pages/index/index'

/** Where a navigation ends up: its own address, or the page that takes its place. */
async function decide(path: string, from: string | null, defaultPage: number | null) {
  session.hold({ id: defaultPage === null ? 1 : 2, token: 't', defaultPage: defaultPage ?? 0 })
  const answer = await guard(at(path, { id: '5' }), from ? at(from) : START_LOCATION)
  return answer === true ? path : (answer as { path: string; query: object })
}

beforeEach(() => (BuildConfig.isOsgVersion = 0))
afterEach(() => session.hold(null))

test.each<[string, string | null, number | null, string]>([
  // The user's own home, at launch and when the home tab is opened from itself.
  [HOME, null, 1, HOME],
  [HOME, null, 0, '/pages/mobrin/index'],
  ['/', null, 0, '/pages/mobrin/index'],
  [HOME, HOME, 0, '/pages/mobrin/index'],
  [HOME, '/', 0, '/pages/mobrin/index'],
  [HOME, '/pages/mobrin/index', 0, HOME],
  // Pages for signed-in users.
  ['/mine/coupon', HOME, null, '/pages/account/index'],
  ['/mine/coupon', HOME, 1, '/mine/coupon'],
  ['/mine/set/set', HOME, null, '/mine/set/set'],
])('%s from %s with home %s leads to %s', async (path, from, defaultPage, target) => {
  const answer = await decide(path, from, defaultPage)
  expect(typeof answer === 'string' ? answer : answer.path).toBe(target)
})

test('the page of a link opens after the sign-in; one that was tapped later does not', async () => {
  for (const [from, kept] of [
    [null, '/mine/coupon'],
    ['/pages/other/privacy', '/mine/coupon'],
    [HOME, undefined],
  ] as const) {
    expect(await decide('/mine/coupon', from, null)).toMatchObject({ path: '/pages/account/index' })
    expect($cache.get('jumpUrl')).toBe(kept)
  }
})

test('a guest who is still writing finds the text below the sign-in page', async () => {
  const nav = vi.spyOn($navigate, 'nav').mockReturnValue()
  const editor = '/content/article-publish'
  const page = (path: string, typed: boolean) =>
    ({ path, fullPath: path, position: 0, unsaved: new Set([() => typed]) }) as unknown as Page
  pages.push(page(editor, true))
  expect(await decide('/content/article-preview', editor, null)).toBe(false)
  expect(nav).toHaveBeenCalledWith('/pages/account/index')

  pages.push(page('/pages/account/index', false))
  expect(await decide(editor, '/pages/account/index', null)).toBe(editor)
  pages.length = 0
})

test('the swipe feed has another page, which gets the same query', async () => {
  expect(await decide('/clan/activity/slide', HOME, 1)).toMatchObject({
    path: '/clan/activity/slide-app',
    query: { id: '5' },
    replace: true,
  })
})

test('a referral does not reach the page, which could take it for a scanned code', async () => {
  const open = (scene: string) => guard(at('/clan/index', { id: '5', scene }), START_LOCATION)
  session.hold({ id: 2, token: 't' })
  for (const scene of ['s=77', 's%3D77'])
    expect(await open(scene)).toEqual({ path: '/clan/index', query: { id: '5' } })
  expect(await open('preview%3D25')).toBe(true)
})

test('the library edition begins with root seeking', async () => {
  BuildConfig.isOsgVersion = 1
  expect(await decide(HOME, null, 0)).toMatchObject({ path: '/seekroot/index' })
  expect(await decide(HOME, '/mine/index', 0)).toBe(HOME)
})
