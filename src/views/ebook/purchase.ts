import { usePayment } from '@/composables/usePayment'
import { device } from '@/platform/device'
import { currentPath } from '@/platform/pages'
import { api } from '@/api'
import { useUserStore } from '@/store/modules/user'
import type { EbookRecord } from '@/types/ebook'
import { PayType } from '@/types/wallet'
import { $auth, $navigate, $prompt } from '@/utils'
import { dataOf } from '@/utils/reply'

/** Buys a whole book: on an iPhone with coins, elsewhere through the payment sheet. */
export function usePurchase(bookOf: () => EbookRecord, onBought: () => unknown) {
  const { payment, sheet, pay } = usePayment(async () => dataOf(await api.book.get(bookOf().id)).isBuy)
  const user = useUserStore()

  async function onPayment(payType: PayType) {
    const order = { bookId: bookOf().id, payType, returnUrl: currentPath() }
    if ((await pay(() => api.book.order.create(order), payType)) === 'paid') await onBought()
  }

  async function buy() {
    await $auth.check()
    const { name, price } = bookOf()
    const { confirm } = await $prompt.modal(`确认购买《${name}》吗？`)
    if (!confirm) return
    if (!device.isIos) {
      payment.price = Number(price)
      payment.isShowPayment = true
      return
    }
    await user.getBalance(true)
    if (user.balance >= Math.round(Number(price) * 100)) return onPayment(PayType.coins)
    const poor = await $prompt.modal({
      title: '支付提示',
      content: '当前谱币不足，请充值！',
      showCancel: true,
      cancelText: '我知道了',
      confirmText: '前往充值',
    })
    if (poor.confirm) $navigate.nav('/mine/task/coin')
  }

  return { payment, sheet, buy, onPayment, unit: device.isIos ? '谱币' : '元' }
}
