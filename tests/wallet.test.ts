import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { gone, useApp } from './app'

const app = useApp()

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const counter = (page: Page, name: string) => page.locator('.counters button', { hasText: name })

/** Coins, red packets, points and coupons, as the user's own page counts them. */
async function balances(page: Page) {
  const texts = await page.locator('.counters strong').allInnerTexts()
  return texts.map(text => Number(text.replace(/\s/g, '')))
}

test('what is earned and bought counts once, however often it is tapped, and every page says the same', async () => {
  const page = await app.openSignedIn('/mine/index')
  await expect.poll(async () => (await balances(page)).filter(Boolean)).toHaveLength(4)
  const [coins = 0, packets = 0, points = 0, coupons = 0] = await balances(page)

  // Today's visit.
  await counter(page, '积分').click()
  await button(page, '立即签到').dblclick()
  await page.getByText('签到成功！').waitFor()
  await page.getByRole('button', { name: '我知道啦' }).click()
  await button(page, '已领取').waitFor()
  await page.getByText(String(points + 10), { exact: true }).waitFor()
  await page.goBack()

  // A coupon, and a card with a red packet.
  await counter(page, '优惠券').click()
  await button(page, '立即领取').first().click()
  await page.getByRole('button', { name: '确认领券' }).dblclick()
  await page.getByText('新获得').waitFor()
  await page.goBack()
  await counter(page, '红包').click()
  await button(page, '点击兑换红包').click()
  await page.getByRole('textbox', { name: '兑换码' }).fill('JIAPU2026')
  await page.getByRole('button', { name: '立即兑换' }).dblclick()
  await page.getByText('恭喜你！').waitFor()
  await page.goBack()
  await gone(page.getByText('恭喜你！'))
  await page.goBack()

  // Thirty coins, with the coupon that fits them; the next ones find it used.
  await counter(page, '谱币').click()
  await page.getByRole('radio', { name: /￥30$/ }).click()
  await button(page, '充值').click()
  await page.getByText('-￥5').waitFor()
  await page.getByRole('button', { name: '立即支付' }).dblclick()
  await page.frameLocator('iframe.payment').getByRole('button', { name: '确认支付' }).click()
  await page.getByText('支付成功').waitFor()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByText(String(coins + 30), { exact: true }).waitFor()
  await button(page, '充值').click()
  await page.getByText('合计:￥30元').waitFor()
  await page.goBack()
  await page.getByRole('button', { name: '确定' }).click()
  await page.goBack()

  // One coupon came and one was spent.
  await expect.poll(() => balances(page)).toEqual([coins + 30, packets + 8, points + 10, coupons])
})
