import type { EssayCatalog } from '@/types/book'
import type { ApiReply, Id } from '@/types/common'
import { httpWrapper as http, path } from '@/utils/request'

/** Catalogs of a lineage's essays. */
export default {
  getList: (id: Id) => http.get<ApiReply>(path`pwCatalog/catalog/${id}`),
  getCatalogList: (clanId: Id) =>
    http.get<ApiReply<EssayCatalog[]>>(path`pwCatalog/catalogList?clanId=${clanId}`),
  add: (catalog: { clanId: Id; title: string }) => http.post<ApiReply>('pwCatalog/add', catalog),
  del: (id: Id) => http.post<ApiReply>(path`pwCatalog/del/${id}`),
}
