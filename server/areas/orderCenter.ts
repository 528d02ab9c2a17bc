import type { Replies } from '@/api/orderCenter'
import { forUsers, paged, type Operations } from '../base/operations'
import { ordersOf } from '../base/orders'

export default {
  'GET /orderCenter/list': forUsers(call => {
    const { db, user, input, int, text } = call
    const kinds = [int('orderListType') || (input.typeList ?? [])].flat().map(Number)
    const states = [text('payStatus'), text('expressStatus')].filter(state => state)
    return paged(call, ordersOf(db, user.id, kinds, states))
  }),
} satisfies Operations<Replies>
