import { enableAutoUnmount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { pages, type Page } from '@/platform/pages'
import type { UserRecord } from '@/types/user'
import { $cache, $navigate } from '@/utils'
import { inTestPage } from '../../tests/page'
import { useSignIn } from './useSignIn'

enableAutoUnmount(afterEach)

const editor = '/content/article-publish?publishType=1'
const preview = '/content/article-preview'
const page = (path: string, typed = false) =>
  ({ path, unsaved: new Set([() => typed]), hooks: {}, called: {} }) as unknown as Page

test.each([
  { typed: true, way: 'back to the pages where something is being written' },
  { typed: false, way: 'to the page anew' },
])('signing in leads $way', async ({ typed }) => {
  const back = vi.spyOn($navigate, 'back').mockResolvedValue()
  const launch = vi.spyOn($navigate, 'launch').mockReturnValue()
  $cache.set('jumpUrl', preview, true)
  pages.splice(0, pages.length, page('/'), page(editor, typed), page(preview), page('/pages/account/index'))
  const signIn = inTestPage(useSignIn)
  pages.at(-1)!.path = '/pages/account/forget-password'
  await signIn.complete({ id: 2, token: 'token' } as UserRecord, '13800000001', '登录成功')
  expect(back.mock.calls).toEqual(typed ? [[2]] : [])
  expect(launch.mock.calls).toEqual(typed ? [] : [[preview]])
})
