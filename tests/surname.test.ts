import { expect, test } from 'vitest'
import { gone, useApp } from './app'

const app = useApp()

test('a tap on the big surname of an old hall leads to the other surnames, whatever drifts by behind it', async () => {
  const page = await app.open('/surname/index?id=11')
  await page.emulateMedia({ reducedMotion: 'reduce' })
  const plate = page.locator('.plate b')
  await page.locator('.s-barrage button').first().waitFor()
  await plate.click()
  await expect.poll(() => page.url()).toContain('/surname/surname-pavilion')
})

test('a guest finds the hall of a surname, and content behind each of its doors', async () => {
  const page = await app.open('/pages/index/index')
  // Cards that float are no aim for a finger that waits for them to stand still.
  await page.emulateMedia({ reducedMotion: 'reduce' })
  const back = () => page.getByRole('button', { name: '返回' }).tap()

  await page.getByRole('tab', { name: 'Mobrin' }).tap()
  await page.getByRole('dialog', { name: '请选择你的姓氏' }).getByRole('button', { name: /^李/ }).tap()
  const hall = page.getByRole('button', { name: '李姓图腾' }).first()
  await hall.waitFor()

  await page.getByRole('button', { name: '源流篇' }).tap()
  await page.getByRole('button', { name: /^从理官到李树/ }).tap()
  await page.getByRole('heading', { name: '老子的家' }).waitFor()
  await page.getByRole('button', { name: '继续上拉，阅读下一篇' }).tap()
  await page.getByRole('heading', { name: '陇西与赵郡：两条大河' }).waitFor()
  await back()
  await back()

  await page.getByRole('button', { name: '人文篇' }).tap()
  await page.getByRole('button', { name: /^李昞一支/ }).tap()
  await page.getByRole('button', { name: '李世民', exact: true }).waitFor()
  await page.getByRole('tab', { name: '行传' }).tap()
  await page.getByText('北周将领，袭封唐国公').waitFor()
  await back()
  await back()

  await page.getByRole('button', { name: '人物篇' }).tap()
  await page.getByRole('button', { name: /^李世民：/ }).tap()
  await page.getByRole('dialog', { name: '李世民' }).getByText('贞观之治').waitFor()
  // The way back first closes what lies on top.
  await page.goBack()
  await gone(page.getByRole('dialog'))
  await back()

  await page.getByRole('button', { name: '交流广场' }).tap()
  await page.getByRole('heading', { name: '中华李姓交流圈' }).waitFor()
  await back()
  await hall.waitFor()
  await expect.poll(() => page.mainFrame().locator('.page').count()).toBe(1)
})
