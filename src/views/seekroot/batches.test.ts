/*
 * Checks that batches land at their own positions, whichever comes first.
 */
import { expect, test } from 'vitest'
import { addBatch, batchOf } from './batches'

const batch = (number: number, size: number, total: number) => ({
  total,
  pageSize: size,
  list: Array.from(
    { length: Math.min(size, total - (number - 1) * size) },
    (_, i) => `p${(number - 1) * size + i}`,
  ),
})

test.each([5, 10])('pages lie in their places, in whatever order batches of %i come', size => {
  let scans = addBatch({ list: [], size: 5 }, 1, batch(1, size, 12))
  expect(scans.list).toHaveLength(12)
  // Position 11 is in batch 3 for size 5 and batch 2 for size 10; either holds two entries, hence
  // 5 + 2 or 10 + 2 filled.
  const last = batchOf(11, scans.size)
  scans = addBatch(scans, last, batch(last, size, 12))
  expect([scans.list[0], scans.list[11]]).toEqual(['p0', 'p11'])
  expect(scans.list.filter(Boolean)).toHaveLength(size === 5 ? 7 : 12)
})
