import type { Replies as OsgReplies } from '@/api/osg'
import type { Replies as SeekRootReplies } from '@/api/seekRoot'
import type { LibraryBook, LibraryVolume, VolumeOrderRow } from '@/types/seekRoot'
import { CouponMode, PayType } from '@/types/wallet'
import { forgetRowsWithAccount } from '../../base/closing'
import { forUsers, ok, paged, refuse, unlessRefused, type Call, type Operations } from '../../base/operations'
import { listOrders } from '../../base/orders'
import { createOrder, forPayers, onSettled, orders, type Order } from '../../base/payment'
import { noteOn, seedOnce, table, type Database, type Row } from '../../base/records'
import { shortRegion } from '../../base/regions'
import { holdsWords } from '../../base/search'
import { day, friendlyTime, stamp } from '../../base/time'
import { giveContent } from '../../base/uploads'
import { toPdf } from '../../book/pdf'
import { drawPage, printPage } from '../../images/scan/volume'
import { people } from '../../sample/people'
import { bookOf, catalogue, holdings, volumes, type Volume } from './catalogue'

interface Collected extends Row {
  userId: number
  volumeId: number
}

/** How far somebody has read a volume. */
interface Reading extends Collected {
  page: number
  time: string
}

const collection = table<Collected>('libraryCollection', () => [
  { id: 1, userId: people.chenXiaolan.id, volumeId: 201 },
  { id: 2, userId: people.chenXiaolan.id, volumeId: 1701 },
])
const readings = table<Reading>('libraryReadings', () => [
  { id: 1, userId: people.chenXiaolan.id, volumeId: 102, page: 67, time: `${day(-3)} 20:41:00` },
  { id: 2, userId: people.chenXiaolan.id, volumeId: 1701, page: 12, time: `${day(-16)} 19:20:00` },
])
/** The volume that each user has open in the reader; 0 once the reader was opened and before it asks for pages. */
const openReaders = table<Collected>('libraryReaders')
forgetRowsWithAccount(collection, readings, openReaders)

const KIND = 'volume'
// The paid order is itself the record of the purchase.
onSettled(KIND, () => {})

seedOnce(
  'library: a first purchase',
  db =>
    void db(orders).add({
      outTradeNo: `Q${day(-9).replaceAll('-', '')}093015`,
      userId: people.chenXiaolan.id,
      kind: KIND,
      amount: 6800,
      couponId: 0,
      title: '颍川陈氏族谱 第2册',
      payType: PayType.wechat,
      data: 102,
      outcome: 'paid',
      settled: true,
      createTime: `${day(-9)} 09:30:15`,
    }),
)

const purchasesOf = (db: Database, userId: number) =>
  db(orders).where(row => row.kind === KIND && row.userId === userId && row.settled) as Order<number>[]
const find = (id: unknown) => volumes.find(volume => volume.id === Number(id))
const openVolume = (call: Call) => find(call.int('id')) ?? refuse('谱书不存在或已下架')

/** The files that somebody has opened. Anybody may open the free ones again and again, and each takes a second to make. */
const files = new Map<number, Promise<Uint8Array>>()

function fileOf(volume: Volume) {
  const known = files.get(volume.id)
  if (known) return known
  function* pages() {
    for (let page = 1; page <= volume.totalPage; page++) yield printPage(volume, page)
  }
  const file = toPdf(pages(), 180, volume.name, () => undefined).then(([file]) => file!)
  files.set(volume.id, file)
  // One that could not be made is tried again.
  file.catch(() => files.delete(volume.id))
  return file
}

/** A link that opens without signing in, so it holds what only the buyer knows: the order's number. */
const pdfOf = ({ id, isFree }: Volume, origin: string, order?: Order<number>) =>
  isFree || order ? `${origin}/library/pdf/${id}/${isFree ? 'free' : order!.outTradeNo}` : ''

/** The library's volumes as the user knows them: bought, collected or read. */
function standing({ db, user, signedIn, origin }: Call) {
  const bought = new Map((signedIn ? purchasesOf(db, user.id) : []).map(order => [order.data, order]))
  const own = <T extends Collected>(rows: T[]) => new Map(rows.map(row => [row.volumeId, row]))
  const collected = own(db(collection).where(row => signedIn && row.userId === user.id))
  const read = own(db(readings).where(row => signedIn && row.userId === user.id))
  const show = (volume: Volume): LibraryVolume => {
    const { bookId: _, price: __, ...facts } = volume
    return {
      ...facts,
      cover: '',
      volume: '',
      isCollect: collected.has(volume.id),
      isBuy: bought.has(volume.id),
      progress: Math.round(((read.get(volume.id)?.page ?? 0) / (volume.totalPage || 1)) * 100),
      url: pdfOf(volume, origin, bought.get(volume.id)),
    }
  }
  return { bought, collected, read, show }
}

