import Big from 'big.js'
import type { FactoryAttribute, FactoryOption, PrintOrder, PrintSetting } from '@/types/book'
import type { Whole } from '@/types/common'

/** The printers by their ids: thread-bound books in the antique style, and hardcovers. */
export const THREAD = 11
export const HARDCOVER = 12

/** A book to be printed. A sheet carries two pages. */
export interface PrintCounts {
  /** Sheets of one set in black and white, and in colour. */
  tongCount_hb: number
  tongCount_color: number
  /** Volumes of one set, and sets. */
  juanCount: number
  taoCount: number
}

/** Everything that a price depends on. Amounts are in yuan. */
export interface PrintOffer {
  factoryId: number
  counts: PrintCounts
  /** The printer's own prices, read by their place in the list. */
  attributes: Whole<FactoryAttribute>[]
  /** Margin and price of typesetting, freight by kg, margin of production, surcharge: in this order. */
  settings: PrintSetting[]
  /** Margins in percent (`lineDec`) from a number of sets on. */
  profits: Pick<FactoryOption, 'minValue' | 'lineDec'>[]
}

export interface PrintFee {
  /** In yuan with two decimals: the order, and one set. */
  guideTotal: number
  guidePerTao: number
  /** In kg. */
  weight: number
  /** As they were priced: a book has at least two sheets, and an order at least one set. */
  counts: PrintCounts
}

/** Binary numbers would round 6.30 up to 6.31, so all sums are decimal. */
const big = (value: number) => new Big(value)
const up = (value: Big, decimals = 0) => value.round(decimals, Big.roundUp)
const cents = (value: Big) => value.round(2, Big.roundHalfUp)

export function normalized({ tongCount_hb, tongCount_color, juanCount, taoCount }: PrintCounts): PrintCounts {
  return {
    tongCount_hb: tongCount_hb || 2,
    tongCount_color: tongCount_color || 0,
    juanCount: juanCount || 1,
    taoCount: taoCount >= 1 ? taoCount : 1,
  }
}

/** Finds the tier of a value; without one, the place of the last tier. */
export function getIndex<T extends Pick<FactoryOption, 'minValue' | 'maxValue'>>(
  value: number,
  options: T[],
) {
  const index = options.findIndex(({ minValue, maxValue }) => minValue <= value && value <= maxValue)
  return index < 0 ? { index: options.length - 1, tier: undefined } : { index, tier: options[index] }
}

/** How many blocks of a size begin beyond the first one. */
const blocks = (sets: number, size: number) => Math.ceil((sets - size) / size)

export function getFreight({ factoryId, counts, settings }: PrintOffer) {
  const { tongCount_hb: b, tongCount_color: k, juanCount, taoCount } = counts
  const volumes = juanCount * taoCount
  const grams = big(4.79)
    .times(b + k)
    .plus(factoryId === THREAD ? 90 : 220)
    .times(volumes)
  const weight = up(grams).div(1000)
  return { weight, freight: up(weight.times(settings[2]!.minValue), 2) }
}

/** The part of a price that the margin for this many sets leaves; 0 when no tier applies. */
export function getPrintProfitPer2(sets: number, profits: PrintOffer['profits']): Big {
  const tier = profits.findLast(({ minValue }) => sets >= minValue)
  if (!tier) return big(0)
  const rest = big(100).minus(tier.lineDec).div(100)
  return rest.lt(0.01) ? big(0.01) : rest
}

/** No order costs more than a simple price by its sheets. */
export function getTotalAmount(total: Big, offer: PrintOffer): Big {
  const { factoryId, counts, profits } = offer
  const { tongCount_hb: b, tongCount_color: k, taoCount } = counts
  const [black, colour] = factoryId === THREAD ? [80, 90] : [12, 75]
  const factor = getPrintProfitPer2(taoCount, profits)
  if (factor.eq(0)) return total
  const base = (taoCount < 50 ? 1800 : 1500) + black! * b + colour! * k
  const most = up(big(base).div(factor)).times(taoCount).div(100).plus(getFreight(offer).freight)
  return most.lt(total) ? most : total
}

/** Adds margins, freight and the surcharge to what the printer asks. */
function priced(production: Big, offer: PrintOffer): PrintFee | null {
  const { settings, counts } = offer
  const { tongCount_hb, tongCount_color, taoCount } = counts
  const [typesettingMargin, typesettingPrice, , margin, surcharge] = settings.map(({ minValue }) => minValue)
  const typesetting = big(typesettingPrice!)
    .times(tongCount_hb + tongCount_color)
    .times(2)
  const { freight, weight } = getFreight(offer)
  const after = (percent: number) => big(100).minus(percent).div(100)
  const total = cents(
    production
      .div(after(margin!))
      .plus(typesetting.div(after(typesettingMargin!)))
      .plus(freight)
      .plus(surcharge!),
  )
  if (!total.gt(0)) return null
  const guideTotal = getTotalAmount(total, offer)
  return {
    guideTotal: cents(guideTotal).toNumber(),
    guidePerTao: cents(guideTotal.div(taoCount)).toNumber(),
    weight: weight.toNumber(),
    counts,
  }
}

