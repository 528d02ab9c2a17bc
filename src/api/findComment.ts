import type { ApiReply, Id } from '@/types/common'
import type { NewWorkComment, WorkComments, WorkCommentVote } from '@/types/find'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /findComment/comments/:workId': ApiReply<WorkComments>
  'POST /findComment/add': ApiReply
  'POST /findComment/addLike': ApiReply
}

const call = caller<Replies>()

/** Comments on the works of the discover feed. */
export default {
  getList: (workId: Id) => call('GET /findComment/comments/:workId', { workId }, null, { auth: false }),
  add: (comment: NewWorkComment) => call('POST /findComment/add', comment),
  like: (vote: WorkCommentVote) => call('POST /findComment/addLike', vote),
}
