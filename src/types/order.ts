import type { Choice, PageQuery } from './common'

export interface OrderQuery extends PageQuery {
  /** The kinds of orders wanted while no single one is chosen. */
  typeList?: number[] | null
  orderListType?: number | null
  payStatus?: string | null
  expressStatus?: string | null
}

/** A row of the list of all orders; the order itself has the form of its own kind. */
export interface OrderCenterEntry {
  orderStatus: Choice
  orderDetail: Record<string, unknown>
}

export interface ExpressInfo {
  company: string
  number: string
  list: { time: string; context: string }[]
}
