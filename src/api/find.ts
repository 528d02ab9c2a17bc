import type { ApiReply, Id, PageQuery, PageReply } from '@/types/common'
import type { CourseSignUp, DiscoverWork, WorkQuery } from '@/types/find'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /find/list': Works
  'GET /find/collectList': Works
  'GET /find/get/:id': ApiReply<DiscoverWork>
  'POST /find/edit': ApiReply
  'POST /find/like/:id': ApiReply<DiscoverWork>
  'POST /find/collect/:id': ApiReply<DiscoverWork>
  'POST /find/share/:id': ApiReply<DiscoverWork>
  'POST /find/delete/:id': ApiReply
  'GET /find/v2/list': Works
  'GET /find/order/list': ApiReply<PageReply<{ name: string; phone: string; date: string }>>
  'GET /find/order/get/:id': ApiReply
  'POST /find/order/edit': ApiReply
}

const call = caller<Replies>()

const open = { auth: false }
type Works = ApiReply<PageReply<DiscoverWork>>

/** The discover feed and the course's sign-up. */
export default {
  list: (query: WorkQuery) => call('GET /find/list', query, open),
  collectList: (query: WorkQuery) => call('GET /find/collectList', query),
  get: (id: Id) => call('GET /find/get/:id', { id }, null, open),
  like: (id: Id) => call('POST /find/like/:id', { id }),
  collect: (id: Id) => call('POST /find/collect/:id', { id }),
  share: (id: Id) => call('POST /find/share/:id', { id }),
  v2: {
    list: (query: PageQuery) => call('GET /find/v2/list', query),
  },
  order: {
    list: (query: PageQuery) => call('GET /find/order/list', query, open),
    edit: (form: CourseSignUp) => call('POST /find/order/edit', form, open),

    // No page calls these.
    get: (id: Id) => call('GET /find/order/get/:id', { id }),
  },

  // No page calls these.
  edit: (work: Partial<DiscoverWork>) => call('POST /find/edit', work),
  delete: (id: Id) => call('POST /find/delete/:id', { id }),
}
