import type { ApiReply } from '@/types/common'
import type { GrowLevel } from '@/types/user'
import { httpWrapper as http } from '@/utils/request'

export default {
  getList: () => http.get<ApiReply<GrowLevel[]>>('userGrowLevel/list'),
}
