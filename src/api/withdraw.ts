import type { ApiReply } from '@/types/common'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /withdraw/list/month': ApiReply
  'POST /withdraw/add': ApiReply
}

const call = caller<Replies>()

export default {
  // No page calls these.
  list: (month: string) => call('GET /withdraw/list/month', { month }),
  add: (record: object) => call('POST /withdraw/add', record),
}
