import type { ApiReply } from '@/types/common'
import type { ReportForm } from '@/types/user'
import { httpWrapper as http } from '@/utils/request'

export default {
  add: (form: ReportForm) => http.post<ApiReply>('/report/add', form),
}
