import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { shown, useApp } from './app'

const app = useApp()

const provider = (page: Page) => page.frameLocator('iframe.payment')
const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()

test('an avatar is paid for once, however the payment is disturbed', async () => {
  const page = await app.openSignedIn('/mine/person/avatar')
  let orders = 0
  let release = () => {}
  const held = new Promise<void>(resolve => (release = resolve))
  await page.route('**/userAvatar/createOrder', async route => {
    orders++
    await held
    await route.continue()
  })
  await shown(page).getByRole('button', { name: '立即装扮', exact: true }).last().click()
  await press(page, '立即支付')

  // The server is slow: neither another tap nor the way back does anything.
  await page.getByRole('button', { name: '支付中' }).click({ force: true })
  await page.goBack()
  await page.getByText('正在支付，请稍候').waitFor()
  release()

  // The way back leaves the provider's page first, and the sheet allows another try.
  await provider(page).getByRole('button', { name: '确认支付' }).waitFor()
  expect(orders).toBe(1)
  await page.goBack()
  await press(page, '立即支付')
  await provider(page).getByRole('button', { name: '结果不明' }).click()
  await page.getByText('确认支付结果失败').waitFor()

  // The next start finds out that it was paid.
  await page.goto('about:blank')
  await page.goto(`${app.url}/#/mine/person/avatar`)
  await page.getByText('之前的一笔支付已经成功。').waitFor()
  await press(page, '确定')
  await shown(page).getByRole('button', { name: '取下' }).waitFor()
  expect(orders).toBe(2)
})

test('a tab follows when another one signs out', async () => {
  const page = await app.openSignedIn('/mine/index')
  await shown(page).getByText('陈晓岚').waitFor()
  const other = await page.context().newPage()
  await other.goto(`${app.url}/#/mine/set/set`)
  await press(other, '退出登录')
  await press(other, '确定')
  await shown(page).getByText('点击登录').waitFor()
})
