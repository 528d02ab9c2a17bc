import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { shown, useApp } from './app'

const app = useApp()

const LIST = '/mine/address/index'

/** The titles of the live pages, the shown one last. */
const stack = (page: Page) =>
  page.locator('.page').evaluateAll(all => all.map(element => element.getAttribute('aria-label')))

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
  await page.getByText('陈文渊').waitFor({ state: 'hidden' })

  await page.goBack()
  await expect.poll(() => stack(page)).toEqual(['收货地址'])
  const scroller = shown(page).locator('.scroller')
  expect(await scroller.evaluate(element => [element.dataset.mark, element.scrollTop])).toEqual(['mine', 60])
})

test('one address lies there twice, and every way back or home leaves the right pages', async () => {
  const page = await app.openSignedIn(LIST)
  await shown(page).getByText('陈文渊').waitFor()
  await shown(page)
    .locator('.scroller')
    .evaluate(element => (element.dataset.mark = 'first'))
  const mark = () =>
    shown(page)
      .locator('.scroller')
      .evaluate(element => element.dataset.mark)

  // A message's tap opens its page above the one that is shown.
  await page.evaluate(payload => qarvel!.push({ title: '地址', content: '请核对', payload }), LIST)
  await page.getByText('请核对').click()
  await expect.poll(() => stack(page), { timeout: 5000 }).toEqual(['收货地址', '收货地址'])
  expect(await mark()).toBeUndefined()
  await page.goBack()
  await expect.poll(() => stack(page)).toEqual(['收货地址'])
  expect(await mark()).toBe('first')
  await page.goForward()
  await expect.poll(() => stack(page)).toHaveLength(2)

  // Opened at its address, a page has none below it: its back button leads home.
  await page.goto('about:blank')
  await page.goto(`${app.url}/#/mine/address/edit`)
  await expect.poll(() => stack(page)).toHaveLength(1)
  await shown(page).getByRole('button', { name: '返回' }).click()
  await shown(page).getByText('立即创建我的家谱').waitFor()

  // A tab takes the place of all pages.
  await shown(page).getByText('我的', { exact: true }).click()
  await shown(page).getByRole('button', { name: '设置' }).click()
  await expect.poll(() => stack(page)).toEqual(['我的', '设置'])
})

/** Taps twice as an old hand does, and gives what taps the same place again. */
async function tapTwice(page: Page, target: Locator) {
  // Once the page stands still.
  await target.click({ trial: true })
  const { x, y, width, height } = (await target.boundingBox())!
  const tap = () => page.touchscreen.tap(x + width / 2, y + height / 2)
  await tap()
  await page.waitForTimeout(200)
  await tap()
  await page.waitForTimeout(600)
  return tap
}

test('the second tap of a double tap presses nothing on the page or the sheet that the first one opened', async () => {
  const page = await app.openSignedIn(LIST)
  await shown(page).getByText('新增收货地址').click()
  const regions = page.getByRole('dialog')
  const beside = await tapTwice(page, shown(page).getByText('省 市 区'))
  await regions.waitFor()
  await beside()
  await regions.waitFor({ state: 'hidden' })

  // Now that it is loaded, the form opens at once; its own button lies where that of the list did.
  await page.goBack()
  const complaint = page.getByText('请输入姓名', { exact: true })
  const save = await tapTwice(page, shown(page).getByText('新增收货地址'))
  expect(await complaint.count()).toBe(0)
  await save()
  await complaint.waitFor()
})

test('the second tap of a double tap answers no question that the first one brought', async () => {
  const page = await app.openSignedIn('/seekroot/book-details?id=1701')
  // An earlier payment with coins got no answer, which is asked about before the next one.
  await page.evaluate(() => {
    const { value: user } = JSON.parse(localStorage.getItem('userInfo')!) as { value: { id: number } }
    const attempt = { time: Date.now(), outTradeNo: '', confirmUrl: '', doubtful: true }
    localStorage.setItem(`payments-${user.id}`, JSON.stringify({ value: [attempt] }))
  })
  const press = (name: string) => shown(page).getByRole('button', { name }).last().click()
  await press('付费下载')
  await press('立即支付')
  await press('确定')
  await shown(page).getByText('谱币支付').click()
  await press('立即支付')
  await shown(page).getByText('确定使用谱币支付？').waitFor()
  await tapTwice(page, shown(page).getByRole('button', { name: '确定' }).last())
  await shown(page).getByText('上一次支付的结果还不明确').waitFor()
  await press('取消')
  await shown(page).getByRole('button', { name: '付费下载' }).waitFor()
})

test('the way back closes a sheet before its page, and leaves what was typed', async () => {
  const page = await app.openSignedIn('/mine/address/edit')
  const regions = page.getByRole('dialog')
  const openRegions = async () => {
    await shown(page).getByText('省 市 区').click()
    await regions.waitFor()
  }
  await shown(page).getByPlaceholder('请输入姓名').fill('陈文渊')

  // Nothing lies below the page, which must not end the app either.
  await openRegions()
  await page.goBack()
  await regions.waitFor({ state: 'hidden' })
  expect(await shown(page).getByPlaceholder('请输入姓名').inputValue()).toBe('陈文渊')
  // What was typed is asked for once; then nothing but the app's end is left.
  await page.evaluate(() => history.back())
  await shown(page).getByRole('button', { name: '离开' }).click()
  await expect.poll(() => page.url()).toBe('about:blank')

  await page.goto(`${app.url}/#${LIST}`)
  await shown(page).getByText('新增收货地址').click()
  for (const back of [() => page.goBack(), () => page.evaluate(() => qarvelBack!())]) {
    await openRegions()
    await back()
    await regions.waitFor({ state: 'hidden' })
    expect(await stack(page)).toHaveLength(2)
  }
  await page.goBack()
  await expect.poll(() => stack(page)).toEqual(['收货地址'])
  // The browser stands where the stack does: forward opens the same page again.
  await page.goForward()
  await expect.poll(() => stack(page)).toHaveLength(2)
})

test('the way back closes a sheet of the first page also after a page that was opened from it', async () => {
  const page = await app.openSignedIn('/sacrifice/detail?id=11')
  await shown(page).getByRole('button', { name: '生平' }).click()
  const life = shown(page).getByRole('dialog', { name: '生平' })
  await life.getByText('查看全部').first().click()
  await expect.poll(() => stack(page)).toHaveLength(2)
  await shown(page).getByRole('button', { name: '返回' }).click()
  await expect.poll(() => stack(page)).toHaveLength(1)
  await life.waitFor()
  await page.evaluate(() => history.back())
  await life.waitFor({ state: 'hidden' })
  expect(await stack(page)).toHaveLength(1)
})

test('floating buttons step aside while their page is scrolled, and come back', async () => {
  const page = await app.openSignedIn('/clan/index?id=1')
  const publish = shown(page).getByRole('button', { name: '发布', exact: true })
  await publish.waitFor()
  const opacity = () => publish.evaluate(button => getComputedStyle(button.parentElement!).opacity)
  await shown(page)
    .locator('.scroller')
    .evaluate(element => (element.scrollTop = 300))
  await expect.poll(opacity).toBe('0')
  await expect.poll(opacity).toBe('1')
})
