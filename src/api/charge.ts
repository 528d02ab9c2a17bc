import type { ApiReply } from '@/types/common'
import type { PaymentParams, RechargeOrder, RechargePackage } from '@/types/wallet'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /charge/list': ApiReply<RechargePackage[]>
  'GET /charge/payment': ApiReply<PaymentParams | null>
  'POST /charge/confirm': ApiReply
  'GET /charge/rechargeConfirm': ApiReply
  'GET /charge/rechargeFail': ApiReply
}

const call = caller<Replies>()

/** Buying coins. */
export default {
  list: () => call('GET /charge/list'),
  /** Creates an order, although it is a GET. */
  payment: (query: RechargeOrder) => call('GET /charge/payment', query),
  confirm: (outTradeNo: string, resultData: unknown = null) =>
    call('POST /charge/confirm', { outTradeNo, resultData }),
  /** The same for an order that one of the web pages opened. */
  rechargeConfirm: (orderCode: string) => call('GET /charge/rechargeConfirm', { orderCode }),
  rechargeFail: (orderCode: string) => call('GET /charge/rechargeFail', { orderCode }, { quiet: true }),
}
