import type { Replies } from '@/api/coupon'
import { CouponMode, type CouponRecord } from '@/types/wallet'
import { couponMode, coupons } from '../base/coupons'
import { forUsers, ok, paged, refuse, type Operations } from '../base/operations'
import { day } from '../base/time'

/** Everybody may take one of each. */
const offers = (
  [
    // title, second line, discount, condition, mode, days valid
    ['商城通用券', '商城各类商品可用', 5, 30, 0, 30],
    ['谱币充值券', '充值满 50 元可用', 6, 50, 1, 60],
    ['纸谱印制券', '印谱满 800 元可用', 80, 800, 6, 90],
    ['典籍谱卷券', '购买馆藏谱书可用', 15, 80, 7, 60],
    ['商城满减券', '商城满 199 元可用', 30, 199, 8, 15],
    ['头像框券', '购买头像框可用', 2, 5, 5, 30],
  ] as const
).map(([title, subTitle, discount, condition, mode, days], i) => ({
  id: i + 1,
  code: `OFFER${i + 1}`,
  title,
  subTitle,
  discount,
  condition,
  mode,
  days,
}))
type Offer = (typeof offers)[number]

/** The coupons that are good for the shop's goods. */
export const shopOffers = offers.filter(({ mode }) => mode === CouponMode.general || mode === CouponMode.shop)

const show = ({ days, mode, ...offer }: Offer): CouponRecord => ({
  ...offer,
  mode: couponMode(mode),
  status: { value: 0, label: '可领取' },
  issueMode: { value: 0, label: '用户领取' },
  failureDays: days,
  enableTime: day(),
  expiredTime: day(days),
})

export default {
  'GET /coupon/issue/list': forUsers(call => {
    const taken = call.db(coupons).where(row => row.userId === call.user.id)
    return paged(call, offers.filter(({ id }) => !taken.some(row => row.offerId === id)).map(show))
  }),
  'GET /coupon/product/:productId': ({ db, user }) => {
    const taken = db(coupons).where(row => row.userId === user.id)
    return ok(
      shopOffers.map(offer => ({ ...show(offer), issued: taken.some(row => row.offerId === offer.id) })),
    )
  },
  // Only WeChat's own programs can hand its coupons out, so none is on offer here.
  'GET /coupon/issue/wx/:id': forUsers(() => refuse('请在微信中领取')),
  'POST /coupon/receive': forUsers(({ db, user, text }) => {
    const offer = offers.find(({ code }) => code === text('code')) ?? refuse('优惠券已领完')
    if (db(coupons).find(row => row.userId === user.id && row.offerId === offer.id))
      refuse('您已经领取过这张优惠券')
    const { id, title, subTitle, discount, condition, mode, days } = offer
    db(coupons).add({
      userId: user.id,
      offerId: id,
      title,
      subTitle,
      discount,
      condition,
      mode,
      used: false,
      received: day(),
      enableTime: day(),
      expiredTime: day(days),
    })
    return ok()
  }),
} satisfies Operations<Replies>
