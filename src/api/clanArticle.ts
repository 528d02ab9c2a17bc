import type { ChapterCatalog } from '@/types/book'
import type { ApiReply, Id } from '@/types/common'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /clanArticle/chapters': ApiReply<ChapterCatalog[]>
  'POST /clanArticle/add': ApiReply
  'POST /clanArticle/edit': ApiReply
  'GET /clanArticle/:id': ApiReply
  'GET /clanArticle/delete/:id': ApiReply
}

const call = caller<Replies>()

/** Essays in their older form. */
export default {
  chapters: (projectId: Id) => call('GET /clanArticle/chapters', { projectId }),
  add: (article: object) => call('POST /clanArticle/add', article),
  edit: (article: object) => call('POST /clanArticle/edit', article),
  get: (id: Id) => call('GET /clanArticle/:id', { id }),
  del: (id: Id) => call('GET /clanArticle/delete/:id', { id }),
}
