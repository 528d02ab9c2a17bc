import type { ApiReply, Id, PageReply } from '@/types/common'
import type { LibraryBook, VolumeOffer, VolumeOrderForm, VolumeQuery } from '@/types/seekRoot'
import type { PaymentParams } from '@/types/wallet'
import { httpWrapper as http, path } from '@/utils/request'

/** Volumes of scanned genealogies for sale. */
export default {
  GetList: (query: VolumeQuery, isRecommend = false) =>
    http.get<ApiReply<PageReply<LibraryBook>>>(path`/osg/list?isRecommend=${isRecommend}`, query, {
      auth: false,
    }),
  detail: (id: Id) => http.get<ApiReply<VolumeOffer>>(path`/osg/detail/${id}`),
  /** Coins settle the order at once; `data` is null then. */
  payment: (order: VolumeOrderForm) => http.post<ApiReply<PaymentParams | null>>('/osg/payment/wx', order),
  confirm: (outTradeNo: string, resultData: unknown = null) =>
    http.post<ApiReply>('/osg/payment/wx/confirm', { outTradeNo, resultData }),
  orderList: (query: object) => http.get<ApiReply>('/osg/order/list', query),
  orderDetail: (id: Id) => http.get<ApiReply>(path`/osg/order/detail/${id}`),
  cancelOrder: (id: Id) => http.get<ApiReply>(path`/osg/order/cancel/${id}`),
  delOrder: (id: Id) => http.get<ApiReply>(path`/osg/order/delete/${id}`),
}
