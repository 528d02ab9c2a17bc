import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import { gone, press, useApp } from './app'

/** Here the server has done something and nobody hears its answer. */

const app = useApp()
const unheard = (page: Page) => page.getByText('网络异常，请稍后重试').waitFor()

/** The headers of the sample user's other phone. */
const identity = async (page: Page) => ({
  Authorization: `Bearer ${await page.evaluate(() => JSON.parse(localStorage.getItem('userInfo')!).value.token)}`,
})

test('a post that got no answer and then one character more is published once, as it was written last', async () => {
  const page = await app.openSignedIn('/content/post-publish?publishType=1&projectId=1')
  const text = page.getByRole('textbox').first()
  await text.fill('明早八点祠堂集合')
  await app.loseAnswer(page, '**/content/add*')
  await press(page, '确认发布')
  await unheard(page)
  await text.fill('明早八点祠堂集合！')
  await press(page, '确认发布')
  await page.getByText('发表成功!').waitFor()
  await app.restart(page, '/clan/index?id=1')
  const posts = page.locator('.h-content-card', { hasText: '明早八点祠堂集合' })
  await posts.getByText('明早八点祠堂集合！').waitFor()
  await expect.poll(() => posts.count()).toBe(1)
})

test('an address becomes the default and is deleted at the second tap, and leaves no question behind', async () => {
  const page = await app.openSignedIn('/mine/address/index')
  const row = page.locator('li', { hasText: '陈文渊' })
  const isDefault = page.getByRole('switch', { name: '设为默认地址' })
  await press(page, '编辑陈文渊的地址')
  // Another one was the default before, and is it again.
  await app.loseAnswer(page, '**/address/default/**')
  await isDefault.click()
  await unheard(page)
  await page.request.get(`${app.url}/app/api/address/default/1`, { headers: await identity(page) })
  await isDefault.click()
  await page.getByText('设置成功').waitFor()
  await page.goBack()
  await row.getByText('默认').waitFor()

  await press(page, '编辑陈文渊的地址')
  await app.loseAnswer(page, '**/address/delete/**')
  for (const told of ['网络异常，请稍后重试', '删除成功']) {
    await press(page, '删除该地址')
    await press(page, '确定')
    await page.getByText(told).waitFor()
  }
  await page.getByText('陈晓岚').waitFor()
  await gone(row)
})

test('what went into the cart unheard and was taken out again goes in again, once', async () => {
  const page = await app.openSignedIn('/mall/goodsDetails?id=34')
  const add = async () => {
    await page.getByRole('dialog').getByRole('button', { name: '加入购物车' }).click()
  }
  const line = (phone: Page) => phone.locator('.lines > *', { hasText: '端砚' })
  await press(page, '加入购物车')
  await app.loseAnswer(page, '**/shopCart/add*')
  await add()
  await unheard(page)

  // On another phone, while the form still stands.
  const other = await app.openSignedIn('/mall/cart')
  await line(other).waitFor()
  await press(other, '管理')
  await press(other, '删除')
  await press(other, '确定')
  await gone(line(other))

  await add()
  await page.getByText('加入购物车成功').waitFor()
  await app.restart(other, '/mall/cart')
  await expect.poll(() => line(other).getByLabel('数量').inputValue()).toBe('1')
})

test('a tick that got no answer needs one more tap, also where the cart cannot be read anew', async () => {
  const page = await app.openSignedIn('/mall/cart')
  const tick = page.getByRole('checkbox').first()
  await tick.waitFor()
  const before = await tick.getAttribute('aria-checked')
  const after = String(before !== 'true')

  await app.loseAnswer(page, '**/shopCart/selectShopCart')
  let isDown = false
  await page.route('**/shopCart/list', route => (isDown ? route.abort() : route.continue()))
  page.on('request', request => (isDown ||= request.url().includes('selectShopCart')))
  await tick.click()
  await unheard(page)
  await expect.poll(() => tick.getAttribute('aria-checked')).toBe(before)
  isDown = false
  await tick.click()
  await expect.poll(() => tick.getAttribute('aria-checked')).toBe(after)
  await app.restart(page, '/mall/cart')
  await expect.poll(() => tick.getAttribute('aria-checked')).toBe(after)
})

test('a pledge and an exchange for points count once, also where nobody can say at once what has arrived', async () => {
  const page = await app.openSignedIn('/content/donation-want?id=19')
  /** Sends what counts twice when it comes twice, without an answer to it or to the question that follows. */
  async function tryTwice(address: string, question: string, send: () => Promise<void>) {
    let sent = 0
    page.on('request', request => (sent += Number(request.url().includes(address))))
    await app.loseAnswer(page, `**${address}**`)
    const block = (route: Route) => (sent ? route.abort() : route.continue())
    await page.route(`**${question}*`, block)
    await send()
    await unheard(page)
    await page.unroute(`**${question}*`, block)
    await send()
    return () => sent
  }

  await press(page, '新建捐款人')
  for (const [label, text] of Object.entries({ 姓名: '陈一鸣', 金额: '66', 电话: '13900001000' }))
    await page.getByLabel(label, { exact: true }).last().fill(text)
  const pledges = await tryTwice('/contribution/add', '/contribution/details/my', async () => {
    await press(page, '确定')
    await page.locator('.van-dialog').getByRole('button', { name: '确定' }).click()
  })
  await page.getByText('提交成功！').waitFor()
  await expect.poll(pledges).toBe(1)

  await app.restart(page, '/mine/task/index')
  const points = page.locator('header strong')
  await expect.poll(() => points.textContent()).toBe('1260')
  const sheet = page.getByRole('dialog')
  async function exchange(goods: RegExp) {
    // Its user has closed the sheet of the try before.
    if (await sheet.count()) await page.goBack()
    await gone(sheet)
    await press(page, goods)
    await press(page, /^立即兑换$/)
  }
  await tryTwice('/pointProduct/changeCredit', '/memberPoint/log', () => exchange(/10元商城券/))
  await page.getByText('兑换成功！').waitFor()
  await expect.poll(() => points.textContent()).toBe('960')

  // What has never arrived is not taken for done because something else was exchanged since.
  await page.route('**/pointProduct/changeCredit/**', route => route.abort(), { times: 1 })
  await exchange(/10元商城券/)
  await unheard(page)
  await exchange(/5枚谱币/)
  await expect.poll(() => points.textContent()).toBe('460')
  await exchange(/10元商城券/)
  await expect.poll(() => points.textContent()).toBe('160')
})

test('an address that is saved after its user went back stands in the list', async () => {
  const page = await app.openSignedIn('/mine/address/index')
  await press(page, '编辑陈晓岚的地址')
  await page.getByPlaceholder('请输入姓名').fill('陈小岚')
  const held = new Promise<Route>(resolve => page.route('**/address/save*', resolve))
  await press(page, '确认')
  const call = await held
  await page.evaluate(() => history.back())
  await press(page, '离开')
  await page.getByText('陈晓岚').waitFor()
  await call.continue()
  await page.getByText('陈小岚').waitFor()
})

test('the cart shows the number that it has, though nobody heard so', async () => {
  const page = await app.openSignedIn('/mall/cart')
  const num = page.getByLabel('数量').first()
  await num.waitFor()
  await app.loseAnswer(page, '**/shopCart/changeNum*')
  await num.fill('12')
  await num.blur()
  await unheard(page)
  await expect.poll(() => num.inputValue()).toBe('12')
})
