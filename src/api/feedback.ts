import type { ApiReply } from '@/types/common'
import type { FeedbackForm } from '@/types/user'
import { caller } from '@/utils/request'

export interface Replies {
  'POST /feedback/add': ApiReply
}

const call = caller<Replies>()

export default {
  // No page calls these.
  add: (form: FeedbackForm) => call('POST /feedback/add', form),
}
