/*
 * Sets several flags on one member to show which mark wins, and tells real portraits from the
 * server's default pictures by their path.
 */
import { expect, test } from 'vitest'
import type { WindowMember } from '@/types/member'
import { cornerBadge, isPhoto, rankingBadge } from './badges'
import { member } from './fixtures'

// Fields that a row leaves out come from the fixture, so the ranking stays '长子' unless the
// relation makes the member an heir. In the second row '抚' wins over `chuTiao`, because the
// relation is looked at first.
test.each<[Partial<WindowMember>, string, string]>([
  [{ chengTiao: true, chuSi: true }, '兼祧', '长子'],
  [{ chuTiao: true, relation: '抚' }, '抚', '长子'],
  [{ chuSi: true, relation: '嗣' }, '出嗣', '嗣子'],
  [{ sex: '女', relation: '嗣' }, '', '嗣女'],
  [{}, '', '长子'],
])('a card of %o is marked %s and %s', (fields, corner, ranking) => {
  const card = member(1, fields)
  expect([cornerBadge(card), rankingBadge(card)]).toEqual([corner, ranking])
})

test('the stand-in for a portrait counts as none', () => {
  const photos = [
    '',
    'https://img/default/photo-clan.png',
    '/images/default/photo-round.png',
    '/upload/1.png',
  ]
  expect(photos.filter(isPhoto)).toEqual(['/upload/1.png'])
})
