import type { ApiReply } from '@/types/common'
import type { ReportForm } from '@/types/user'
import { caller } from '@/utils/request'

export interface Replies {
  'POST /report/add': ApiReply
}

const call = caller<Replies>()

export default {
  add: (form: ReportForm) => call('POST /report/add', form),
}
