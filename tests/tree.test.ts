import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useApp } from './app'

const app = useApp()

const shown = (page: Page) => page.locator('.page:not([inert])')
const press = (page: Page, name: string) => shown(page).getByRole('button', { name, exact: true }).click()

test('a correction opens again as it was proposed', async () => {
  const correction = '/clan/correction?id=6&projectId=1&clanId=1'
  const page = await app.openSignedIn(correction)
  const name = shown(page).getByLabel('名', { exact: true })
  const isAlive = shown(page).getByRole('radiogroup', { name: '是否健在' })
  expect(await name.inputValue()).toBe('世福')

  await name.fill('世辐')
  await isAlive.getByRole('radio', { name: '是' }).click()
  await press(page, '选择关系')
  await shown(page).getByRole('radio', { name: '承嗣' }).click()
  await press(page, '提交纠正')
  await shown(page).getByText('确定提交吗?').waitFor()
  await press(page, '确定')
  await shown(page).getByText('提交成功,请耐心等待管理员审核.').waitFor()
  await press(page, '确定')
  await expect.poll(() => page.url()).not.toContain('correction')

  await page.goto(`${app.url}/#${correction}`)
  await expect.poll(() => name.inputValue()).toBe('世辐')
  expect(await isAlive.getByRole('radio', { name: '是' }).getAttribute('aria-checked')).toBe('true')
  await shown(page).getByRole('button', { name: '选择关系' }).getByText('承嗣').waitFor()
  await press(page, '提交纠正')
  await shown(page).getByText('确定要重新提交纠错申请吗?').waitFor()
})
