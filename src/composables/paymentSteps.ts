import { requestPayment as callProvider } from '@/platform/payment'
import type { ApiReply } from '@/types/common'
import { PayType, type CouponRecord, type PaymentOutcome, type PaymentParams } from '@/types/wallet'
import { events } from '@/utils/events'
import { attemptsOf, closeAttempt, findPaid, isPaid, keepAttempt, type Attempt } from '@/utils/payments'
import { $prompt } from '@/utils/prompt'
import { Refusal } from '@/utils/reply'
import { RequestError, tellFailure } from '@/utils/request'
import { session } from '@/utils/session'
import { finishTransaction, rememberStarter } from './appStore'

/** A reply that opens an order. The order that a shop pays again brings its pay type along. */
type OrderReply = ApiReply<(PaymentParams & { payType?: PayType }) | null>

export type CreateOrder = () => Promise<OrderReply>

/** A page that takes payments, as the steps of a payment see it. */
export interface PaymentDesk {
  /** Asks the server whether what is sold here belongs to the user by now; null for what can be bought again and again. */
  isBought: (() => Promise<boolean>) | null
  refused: (reason: string) => void
  payment: {
    /** Goods that the phone's own shop sells. */
    productList: { productid: string }[]
    isShowPayment: boolean
    coupon: CouponRecord | null
    confirmUrl: string
    outTradeNo: string
  }
  renewCoupon: () => Promise<void>
  /** Tells how the payment ended. The next one can begin meanwhile. */
  notice: (text: string) => Promise<void>
  /** The page was left, or another one lies on it. */
  isLeft: () => boolean
}

