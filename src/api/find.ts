import type { ApiReply, Id, PageQuery, PageReply } from '@/types/common'
import type { CourseSignUp, DiscoverWork, WorkQuery } from '@/types/find'
import { httpWrapper as http, path } from '@/utils/request'

const open = { auth: false }
type Works = ApiReply<PageReply<DiscoverWork>>

/** The discover feed and the course's sign-up. */
export default {
  list: (query: WorkQuery) => http.get<Works>('/find/list', query, open),
  collectList: (query: WorkQuery) => http.get<Works>('/find/collectList', query),
  get: (id: Id) => http.get<ApiReply<DiscoverWork>>(path`/find/get/${id}`, null, open),
  edit: (work: Partial<DiscoverWork>) => http.post<ApiReply>('/find/edit', work),
  like: (id: Id) => http.post<ApiReply<DiscoverWork>>(path`/find/like/${id}`),
  collect: (id: Id) => http.post<ApiReply<DiscoverWork>>(path`/find/collect/${id}`),
  share: (id: Id) => http.post<ApiReply<DiscoverWork>>(path`/find/share/${id}`),
  delete: (id: Id) => http.post<ApiReply>(path`/find/delete/${id}`),
  v2: {
    list: (query: PageQuery) => http.get<Works>('/find/v2/list', query),
  },
  order: {
    list: (query: PageQuery) =>
      http.get<ApiReply<PageReply<{ name: string; phone: string; date: string }>>>(
        '/find/order/list',
        query,
        open,
      ),
    get: (id: Id) => http.get<ApiReply>(path`/find/order/get/${id}`),
    edit: (form: CourseSignUp) => http.post<ApiReply>('/find/order/edit', form, open),
  },
}
