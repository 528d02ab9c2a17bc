import type { Replies } from '@/api/mall'
import type { CartLine } from '@/types/mall'
import { MOST_PIECES } from '@/utils/shop'
import { forUsers, ok, refuse, type Call, type Operations } from '../../base/operations'
import { rowOf } from './products'
import { cart, favourites, type CartRow } from './records'
import { quantity, skuNamed } from './skus'

export const linesOf = ({ db, user }: Pick<Call, 'db' | 'user'>) =>
  db(cart).where(({ userId }) => userId === user.id)

const openLine = (call: Call) =>
  linesOf(call).find(({ id }) => id === call.int('id')) ?? refuse('购物车中没有这件商品')

function show({ db }: Call, { id, num, isSelect, skuId }: CartRow): CartLine {
  const { good, name, price, hongbao } = skuNamed(skuId)
  return {
    id,
    num,
    isSelect,
    productId: good.id,
    productName: good.name,
    hongbao: (hongbao * num) / 100,
    sku: { id: skuId, img: good.img, name, price: price / 100 },
    coupon: rowOf(db, good).coupon,
  }
}

/** Puts more of a variant into the cart; it keeps a single line. */
function put(call: Call, skuId: number, num: number, line?: CartRow) {
  const same = linesOf(call).find(row => row.skuId === skuId && row !== line)
  const all = num + (same?.num ?? 0)
  if (same && all > MOST_PIECES) refuse(`购物车已有${same.num}件，最多可购买${MOST_PIECES}件`)
  if (!line && !same) call.db(cart).add({ userId: call.user.id, skuId, num, isSelect: true })
  else Object.assign(line ?? same!, { skuId, num: all })
  if (!line && same) call.made.push({ table: cart.name, id: same.id })
  if (line && same) call.db(cart).remove(row => row === same)
}

/** Takes lines out of the cart and gives them. */
function take(call: Call) {
  const ids = [call.body].flat().map(Number)
  const taken = linesOf(call).filter(({ id }) => ids.includes(id))
  call.db(cart).remove(row => taken.includes(row))
  return taken
}

export default {
  'GET /shopCart/list': forUsers(call =>
    ok(
      linesOf(call)
        .reverse()
        .map(row => show(call, row)),
    ),
  ),
  'GET /shopCart/getNum': call => ok(call.signedIn ? linesOf(call).length : 0),
  'POST /shopCart/add': forUsers(call => {
    put(call, skuNamed(call.int('skuId')).id, quantity(call.input.num))
    return ok()
  }),
  'POST /shopCart/changeNum': forUsers(call => {
    openLine(call).num = quantity(call.input.num)
    return ok()
  }),
  'POST /shopCart/changeShopCart': forUsers(call => {
    const line = openLine(call)
    const sku = skuNamed(call.int('skuId'))
    if (sku.good !== skuNamed(line.skuId).good) refuse('请选择同一件商品的规格')
    put(call, sku.id, quantity(call.input.num), line)
    return ok()
  }),
  'POST /shopCart/selectShopCart': forUsers(call => {
    if (call.flag('allSelect')) for (const line of linesOf(call)) line.isSelect = call.flag('allSelectStatus')
    else {
      const line = openLine(call)
      line.isSelect = !line.isSelect
    }
    return ok()
  }),
  'POST /shopCart/delete': forUsers(call => {
    take(call)
    return ok()
  }),
  'POST /shopCart/moveToCollect': forUsers(call => {
    const { db, user } = call
    for (const { skuId } of take(call)) {
      const goodId = skuNamed(skuId).good.id
      if (!db(favourites).find(row => row.userId === user.id && row.goodId === goodId))
        db(favourites).add({ userId: user.id, goodId })
    }
    return ok()
  }),
} satisfies Operations<Replies>
