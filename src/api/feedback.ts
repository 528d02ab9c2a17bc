import type { ApiReply } from '@/types/common'
import type { FeedbackForm } from '@/types/user'
import { httpWrapper as http } from '@/utils/request'

export default {
  add: (form: FeedbackForm) => http.post<ApiReply>('/feedback/add', form),
}