/** Only pages that the reader asks for count as read, not the preview on the volume's own page. */
function noteReading({ db, user, signedIn }: Call, volume: Volume, lastPage: number) {
  const reader = signedIn && db(openReaders).find(row => row.userId === user.id)
  if (!reader) return
  if (!reader.volumeId) noteOn(reader, { volumeId: volume.id })
  if (reader.volumeId !== volume.id) return
  const page = Math.min(lastPage, volume.totalPage)
  const known = db(readings).find(row => row.userId === user.id && row.volumeId === volume.id)
  if (known) noteOn(known, { page: Math.max(known.page, page), time: stamp() })
  else unlessRefused(() => db(readings).add({ userId: user.id, volumeId: volume.id, page, time: stamp() }))
}

/** How a volume is called in a list: with its number where others of the same book would look like it. */
const nameAmong = (list: Volume[], { bookId, name, snIndex }: Volume) =>
  list.filter(volume => volume.bookId === bookId).length > 1 ? `${name}第${snIndex}册` : name

const RECOMMENDED = 16

function search(call: Call): LibraryBook[] {
  const { text, flag } = call
  const { show } = standing(call)
  const kw = text('kw')
  const matches = (['firstName', 'province', 'period'] as const).filter(name => text(name))
  return catalogue
    .filter(([first, ...others]) => {
      const { name, firstName, ancestor, hall, province, clanNumber } = first!
      const numbers = [clanNumber, ...others.map(volume => volume.clanNumber)]
      const joined = [province, shortRegion(province)].map(place => `${place}${firstName}氏族谱`)
      return (
        matches.every(fact => first![fact] === text(fact)) &&
        holdsWords(kw, [name, `${firstName}姓`, ancestor, hall, province, ...joined, ...numbers])
      )
    })
    .slice(0, flag('isRecommend') ? RECOMMENDED : undefined)
    .map(([first]) => show(first!))
}

const orderRow = (order: Order<number>): VolumeOrderRow => {
  const {
    id: osgClanId,
    name,
    firstName,
    ancestor,
    hall,
    province,
    period,
    snIndex,
    totalPage,
    price,
  } = find(order.data)!
  return {
    id: order.id,
    outTradeNo: order.outTradeNo,
    osgClanId,
    name,
    firstName,
    ancestor,
    hall,
    province,
    period,
    snIndex,
    totalPage,
    orderAmount: price * 100,
    totalAmount: order.amount,
  }
}
listOrders(2, (db, userId) =>
  purchasesOf(db, userId).map(order => ({
    createTime: order.createTime,
    states: ['已支付'],
    status: { value: 1, label: '已支付' },
    detail: orderRow(order),
  })),
)

const payTypes = ['谱币支付', '微信支付', '支付宝支付', '苹果支付']

type Files = 'GET /library/scan/:id/:page' | 'GET /library/pdf/:id/:key'

