import type { ApiReply, Id } from '@/types/common'
import { httpWrapper as http, path } from '@/utils/request'

export default {
  getList: (workId: Id) => http.get<ApiReply>(path`findComment/comments/${workId}`, null, { auth: false }),
  add: (comment: object) => http.post<ApiReply>('findComment/add', comment),
  like: (record: object) => http.post<ApiReply>('findComment/addLike', record),
}
