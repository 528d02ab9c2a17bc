import type { Choice, Id, PageQuery, PageReply, SentList, ValueOf } from './common'

export const PayType = { coins: 0, wechat: 1, alipay: 2, apple: 3 } as const
export type PayType = ValueOf<typeof PayType>

/**
 * How a payment ended. In every case the user has been told what there is to tell, but for the success itself.
 * paid: this purchase, and no other, is paid. cancelled: the user gave up. refused: there is no payment.
 * unclear: it may be paid; the app asks the server again at its next start and before the next payment.
 */
export type PaymentOutcome = 'paid' | 'cancelled' | 'unclear' | 'refused'

/** The order data with which the phone's payment provider is called. */
export interface PaymentParams {
  provider: string
  /** The provider's own data. Apple's is a record that names the product. */
  orderInfo: string | { productid?: string; [field: string]: unknown }
  outTradeNo: string
  /** The server path that confirms this kind of order, where it has one of its own. */
  confirmUrl?: string
}

/** The payment fields of every order that is paid through the payment sheet. */
export interface PaymentChoice {
  payType: PayType
  /** The paying page. */
  returnUrl: string
  couponId?: Id | null
}

/** A paid order that the server has not closed yet. */
export interface OpenPayment {
  outTradeNo: string
}

/** A coupon is valid for one kind of purchase, or for all. */
export const CouponMode = {
  general: 0,
  coins: 1,
  avatars: 4,
  frames: 5,
  books: 6,
  volumes: 7,
  shop: 8,
} as const

export const CouponStatus = { usable: 0, used: 1, expired: -1 } as const

/** A coupon that the user holds, or one on offer. Amounts are in yuan. */
export interface CouponRecord {
  /** For an offer: its id. */
  id: number
  /** For an offer: the code with which it is received. */
  code: string
  title: string
  subTitle: string
  discount: number
  /** The least amount that the coupon needs. */
  condition: number
  /** A `CouponMode`. */
  mode: Choice
  /** A `CouponStatus`. */
  status: Choice
  /** For an offer: 3 when WeChat hands the coupons out. */
  issueMode?: Choice
  /** For an offer: for how many days it will be valid once received. */
  failureDays?: number | null
  enableTime: string
  expiredTime: string
  /** For a product's coupon: the user has it already. */
  issued?: boolean
  isSoonExpired?: boolean
  isNew?: boolean
}

declare module '@/utils/events' {
  interface AppEvents {
    /** A coupon was picked for the payment at hand. */
    'payment-coupon-select': CouponRecord
    /**
     * Something was paid, now or earlier, or coins may have been; or a payment was refused, as what is sold here has changed.
     * Pages and lists read anew by themselves.
     */
    'payment-change': void
    /** Coins were bought; the balance has changed. */
    'clan-balance-recharge': void
  }
}

export interface CouponQuery extends PageQuery {
  mode?: Id | null
  /** The amount to pay, in yuan. */
  price?: Id | null
  /** A `CouponStatus`. */
  status: number
}

/** A coin package. Prices are in yuan. */
export interface RechargePackage {
  id: number
  currency: number
  /** Coins on top. */
  gift: number
  price: number
  rawPrice: number
  applePrice?: number | null
  appleProductId?: string | null
  /** 1 for the recommended one. */
  hot: number
}

export interface RechargeOrder extends PaymentChoice {
  /** The package. */
  id: number
  appleProductId?: string | null
}

export interface CoinLogRecord {
  id: number
  title: string
  createTime: string
  changeValue: number
}

/** Something that points buy. */
export interface PointProduct {
  id: number
  img: string
  name: string
  point: number
}

export interface PointLogRecord {
  id: number
  type: Choice
  createTime: string
  point: number
}

export interface SignInDay {
  /** Its number in the series. */
  day: number
  point: number
  isSignIn: boolean
}

/** The work that a task asks for; `family` is work on the family tree. */
export const TaskKind = { signIn: 0, share: 1, family: 2, other: 3 } as const

export interface TaskRecord {
  id: number
  img: string
  name: string
  remark: string
  /** Times done and times needed. */
  progress: number
  count: number
  /** The reward: points for a daily task, coins for an advanced one. */
  point: number
  coin: number
  /** Its `value` is a `TaskKind`. */
  task: Choice
  type: number
  isDrawReward: boolean
}

export interface HongbaoQuery extends PageQuery {
  /** Only the packets that end soon. */
  expired?: boolean | null
}

/** A red packet. Amounts are in yuan. */
export interface HongbaoRecord {
  id: number
  hongbaoName: string
  amount: number
  /** The rest that can still be spent. */
  balance: number
  /** `balance` in two texts, before and after the decimal point; one for a whole number. */
  balanceList: string[]
  expiredTime: string
  isWillExpired: boolean
  isExpired: boolean
  useList: SentList<{ productImg: string; createTime: string; useAmount: number }>
}

export interface HongbaoPage extends PageReply<HongbaoRecord> {
  stats: { totalAmount: number }
}

/** The red packet that a redeem code gave. */
export type RedeemedHongbao = Pick<HongbaoRecord, 'amount' | 'expiredTime'>
