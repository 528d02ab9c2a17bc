import type { ApiReply, FamilyScope, PageQuery, PageReply } from '@/types/common'
import type { OperationLogRow } from '@/types/project'
import { caller } from '@/utils/request'

export interface Replies {
  'POST /log/list': ApiReply
  'POST /log/v2/list': ApiReply<PageReply<OperationLogRow>>
}

const call = caller<Replies>()

export default {
  /** The log of a family's changes, the latest first. */
  ofFamily: (family: FamilyScope, query: PageQuery) => call('POST /log/v2/list', query, family),

  // No page calls these.
  list: (query: object) => call('POST /log/list', query),
}
