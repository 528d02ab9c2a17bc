import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { gone, press, useApp } from './app'

const app = useApp()

const provider = (page: Page) => page.frameLocator('iframe.payment')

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
  await page.getByRole('button', { name: '立即装扮', exact: true }).last().click()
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
  await app.restart(page, '/mine/person/avatar')
  await page.getByText('之前的一笔支付已经成功。').waitFor()
  await press(page, '确定')
  await page.getByRole('button', { name: '取下' }).waitFor()
  expect(orders).toBe(2)
})

test('what an unclear payment has bought is not sold again, and the page below shows it', async () => {
  const page = await app.openSignedIn('/ebook/index')
  await page.getByRole('searchbox').fill('孝经')
  await press(page, '搜索')
  await press(page, '立即查阅')
  await page.getByRole('button', { name: '立即购买' }).waitFor()
  await press(page, '立即阅读')
  const buy = async () => {
    await page.getByRole('dialog', { name: '购买电子书' }).getByRole('button', { name: '立即支付' }).click()
    await press(page, '确定')
    await page
      .getByRole('dialog', { name: '购买', exact: true })
      .getByRole('button', { name: '立即支付' })
      .click()
  }
  await press(page, '付费阅读')
  await buy()
  await provider(page).getByRole('button', { name: '结果不明' }).click()
  await page.getByText('确认支付结果失败').waitFor()
  await press(page, '确定')
  await buy()
  await page.getByText('购买成功').waitFor()
  await press(page, '确定')
  await page.getByRole('button', { name: '分享好书' }).waitFor()
  await page.goBack()
  await page.getByRole('heading', { name: '简介' }).waitFor()
  await page.getByRole('button', { name: '分享好书' }).waitFor()
})

test('coins whose answer is lost are seen in the balance before they are spent again', async () => {
  const page = await app.openSignedIn('/sacrifice/detail?id=11')
  app.allowError('ERR_FAILED')
  await page.route('**/sacrifice/pool/payment', async route => {
    await route.fetch()
    await route.abort()
  })
  const wine = page.locator('.sacrifice-altar img[src*=wine]')
  await gone(wine)
  await press(page, /^祭拜$/)
  const gifts = page.getByRole('dialog', { name: '供奉祭拜' })
  await gifts.getByText('268', { exact: true }).waitFor()
  await gifts.getByRole('button', { name: /自酿米酒/ }).click()
  await gifts.getByRole('button', { name: '立即祭拜' }).click()
  await page.getByText('确认支付结果失败').waitFor()
  await press(page, '确定')
  await gifts.getByText('264', { exact: true }).waitFor()
  await gifts.getByRole('button', { name: '立即祭拜' }).click()
  await page.getByText('再次支付可能会重复扣款').waitFor()
  await press(page, '取消')
  await gifts.getByRole('button', { name: '关闭' }).click()
  await wine.first().waitFor()
})

test('a tab leaves its user’s pages when another one signs out', async () => {
  const page = await app.openSignedIn('/mine/address/index')
  await page.getByText('新华东路').waitFor()
  const other = await page.context().newPage()
  await other.goto(`${app.url}/#/mine/set/set`)
  await press(other, '退出登录')
  await press(other, '确定')
  await page.getByText('范例家族').waitFor()
})
