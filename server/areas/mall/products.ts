import type { Replies } from '@/api/mall'
import type { Replies as ReportReplies } from '@/api/tencent'
import type { ProductListRow, ProductRecord, ProductSku } from '@/types/mall'
import { accounts, faceOf, type Account } from '../../base/accounts'
import { forUsers, ok, refuse, type Call, type Operations } from '../../base/operations'
import type { Database } from '../../base/records'
import { holdsWords } from '../../base/search'
import { goods, shelves, type Good } from '../../sample/goods'
import { shopOffers } from '../mine/coupon'
import { filmOf } from '../film'
import { favourites, isPaid, shopOrders } from './records'
import { goodNamed, skusOf, type Sku } from './skus'

/** Buyers that a product counts besides the accounts of this server. */
const earlier = ({ id }: Good) => (id === 1 ? 326 : 40 + ((id * 7919) % 460))
const popular = goods.toSorted((a, b) => earlier(b) - earlier(a)).slice(0, 10)
const rankOf = (good: Good) => popular.indexOf(good) + 1

const payCount = (db: Database, { id }: Good) =>
  db(shopOrders).where(order => isPaid(order) && order.items.some(({ goodId }) => goodId === id)).length

const yuan = (cents: number) => cents / 100
const marketPrice = (price: number) => Math.round(yuan(price) * 1.3)
const couponList = shopOffers.map(({ condition, discount }) => ({ condition, discount }))

export function rowOf(db: Database, good: Good): ProductListRow {
  const [{ price, hongbao }] = skusOf(good) as [Sku]
  return {
    id: good.id,
    img: good.img,
    name: good.name,
    price: yuan(price),
    hongbao: yuan(hongbao),
    payCount: earlier(good) + payCount(db, good),
    secondKill: { secondKill: !!good.isFlashSale },
    hotRank: rankOf(good),
    coupon: couponList.findLast(({ condition }) => condition <= yuan(price)) ?? null,
  }
}

const showSku = ({ id, good, name, price, hongbao }: Sku): ProductSku => ({
  id,
  name,
  img: good.img,
  price: yuan(price),
  marketPrice: marketPrice(price),
  hongbao: yuan(hongbao),
  couponList,
})

const SALE = 3 * 60 * 60 * 1000
/** One flash sale follows the other. The time names its zone, since phones anywhere count down to it. */
const saleEnds = () => new Date(Math.ceil((Date.now() + 1000) / SALE) * SALE).toISOString()

const markup = ({ text, name, pictures = [], variants }: Good) =>
  [
    `<p>${text}</p>`,
    ...pictures.map(path => `<p><img src="${path}" alt="${name}"></p>`),
    `<h4>规格</h4><p>${Object.keys(variants).join('、')}</p>`,
    '<h4>发货与售后</h4><p>付款后 48 小时内从广州发出，全国免邮。收到后七天内不满意可以退换；写了自家姓名、堂号的定制件除外。</p>',
  ].join('')

function record({ db, user, origin }: Call, good: Good): ProductRecord {
  const { id, img, film, isFlashSale } = good
  const { coupon: _, hotRank, ...row } = rowOf(db, good)
  return {
    ...row,
    hotRank: hotRank ?? 0,
    couponList,
    marketPrice: marketPrice(skusOf(good)[0]!.price),
    isCollect: !!db(favourites).find(row => row.userId === user.id && row.goodId === id),
    skuList: skusOf(good).map(showSku),
    secondKill: { secondKill: !!isFlashSale, skEndDate: isFlashSale ? saleEnds() : '' },
    imgList: [img, ...(good.pictures ?? [])].map(img => ({ img })),
    video: film ? [{ ...filmOf(origin, film), cover: img }] : [],
    explainVideo: isFlashSale ? [filmOf(origin, 'read')] : [],
    detail: markup(good),
  }
}

const buyers = 20

/** A buyer as strangers may see one: "林**", without a face. */
const hidden = (db: Database, { nickName }: Account) => ({
  photo: faceOf(db, 0).photo,
  nickName: `${[...nickName][0] ?? ''}**`,
})

export default {
  'GET /product/list': call => {
    const found = goods.filter(({ name }) => holdsWords(call.text('query'), [name]))
    return ok({ list: found.map(good => rowOf(call.db, good)), hasNext: false, total: found.length })
  },
  'GET /productCatalog/list': ({ db }) =>
    ok(
      shelves.map(([name, banner, ids]) => ({
        name,
        img: banner && `/images/sample/goods-${banner}.png`,
        productList: ids.map(id => rowOf(db, goodNamed(id))),
      })),
    ),
  'GET /product/detail/:id': call => ok(record(call, goodNamed(call.int('id')))),
  'GET /product/sku/:productId': ({ int }) => ok(skusOf(goodNamed(int('productId'))).map(showSku)),
  'GET /config/app/mall-contact.json': () => ({ phone: '400-000-0000' }),
  'GET /mallOrder/getProductBuyLogs': ({ db, int }) =>
    ok(
      db(shopOrders)
        .where(isPaid)
        .reverse()
        .flatMap(({ userId, items }) => items.map(item => ({ ...item, buyer: db(accounts).get(userId) })))
        .filter(({ goodId, buyer }) => buyer && goodId === int('productId'))
        .slice(0, buyers)
        .map(({ buyer, skuName, skuId }) => ({ ...hidden(db, buyer!), skuName, skuId })),
    ),
  // The click of an advertisement goes no further: this server reports to no advertiser.
  'GET /tencent/report': ({ text }) => (text('clickId') ? ok() : refuse('缺少点击编号')),

  'POST /productCollect/add': forUsers(({ db, user, int }) => {
    const { id: goodId } = goodNamed(int('productId'))
    const kept = db(favourites).find(row => row.userId === user.id && row.goodId === goodId)
    if (kept) db(favourites).remove(row => row === kept)
    else db(favourites).add({ userId: user.id, goodId })
    return ok()
  }),
  'GET /productCollect/list': forUsers(({ db, user }) =>
    ok(
      db(favourites)
        .where(({ userId }) => userId === user.id)
        .reverse()
        .map(({ id, goodId: productId }) => ({ ...rowOf(db, goodNamed(productId)), id, productId })),
    ),
  ),
  'POST /productCollect/delete': forUsers(({ db, user, body }) => {
    const ids = [body].flat().map(Number)
    db(favourites).remove(({ id, userId }) => userId === user.id && ids.includes(id))
    return ok()
  }),
} satisfies Operations<Replies & ReportReplies>
