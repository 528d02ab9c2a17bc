import { expect, test } from 'vitest'
import type { DressItem } from '@/types/user'
import { hindrance, ownedOf } from './dressing'

const item = (fields: Partial<DressItem>) => ({ id: 1, levelId: null, own: false, ...fields }) as DressItem

test('what is worn leads the owned items, which else keep their order', () => {
  const list = [
    item({ id: 1, own: true }),
    item({ id: 2 }),
    item({ id: 3, own: true, isDressUp: true }),
    item({ id: 4, own: true }),
  ]
  expect(ownedOf(list).map(({ id }) => id)).toEqual([3, 1, 4])
})

test.each([
  [{ levelId: 3, own: true }, 2, '等级不足'],
  [{ levelId: 3, own: false }, 3, ''],
  [{ levelId: 3, own: true }, 3, '已拥有'],
  [{ levelId: null, own: false }, 0, ''],
])('%o at level %i: "%s"', (fields, level, text) => {
  expect(hindrance(item(fields), level)).toBe(text)
})
