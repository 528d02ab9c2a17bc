import { expect, test } from 'vitest'
import { placeName, wholeRegion } from './regions'

test.each([
  [350604, '福建省漳州市龙海区'],
  [110101, '北京市东城区'],
  [500236, '重庆市奉节县'],
  [429004, '湖北省仙桃市'],
])('%i is written as %s', (code, name) => expect(placeName(code)).toBe(name))

test('a city without districts stands once, where a form names it for one', () =>
  expect(wholeRegion({ province: '广东省', city: '东莞市', district: '东莞市' })).toBe('广东省东莞市'))
