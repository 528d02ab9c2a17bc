import type { PrintOrder } from './book'
import type { Choice, PageQuery, SentList } from './common'
import type { ExpressRecord, MallAddress, MallOrder } from './mall'
import type { VolumeOrderRow } from './seekRoot'

/** 1 printed books, 2 library volumes, 3 the shop. */
export type OrderKind = 1 | 2 | 3

export interface OrderQuery extends PageQuery {
  /** The kinds to list while no single one is chosen. */
  typeList?: SentList<OrderKind>
  orderListType?: OrderKind | null
  payStatus?: '待支付' | '已支付' | null
  expressStatus?: '待发货' | '已收货' | null
}

export type PrintOrderRow = Pick<
  PrintOrder,
  'id' | 'title' | 'quantity' | 'binding' | 'paper' | 'orderAmount' | 'totalAmount' | 'status'
>

/** A row of the list of all orders. */
export interface OrderCenterEntry {
  orderListType: Choice<OrderKind>
  /** The state that the row shows, whatever `orderDetail` says. */
  orderStatus: Choice
  /** The order in the form of its own kind. */
  orderDetail: PrintOrderRow | VolumeOrderRow | MallOrder
}

export interface ExpressInfo {
  /** None before the parcel is on its way. */
  expressResult?: ExpressRecord | null
  address: MallAddress
}
