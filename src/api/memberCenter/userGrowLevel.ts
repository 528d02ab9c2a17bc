import type { ApiReply } from '@/types/common'
import type { GrowLevel } from '@/types/user'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /userGrowLevel/list': ApiReply<GrowLevel[]>
}

const call = caller<Replies>()

export default {
  getList: () => call('GET /userGrowLevel/list'),
}
