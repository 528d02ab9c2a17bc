import type { ApiReply, Id } from '@/types/common'
import type { EliteType } from '@/types/member'
import { httpWrapper as http } from '@/utils/request'

/** The rolls of notable members. What is set replaces the rolls that the members stood on. */
export default {
  list: (query?: object) => http.get<ApiReply>('/elite/list', query),
  set: (memberId: Id, types: EliteType[]) => http.post<ApiReply>('/elite/set', { memberId, types }),
  batchSet: (memberIds: Id[], types: EliteType[]) =>
    http.post<ApiReply>('/elite/batch-set', { memberIds, types }),
}
