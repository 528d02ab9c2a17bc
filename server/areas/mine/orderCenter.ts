import type { Replies } from '@/api/orderCenter'
import { MessageType } from '@/types/message'
import { notify } from '../../base/notify'
import { ok, paged, refuse, type Operations } from '../../base/operations'
import { ordersOf, parcels } from '../../base/orders'
import { forPayers } from '../../base/payment'

export default {
  'GET /orderCenter/list': forPayers(call => {
    const { db, user, input, int, text } = call
    const kinds = [int('orderListType') || (input.typeList ?? [])].flat().map(Number)
    const states = [text('payStatus'), text('expressStatus')].filter(state => state)
    return paged(call, ordersOf(db, user.id, kinds, states))
  }),
  'GET /dev-console/orders': ({ db }) => parcels(db).map(({ id, name }) => ({ id, name })),
  'POST /dev-console/orders/:id': ({ db, text }) => {
    const { userId, name, send } =
      parcels(db).find(({ id }) => id === text('id')) ?? refuse('订单不在待发货状态')
    send()
    notify(db, userId, {
      type: MessageType.system,
      title: '订单已发货',
      content: `您购买的“${name}”已经发货，可在我的订单中查看。`,
    })
    return ok()
  },
} satisfies Operations<Replies, 'GET /dev-console/orders' | 'POST /dev-console/orders/:id'>
