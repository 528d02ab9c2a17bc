import type { Replies } from '@/api/clanPrint'
import {
  PdfType,
  PrintOrderStatus,
  type FactoryAttribute,
  type FactoryOption,
  type PrintBinding,
  type PrintOrder,
  type PrintPaper,
  type PrintTier,
} from '@/types/book'
import type { Whole } from '@/types/common'
import { CouponMode } from '@/types/wallet'
import {
  HARDCOVER,
  MOST_COPIES,
  printFee,
  PROOF,
  proofPostage,
  proofPrice,
  THREAD,
  toCents,
} from '@/utils/print-fee'
import { copyPrice, type ChosenPaper } from '@/utils/print-tiers'
import { wholeRegion } from '@/utils/region'
import { forgetWithAccount, keepsAccountOpen } from '../../../base/closing'
import { forUsers, ok, refuse, type Call, type Operations } from '../../../base/operations'
import { listOrders, listParcels } from '../../../base/orders'
import {
  closePayments,
  confirmOrder,
  createOrder,
  forPayers,
  onSettled,
  settlePayments,
  type Order,
} from '../../../base/payment'
import { idsOf, table, type Database, type Row } from '../../../base/records'
import { day, stamp } from '../../../base/time'
import {
  editions,
  isUnlocked,
  openForSale,
  openOwnEdition,
  pageCount,
  statusOf,
  type Edition,
} from '../../../book/editions'
import { people } from '../../../sample/people'
import { openAddress } from '../../mine/address'

const KIND = 'print-order'

interface StoredOrder extends PrintOrder, Row {
  userId: number
  /** Proof copies bring their postage along. */
  isProof: boolean
  /** The edition that is printed. Orders from before it was noted have none. */
  editionId?: number
}

/** The samples: an order that waits for its payment, one on its way and one that has arrived. */
const printOrders = table<StoredOrder>('printOrders', () =>
  (
    [
      // title, copies, days ago, status, sent
      ['颍川陈氏族谱 卷一', 2, 46, 2, 1],
      ['颍川陈氏族谱 卷一', 12, 9, 1, 1],
      ['颍川陈氏族谱 卷二', 6, 1, 0, 0],
    ] as const
  ).map(([title, quantity, daysAgo, status, expressStatus], i) => ({
    id: i + 1,
    userId: people.chenXiaolan.id,
    isProof: false,
    title,
    clanName: '颍川陈氏族谱',
    binding: '仿古线装',
    paperType: '宣纸',
    paper: '米黄仿古宣纸',
    color: '黑白印刷',
    pageCount: 268,
    quantity,
    baseAmount: 218_00,
    profitAmount: 0,
    status,
    expressStatus,
    orderAmount: 218_00 * quantity,
    totalAmount: 200_00 * quantity,
    receiver: '陈晓岚',
    phone: people.chenXiaolan.phone,
    province: '福建省',
    city: '漳州市',
    district: '芗城区',
    address: '新华东路 18 号 3 栋 502',
    fullAddress: '福建省漳州市芗城区新华东路 18 号 3 栋 502',
    invoiceType: '',
    invoiceTitle: '',
    invoiceNumber: '',
    remark: '',
    createTime: `${day(-daysAgo)} 10:12:00`,
  })),
)

const option = (label: string, fields: Partial<FactoryOption> = {}): FactoryOption => ({
  label,
  minValue: 0,
  maxValue: 0,
  lineInt: 0,
  lineDec: 0,
  url: '',
  ...fields,
})
const tier = (minValue: number, maxValue: number, lineDec: number) =>
  option('', { minValue, maxValue, lineDec })
const attribute = (attributeType: string, ...options: FactoryOption[]): Whole<FactoryAttribute> => ({
  attributeType,
  options,
})
const pictures = (name: string) =>
  attribute('Pictures', ...[1, 2].map(n => option('', { url: `/images/app2/print/${name}-${n}.png` })))

