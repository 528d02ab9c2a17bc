import type { ApiReply } from '@/types/common'
import type { MemberCheck, RelativeQuiz } from '@/types/project'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /project/bind/list': ApiReply
  'POST /project/bind/add': ApiReply
  'POST /project/bind/examine': ApiReply
  'POST /project/bind/bind': ApiReply
  'POST /project/bind/relative': ApiReply<RelativeQuiz>
}

const call = caller<Replies>()

/** Binding accounts to members of a family. */
export default {
  list: (query?: object) => call('GET /project/bind/list', query),
  add: (form: object) => call('POST /project/bind/add', form),
  examine: (decision: { ids: number[]; status: 1 | -1 }) => call('POST /project/bind/examine', decision),
  bind: (form: MemberCheck) => call('POST /project/bind/bind', form),
  relative: (form: MemberCheck) => call('POST /project/bind/relative', form),
}
