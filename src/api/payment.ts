import type { ApiReply } from '@/types/common'
import type { OpenPayment, PayType } from '@/types/wallet'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /payment/undone': ApiReply<OpenPayment[]>
  'POST /payment/confirm': ApiReply
}

const call = caller<Replies>()

export default {
  /** Orders that were paid and are not closed yet. */
  undone: (payType: PayType, outTradeNo: string | null = null) =>
    call('GET /payment/undone', { payType, outTradeNo }),
  confirm: (outTradeNo: string, resultData: unknown = null) =>
    call('POST /payment/confirm', { outTradeNo, resultData }),
}
