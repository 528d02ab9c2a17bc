import type { ApiReply, Id, PageQuery, PageReply } from '@/types/common'
import type { PointLogRecord, PointProduct } from '@/types/wallet'
import { httpWrapper as http, path } from '@/utils/request'

export default {
  getList: () => http.get<ApiReply<PointProduct[]>>('pointProduct/list'),
  memberPointLog: (query: PageQuery) =>
    http.get<ApiReply<PageReply<PointLogRecord>>>('memberPoint/log', query),
  changeCredit: (id: Id) => http.get<ApiReply>(path`pointProduct/changeCredit/${id}`),
}
