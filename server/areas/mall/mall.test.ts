import { expect, test } from 'vitest'
import { api } from '@/api'
import type { CheckoutRecord, MallOrderRequest } from '@/types/mall'
import { session } from '@/utils/session'
import { signInAs, signInSample, useLocalServer } from '../../../tests/local'
import { accounts } from '../../base/accounts'
import { coupons } from '../../base/coupons'
import { orders } from '../../base/payment'
import { day } from '../../base/time'
import { people } from '../../sample/people'
import { hongbaoLeft, hongbaos } from '../mine/hongbao/records'
import { split } from './amounts'
import { isPaid, shopOrders, type ShopOrder } from './records'

const server = useLocalServer()
const { db } = server
const user = signInSample(server)
const { order, shopCart, comment } = api.mall

const BOOK = 101
const CENSER = 2201
const request = (checkout: CheckoutRecord, more: Partial<MallOrderRequest> = {}): MallOrderRequest => ({
  ...checkout,
  payMethod: 1,
  returnUrl: '',
  ...more,
})
const checkout = async (skuId: number, num = 1) => (await order.checkOutFormSku({ skuId, num })).data!
/** Pays on the provider's page, or leaves it as `outcome` says. */
const atProvider = (number: string, outcome = 'paid') =>
  fetch(`http://localhost/pay/${number}`, { method: 'POST', body: JSON.stringify({ outcome }) })

test('parts of an amount add up to it', () => {
  expect(split(10_00, [1, 1, 1])).toEqual([3_33, 3_34, 3_33])
  expect(split(5, [0, 0])).toEqual([0, 0])
})

test('the cart keeps one line for a variant, and whole numbers only', async () => {
  await shopCart.add({ skuId: CENSER, num: 2 })
  const lines = async () => (await shopCart.getList()).data!
  const line = (await lines()).find(({ sku }) => sku.id === CENSER)!
  expect(line.num).toBe(3)
  for (const num of ['0', '100', '1.5', 'x'])
    expect(await shopCart.changeNum({ id: line.id, num: num as never })).toMatchObject({ msg: 0 })
  expect(await shopCart.add({ skuId: CENSER, num: 97 })).toMatchObject({
    msbox: '购物车已有3件，最多可购买99件',
  })
  // Another variant of the same thing joins the line that has it.
  await shopCart.add({ skuId: CENSER + 1, num: 1 })
  await shopCart.changeShopCart({ id: line.id, skuId: CENSER + 1, num: 4 })
  expect((await lines()).filter(({ productId }) => productId === 22)).toMatchObject([
    { id: line.id, num: 5, sku: { id: CENSER + 1 } },
  ])
})

test('an order costs what the shop says, and uses up coupon, red packets and cart once it is paid', async () => {
  const record = (await order.checkOutFormCart()).data!
  const coupon = db(coupons).find(row => row.mode === 8 && row.condition === 99)!
  const create = (more: object) => order.create(request(record, { couponId: coupon.id, ...more }))
  const refused: object[] = [
    { total: record.total - 1 },
    { hongbaoAmount: record.hongbao + 1 },
    { hongbaoAmount: -5 },
    { couponId: 3 },
    { address: null },
    { orderItems: [] },
    { payMethod: 0 },
  ]
  for (const wrong of refused) expect(await create(wrong), JSON.stringify(wrong)).toMatchObject({ msg: 0 })

  const before = hongbaoLeft(db, user.id)
  const orderIds = async () => (await order.getList({ pageSize: 99 })).data!.list!.map(({ id }) => id)
  const { outTradeNo: first } = (await create({ couponId: 0 })).data!
  const ids = await orderIds()
  const { outTradeNo } = (await create({})).data!
  // The payment that was begun before can no longer be made, and left no second order.
  expect(await (await atProvider(first)).json()).toMatchObject({ msg: 0 })
  expect(await orderIds()).toEqual(ids)
  expect(coupon.used).toBe(false)
  await atProvider(outTradeNo)
  expect(await order.confirm(outTradeNo)).toMatchObject({ msg: 1 })

  const paid = (await order.getDetailByCode(outTradeNo)).data!
  expect(paid).toMatchObject({ payStatus: { value: 1 }, orderAmount: record.total, couponAmount: 15 })
  expect(paid.payAmount).toBe(record.total - 15 - record.hongbaoAmount)
  const shares = paid.orderItems!.map(({ couponAmount, hongbaoAmount }) => couponAmount! + hongbaoAmount!)
  expect(shares.reduce((sum, share) => sum + share * 100, 0)).toBeCloseTo((15 + record.hongbaoAmount) * 100)
  expect(hongbaoLeft(db, user.id)).toBeCloseTo(before - record.hongbaoAmount)
  expect((await shopCart.getList()).data!.some(({ isSelect }) => isSelect)).toBe(false)
  expect(await create({})).toMatchObject({ msg: 0, msbox: expect.stringMatching('已支付') })
  expect(await order.cancelOrder(paid.id)).toMatchObject({ msg: 0 })
})

