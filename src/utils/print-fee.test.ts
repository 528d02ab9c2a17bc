/*
 * Pins the order prices of both printers, and the price and postage of proof copies, to exact
 * figures. Small builders make a complete offer, and the tests vary its sets, sheets, settings or
 * margins. Attributes and settings are read by their place, so the order within the lists decides
 * what a number means. Where margins and freight are set to zero, the bare production cost shows
 * in the total.
 */
import { expect, test } from 'vitest'
import type { FactoryOption } from '@/types/book'
import {
  deliveryOf,
  getFreight,
  getIndex,
  printFee,
  PROOF,
  proofPostage,
  proofPrice,
  type PrintOffer,
} from './print-fee'

const option = (fields: Partial<FactoryOption>): FactoryOption => ({
  label: '',
  minValue: 0,
  maxValue: 0,
  lineInt: 0,
  lineDec: 0,
  url: '',
  ...fields,
})
const attributes = (...lists: Partial<FactoryOption>[][]): PrintOffer['attributes'] =>
  lists.map(list => ({ attributeType: '', options: list.map(option) }))
const settings = [30, 0, 6, 40, 50].map(minValue => ({ minValue }))
const profits = [
  { minValue: 1, lineDec: 40 },
  { minValue: 50, lineDec: 35 },
  { minValue: 200, lineDec: 30 },
]
/**
 * By place, the attributes are binding per volume, printing, paper per sheet and colour. Printing
 * and colour both get dearer beyond 100 sets.
 */
const thread = (craft: number, sets: number, sheets = 60, colour = 0): PrintOffer => ({
  factoryId: 11,
  counts: { tongCount_hb: sheets, tongCount_color: colour, juanCount: 1, taoCount: sets },
  attributes: attributes(
    [{ minValue: craft }],
    [{ lineInt: 100, minValue: 5 }],
    [{ minValue: 0.1 }],
    [{ lineInt: 100, minValue: 8 }],
  ),
  settings,
  profits,
})

test('a thread-bound book costs what its parts, margins and freight come to, up to a simple price by sheets', () => {
  // Production is 400 + 75 + 128 = 603. Divided by 0.6 for the 40 percent margin it gives 1005;
  // freight of 45.29 and the surcharge of 50 make 1100.29.
  expect(printFee(thread(20, 20))).toMatchObject({ guideTotal: 1100.29, guidePerTao: 55.01, weight: 7.548 })
  // Here the cap wins: 6300 / 0.65 is rounded up to 9693 cents a set, which for 100 sets plus
  // 226.44 freight is less than 11468.11.
  expect(printFee(thread(60, 100))).toMatchObject({ guideTotal: 9919.44, guidePerTao: 99.19 })
  // No tier for so few sets: nothing caps the price.
  expect(printFee({ ...thread(60, 100), profits: [{ minValue: 101, lineDec: 35 }] })?.guideTotal).toBe(
    11468.11,
  )
})

test('round amounts are not rounded up', () => {
  const dear = settings.map((setting, i) => (i === 2 ? { minValue: 10 } : setting))
  // The grams are exactly (4.79 × 108 + 90) × 50 = 30366. Rounding goes upwards, so the slightest
  // binary excess would add a gram or a cent.
  const { weight, freight } = getFreight({ ...thread(20, 50, 108), settings: dear })
  expect([weight.toNumber(), freight.toNumber()]).toEqual([30.366, 303.66])
})

test('the price steps at its blocks and thicknesses', () => {
  // Without profit tiers there is no cap, and the zero settings leave production plus a surcharge
  // of 1.
  const uncapped = (sets: number, sheets = 60, colour = 0) =>
    printFee({
      ...thread(20, sets, sheets, colour),
      settings: [0, 0, 0, 0, 1].map(minValue => ({ minValue })),
      profits: [],
    })!.guideTotal
  // Takes off the surcharge, the binding and the paper, which counts 4 sheets more than the book
  // has.
  const printing = (sets: number) =>
    Math.round((uncapped(sets) - 1 - sets * 20 - 0.1 * 64 * sets) * 100) / 100
  // A full block does not raise the price, the next set does: 15 × 5, then 15 × 15 from 101, then
  // 15 × 25 from 201.
  expect([100, 101, 200, 201].map(printing)).toEqual([75, 225, 225, 375])
  // Sheet 101 adds 0.03 for thickness, 0.1 for paper and 5 / 4 for printing.
  expect(uncapped(1, 101) - uncapped(1, 100)).toBeCloseTo(0.03 + 0.1 + 1.25)
  expect(uncapped(102, 60, 2) - uncapped(102, 60, 0)).toBe(2 * (8 + 0.5 * 2))
})

