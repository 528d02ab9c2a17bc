import type { ApiReply } from '@/types/common'
import { caller } from '@/utils/request'

export interface Replies {
  'POST /log/list': ApiReply
}

const call = caller<Replies>()

export default {
  list: (query: object) => call('POST /log/list', query),
}
