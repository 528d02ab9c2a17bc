import { api } from '@/api'
import { usePayment } from '@/composables/usePayment'
import { device } from '@/platform/device'
import { currentPath } from '@/platform/pages'
import { EditionStatus, FileStatus, PdfType, type BookQuote } from '@/types/book'
import { PayType } from '@/types/wallet'
import { $navigate, $prompt, events } from '@/utils'
import { dataOf } from '@/utils/reply'

interface FileOrder {
  id: number
  publish: boolean
  pdfType?: PdfType
}

/** Pays for a book's file: with coins on iOS, else by WeChat. Says whether it is paid. */
export function useFilePayment() {
  let wanted: FileOrder | undefined
  const { payment, pay } = usePayment(async () => {
    const { id, publish, pdfType } = wanted!
    const { sampleStatus, pdfStatus } = dataOf(await api.clanPrint.download(id))
    if ((pdfType === PdfType.watermarked ? sampleStatus : pdfStatus) !== FileStatus.unlocked) return false
    // Some families publish without the file, and the file can be bought without publishing.
    return !publish || dataOf(await api.clanPrint.detail(id)).status >= EditionStatus.publishing
  })

  async function payFile(quote: BookQuote, options: Omit<FileOrder, 'id'>, onRecharge = () => {}) {
    if (device.isIos && quote.balance < quote.totalAmount) {
      const { confirm } = await $prompt.modal({
        title: '提示',
        content: '您的谱币余额不足',
        showCancel: true,
        cancelText: '取消支付',
        confirmText: '去充值',
      })
      if (confirm) {
        onRecharge()
        $navigate.nav('/mine/task/coin')
      }
      return false
    }
    const request = {
      id: quote.id,
      payType: device.isIos ? PayType.apple : PayType.wechat,
      returnUrl: currentPath(),
      ...options,
    } as const
    wanted = request
    // The server of the books calls coins 3; everywhere else they are 0.
    const outcome = await pay(() => api.clanPrint.payment(request), device.isIos ? 0 : 1)
    if (outcome === 'paid') events.emit('change-project-print')
    return outcome === 'paid'
  }

  return { payment, payFile }
}
