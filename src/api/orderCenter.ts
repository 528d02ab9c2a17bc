import type { ApiReply, Id, PageReply } from '@/types/common'
import type { ExpressInfo, OrderCenterEntry, OrderQuery } from '@/types/order'
import { caller } from '@/utils/request'

export interface Replies {
  'GET /orderCenter/list': ApiReply<PageReply<OrderCenterEntry>>
  'GET /mallOrder/getExpressInfo/:id': ApiReply<ExpressInfo>
}

const call = caller<Replies>()

/** Orders of every kind in one list. */
export default {
  getList: (query: OrderQuery) => call('GET /orderCenter/list', query),
  getExpressInfo: (id: Id) => call('GET /mallOrder/getExpressInfo/:id', { id }),
}
