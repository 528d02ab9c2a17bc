import { expect, test } from 'vitest'
import { gone, press, useApp } from './app'

const app = useApp()

test('something is found, bought with coupon and red packet, sent, received and reviewed', async () => {
  const page = await app.openSignedIn('/mall/search')
  await page.getByRole('searchbox').fill('端砚')
  await press(page, '搜索')
  await press(page, /端砚配松烟墨/)
  await press(page, '立即购买')
  await page.getByRole('dialog').getByRole('button', { name: '立即购买' }).click()

  // 258 less a coupon of 15 and 12 from red packets.
  await page.getByText('优惠券 -￥15').waitFor()
  await page.getByText('抵扣-￥12').waitFor()
  await press(page, '立即支付')
  await page.getByRole('dialog').getByText('￥231').waitFor()
  await press(page, '立即支付')
  await page.frameLocator('iframe.payment').getByText('231.00').waitFor()
  await page.frameLocator('iframe.payment').getByRole('button', { name: '确认支付' }).click()
  await page.getByText('待发货', { exact: true }).waitFor()
  await expect.poll(() => page.locator('main').innerText()).toMatch(/实付金额\s*￥231\.00/)

  const orders: { id: string; name: string }[] = await (
    await page.request.get(`${app.url}/dev-console/orders`)
  ).json()
  const { id } = orders.find(({ name }) => name.includes('端砚配松烟墨'))!
  await page.request.post(`${app.url}/dev-console/orders/${id}`)
  await app.restart(page, '/mine/order/index')
  const card = page.locator('.order-card', { hasText: '端砚配松烟墨' })
  await card.getByRole('button', { name: '查看物流' }).click()
  await page.getByText('已揽收，感谢您的等待').waitFor()
  await press(page, '关闭')
  await card.getByRole('button', { name: '确认收货' }).click()
  await press(page, '确定')
  await card.getByRole('button', { name: '评价' }).click()
  await page.getByRole('textbox').fill('发墨快，父亲很喜欢。')
  await press(page, '发布')
  await press(page, '确定')
  await gone(card.getByRole('button', { name: '评价' }))

  await app.restart(page, '/mall/goodsDetails?id=34')
  await page.getByText('发墨快，父亲很喜欢。').waitFor()
})

test('a checkout whose unclear payment proves paid opens that order and sells nothing twice', async () => {
  const page = await app.openSignedIn('/mall/goodsDetails?id=34')
  let orders = 0
  page.on('request', request => {
    if (request.url().includes('/mallOrder/create')) orders++
  })
  await press(page, '立即购买')
  await page.getByRole('dialog').getByRole('button', { name: '立即购买' }).click()
  await press(page, '立即支付')
  await page.getByRole('dialog').getByRole('button', { name: '立即支付' }).click()
  await page.frameLocator('iframe.payment').getByRole('button', { name: '结果不明' }).click()
  await page.getByText('确认支付结果失败').waitFor()
  await page.getByRole('button', { name: '确定', exact: true }).click()

  // The next try asks about the first one before it sells anything.
  await press(page, '立即支付')
  await page.getByRole('dialog').getByRole('button', { name: '立即支付' }).click()
  await page.getByText('待发货', { exact: true }).waitFor()
  expect(orders).toBe(1)
})

test('a checkout ends where another phone has taken its goods out of the cart', async () => {
  const page = await app.openSignedIn('/mall/cart')
  await press(page, '结算')
  await press(page, '立即支付')
  const other = await app.openSignedIn('/mall/cart')
  await press(other, '管理')
  await press(other, '删除')
  await press(other, '确定')
  await other.getByText('已加购 1 件商品').waitFor()

  await page.getByRole('dialog').getByRole('button', { name: '立即支付' }).click()
  await page.getByText('购物车有变化，请重新下单').waitFor()
  await press(page, '确定')
  await page.getByText('已加购 1 件商品').waitFor()
})

test('an order goes to the latest address where none is the default, as it was corrected last', async () => {
  const page = await app.openSignedIn('/mall/goodsDetails?id=34', '13900001002')
  const buy = async () => {
    await press(page, '立即购买')
    await page.getByRole('dialog').getByRole('button', { name: '立即购买' }).click()
  }
  await buy()
  await press(page, '新增')
  await page.getByLabel('收货人').fill('陈文渊')
  await page.getByLabel('联系方式').fill('13900001002')
  await press(page, '省 市 区')
  for (const name of ['福建省', '漳州市', '龙海区']) await page.getByRole('menuitemradio', { name }).click()
  await page.getByLabel('详细地址').fill('石码镇 8 号')
  await press(page, '确认')
  await page.getByText('石码镇 8 号').waitFor()
  await page.goBack()

  await buy()
  await press(page, '石码镇 8 号')
  await press(page, '编辑陈文渊的地址')
  await page.getByLabel('详细地址').fill('石码镇 18 号')
  await press(page, '确认')
  await page.getByText('新增收货地址').waitFor()
  await page.goBack()
  await page.getByRole('button', { name: '石码镇 18 号' }).waitFor()
})
