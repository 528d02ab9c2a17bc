import type { ChapterCatalog } from '@/types/book'
import type { ApiReply, Id } from '@/types/common'
import { httpWrapper as http, path } from '@/utils/request'

/** Essays in their older form. */
export default {
  chapters: (projectId: Id) => http.get<ApiReply<ChapterCatalog[]>>('/clanArticle/chapters', { projectId }),
  add: (article: object) => http.post<ApiReply>('/clanArticle/add', article),
  edit: (article: object) => http.post<ApiReply>('/clanArticle/edit', article),
  get: (id: Id) => http.get<ApiReply>(path`/clanArticle/${id}`),
  del: (id: Id) => http.get<ApiReply>(path`/clanArticle/delete/${id}`),
}
