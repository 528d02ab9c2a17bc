import { randomBytes } from 'node:crypto'
import { PayType, type PaymentParams } from '@/types/wallet'
import { MINUTE } from '@/utils/time'
import { people } from '../sample/people'
import { accounts, type Account } from './accounts'
import { forgetRowsWithAccount, forgetWithAccount, keepsAccountOpen } from './closing'
import { coupons, fittingCoupons, type Coupon } from './coupons'
import { forUsers, ok, refuse, type Call, type Operation } from './operations'
import { table, type Database, type Row } from './records'
import { day, stamp } from './time'

/** The state of an order at the payment provider. An unclear one turns out to be paid only when asked about again. */
export type Outcome = 'open' | 'paid' | 'cancelled' | 'failed' | 'unclear'

export interface Order<T = unknown> extends Row {
  outTradeNo: string
  userId: number
  /** The kind of goods. The area that sells them says what follows from the payment. */
  kind: string
  /** In cents, after the coupon. */
  amount: number
  title: string
  payType: PayType
  couponId: number
  data: T
  once?: Once
  thing?: Thing
  outcome: Outcome
  settled: boolean
  createTime: string
}

/** Names something that can be paid only once, such as a shop's order by its id. */
type Once = number | string

/** Something that can be deleted while somebody pays for it, such as "hall-3". */
type Thing = `${string}-${number}`

interface NewOrder<T> {
  kind: string
  /** In cents. */
  amount: number
  /** The title that the user reads on the provider's page and among the coins spent. */
  title: string
  payType: number
  /** Comes back when the order is settled. */
  data: T
  once?: Once
  /** Something that may be deleted before it is paid. Its deletion calls `closePaymentsFor` first. */
  thing?: Thing
  /** The seller's own number for it, from `tradeNumber`: every later payment of the same thing keeps that. */
  outTradeNo?: string
  /** The path that confirms it, when the area has one of its own. */
  confirmUrl?: string
  /** Takes the coupon that the call names, if it is one for this mode. */
  couponMode?: number
  /** The coupon that has lowered the amount already. */
  couponId?: number
  /** The App Store's product for pay type 3. */
  appleProductId?: string
}

interface CoinChange extends Row {
  userId: number
  title: string
  createTime: string
  /** In cents. */
  change: number
}

export const orders = table<Order>('orders')
export const coinLog = table<CoinChange>('coinLog', () =>
  (
    [
      // days ago, title, coins
      [63, '谱币充值', 240],
      [12, '谱币充值', 30],
      [9, '陈建业：红烛一对', -2],
    ] as const
  ).map(([ago, title, coins], i) => ({
    id: i + 1,
    userId: people.chenXiaolan.id,
    title,
    createTime: `${day(-ago)} 09:16:00`,
    change: coins * 100,
  })),
)
forgetRowsWithAccount(coinLog)

type Settle<T> = (db: Database, order: Order<T>) => void
const settlers = new Map<string, Settle<never>>()

/** Says what a payment of this kind brings about. It is called once for an order; one that throws is tried again. */
export function onSettled<T>(kind: string, settle: Settle<T>) {
  if (settlers.has(kind)) throw new Error(`orders of the kind ${kind} are settled twice`)
  settlers.set(kind, settle)
}

/** Adds coins to an account, or takes them. The amount is in cents. */
export function changeCoins(db: Database, user: Account, change: number, title: string) {
  user.balance += change
  db(coinLog).add({ userId: user.id, title, createTime: stamp(), change })
}

function settle(db: Database, order: Order) {
  if (order.settled) return
  settlers.get(order.kind)?.(db, order as never)
  order.settled = true
  const coupon = db(coupons).get(order.couponId)
  if (coupon) coupon.used = true
}

type Test = (order: Order) => boolean
const isPaid: Test = ({ outcome }) => outcome === 'paid' || outcome === 'unclear'

/**
 * Finds out which payments have been made, and settles them. That stays so, whatever becomes of the call. One that can't be settled
 * ends it, unless `failed` takes the error.
 */
export function settlePayments(db: Database, isMeant: Test, failed?: (error: unknown) => void) {
  const isDue: Test = row => !row.settled && isPaid(row) && isMeant(row)
  // Mostly there are none, and then nothing has changed.
  if (!db(orders, 'read').find(isDue)) return
  for (const order of db(orders).where(isDue))
    try {
      order.outcome = 'paid'
      settle(db, order)
    } catch (error) {
      if (!failed) throw error
      failed(error)
    }
}

/**
 * Settles what a user has paid and no phone has asked about since. Nobody is kept out by a payment that can't be settled: it is
 * tried again at the next look.
 */
export const settleAllOf = ({ db, log }: Pick<Call, 'db' | 'log'>, { id }: Account) =>
  settlePayments(
    db,
    ({ userId }) => userId === id,
    error => log(`a payment is not settled: ${error}`),
  )

/** Lets signed-in users see what they own and ordered. After an unclear payment, they look there how it has ended. */
export const forPayers = <Reply>(operation: Operation<Reply>) =>
  forUsers<Reply>(call => {
    settleAllOf(call, call.user)
    return operation(call)
  })

