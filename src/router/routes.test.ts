import { expect, test } from 'vitest'
import { files } from './files'
import { findRoute, pageRoutes } from './routes'

/** Addresses that have no page in a shipped app: one is a tool for its builders, the other leads on to `slide-app`. */
const WITHOUT_PAGE = ['/pages/account/debug', '/clan/activity/slide']

test('every page has a line in the table, and every line a page', () => {
  const pages = Object.keys(files).map(file => file.slice('../views'.length, -'.vue'.length))
  expect(pageRoutes.map(({ path }) => path).sort()).toEqual([...pages, ...WITHOUT_PAGE].sort())
})

test('a path is found whatever follows it, and no other', () => {
  expect(findRoute('clan/tree/index?id=/mine/coupon')?.title).toBe('树谱')
  expect([findRoute('/clan/tree'), findRoute('/relation/details')]).toEqual([undefined, undefined])
})
