import { api } from '@/api'
import { usePayment } from '@/composables/usePayment'
import { device } from '@/platform/device'
import { currentPath } from '@/platform/pages'
import type { BookQuote, PdfType } from '@/types/book'
import { $navigate, $prompt, events } from '@/utils'

/** Pays for a book's file: with coins on iOS, else by WeChat. Says whether it is paid. */
export function useFilePayment() {
  const { payment, pay } = usePayment()

  async function payFile(
    quote: BookQuote,
    options: { publish: boolean; pdfType?: PdfType },
    onRecharge = () => {},
  ) {
    if (device.isIos && quote.balance < quote.totalAmount) {
      const { confirm } = await $prompt.modal({
        title: '提示',
        content: '您的谱币余额不足',
        cancelText: '取消支付',
        confirmText: '去充值',
      })
      if (confirm) {
        onRecharge()
        $navigate.nav('/mine/task/index')
      }
      return false
    }
    const request = {
      id: quote.id,
      payType: device.isIos ? 3 : 1,
      returnUrl: currentPath(),
      ...options,
    } as const
    // The server of the books calls coins 3; everywhere else they are 0.
    const outcome = await pay(() => api.clanPrint.payment(request), device.isIos ? 0 : 1)
    if (outcome === 'paid') events.emit('change-project-print')
    return outcome === 'paid'
  }

  return { payment, payFile }
}
