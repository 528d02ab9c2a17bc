import type { ApiReply, Id, PageQuery, PageReply } from '@/types/common'
import type { PointLogRecord, PointProduct } from '@/types/wallet'
import type { Keyed } from '@/utils/newForm'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /pointProduct/list': ApiReply<PointProduct[]>
  'GET /memberPoint/log': ApiReply<PageReply<PointLogRecord>>
  'GET /pointProduct/changeCredit/:id': ApiReply
}

const call = caller<Replies>()

export default {
  getList: () => call('GET /pointProduct/list'),
  memberPointLog: (query: PageQuery) => call('GET /memberPoint/log', query),
  changeCredit: (id: Id, form?: Keyed) => call('GET /pointProduct/changeCredit/:id', { id }, form),
}
