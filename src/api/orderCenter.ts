import type { ApiReply, Id, PageReply } from '@/types/common'
import type { ExpressInfo, OrderCenterEntry, OrderQuery } from '@/types/order'
import { httpWrapper as http, path } from '@/utils/request'

/** Orders of every kind in one list. */
export default {
  getList: (query: OrderQuery) => http.get<ApiReply<PageReply<OrderCenterEntry>>>('/orderCenter/list', query),
  getExpressInfo: (id: Id) => http.get<ApiReply<ExpressInfo>>(path`/mallOrder/getExpressInfo/${id}`),
}
