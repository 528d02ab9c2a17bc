import { expect, test } from 'vitest'
import { isAfterPause, lastId, lineOf, merge, type Line } from './conversation'

const stored = (id: number, body: string, isMine = true, createTime = '2024-05-03 08:00:00') =>
  lineOf({ id, body, isMine, createTime, avatar: '', nickname: '', friendlyTime: '' })
const written = (body: string, after: number, failed = false): Line => ({
  key: body + after,
  body,
  after,
  failed,
  isMine: true,
  avatar: '',
  friendlyTime: '',
  timestamp: 0,
})
const bodies = (lines: Line[]) => lines.map(({ id, body }) => `${id ?? '-'}${body}`)

test('each message of the history stands for one line that was written here', () => {
  const shown = [stored(1, '在吗', false), written('好', 1), written('好', 1, true), stored(4, '谢谢', false)]
  // Only one of the two arrived; the answer is newer than the history.
  expect(bodies(merge(shown, [stored(1, '在吗', false), stored(3, '好')]))).toEqual([
    '1在吗',
    '3好',
    '-好',
    '4谢谢',
  ])
  const history = [stored(1, '在吗', false), stored(3, '好'), stored(4, '谢谢', false), stored(5, '好 ')]
  expect(merge(shown, history)).toEqual(history)
  // Earlier messages, and those of the other user, do not prove that a line has arrived.
  expect(bodies(merge([written('好', 3)], [stored(3, '好'), stored(6, '好', false)]))).toHaveLength(3)
  expect(lastId([written('好', 9), stored(3, '好')])).toBe(3)
})

test('the time stands above a line after ten minutes of silence', () => {
  const lines = ['08:00:00', '08:09:59', '08:19:59'].map((time, i) =>
    stored(i, '', false, `2024-05-03 ${time}`),
  )
  expect(lines.map((_, i) => isAfterPause(lines, i))).toEqual([true, false, true])
})
