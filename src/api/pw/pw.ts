import type { Essay } from '@/types/book'
import type { ApiReply, Id } from '@/types/common'
import { httpWrapper as http, path } from '@/utils/request'

/** Essays of a genealogy. */
export default {
  save: (essay: Essay) => http.post<ApiReply>('pw/save', essay),
  get: (id: Id, preview?: boolean | null) =>
    http.get<ApiReply<Essay>>(path`pw/${id}?preview=${preview ?? false}`),
  /** New places within a catalog, from 0. */
  sort: (places: { id: number; sort: number }[]) => http.post<ApiReply>('pw/sort', places),
  getList: (id: Id) => http.get<ApiReply>(path`pw/v2/list/${id}`),
  del: (id: Id) => http.post<ApiReply>(path`pw/del/${id}`),
}
