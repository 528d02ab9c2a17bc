import type { ApiReply, FamilyScope, Id, PageQuery, PageReply } from '@/types/common'
import type { EliteRow, EliteType } from '@/types/member'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /elite/list': ApiReply
  'GET /elite/v2/list': ApiReply<PageReply<EliteRow>>
  'POST /elite/set': ApiReply
  'POST /elite/batch-set': ApiReply
}

const call = caller<Replies>()

/** The rolls of notable members. What is set replaces the rolls that the members stood on. */
export default {
  /** A family's notable members; those of all rolls without a `type`. */
  ofFamily: (family: FamilyScope, query: PageQuery & { key: string; type?: string }) =>
    call('GET /elite/v2/list', query, family),
  batchSet: (memberIds: Id[], types: EliteType[]) => call('POST /elite/batch-set', { memberIds, types }),

  // No page calls these.
  list: (query?: object) => call('GET /elite/list', query),
  set: (memberId: Id, types: EliteType[]) => call('POST /elite/set', { memberId, types }),
}
