import type { ApiReply, Id } from '@/types/common'
import type { EliteType } from '@/types/member'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /elite/list': ApiReply
  'POST /elite/set': ApiReply
  'POST /elite/batch-set': ApiReply
}

const call = caller<Replies>()

/** The rolls of notable members. What is set replaces the rolls that the members stood on. */
export default {
  list: (query?: object) => call('GET /elite/list', query),
  set: (memberId: Id, types: EliteType[]) => call('POST /elite/set', { memberId, types }),
  batchSet: (memberIds: Id[], types: EliteType[]) => call('POST /elite/batch-set', { memberIds, types }),
}
