/*
 * Compares the whole result of readScene for scenes of several forms, so an id that is absent or
 * malformed has to come back as 0.
 */
import { expect, test } from 'vitest'
import { readScene } from './scene'

test.each([
  ['12', [12, 0, 0]],
  ['12,34', [12, 34, 0]],
  ['12%2C34', [12, 34, 0]],
  ['12,34,56,78', [12, 34, 56]],
  ['12,', [12, 0, 0]],
  ['projectId=12', [12, 0, 0]],
  ['adminId=56&amp;clanId=34&amp;projectId=12', [12, 34, 56]],
  ['clanId=34&amp;x&amp;projectId=1&amp;projectId=12', [12, 34, 0]],
  // Somebody's referral, and ids that are none.
  ['s%3D18ec286d', [0, 0, 0]],
  ['projectId=12&clanId=3', [0, 0, 0]],
])('the scene %s names family, lineage and collector', (scene, [projectId, clanId, adminId]) => {
  expect(readScene(scene)).toEqual({ projectId, clanId, adminId })
})

// A lone % is no complete escape, so decodeURIComponent throws.
test('a damaged scene names nothing', () => expect(readScene('12%')).toBeNull())