test('a cart that two phones check out is sold once, and keeps what was added since', async () => {
  await shopCart.add({ skuId: CENSER, num: 2 })
  const [here, there] = [await order.checkOutFormCart(), await order.checkOutFormCart()]
  const { outTradeNo: begun } = (await order.create(request(here.data!))).data!
  const { id } = (await order.getDetailByCode(begun)).data!
  const { outTradeNo } = (await order.create(request(there.data!))).data!
  await shopCart.add({ skuId: CENSER, num: 3 })
  // Nobody sees how this payment ends.
  await atProvider(outTradeNo, 'unclear')

  expect(await order.create(request(here.data!))).toMatchObject({ msbox: '购物车有变化，请重新下单' })
  expect(await order.repay(id)).toMatchObject({ msg: 0, msbox: '订单已取消' })
  expect((await order.getDetailByCode(outTradeNo)).data).toMatchObject({ payStatus: { value: 1 } })
  expect((await shopCart.getList()).data!.filter(({ isSelect }) => isSelect)).toMatchObject([
    { num: 3, sku: { id: CENSER } },
  ])
})

test('an order that is paid later keeps its number, and one that proves paid is not paid again', async () => {
  const { outTradeNo } = (await order.create(request(await checkout(BOOK)))).data!
  await atProvider(outTradeNo, 'cancelled')
  const { id } = (await order.getDetailByCode(outTradeNo)).data!
  expect((await order.repay(id)).data).toMatchObject({ outTradeNo, payType: 1 })
  expect(db(orders).where(row => row.outTradeNo === outTradeNo)).toHaveLength(1)
  await atProvider(outTradeNo)
  expect(await order.repay(id)).toMatchObject({ msg: 1, data: null })
  expect((await order.getDetail(id)).data).toMatchObject({ orderStatus: { label: '待发货' } })
})

test('a red packet pays what was bought before its end, however late that becomes known', async () => {
  const packet = (expiredTime: string) =>
    db(hongbaos).add({ userId: user.id, name: '红包', amount: 50_00, expiredTime, uses: [] })
  db(hongbaos).remove(({ userId }) => userId === user.id)
  const first = packet(day())
  const record = await checkout(BOOK)
  const { outTradeNo } = (await order.create(request(record))).data!
  await atProvider(outTradeNo, 'unclear')
  // Since then days have gone by.
  db(orders).find(row => row.outTradeNo === outTradeNo)!.createTime = `${day(-3)} 10:00:00`
  first.expiredTime = day(-3)
  const next = packet(day(30))
  expect((await order.getDetailByCode(outTradeNo)).data).toMatchObject({ payStatus: { value: 1 } })
  expect(first.uses).toMatchObject([{ amount: record.hongbao * 100 }])
  expect(next.uses).toEqual([])
})

test('strangers read that something was bought, and not by whom', async () => {
  const [{ userId, items }] = db(shopOrders).where(isPaid).reverse() as [ShopOrder]
  const { photo } = db(accounts).get(userId)!
  signInAs(server, people.liSiyuan.id)
  const [last] = (await order.getProductBuyLogs(items[0]!.goodId)).data!
  expect(last).toMatchObject({ nickName: '陈**', photo: expect.not.stringContaining(photo) })
  session.hold(user)
})

test('the goods arrive before they are reviewed, and each is reviewed once', async () => {
  const LANTERN = 28
  const waiting = (await order.getList({ payStatus: 1, deliverStatus: 0, pageSize: 99 })).data!.list
  const { id, orderItems } = waiting!.find(({ orderItems }) => orderItems![0]!.productName.includes('灯笼'))!
  const review = (imgs: { path: string }[] = []) =>
    comment.productCommentAdd({ orderItemId: orderItems![0]!.id, score: 4, content: '很好', imgs })
  const address = {
    contact: '陈志明',
    phone: '13900001002',
    province: '福建省',
    city: '漳州市',
    distinct: '龙海区',
    address: '石码镇',
  }
  expect(await order.editAddress({ id, ...address })).toMatchObject({ msg: 1 })
  expect(await order.confirmReceipt(id)).toMatchObject({ msg: 0 })
  await fetch(`http://localhost/dev-console/orders/shop-${id}`, { method: 'POST' })
  expect(await order.editAddress({ id, ...address })).toMatchObject({ msg: 0 })
  expect((await order.getDetail(id)).data).toMatchObject({
    address,
    expressResult: { deliveryStatus: { label: '已揽收' } },
  })
  expect(await review()).toMatchObject({ msg: 0 })
  expect(await order.confirmReceipt(id)).toMatchObject({ msg: 1 })
  const total = async () => (await comment.getProductCommentList(LANTERN)).data!.total
  const before = await total()
  expect(await review([{ path: 'https://elsewhere.test/1.png' }])).toMatchObject({ msg: 0 })
  expect(await review()).toMatchObject({ msg: 1 })
  expect(await review()).toMatchObject({ msg: 0 })
  expect(await total()).toBe(before + 1)

  const newest = async () => (await comment.getProductCommentList(LANTERN)).data!.list![0]
  const buyer = db(accounts).get(session.user!.id)!
  buyer.nickName = '新名字'
  expect(await newest()).toMatchObject({ content: '很好', nickName: '新名字' })
  signInAs(server, people.chenWenyuan.id)
  db(accounts).remove(row => row === buyer)
  expect(await newest()).toMatchObject({ nickName: '已注销用户' })
  db(accounts).all.push(buyer)
  session.hold(user)
})
