import type { MallOrder } from '@/types/mall'
import type { OrderCenterEntry, OrderKind, OrderQuery, PrintOrderRow } from '@/types/order'
import type { VolumeOrderRow } from '@/types/seekRoot'
import type { Database } from './records'

type State = NonNullable<OrderQuery['payStatus'] | OrderQuery['expressStatus']>

/** The row of each kind of order in the list of all orders. */
interface Details {
  1: PrintOrderRow
  2: VolumeOrderRow
  3: MallOrder
}

/** An order as its seller gives it to the list of all orders. */
export interface ListedOrder<T = Details[OrderKind]> {
  createTime: string
  /** The filters of the list that find it: by its payment, and by its parcel. */
  states: State[]
  /** The state as the row words it. */
  status: OrderCenterEntry['orderStatus']
  detail: T
}

type Listing<T = Details[OrderKind]> = (db: Database, userId: number) => ListedOrder<T>[]

const names: Record<OrderKind, string> = { 1: '印谱订单', 2: '藏谱订单', 3: '商城订单' }
const sellers = new Map<OrderKind, Listing>()

/** Puts a seller's orders into the list of all orders. */
export function listOrders<K extends OrderKind>(kind: K, ordersOf: Listing<Details[K]>) {
  if (sellers.has(kind)) throw new Error(`${names[kind]} are listed twice`)
  sellers.set(kind, ordersOf)
}

/** Goods that somebody has paid for and that wait to be sent. */
interface Parcel {
  /** Unlike those of all other parcels, also of other sellers: 'shop-13'. */
  id: string
  userId: number
  name: string
  send: () => void
}
const packers: ((db: Database) => Parcel[])[] = []

/** Lets a seller's parcels be sent by whoever tries the app, since nobody packs them here. */
export const listParcels = (waiting: (db: Database) => Parcel[]) => void packers.push(waiting)

export const parcels = (db: Database) => packers.flatMap(waiting => waiting(db))

/** A user's orders that are in all of these states, the newest first; of every kind unless some are named. */
export function ordersOf(
  db: Database,
  userId: number,
  kinds: number[],
  states: string[],
): OrderCenterEntry[] {
  const found = [...sellers]
    .filter(([kind]) => !kinds.length || kinds.includes(kind))
    .flatMap(([kind, list]) => list(db, userId).map(order => ({ kind, order })))
    .filter(({ order }) => states.every(state => order.states.some(own => own === state)))
  return found
    .sort((a, b) => b.order.createTime.localeCompare(a.order.createTime))
    .map(({ kind, order: { status, detail } }) => ({
      orderListType: { value: kind, label: names[kind] },
      orderStatus: status,
      orderDetail: detail,
    }))
}
