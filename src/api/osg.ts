import type { ApiReply, Id, PageReply } from '@/types/common'
import type { LibraryVolume, VolumeOrderForm, VolumeQuery } from '@/types/seekRoot'
import type { PaymentParams } from '@/types/wallet'
import { httpWrapper as http, path } from '@/utils/request'

/** Volumes of scanned genealogies for sale. */
export default {
  GetList: (query: VolumeQuery, isRecommend = false) =>
    http.get<ApiReply<PageReply<LibraryVolume>>>(path`/osg/list?isRecommend=${isRecommend}`, query, {
      auth: false,
    }),
  detail: (id: Id) => http.get<ApiReply<LibraryVolume>>(path`/osg/detail/${id}`),
  payment: (order: VolumeOrderForm) => http.post<ApiReply<PaymentParams>>('/osg/payment/wx', order),
  confirm: (outTradeNo: string, resultData: unknown = null) =>
    http.post<ApiReply>('/osg/payment/wx/confirm', { outTradeNo, resultData }),
  orderList: (query: object) => http.get<ApiReply>('/osg/order/list', query),
  orderDetail: (id: Id) => http.get<ApiReply>(path`/osg/order/detail/${id}`),
  cancelOrder: (id: Id) => http.get<ApiReply>(path`/osg/order/cancel/${id}`),
  delOrder: (id: Id) => http.get<ApiReply>(path`/osg/order/delete/${id}`),
}
