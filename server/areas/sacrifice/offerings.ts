import type { Replies } from '@/api/sacrifice/sacrifice'
import type { OfferingItem, PlacedOffering, WorshipLog, WorshipRecord } from '@/types/sacrifice'
import { DAY } from '@/utils/time'
import { faceOf } from '../../base/accounts'
import { forUsers, ok, paged, refuse, unlessRefused, type Call, type Operations } from '../../base/operations'
import { closePaymentsFor, createOrder, onSettled, settlePayments } from '../../base/payment'
import { table, type Database, type Row } from '../../base/records'
import { friendlyTime, stamp } from '../../base/time'
import { bindings, members } from '../../family/records'
import { fullName } from '../../family/views'
import { enterPlace, familyAt, openPlace, titleOf, type Place } from './places'

interface Item extends Omit<OfferingItem, 'url' | 'place' | 'expireTimeText'> {
  /** Its place on the altar. */
  line: number
  picture: string
  days: number
  /** The log's words for offering it. */
  words: string
  /** The altars that it is for; all when missing. */
  display?: string[]
}

const item = (
  id: number,
  [name, words]: [string, string],
  [line, picture]: [number, string],
  price: number,
  days: number,
  display?: string[],
): Item => ({ id, name, words, line, picture, price, days, display })

const items: Item[] = [
  item(1, ['三炷清香', '敬上清香三炷'], [1, 'incense'], 0, 1),
  item(2, ['红烛一对', '敬献红烛一对'], [2, 'candle'], 2, 3),
  item(3, ['素心白菊', '敬献白菊一瓶'], [4, 'chrysanthemum'], 6, 7),
  item(4, ['漳州水仙', '敬献水仙一盆'], [4, 'narcissus'], 8, 7),
  item(5, ['时令芦柑', '敬献芦柑一盘'], [8, 'ponkan'], 5, 3),
  item(6, ['平和蜜柚', '敬献蜜柚一盘'], [8, 'pomelo'], 6, 3),
  item(7, ['白米饭', '敬献米饭一碗'], [7, 'rice'], 0, 1),
  item(8, ['工夫茶', '敬上清茶一壶'], [7, 'tea'], 3, 1),
  item(9, ['自酿米酒', '敬献米酒一壶'], [3, 'wine'], 4, 3),
  item(10, ['白斩鸡', '敬献全鸡一只'], [5, 'chicken'], 12, 3, ['陵墓', '宗祠']),
  item(11, ['红烧金猪', '敬献金猪一只'], [6, 'pig'], 38, 3, ['陵墓', '宗祠']),
]

const pictureOf = (kind: 'card' | 'altar', { picture }: Item) =>
  `/images/app2/offering/${kind}-${picture}.png`

export interface Offering extends Row {
  place: Place
  userId: number
  itemId: number
  quantity: number
  createTime: string
  /** When it is taken from the altar, in ms. */
  until: number
  /** The title of the place, once it is gone. */
  title?: ReturnType<typeof titleOf>
}

/** The visitors of each place, and the items that they bring each time, by their ids. */
const visits: [place: Place, visitors: number[], brought: number[]][] = [
  ['memorial-11', [4, 2, 6, 9, 5], [1, 2, 3, 5, 7]],
  ['memorial-12', [2, 12, 6, 4], [1, 2, 4, 6, 8]],
  ['memorial-13', [2, 4, 5, 7], [1, 9, 3]],
  ['memorial-14', [3, 2, 5], [1, 2, 5]],
  ['tomb-11', [4, 2, 8], [1, 2, 3, 5, 7]],
  ['tomb-12', [2, 4], [1, 4, 6]],
  ['tomb-13', [2, 5, 3], [1, 2, 3, 7, 8]],
  ['memorial-21', [2, 12], [1, 3]],
  ['hall-1', [5, 4, 2, 3, 6], [1, 2, 3, 7, 5]],
  ['hall-2', [2, 4], [1, 2, 8]],
]
const ROUNDS = 3

