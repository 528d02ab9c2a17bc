import type { Essay } from '@/types/book'
import type { ApiReply, Id } from '@/types/common'
import { caller } from '@/utils/request'

export interface Replies {
  'POST /pw/save': ApiReply
  'GET /pw/:id': ApiReply<Essay>
  'POST /pw/sort': ApiReply
  'GET /pw/v2/list/:id': ApiReply
  'POST /pw/del/:id': ApiReply
}

const call = caller<Replies>()

/** Essays of a genealogy. */
export default {
  save: (essay: Essay) => call('POST /pw/save', essay),
  get: (id: Id, preview?: boolean | null) => call('GET /pw/:id', { id }, { preview: preview ?? false }),
  /** New places within a catalog, from 0. */
  sort: (places: { id: number; sort: number }[]) => call('POST /pw/sort', places),
  getList: (id: Id) => call('GET /pw/v2/list/:id', { id }),
  del: (id: Id) => call('POST /pw/del/:id', { id }),
}
