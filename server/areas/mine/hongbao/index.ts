import type { Replies as ArticleReplies } from '@/api/article/article'
import type { Replies } from '@/api/hongbao'
import { guess } from '../../../base/guesses'
import { forUsers, ok, paged, refuse, type Operations } from '../../../base/operations'
import { table, type Row } from '../../../base/records'
import { day } from '../../../base/time'
import { endsSoon, hongbaoLeft, hongbaoRecord, hongbaos } from './records'

/** Codes on the cards that come with parcels. */
const codes = table<Row & { code: string; amount: number; usedBy: number }>('hongbaoCodes', () =>
  ['JIAPU2026', 'TUANYUAN88', '6901234567892'].map((code, i) => ({
    id: i + 1,
    code,
    amount: [800, 880, 500][i]!,
    usedBy: 0,
  })),
)

/** Texts with markup, by the title that pages ask for. */
const texts: Record<string, string> = {
  红包规则条款: `<p>1. 红包可在 Mobrin 商城抵扣商品金额，不能提现，也不能转赠。</p>
<p>2. 每件商品可以抵扣的金额，以商品页所示为准。一次没有用完的，余额留待下次。</p>
<p>3. 多个红包同时可用时，先用最早到期的。请在有效期内使用，过期作废。</p>
<p>4. 订单取消后，抵扣的金额退回原红包；红包已经过期的，不再延长。</p>
<p>5. 每个兑换码只能兑换一次。</p>`,
  Osgrim下载说明: `<p>1. 点“下载PDF”，文件存入本应用的下载管理，读完可以随时再打开。</p>
<p>2. 也可以复制链接，在手机或电脑的浏览器中打开后保存。</p>
<p>3. 影像文件较大，请在无线网络下下载。</p>
<p>4. 链接只供您本人使用，请不要转发。</p>`,
}

export default {
  'GET /article/content': ({ text }) => ok(texts[text('type')] ?? ''),
  // Guests may look at the page, and hold nothing.
  'GET /hongbao/receive': call => {
    const { db, user, flag } = call
    const own = db(hongbaos)
      .where(row => row.userId === user.id && (!flag('expired') || endsSoon(row)))
      .reverse()
    const { data } = paged(call, own, hongbaoRecord)
    return ok({ ...data, stats: { totalAmount: hongbaoLeft(db, user.id) } })
  },
  'POST /hongbao/exchange/:code': forUsers(call => {
    const { db, user, text } = call
    const known = db(codes).find(row => row.code === text('code').trim().toUpperCase())
    const found =
      guess(call, `voucher by ${user.id}`, () => !known?.usedBy && known) ??
      refuse(known ? '兑换码已被使用' : '兑换码不存在')
    found.usedBy = user.id
    const packet = { userId: user.id, name: '兑换红包', amount: found.amount, expiredTime: day(30), uses: [] }
    db(hongbaos).add(packet)
    return ok({ amount: packet.amount / 100, expiredTime: packet.expiredTime })
  }),
} satisfies Operations<Replies & ArticleReplies>