export const offerings = table<Offering>('offerings', () => {
  const now = Date.now()
  const made = visits.flatMap(([place, visitors, brought], turn) =>
    Array.from({ length: brought.length * ROUNDS }, (_, i) => {
      // The last round stands on the altar now.
      const round = ROUNDS - 1 - Math.floor(i / brought.length)
      const itemId = brought[i % brought.length]!
      const at = now - round * 9 * DAY - (brought.length - (i % brought.length)) * 40 * 60_000 - turn * 60_000
      return { place, userId: visitors[i % visitors.length]!, itemId, at }
    }),
  )
  return made
    .sort((a, b) => a.at - b.at)
    .map(({ at, ...row }, i) => ({
      ...row,
      id: i + 1,
      quantity: 1,
      createTime: stamp(new Date(at)),
      until: at + items.find(({ id }) => id === row.itemId)!.days * DAY,
    }))
})

const itemOf = (id: number) => items.find(row => row.id === id) ?? refuse('祭品不存在')

/** 香火值: what an offering is worth to the one it was made to, and to the giver's standing. */
const worth = ({ itemId, quantity }: Offering) => Math.max(itemOf(itemId).price, 1) * quantity

const at = (db: Database, place: Place) => db(offerings).where(row => row.place === place)

/** The incense value of a memorial, its tomb included. */
export const incenseOf = (db: Database, id: number) =>
  db(offerings)
    .where(({ place }) => place === `memorial-${id}` || place === `tomb-${id}`)
    .reduce((sum, row) => sum + worth(row), 0)

export const incenseAt = (db: Database, place: Place) =>
  at(db, place).reduce((sum, row) => sum + worth(row), 0)

/** Points by giver, or by the place that was given to. */
export function pointsBy(rows: Offering[], key: (row: Offering) => string | number) {
  const points = new Map<string | number, number>()
  for (const row of rows) points.set(key(row), (points.get(key(row)) ?? 0) + worth(row))
  return points
}

/**
 * A visitor as others see them: the account, and who it is in the tree of the family that they visit. The name stands once where
 * both have the same.
 */
export function visitor(db: Database, userId: number, projectId: number) {
  const bound = db(bindings).find(row => row.userId === userId && row.projectId === projectId)
  const member = bound && db(members).get(bound.memberId)
  const clanName = member ? fullName(member) : ''
  const face = faceOf(db, userId)
  return { ...face, memberName: clanName === face.nickName ? '' : clanName, clanName }
}

const logLine = (db: Database, { place, userId, itemId, quantity, createTime }: Offering): WorshipLog => ({
  ...visitor(db, userId, familyAt(db, place)),
  remark: itemOf(itemId).words + (quantity > 1 ? `，共${quantity}份` : ''),
  createTime: friendlyTime(createTime),
})

function timeLeft(until: number) {
  const hours = Math.ceil((until - Date.now()) / (60 * 60 * 1000))
  if (hours <= 0) return '已过期'
  return hours > 24 ? `${Math.ceil(hours / 24)}天` : `${hours}小时`
}

export function worshipRecord(db: Database, row: Offering): WorshipRecord {
  const offered = itemOf(row.itemId)
  return {
    ...visitor(db, row.userId, familyAt(db, row.place)),
    itemName: offered.name,
    itemPhoto: pictureOf('card', offered),
    quantity: row.quantity,
    popularity: worth(row),
    expireTime: timeLeft(row.until),
    createTime: friendlyTime(row.createTime),
  }
}

/** Ends payments for places that are deleted now, and keeps their names for those who brought something. */
export function leavePlaces(db: Database, ...places: Place[]) {
  closePaymentsFor(db, ...places)
  for (const row of db(offerings).where(({ place }) => places.includes(place)))
    row.title = titleOf(db, row.place)
}

/** The number of offerings at these places that are paid for by now. */
export function paidAt(db: Database, ...places: Place[]) {
  const known = new Set<string | undefined>(places)
  settlePayments(db, ({ thing }) => known.has(thing))
  return db(offerings)
    .where(({ place, itemId }) => known.has(place) && itemOf(itemId).price > 0)
    .reduce((sum, { quantity }) => sum + quantity, 0)
}

