/*
 * Checks the rules for reading a long text in windows: where the neighbouring pages start, what a
 * pull at the edge shows and does, and who may edit an entry. The functions under test get plain
 * values, so nothing is mounted.
 */
import { expect, test } from 'vitest'
import type { LineageTextEntry, LineageTextWindow } from '@/types/member'
import { canEditEntry, pullOf, turnTo } from './lineage-text'

/**
 * The list has empty slots, as these cases need no more than its length. Both indexes are
 * inclusive, so 25 to 34 is a window of ten entries.
 */
const part = (startIndex: number, endIndex: number, total: number, length = 1) =>
  ({ list: Array<LineageTextEntry>(length), startIndex, endIndex, total }) as LineageTextWindow

// From 25 the previous page starts at 25 - 10 = 15 and the next at 34 + 1 = 35. From 5 the
// previous start would be -5 and is held at 0.
test.each([
  ['in the middle', part(25, 34, 60), 15, 35],
  ['near the start', part(5, 14, 60), 0, 15],
  ['the whole text', part(0, 9, 10), null, null],
  ['an empty text', part(0, -1, 0, 0), null, null],
])('the pages beside a window: %s', (_, window, prev, next) => {
  expect([turnTo(window, 'prev'), turnTo(window, 'next')]).toEqual([prev, next])
})

const top = { prev: true, next: false }
const bottom = { prev: false, next: true }
const middle = { prev: false, next: false }
const both = { prev: true, next: true }
// The height is half the distance, up to 80: 150 gives 75 and is not armed, 160 gives 80 and is.
// Without a page on that side even 300 stays unarmed.
test.each([
  ['a short pull', 150, top, both, 75, '下拉返回上一页~', false],
  ['a long pull', 160, top, both, 80, '松开返回上一页~', true],
  ['a long pull upwards', -300, bottom, both, 80, '松开加载下一页~', true],
  ['the first page', 300, top, bottom, 80, '已经是第一页了~', false],
  ['the last page', -300, bottom, top, 80, '已经是最后一页了~', false],
])('%s', (_, distance, edges, pages, pullHeight, pullText, armed) => {
  expect(pullOf(distance, edges, pages)).toMatchObject({ pullHeight, pullText, armed })
})

test.each([
  ['scrolling in the middle', 300, middle],
  ['scrolling away from the top', -300, top],
  ['a tap', 3, top],
])('%s turns no page', (_, distance, edges) => expect(pullOf(distance, edges, both)).toBeNull())

test('who edits a paragraph', () => {
  const stranger = { myTeam: false, blood: false }
  const relative = { myTeam: false, blood: true }
  const rights = (editType: number, bloodType: number, projectEditMember = false) => ({
    permission: { projectEditMember },
    editType,
    bloodType,
  })
  expect(canEditEntry(stranger, rights(0, 1, true))).toBe(true)
  expect(canEditEntry(stranger, rights(2, 1, true))).toBe(false)
  expect(canEditEntry(stranger, rights(1, 1))).toBe(true)
  expect(canEditEntry({ myTeam: true, blood: false }, rights(0, 1))).toBe(true)
  expect([canEditEntry(relative, rights(0, 0)), canEditEntry(relative, rights(0, 1))]).toEqual([true, false])
})
