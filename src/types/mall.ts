import type { Choice, Id, PageQuery, PageReply, SentList } from './common'
import type { PaymentChoice, PaymentParams, PayType } from './wallet'

/** "满 condition - discount", in yuan. */
export interface SpendAndSave {
  condition: number
  discount: number
}

/** A product as the lists show it. Prices are in yuan. */
export interface ProductListRow {
  id: number
  img: string
  name: string
  price: number
  /** How many people bought it. */
  payCount: number
  secondKill?: { secondKill: boolean } | null
  /** Place in the popularity list; 0 or nothing when not ranked. */
  hotRank?: number | null
  /** The most that red packets may take off. */
  hongbao: number
  coupon?: SpendAndSave | null
}

export interface ProductCategory {
  name: string
  img: string
  productList: SentList<ProductListRow>
}

export interface ProductRecord {
  id: number
  name: string
  img: string
  price: number
  marketPrice?: number | null
  hongbao: number
  couponList: SentList<SpendAndSave>
  hotRank: number
  payCount: number
  isCollect: boolean
  skuList: SentList<ProductSku>
  /** A flash sale and when it ends. */
  secondKill?: { secondKill: boolean; skEndDate: string } | null
  imgList: SentList<{ img: string }>
  video?: SentList<{ path: string; cover: string; duration: number }>
  explainVideo?: SentList<{ path: string }>
  /** Markup from the server. */
  detail: string
}

/** A variant of a product that can be bought. */
export interface ProductSku {
  id: number
  img: string
  name: string
  price: number
  marketPrice?: number | null
  hongbao: number
  couponList: SentList<SpendAndSave>
}

export interface ShopContact {
  phone: string
}

/** `id` is the favourite's own, not the product's. */
export interface ProductFavorite extends ProductListRow {
  productId: number
}

export interface SkuChoice {
  skuId: Id
  num: Id
}

export interface CartLine {
  id: number
  productId: number
  productName: string
  isSelect: boolean
  num: number
  sku: Pick<ProductSku, 'id' | 'img' | 'name' | 'price'>
  hongbao: number
  coupon?: SpendAndSave | null
}

export interface CartLineChange extends SkuChoice {
  id: Id
}

/** Ticks one line on or off, or sets all of them. */
export type CartSelection = { id: Id } | { allSelect: true; allSelectStatus: boolean }

/** A delivery address inside a shop order; the server spells the district so. */
export interface MallAddress {
  contact: string
  phone: string
  province: string
  city: string
  distinct: string
  address: string
}

export interface MallAddressChange extends MallAddress {
  /** The order. */
  id: Id
}

/** An order before it is made. Further fields of the server go back to it unchanged. */
export interface CheckoutRecord {
  /** The purchase has a single order, however often its payment is begun. */
  purchaseId: string
  orderItems: SentList<Pick<MallOrderItem, 'img' | 'productName' | 'skuName' | 'price' | 'num'>>
  total: number
  /** The amount that a coupon is looked up for. */
  total2: number
  /** The most that red packets may take off, and the sum that they take off this order. */
  hongbao: number
  hongbaoAmount: number
  address: MallAddress | null
}

export interface MallOrderRequest extends CheckoutRecord {
  payMethod: PayType
  returnUrl: PaymentChoice['returnUrl']
  couponId?: PaymentChoice['couponId']
  /** The advertisement that led here. */
  clickId?: string | null
}

export interface MallOrderItem {
  id: number
  img: string
  productName: string
  skuName: string
  num: number
  price: number
  couponAmount?: number
  hongbaoAmount?: number
  /** 1 once reviewed; nothing before the goods have arrived. */
  commentType?: 0 | 1
}

/** The payment of a shop's order. */
export const PayStatus = { unpaid: 0, paid: 1, cancelled: 2 } as const
/** The way of the order's parcel. */
export const DeliverStatus = { waiting: 0, sent: 1, received: 2 } as const

/** A shop order; the fields after `payAmount` come with its details only. */
export interface MallOrder {
  id: number
  orderCode: string
  orderStatus: Choice
  /** Its `value` is a `PayStatus`. */
  payStatus: Choice
  /** Its `value` is a `DeliverStatus`. */
  deliverStatus: Choice
  orderItems: SentList<MallOrderItem>
  payAmount: number
  orderAmount?: number
  couponAmount?: number
  hongbaoAmount?: number
  payMethod?: Choice<PayType>
  createTime?: string
  address?: MallAddress
  expressResult?: ExpressRecord | null
}

/** A parcel on its way. */
export interface ExpressRecord {
  logo: string
  expName: string
  number: string
  expPhone: string
  deliveryStatus: { label: string }
  updateTime: string
  list: SentList<{ time: string; status: string }>
}

export interface MallOrderQuery {
  payStatus?: number | null
  deliverStatus?: number | null
  pageIndex?: number
  pageSize: number
}

/** A new payment of an order that was left unpaid. */
export interface Repayment extends PaymentParams {
  payType: PayType
}

export interface BuyLog {
  photo: string
  nickName: string
  skuName: string
  skuId: number
}

export interface ReviewQuery extends PageQuery {
  /** 0 all, 1 good, 2 middle, 3 bad. */
  type: number
}

export interface ProductReview {
  photo: string
  nickName: string
  score: number
  createTime: string
  content: string
  imgs: SentList<{ path: string }>
}

export type ReviewPage = PageReply<ProductReview> & { total: number }

/** How many reviews of each kind there are; the server spells it so. */
export interface ReviewCounts {
  postitive: number
  middle: number
  negative: number
}

export interface NewReview {
  orderItemId: Id
  score: number
  content: string
  imgs: { path: string }[]
}

declare module '@/utils/events' {
  interface AppEvents {
    /** An ordered item, named by its id, was reviewed. */
    'mall-comment-success': Id
  }
}
