import { enableAutoUnmount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { callHook, onShow, pages } from '@/platform/pages'
import type { ApiReply, PageReply } from '@/types/common'
import { events } from '@/utils/events'
import { refuse } from '@/utils/reply'
import { RequestError } from '@/utils/request'
import { session } from '@/utils/session'
import { inTestPage } from '../../tests/page'
import { usePagedList } from './usePagedList'

enableAutoUnmount(afterEach)

type Reply = ApiReply<PageReply<string>>
const page = (list: string[], hasNext = false): Reply => ({ msg: 1, data: { list, hasNext } })

/** A server that answers when it is told to. */
function slowServer() {
  const calls: { index: number; answer: (reply: Reply) => void; fail: () => void }[] = []
  const load = (index: number) =>
    new Promise<Reply>((answer, reject) =>
      calls.push({ index, answer, fail: () => reject(new RequestError('no answer')) }),
    )
  return { calls, load }
}

const settled = () => new Promise(resolve => setTimeout(resolve))

test('loads one page at a time until there is no more', async () => {
  const { calls, load } = slowServer()
  const source = inTestPage(() => usePagedList(load))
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
  const source = inTestPage(() => usePagedList(load))
  void source.restart()
  void source.restart()
  void source.restart()
  calls[2]!.answer(page(['new']))
  await settled()
  calls[0]!.answer(page(['old'], true))
  calls[1]!.fail()
  await settled()
  expect(source).toMatchObject({ list: ['new'], state: 'end' })
})

test('no row is left out where another phone deletes some between two pages', async () => {
  let rows = ['a', 'b', 'c', 'd', 'e']
  let isSilent = false
  const load = async (index: number): Promise<Reply> => {
    if (isSilent && index === 1) throw new RequestError('no answer')
    const end = index * 2
    return {
      msg: 1,
      data: { list: rows.slice(end - 2, end), hasNext: end < rows.length, total: rows.length },
    }
  }
  const source = inTestPage(() => usePagedList(load))
  await source.restart()
  rows = ['b', 'c', 'd', 'e']
  await source.next()
  expect(source).toMatchObject({ list: rows, state: 'end', total: 4 })

  // The first page can't be read anew just then, and somebody has added a row before the next try.
  await source.restart()
  rows = ['c', 'd', 'e']
  isSilent = true
  await source.next()
  expect(source).toMatchObject({ list: ['b', 'c'], state: 'failed' })
  isSilent = false
  rows = ['c', 'd', 'e', 'f']
  await source.next()
  expect(source).toMatchObject({ list: rows, state: 'end' })
})

test('a page that fails is asked for again, and what was loaded stays', async () => {
  const { calls, load } = slowServer()
  const source = inTestPage(() => usePagedList(load))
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
  ['a page whose list is null', { list: null, hasNext: false }],
  ['a page without a list', { hasNext: false }],
  ['a bare list', []],
  ['no data', null],
])('%s is an empty list', async (_, data) => {
  const source = inTestPage(() => usePagedList(async () => ({ msg: 1, data }) as Reply))
  for (const read of [source.restart, source.refresh]) {
    await read()
    expect(source).toMatchObject({ list: [], state: 'empty', total: 0 })
  }
})

test('rows are made of what the server sends, also when they are read anew', async () => {
  const { state, load } = growingServer('a', 'b', 'c')
  const source = inTestPage(() => usePagedList(load, undefined, { toRow: name => ({ name }) }))
  await source.next()
  await source.next()
  expect(source.list).toEqual([{ name: 'a' }, { name: 'b' }, { name: 'c' }])
  state.rows = ['a', 'd']
  await source.refresh()
  expect(source.list).toEqual([{ name: 'a' }, { name: 'd' }])
})

test('a fault in a page stands in the console, a refusal in the list, and both can be tried again', async () => {
  const logged = vi.spyOn(console, 'error').mockReturnValue()
  let fault = (): string => refuse('没有权限')
  const source = inTestPage(() =>
    usePagedList(async () => page(['a']), undefined, { toRow: name => name + fault() }),
  )
  await source.next()
  expect(source).toMatchObject({ state: 'failed', error: '没有权限' })
  expect(logged).not.toHaveBeenCalled()

  const error = new TypeError('undefined is not a function')
  fault = () => {
    throw error
  }
  await source.next()
  expect(source).toMatchObject({ state: 'failed', error: '' })
  expect(logged).toHaveBeenCalledWith(error)

  fault = () => ''
  await source.next()
  expect(source).toMatchObject({ list: ['a'], state: 'end' })
})

test('a later page belongs to what was searched, not to what is being typed', async () => {
  const query = reactive({ name: '陈' })
  const asked: string[] = []
  const source = inTestPage(() =>
    usePagedList(async (index, { name }) => {
      asked.push(`${name}${index}`)
      return page([name], true)
    }, query),
  )
  await source.next()
  query.name = '陈晓'
  await source.next()
  await source.restart()
  expect(asked).toEqual(['陈1', '陈2', '陈晓1'])
})

test('a refresh changes all pages at once, and nothing while the server is silent', async () => {
  const { calls, load } = slowServer()
  const source = inTestPage(() => usePagedList(load))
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

/** Rows in the order in which the server has them now, two to a page. */
function growingServer(...rows: string[]) {
  const state = { rows, isSilent: false, calls: 0 }
  const load = async (index: number): Promise<Reply> => {
    state.calls++
    if (state.isSilent) throw new RequestError('no answer')
    return page(state.rows.slice(index * 2 - 2, index * 2), state.rows.length > index * 2)
  }
  return { state, load }
}

test('no row is left out after some were taken away, nor shown twice after others were added', async () => {
  const { state, load } = growingServer('a', 'b', 'c', 'd', 'e')
  const source = inTestPage(() => usePagedList(load))
  await source.next()
  state.rows = ['b', 'c', 'd', 'e']
  source.list = source.list.filter(row => row !== 'a')
  state.isSilent = true
  await source.next()
  expect(source).toMatchObject({ list: ['b'], state: 'failed' })
  state.isSilent = false
  await source.next()
  await source.next()
  expect(source).toMatchObject({ list: ['b', 'c', 'd', 'e'], state: 'end' })
  source.list = []
  expect(source.state).toBe('empty')

  // Somebody else publishes between two pages.
  await source.restart()
  state.rows = ['new', ...state.rows]
  await source.next()
  expect(source).toMatchObject({ list: ['b', 'c', 'd'], state: 'more' })
  await source.refresh()
  expect(source.list).toEqual(['new', 'b', 'c', 'd'])
})

test('a list is read anew when its first record was made elsewhere, something was paid, and on another day', async () => {
  const { state, load } = growingServer()
  const source = inTestPage(() => usePagedList(load))
  const own = pages.at(-1)!
  await source.next()
  expect(source.state).toBe('empty')
  state.rows = ['first']
  callHook(own, 'show')
  await settled()
  expect(source).toMatchObject({ list: ['first'], state: 'end' })

  // Nobody sees it while another page lies above.
  inTestPage(() => null)
  state.rows = ['bought', 'first']
  events.emit('payment-change')
  events.emit('payment-change')
  await settled()
  expect(source.list).toEqual(['first'])
  const { calls } = state
  pages.pop()
  callHook(own, 'show')
  await settled()
  expect(source.list).toEqual(['bought', 'first'])
  expect(state.calls).toBe(calls + 1)

  state.rows = ['today']
  events.emit('day-changed')
  await settled()
  expect(source.list).toEqual(['today'])
})

test('an empty list that its page reads anew at every return is read once, and stays empty without an answer', async () => {
  const { state, load } = growingServer()
  const source = inTestPage(() => {
    const list = usePagedList(load)
    onShow(list.refresh)
    return list
  })
  await source.next()
  state.isSilent = true
  callHook(pages.at(-1)!, 'show')
  await settled()
  expect(state.calls).toBe(2)
  expect(source.state).toBe('empty')
})

test('a payment that proves paid while the first page is on its way is seen in the list', async () => {
  const { calls, load } = slowServer()
  const source = inTestPage(() => usePagedList(load))
  void source.next()
  events.emit('payment-change')
  await settled()
  calls[0]!.answer(page(['unpaid']))
  calls[1]!.answer(page(['paid']))
  await settled()
  expect(source).toMatchObject({ list: ['paid'], state: 'end' })
})

test('what a user has read is not asked for again once she has signed out', async () => {
  session.hold({ id: 7, token: 't' })
  const { calls, load } = slowServer()
  const source = inTestPage(() => usePagedList(load))
  void source.restart()
  calls[0]!.answer(page(['hers']))
  await settled()
  session.hold({ id: 1, token: 'guest' })
  await source.refresh()
  expect(calls).toHaveLength(1)
  expect(source.state).toBe('end')
})
