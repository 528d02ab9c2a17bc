import { beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import { data, signInSample, useLocalServer } from '../../tests/local'
import { logOperation } from '../family/log'
import { people } from '../sample/people'
import { accounts } from './accounts'
import { refuse, type Call } from './operations'
import { keepAnswers } from './repeats'

const MINUTE = 60_000

const server = useLocalServer()
beforeEach(() => {
  signInSample(server)
  vi.useFakeTimers({ toFake: ['Date', 'performance'] })
  return () => vi.useRealTimers()
})

/** The server answers, but nobody hears it. */
async function lose(send: () => Promise<unknown>) {
  const { fetch } = globalThis
  globalThis.fetch = async (...call) => {
    await fetch(...call)
    throw new TypeError('connection lost')
  }
  await expect(send()).rejects.toThrow('no answer')
  globalThis.fetch = fetch
}

test('what was done and not answered is answered at the next try, and not done again', async () => {
  const known = await data(api.address.list())
  const { id: _, ...fields } = known[0]!
  const save = () => api.address.save({ ...fields, id: 0, detail: '豆巷村 8 号' })
  const added = async () => (await data(api.address.list())).slice(known.length)

  await lose(save)
  const id = await data(save())
  expect(await added()).toMatchObject([{ id }])
  // Whoever wants two of them gets two, also when the second needs several tries.
  vi.advanceTimersByTime(1000)
  const arrives = server.handle
  server.handle = () => Promise.reject(new TypeError('offline'))
  await expect(save()).rejects.toThrow()
  server.handle = arrives
  await data(save())
  expect(await added()).toHaveLength(2)

  await lose(() => api.address.del(id))
  await data(api.address.del(id))
  expect(await added()).toHaveLength(1)
  expect(await api.address.del(id)).toMatchObject({ msg: 0 })
})

test('a read sent again answers what is there by then, also one that is posted', async () => {
  const latest = () => api.log.ofFamily({ projectId: 1 }, { pageIndex: 1, pageSize: 1 })
  await lose(latest)
  logOperation(
    { db: server.db, user: server.db(accounts).get(people.chenXiaolan.id)! },
    1,
    '新增族员',
    '陈安',
  )
  expect((await data(latest())).list).toMatchObject([{ content: '陈安' }])
})

test('answers are kept for their caller and family, for three minutes, and refusals not at all', async () => {
  const carryOut = keepAnswers()
  let done = 0
  const call = {
    token: 'a',
    projectId: 1,
    clanId: 2,
    input: { name: '安' },
    body: undefined,
  } as unknown as Call
  const repeat = (change: Partial<Call> = {}, lost = 3 * MINUTE) =>
    carryOut(() => ({ msg: 1, data: ++done }), { ...call, ...change }, '/child', lost)

  expect(await repeat()).toMatchObject({ data: 1 })
  expect(await repeat()).toMatchObject({ data: 1 })
  const others: Partial<Call>[] = [
    { token: 'b' },
    { projectId: 3 },
    { clanId: 3 },
    { input: { name: '宁' } },
    { body: [1] },
  ]
  for (const [i, other] of others.entries()) expect(await repeat(other)).toMatchObject({ data: i + 2 })
  // A bad line may take many tries.
  for (const _ of [1, 2]) {
    vi.advanceTimersByTime(2 * MINUTE)
    expect(await repeat()).toMatchObject({ data: 1 })
  }
  vi.advanceTimersByTime(3 * MINUTE)
  expect(await repeat()).toMatchObject({ data: 7 })

  for (const no of [() => refuse('不行'), () => ({ msg: 0, msbox: '不行' })]) {
    const fail = () => carryOut(no, call, '/refused', 3 * MINUTE)
    await Promise.resolve(fail()).catch(() => {})
    expect(await carryOut(() => 'done', call, '/refused', 3 * MINUTE)).toBe('done')
    vi.advanceTimersByTime(3 * MINUTE)
  }
})

test('a repeat waits for a deed that is still under way', async () => {
  const carryOut = keepAnswers()
  let finish = (_: string) => {}
  const slow = vi.fn(() => new Promise<string>(resolve => (finish = resolve)))
  const call = { token: 'a', input: {} } as Call
  const answers = [0, 3 * MINUTE].map(lost => carryOut(slow, call, '/book', lost))
  finish('made')
  expect(await Promise.all(answers)).toEqual(['made', 'made'])
  expect(slow).toHaveBeenCalledTimes(1)
})
