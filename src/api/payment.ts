import type { ApiReply } from '@/types/common'
import type { OpenPayment, PayType } from '@/types/wallet'
import { httpWrapper as http } from '@/utils/request'

export default {
  /** Orders that were paid and are not closed yet. */
  undone: (payType: PayType, outTradeNo: string | null = null) =>
    http.get<ApiReply<OpenPayment[]>>('/payment/undone', { payType, outTradeNo }),
  confirm: (outTradeNo: string, resultData: unknown = null) =>
    http.post<ApiReply>('/payment/confirm', { outTradeNo, resultData }),
}
