import { expect, test } from 'vitest'
import { shown, useApp } from './app'

const app = useApp()

test('names are proposed, unlocked by one payment, and stand in the records', async () => {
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
  const page = await app.openSignedIn('/luck/index?tabId=2')
  await page.getByText('起名记录').waitFor()
  await page.goto(`${app.url}/#/luck/qm-detail?form=${encodeURIComponent(JSON.stringify(form))}`)
  await page.getByText('阳历 2026年10月26日 辰时').waitFor()
  expect(await page.getByText('立即解锁').count()).toBe(9)
  // A refresh finds the same naming.
  await expect.poll(() => page.url()).toMatch(/qm-detail\?id=\d+$/)

  await page.getByRole('button', { name: '查看全部名字' }).click()
  await page.getByRole('button', { name: '确定解锁' }).click()
  await page.getByRole('button', { name: '立即支付' }).click()
  await page.frameLocator('iframe').getByRole('button', { name: '确认支付' }).click()
  await expect.poll(() => page.getByText('立即解锁').count()).toBe(0)
  expect(await page.getByRole('button', { name: '查看全部名字' }).count()).toBe(0)

  await page.reload()
  await page.getByText('综合得分').nth(11).waitFor()
  await page.getByText('详情').last().click()
  await shown(page)
    .getByText(/是一个音形义佳/)
    .waitFor()
  await page.goto(`${app.url}/#/luck/index?tabId=2`)
  await shown(page).getByText('起名记录').click()
  await shown(page).getByText('共起名1次').waitFor()
})
