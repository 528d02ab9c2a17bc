import { beforeEach, expect, test } from 'vitest'
import type { LineageTextQuery } from '@/types/member'
import { session } from '@/utils/session'
import { useTextWindow } from './text-window'
import { answerCalls } from '../../../tests/answers'

const sent: Partial<LineageTextQuery>[] = []
/** Answers the calls, in the order in which they were made, when the test says so. */
const answers: ((data: object) => void)[] = []

beforeEach(() => {
  sent.length = answers.length = 0
  session.hold({ id: 2, token: 't' })
  answerCalls(({ body }) => {
    sent.push(body as LineageTextQuery)
    return new Promise(resolve => answers.push(resolve))
  })
})

const part = (startIndex: number) => ({
  msg: 1,
  data: { list: [{ id: 5 }], startIndex, endIndex: startIndex, total: 50, lastTime: '' },
})
const called = (times: number) => expect.poll(() => answers.length).toBe(times)

test('the last call counts, and a refused first one can be tried again', async () => {
  const text = useTextWindow({ projectId: 7, clanId: 1 })
  const first = text.toMember(5)
  await called(1)
  answers[0]!({ msg: 0, msbox: '行传正在生成' })
  expect(await first).toBe(false)
  expect(text.fault.value).toBe('行传正在生成')

  const calls = [text.getMemberList(), text.toIndex(20)]
  await called(3)
  answers[2]!(part(20))
  answers[1]!(part(8))
  expect(await Promise.all(calls)).toEqual([false, true])
  expect([text.fault.value, text.part.value?.startIndex]).toEqual(['', 20])
})

test('a deleted member is not asked for again', async () => {
  const text = useTextWindow({ projectId: 7, clanId: 1 })
  const loaded = text.toMember(5)
  await called(1)
  answers[0]!(part(12))
  await loaded
  void text.withoutMember(6)
  void text.withoutMember(5)
  await called(3)
  expect(sent.map(({ memberId, index }) => memberId ?? `at ${index}`)).toEqual([5, 5, 'at 12'])
})

test('a refused change leaves the window and what it is asked for again with', async () => {
  const text = useTextWindow({ projectId: 7, clanId: 1 })
  const loaded = text.toIndex(12)
  await called(1)
  answers[0]!(part(12))
  await loaded

  Object.assign(text.query, { type: 1, refresh: true })
  const changed = text.toMember(5)
  await called(2)
  answers[1]!({ msg: 0, msbox: '行传正在生成' })
  expect(await changed).toBe(false)
  expect([text.query, text.part.value?.startIndex]).toEqual([
    { type: 0, index: 12, memberId: null, refresh: true },
    12,
  ])
})
