import { computed, onMounted, onScopeDispose, reactive } from 'vue'
import { api } from '@/api'
import { device } from '@/platform/device'
import { onShow, topPage, usePageEntry } from '@/platform/pages'
import { appStore } from '@/platform/payment'
import { CouponMode, PayType, type CouponRecord, type PaymentOutcome } from '@/types/wallet'
import { attemptsOf } from '@/utils/payments'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'
import { check } from '@/utils/sign-in'
import { iapProductIds, restoreOrder } from './appStore'
import { paymentSteps, type CreateOrder } from './paymentSteps'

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
export function usePayment(
  isBought: (() => Promise<boolean>) | null,
  /** Tells why the server makes no order. */
  refused: (reason: string) => void = $prompt.toast,
) {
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

  const { settleEarlier, order, confirm } = paymentSteps({
    isBought,
    refused,
    payment,
    renewCoupon: () => getCoupon(payment.couponMode, payment.price),
    notice,
    isLeft: () => left || (!!page && page !== topPage()),
  })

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
