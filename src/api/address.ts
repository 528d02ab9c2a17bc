import type { ApiReply, Id } from '@/types/common'
import type { DeliveryAddress } from '@/types/address'
import { httpWrapper as http, path } from '@/utils/request'

/** The user's delivery addresses. */
export default {
  save: (address: DeliveryAddress) => http.post<ApiReply>('/address/save', address),
  setDefault: (id: Id) => http.get<ApiReply>(path`/address/default/${id}`),
  del: (id: Id) => http.get<ApiReply>(path`/address/delete/${id}`),
  get: (id: Id) => http.get<ApiReply<DeliveryAddress>>(path`/address/get/${id}`),
  getDefault: () => http.get<ApiReply<DeliveryAddress | null>>('/address/get/default'),
  list: () => http.get<ApiReply<DeliveryAddress[]>>('/address/list'),
}
