import { expect, test } from 'vitest'
import { useApp } from './app'

const app = useApp()

test('whose head is registered already sees that household first, and may still register another', async () => {
  const page = await app.openSignedIn('/clan/collect/family?projectId=1&clanId=1', '13900001010')
  const shown = page.locator('.page:not([inert])')
  // One of the sample households.
  await shown.getByLabel('户主姓名').fill('陈国强')
  await shown.getByLabel('联系电话').fill('13900003000')
  await shown.getByText('请选择户主世数').click()
  await page.getByText('11世', { exact: true }).click()
  await shown.getByLabel('镇', { exact: true }).fill('石桥镇')
  await shown.getByLabel('村', { exact: true }).fill('古塘村')
  await shown.getByRole('button', { name: '下一步' }).click()

  await page.getByText('点此查看').click()
  await shown.getByRole('button', { name: '洪丽卿' }).click()
  await page.getByText('当前为预览模式').first().waitFor()
  expect(await shown.getByRole('button', { name: '提交审核' }).count()).toBe(0)
  await page.goBack()

  await page.getByRole('button', { name: '以上都不是' }).click()
  await page.getByText('给陈国强添加家人').waitFor()
  await shown.getByRole('button', { name: '关闭' }).click()
  await page.goBack()
  // From now on the form edits that household, so that it is not registered twice.
  await shown.getByRole('button', { name: '保存', exact: true }).waitFor()
  expect(await shown.getByText('以上都不是').isVisible()).toBe(false)
})
