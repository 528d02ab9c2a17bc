import type { Replies } from '@/api/pointCenter/point'
import { MessageType } from '@/types/message'
import type { PointLogRecord, PointProduct } from '@/types/wallet'
import { wholeRegion } from '@/utils/region'
import type { Account } from '../../base/accounts'
import { forgetRowsWithAccount } from '../../base/closing'
import { coupons } from '../../base/coupons'
import { notify } from '../../base/notify'
import { forUsers, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import { changeCoins } from '../../base/payment'
import { table, type Database, type Row } from '../../base/records'
import { day, stamp } from '../../base/time'
import { people } from '../../sample/people'
import { defaultAddress } from './address'

interface PointChange extends Row {
  userId: number
  label: string
  createTime: string
  point: number
}

/** The points of each day in a row on which somebody signs in; after the last the series begins anew. */
export const series = [5, 5, 10, 10, 15, 20, 50]

/** The sample user has signed in for twelve weeks, and again since she missed a day. */
export const sampleVisits = () =>
  Array.from({ length: 87 }, (_, i) => ({ day: day(i - (i < 84 ? 88 : 87)), turn: (i % series.length) + 1 }))

export const pointLog = table<PointChange>('pointLog', () => {
  const rows = sampleVisits().flatMap(({ day, turn }, i) => [
    { label: '每日签到', createTime: `${day} 08:2${i % 10}:00`, point: series[turn - 1]! },
    ...(i === 40 ? [{ label: '积分兑换', createTime: `${day} 10:05:00`, point: -300 }] : []),
    ...(i < 55 ? [] : [{ label: '分享家谱给亲人', createTime: `${day} 19:4${i % 10}:00`, point: 5 }]),
  ])
  return rows.map((row, i) => ({ ...row, id: i + 1, userId: people.chenXiaolan.id }))
})
forgetRowsWithAccount(pointLog)

/** Adds points to an account, or takes them. */
export function changePoints(db: Database, user: Account, point: number, label: string) {
  user.point += point
  db(pointLog).add({ userId: user.id, label, createTime: stamp(), point })
}

const needAddress = (call: Call) => defaultAddress(call) ?? refuse('请先设置默认收货地址')

/** Goods go to the default address, and a message says so. */
function sendGoods(call: Call, name: string) {
  const address = needAddress(call)
  const content = `${name}将寄往${wholeRegion(address)}${address.detail}，${address.name}收。`
  notify(call.db, call.user.id, { type: MessageType.system, title: '积分兑换成功', content })
}

const voucher = { title: '10元商城券', discount: 10, condition: 60 }

const products: (PointProduct & { give: (call: Call, name: string) => void })[] = [
  { id: 1, img: '/images/app2/task/narcissus.svg', name: '漳州水仙花球', point: 600, give: sendGoods },
  { id: 2, img: '/images/app2/task/seal-paste.svg', name: '八宝印泥', point: 1200, give: sendGoods },
  {
    id: 3,
    img: '/images/app2/task/coupon.svg',
    name: `${voucher.title} 满${voucher.condition}可用`,
    point: 300,
    give: ({ db, user }) =>
      db(coupons).add({
        userId: user.id,
        ...voucher,
        subTitle: `商城满 ${voucher.condition} 元可用`,
        mode: 8,
        used: false,
        received: day(),
        enableTime: day(),
        expiredTime: day(30),
      }),
  },
  {
    id: 4,
    img: '/images/app2/task/coins.svg',
    name: '5枚谱币',
    point: 500,
    give: ({ db, user }) => changeCoins(db, user, 5_00, '积分兑换'),
  },
]

export default {
  'GET /pointProduct/list': () => ok(products.map(({ give: _, ...product }) => product)),
  'GET /pointProduct/changeCredit/:id': forUsers(call => {
    const { name, point, give } = products.find(({ id }) => id === call.int('id')) ?? refuse('商品已下架')
    if (call.user.point < point) refuse('积分不足')
    // Nothing is taken before it can be given.
    if (give === sendGoods) needAddress(call)
    changePoints(call.db, call.user, -point, '积分兑换')
    give(call, name)
    return ok()
  }),
  'GET /memberPoint/log': forUsers(call =>
    paged(
      call,
      call
        .db(pointLog)
        .where(row => row.userId === call.user.id)
        .reverse()
        .map(({ id, label, createTime, point }): PointLogRecord => ({
          id,
          createTime,
          point,
          type: { value: point < 0 ? 1 : 0, label },
        })),
    ),
  ),
} satisfies Operations<Replies>
