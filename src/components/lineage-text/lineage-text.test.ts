import { expect, test } from 'vitest'
import type { LineageTextEntry, LineageTextWindow } from '@/types/member'
import { canEdit, turnTo } from './lineage-text'

const part = (startIndex: number, endIndex: number, total: number, length = 1) =>
  ({ list: Array<LineageTextEntry>(length), startIndex, endIndex, total }) as LineageTextWindow

test.each([
  ['in the middle', part(25, 34, 60), 15, 35],
  ['near the start', part(5, 14, 60), 0, 15],
  ['the whole text', part(0, 9, 10), null, null],
  ['an empty text', part(0, -1, 0, 0), null, null],
])('the pages beside a window: %s', (_, window, prev, next) => {
  expect([turnTo(window, 'prev'), turnTo(window, 'next')]).toEqual([prev, next])
})

test('who edits somebody of a paragraph', () => {
  const stranger = { myTeam: false, blood: false }
  const relative = { myTeam: false, blood: true }
  const [member, wife] = [{ id: 5 }, { id: 6 }]
  const rights = (editType: number, bloodType: number, projectEditMember = false) => ({
    permission: { projectEditMember },
    editType,
    bloodType,
  })
  expect(canEdit(stranger, member, rights(0, 1, true))).toBe(true)
  expect(canEdit(stranger, member, rights(2, 1, true))).toBe(false)
  expect(canEdit(stranger, member, rights(1, 1))).toBe(true)
  expect(canEdit({ myTeam: true, blood: false }, member, rights(0, 1))).toBe(true)
  expect([0, 1].map(bloodType => canEdit(relative, member, rights(0, bloodType)))).toEqual([true, false])
  const own = { ...rights(0, 1), ownId: wife.id }
  expect([member, wife].map(person => canEdit(stranger, person, own))).toEqual([false, true])
})
