import type { MallAddress } from '@/types/mall'
import { PayType } from '@/types/wallet'
import { forgetRowsWithAccount } from '../../base/closing'
import { table, type Row } from '../../base/records'
import { day, stamp } from '../../base/time'
import { people } from '../../sample/people'
import { cents, split, sumOf } from './amounts'
import { skuNamed, type Sku } from './skus'

/** A line of somebody's cart. */
export interface CartRow extends Row {
  userId: number
  skuId: number
  num: number
  isSelect: boolean
}

export const cart = table<CartRow>('cart', () =>
  (
    [
      [2001, 2, true],
      [2201, 1, true],
      [3501, 1, false],
    ] as const
  ).map(([skuId, num, isSelect], i) => ({
    id: i + 1,
    userId: people.chenXiaolan.id,
    skuId,
    num,
    isSelect,
  })),
)

export const favourites = table<Row & { userId: number; goodId: number }>('goodFavourites', () =>
  [13, 1, 28, 32].map((goodId, i) => ({ id: i + 1, userId: people.chenXiaolan.id, goodId })),
)
forgetRowsWithAccount(cart, favourites)

export type OrderState = 'unpaid' | 'paid' | 'sent' | 'received' | 'cancelled'

/** A line of an order, as it was then. Amounts are in cents; coupon and red packets are this line's share. */
export interface OrderedItem {
  id: number
  skuId: number
  goodId: number
  img: string
  productName: string
  skuName: string
  num: number
  price: number
  coupon: number
  hongbao: number
  isReviewed?: boolean
  /** The line of the cart that it comes from. */
  cartId?: number
}

export interface ShopOrder extends Row {
  userId: number
  /** The number that its checkout was given: a purchase has one order, however often it is sent. */
  purchaseId?: string
  outTradeNo: string
  state: OrderState
  createTime: string
  sentTime?: string
  receivedTime?: string
  payType: PayType
  couponId: number
  address: MallAddress
  items: OrderedItem[]
}

/** A line that is to be ordered: how many of which variant. */
export interface Wanted {
  sku: Sku
  num: number
  cartId?: number
}

export const worthOf = (wanted: Wanted[]) => sumOf(wanted, ({ sku, num }) => sku.price * num)
/** The most that red packets may take off all of it. */
export const hongbaoFor = (wanted: Wanted[]) => sumOf(wanted, ({ sku, num }) => sku.hongbao * num)

/** The lines of a new order, each with its share of what coupon and red packets take off. */
export function itemsOf(wanted: Wanted[], coupon: number, hongbao: number): Omit<OrderedItem, 'id'>[] {
  const share = (amount: number, worth: (sku: Sku) => number) =>
    split(
      amount,
      wanted.map(({ sku, num }) => worth(sku) * num),
    )
  const ofCoupon = share(coupon, ({ price }) => price)
  const ofHongbao = share(hongbao, sku => sku.hongbao)
  return wanted.map(({ sku: { id: skuId, good, name: skuName, price }, num, cartId }, i) => ({
    skuId,
    goodId: good.id,
    img: good.img,
    productName: good.name,
    skuName,
    num,
    price,
    cartId,
    coupon: ofCoupon[i]!,
    hongbao: ofHongbao[i]!,
  }))
}

/** No two orders share an item id, since reviews name nothing else. */
export const itemId = (orderId: number, i: number) => orderId * 100 + i + 1

/** Everybody lives in a house of their own; the sample user's is that of her address book. */
const homeOf = ({ id, name, phone }: (typeof people)[keyof typeof people]): MallAddress => ({
  contact: name,
  phone,
  province: '福建省',
  city: '漳州市',
  distinct: '芗城区',
  address: `新华东路 ${16 + id} 号 3 栋 502`,
})

type Sample = [
  who: keyof typeof people,
  days: number,
  state: OrderState,
  /** Variants and how many. */
  wanted: [skuId: number, num: number][],
  /** Yuan off by coupon and red packets. */
  off?: [coupon: number, hongbao: number],
]

const samples: Sample[] = [
  ['linXiuying', 21, 'received', [[101, 1]]],
  [
    'chenJianguo',
    15,
    'received',
    [
      [103, 1],
      [3301, 1],
    ],
  ],
  ['huangMeiling', 12, 'received', [[102, 2]]],
  [
    'linGuohua',
    8,
    'received',
    [
      [101, 3],
      [2001, 2],
    ],
  ],
  [
    'wuLihua',
    6,
    'received',
    [
      [2001, 1],
      [2201, 1],
    ],
  ],
  ['chenXiaolan', 64, 'received', [[1001, 2]]],
  ['chenXiaolan', 58, 'received', [[3801, 3]]],
  [
    'chenXiaolan',
    51,
    'received',
    [
      [2601, 1],
      [2501, 1],
    ],
    [15, 10],
  ],
  ['chenXiaolan', 44, 'cancelled', [[1201, 1]]],
  ['chenXiaolan', 33, 'received', [[3202, 1]]],
  [
    'chenXiaolan',
    20,
    'received',
    [
      [101, 1],
      [3301, 1],
    ],
    [15, 0],
  ],
  [
    'chenXiaolan',
    3,
    'sent',
    [
      [4001, 1],
      [3002, 1],
    ],
    [0, 3],
  ],
  ['chenXiaolan', 1, 'paid', [[2802, 1]]],
  [
    'chenXiaolan',
    0,
    'unpaid',
    [
      [901, 1],
      [801, 1],
    ],
  ],
]

export const shopOrders = table<ShopOrder>('shopOrders', () =>
  samples.map(([who, days, state, wanted, [coupon, hongbao] = [0, 0]], i) => {
    const id = i + 1
    const items = itemsOf(
      wanted.map(([skuId, num]) => ({ sku: skuNamed(skuId), num })),
      cents(coupon),
      cents(hongbao),
    )
    const isSent = state === 'sent' || state === 'received'
    return {
      id,
      userId: people[who].id,
      state,
      payType: PayType.wechat,
      couponId: 0,
      address: homeOf(people[who]),
      outTradeNo: `S${id}`,
      createTime: days ? `${day(-days)} 10:${10 + i}:00` : stamp(new Date(Date.now() - 600_000)),
      ...(isSent && { sentTime: `${day(1 - days)} 15:20:00` }),
      ...(state === 'received' && { receivedTime: `${day(5 - days)} 18:05:00` }),
      // One order of the sample user still waits for its reviews.
      items: items.map((item, n) => ({
        ...item,
        id: itemId(id, n),
        isReviewed: state === 'received' && days !== 20,
      })),
    }
  }),
)

export const isPaid = ({ state }: ShopOrder) => state !== 'unpaid' && state !== 'cancelled'
