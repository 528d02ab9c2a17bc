import { randomUUID } from 'node:crypto'
import type { Replies } from '@/api/mall'
import type { CheckoutRecord, MallAddress } from '@/types/mall'
import { CouponMode, type PayType } from '@/types/wallet'
import { shopAddress } from '@/utils/shop'
import { forUsers, ok, refuse, sentRecords, type Call, type Operations } from '../../base/operations'
import {
  closePayments,
  confirmOrder,
  couponFor,
  createOrder,
  onSettled,
  settlePayments,
  tradeNumber,
  type Order,
} from '../../base/payment'
import { stamp } from '../../base/time'
import { usualAddress } from '../mine/address'
import { hongbaoLeft, spendHongbao } from '../mine/hongbao/records'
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
const WAYS_TO_PAY = [1, 2]

const hongbaoOf = ({ db, user }: Call, wanted: Wanted[]) =>
  Math.min(hongbaoFor(wanted), cents(hongbaoLeft(db, user.id)))

function checkout(call: Call, wanted: Wanted[]) {
  if (!wanted.length) refuse('您还没有选择商品哦')
  const total = worthOf(wanted) / 100
  const hongbao = hongbaoOf(call, wanted) / 100
  const address = usualAddress(call)
  return ok({
    purchaseId: randomUUID(),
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

/** The lines that come back from the checkout. Only their variants and numbers count, and that they are not sold yet. */
function orderedLines(call: Call): Wanted[] {
  const lines = linesOf(call)
  return sentRecords<Record<'skuId' | 'num' | 'cartId', number>>(call.input.orderItems).map(
    ({ skuId, num, cartId }) => {
      const sku = skuNamed(skuId)
      if (cartId && !lines.some(line => line.id === cartId && line.skuId === sku.id))
        refuse('购物车有变化，请重新下单')
      return { sku, num: quantity(num), cartId }
    },
  )
}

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

/** The calling user's payments in the shop. */
const ownPayments =
  ({ user }: Call) =>
  ({ kind, userId }: Order) =>
    kind === KIND && userId === user.id

/** Begins the payment of an order, in place of all that were begun before. */
function openPayment(call: Call, order: ShopOrder) {
  closePurchases(call)
  return createOrder(call, {
    kind: KIND,
    data: order.id,
    once: order.id,
    outTradeNo: order.outTradeNo,
    payType: order.payType,
    amount: amountsOf(order).paid,
    couponId: order.couponId,
    title: `商城：${order.items[0]!.productName}`,
  })!
}

onSettled<number>(KIND, (db, { data, createTime }) => {
  const order = db(shopOrders).get(data)!
  const { userId, items } = order
  order.state = 'paid'
  spendHongbao(db, userId, amountsOf(order).hongbao, items[0]!.img, createTime.slice(0, 10))
  const unpaid = db(shopOrders).where(row => row.userId === userId && row.state === 'unpaid')
  for (const { cartId, skuId, num } of items) {
    const line = db(cart).find(row => row.id === cartId && row.skuId === skuId)
    if (!line) continue
    db(cart).remove(row => row === line)
    // More may have been put into the cart since. Its id is new: what was bought may stand in the checkout of another phone.
    if (line.num > num) db(cart).add({ ...line, num: line.num - num })
    for (const other of unpaid)
      if (other.items.some(item => item.cartId === cartId)) other.state = 'cancelled'
  }
})

/** Finds out what the user has paid. */
export const settlePurchases = (call: Call) => settlePayments(call.db, ownPayments(call))
/** Ends what the user has only begun to pay. */
export const closePurchases = (call: Call) => closePayments(call.db, ownPayments(call))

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
    const { db, user, input, int, text } = call
    settlePurchases(call)
    const purchaseId = text('purchaseId') || refuse('请重新下单')
    // A purchase has a single order, however often its payment is begun.
    const earlier = db(shopOrders).find(
      row => row.userId === user.id && row.purchaseId === purchaseId && row.state !== 'cancelled',
    )
    if (earlier && earlier.state !== 'unpaid') refuse('订单已支付，请在我的订单中查看')
    const wanted = orderedLines(call)
    if (!wanted.length) refuse('您还没有选择商品哦')
    const worth = worthOf(wanted)
    if (cents(input.total) !== worth) refuse('商品价格有变化，请重新下单')
    const hongbao = cents(input.hongbaoAmount ?? 0)
    if (!(hongbao >= 0 && hongbao <= hongbaoOf(call, wanted))) refuse('红包余额有变化，请重新下单')
    const couponId = int('couponId')
    const coupon = couponFor(call, couponId, CouponMode.shop, worth / 100)
    if (couponId && !coupon) refuse('优惠券不可用')
    const discount = cents(coupon?.discount ?? 0)
    if (worth - discount - hongbao <= 0) refuse('价格错误')
    if (!WAYS_TO_PAY.includes(int('payMethod'))) refuse('支付方式错误')
    const details = {
      // A payment that was begun before can no longer be made: its price may have been another.
      outTradeNo: tradeNumber(),
      createTime: stamp(),
      couponId,
      payType: int('payMethod') as PayType,
      address: readAddress(input.address),
      items: [],
    }
    const order: ShopOrder = earlier
      ? Object.assign(earlier, details)
      : db(shopOrders).add({ ...details, userId: user.id, purchaseId, state: 'unpaid' })
    order.items = itemsOf(wanted, discount, hongbao).map((item, i) => ({ ...item, id: itemId(order.id, i) }))
    return ok(openPayment(call, order))
  }),
  'GET /mallOrder/repay/:id': forUsers(call => {
    settlePurchases(call)
    const order = ownOrder(call, ({ id }) => id === call.int('id'))
    if (order.state === 'cancelled') refuse('订单已取消')
    if (order.state !== 'unpaid') return ok(null)
    const { goods, hongbao } = amountsOf(order)
    if (order.couponId && !couponFor(call, order.couponId, CouponMode.shop, goods / 100))
      refuse('优惠券已经用掉或过期，请重新下单')
    if (hongbao > cents(hongbaoLeft(call.db, call.user.id))) refuse('红包余额不足，请重新下单')
    return ok({ ...openPayment(call, order), payType: order.payType })
  }),
  'GET /mallOrder/confirm': forUsers(call => {
    confirmOrder(call, call.text('code'))
    return ok()
  }),
} satisfies Operations<Replies>
