import type { ApiReply } from '@/types/common'
import { httpWrapper as http } from '@/utils/request'

export default {
  list: (month: string) => http.get<ApiReply>('/withdraw/list/month', { month }),
  add: (record: object) => http.post<ApiReply>('/withdraw/add', record),
}