/** Thread-bound books. */
function calculate1(offer: PrintOffer) {
  const { tongCount_hb: b, tongCount_color: k, juanCount: volumes, taoCount: sets } = offer.counts
  const [craft, print, paper, colour] = offer.attributes.map(({ options }) => options[0])
  const thickness = big(b + k).div(volumes)
  const thick = thickness.gt(100) ? thickness.minus(100).times(0.03) : big(0)
  const binding = thick.plus(craft!.minValue).times(sets * volumes)
  const printing = print
    ? big(b)
        .div(4)
        .times(print.minValue + (sets > print.lineInt ? 10 * blocks(sets, print.lineInt) : 0))
    : big(0)
  const papers = big(paper!.minValue)
    .times(b + 4 * volumes)
    .times(sets)
  const more = Math.max(sets - colour!.lineInt, 0)
  const colours = big(0.5).times(more).plus(colour!.minValue).times(k)
  return priced(binding.plus(printing).plus(papers).plus(colours), offer)
}

/** The price of a tier: once for the first one, by the piece for the others. Beyond all tiers the last one holds. */
function tiered(value: number, options: FactoryOption[], once: number, pieces: number) {
  const { index, tier } = getIndex(value, options)
  if (tier?.lineDec) return big(tier.lineDec).times(index === 0 ? once : pieces)
  return big(options.at(-1)!.lineDec || 0).times(pieces)
}

/** Hardcovers. */
function calculate2(offer: PrintOffer) {
  const { tongCount_hb: b, tongCount_color: k, juanCount, taoCount: sets } = offer.counts
  const volumes = juanCount * sets
  const [papers, plates, collating, covers, bindings, packing] = offer.attributes.map(
    ({ options }) => options,
  )
  const paper = papers![0]!
  const plate = ({ lineInt, minValue, maxValue }: FactoryOption, sheets: number) =>
    big(sheets)
      .div(4)
      .times(sets > lineInt ? big(maxValue).times(blocks(sets, lineInt)).plus(minValue) : minValue)
  const { minValue: collate, lineInt: leastCollating } = collating![0]!
  const collated = big(b + k)
    .div(8)
    .times(collate)
    .times(sets)
  const production = [
    tiered(volumes, bindings!, 1, volumes),
    big(b).div(8).times(paper.minValue).times(sets),
    big(k).div(8).times(paper.maxValue).times(sets),
    plate(plates![0]!, b),
    plate(plates![1]!, k),
    collated.lt(leastCollating) ? big(leastCollating) : collated,
    tiered(sets, covers!, juanCount, volumes),
    big(packing![0]!.minValue).times(volumes),
  ]
  return priced(
    production.reduce((sum, fee) => sum.plus(fee)),
    offer,
  )
}

/** How many options each attribute must have at least. */
const needed: Record<number, number[]> = { [THREAD]: [1, 0, 1, 1], [HARDCOVER]: [1, 2, 1, 1, 1, 1] }

/** Whether a price can be computed at all: a partial one would be wrong. */
export const isComplete = ({ factoryId, attributes, settings }: Omit<PrintOffer, 'counts' | 'profits'>) =>
  settings.length >= 5 &&
  settings[0]!.minValue < 100 &&
  settings[3]!.minValue < 100 &&
  !!needed[factoryId]?.every((count, i) => (attributes[i]?.options.length ?? -1) >= count) &&
  // The size of the blocks by which printing gets dearer.
  attributes[1]!.options.every(({ lineInt }) => lineInt > 0)

/** The price of an order as the page shows it and the server charges it; null when there is no valid one. */
export function printFee(offer: PrintOffer): PrintFee | null {
  if (!isComplete(offer)) return null
  const counts = normalized(offer.counts)
  if (!Object.values(counts).every(count => Number.isSafeInteger(count) && count >= 0)) return null
  return (offer.factoryId === THREAD ? calculate1 : calculate2)({ ...offer, counts })
}

/** Yuan as whole cents. */
export const toCents = (yuan: number) => Math.round(yuan * 100)

/** The most copies of one order. */
export const MOST_COPIES = 10_000

/** The binding by which the server knows an order of proof copies. */
export const PROOF = '校对稿'
const REMOTE = ['西藏自治区', '新疆维吾尔自治区', '青海省', '甘肃省', '宁夏回族自治区', '内蒙古自治区']

/** Postage of a proof copy in cents; only far provinces cost something. */
export const proofPostage = (province = '') => (REMOTE.includes(province) ? 1000 : 0)

/** How an order is sent. What proof copies cost includes their postage. */
export function deliveryOf({ binding, province }: Pick<PrintOrder, 'binding' | 'province'>) {
  const postage = binding === PROOF ? proofPostage(province) : 0
  return postage ? `快递，含邮费${postage / 100}元` : '快递免邮'
}

/** Proof copies in cents, without postage. */
export const proofPrice = (pages: number, copies: number) => Math.max(1500, 15 * pages * copies)
