import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { press, useApp } from './app'

const app = useApp()

async function buy(page: Page) {
  await press(page, '立即支付')
  await press(page, '确定')
  await page
    .getByRole('dialog', { name: '购买', exact: true })
    .getByRole('button', { name: '立即支付' })
    .click()
  await page.frameLocator('iframe.payment').getByRole('button', { name: '确认支付' }).click()
}

test('a book is found, kept, read on at the same line, and bought where its paid part begins', async () => {
  const page = await app.openSignedIn('/ebook/index')
  await page.getByRole('searchbox').fill('孝经')
  await press(page, '搜索')
  await expect.poll(() => page.getByRole('listitem').count()).toBe(1)
  await press(page, '立即查阅')
  await press(page, '加入书架')
  await press(page, '立即阅读')
  const chapter = (name: string) => page.getByRole('heading', { name }).waitFor()
  await chapter('开宗明义章')
  await press(page, '下一章节')
  await chapter('天子章')

  // A short screen, so that there is something to scroll.
  await page.setViewportSize({ width: 375, height: 300 })
  const text = page.locator('.pull-pager')
  await text.hover()
  // A wheel moves nothing until the short page is drawn.
  await page.evaluate(
    () => new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve))),
  )
  await page.mouse.wheel(0, 60)
  await expect.poll(() => text.evaluate(element => element.scrollTop)).toBe(60)
  const reopen = async () => {
    await page.goBack()
    await press(page, '立即阅读')
    await chapter('天子章')
  }
  await reopen()
  await expect.poll(() => text.evaluate(element => element.scrollTop)).toBe(60)
  // As the scrollbar or a key does. The page hears of it with the next frame.
  await text.evaluate(async element => {
    const heard = new Promise(resolve => element.addEventListener('scroll', resolve, { once: true }))
    element.scrollTo(0, 20)
    await heard
  })
  await reopen()
  await expect.poll(() => text.evaluate(element => element.scrollTop)).toBe(20)

  await page.setViewportSize({ width: 375, height: 812 })
  await press(page, '下一章节')
  await buy(page)
  await press(page, '确定')
  await press(page, '下一章节')
  await chapter('诸侯章')
  await page.getByRole('button', { name: '分享好书' }).waitFor()
})

test('the shelf begins with the book that was just closed', async () => {
  const page = await app.openSignedIn('/ebook/shelf')
  await page.route('**/book/v2/history', async route => {
    await new Promise(resolve => setTimeout(resolve, 500))
    await route.continue()
  })
  await press(page, /^三字经/)
  await page.getByRole('heading', { name: '第四章' }).waitFor()
  await page.goBack()
  await page.getByRole('button', { name: /^三字经.*继续阅读/ }).waitFor()

  // The next book opens, too, when no answer comes.
  await page.route('**/book/v2/history', () => {})
  await press(page, /^三字经/)
  await page.getByRole('heading', { name: '第四章' }).waitFor()
  await page.goBack()
  await press(page, /^漳州侨批故事/)
  await page.getByRole('heading', { name: '漳州侨批故事' }).waitFor()
})

test('the web reader has its book bought in the app, and shows it then', async () => {
  const page = await app.openSignedIn('/ebook/index')
  await press(page, '阅读古文名篇')
  const reader = page.frameLocator('iframe[title=网页]')
  await reader.getByRole('button', { name: '下一章' }).click()
  await reader.getByRole('button', { name: '购买全书' }).click()
  await buy(page)
  await press(page, '确定')
  await reader.getByRole('button', { name: '下一章' }).click()
  await reader.getByText('予独爱莲之出淤泥而不染').waitFor()
})
