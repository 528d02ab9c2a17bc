import { expect, test } from 'vitest'
import { useApp } from './app'

const app = useApp()

test('the home tab shows families as cards or rows, searches them, and filters by surname', async () => {
  const page = await app.openSignedIn('/pages/index/index')
  const families = async () => {
    const rows = await page.getByRole('button', { name: /始迁祖/ }).allInnerTexts()
    return rows.map(text => /\S{3}氏(族谱|宗谱|家乘|范例谱)/.exec(text)?.[0])
  }

  await page.getByText('颍川陈氏族谱').first().waitFor()
  await page.getByRole('button', { name: '切换为列表' }).click()
  await expect.poll(families).toEqual(['颍川陈氏族谱', '西河林氏族谱', '江夏黄氏宗谱', '陇西李氏范例谱'])
  await page.getByLabel('关键字').fill('林')
  await page.getByLabel('关键字').press('Enter')
  await expect.poll(families).toEqual(['西河林氏族谱'])
  await page.getByRole('button', { name: '取消' }).click()
  await expect.poll(families).toHaveLength(4)

  await page.getByRole('tab', { name: 'Qarvel' }).click()
  await expect.poll(families).toContain('太原王氏家乘')
  await page.getByRole('button', { name: '姓氏' }).click()
  const picker = page.getByRole('dialog')
  const wang = picker.getByText('王', { exact: true }).last()
  await picker.getByRole('tab', { name: 'W' }).click()
  // Led there by the letter alone.
  await expect.poll(async () => (await wang.boundingBox())!.y).toBeLessThan(812)
  await wang.click()
  await expect.poll(families).toHaveLength(2)
  expect(await families()).toContain('太原王氏家乘')
})
