import { MOST_PIECES } from '@/utils/shop'
import { refuse } from '../../base/operations'
import { goods, type Good } from '../../sample/goods'
import { cents } from './amounts'

/** A variant of a good. Amounts are in cents. */
export interface Sku {
  id: number
  good: Good
  name: string
  price: number
  /** The most that red packets may take off each piece: a whole number of yuan. */
  hongbao: number
}

const PART_FOR_HONGBAO = 20

export const skusOf = (good: Good): Sku[] =>
  Object.entries(good.variants).map(([name, yuan], i) => ({
    id: good.id * 100 + i + 1,
    good,
    name,
    price: cents(yuan),
    hongbao: cents(Math.floor(yuan / PART_FOR_HONGBAO)),
  }))

const skus = new Map(goods.flatMap(skusOf).map(sku => [sku.id, sku]))

export const skuNamed = (id: unknown) => skus.get(Number(id)) ?? refuse('商品不存在或已下架')
export const goodNamed = (id: number) => goods.find(good => good.id === id) ?? refuse('商品不存在或已下架')

/** A number of pieces as somebody typed it. */
export function quantity(typed: unknown) {
  const num = Number(typed)
  return Number.isInteger(num) && num >= 1 && num <= MOST_PIECES
    ? num
    : refuse(`购买数量请输入1至${MOST_PIECES}的整数`)
}
