import type { ApiReply, Id } from '@/types/common'
import type { NewWorkComment, WorkComments, WorkCommentVote } from '@/types/find'
import { httpWrapper as http, path } from '@/utils/request'

/** What users say about the works of the discover feed. */
export default {
  getList: (workId: Id) =>
    http.get<ApiReply<WorkComments>>(path`findComment/comments/${workId}`, null, { auth: false }),
  add: (comment: NewWorkComment) => http.post<ApiReply>('findComment/add', comment),
  like: (vote: WorkCommentVote) => http.post<ApiReply>('findComment/addLike', vote),
}
