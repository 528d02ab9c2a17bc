import type { ApiReply, Id } from '@/types/common'
import type { DeliveryAddress } from '@/types/address'
import { caller } from '@/utils/request'

export interface Replies {
  /** The address's id, which a new one does not have before. Older servers answer none. */
  'POST /address/save': ApiReply<number | null>
  'GET /address/default/:id': ApiReply
  'GET /address/delete/:id': ApiReply
  'GET /address/get/:id': ApiReply<DeliveryAddress>
  'GET /address/get/default': ApiReply<DeliveryAddress | null>
  'GET /address/list': ApiReply<DeliveryAddress[]>
}

const call = caller<Replies>()

/** The user's delivery addresses. */
export default {
  save: (address: DeliveryAddress) => call('POST /address/save', address),
  setDefault: (id: Id) => call('GET /address/default/:id', { id }),
  del: (id: Id) => call('GET /address/delete/:id', { id }),
  get: (id: Id) => call('GET /address/get/:id', { id }),
  getDefault: () => call('GET /address/get/default'),
  list: () => call('GET /address/list'),
}