export default {
  'GET /osg/list': call => paged(call, search(call)),
  'GET /osgBook/getHotFamilyName': call => {
    const counts = new Map<string, number>()
    for (const { firstName } of volumes) counts.set(firstName, (counts.get(firstName) ?? 0) + 1)
    const rows = [...counts].map(([familyName, volumeNum]) => ({ familyName, volumeNum }))
    return paged(call, rows.sort((a, b) => b.volumeNum - a.volumeNum).slice(0, 10))
  },
  'GET /osgBook/detail/:id': call => {
    const volume = openVolume(call)
    const { show } = standing(call)
    return ok({ ...show(volume), volumeList: bookOf(volume).map(show), org: holdings(volume) })
  },
  'GET /osgBook/health': ({ db, user, signedIn }) => {
    if (signedIn)
      unlessRefused(() => {
        db(openReaders).remove(row => row.userId === user.id)
        db(openReaders).add({ userId: user.id, volumeId: 0 })
      })
    return ok(process.env.QARVEL_LIBRARY !== 'closed')
  },
  'GET /osgBook/osgNotice': () =>
    ok({ title: '古谱阅览服务维护中', content: '我们正在整理馆藏影像，预计两小时内恢复，请稍后再来。' }),
  'GET /osgBook/previewList/:id': call => {
    const volume = openVolume(call)
    const pageSize = Math.min(Math.max(call.int('pageSize') || 5, 1), 20)
    const start = (Math.max(call.int('pageIndex'), 1) - 1) * pageSize
    const count = Math.max(Math.min(pageSize, volume.totalPage - start), 0)
    if (count) noteReading(call, volume, start + count)
    const list = Array.from(
      { length: count },
      (_, i) => `${call.origin}/library/scan/${volume.id}/${start + i + 1}`,
    )
    return ok({ list, total: volume.totalPage, pageSize })
  },
  'POST /osgCollect/collectOrCancel': forUsers(call => {
    const { db, user } = call
    const { id: volumeId } = openVolume(call)
    const own = db(collection).find(row => row.userId === user.id && row.volumeId === volumeId)
    if (own) db(collection).remove(row => row === own)
    else db(collection).add({ userId: user.id, volumeId })
    return ok()
  }),
  'GET /osgBook/myList': forPayers(call => {
    const { bought, collected, show } = standing(call)
    const rows = catalogue.flatMap(book => {
      const buyCount = book.filter(({ id }) => bought.has(id)).length
      const kept = book.filter(({ id }) => collected.has(id))
      const own = kept.length ? kept : book.filter(({ id }) => bought.has(id)).slice(0, 1)
      return own.map(volume => ({ ...show(volume), name: nameAmong(own, volume), buyCount }))
    })
    return paged(call, rows)
  }),
  'GET /osgBook/readList': forUsers(call => {
    const { read, show } = standing(call)
    const latest = [...read.values()].sort((a, b) => b.time.localeCompare(a.time))
    const own = latest.map(({ volumeId }) => find(volumeId)!)
    return paged(
      call,
      own.map((volume, i) => ({
        book: { ...show(volume), name: nameAmong(own, volume) },
        readTime: friendlyTime(latest[i]!.time),
      })),
    )
  }),

  'GET /osg/detail/:id': call => {
    const { snIndex, ...volume } = openVolume(call)
    return ok({ ...volume, ceShu: snIndex })
  },
  'POST /osg/payment/wx': forUsers(call => {
    const volume = find(call.int('osgClanId')) ?? refuse('谱书不存在或已下架')
    if (!volume.hasEBook) refuse('该分册暂无电子谱')
    if (volume.isFree) refuse('该分册免费，无需购买')
    if (standing(call).bought.has(volume.id)) refuse('您已购买该分册')
    return ok(
      createOrder(call, {
        kind: KIND,
        amount: volume.price * 100,
        title: `${volume.name}第${volume.snIndex}册`,
        payType: call.int('payType'),
        data: volume.id,
        once: `${call.user.id}-${volume.id}`,
        couponMode: CouponMode.volumes,
      }),
    )
  }),
  'GET /osgOrder/detail/:id': forUsers(call => {
    const order = purchasesOf(call.db, call.user.id).find(({ id }) => id === call.int('id'))
    if (!order) refuse('订单不存在')
    const { outTradeNo, amount: totalAmount, createTime, payType } = order
    return ok({
      outTradeNo,
      totalAmount,
      createTime,
      payType: payTypes[payType]!,
      tranId: payType ? outTradeNo.replace(/\D/g, '').slice(0, 20) : '-',
      orderItem: standing(call).show(find(order.data)!),
    })
  }),

  'GET /library/scan/:id/:page': call => {
    const volume = openVolume(call)
    const page = call.int('page')
    if (page < 1 || page > volume.totalPage) return new Response(null, { status: 404 })
    return new Response(drawPage(volume, page), {
      headers: { 'Content-Type': 'image/svg+xml; charset=utf-8', 'Cache-Control': 'max-age=86400' },
    })
  },
  'GET /library/pdf/:id/:key': async call => {
    const volume = openVolume(call)
    const isPaid = call.db(orders).find(row => {
      return row.kind === KIND && row.settled && row.data === volume.id && row.outTradeNo === call.text('key')
    })
    if (!isPaid && !volume.isFree) return new Response(null, { status: 404 })
    return giveContent(call, await fileOf(volume), 'pdf')
  },
} satisfies Operations<OsgReplies & SeekRootReplies, Files>
