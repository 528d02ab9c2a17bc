/*
 * Signs in several times over a made-up stack of pages and checks where the user lands. The
 * navigation is mocked, so a number in the result is a step count for `back` and a text is a path
 * for `launch`. The sign-ins build on each other: the later ones depend on who signed in before.
 */
import { enableAutoUnmount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { pages, type Page } from '@/platform/pages'
import type { UserRecord } from '@/types/user'
import { $cache, $navigate } from '@/utils'
import { session } from '@/utils/session'
import { inTestPage } from '../../tests/page'
import { useSignIn } from './useSignIn'

enableAutoUnmount(afterEach)

const editor = '/content/article-publish?publishType=1'
const preview = '/content/article-preview'
const page = (path: string, typed = false) =>
  ({ path, unsaved: new Set([() => typed]), hooks: {}, called: {} }) as unknown as Page

/** Signs in on the way back to a page, on which something may have been typed. */
async function signIn(user: Partial<UserRecord>, typed: boolean) {
  const back = vi.spyOn($navigate, 'back').mockResolvedValue()
  const launch = vi.spyOn($navigate, 'launch').mockReturnValue()
  $cache.set('jumpUrl', preview, true)
  pages.splice(0, pages.length, page('/'), page(editor, typed), page(preview), page('/pages/account/index'))
  const signIn = inTestPage(useSignIn)
  // The test page lies on top as a second sign-in page. With the preview at index 2 of five pages,
  // the way back is 5 - 1 - 2 = 2 steps.
  pages.at(-1)!.path = '/pages/account/forget-password'
  await signIn.complete({ token: 'token', ...user } as UserRecord, '13800000001', '登录成功')
  return [...back.mock.calls, ...launch.mock.calls].flat()
}

test('signing in leads back to what is being written, or to the page anew; somebody else begins at home', async () => {
  // A guest first, then twice the same account.
  expect(await signIn({ id: 2 }, true)).toEqual([2])
  for (const [typed, way] of [
    [true, 2],
    [false, preview],
  ] as const) {
    session.hold({ id: 1, token: 'guest' })
    // Without this the spies would still hold the calls of the sign-in before.
    vi.restoreAllMocks()
    expect(await signIn({ id: 2 }, typed)).toEqual([way])
  }
  session.hold({ id: 1, token: 'guest' })
  vi.restoreAllMocks()
  // Another account goes home although text was typed, because `complete` checks for that before
  // it looks at the writing.
  expect(await signIn({ id: 3, defaultPage: 1 }, true)).toEqual(['/pages/index/index'])
  // Nothing leads there later.
  expect($cache.get('jumpUrl')).toBeUndefined()
})
