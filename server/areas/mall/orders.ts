import type { Replies } from '@/api/mall'
import type { Replies as CenterReplies } from '@/api/orderCenter'
import type { Choice } from '@/types/common'
import { DeliverStatus, PayStatus, type ExpressRecord, type MallOrder } from '@/types/mall'
import { PayType } from '@/types/wallet'
import { HOUR } from '@/utils/time'
import { forgetWithAccount, keepsAccountOpen } from '../../base/closing'
import { forUsers, ok, paged, refuse, type Call, type Operations } from '../../base/operations'
import { listOrders, listParcels, type ListedOrder } from '../../base/orders'
import { forPayers } from '../../base/payment'
import { stamp } from '../../base/time'
import { changePoints } from '../mine/points'
import { amountsOf, closePurchases, ownOrder, readAddress, settlePurchases } from './checkout'
import { shopOrders, type OrderState, type ShopOrder } from './records'

interface Standing {
  order: Choice
  pay: Choice
  deliver: Choice
  /** The filters of the list of all orders that find it. */
  listed: ListedOrder['states']
}

const choice = (value: number, label: string): Choice => ({ value, label })
const UNPAID = choice(PayStatus.unpaid, '待付款')
const PAID = choice(PayStatus.paid, '已付款')
const CLOSED = choice(PayStatus.cancelled, '已取消')
const WAITING = choice(DeliverStatus.waiting, '待发货')
const SENT = choice(DeliverStatus.sent, '已发货')
const ARRIVED = choice(DeliverStatus.received, '已完成')

const standings: Record<OrderState, Standing> = {
  unpaid: { order: UNPAID, pay: UNPAID, deliver: WAITING, listed: ['待支付'] },
  paid: { order: choice(1, '待发货'), pay: PAID, deliver: WAITING, listed: ['已支付', '待发货'] },
  sent: { order: choice(2, '已发货'), pay: PAID, deliver: SENT, listed: ['已支付'] },
  received: { order: choice(3, '已完成'), pay: PAID, deliver: ARRIVED, listed: ['已支付', '已收货'] },
  cancelled: { order: choice(4, '已取消'), pay: CLOSED, deliver: WAITING, listed: [] },
}

/** The parcel's way so far, the latest step first. */
function expressOf({ id, sentTime, receivedTime, address }: ShopOrder): ExpressRecord | null {
  if (!sentTime) return null
  const after = (hours: number) => stamp(new Date(Date.parse(sentTime.replace(' ', 'T')) + hours * HOUR))
  const { city, distinct } = address
  const steps: [time: string, label: string, status: string][] = [
    [sentTime, '已揽收', '【广州市】越秀区营业点已揽收，感谢您的等待'],
    [after(6), '运输中', '【广州市】快件离开广州转运中心'],
    [after(22), '运输中', `【${city}】快件到达${city}转运中心`],
    [after(30), '派送中', `【${city}】快件正在派往${distinct}，请保持电话畅通`],
  ]
  const now = receivedTime ?? stamp()
  const list = steps.filter(([time], i) => !i || time <= now)
  if (receivedTime) list.push([receivedTime, '已签收', '您的快件已签收，感谢使用'])
  const [updateTime, label] = list.at(-1)!
  return {
    logo: '/images/app2/order/express.png',
    expName: '闽粤速运',
    number: `MY${8_800_140_000 + id}`,
    expPhone: '400-000-0001',
    deliveryStatus: { label },
    updateTime,
    list: list.reverse().map(([time, , status]) => ({ time, status })),
  }
}

const yuan = (cents: number) => cents / 100
const ways: Record<number, string> = { [PayType.wechat]: '微信支付', [PayType.alipay]: '支付宝支付' }

