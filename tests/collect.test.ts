import { expect, test } from 'vitest'
import { useApp } from './app'

const app = useApp()

test('a relative registers a household of three generations, and the administrator corrects it', async () => {
  const relative = await app.openSignedIn('/clan/collect/family?projectId=1&clanId=1', '13900001010')
  const shown = relative.locator('.page:not([inert])')
  await shown.getByLabel('户主姓名').fill('陈有福')
  await shown.getByLabel('联系电话').fill('13900003000')
  await shown.getByText('请选择户主世数').click()
  await relative.getByText('12世', { exact: true }).click()
  await shown.getByLabel('镇', { exact: true }).fill('石桥镇')
  await shown.getByLabel('村', { exact: true }).fill('古塘村')
  await shown.getByRole('button', { name: '下一步' }).click()

  for (const [who, button, name] of [
    // The sheet of a head who is still alone opens by itself.
    ['', '添加儿子', '大海'],
    ['陈大海', '添加女儿', '小雨'],
  ] as const) {
    if (who) await shown.getByRole('button', { name: who }).first().click()
    await relative.getByRole('button', { name: button }).click()
    if (!who) await relative.getByRole('button', { name: '我知道了' }).click()
    await shown.getByLabel('名', { exact: true }).fill(name)
    await shown.getByRole('button', { name: '保存信息' }).click()
    await shown.getByText(`陈${name}`).first().waitFor()
  }
  await shown.getByRole('button', { name: '已完成采丁' }).click()
  await relative.getByRole('button', { name: '确定' }).click()
  await shown.getByText('总人数：3').waitFor()

  const manager = await app.openSignedIn('/clan/collect/index?projectId=1')
  const table = manager.locator('.page:not([inert])')
  await table
    .getByRole('row', { name: /陈有福.*古塘村.*3.*已完成/s })
    .getByText('陈有福')
    .click()
  await manager.getByRole('button', { name: '编辑成员' }).click()
  await table.getByRole('button', { name: '陈小雨' }).click()
  await manager.getByRole('button', { name: '编辑信息' }).click()
  await manager.getByRole('button', { name: '我知道了' }).click()
  await table.getByLabel('名', { exact: true }).fill('晓雨')
  await table.getByRole('button', { name: '保存信息' }).click()
  await table.getByRole('button', { name: '陈晓雨' }).waitFor()
  expect(await table.getByRole('button', { name: '陈小雨' }).count()).toBe(0)
})
