import type { ApiReply, Id } from '@/types/common'
import type { VrWork } from '@/types/sacrifice'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /vr/work/:id': ApiReply<VrWork>
  'GET /vr/sacrifices/payconfirm': ApiReply
}

const call = caller<Replies>()

/** The VR works behind memorials and halls. */
export default {
  info: (id: Id) => call('GET /vr/work/:id', { id }),
  /** Settles an order that a scene opened. */
  payConfirm: (orderCode: string) => call('GET /vr/sacrifices/payconfirm', { orderCode }),
}
