import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { gone, press, useApp, USER } from './app'

const app = useApp()

const form = {
  familyName: '陈',
  isSingleCharacter: false,
  isDesignated: true,
  designatedName: '一',
  city: 350602,
  ignore: [],
  calendarType: 0,
  year: 2026,
  month: 10,
  day: 26,
  hour: 7,
  minute: 0,
  second: 0,
  sex: 1,
}
const naming = `/luck/qm-detail?form=${encodeURIComponent(JSON.stringify(form))}`

async function unlock(page: Page) {
  await page.getByRole('button', { name: '查看全部名字' }).click()
  await page.getByRole('button', { name: '确定解锁' }).click()
}
const pay = (page: Page) => page.getByRole('button', { name: '立即支付' }).click()
const confirm = (page: Page) => page.frameLocator('iframe').getByRole('button', { name: '确认支付' }).click()

test('names are proposed, unlocked by one payment, and stand in the records', async () => {
  const page = await app.openSignedIn('/luck/index?tabId=2')
  await page.getByText('起名记录').waitFor()
  await page.goto(`${app.url}/#${naming}`)
  await page.getByText('阳历 2026年10月26日 辰时').waitFor()
  await expect.poll(() => page.getByText('立即解锁').count()).toBe(9)
  // A refresh finds the same naming.
  await expect.poll(() => page.url()).toMatch(/qm-detail\?id=\d+$/)

  await unlock(page)
  await pay(page)
  await confirm(page)
  await gone(page.getByText('立即解锁'))
  await gone(page.getByRole('button', { name: '查看全部名字' }))

  await page.reload()
  await page.getByText('综合得分').nth(11).waitFor()
  await page.getByText('详情').last().click()
  await page.getByText(/是一个音形义佳/).waitFor()
  await page.goto(`${app.url}/#/luck/index?tabId=2`)
  await page.getByText('起名记录').click()
  await page.getByText('共起名1次').waitFor()
})

test('a guest who signs in to unlock names keeps the naming, and pays nothing for what another phone has paid', async () => {
  const page = await app.open(naming)
  await unlock(page)
  await page.getByRole('button', { name: '确定登录' }).click()
  await page.getByPlaceholder('请输入您的手机号').fill('13900001001')
  await page.getByPlaceholder('密码由6-12位字符组成').fill(USER.password)
  await page.getByRole('checkbox').click()
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await expect.poll(() => page.url()).toMatch(/qm-detail\?id=\d+$/)
  await unlock(page)

  const other = await app.openSignedIn('/luck/index?tabId=2', '13900001001')
  await other.getByText('起名记录').click()
  await other.getByText('共起名1次').waitFor()
  await other.getByText('查看起名详情').click()
  await unlock(other)
  await pay(other)
  await confirm(other)
  await gone(other.getByText('立即解锁'))

  await expect.poll(() => page.getByText('立即解锁').count()).toBe(9)
  await pay(page)
  await gone(page.getByText('立即解锁'))
  await gone(page.locator('iframe'))
})

test('each of several quick taps turns a leaf of the almanac', async () => {
  const page = await app.open('/luck/almanac/index')
  const date = async () => {
    const [year, month, day] = (
      await page
        .getByText(/^\d+年\d+月\d+日$/)
        .last()
        .innerText()
    ).match(/\d+/g)!
    return Date.UTC(Number(year), Number(month) - 1, Number(day)) / 86_400_000
  }
  // Waits until nothing lies over the page any more.
  await press(page, '回到今天')
  let shown = await date()
  for (const [name, step] of [
    ['后一天', 1],
    ['前一天', -1],
  ] as const) {
    const { x, y, width, height } = (await page.getByRole('button', { name }).last().boundingBox())!
    for (let tap = 0; tap < 4; tap++) {
      await page.touchscreen.tap(x + width / 2, y + height / 2)
      // The leaf before still moves when the next tap comes.
      await expect.poll(date, { interval: 10 }).toBe((shown += step))
    }
  }
})
