import { computed, onMounted, onScopeDispose, reactive } from 'vue'
import { api } from '@/api'
import { device } from '@/platform/device'
import { onShow, topPage, usePageEntry } from '@/platform/pages'
import { appStore, requestPayment as callProvider } from '@/platform/payment'
import type { ApiReply } from '@/types/common'
import {
  CouponMode,
  PayType,
  type CouponRecord,
  type PaymentOutcome,
  type PaymentParams,
} from '@/types/wallet'
import { events } from '@/utils/events'
import { attemptsOf, closeAttempt, findPaid, isPaid, keepAttempt, type Attempt } from '@/utils/payments'
import { $prompt } from '@/utils/prompt'
import { Refusal } from '@/utils/reply'
import { RequestError, tellFailure } from '@/utils/request'
import { session } from '@/utils/session'
import { check } from '@/utils/sign-in'
import { finishTransaction, iapProductIds, rememberStarter, restoreOrder } from './appStore'

/** A reply that opens an order. The order that a shop pays again brings its pay type along. */
type OrderReply = ApiReply<(PaymentParams & { payType?: PayType }) | null>

type CreateOrder = () => Promise<OrderReply>

/** The number of the payment that runs, one at a time in the whole app; 0 for none. */
let running = 0
let runs = 0

/**
 * The payment of one page or component. Bind `sheet` to the payment sheet and let every payment run through `pay`:
 *
 *     const { sheet, pay } = usePayment(async () => dataOf(await api.book.get(id)).isBuy)
 *     const outcome = await pay(() => api.book.order.create({ bookId: id, payType, returnUrl }), payType)
 *     if (outcome === 'paid') await $prompt.modal('购买成功', false)
 *
 *     <HPayment v-bind="sheet" @on-payment="onPayment" />
 *
 * `isBought` asks the server about what is sold here, as an earlier payment or another phone may have bought it: it counts
 * as paid then, and nobody pays twice. It is null for what can be bought again and again. Pages and lists show by themselves
 * what was bought.
 */
