import type { EssayCatalog } from '@/types/book'
import type { ApiReply, Id } from '@/types/common'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /pwCatalog/catalog/:id': ApiReply
  'GET /pwCatalog/catalogList': ApiReply<EssayCatalog[]>
  'POST /pwCatalog/add': ApiReply
  'POST /pwCatalog/del/:id': ApiReply
}

const call = caller<Replies>()

/** Catalogs of a lineage's essays. */
export default {
  getCatalogList: (clanId: Id) => call('GET /pwCatalog/catalogList', { clanId }),
  add: (catalog: { clanId: Id; title: string }) => call('POST /pwCatalog/add', catalog),
  del: (id: Id) => call('POST /pwCatalog/del/:id', { id }),

  // No page calls these.
  getList: (id: Id) => call('GET /pwCatalog/catalog/:id', { id }),
}