/** The printers' prices, in yuan. Attributes are read by their place. */
const factories: Record<number, Whole<FactoryAttribute>[]> = {
  3: [attribute('Profit', tier(1, 0, 40), tier(50, 0, 35), tier(200, 0, 30))],
  [THREAD]: [
    attribute('Craft', option('六眼线装', { minValue: 20 })),
    attribute('Print', option('黑白印刷', { lineInt: 100, minValue: 5 })),
    attribute('Paper', option('米黄仿古宣纸', { minValue: 0.1 })),
    attribute('Colour', option('彩色印刷', { lineInt: 100, minValue: 8 })),
    pictures('binding-thread'),
  ],
  [HARDCOVER]: [
    attribute('Paper', option('100克米白道林纸', { minValue: 0.42, maxValue: 0.9 })),
    attribute(
      'Plate',
      option('黑白制版', { lineInt: 500, minValue: 6, maxValue: 3 }),
      option('彩色制版', { lineInt: 500, minValue: 24, maxValue: 10 }),
    ),
    attribute('Collate', option('配页', { minValue: 0.04, lineInt: 60 })),
    attribute('Cover', tier(1, 50, 260), tier(51, 200, 5), tier(201, 1000, 3.5)),
    attribute('Binding', tier(1, 30, 480), tier(31, 200, 14), tier(201, 1000, 9.5)),
    attribute('Packing', option('包装', { minValue: 0.8 })),
    pictures('binding-hard'),
  ],
}
const settings = [30, 0, 6, 40, 50].map(minValue => ({ minValue }))
const names: Record<number, string> = { [THREAD]: '仿古籍线装', [HARDCOVER]: '硬壳精装' }

const SEWN = '/images/app2/print/binding-thread-1.png'
const HARD = '/images/app2/print/binding-hard-1.png'

/** The second form prices by the copy; amounts are in cents. */
const bindings: Omit<PrintBinding, 'disabled'>[] = [
  { id: 1, name: '仿古线装', price: 2600, hot: true, url: SEWN },
  { id: 2, name: '硬壳精装', price: 3800, hot: true, url: HARD },
  { id: 3, name: '锦盒珍藏', price: 9800, hot: false, url: HARD, pdfType: PdfType.highDefinition },
]
/** Some bindings are only for books whose file was bought. */
const bindingsOf = (edition: Edition): PrintBinding[] =>
  bindings.map(row => ({ ...row, disabled: !!row.pdfType && !isUnlocked(edition, row.pdfType) }))
const papers: Whole<PrintPaper>[] = [
  { id: 1, name: '米黄仿古宣纸', price: 18, hot: true, exclude: [2] },
  { id: 2, name: '米白道林纸', price: 12, hot: true, exclude: [1] },
  { id: 3, name: '彩色铜版纸', price: 60, hot: false, exclude: [] },
  {
    id: 4,
    name: '手工竹纸',
    price: 90,
    hot: false,
    exclude: [],
    supported: false,
    supportMessage: '手工竹纸暂时缺货',
  },
].map(row => ({
  disabled: false,
  supported: true,
  url: `/images/app2/print/format-${row.id === 2 ? 8 : 1}.png`,
  ...row,
}))
const tiers = bindings.flatMap(({ name: type }): PrintTier[] => [
  { type, minQuantity: 100, maxQuantity: null, price: 1500 },
  { type, minQuantity: 50, maxQuantity: 99, price: 2000 },
  { type, minQuantity: 1, maxQuantity: 49, price: 3000 },
])

const whole = (value: unknown, least: number) =>
  Number.isSafeInteger(value) && Number(value) >= least ? Number(value) : refuse('请输入正确的数量')

/** Refuses more copies than one order may have. */
function needFewCopies(quantity: number) {
  if (quantity > MOST_COPIES) refuse(`每笔订单最多印${MOST_COPIES}份，请减少数量重新下单，需要更多可联系客服`)
}

