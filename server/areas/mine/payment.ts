import type { Replies as ChargeReplies } from '@/api/charge'
import type { Replies as CouponReplies } from '@/api/coupon'
import type { Replies as CoinReplies } from '@/api/memberCenter/coin'
import type { Replies as PaymentReplies } from '@/api/payment'
import type { Replies as UserReplies } from '@/api/user'
import { CouponMode, PayType, type CoinLogRecord, type RechargePackage } from '@/types/wallet'
import { couponRecord, coupons, fittingCoupons } from '../../base/coupons'
import { forUsers, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import {
  changeCoins,
  confirmByCode,
  coinLog,
  confirmOrder,
  createOrder,
  forPayers,
  onSettled,
  orders,
  payerOf,
  type Outcome,
} from '../../base/payment'
import { escapeHtml } from '../../base/webPage'
import page from '../../pages/pay.html?raw'

/** Coins and what they cost in yuan. */
const packages: RechargePackage[] = (
  [
    [10, 0, 10],
    [30, 0, 30],
    [50, 5, 50],
    [100, 15, 98],
    [200, 40, 188],
    [500, 120, 468],
  ] as const
).map(([currency, gift, price], i) => ({
  id: i + 1,
  currency,
  gift,
  price,
  rawPrice: currency + gift,
  applePrice: price,
  appleProductId: `qrvl.clan.coin.010${i + 1}`,
  hot: currency === 100 ? 1 : 0,
}))

onSettled<RechargePackage>('coins', (db, order) =>
  changeCoins(db, payerOf(db, order), (order.data.currency + order.data.gift) * 100, '谱币充值'),
)

const confirm = forUsers(call => {
  confirmOrder(call)
  return ok()
})

/** The provider's page knows an order by its number alone, which nobody can guess. */
const payable = ({ db, text }: Call) =>
  db(orders).find(row => row.outTradeNo === text('number') && row.outcome === 'open')

const html = (text: string) => new Response(text, { headers: { 'Content-Type': 'text/html; charset=utf-8' } })

const providers: Record<number, string> = {
  [PayType.wechat]: '微信支付',
  [PayType.alipay]: '支付宝支付',
  [PayType.apple]: 'App Store 购买',
}
const outcomes: Outcome[] = ['paid', 'cancelled', 'failed', 'unclear']

export default {
  'GET /pay/:number': call => {
    const order = payable(call)
    if (!order) return html(`<script>parent.postMessage({ payment: 'failed' }, location.origin)</script>`)
    const values: Record<string, string> = {
      provider: providers[order.payType] ?? '',
      amount: (order.amount / 100).toFixed(2),
      title: order.title,
    }
    return html(page.replace(/\{\{(\w+)\}\}/g, (_, name) => escapeHtml(values[name] ?? '')))
  },
  'POST /pay/:number': call => {
    const order = payable(call) ?? refuse('订单不存在或已支付')
    order.outcome = outcomes.find(outcome => outcome === call.text('outcome')) ?? refuse('没有这种支付结果')
    return ok()
  },
  'POST /payment/confirm': confirm,
  'GET /payment/undone': forUsers(({ db, user, int, text }) =>
    ok(
      db(orders)
        .where(row => row.userId === user.id && row.payType === int('payType') && !row.settled)
        .filter(row => !text('outTradeNo') || row.outTradeNo === text('outTradeNo'))
        .map(({ outTradeNo }) => ({ outTradeNo })),
    ),
  ),
  'GET /coupon/get': forUsers(({ db, user, int, input }) => {
    const [best] = fittingCoupons(db, user.id, int('mode'), Number(input.amount))
    return ok(best ? couponRecord(best) : null)
  }),
  'GET /coupon/list': forUsers(call => {
    const { db, user, int, text, input } = call
    const held = text('mode')
      ? fittingCoupons(db, user.id, int('mode'), Number(input.price))
      : db(coupons).where(row => row.userId === user.id)
    return paged(
      call,
      held.map(couponRecord).filter(({ status }) => status.value === int('status')),
    )
  }),
  'GET /user/currency': forPayers(({ user }) => ok({ clanBalance: user.balance })),
  'GET /clanBalance/log': forPayers(call =>
    paged(
      call,
      call
        .db(coinLog)
        .where(row => row.userId === call.user.id)
        .reverse()
        .map(({ id, title, createTime, change }): CoinLogRecord => ({
          id,
          title,
          createTime,
          changeValue: change / 100,
        })),
    ),
  ),
  'GET /charge/list': () => ok(packages),
  'GET /charge/payment': forUsers(call => {
    const chosen = packages.find(({ id }) => id === call.int('id')) ?? refuse('请选择充值金额')
    const payType = call.int('payType') || refuse('谱币不能用谱币购买')
    return ok(
      createOrder(call, {
        kind: 'coins',
        amount: chosen.price * 100,
        title: `充值 ${chosen.currency} 谱币`,
        payType,
        data: chosen,
        couponMode: CouponMode.coins,
        appleProductId: call.text('appleProductId'),
      }),
    )
  }),
  'POST /charge/confirm': confirm,
  'GET /charge/rechargeConfirm': confirmByCode,
  // An order that proves paid after all is not given up.
  'GET /charge/rechargeFail': forUsers(({ db, user, text }) => {
    const order = db(orders).find(row => row.outTradeNo === text('orderCode') && row.userId === user.id)
    if (order?.outcome === 'open') order.outcome = 'failed'
    return ok()
  }),
} satisfies Operations<
  ChargeReplies & CouponReplies & CoinReplies & PaymentReplies & UserReplies,
  'GET /pay/:number' | 'POST /pay/:number'
>
