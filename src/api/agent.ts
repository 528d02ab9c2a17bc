/*
 * Sends the referral requests: the route key passed to `call` gives verb and path, `Replies` types
 * its answer, and the second argument carries the parameters, with the reply payload left at the
 * default of `ApiReply`.
 */
import type { ApiReply, Id } from '@/types/common'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /agent/join': ApiReply
  'GET /agent/home': ApiReply
  'GET /agent/members': ApiReply
  'GET /agent/settlement/list/month': ApiReply
  'GET /agent/qrcode/wx': ApiReply
  'GET /agent/images/list': ApiReply
  'POST /agent/images/save': ApiReply
  'GET /agent/images/delete/:id': ApiReply
}

const call = caller<Replies>()

/** The referral programme. */
export default {
  join: (shareValue: string) => call('GET /agent/join', { shareValue }, { quiet: true }),

  // No page calls these.
  home: () => call('GET /agent/home'),
  teams: (query: object) => call('GET /agent/members', query),
  settlement: (month: string) => call('GET /agent/settlement/list/month', { month }),
  qrcode: () => call('GET /agent/qrcode/wx'),
  images: {
    list: () => call('GET /agent/images/list'),
    save: (record: object) => call('POST /agent/images/save', record),
    // The id fills `:id`, so 5 requests /agent/images/delete/5 without a query.
    remove: (id: Id) => call('GET /agent/images/delete/:id', { id }),
  },
}