function copies({ input }: Call) {
  const quantity = whole(input.quantity, 1)
  needFewCopies(quantity)
  return quantity
}

type Priced = Pick<PrintOrder, 'binding' | 'paper' | 'color' | 'quantity' | 'baseAmount' | 'totalAmount'>

/** An order by sheets, priced as the page prices it. */
function bySheets(call: Call): Priced {
  const { text, input } = call
  const binding = text('binding')
  const factoryId = binding.startsWith(names[THREAD]!) ? THREAD : HARDCOVER
  const attributes = factories[factoryId]!
  const craft = factoryId === THREAD ? `+${attributes[0]!.options[0]!.label}` : ''
  const paper = attributes[factoryId === THREAD ? 2 : 0]!.options[0]!.label
  if (binding !== names[factoryId] + craft || text('paperType') !== paper)
    refuse('装订或纸张已调整，请重新选择')
  const sheets = Array.isArray(input.papers) ? input.papers.map(row => whole(row?.value, 0)) : []
  const quantity = copies(call)
  const fee = printFee({
    factoryId,
    attributes,
    settings,
    profits: factories[3]![0]!.options,
    counts: {
      tongCount_hb: sheets[0] ?? 0,
      tongCount_color: sheets[1] ?? 0,
      juanCount: 1,
      taoCount: quantity,
    },
  })
  if (!fee) refuse('价格计算失败，请重新下单')
  const baseAmount = toCents(fee.guidePerTao)
  const totalAmount = toCents(fee.guideTotal)
  if (Number(input.price) !== baseAmount || Number(input.totamAmount) !== totalAmount)
    refuse('价格已更新，请重新下单')
  const color = `黑白${fee.counts.tongCount_hb}筒，彩色${fee.counts.tongCount_color}筒`
  return { binding, paper, color, quantity, baseAmount, totalAmount }
}

/** An order by copies. Names and prices are those of the list, whatever was sent along. */
function byCopies(call: Call, edition: Edition): Priced {
  const { input, int } = call
  const binding =
    bindingsOf(edition).find(({ id, disabled }) => id === int('binding') && !disabled) ??
    refuse('请选择装订类型')
  const sent: Partial<ChosenPaper>[] = Array.isArray(input.paperTypes) ? input.paperTypes : []
  const chosen = sent.map((row): ChosenPaper => {
    const paper = papers.find(({ id }) => id === row?.id)
    if (!paper?.supported || paper.exclude.includes(binding.id)) refuse('当前装订方式不支持此纸质类型')
    return { ...paper, pageCount: whole(row.pageCount, 0) }
  })
  if (chosen.length > 2 || new Set(chosen.map(({ id }) => id)).size < chosen.length) refuse('只能选择1-2类')
  const quantity = copies(call)
  const baseAmount = copyPrice(binding, chosen, quantity, tiers) ?? refuse('请选择纸质类型')
  return {
    binding: binding.name,
    quantity,
    baseAmount,
    totalAmount: baseAmount * quantity,
    paper: chosen.map(({ name }) => name).join('、'),
    color: chosen.map(({ name, pageCount }) => `${name}${pageCount}页`).join('，'),
  }
}

const addressFields = (call: Call, id: number) => {
  const { name, phone, province, city, district, detail } = openAddress(call, id)
  return {
    receiver: name,
    phone,
    province,
    city,
    district,
    address: detail,
    fullAddress: wholeRegion({ province, city, district }) + detail,
  }
}
const noAddress = {
  receiver: '',
  phone: '',
  province: '',
  city: '',
  district: '',
  address: '',
  fullAddress: '',
}

const wanted = (call: Call, id = call.int('id')) =>
  call.db(printOrders).find(row => row.id === id && row.userId === call.user.id) ?? refuse('订单不存在')

const isFor =
  (id: number) =>
  ({ kind, once }: Order) =>
    kind === KIND && once === id

