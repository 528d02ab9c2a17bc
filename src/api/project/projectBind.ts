import type { ApiReply } from '@/types/common'
import type { MemberCheck, RelativeQuiz } from '@/types/project'
import { httpWrapper as http } from '@/utils/request'

/** Binding accounts to members of a family. */
export default {
  list: (query?: object) => http.get<ApiReply>('/project/bind/list', query),
  add: (form: object) => http.post<ApiReply>('/project/bind/add', form),
  examine: (decision: { ids: number[]; status: 1 | -1 }) =>
    http.post<ApiReply>('/project/bind/examine', decision),
  bind: (form: MemberCheck) => http.post<ApiReply>('/project/bind/bind', form),
  relative: (form: MemberCheck) => http.post<ApiReply<RelativeQuiz>>('/project/bind/relative', form),
}