export function usePayment(isBought: (() => Promise<boolean>) | null) {
  const payment = reactive({
    applePayType: PayType.apple,
    productList: [] as { productid: string }[],
    /** Nothing can be paid now: the phone is not ready for it, or a payment runs. */
    disabled: true,
    loading: false,
    isShowPayment: false,
    isShowModal: false,
    price: 0,
    couponMode: CouponMode.general,
    coupon: null as CouponRecord | null,
    confirmUrl: '/payment/confirm',
    outTradeNo: '',
  })
  const sheet = computed(() => ({
    visible: payment.isShowPayment,
    disabled: payment.disabled,
    loading: payment.loading,
    price: payment.price,
    coupon: payment.coupon,
    couponMode: payment.couponMode,
    'onUpdate:visible': (visible: boolean) => void (payment.isShowPayment = visible),
    'onUpdate:coupon': (coupon: CouponRecord) => void (payment.coupon = coupon),
  }))
  let ready = !device.isIos
  /** The number of this page's own payment while it runs. */
  let own = 0
  const page = usePageEntry()
  let left = false
  onScopeDispose(() => {
    left = true
    if (running === own) running = 0
  })

  function release() {
    if (running === own) {
      running = 0
      $prompt.hideLoading()
    }
    own = 0
    payment.loading = false
    payment.disabled = !ready
  }

  /** Tells how the payment ended. The page goes on once the user has read it, but can be used even if nobody answers. */
  async function notice(text: string) {
    release()
    await $prompt.modal(text, false)
  }

  /** One payment at a time, from the tap to the outcome or until its page is closed. */
  async function alone(run: () => Promise<PaymentOutcome>): Promise<PaymentOutcome> {
    if (running) {
      if (!own) $prompt.toast('正在支付，请稍候')
      return 'refused'
    }
    const mine = (running = own = ++runs)
    payment.disabled = payment.loading = true
    try {
      return await run()
    } finally {
      if (own === mine) release()
    }
  }

  async function getCoupon(mode: number, price: number) {
    Object.assign(payment, { couponMode: mode, price, coupon: null })
    if (device.isIos || mode === CouponMode.general || !session.hasLogin) return
    const reply = await api.coupon.get(mode, price).catch(() => null)
    const asked = payment.couponMode === mode && payment.price === price
    if (asked && reply?.msg === 1) payment.coupon = reply.data
  }

  let preparing = false
  async function onIapInit() {
    if (preparing) return
    preparing = true
    $prompt.loading('检测支付环境...')
    try {
      await appStore.init()
      payment.productList = await appStore.products(iapProductIds)
      ready = true
      payment.disabled = !!own
    } catch (error) {
      console.error('app store', error)
      void $prompt.modal('发生错误，请重试', false)
    } finally {
      preparing = false
      $prompt.hideLoading()
    }
    if (ready) await restoreOrder()
  }

  /** What cannot be finished now is at the next showing of a page that takes payments. */
  async function finish({ resultData }: Attempt) {
    if (resultData) await finishTransaction(resultData).catch(error => console.error('app store', error))
  }

  async function done(userId: number, attempt: Attempt): Promise<PaymentOutcome> {
    closeAttempt(userId, attempt)
    payment.isShowPayment = false
    await finish(attempt)
    // What sells may go once its page is read anew, and has to hear the outcome before.
    events.emit('payment-change')
    return 'paid'
  }

  async function leaveOpen(userId: number): Promise<PaymentOutcome> {
    payment.isShowPayment = false
    // Somebody else has no use for this.
    if (session.user?.id === userId) await notice('确认支付结果失败,请联系客服或稍后再次确认订单状态')
    return 'unclear'
  }

  async function confirm(userId: number, attempt: Attempt): Promise<PaymentOutcome> {
    $prompt.loading('正在确认订单支付结果...')
    const paid = await isPaid(attempt, 'paid')
    $prompt.hideLoading()
    return paid ? done(userId, attempt) : leaveOpen(userId)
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

  async function order(userId: number, createOrder: CreateOrder, payType?: PayType): Promise<PaymentOutcome> {
    // Coins are taken while the order is made: one that gets no answer may be paid.
    const coins: Attempt = { time: Date.now(), outTradeNo: '', confirmUrl: '', doubtful: true }
    if (payType === PayType.coins) keepAttempt(userId, coins)
    let reply: OrderReply
    try {
      reply = await createOrder()
    } catch (error) {
      if (!(error instanceof RequestError)) throw error
      if (payType === PayType.coins && error.status !== 401) {
        events.emit('payment-change')
        return leaveOpen(userId)
      }
      closeAttempt(userId, coins)
      tellFailure(error)
      return 'refused'
    }
    closeAttempt(userId, coins)
    if (reply.msg !== 1) {
      $prompt.toast(reply.msbox || '支付失败')
      // Another phone may have bought it just now, or spent the coupon.
      if (await isBought?.().catch(() => false)) payment.isShowPayment = false
      else if (payment.coupon) await getCoupon(payment.couponMode, payment.price)
      events.emit('payment-change')
      return 'refused'
    }
    // Coins have paid the order by now, and one that costs nothing needs no payment.
    if (payType === PayType.coins || !reply.data) return done(userId, coins)
    // Nobody pays on a page that was left, or for somebody else.
    if (left || (page && page !== topPage()) || session.user?.id !== userId) return 'cancelled'
    return handOver(userId, payType ?? reply.data.payType ?? PayType.wechat, reply.data)
  }

  /** Whether what is sold here belongs to the user by now. Nothing is paid while the server cannot say so. */
  async function askBought(): Promise<boolean | undefined> {
    try {
      return !!(await isBought?.())
    } catch (error) {
      if (error instanceof Refusal) $prompt.toast(error.message)
      else if (error instanceof RequestError) tellFailure(error)
      else throw error
      return undefined
    }
  }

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

  /**
   * Opens an order and has it paid, one at a time from the tap to the outcome: taps meanwhile do nothing.
   */
  async function pay(createOrder: CreateOrder, payType?: PayType): Promise<PaymentOutcome> {
    if (!session.hasLogin) {
      void check()
      return 'refused'
    }
    const userId = session.user!.id
    return alone(async () => (await settleEarlier(userId)) ?? order(userId, createOrder, payType))
  }

  onMounted(() => {
    if (!ready) void onIapInit()
    else payment.disabled = !!own
  })
  onShow(() => {
    // The payment itself may lead to another app and back.
    if (!device.isIos || running) return
    // A shop that was not ready may be by now.
    void (ready ? restoreOrder() : onIapInit())
  })

  return {
    payment,
    sheet,
    pay,
    getCoupon,
    onIapInit,
    restoreOrder,
    /** Asks about the last order again. */
    async confirmPayment(): Promise<PaymentOutcome> {
      const { outTradeNo, confirmUrl } = payment
      const userId = session.user?.id ?? 0
      if (!outTradeNo) {
        $prompt.toast('无法确认支付结果')
        return 'refused'
      }
      const known = attemptsOf(userId).find(attempt => attempt.outTradeNo === outTradeNo)
      return alone(() => confirm(userId, known ?? { time: 0, outTradeNo, confirmUrl, doubtful: false }))
    },
  }
}