/** An order that waits for its payment, once the provider was asked. */
function unpaid(call: Call, id: number, refusal: string) {
  const order = wanted(call, id)
  settlePayments(call.db, isFor(order.id))
  return order.status === PrintOrderStatus.unpaid ? order : refuse(refusal)
}

const show = ({ userId: _, isProof: __, editionId: ___, ...order }: StoredOrder): PrintOrder => order

onSettled<{ id: number }>(KIND, (db, { data, amount }) => {
  const order = db(printOrders).get(data.id)
  if (order) Object.assign(order, { status: 1, totalAmount: amount })
})

function stateOf({ status, expressStatus }: PrintOrder) {
  if (status === PrintOrderStatus.cancelled) return { value: -1, label: '已取消' }
  if (status === PrintOrderStatus.unpaid) return { value: 0, label: '待付款' }
  if (status === PrintOrderStatus.completed) return { value: 3, label: '已完成' }
  return expressStatus ? { value: 2, label: '已发货' } : { value: 1, label: '待发货' }
}

listOrders(1, (db, userId) =>
  db(printOrders)
    .where(row => row.userId === userId)
    .map(order => {
      const { id, title, quantity, binding, paper, orderAmount, totalAmount, status, createTime } = order
      return {
        createTime,
        states:
          status === PrintOrderStatus.unpaid
            ? ['待支付']
            : status === PrintOrderStatus.paid
              ? ['已支付', ...(order.expressStatus ? [] : ['待发货' as const])]
              : status === PrintOrderStatus.completed
                ? ['已支付', '已收货']
                : [],
        status: stateOf(order),
        detail: { id, title, quantity, binding, paper, orderAmount, totalAmount, status },
      }
    }),
)

const isUnsent = ({ status, expressStatus }: StoredOrder) =>
  status === PrintOrderStatus.paid && !expressStatus

listParcels(db =>
  db(printOrders)
    .where(isUnsent)
    .map(order => ({
      id: `print-${order.id}`,
      userId: order.userId,
      name: order.title,
      send: () => (order.expressStatus = 1),
    })),
)

/** Tells how many orders for copies of these editions are paid by now and still have to be sent; empty for none. */
export function unsentOrders(db: Database, ofEditions: Edition[]) {
  const ids = idsOf(ofEditions)
  settlePayments(db, ({ thing }) => ofEditions.some(({ id }) => thing === `edition-${id}`))
  const { length } = db(printOrders).where(row => ids.has(row.editionId!) && isUnsent(row))
  return length ? `${length}笔已付款的印谱订单还没有发货` : ''
}

/** Refuses to delete these editions, alone or with their family, as long as such orders wait. */
export function needSent({ db }: Call, name: string, ofEditions: Edition[]) {
  const unsent = unsentOrders(db, ofEditions)
  if (unsent) refuse(`${name}有${unsent}，发货后才能删除`)
}

keepsAccountOpen(({ db, user }) => {
  const order = db(printOrders).find(
    ({ userId, status }) => userId === user.id && status === PrintOrderStatus.paid,
  )
  return order && `您印制的「${order.title}」还没有收货，请在送到后确认收货`
})
forgetWithAccount(({ db, user }) => {
  for (const order of db(printOrders).where(({ userId }) => userId === user.id)) {
    if (order.status === PrintOrderStatus.unpaid) order.status = PrintOrderStatus.cancelled
    Object.assign(order, noAddress, { invoiceType: '', invoiceTitle: '', invoiceNumber: '', remark: '' })
  }
})

