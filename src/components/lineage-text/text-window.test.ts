import { beforeEach, expect, test } from 'vitest'
import type { ApiReply } from '@/types/common'
import type { LineageTextQuery, LineageTextWindow } from '@/types/member'
import { useTextWindow } from './text-window'

type Reply = ApiReply<LineageTextWindow>

const sent: LineageTextQuery[] = []
/** Answers the calls, in the order in which they were made, when the test says so. */
const answers: ((reply: Reply) => void)[] = []

const ask = (query: LineageTextQuery) => {
  sent.push(query)
  return new Promise<Reply>(resolve => answers.push(resolve))
}
beforeEach(() => void (sent.length = answers.length = 0))

const part = (startIndex: number): Reply => ({
  msg: 1,
  data: { list: [], startIndex, endIndex: startIndex, total: 50, lastTime: '' },
})

test('the last call counts, and a refused first one can be tried again', async () => {
  const text = useTextWindow(ask)
  const first = text.toMember(5)
  answers[0]!({ msg: 0, msbox: '行传正在生成' })
  expect(await first).toBe(false)
  expect(text.fault.value).toBe('行传正在生成')

  const calls = [text.getMemberList(), text.toIndex(20)]
  answers[2]!(part(20))
  answers[1]!(part(8))
  expect(await Promise.all(calls)).toEqual([false, true])
  expect([text.fault.value, text.part.value?.startIndex]).toEqual(['', 20])
})

test('a deleted member is not asked for again', async () => {
  const text = useTextWindow(ask)
  const loaded = text.toMember(5)
  answers[0]!(part(12))
  await loaded
  void text.withoutMember(6)
  void text.withoutMember(5)
  expect(sent.map(({ memberId, index }) => memberId ?? `at ${index}`)).toEqual([5, 5, 'at 12'])
})

test('a refused change leaves the window and what it is asked for again with', async () => {
  const text = useTextWindow(ask)
  const loaded = text.toIndex(12)
  answers[0]!(part(12))
  await loaded

  Object.assign(text.query, { type: 1, refresh: true })
  const changed = text.toMember(5)
  answers[1]!({ msg: 0, msbox: '行传正在生成' })
  expect(await changed).toBe(false)
  expect([text.query, text.part.value?.startIndex]).toEqual([
    { type: 0, index: 12, memberId: null, refresh: true },
    12,
  ])
})
