import { expect, test } from 'vitest'
import { reactive } from 'vue'
import type { ApiReply, PageReply } from '@/types/common'
import { usePagedList } from './usePagedList'

type Reply = ApiReply<PageReply<string>>
const page = (list: string[], hasNext = false): Reply => ({ msg: 1, data: { list, hasNext } })

/** A server that answers when it is told to. */
function slowServer() {
  const calls: { index: number; answer: (reply: Reply) => void; fail: () => void }[] = []
  const load = (index: number) =>
    new Promise<Reply>((answer, reject) =>
      calls.push({ index, answer, fail: () => reject(new Error('no answer')) }),
    )
  return { calls, load }
}

const settled = () => new Promise(resolve => setTimeout(resolve))

test('loads one page at a time until there is no more', async () => {
  const { calls, load } = slowServer()
  const source = usePagedList(load)
  void source.restart()
  void source.next()
  expect(calls.map(call => call.index)).toEqual([1])
  calls[0]!.answer(page(['a', 'b'], true))
  await settled()
  expect(source).toMatchObject({ list: ['a', 'b'], state: 'more' })
  void source.next()
  void source.next()
  calls[1]!.answer(page(['c']))
  await settled()
  expect(calls.map(call => call.index)).toEqual([1, 2])
  expect(source).toMatchObject({ list: ['a', 'b', 'c'], state: 'end' })
})

test('a restart is not held up by a running call, whose late answer is dropped', async () => {
  const { calls, load } = slowServer()
  const source = usePagedList(load)
  void source.restart()
  void source.restart()
  calls[1]!.answer(page(['new']))
  await settled()
  calls[0]!.answer(page(['old'], true))
  await settled()
  expect(source).toMatchObject({ list: ['new'], state: 'end' })
})

test('a page that fails is asked for again, and what was loaded stays', async () => {
  const { calls, load } = slowServer()
  const source = usePagedList(load)
  void source.restart()
  calls[0]!.answer(page(['a'], true))
  await settled()
  void source.next()
  calls[1]!.fail()
  await settled()
  expect(source).toMatchObject({ list: ['a'], state: 'failed', error: '' })
  void source.next()
  calls[2]!.answer({ msg: 0, msbox: '稍后再试' })
  await settled()
  expect(source).toMatchObject({ state: 'failed', error: '稍后再试' })
  void source.next()
  calls[3]!.answer(page(['b']))
  await settled()
  expect(calls.map(call => call.index)).toEqual([1, 2, 2, 2])
  expect(source).toMatchObject({ list: ['a', 'b'], state: 'end' })
})

test.each([
  ['a page without items', { list: [], hasNext: false }],
  ['a bare list', []],
  ['no data', null],
])('%s is an empty list', async (_, data) => {
  const source = usePagedList(async () => ({ msg: 1, data }) as Reply)
  await source.restart()
  expect(source).toMatchObject({ list: [], state: 'empty', total: 0 })
})

test('a later page belongs to what was searched, not to what is being typed', async () => {
  const query = reactive({ name: '陈' })
  const asked: string[] = []
  const source = usePagedList(async (index, { name }) => {
    asked.push(`${name}${index}`)
    return page([name], true)
  }, query)
  await source.next()
  query.name = '陈晓'
  await source.next()
  await source.restart()
  expect(asked).toEqual(['陈1', '陈2', '陈晓1'])
})

test('a refresh changes all pages at once, and nothing while the server is silent', async () => {
  const { calls, load } = slowServer()
  const source = usePagedList(load)
  void source.restart()
  calls[0]!.answer(page(['a'], true))
  await settled()
  void source.next()
  calls[1]!.answer(page(['b'], true))
  await settled()

  void source.refresh()
  expect(calls.slice(2).map(call => call.index)).toEqual([1, 2])
  calls[2]!.answer(page(['A'], true))
  await settled()
  expect(source.list).toEqual(['a', 'b'])
  calls[3]!.answer(page([]))
  await settled()
  expect(source).toMatchObject({ list: ['A'], state: 'end' })

  void source.refresh()
  calls[4]!.fail()
  await settled()
  expect(source).toMatchObject({ list: ['A'], state: 'end' })
})
