import { expect, test } from 'vitest'
import { shown, useApp } from './app'

const app = useApp()

test('the home tab shows families as cards or rows, searches them, and filters by surname', async () => {
  const page = await app.openSignedIn('/pages/index/index')
  const screen = shown(page)
  const families = async () => {
    const rows = await screen.getByRole('button', { name: /始迁祖/ }).allInnerTexts()
    return rows.map(text => /\S{3}氏(族谱|宗谱|家乘|范例谱)/.exec(text)?.[0])
  }

  await screen.getByText('颍川陈氏族谱').first().waitFor()
  await screen.getByRole('button', { name: '切换为列表' }).click()
  await expect.poll(families).toEqual(['颍川陈氏族谱', '西河林氏族谱', '江夏黄氏宗谱', '陇西李氏范例谱'])
  await screen.getByLabel('关键字').fill('林')
  await screen.getByLabel('关键字').press('Enter')
  await expect.poll(families).toEqual(['西河林氏族谱'])
  await screen.getByRole('button', { name: '取消' }).click()
  await expect.poll(families).toHaveLength(4)

  await screen.getByRole('tab', { name: 'Qarvel' }).click()
  await expect.poll(families).toContain('太原王氏家乘')
  await screen.getByRole('button', { name: '姓氏' }).click()
  const picker = page.getByRole('dialog')
  const wang = picker.getByText('王', { exact: true }).last()
  await picker.getByRole('tab', { name: 'W' }).click()
  // Led there by the letter alone.
  await expect.poll(async () => (await wang.boundingBox())!.y).toBeLessThan(812)
  await wang.click()
  await expect.poll(families).toHaveLength(2)
  expect(await families()).toContain('太原王氏家乘')
})
