import type { ApiReply, Id, PageQuery, PageReply } from '@/types/common'
import type { CouponQuery, CouponRecord } from '@/types/wallet'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /coupon/list': ApiReply<PageReply<CouponRecord>>
  'GET /coupon/get': ApiReply<CouponRecord | null>
  'POST /coupon/receive': ApiReply
  'GET /coupon/product/:productId': ApiReply<CouponRecord[]>
  'GET /coupon/issue/list': ApiReply<PageReply<CouponRecord>>
  'GET /coupon/issue/wx/:id': ApiReply<Record<string, unknown>>
}

const call = caller<Replies>()

export default {
  list: (query: CouponQuery) => call('GET /coupon/list', query),
  /** The coupon that suits a payment best; null for none. */
  get: (mode: number, amount: number) => call('GET /coupon/get', { mode, amount }),
  receive: (record: { issueMode: number; code: string }) => call('POST /coupon/receive', record),
  product: (productId: Id) => call('GET /coupon/product/:productId', { productId }),
  /** Coupons on offer. */
  issue: {
    list: (query: PageQuery & { platform: string }) => call('GET /coupon/issue/list', query),
    wx: (id: Id) => call('GET /coupon/issue/wx/:id', { id }),
  },
}
