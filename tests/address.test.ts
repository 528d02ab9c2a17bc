import { expect, test } from 'vitest'
import { gone, press, useApp } from './app'

const app = useApp()

test('an address is added once it is complete, changed, made the default and deleted', async () => {
  const page = await app.openSignedIn('/mine/address/index')
  await press(page, '新增收货地址')

  const missing = async (text: string) => {
    await press(page, '确认')
    await page.getByText(text, { exact: true }).waitFor()
  }
  await missing('请输入姓名')
  await page.getByLabel('收货人').fill('林秀英奶奶的收货地址超长')
  await expect.poll(() => page.getByLabel('收货人').inputValue()).toHaveLength(10)
  await page.getByLabel('收货人').fill('林秀英')
  await missing('手机号码不能为空')
  await page.getByLabel('联系方式').fill('138')
  await missing('请输入正确的手机号码')
  await page.getByLabel('联系方式').fill('13800000009')
  await missing('请选择城市')
  const area = page.getByRole('button', { name: '省 市 区' })
  // The field above is left by this tap, and must not pull the row from under the finger.
  await page.getByLabel('联系方式').focus()
  await area.tap({ position: { x: 200, y: 44 } })
  for (const name of ['福建省', '漳州市', '龙海区']) await page.getByRole('menuitemradio', { name }).click()
  await area.getByText('福建省 漳州市 龙海区').waitFor()
  await missing('请输入详细地址')
  await page.getByLabel('详细地址').fill('海澄镇豆巷村 8 号')
  await press(page, '确认')

  const row = page.locator('li', { hasText: '福建省漳州市龙海区海澄镇豆巷村 8 号' })
  await row.getByText('13800000009').waitFor()

  await press(page, '编辑林秀英的地址')
  await page.getByRole('switch', { name: '设为默认地址', checked: false }).click()
  await page.getByRole('switch', { name: '设为默认地址', checked: true }).waitFor()
  await page.getByLabel('收货人').fill('林秀英女士')
  await press(page, '确认')
  await row.getByText('默认').waitFor()

  await press(page, '编辑林秀英女士的地址')
  await press(page, '删除该地址')
  await press(page, '取消')
  await press(page, '删除该地址')
  await press(page, '确定')
  await page.getByText('陈文渊').waitFor()
  await gone(row)
})

test('an address that is gone cannot be edited', async () => {
  const page = await app.openSignedIn('/mine/address/edit?id=999')
  await page.getByText('地址不存在或已删除').waitFor()
  await gone(page.getByLabel('收货人'))
})
