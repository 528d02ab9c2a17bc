import type { ApiReply } from '@/types/common'
import type { PaymentParams, RechargeOrder, RechargePackage } from '@/types/wallet'
import { httpWrapper as http } from '@/utils/request'

/** Buying coins. */
export default {
  list: () => http.get<ApiReply<RechargePackage[]>>('/charge/list'),
  /** Creates an order, although it is a GET. */
  payment: (query: RechargeOrder) => http.get<ApiReply<PaymentParams>>('/charge/payment', query),
  confirm: (outTradeNo: string, resultData: unknown = null) =>
    http.post<ApiReply>('/charge/confirm', { outTradeNo, resultData }),
}
