import { expect, test } from 'vitest'
import { placeName } from './regions'

test.each([
  [350604, '福建省漳州市龙海区'],
  [110101, '北京市东城区'],
  [500236, '重庆市奉节县'],
  [429004, '湖北省仙桃市'],
])('%i is written as %s', (code, name) => expect(placeName(code)).toBe(name))