export default {
  'GET /clan-print/order/home': forUsers(async call => {
    const { edition } = openOwnEdition(call, call.int('sampleId'))
    const { planName, volume, editDate } = edition.plan
    return ok({
      clanName: planName,
      volume,
      editDate,
      pageCount: await pageCount(call.db, edition),
      sampleStatus: statusOf(edition),
      binding: bindingsOf(edition),
      paperType: papers,
      price: tiers,
    })
  }),
  'POST /clan-print/order/v3/create': forUsers(async call => {
    const { edition, pages } = await openForSale(call, call.int('sampleId'))
    const { planName, volume } = edition.plan
    const isProof = call.int('orderType') === 2
    const address = isProof ? addressFields(call, call.int('addressId')) : noAddress
    const proof = (): Priced => {
      const quantity = copies(call)
      const price = proofPrice(pages, quantity)
      return {
        binding: PROOF,
        paper: '普通纸',
        color: '含水印，用于校对',
        quantity,
        baseAmount: Math.round(price / quantity),
        totalAmount: price + proofPostage(address.province),
      }
    }
    const priced = isProof ? proof() : call.int('sampleType') === 2 ? byCopies(call, edition) : bySheets(call)
    // A price of that size has lost its cents.
    if (!Number.isSafeInteger(priced.totalAmount)) refuse('页数过多，请检查后重新下单')
    const order = call.db(printOrders).add({
      userId: call.user.id,
      isProof,
      editionId: edition.id,
      title: [planName, volume].filter(Boolean).join(' '),
      clanName: planName,
      ...priced,
      paperType: priced.paper,
      pageCount: pages,
      profitAmount: 0,
      orderAmount: priced.totalAmount,
      status: PrintOrderStatus.unpaid,
      expressStatus: 0,
      ...address,
      createTime: stamp(),
      invoiceType: '',
      invoiceTitle: '',
      invoiceNumber: '',
      remark: '',
    })
    return ok(order.id)
  }),
  'GET /clan-print/order/get/:id': forPayers(call => ok(show(wanted(call)))),
  'POST /clan-print/order/cancel/:id': forUsers(call => {
    const order = unpaid(call, call.int('id'), '只能取消未支付的订单')
    // Another phone may have begun to pay it.
    closePayments(call.db, isFor(order.id))
    order.status = PrintOrderStatus.cancelled
    return ok()
  }),
  'POST /clan-print/order/complete/:id': forUsers(call => {
    const order = wanted(call)
    if (order.status !== PrintOrderStatus.paid || !order.expressStatus) refuse('订单还没有发货')
    order.status = PrintOrderStatus.completed
    return ok()
  }),
  'POST /clan-print/order/v2/payment/create': forUsers(call => {
    const order = unpaid(call, call.int('orderId'), '订单已支付或已取消')
    const { editionId } = order
    needFewCopies(order.quantity)
    if (editionId && !call.db(editions).get(editionId)) refuse('谱书已被删除，无法印刷，请取消订单')
    if (editionId) openOwnEdition(call, editionId)
    if (!/^\/(?![/\\])/.test(call.text('returnUrl'))) refuse('支付参数错误')
    const address = call.int('addressId') ? addressFields(call, call.int('addressId')) : order
    if (!address.city) refuse('请选择收货地址')
    if (order.isProof && proofPostage(address.province) !== proofPostage(order.province))
      refuse('该地址的邮费不同，请重新下单')
    const payment = createOrder(call, {
      kind: KIND,
      amount: order.totalAmount,
      title: `印谱：${order.title}`,
      payType: call.int('payType'),
      data: { id: order.id },
      once: order.id,
      ...(editionId && { thing: `edition-${editionId}` as const }),
      couponMode: CouponMode.books,
    })!
    const { fullAddress, receiver, phone, province, city, district, address: detail } = address
    Object.assign(order, { fullAddress, receiver, phone, province, city, district, address: detail })
    return ok(payment)
  }),
  'POST /clan-print/order/payment/confirm': forUsers(call => {
    confirmOrder(call)
    return ok()
  }),
  'GET /admin/api/calculate/config/list': () => settings,
  'GET /admin/api/calculate/factory/attributes/:id': call => factories[call.int('id')] ?? [],
} satisfies Operations<Replies>