/** The steps of one payment: what became of earlier ones, the order, the payment provider, and the server's word that it is paid. */
export function paymentSteps({ isBought, refused, payment, renewCoupon, notice, isLeft }: PaymentDesk) {
  /** Looks after earlier payments whose end nobody has seen. Gives how this one ends by that, if it does. */
  async function settleEarlier(userId: number): Promise<PaymentOutcome | undefined> {
    const found = await findPaid()
    for (const attempt of found) await finish(attempt)
    const doubtful = attemptsOf(userId).filter(attempt => attempt.doubtful)
    const coins = doubtful.filter(attempt => !attempt.outTradeNo)
    const bought = await askBought()
    // Nobody can be asked about coins, but the user can see what is left of them.
    if (found.length || coins.length || bought) events.emit('payment-change')
    if (bought === undefined) return 'refused'
    if (bought) {
      for (const attempt of coins) closeAttempt(userId, attempt)
      payment.isShowPayment = false
      return 'paid'
    }
    if (found.length) {
      // By now the user may have chosen something else.
      payment.isShowPayment = false
      await notice('之前的一笔支付已经成功。这次没有扣款，如仍需购买请再次支付。')
      return 'refused'
    }
    if (!doubtful.length) return undefined
    const { confirm } = await $prompt.modal('上一次支付的结果还不明确，再次支付可能会重复扣款，是否继续？')
    if (!confirm) return 'cancelled'
    for (const attempt of doubtful) {
      if (attempt.outTradeNo) keepAttempt(userId, { ...attempt, doubtful: false })
      else closeAttempt(userId, attempt)
    }
    return undefined
  }

  /** Whether what is sold here belongs to the user by now. Nothing is paid while the server cannot say so. */
  async function askBought(): Promise<boolean | undefined> {
    try {
      return !!(await isBought?.())
    } catch (error) {
      if (!(error instanceof Refusal || error instanceof RequestError)) throw error
      tellFailure(error)
      return undefined
    }
  }

  async function order(userId: number, createOrder: CreateOrder, payType?: PayType): Promise<PaymentOutcome> {
    // Coins are taken while the order is made: one that gets no answer may be paid.
    const coins: Attempt = { time: Date.now(), outTradeNo: '', confirmUrl: '', doubtful: true }
    if (payType === PayType.coins) keepAttempt(userId, coins)
    let reply: OrderReply
    try {
      reply = await createOrder()
    } catch (error) {
      if (!(error instanceof RequestError)) throw error
      if (payType === PayType.coins && error.status !== 401) return leaveOpen(userId)
      closeAttempt(userId, coins)
      tellFailure(error)
      return 'refused'
    }
    closeAttempt(userId, coins)
    if (reply.msg !== 1) {
      refused(reply.msbox || '支付失败')
      // Another phone may have bought it just now, or spent the coupon.
      if (await isBought?.().catch(() => false)) payment.isShowPayment = false
      else if (payment.coupon) await renewCoupon()
      events.emit('payment-change')
      return 'refused'
    }
    // Coins have paid the order by now, and one that costs nothing needs no payment.
    if (payType === PayType.coins || !reply.data) return done(userId, coins)
    // Nobody pays on a page that was left, or for somebody else.
    if (isLeft() || session.user?.id !== userId) return 'cancelled'
    return handOver(userId, payType ?? reply.data.payType ?? PayType.wechat, reply.data)
  }

  async function handOver(userId: number, payType: PayType, params: PaymentParams): Promise<PaymentOutcome> {
    const { orderInfo, outTradeNo, confirmUrl } = params
    const product = typeof orderInfo === 'object' ? orderInfo.productid : undefined
    if (payType === PayType.apple && !payment.productList.some(({ productid }) => productid === product)) {
      await notice('支付参数错误')
      return 'refused'
    }
    payment.outTradeNo = outTradeNo
    if (confirmUrl) payment.confirmUrl = confirmUrl
    if (payType === PayType.apple) rememberStarter(outTradeNo)
    const attempt: Attempt = {
      time: Date.now(),
      outTradeNo,
      confirmUrl: payment.confirmUrl,
      doubtful: false,
    }
    // The app may be closed at any time from here on.
    keepAttempt(userId, attempt)
    $prompt.loading('正在支付中...')
    try {
      const transaction = await callProvider({ ...params })
      Object.assign(attempt, { doubtful: true, resultData: payType === PayType.apple ? transaction : null })
      keepAttempt(userId, attempt)
    } catch (error) {
      const reason = error instanceof Error ? error.message : String(error)
      console.warn('payment', reason)
      $prompt.hideLoading()
      // The provider may have finished what the user has left.
      if (await isPaid(attempt)) return done(userId, attempt)
      if (reason.includes('cancel')) return 'cancelled'
      $prompt.toast('支付失败')
      return 'refused'
    }
    return confirm(userId, attempt)
  }

  async function confirm(userId: number, attempt: Attempt): Promise<PaymentOutcome> {
    $prompt.loading('正在确认订单支付结果...')
    const paid = await isPaid(attempt, 'paid')
    $prompt.hideLoading()
    return paid ? done(userId, attempt) : leaveOpen(userId)
  }

  async function done(userId: number, attempt: Attempt): Promise<PaymentOutcome> {
    closeAttempt(userId, attempt)
    payment.isShowPayment = false
    await finish(attempt)
    // The page reads itself anew at this, and the button that sold may be gone then. It has to hear the outcome before.
    events.emit('payment-change')
    return 'paid'
  }

  async function leaveOpen(userId: number): Promise<PaymentOutcome> {
    payment.isShowPayment = false
    // Somebody else has no use for this.
    if (session.user?.id === userId) await notice('确认支付结果失败,请联系客服或稍后再次确认订单状态')
    // The server may know by now that it is paid.
    events.emit('payment-change')
    return 'unclear'
  }

  /** Tells Apple that the goods were delivered. Where that fails, the next page that takes payments does it. */
  async function finish({ resultData }: Attempt) {
    if (resultData) await finishTransaction(resultData).catch(error => console.error('app store', error))
  }

  return { settleEarlier, order, confirm }
}
