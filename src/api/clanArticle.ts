/*
 * Fetches and edits essays through a typed `call`. `choices` and `chapters` answer the same
 * catalogue type, but the first names its family in the request options and the second by a
 * project id in the query.
 */
import type { ChapterCatalog } from '@/types/book'
import type { ApiReply, FamilyScope, Id } from '@/types/common'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /clanArticle/v2/chapters': ApiReply<ChapterCatalog[]>
  'GET /clanArticle/chapters': ApiReply<ChapterCatalog[]>
  'POST /clanArticle/add': ApiReply
  'POST /clanArticle/edit': ApiReply
  'GET /clanArticle/:id': ApiReply
  'GET /clanArticle/delete/:id': ApiReply
}

const call = caller<Replies>()

/** Essays in their older form. */
export default {
  /** The essays that a book can take in. */
  choices: (family: FamilyScope) => call('GET /clanArticle/v2/chapters', null, family),

  // No page calls these.
  chapters: (projectId: Id) => call('GET /clanArticle/chapters', { projectId }),
  add: (article: object) => call('POST /clanArticle/add', article),
  // No id is passed apart, so `article` itself has to say which essay is meant.
  edit: (article: object) => call('POST /clanArticle/edit', article),
  get: (id: Id) => call('GET /clanArticle/:id', { id }),
  del: (id: Id) => call('GET /clanArticle/delete/:id', { id }),
}