test('a hardcover pays once for the first tier, and by the piece for the others', () => {
  const hardcover = (sets: number, sheets = 80, colour = 0): PrintOffer => ({
    factoryId: 12,
    counts: { tongCount_hb: sheets, tongCount_color: colour, juanCount: 1, taoCount: sets },
    attributes: attributes(
      [{ minValue: 0.4, maxValue: 0.8 }],
      [
        { lineInt: 500, minValue: 10, maxValue: 4 },
        { lineInt: 500, minValue: 30, maxValue: 12 },
      ],
      [{ minValue: 0.05, lineInt: 50 }],
      [
        { minValue: 1, maxValue: 100, lineDec: 300 },
        { minValue: 101, maxValue: 500, lineDec: 2.5 },
      ],
      [
        { minValue: 1, maxValue: 50, lineDec: 600 },
        { minValue: 51, maxValue: 300, lineDec: 10 },
      ],
      [{ minValue: 0.5 }],
    ),
    settings: [0, 0, 0, 0, 0].map(minValue => ({ minValue })),
    profits: [],
  })
  const total = (sets: number) => printFee(hardcover(sets))!.guideTotal
  // binding + paper + plates + collating (at least 50) + cover + packing
  expect(total(10)).toBe(600 + 40 + 200 + 50 + 300 + 5)
  // 60 volumes are past the first binding tier and pay 10 each, while 60 sets still pay the first
  // cover tier once.
  expect(total(60)).toBe(10 * 60 + 240 + 200 + 50 + 300 + 30)
  // 600 lies beyond both tier lists, so their last prices hold by the piece. A plate costs 10 + 4,
  // for one block begun after 500.
  expect(total(600)).toBe(10 * 600 + 2400 + 20 * 14 + 300 + 2.5 * 600 + 300)
  // The undefined tier tells this fallback from a real match at index 0, which would be charged
  // only once.
  expect(getIndex(700, [option({ minValue: 1, maxValue: 9 })])).toEqual({ index: 0, tier: undefined })
})

test('there is no price without valid settings, and no book without sheets', () => {
  expect(printFee(thread(20, 0, 0))?.counts).toMatchObject({ tongCount_hb: 2, taoCount: 1 })
  expect(printFee({ ...thread(20, 20), settings: settings.slice(0, 4) })).toBeNull()
  // A list that is absent fails even where no options are needed, because its length counts as -1.
  expect(printFee({ ...thread(20, 20), attributes: attributes([{ minValue: 1 }]) })).toBeNull()
  // A margin of 100 percent would mean a division by zero.
  expect(
    printFee({ ...thread(20, 20), settings: [0, 0, 6, 100, 50].map(minValue => ({ minValue })) }),
  ).toBeNull()
  // A negative count is truthy, so the defaults let it through and the later range check refuses
  // it.
  expect(printFee(thread(20, 20, -50))).toBeNull()
  const noBlocks = thread(20, 20)
  noBlocks.attributes[1]!.options[0]!.lineInt = 0
  expect(printFee(noBlocks)).toBeNull()
})

test('proof copies cost by the page, and far provinces pay postage', () => {
  expect(
    [
      [80, 1],
      [100, 1],
      [101, 1],
      [300, 2],
    ].map(([pages, copies]) => proofPrice(pages!, copies!)),
  ).toEqual([1500, 1500, 1515, 9000])
  // The name must match in full: 青海 without 省 pays nothing.
  expect(['青海省', '青海', '福建省', undefined].map(proofPostage)).toEqual([1000, 0, 0, 0])
  expect(
    [
      [PROOF, '青海省'],
      [PROOF, '福建省'],
      ['硬壳精装', '青海省'],
    ].map(([binding, province]) => deliveryOf({ binding: binding!, province: province! })),
  ).toEqual(['快递，含邮费10元', '快递免邮', '快递免邮'])
})