/** The offerings at a place, the newest first. */
export const newestAt = (db: Database, place: Place) => at(db, place).toReversed()

type Bought = Pick<Offering, 'place' | 'itemId' | 'quantity'>

onSettled<Bought>('offering', (db, { userId, data }) => {
  const now = Date.now()
  const until = now + itemOf(data.itemId).days * DAY
  db(offerings).add({ ...data, userId, createTime: stamp(new Date(now)), until })
})

/** Somebody gives each free item once a day to each place. */
function needFreeTurn({ db, user }: Call, place: Place, itemId: number, quantity: number) {
  const today = stamp().slice(0, 10)
  const given = at(db, place).some(
    row => row.userId === user.id && row.itemId === itemId && row.createTime.startsWith(today),
  )
  if (given || quantity > 1) refuse('免费祭品每天只能送一次')
}

/** The receiver of an offering. The giver reads no names of a family that is closed to them by now. */
const receiver = (call: Call, { place, title }: Offering) =>
  title ??
  unlessRefused(() => titleOf(call.db, enterPlace(call, place))) ?? { name: '未公开的先人', photo: '' }

/** Lines of the log that the barrage has not shown yet. */
function scroll(call: Call) {
  const { db, int } = call
  const start = int('start')
  const size = Math.min(Math.max(int('pageSize'), 1), 10)
  const all = at(db, openPlace(call))
  const fresh = start ? all.filter(({ id }) => id > start).slice(0, size) : all.slice(-size)
  return ok({ list: fresh.map(row => logLine(db, row)), start: fresh.at(-1)?.id ?? start })
}

export default {
  'GET /sacrifice/item/list': ({ text }) =>
    ok(
      items
        .filter(({ display }) => !display || display.includes(text('display')))
        .map((row): OfferingItem => ({
          id: row.id,
          name: row.name,
          url: pictureOf('card', row),
          place: pictureOf('altar', row),
          price: row.price,
          expireTimeText: `${row.days}天`,
        })),
    ),
  // The newest of each place on the altar hides those below it.
  'GET /sacrifice/pool/list/desk': call => {
    const standing = new Map<number, PlacedOffering>()
    for (const { id, itemId, until } of at(call.db, openPlace(call))) {
      const offered = itemOf(itemId)
      const { line } = offered
      if (until > Date.now()) standing.set(line, { id, itemId, line, photo: pictureOf('altar', offered) })
    }
    return ok([...standing.values()].sort((a, b) => a.line - b.line))
  },
  'GET /sacrifice/pool/list': call => {
    const { db, int } = call
    const rows = newestAt(db, openPlace(call)).filter(row => !int('itemId') || row.itemId === int('itemId'))
    return paged(
      call,
      rows.map(row => worshipRecord(db, row)),
    )
  },
  'POST /sacrifice/pool/payment': forUsers(call => {
    const place = openPlace(call)
    const { id, name, price } = itemOf(call.int('itemId'))
    const quantity = call.int('count')
    if (quantity < 1 || quantity > 9999) refuse('祭品数量错误')
    if (!price) needFreeTurn(call, place, id, quantity)
    return ok(
      createOrder<Bought>(call, {
        kind: 'offering',
        amount: price * quantity * 100,
        title: `${titleOf(call.db, place).name}：${name}`,
        payType: call.int('payType'),
        data: { place, itemId: id, quantity },
        thing: place,
      }),
    )
  }),
  'GET /sacrifice/log/list': call => {
    const { db } = call
    return paged(
      call,
      newestAt(db, openPlace(call)).map(row => logLine(db, row)),
    )
  },
  'GET /sacrifice/log/list/scroll': scroll,
  'GET /sacrifice/log/list/history': forUsers(call => {
    const { db, user } = call
    const own = db(offerings).where(({ userId }) => userId === user.id)
    return paged(call, own.toReversed(), row => ({
      ...receiver(call, row),
      createTime: friendlyTime(row.createTime),
    }))
  }),
} satisfies Operations<Replies>
