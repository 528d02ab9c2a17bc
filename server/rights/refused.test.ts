// @vitest-environment node
import { afterEach, beforeAll, expect, test } from 'vitest'
import { callOperation, codeFor, recorded, type Records } from '../../tests/local'
import { campaigns } from '../areas/clan/collect/records'
import { shopOrders } from '../areas/mall/records'
import { skuNamed } from '../areas/mall/skus'
import { accounts, signIn } from '../base/accounts'
import { coupons } from '../base/coupons'
import { families, places } from '../family/records'
import { createLocalServer } from '../index'
import { people } from '../sample/people'
import { putBack } from './table'

/** Calls that are refused to users who have the right to the operation. */

const { db, handle } = createLocalServer({ log: line => console.error(line) })
let samples: Records
beforeAll(() => void (samples = recorded(db)))
afterEach(() => void putBack(db, samples))

const { chenXiaolan: owner, chenWenyuan: coManager, liSiyuan: stranger } = people
const call = async ({ id }: { id: number }, operation: string, input: object) =>
  (await callOperation(handle, signIn(db, db(accounts).get(id)!).token, operation, input)).json()

/** A coupon and red packets that pay for all of a book. */
function forNothing() {
  const { id: skuId, price, hongbao } = skuNamed(101)
  const fields = { userId: owner.id, title: '', subTitle: '', condition: 0, mode: 8, used: false }
  const discount = (price - hongbao) / 100
  const coupon = db(coupons).add({ ...fields, discount, enableTime: '', expiredTime: '2099-01-01' })
  return {
    purchaseId: 'new',
    orderItems: [{ skuId, num: 1 }],
    total: price / 100,
    hongbaoAmount: hongbao / 100,
    couponId: coupon.id,
    payMethod: 1,
    address: { ...db(shopOrders).get(1)!.address },
  }
}

/** An order that waits for its payment, with a coupon that has paid something else since. */
function withUsedCoupon() {
  const order = db(shopOrders).find(({ state }) => state === 'unpaid')!
  order.couponId = db(coupons).find(({ used }) => used)!.id
  return { id: order.id }
}

/** A proof copy that was ordered to a place nearby, and is now to go far away. */
async function farAway() {
  const place = { province: '西藏自治区', city: '拉萨市', district: '城关区', detail: '北京中路' }
  const { data: addressId } = await call(owner, 'POST /address/save', { name: '陈', phone: '139', ...place })
  const proof = { sampleId: 5, orderType: 2, quantity: 1, addressId: 1 }
  const { data: orderId } = await call(owner, 'POST /clan-print/order/v3/create', proof)
  return { orderId, addressId, payType: 1, returnUrl: '/mine' }
}

function otherCoManager() {
  db(places).add({ projectId: 1, userId: stranger.id, role: 3 })
  return { userId: stranger.id }
}

function application() {
  db(families).get(1)!.appConfig.isJoinRequest = 0
  return { name: '李思源', phone: stranger.phone, fatherName: '李', village: '' }
}

const phoneOf = ({ phone }: { phone: string }) => ({ oldPhone: owner.phone, phone, code: codeFor(db, phone) })

test.each<[what: string, { id: number }, string, () => object, string]>([
  ['coins for coins', owner, 'GET /charge/payment', () => ({ id: 1, payType: 0 }), '谱币不能用谱币购买'],
  ['an avatar of a higher level', owner, 'GET /userAvatar/dressUp/:id', () => ({ id: 5 }), '等级不足'],
  ['an avatar for nothing', stranger, 'GET /userAvatar/dressUp/:id', () => ({ id: 8 }), '请先购买'],
  ['an order for nothing', owner, 'POST /mallOrder/create', forNothing, '价格错误'],
  ['a coupon twice', owner, 'GET /mallOrder/repay/:id', withUsedCoupon, '优惠券已经用掉或过期，请重新下单'],
  [
    'free postage',
    owner,
    'POST /clan-print/order/v2/payment/create',
    farAway,
    '该地址的邮费不同，请重新下单',
  ],
  ['another co-manager’s end', coManager, 'POST /project/bind/quit', otherCoManager, '您没有权限移出该成员'],
  [
    'an application that nobody takes',
    stranger,
    'POST /project/bind/request',
    application,
    '该家族未开放成员申请',
  ],
  [
    'somebody’s number',
    owner,
    'POST /user/change/phone',
    () => phoneOf(stranger),
    '该手机号已被其他账号绑定',
  ],
  [
    'the end of an office that is held',
    owner,
    'GET /permission/role/delete/:id',
    () => ({ id: 100_001 }),
    '还有族员担任该角色，不能删除',
  ],
])('nobody gets %s', async (_, who, operation, input, msbox) => {
  expect(await call(who, operation, await input())).toMatchObject({ msbox })
})

test('a muted user writes nothing new that everybody reads, and changes all else', async () => {
  const account = db(accounts).get(owner.id)!
  account.isMuted = true
  const family = db(families).get(1)!
  const collection = db(campaigns).find(({ projectId }) => projectId === 1)!
  const forms: [operation: string, form: object, words: object][] = [
    ['POST /project/v2/add-or-edit', { ...family, hall: '颍川世泽' }, { name: '新名' }],
    ['POST /project/v2/add-or-edit', { ...family, hall: '颍川世泽' }, { description: '新介绍' }],
    ['POST /project/v2/add-or-edit', { ...family, hall: '颍川世泽' }, { id: 0 }],
    ['POST /clan-collect/v3/save', { ...collection, startGeneration: 9 }, { title: '新名' }],
    ['POST /clan-collect/v3/save', { ...collection, startGeneration: 9 }, { description: '新介绍' }],
    ['POST /user/detail/save', { nickName: account.nickName, address: '新华东路' }, { nickName: '新名' }],
  ]
  for (const [operation, form, words] of forms) {
    expect(await call(owner, operation, form)).toMatchObject({ msg: 1 })
    expect(await call(owner, operation, { ...form, ...words })).toMatchObject({ msbox: '您已被禁言' })
  }
})
