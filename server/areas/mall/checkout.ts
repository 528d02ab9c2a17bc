import type { Replies } from '@/api/mall'
import type { CheckoutRecord, MallAddress } from '@/types/mall'
import type { PayType } from '@/types/wallet'
import { shopAddress } from '../../../src/utils/shop'
import { coupons, fittingCoupons } from '../../base/coupons'
import { hongbaoLeft, spendHongbao } from '../../base/hongbao'
import { forUsers, ok, refuse, type Call, type Operations } from '../../base/operations'
import { closePayments, confirmOrder, createOrder, onSettled, tradeNumber } from '../../base/payment'
import { stamp } from '../../base/time'
import { defaultAddress } from '../address'
import { cents, sumOf } from './amounts'
import { linesOf } from './cart'
import {
  cart,
  hongbaoFor,
  itemId,
  itemsOf,
  shopOrders,
  worthOf,
  type ShopOrder,
  type Wanted,
} from './records'
import { quantity, skuNamed } from './skus'

const KIND = 'shop'
const SHOP = 8
const WAYS_TO_PAY = [1, 2]

/** How long an unpaid order keeps its goods from others. */
const RESERVED = 15 * 60 * 1000

/** Refuses when there are not enough left of something. */
function needStock({ db, user }: Call, wanted: Pick<Wanted, 'sku' | 'num'>[]) {
  const since = stamp(new Date(Date.now() - RESERVED))
  const taken = db(shopOrders)
    .where(({ state, userId, createTime }) =>
      state === 'unpaid' ? userId !== user.id && createTime > since : state !== 'cancelled',
    )
    .flatMap(({ items }) => items)
  for (const { good, id } of wanted.map(({ sku }) => sku)) {
    if (good.stock === undefined) continue
    const left = good.stock - sumOf(taken, ({ skuId, num }) => (skuId === id ? num : 0))
    const asked = sumOf(wanted, ({ sku, num }) => (sku.id === id ? num : 0))
    if (asked > left) refuse(left > 0 ? `“${good.name}”仅剩${left}件` : `“${good.name}”已售完`)
  }
}

const hongbaoOf = ({ db, user }: Call, wanted: Wanted[]) =>
  Math.min(hongbaoFor(wanted), cents(hongbaoLeft(db, user.id)))

function checkout(call: Call, wanted: Wanted[]) {
  if (!wanted.length) refuse('您还没有选择商品哦')
  needStock(call, wanted)
  const total = worthOf(wanted) / 100
  const hongbao = hongbaoOf(call, wanted) / 100
  const address = defaultAddress(call)
  return ok({
    orderItems: wanted.map(({ sku: { id: skuId, good, name, price }, num, cartId }) => ({
      img: good.img,
      productName: good.name,
      skuName: name,
      price: price / 100,
      num,
      skuId,
      cartId,
    })),
    total,
    total2: total,
    hongbao,
    hongbaoAmount: hongbao,
    address: address ? shopAddress(address) : null,
  } satisfies CheckoutRecord)
}

/** The lines that come back from the checkout. Only their variants and numbers count. */
const orderedLines = ({ input }: Call): Wanted[] =>
  (Array.isArray(input.orderItems) ? input.orderItems : []).map(({ skuId, num, cartId }) => ({
    sku: skuNamed(skuId),
    num: quantity(num),
    cartId: Number(cartId) || undefined,
  }))

export function readAddress(given: unknown): MallAddress {
  const source = (given ?? {}) as Record<string, unknown>
  const text = (name: keyof MallAddress) =>
    String(source[name] ?? '').trim() || refuse('请填写完整的收货地址')
  return {
    contact: text('contact'),
    phone: text('phone'),
    province: text('province'),
    city: text('city'),
    distinct: text('distinct'),
    address: text('address'),
  }
}

export const amountsOf = ({ items }: ShopOrder) => {
  const goods = sumOf(items, ({ price, num }) => price * num)
  const coupon = sumOf(items, item => item.coupon)
  const hongbao = sumOf(items, item => item.hongbao)
  return { goods, coupon, hongbao, paid: goods - coupon - hongbao }
}

