import { CouponMode, CouponStatus, type CouponRecord } from '@/types/wallet'
import { forgetRowsWithAccount } from './closing'
import { people } from '../sample/people'
import { table, type Database, type Row } from './records'
import { day } from './time'

/** A coupon that somebody holds. Amounts are in yuan. */
export interface Coupon extends Row {
  userId: number
  title: string
  subTitle: string
  discount: number
  /** The least amount that it needs. */
  condition: number
  /** The kind of goods that it is good for; 0 for everything. */
  mode: number
  used: boolean
  enableTime: string
  expiredTime: string
  /** The offer that it came from, and the day. */
  offerId?: number
  received?: string
}

export const coupons = table<Coupon>('coupons', () =>
  (
    [
      // title, second line, discount, condition, mode, used, days left
      ['谱币充值券', '充值谱币时使用', 5, 30, 1, false, 60],
      ['谱币充值券', '充值谱币时使用', 20, 100, 1, false, 60],
      ['印谱优惠券', '印制纸质族谱时使用', 50, 500, 6, false, 90],
      ['藏谱券', '购买馆藏谱书时使用', 10, 50, 7, false, 3],
      ['商城满减券', '商城购物时使用', 15, 99, 8, false, 30],
      ['通用券', '商城各类商品可用', 3, 20, 0, false, 30],
      ['头像券', '购买个性头像时使用', 2, 5, 4, true, 10],
      ['商城满减券', '商城购物时使用', 10, 60, 8, false, -2],
    ] as const
  ).map(([title, subTitle, discount, condition, mode, used, left], i) => ({
    id: i + 1,
    userId: people.chenXiaolan.id,
    title,
    subTitle,
    discount,
    condition,
    mode,
    used,
    enableTime: day(left - 90),
    expiredTime: day(left),
  })),
)
forgetRowsWithAccount(coupons)

const modes: Record<number, string> = {
  [CouponMode.general]: '通用',
  [CouponMode.coins]: '谱币充值',
  [CouponMode.avatars]: '个性头像',
  [CouponMode.frames]: '头像框',
  [CouponMode.books]: '印谱',
  [CouponMode.volumes]: '藏谱',
  [CouponMode.shop]: '商城',
}

export const couponMode = (value: number) => ({ value, label: modes[value] ?? '' })

const statusOf = ({ used, expiredTime }: Coupon) =>
  used ? CouponStatus.used : expiredTime < day() ? CouponStatus.expired : CouponStatus.usable
const statuses: Record<number, string> = {
  [CouponStatus.usable]: '可使用',
  [CouponStatus.used]: '已使用',
  [CouponStatus.expired]: '已过期',
}

export function couponRecord(coupon: Coupon): CouponRecord {
  const { id, title, subTitle, discount, condition, enableTime, expiredTime } = coupon
  const status = statusOf(coupon)
  return {
    id,
    code: '',
    title,
    subTitle,
    discount,
    condition,
    mode: couponMode(coupon.mode),
    status: { value: status, label: statuses[status]! },
    enableTime,
    expiredTime,
    isSoonExpired: status === CouponStatus.usable && expiredTime <= day(7),
    isNew: status === CouponStatus.usable && (coupon.received ?? '') >= day(-3),
  }
}

/** The user's coupons that a payment can take, the best one first. Only the shop takes general ones. The price is in yuan. */
export const fittingCoupons = (db: Database, userId: number, mode: number, price: number) =>
  db(coupons)
    .where(
      row =>
        row.userId === userId &&
        statusOf(row) === CouponStatus.usable &&
        (row.mode === mode || (row.mode === CouponMode.general && mode === CouponMode.shop)) &&
        row.condition <= price &&
        row.discount < price,
    )
    .sort((a, b) => b.discount - a.discount)
