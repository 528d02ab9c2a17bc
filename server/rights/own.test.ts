// @vitest-environment node
import { LifeOwner } from '@/types/sacrifice'
import type { Database } from '../base/records'
import { day } from '../base/time'
import { inquiries } from '../naming/records'
import { people } from '../sample/people'
import { testRights, users, writers, type Somebody } from './table'

/** Everything that belongs to one account: its orders, addresses, memorials, letters and all that it wrote. */

const owner: Somebody[] = ['chenXiaolan']
const place = { province: '福建省', city: '漳州市' }
const address = { name: '陈晓岚', phone: '13800000001', district: '芗城区', detail: '新华东路', ...place }
const parcel = { contact: '陈晓岚', phone: '13800000001', distinct: '芗城区', address: '新华东路', ...place }
const SENT = 12
const PAID = 13
const UNPAID = 14
/** A volume that she has paid for. Operations call its number by three names. */
const number = `Q${day(-9).replaceAll('-', '')}093015`
const order = { outTradeNo: number, code: number, orderCode: number }

/** A user's own memorial, for everybody who has its link. */
const memorial = { sacrificeId: 21 }
const life = { type: LifeOwner.memorial, targetId: 21 }

const birth = { calendarType: 0, year: 2026, month: 12, day: 21, hour: 12, minute: 0, second: 0 }
const asked = { familyName: '陈', name: '', sex: 1, city: 350_600, ...birth }
const result = { isSingleCharacter: false, designatedName: '', ignore: [], isUnlocked: false, createTime: '' }
const naming = (db: Database) => db(inquiries).add({ owner: people.chenXiaolan.id, ...asked, ...result })

testRights([
  ['GET /address/list', owner],
  ['GET /address/get/:id', owner, { id: 1 }],
  ['GET /address/default/:id', owner, { id: 2 }],
  ['GET /address/delete/:id', owner, { id: 1 }],
  ['POST /address/save', owner, { id: 1, ...address }],

  ['GET /orderCenter/list', owner, { payStatus: '待支付' }],
  ['GET /mallOrder/list', owner, { payStatus: 0 }],
  ['GET /mallOrder/detail/:id', owner, { id: PAID }],
  ['GET /mallOrder/detail', owner, { code: `S${PAID}` }],
  ['GET /mallOrder/getExpressInfo/:id', owner, { id: SENT }],
  ['POST /mallOrder/editAddress', owner, { id: PAID, ...parcel }],
  ['POST /mallOrder/cancelOrder/:id', owner, { id: UNPAID }],
  ['POST /mallOrder/confirmReceipt/:id', owner, { id: SENT }],
  ['GET /mallOrder/repay/:id', owner, { id: UNPAID }],
  ['POST /productComment/add', owner, { orderItemId: 1101, score: 5, content: '好' }],
  ['GET /shopCart/list', owner],
  ['POST /shopCart/changeNum', owner, { id: 1, num: 2 }],
  ['POST /shopCart/changeShopCart', owner, { id: 1, skuId: 2001, num: 2 }],
  ['POST /shopCart/selectShopCart', owner, { id: 1 }],

  ['POST /clan-print/order/v2/payment/create', owner, { orderId: 3, returnUrl: '/mine', payType: 1 }],
  ['GET /clan-print/order/get/:id', owner, { id: 3 }],
  ['POST /clan-print/order/cancel/:id', owner, { id: 3 }],
  ['POST /clan-print/order/complete/:id', owner, { id: 2 }],
  ['GET /osgOrder/detail/:id', owner, { id: 100_001 }],
  ['GET /coupon/list', owner, { status: 0 }],
  ['POST /payment/confirm', owner, order],
  ['POST /charge/confirm', owner, order],
  ['GET /charge/rechargeConfirm', owner, order],
  ['GET /vr/sacrifices/payconfirm', owner, order],
  ['GET /mallOrder/confirm', owner, order],
  ['POST /book/v2/order/confirm', owner, order],
  ['POST /clan-print/order/payment/confirm', owner, order],
  ['POST /clan-print/v3/sample/payment/confirm', owner, order],

  ['GET /productCollect/list', owner],
  ['GET /project/list/v2/favotite', owner],
  ['GET /clan-member/groups/favorite', owner],
  ['GET /clan-print/v3/sample/favorite/list', owner],
  ['GET /hall/favorite/list', owner],
  ['GET /sacrifice/list/favorite', owner],
  ['GET /book/v2/shelf/list', owner],
  ['GET /osgBook/myList', owner],
  ['GET /osgBook/readList', owner],
  ['GET /memberPoint/log', owner],

  ['GET /sacrifice/redirect', users, { id: 21 }],
  ['GET /sacrifice/get', users, { id: 21 }],
  ['GET /sacrifice/message/list', users, memorial],
  ['GET /sacrifice/pool/list/desk', users, memorial],
  ['GET /sacrifice/pool/list', users, memorial],
  ['GET /sacrifice/log/list', users, memorial],
  ['GET /sacrifice/log/list/scroll', users, memorial],
  ['GET /sacrifice/lifetime/get', users, memorial],
  ['GET /sacrifice/lifetime/get', users, { tombId: 21 }],
  ['GET /sacrifice/lifetime/video/list', users, life],
  ['GET /sacrifice/lifetime/album/list', users, life],
  ['GET /sacrifice/lifetime/article/list', users, life],
  ['GET /sacrifice/custom/list', owner],
  ['GET /sacrifice/custom/get/:id', owner, { id: 21 }],
  ['POST /sacrifice/custom/add-or-edit', owner, { id: 21, name: '林友仁' }],
  ['POST /sacrifice/custom/delete/:sacrificeId', owner, { sacrificeId: 22 }],
  ['POST /sacrifice/message/add', writers, { sacrificeId: 11, content: '思念' }],
  ['POST /sacrifice/message/delete/:id', ['chenJianguo'], { id: 1 }],

  ['POST /seek-root/add', writers, { firstName: '陈', phone: '13800000001', province2: '福建省' }],
  ['POST /seek-root/reply', writers, { seekRootId: 1, content: '好' }],
  ['POST /seek-root/delete/:id', ['huangMeiling'], { id: 1 }],
  ['POST /seek-root/reply-delete/:id', owner, { id: 1 }],
  ['POST /findComment/add', writers, { findId: 1, content: '好' }],

  ['GET /named/named-record-details', owner, naming],
  ['POST /named/delete/:id', owner, naming],
  ['POST /named/createOrder', owner, naming],
  ['GET /user/detail', users, { id: people.chenJianguo.id }],
  ['GET /user/message/list', owner],
  ['GET /chat/conversation', owner, { id: people.chenZhiming.id }],
])