function show(order: ShopOrder): MallOrder {
  const { id, state, items, payType, createTime, address } = order
  const { goods, coupon, hongbao, paid } = amountsOf(order)
  const standing = standings[state]
  return {
    id,
    orderCode: `${createTime.replace(/\D/g, '')}${id}`,
    createTime,
    address,
    orderStatus: standing.order,
    payStatus: standing.pay,
    deliverStatus: standing.deliver,
    orderAmount: yuan(goods),
    couponAmount: yuan(coupon),
    hongbaoAmount: yuan(hongbao),
    payAmount: yuan(paid),
    payMethod: { value: payType, label: ways[payType] ?? '' },
    orderItems: items.map(item => ({
      id: item.id,
      img: item.img,
      productName: item.productName,
      skuName: item.skuName,
      num: item.num,
      price: yuan(item.price),
      couponAmount: yuan(item.coupon),
      hongbaoAmount: yuan(item.hongbao),
      ...(state === 'received' && { commentType: item.isReviewed ? 1 : 0 }),
    })),
    expressResult: expressOf(order),
  }
}

const ownOrders = ({ db, user }: Pick<Call, 'db' | 'user'>) =>
  db(shopOrders)
    .where(({ userId }) => userId === user.id)
    .sort((a, b) => b.createTime.localeCompare(a.createTime))

listOrders(3, (db, userId) =>
  db(shopOrders)
    .where(order => order.userId === userId)
    .map(order => ({
      createTime: order.createTime,
      states: standings[order.state].listed,
      status: standings[order.state].order,
      detail: show(order),
    })),
)

listParcels(db =>
  db(shopOrders)
    .where(({ state }) => state === 'paid')
    .map(order => ({
      id: `shop-${order.id}`,
      userId: order.userId,
      name: order.items[0]!.productName,
      send: () => Object.assign(order, { state: 'sent', sentTime: stamp() }),
    })),
)

const isOnItsWay = ({ state }: ShopOrder) => state === 'paid' || state === 'sent'

keepsAccountOpen(call => {
  const order = ownOrders(call).find(isOnItsWay)
  return order && `您购买的「${order.items[0]!.productName}」还没有收货，请在送到后确认收货`
})
forgetWithAccount(call => {
  for (const order of ownOrders(call)) {
    if (order.state === 'unpaid') order.state = 'cancelled'
    order.address = { contact: '', phone: '', province: '', city: '', distinct: '', address: '' }
  }
})

const openOrder = (call: Call) => ownOrder(call, ({ id }) => id === call.int('id'))

export default {
  'GET /mallOrder/list': forPayers(call => {
    const fits = (name: string, { value }: Choice) => !call.text(name) || call.int(name) === value
    return paged(
      call,
      ownOrders(call)
        .map(show)
        .filter(order => fits('payStatus', order.payStatus) && fits('deliverStatus', order.deliverStatus)),
    )
  }),
  'GET /mallOrder/detail/:id': forPayers(call => ok(show(openOrder(call)))),
  'GET /mallOrder/detail': forPayers(call =>
    ok(show(ownOrder(call, ({ outTradeNo }) => outTradeNo === call.text('code')))),
  ),
  'GET /mallOrder/getExpressInfo/:id': forUsers(call => {
    const order = openOrder(call)
    return ok({ expressResult: expressOf(order), address: order.address })
  }),
  'POST /mallOrder/editAddress': forUsers(call => {
    const order = openOrder(call)
    if (order.state !== 'unpaid' && order.state !== 'paid') refuse('订单已发货或已取消，不能修改地址')
    order.address = readAddress(call.input)
    return ok(null, '地址修改成功')
  }),
  'POST /mallOrder/cancelOrder/:id': forUsers(call => {
    settlePurchases(call)
    const order = openOrder(call)
    if (order.state === 'cancelled') refuse('订单已经取消')
    if (order.state !== 'unpaid') refuse('订单已付款，如需退款请联系客服')
    closePurchases(call)
    order.state = 'cancelled'
    return ok(null, '订单已取消')
  }),
  'POST /mallOrder/confirmReceipt/:id': forUsers(call => {
    const order = openOrder(call)
    if (order.state !== 'sent') refuse(order.state === 'received' ? '您已确认收货' : '订单尚未发货')
    Object.assign(order, { state: 'received', receivedTime: stamp() })
    changePoints(call.db, call.user, Math.floor(yuan(amountsOf(order).paid)), '完成订单')
    return ok()
  }),
} satisfies Operations<Replies & CenterReplies>
