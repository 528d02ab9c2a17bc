import type { Replies } from '@/api/coupon'
import { CouponMode, type CouponRecord } from '@/types/wallet'
import { couponMode, coupons } from '../../base/coupons'
import { forUsers, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import { day } from '../../base/time'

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

/** The user's coupon from an offer, as long as it is good. Then the offer is open to them again. */
const taken = ({ db, user }: Call, { id }: Offer) =>
  db(coupons).find(row => row.userId === user.id && row.offerId === id && row.expiredTime >= day())

export default {
  'GET /coupon/issue/list': forUsers(call =>
    paged(call, offers.filter(offer => !taken(call, offer)).map(show)),
  ),
  'GET /coupon/product/:productId': call =>
    ok(
      shopOffers.map(offer => {
        const own = taken(call, offer)
        const { enableTime, expiredTime } = own ?? show(offer)
        return { ...show(offer), issued: !!own, enableTime, expiredTime }
      }),
    ),
  // Only WeChat's own programs can hand its coupons out, so none is on offer here.
  'GET /coupon/issue/wx/:id': forUsers(() => refuse('请在微信中领取')),
  'POST /coupon/receive': forUsers(call => {
    const { db, user, text } = call
    const offer = offers.find(({ code }) => code === text('code')) ?? refuse('优惠券已领完')
    if (taken(call, offer)) refuse('您已经领取过这张优惠券')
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
