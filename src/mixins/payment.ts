import { onMounted, reactive } from 'vue'
import { api } from '@/api'
import { device } from '@/platform/device'
import { onShow } from '@/platform/pages'
import { appStore, requestPayment as callProvider, type Transaction } from '@/platform/payment'
import type { ApiReply } from '@/types/common'
import type { CouponRecord, PaymentParams, PayType } from '@/types/wallet'
import { $prompt } from '@/utils/prompt'
import { httpWrapper } from '@/utils/request'
import { finishTransaction, iapProductIds, rememberStarter, restoreOrder } from './appStore'

/** A reply that opens an order. The order that a shop pays again brings its pay type along. */
type OrderReply = ApiReply<(PaymentParams & { payType?: PayType }) | null>

interface Attempt {
  outTradeNo: string
  confirmUrl: string
  resultData: Transaction | null
}

const APPLE = 3

/**
 * The payment of one page or component. Bind `payment` to the payment sheet and let every payment run through `pay`:
 *
 *     const { payment, pay } = usePayment()
 *     const reply = await pay(() => api.charge.payment({ id, payType, returnUrl }), payType)
 *     if (reply?.msg === 1) … // paid; in every other case the user has been told
 */
export function usePayment() {
  const payment = reactive({
    applePayType: APPLE,
    productList: [] as { productid: string }[],
    /** Nothing can be paid now: the phone is not ready for it, or a payment runs. */
    disabled: true,
    loading: false,
    isShowPayment: false,
    isShowModal: false,
    price: 0,
    couponMode: 0,
    coupon: null as CouponRecord | null,
    confirmUrl: '/payment/confirm',
    outTradeNo: '',
  })
  let ready = !device.isIos
  let running = false
  /** The last attempt, when nobody could tell whether it was paid. Coins that got no answer have no order number. */
  let unclear: Attempt | null = null

  function release() {
    running = payment.loading = false
    payment.disabled = !ready
    $prompt.hideLoading()
  }

  /** Tells how the payment ended. The page goes on once the user has read it, but can be used even if nobody answers. */
  async function notice(text: string) {
    release()
    await $prompt.modal(text, false)
  }

  /** One payment at a time, from the tap to the outcome. */
  async function alone<T>(run: () => Promise<T>): Promise<T | undefined> {
    if (running) return undefined
    running = payment.disabled = payment.loading = true
    try {
      return await run()
    } finally {
      release()
    }
  }

  async function getCoupon(mode: number, price: number) {
    Object.assign(payment, { couponMode: mode, price, coupon: null })
    if (device.isIos || mode === 0) return
    const reply = await api.coupon.get(mode, price).catch(() => null)
    const asked = payment.couponMode === mode && payment.price === price
    if (asked && reply?.msg === 1) payment.coupon = reply.data
  }

  async function onIapInit() {
    $prompt.loading('检测支付环境...')
    try {
      await appStore.init()
      payment.productList = await appStore.products(iapProductIds)
      ready = true
      payment.disabled = running
    } catch (error) {
      console.error('app store', error)
      void $prompt.modal('发生错误，请重试', false)
    } finally {
      $prompt.hideLoading()
    }
    if (ready) await restoreOrder()
  }

  /** Asks the server whether an order is paid. No answer is no confirmation. */
  async function ask({ outTradeNo, confirmUrl, resultData }: Attempt): Promise<ApiReply | undefined> {
    if (!outTradeNo) return undefined
    $prompt.loading('正在确认订单支付结果...')
    const reply = await httpWrapper
      .post<ApiReply>(confirmUrl, { outTradeNo, resultData }, { loading: false })
      .catch(() => undefined)
    $prompt.hideLoading()
    if (reply?.msg !== 1) return reply
    unclear = null
    if (resultData) await finishTransaction(resultData).catch(error => console.error('app store', error))
    return reply
  }

  async function confirm(resultData: Transaction | null = null) {
    const { outTradeNo, confirmUrl } = payment
    if (!outTradeNo || !confirmUrl) {
      $prompt.toast('无法确认支付结果')
      return undefined
    }
    const before = unclear?.outTradeNo === outTradeNo ? unclear.resultData : null
    const attempt = { outTradeNo, confirmUrl, resultData: resultData ?? before }
    const reply = await ask(attempt)
    if (reply?.msg !== 1) {
      unclear = attempt
      await notice('确认支付结果失败,请联系客服或稍后再次确认订单状态')
    }
    return reply
  }

  async function handOver(payType: PayType, params: PaymentParams) {
    const { orderInfo, outTradeNo, confirmUrl } = params
    const product = typeof orderInfo === 'object' ? orderInfo.productid : undefined
    if (payType === APPLE && !payment.productList.some(({ productid }) => productid === product)) {
      await notice('支付参数错误')
      return undefined
    }
    payment.outTradeNo = outTradeNo
    if (confirmUrl) payment.confirmUrl = confirmUrl
    if (payType === APPLE) rememberStarter(outTradeNo)
    let transaction: Transaction | null
    $prompt.loading('正在支付中...')
    try {
      transaction = await callProvider({ ...params })
    } catch (error) {
      const reason = error instanceof Error ? error.message : String(error)
      console.warn('payment', reason)
      if (!reason.includes('cancel')) $prompt.toast('支付失败')
      return undefined
    } finally {
      $prompt.hideLoading()
    }
    const reply = await confirm(payType === APPLE ? transaction : null)
    payment.isShowPayment = false
    return reply
  }

  async function order(createOrder: () => Promise<OrderReply | undefined>, payType?: PayType) {
    let reply: OrderReply | undefined
    try {
      reply = await createOrder()
    } catch (error) {
      if (payType === 0) unclear = { outTradeNo: '', confirmUrl: '', resultData: null }
      throw error
    }
    if (reply?.msg !== 1) {
      if (reply) $prompt.toast(reply.msbox)
      return reply
    }
    // Coins have paid the order by now.
    if (payType !== 0 && reply.data) return handOver(payType ?? reply.data.payType ?? 1, reply.data)
    payment.isShowPayment = false
    return reply
  }

  /**
   * Opens an order and has it paid; taps meanwhile do nothing. The reply's `msg` 1 means paid.
   * `createOrder` may resolve with nothing when it has told the user itself why there is no order.
   */
  async function pay(createOrder: () => Promise<OrderReply | undefined>, payType?: PayType) {
    if (running) return undefined
    const earlier = unclear
    if (earlier) {
      const reply = await alone(() => ask(earlier))
      if (reply?.msg === 1) {
        payment.isShowPayment = false
        // By now the user may have chosen something else.
        await notice('上一次的支付已经成功，这次没有再扣款')
        return reply
      }
      const { confirm } = await $prompt.modal('上一次支付的结果还不明确，再次支付可能会重复扣款，是否继续？')
      if (!confirm) return undefined
      unclear = null
    }
    return alone(() => order(createOrder, payType))
  }

  onMounted(() => {
    if (device.isIos) void onIapInit()
    else payment.disabled = false
  })
  onShow(() => void (device.isIos && ready && restoreOrder()))

  return {
    payment,
    pay,
    getCoupon,
    onIapInit,
    restoreOrder,
    /** For an order that exists already. */
    requestPayment: (payType: PayType, _returnUrl: string, params: PaymentParams) =>
      alone(() => handOver(payType, params)),
    /** Asks about the last order again. */
    confirmPayment: (resultData?: Transaction | null) => alone(() => confirm(resultData)),
  }
}
