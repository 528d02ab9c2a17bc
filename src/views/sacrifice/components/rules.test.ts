/*
 * Checks the plain functions behind the sacrifice pages: whose media an address asks for, prices
 * and counts, where offerings stand, what a VR address carries and which payment requests are
 * accepted. Each is called directly with literal values, without mounting a component.
 */
import { expect, test } from 'vitest'
import { BuildConfig } from '@/config'
import type { OfferingItem, PlacedOffering } from '@/types/sacrifice'
import { standing } from './altar'
import { mediaPath, mediaTarget } from './media'
import { centsOf, countAfter } from './purchase'
import { vrAddress } from './vr-address'
import { paymentIn } from './vr-payment'

// The rows fix the precedence: hall before member, member before the rest, then work, tomb and
// memorial. An empty id counts as absent, so the last row names no owner.
test.each([
  [
    { hallId: '12', sacrificeId: '', tombId: '' },
    { type: 1, targetId: 12 },
  ],
  [
    { hallId: '12', memberId: '3' },
    { type: 1, targetId: 12 },
  ],
  [
    { memberId: '3', sacrificeId: '5' },
    { type: 3, targetId: 3 },
  ],
  [
    { sacrificeId: '5', workId: '9' },
    { type: 2, targetId: 9 },
  ],
  [
    { sacrificeId: '5', tombId: '6' },
    { type: 2, targetId: 6 },
  ],
  [{ sacrificeId: '' }, null],
])('the address %j asks for the media of %j', (query, target) => {
  expect(mediaTarget(query as Record<string, string>)).toEqual(target)
})

test('the way to all media names the place with all three keys', () => {
  expect(mediaPath('video', { hallId: 12 })).toBe('/sacrifice/video?hallId=12&sacrificeId=&tombId=')
})

const item = (price: number) => ({ id: 1, price }) as OfferingItem

test('offerings are counted and summed without errors of decimal sums', () => {
  // 0.07 * 100 is slightly more than 7 in floating point; rounding the single price before
  // multiplying gives 7 * 3 = 21.
  expect(centsOf({ item: item(0.07), count: 3 })).toBe(21)
  expect(centsOf({ item: item(19.99), count: 100 })).toBe(199900)
  expect([countAfter(undefined, 1, 1), countAfter(item(0), 1, 1), countAfter(item(5), 1, -1)]).toEqual([
    '请选择祭品',
    '免费祭品每天只能送一次',
    1,
  ])
  expect(countAfter(item(5), 2, 1)).toBe(3)
})

test('pairs stand at both sides, flowers face each other, and an unknown place holds nothing', () => {
  const placed = (id: number, line: number): PlacedOffering => ({ id, line, itemId: 1, photo: '' })
  const shown = standing([placed(1, 4), placed(2, 1), placed(3, 9)])
  expect(shown.map(({ offering, style }) => [offering.line, style.transform])).toEqual([
    [4, undefined],
    [4, 'scaleX(-1)'],
    [1, undefined],
  ])
})

const context = { token: 't', platform: 'App-ios', returnUrl: '/a?b=1&c=2', title: '陈氏 & 堂#1', hallId: 4 }

test('a scene of the product learns who comes; a page of others learns nothing', () => {
  // The query stands behind the "#", where `URL.searchParams` would not see it, so the values are
  // appended as text.
  const url = `${BuildConfig.siteUrl}/vr/#/scene?work=1`
  expect(vrAddress(url, context)).toBe(
    `${url}&token=t&platform=App-ios&returnUrl=%2Fa%3Fb%3D1%26c%3D2&vrtitle=%E9%99%88%E6%B0%8F%20%26%20%E5%A0%82%231&hid=4`,
  )
  expect(vrAddress('https://elsewhere.example/vr?work=1', context)).toBe(
    'https://elsewhere.example/vr?work=1',
  )
})

test('a payment is taken from what a page sent, once or twice encoded, and only when it is whole', () => {
  // The `%41` must survive: plain text is parsed before decoding is tried, since decoding it first
  // would turn the signature's `%41` into "A".
  const order = { provider: 'wxpay', orderInfo: '签名%41', outTradeNo: 'Q1' }
  const text = JSON.stringify(order)
  expect([paymentIn(text), paymentIn(encodeURIComponent(text))]).toEqual([order, order])
  // 'null' parses but fails on destructuring, '%' fails in `decodeURIComponent`, and the last one
  // lacks `outTradeNo`; all end as undefined instead of throwing.
  for (const wrong of [undefined, '', '{', 'null', '%', '{"provider":"wxpay","orderInfo":"x"}'])
    expect(paymentIn(wrong)).toBeUndefined()
})
