import { expect, test } from 'vitest'
import { wholeRegion } from './region'

test('a city without districts stands once, where a form names it for one', () =>
  expect(wholeRegion({ province: '广东省', city: '东莞市', district: '东莞市' })).toBe('广东省东莞市'))
