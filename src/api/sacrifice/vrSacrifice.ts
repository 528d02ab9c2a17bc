import type { ApiReply, Id } from '@/types/common'
import type { VrWork } from '@/types/sacrifice'
import { httpWrapper as http, path } from '@/utils/request'

/** The VR works behind memorials and halls. */
export default {
  info: (id: Id) => http.get<ApiReply<VrWork>>(path`/vr/work/${id}`),
}
