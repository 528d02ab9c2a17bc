import type { ApiReply, Id, PageQuery, PageReply } from '@/types/common'
import type { CouponQuery, CouponRecord } from '@/types/wallet'
import { httpWrapper as http, path } from '@/utils/request'

export default {
  list: (query: CouponQuery) => http.get<ApiReply<PageReply<CouponRecord>>>('/coupon/list', query),
  /** The coupon that suits a payment best; null for none. */
  get: (mode: number, amount: number) =>
    http.get<ApiReply<CouponRecord | null>>('/coupon/get', { mode, amount }),
  receive: (record: { issueMode: number; code: string }) => http.post<ApiReply>('/coupon/receive', record),
  product: (productId: Id) => http.get<ApiReply<CouponRecord[]>>(path`/coupon/product/${productId}`),
  /** Coupons on offer. */
  issue: {
    list: (query: PageQuery & { platform: string }) =>
      http.get<ApiReply<PageReply<CouponRecord>>>('/coupon/issue/list', query),
    wx: (id: Id) => http.get<ApiReply<Record<string, unknown>>>(path`/coupon/issue/wx/${id}`),
  },
}
