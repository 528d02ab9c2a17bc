// @vitest-environment node
import { expect, test } from 'vitest'
import type { PaymentParams } from '@/types/wallet'
import { createLocalServer } from '../index'
import { people } from '../sample/people'
import { accounts, signIn } from './accounts'
import { coupons } from './coupons'
import type { Call } from './operations'
import { createOrder, onSettled, orders } from './payment'

const server = createLocalServer()
const { db } = server
const user = db(accounts).get(people.chenXiaolan.id)!
const { token } = signIn(db, user)

let settled: string[] = []
onSettled<string>('lantern', (_, order) => {
  if (order.data === 'broken') throw new Error('sold out')
  settled.push(order.data)
})

function buy(payType: number, amount: number, data = 'lamp', couponId = 0, once?: number) {
  settled = []
  const call = { db, user, int: () => couponId } as unknown as Call
  return createOrder(call, { kind: 'lantern', title: '灯笼', payType, amount, data, once, couponMode: 8 })
}

const post = async (path: string, body: object, bearer = token) => {
  const headers = { Authorization: `Bearer ${bearer}` }
  const request = new Request(`http://localhost${path}`, {
    method: 'POST',
    body: JSON.stringify(body),
    headers,
  })
  return (await server.handle(request)).json()
}
/** A receipt of the phone's store may be long. */
const resultData = { receipt: 'A'.repeat(200_000) }
const confirm = ({ outTradeNo }: PaymentParams, bearer?: string) =>
  post('/app/api/payment/confirm', { outTradeNo, resultData }, bearer)
const provider = ({ outTradeNo }: PaymentParams, outcome: string) => post(`/pay/${outTradeNo}`, { outcome })

test('an order is settled once it is paid, and only once', async () => {
  const order = buy(1, 500)!
  expect(await confirm(order)).toMatchObject({ msg: 0, msbox: '订单未支付' })
  await provider(order, 'paid')
  expect(settled).toEqual([])
  for (let i = 0; i < 3; i++) expect(await confirm(order)).toMatchObject({ msg: 1 })
  expect(settled).toEqual(['lamp'])
  expect(await provider(order, 'failed')).toMatchObject({ msg: 0 })
})

test('what can be paid once is, though its payment was begun several times', async () => {
  const first = buy(1, 500, 'lamp', 0, 7)!
  const second = buy(2, 500, 'lamp', 0, 7)!
  expect(await provider(first, 'paid')).toMatchObject({ msg: 0 })
  await provider(second, 'paid')
  // Nobody has confirmed it yet.
  expect(() => buy(0, 500, 'lamp', 0, 7)).toThrow('已经支付')
  expect(settled).toEqual(['lamp'])
  expect(await confirm(second)).toMatchObject({ msg: 1 })
  expect(settled).toEqual(['lamp'])
  expect(buy(0, 500, 'lamp', 0, 8)).toBeNull()
})

test('a payment that is refused leaves open what was begun before', async () => {
  const first = buy(1, 500, 'lamp', 0, 9)!
  expect(() => buy(0, user.balance + 1, 'lamp', 0, 9)).toThrow('谱币余额不足')
  expect(await provider(first, 'paid')).toMatchObject({ msg: 1 })
})

test('of an unclear payment the second question hears that it was paid', async () => {
  const order = buy(2, 500)!
  await provider(order, 'unclear')
  expect(await confirm(order)).toMatchObject({ msg: 0 })
  expect(settled).toEqual([])
  expect(await confirm(order)).toMatchObject({ msg: 1 })
  expect(settled).toEqual(['lamp'])
})

test('what was paid counts from the next start of the app on, though no phone has asked, and each payment by itself', async () => {
  const start = () => post('/app/api/user/check/user', {})
  // Others may have left some.
  await start()
  for (const outcome of ['paid', 'unclear']) {
    await provider(buy(1, 500, 'broken')!, 'paid')
    await provider(buy(1, 500)!, outcome)
    for (let i = 0; i < 2; i++) expect(await start()).toMatchObject({ msg: 1 })
    expect(settled).toEqual(['lamp'])
  }
  await provider(buy(1, 500)!, 'paid')
  await post('/app/api/login/account', { phone: user.phone, password: 'qarvel123' })
  expect(settled).toEqual(['lamp'])
  // The app may run for days, and its user looks at the balance or the orders.
  for (const path of ['user/currency', 'user/baseInfo', 'orderCenter/list', 'mallOrder/list']) {
    await provider(buy(1, 500)!, 'unclear')
    const headers = { Authorization: `Bearer ${token}` }
    await server.handle(new Request(`http://localhost/app/api/${path}`, { headers }))
    expect(settled).toEqual(['lamp'])
  }
})

test('nobody confirms the order of another account', async () => {
  const order = buy(1, 500)!
  await provider(order, 'paid')
  const other = signIn(db, db(accounts).get(3)!)
  expect(await confirm(order, other.token)).toMatchObject({ msg: 0, msbox: '订单不存在' })
})

test('coins pay at once, unless they are short or the order cannot be carried out', () => {
  const before = user.balance
  expect(buy(0, 500)).toBeNull()
  expect(settled).toEqual(['lamp'])
  expect(user.balance).toBe(before - 500)
  expect(() => buy(0, user.balance + 1)).toThrow('谱币余额不足')
  expect(() => buy(0, 500, 'broken')).toThrow('sold out')
  expect(user.balance).toBe(before - 500)
})

test('a coupon lowers the price once, and only where it fits', async () => {
  const coupon = db(coupons).find(row => row.mode === 8 && row.condition === 99)!
  expect(() => buy(1, 98_00, 'lamp', coupon.id)).toThrow('优惠券不可用')
  // Somebody with two phones has begun to spend it twice already, once in the shop.
  const { data: checkout } = await post('/app/api/mallOrder/checkoutFromSku', { skuId: 101, num: 1 })
  const request = { ...checkout, couponId: coupon.id, payMethod: 1 }
  const { data: inShop } = await post('/app/api/mallOrder/create', request)
  const first = buy(1, 100_00, 'lamp', coupon.id)!
  const order = buy(1, 100_00, 'lamp', coupon.id)!
  expect(db(orders).all.at(-1)?.amount).toBe(85_00)
  for (const earlier of [inShop, first])
    expect(await provider(earlier, 'paid')).toMatchObject({ msg: 0, msbox: '订单不存在或已支付' })
  // It is spent although nobody has confirmed the payment yet.
  await provider(order, 'paid')
  expect(() => buy(1, 100_00, 'lamp', coupon.id)).toThrow('优惠券不可用')
  expect(settled).toEqual(['lamp'])
})
