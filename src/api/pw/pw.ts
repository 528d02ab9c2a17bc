import type { Essay, EssayGroup } from '@/types/book'
import type { ApiReply, FamilyScope, Id } from '@/types/common'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /pw/v3/list': ApiReply<EssayGroup[]>
  'POST /pw/save': ApiReply
  'GET /pw/:id': ApiReply<Essay>
  'POST /pw/sort': ApiReply
  'GET /pw/v2/list/:id': ApiReply
  'POST /pw/del/:id': ApiReply
}

const call = caller<Replies>()

/** Essays of a genealogy. */
export default {
  /** A family's essays, catalog by catalog. */
  list: (family: FamilyScope) => call('GET /pw/v3/list', null, family),
  save: (essay: Essay) => call('POST /pw/save', essay),
  get: (id: Id, preview?: boolean | null) => call('GET /pw/:id', { id }, { preview: preview ?? false }),
  /** New places within a catalog, from 0. */
  sort: (places: { id: number; sort: number }[]) => call('POST /pw/sort', places),
  del: (id: Id) => call('POST /pw/del/:id', { id }),

  // No page calls these.
  getList: (id: Id) => call('GET /pw/v2/list/:id', { id }),
}
