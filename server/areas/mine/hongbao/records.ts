import type { HongbaoRecord } from '@/types/wallet'
import { forgetRowsWithAccount } from '../../../base/closing'
import { table, type Database, type Row } from '../../../base/records'
import { day, stamp } from '../../../base/time'
import { people } from '../../../sample/people'

/** A red packet that somebody holds. Amounts are in cents. */
export interface Hongbao extends Row {
  userId: number
  name: string
  amount: number
  expiredTime: string
  uses: { productImg: string; createTime: string; amount: number }[]
}

export const hongbaos = table<Hongbao>('hongbaos', () =>
  (
    [
      // name, yuan, days left, yuan spent
      ['新人红包', 20, 25, 12],
      ['团圆红包', 4.5, 3, 0],
      ['宗亲红包', 8, -20, 3],
      ['编修奖励红包', 5, 40, 5],
    ] as const
  ).map(([name, amount, left, spent], i) => ({
    id: i + 1,
    userId: people.chenXiaolan.id,
    name,
    amount: amount * 100,
    expiredTime: day(left),
    uses: spent
      ? [
          {
            productImg: `/images/app2/task/${i ? 'seal-paste' : 'narcissus'}.svg`,
            createTime: `${day(Math.min(left, 0) - 6)} 10:24:00`,
            amount: spent * 100,
          },
        ]
      : [],
  })),
)
forgetRowsWithAccount(hongbaos)

const balanceOf = ({ amount, uses }: Hongbao) => amount - uses.reduce((sum, use) => sum + use.amount, 0)
const isExpired = ({ expiredTime }: Hongbao, on = day()) => expiredTime < on
export const endsSoon = (packet: Hongbao) => !isExpired(packet) && packet.expiredTime <= day(7)

/** The packets that can still be spent, or could on another day, the first to end first. */
const usable = (db: Database, userId: number, on?: string) =>
  db(hongbaos)
    .where(row => row.userId === userId && !isExpired(row, on) && balanceOf(row) > 0)
    .sort((a, b) => a.expiredTime.localeCompare(b.expiredTime))

/** The money that is left in a user's packets, in yuan. */
export const hongbaoLeft = (db: Database, userId: number) =>
  usable(db, userId).reduce((sum, packet) => sum + balanceOf(packet), 0) / 100

/**
 * Takes cents off a user's packets for what is in the picture, as far as they reach, and says how many. `on` is the day of the
 * payment, which may become known later.
 */
export function spendHongbao(db: Database, userId: number, amount: number, productImg: string, on?: string) {
  let open = amount
  for (const packet of usable(db, userId, on)) {
    const part = Math.min(open, balanceOf(packet))
    if (part <= 0) break
    packet.uses.unshift({ productImg, createTime: stamp(), amount: part })
    open -= part
  }
  return amount - open
}

export function hongbaoRecord(packet: Hongbao): HongbaoRecord {
  const balance = balanceOf(packet) / 100
  return {
    id: packet.id,
    hongbaoName: packet.name,
    amount: packet.amount / 100,
    balance,
    balanceList: String(balance).split('.'),
    expiredTime: packet.expiredTime,
    isWillExpired: endsSoon(packet),
    isExpired: isExpired(packet),
    useList: packet.uses.map(({ productImg, createTime, amount }) => ({
      productImg,
      createTime,
      useAmount: amount / 100,
    })),
  }
}