const couponFor = ({ db, user }: Call, id: number, worth: number) =>
  id ? fittingCoupons(db, user.id, SHOP, worth / 100).find(coupon => coupon.id === id) : undefined

const openPayment = (call: Call, order: ShopOrder) =>
  createOrder(call, {
    kind: KIND,
    data: order.id,
    once: order.id,
    outTradeNo: order.outTradeNo,
    payType: order.payType,
    amount: amountsOf(order).paid,
    title: `商城：${order.items[0]!.productName}`,
  })!

onSettled<number>(KIND, (db, { data }) => {
  const order = db(shopOrders).get(data)!
  const { id, userId, couponId, items } = order
  order.state = 'paid'
  const coupon = db(coupons).get(couponId)
  if (coupon) coupon.used = true
  spendHongbao(db, userId, amountsOf(order).hongbao, { id, productImg: items[0]!.img })
  db(cart).remove(row => row.userId === userId && items.some(({ cartId }) => cartId === row.id))
})

/** Finds out what the user has paid, and closes what is only begun. */
export const settlePayments = ({ db, user }: Call) => closePayments(db, KIND, user.id)

export const ownOrder = ({ db, user }: Call, test: (order: ShopOrder) => boolean) =>
  db(shopOrders).find(order => order.userId === user.id && test(order)) ?? refuse('订单不存在')

export default {
  'GET /mallOrder/checkoutFromCart': forUsers(call =>
    checkout(
      call,
      linesOf(call)
        .filter(({ isSelect }) => isSelect)
        .map(({ id: cartId, skuId, num }) => ({ sku: skuNamed(skuId), num, cartId })),
    ),
  ),
  'POST /mallOrder/checkoutFromSku': forUsers(call =>
    checkout(call, [{ sku: skuNamed(call.int('skuId')), num: quantity(call.input.num) }]),
  ),
  'POST /mallOrder/create': forUsers(call => {
    const { db, user, input, int } = call
    settlePayments(call)
    const wanted = orderedLines(call)
    if (!wanted.length) refuse('您还没有选择商品哦')
    needStock(call, wanted)
    const worth = worthOf(wanted)
    if (cents(input.total) !== worth) refuse('商品价格有变化，请重新下单')
    const hongbao = cents(input.hongbaoAmount ?? 0)
    if (!(hongbao >= 0 && hongbao <= hongbaoOf(call, wanted))) refuse('红包余额有变化，请重新下单')
    const couponId = int('couponId')
    const coupon = couponFor(call, couponId, worth)
    if (couponId && !coupon) refuse('优惠券不可用')
    const discount = cents(coupon?.discount ?? 0)
    if (worth - discount - hongbao <= 0) refuse('价格错误')
    if (!WAYS_TO_PAY.includes(int('payMethod'))) refuse('支付方式错误')
    const order = db(shopOrders).add({
      userId: user.id,
      outTradeNo: tradeNumber(),
      state: 'unpaid',
      createTime: stamp(),
      couponId,
      payType: int('payMethod') as PayType,
      address: readAddress(input.address),
      items: [],
    })
    order.items = itemsOf(wanted, discount, hongbao).map((item, i) => ({ ...item, id: itemId(order.id, i) }))
    return ok(openPayment(call, order))
  }),
  'GET /mallOrder/repay/:id': forUsers(call => {
    settlePayments(call)
    const order = ownOrder(call, ({ id }) => id === call.int('id'))
    if (order.state === 'cancelled') refuse('订单已取消')
    if (order.state !== 'unpaid') return ok(null)
    const { goods, hongbao } = amountsOf(order)
    needStock(
      call,
      order.items.map(({ skuId, num }) => ({ sku: skuNamed(skuId), num })),
    )
    if (order.couponId && !couponFor(call, order.couponId, goods)) refuse('优惠券已经用掉或过期，请重新下单')
    if (hongbao > cents(hongbaoLeft(call.db, call.user.id))) refuse('红包余额不足，请重新下单')
    return ok({ ...openPayment(call, order), payType: order.payType })
  }),
  'GET /mallOrder/confirm': forUsers(call => {
    confirmOrder(call, call.text('code'))
    return ok()
  }),
} satisfies Operations<Replies>
