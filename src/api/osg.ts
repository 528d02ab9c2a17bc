import type { ApiReply, Id, PageReply } from '@/types/common'
import type { LibraryBook, VolumeOffer, VolumeOrderForm, VolumeQuery } from '@/types/seekRoot'
import type { PaymentParams } from '@/types/wallet'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /osg/list': ApiReply<PageReply<LibraryBook>>
  'GET /osg/detail/:id': ApiReply<VolumeOffer>
  'POST /osg/payment/wx': ApiReply<PaymentParams | null>
  'POST /osg/payment/wx/confirm': ApiReply
  'GET /osg/order/list': ApiReply
  'GET /osg/order/detail/:id': ApiReply
  'GET /osg/order/cancel/:id': ApiReply
  'GET /osg/order/delete/:id': ApiReply
}

const call = caller<Replies>()

/** Volumes of scanned genealogies for sale. */
export default {
  GetList: (query: VolumeQuery, isRecommend = false) =>
    call('GET /osg/list', { ...query, isRecommend }, { auth: false }),
  detail: (id: Id) => call('GET /osg/detail/:id', { id }),
  /** Coins settle the order at once; `data` is null then. */
  payment: (order: VolumeOrderForm) => call('POST /osg/payment/wx', order),

  // No page calls these.
  confirm: (outTradeNo: string, resultData: unknown = null) =>
    call('POST /osg/payment/wx/confirm', { outTradeNo, resultData }),
  orderList: (query: object) => call('GET /osg/order/list', query),
  orderDetail: (id: Id) => call('GET /osg/order/detail/:id', { id }),
  cancelOrder: (id: Id) => call('GET /osg/order/cancel/:id', { id }),
  delOrder: (id: Id) => call('GET /osg/order/delete/:id', { id }),
}
