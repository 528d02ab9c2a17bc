import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './app'

const app = useApp()

const LIST = '/mine/address/index'

/** The titles of the live pages, the shown one last. */
const stack = (page: Page) =>
  page.locator('.page').evaluateAll(all => all.map(element => element.getAttribute('aria-label')))
const shown = (page: Page) => page.locator('.page:not([inert])')

test('pages below stay alive while others lie over them', async () => {
  const page = await app.openSignedIn(LIST)
  await shown(page).getByText('陈文渊').waitFor()
  // What only this very page holds: a mark on its element, and how far it is scrolled.
  await page.setViewportSize({ width: 375, height: 200 })
  await shown(page)
    .locator('.scroller')
    .evaluate(element => {
      element.dataset.mark = 'mine'
      element.scrollTop = 60
    })

  await shown(page).getByText('新增收货地址').click()
  await expect.poll(() => stack(page)).toHaveLength(2)
  expect(await page.getByText('陈文渊').isVisible()).toBe(false)

  await page.goBack()
  await expect.poll(() => stack(page)).toEqual(['收货地址'])
  const scroller = shown(page).locator('.scroller')
  expect(await scroller.evaluate(element => [element.dataset.mark, element.scrollTop])).toEqual(['mine', 60])
})