/** Ends payments that were begun, so that no two of them are for the same thing. Those that were made are settled. */
export function closePayments(db: Database, isMeant: Test) {
  settlePayments(db, isMeant)
  for (const order of db(orders).where(row => !row.settled && isMeant(row))) order.outcome = 'cancelled'
}

/** Ends open payments for things that are deleted now. Those that were made by then still count. */
export const closePaymentsFor = (db: Database, ...things: Thing[]) =>
  closePayments(db, ({ thing }) => !!thing && things.includes(thing))

/** In ms: a payment that takes longer was given up. */
const LONGEST = 15 * MINUTE

keepsAccountOpen(({ db, user }) => {
  const begun = stamp(new Date(Date.now() - LONGEST))
  const running = db(orders).where(
    order =>
      order.userId === user.id &&
      !order.settled &&
      (order.outcome === 'open' ? order.createTime > begun : isPaid(order)),
  )
  // Those that are paid by now are settled, and no longer in the way at the next try.
  settlePayments(db, order => running.includes(order))
  return running[0] && `「${running[0].title}」正在支付，请等支付结束`
})
forgetWithAccount(({ db, user }) => closePayments(db, ({ userId }) => userId === user.id))

const holdsCoupon =
  (user: Account, id: number): Test =>
  row =>
    !!id && row.userId === user.id && row.couponId === id

/** The calling user's coupon with this id, if a payment of the mode and price, in yuan, can take it. */
export function couponFor({ db, user }: Call, id: number, mode: number, price: number): Coupon | undefined {
  if (!id) return undefined
  settlePayments(db, holdsCoupon(user, id))
  return fittingCoupons(db, user.id, mode, price).find(coupon => coupon.id === id)
}

/** A new number for an order, which nobody can guess. */
export const tradeNumber = () => `Q${Date.now()}${randomBytes(8).toString('hex')}`

const providers: Record<number, string> = {
  [PayType.wechat]: 'wxpay',
  [PayType.alipay]: 'alipay',
  [PayType.apple]: 'appleiap',
}

/**
 * Opens an order for the calling user. Coins pay it at once; otherwise the answer is what the app's payment provider needs.
 * Refuses when the coins do not suffice or the coupon does not fit.
 */
export function createOrder<T>(
  call: Call,
  {
    kind,
    amount,
    title,
    payType: sentType,
    data,
    once,
    thing,
    outTradeNo = tradeNumber(),
    confirmUrl,
    couponMode,
    couponId = couponMode === undefined ? 0 : call.int('couponId'),
    appleProductId,
  }: NewOrder<T>,
): PaymentParams | null {
  const { db, user } = call
  if (!settlers.has(kind)) throw new Error(`nobody settles orders of the kind ${kind}`)
  const isSame: Test = row => once !== undefined && row.kind === kind && row.once === once
  settlePayments(db, isSame)
  if (db(orders).find(row => isSame(row) && row.settled)) refuse('已经支付，无需再次付款')
  let discount = 0
  if (couponId && couponMode !== undefined)
    ({ discount } = couponFor(call, couponId, couponMode, amount / 100) ?? refuse('优惠券不可用'))
  const price = Math.round(amount - discount * 100)
  if (sentType !== PayType.coins && !providers[sentType]) refuse('支付方式错误')
  // A price of 0 needs no provider.
  const payType = price ? sentType : PayType.coins
  if (payType === PayType.coins && user.balance < price) refuse('谱币余额不足')

  const isHolding = holdsCoupon(user, couponId)
  closePayments(db, row => isSame(row) || isHolding(row))
  db(orders).remove(row => row.outTradeNo === outTradeNo)
  const order = db(orders).add({
    outTradeNo,
    userId: user.id,
    kind,
    amount: price,
    title,
    payType: payType as PayType,
    couponId,
    data,
    ...(once !== undefined && { once }),
    ...(thing && { thing }),
    outcome: 'open',
    settled: false,
    createTime: stamp(),
  })
  if (payType === PayType.coins) {
    settle(db, order)
    order.outcome = 'paid'
    if (price) changeCoins(db, user, -price, title)
    return null
  }
  return {
    provider: providers[payType]!,
    orderInfo: { page: `/pay/${outTradeNo}`, productid: appleProductId || 'qrvlreward01' },
    outTradeNo,
    ...(confirmUrl && { confirmUrl }),
  }
}

/** The calling user's order that the call names, settled when it was paid. Refuses while it was not. */
export function confirmOrder({ db, user, text }: Call, outTradeNo = text('outTradeNo')): Order {
  const order = db(orders).find(row => row.outTradeNo === outTradeNo && row.userId === user.id)
  if (!order) refuse('订单不存在')
  if (order.outcome === 'unclear') {
    order.outcome = 'paid'
    refuse('支付结果确认中，请稍后再试')
  }
  if (order.outcome !== 'paid') refuse('订单未支付')
  settle(db, order)
  return order
}

/** The same for web pages, which call the number a code. */
export const confirmByCode = forUsers(call => {
  confirmOrder(call, call.text('orderCode'))
  return ok()
})

export const payerOf = (db: Database, { userId }: Order) => db(accounts).get(userId)!
