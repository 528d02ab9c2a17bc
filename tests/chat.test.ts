import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { people } from '../server/sample/people'
import { gone, useApp } from './app'

const app = useApp()
const { chenXiaolan, linXiuying } = people

const said = (page: Page) => page.locator('.line p').allInnerTexts()

async function say(page: Page, text: string) {
  await page.getByRole('textbox', { name: '消息' }).fill(text)
  await page.getByRole('button', { name: '发送', exact: true }).click()
}

test('two people chat: what is said arrives at once, in order and once, also across a lost connection', async () => {
  const anna = await app.openSignedIn('/mine/message/index')
  // The way to the hub, so that it can be cut.
  const cuts: (() => Promise<void>)[] = []
  let isCut = false
  await anna.routeWebSocket(/chathub/, async socket => {
    if (isCut) return socket.close()
    socket.connectToServer()
    cuts.push(() => socket.close())
  })
  await anna.getByRole('tab', { name: /私信/ }).click()
  await anna.getByText(linXiuying.name).click()
  await anna.getByText(/空着的那几行/).waitFor()

  const berta = await app.openSignedIn(`/pages/chat/index?id=${chenXiaolan.id}`, linXiuying.phone)
  await berta.getByText(/空着的那几行/).waitFor()

  await say(anna, '您属什么？')
  await berta.getByText('您属什么？').waitFor()
  await say(berta, '我属猪')
  await say(berta, '您呢？')
  await anna.getByText('您呢？').waitFor()
  await expect.poll(async () => (await said(anna)).slice(-3)).toEqual(['您属什么？', '我属猪', '您呢？'])

  isCut = true
  for (const cut of cuts) await cut()
  await say(anna, '我属猴')
  await anna.getByText(/发送失败/).waitFor()
  await say(berta, '还在吗？')
  isCut = false
  await anna.getByText(/发送失败/).click()
  await berta.getByText('我属猴').waitFor()
  await anna.getByText('还在吗？').waitFor()
  await say(anna, '刚才断线了')
  await berta.getByText('刚才断线了').waitFor()
  const all = ['您属什么？', '我属猪', '您呢？', '还在吗？', '我属猴', '刚才断线了']
  await expect.poll(async () => (await said(berta)).slice(-6)).toEqual(all)
  await expect.poll(async () => (await said(anna)).slice(-6).sort()).toEqual([...all].sort())

  // A user who is on another page finds a badge, which goes once the letters were read.
  await berta.goto('about:blank')
  await say(anna, '明天再聊')
  await berta.goto(`${app.url}/#/mine/message/index`)
  const letters = berta.getByRole('tab', { name: /私信/ })
  await letters.getByText('1', { exact: true }).waitFor()
  await letters.click()
  await berta.getByText('明天再聊').click()
  await berta.locator('.line').getByText('明天再聊').waitFor()
  await berta.goBack()
  await gone(letters.getByText('1', { exact: true }))

  // It is there as well after a return from another app.
  await say(anna, '八点行吗？')
  await berta.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await letters.getByText('1', { exact: true }).waitFor()
})

test('a long link stays on the screen, also of an older iPhone', async () => {
  const page = await app.openSignedIn()
  await page.route('**/*.css', async route => {
    const response = await route.fetch()
    // Known from iOS 15.4 on.
    await route.fulfill({ response, body: (await response.text()).replaceAll('overflow-wrap:anywhere', '') })
  })
  await app.restart(page, `/pages/chat/index?id=${linXiuying.id}`)
  const link = `https://example.com/${'x'.repeat(100)}`
  await say(page, link)
  const line = page.locator('.line p', { hasText: link })
  await expect.poll(async () => (await line.boundingBox())?.width).toBeLessThan(375)
})

test('an answer of the customer service can be read to its end, and without WeChat there is its poster', async () => {
  const page = await app.open('/mine/contact/chat')
  for (const question of ['忘记密码怎么办？', '怎样添加孙子、孙女？', '怎样请亲人一起修谱？']) {
    await page.getByRole('textbox', { name: '问题' }).fill(question)
    await page.getByRole('button', { name: '发送', exact: true }).click()
    await page.getByRole('heading', { name: question }).waitFor()
  }
  const bottom = (selector: string) =>
    page
      .locator(selector)
      .last()
      .evaluate(element => element.getBoundingClientRect().bottom)
  const top = await page.locator('.human').evaluate(element => element.getBoundingClientRect().top)
  await expect.poll(() => bottom('.votes')).toBeLessThan(top)

  await page.getByRole('button', { name: '联系客服' }).click()
  await page.locator('canvas').waitFor()
})
