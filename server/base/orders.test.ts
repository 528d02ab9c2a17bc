import { expect, test } from 'vitest'
import type { PrintOrderRow } from '@/types/order'
import { listOrders, ordersOf, type ListedOrder } from './orders'
import { openDatabase } from './records'

test('every seller’s orders stand in one list, by time, kind and state', () => {
  const { db } = openDatabase()
  const order = (id: number, createTime: string, ...states: ListedOrder['states']) => ({
    createTime,
    states,
    status: { value: id, label: states.at(-1)! },
    detail: { id } as never,
  })
  const printed = [
    order(1, '2026-01-01 08:00:00', '待支付'),
    order(2, '2026-03-01 08:00:00', '已支付', '待发货'),
  ]
  listOrders(1, (_, userId) => (userId === 7 ? printed : []))
  listOrders(3, () => [order(3, '2026-02-01 08:00:00', '已支付', '已收货')])
  const ids = (kinds: number[], states: string[] = []) =>
    ordersOf(db, 7, kinds, states).map(({ orderDetail }) => (orderDetail as PrintOrderRow).id)

  expect(ids([])).toEqual([2, 3, 1])
  expect(ids([1])).toEqual([2, 1])
  expect(ids([], ['已支付', '待发货'])).toEqual([2])
  expect(ids([3], ['待支付'])).toEqual([])
  expect(ordersOf(db, 7, [3], [])[0]).toMatchObject({
    orderListType: { value: 3, label: '商城订单' },
    orderStatus: { label: '已收货' },
  })
  expect(() => listOrders(1, () => [])).toThrow('印谱订单')
})
