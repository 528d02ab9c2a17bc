import type { ApiReply } from '@/types/common'
import { httpWrapper as http } from '@/utils/request'

export default {
  list: (query: object) => http.post<ApiReply>('/log/list', query),
}
