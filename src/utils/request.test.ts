import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { shallowReactive } from 'vue'
import { feedback } from '@/platform/feedback'
import { pages, type Page } from '@/platform/pages'
import type { RequestOptions } from '@/types/common'
import type { UserRecord } from '@/types/user'
import { answerCalls, type Sent } from '../../tests/answers'
import { events } from './events'
import { $prompt } from './prompt'
import { newForm } from './newForm'
import { caller, httpWrapper as http, tellFailure } from './request'
import { session } from './session'

const user = (id: number): UserRecord => ({ id, token: `token-${id}`, zqAppId: 7 })

let sent: Sent[] = []
let answer: () => unknown

const last = () => sent.at(-1)!
const header = (name: string) => last().headers.get(name) ?? undefined

beforeEach(() => {
  vi.useFakeTimers()
  sent = []
  answer = () => ({ msg: 1 })
  answerCalls(call => {
    sent.push(call)
    return answer()
  })
  session.hold(user(2))
})

afterEach(() => {
  session.hold(null)
  session.forget()
  feedback.toast = null
  vi.useRealTimers()
})

test('only null and missing values are dropped, and a list repeats its key', async () => {
  await http.get('/a?x=1', { a: 1, b: null, c: undefined, d: 0, e: '', f: false, g: ['甲', '乙 丙'] })
  expect([...last().url.searchParams].join(' ')).toBe('x,1 a,1 d,0 e, f,false g,甲 g,乙 丙')
  await http.post('/a', { outTradeNo: 'x', resultData: null, deep: { kept: null } })
  expect(last().body).toEqual({ outTradeNo: 'x', deep: { kept: null } })
  await http.post('/a', [{ id: null }])
  expect(last().body).toEqual([{ id: null }])
  expect(header('Content-Type')).toBe('application/json')
})

test('says who calls, and for which family', async () => {
  await http.get('/a', null, { projectId: 12, clanId: 0 })
  expect([header('Authorization'), header('appId'), header('projectId'), header('clanId')]).toEqual([
    'Bearer token-2',
    '7',
    '12',
    undefined,
  ])
  await http.get('/a', null, { appId: 9, token: 'other' })
  expect([header('Authorization'), header('appId')]).toEqual(['Bearer other', '9'])
  await http.get('/a', null, { auth: false, token: 'other' })
  expect(header('Authorization')).toBe('Bearer token-2')
})

test('finds the server whatever form the path has, and tells nobody else who the user is', async () => {
  const addresses: [string, string][] = [
    ['/upload', '/app/api/upload'],
    ['file2/upload', '/app/api/file2/upload'],
    ['../../admin/api/calculate/config/list', '/admin/api/calculate/config/list'],
  ]
  for (const [url, expected] of addresses) {
    await http.get(url)
    expect(last().url.pathname).toBe(expected)
    expect(header('Authorization')).toBeDefined()
  }
  await http.get('https://elsewhere.example/file.json')
  expect(last().url.href).toBe('https://elsewhere.example/file.json')
  expect([...last().headers]).toEqual([])
})

test('a call made while the app still signs in waits for the account', async () => {
  session.hold(null)
  const call = http.get('/a')
  await vi.advanceTimersByTimeAsync(300)
  expect(sent).toHaveLength(0)
  session.hold(user(1))
  await vi.advanceTimersByTimeAsync(300)
  await call
  expect(header('Authorization')).toBe('Bearer token-1')
})

test('shows that it is loading only after half a second, and only until the answer', async () => {
  let finish = () => {}
  answer = () => new Promise(resolve => (finish = () => resolve({ msg: 1 })))
  const rows: [() => Promise<unknown>, string | undefined][] = [
    [() => http.get('/a'), '加载中...'],
    [() => http.post('/a'), '提交中...'],
    [() => http.download('/a'), '请求中...'],
    [() => http.post('/a', null, { loading: false }), undefined],
  ]
  for (const [send, text] of rows) {
    const call = send()
    await vi.advanceTimersByTimeAsync(499)
    expect(feedback.loading).toBeNull()
    await vi.advanceTimersByTimeAsync(1)
    expect(feedback.loading?.title).toBe(text)
    finish()
    await call
    expect(feedback.loading).toBeNull()
  }
  answer = () => ({ msg: 1 })
  await http.get('/a')
  await expect(http.get('https://no address')).rejects.toThrow()
  await vi.advanceTimersByTimeAsync(600)
  expect(feedback.loading).toBeNull()
})

test('a closed sheet that was still loading leaves the page free, while something that is being saved does not', async () => {
  const page = shallowReactive({ spinners: 1 } as Page)
  pages.push(page)
  let finish = () => {}
  answer = () => new Promise(resolve => (finish = () => resolve({ msg: 1 })))
  for (const [send, text] of [
    [http.get, undefined],
    [http.post, '提交中...'],
  ] as const) {
    page.spinners = 1
    const call = send('/a')
    await vi.advanceTimersByTimeAsync(600)
    expect(feedback.loading).toBeNull()
    page.spinners = 0
    expect(feedback.loading?.title).toBe(text)
    finish()
    await call
  }
  pages.splice(0)
})

test('a refusal is an answer; what the server did not say is none', async () => {
  answer = () => ({ msg: 0, msbox: '不行' })
  await expect(http.get('/a')).resolves.toEqual({ msg: 0, msbox: '不行' })
  for (const text of ['确认修改吗？', '[长子]改为[次子]，确认吗？', '<陈安>改名，确认吗？']) {
    answer = () => new Response(text)
    await expect(http.post('/a', {}, { text: true })).resolves.toBe(text)
  }

  const page = (status: number, type: string) => () =>
    new Response('<!doctype html><p>请登录无线网络</p>', { status, headers: { 'Content-Type': type } })
  const broken: [string, () => unknown][] = [
    ['no connection', () => Promise.reject(new TypeError('cannot reach /user/phone/13800000001'))],
    ['a fault of the server', () => Response.json({ msg: 0 }, { status: 500 })],
    ['the page of a proxy', page(200, 'text/html; charset=utf-8')],
    ['a page that asks to sign in elsewhere', page(401, 'text/html')],
    ['a page that does not say that it is one', page(200, 'text/plain')],
    ['the words of a proxy', () => new Response('Service unavailable')],
    ['half an answer', () => new Response('{"msg":1,"da')],
  ]
  for (const [what, reply] of broken) {
    answer = reply
    const failure = await http.get('/user/phone/13800000001').catch(error => error)
    expect(failure, what).toBeInstanceOf(Error)
    // It will be logged.
    expect(JSON.stringify(failure) + failure.stack).not.toMatch(/token-2|13800000001/)
    // The code that catches it tells the user.
    expect(feedback.toast).toBeNull()
    tellFailure(failure)
    expect(feedback.toast?.title, what).toBe('网络异常，请稍后重试')
    feedback.toast = null
    tellFailure(await http.get('/a', null, { quiet: true }).catch(error => error))
    expect(feedback.toast).toBeNull()
  }
})

test('the key of a form stands in the address, for the own server only', async () => {
  const form = newForm({ name: '陈安', note: null })
  const { formKey } = form
  expect(formKey).not.toBe(newForm({}).formKey)
  for (const send of [() => http.post('/child?a=1', { ...form }), () => http.get('/child?a=1', form)]) {
    await send()
    expect(last().query).toMatchObject({ a: '1', formKey })
    expect(Object(last().body)).not.toHaveProperty('formKey')
  }
  await http.post('https://elsewhere.example/signed', form)
  expect(last()).toMatchObject({ query: {}, body: { name: '陈安' } })
})

test('gives up after its time limit', async () => {
  answer = () => new Promise(() => {})
  const { fetch } = globalThis
  globalThis.fetch = (input, init) =>
    Promise.race([
      fetch(input, init),
      new Promise<never>((_, reject) => init!.signal!.addEventListener('abort', () => reject(new Error()))),
    ])
  const call = http.get('/a').catch(error => error)
  await vi.advanceTimersByTimeAsync(59_000)
  expect(feedback.loading).not.toBeNull()
  await vi.advanceTimersByTimeAsync(1000)
  expect(await call).toBeInstanceOf(Error)
  expect(feedback.loading).toBeNull()
})

test('a user whose sign-in has ended is signed out, unless another account is held by then', async () => {
  const expired = vi.fn()
  const stop = events.on('session-expired', expired)
  answer = () => ({ msg: 401, msbox: '' })
  tellFailure(await http.get('/a').catch(error => error))
  expect(feedback.toast?.title).toBe('登录已失效，请重新登录')
  expect(expired).toHaveBeenCalledTimes(1)

  await expect(http.get('/a', null, { quiet: true })).rejects.toThrow('not signed in')
  answer = () => {
    session.hold(user(3))
    return { msg: 401, msbox: '' }
  }
  await expect(http.get('/a')).rejects.toThrow('not signed in')
  expect(expired).toHaveBeenCalledTimes(1)
  stop()
})

test('several calls that a lost sign-in ends all fail, and nobody is asked to sign in', async () => {
  const stop = events.on('session-expired', () => session.hold(null))
  answer = () => ({ msg: 401, msbox: '' })
  const ends = await Promise.allSettled([http.get('/a'), http.get('/b'), http.post('/c')])
  expect(ends.map(({ status }) => status)).toEqual(['rejected', 'rejected', 'rejected'])
  stop()
})

test('a guest is asked to sign in, and the call ends without waiting for the answer', async () => {
  const ask = vi.spyOn($prompt, 'modal').mockReturnValue(new Promise(() => {}))
  const end = async (custom?: RequestOptions) => {
    const call = http.post('/a', null, custom).catch(error => error)
    await vi.advanceTimersByTimeAsync(600)
    return call
  }
  answer = () => ({ msg: 401, msbox: '' })
  // The last is the moment between two accounts.
  for (const [held, mayCancel] of [
    [user(1), false],
    [null, true],
  ] as const) {
    session.hold(held)
    ask.mockClear()
    expect(await end()).toMatchObject({ status: 401, quiet: true })
    expect(ask.mock.calls).toMatchObject([[{ showCancel: mayCancel }]])
    expect(await end({ quiet: true })).toMatchObject({ status: 401 })
    expect(ask).toHaveBeenCalledTimes(1)
  }
})

test('a stored account that the server no longer knows is a refusal, and forgotten', async () => {
  session.login(user(2))
  session.hold(null)
  answer = () => ({ msg: 401, msbox: '' })
  await expect(http.post('/a', null, { token: 'token-2' })).resolves.toMatchObject({ msg: 401 })
  expect(session.stored()).toBeNull()
})

test('what is put into a path stays one part of it', async () => {
  const call = caller<{ 'POST /a/:id/b?to=:to': null; 'GET /config/a.json': null }>()
  const addresses = [
    [{ id: 'x/y?z=1&#', to: [1, 2] }, '/a/x%2Fy%3Fz%3D1%26%23/b?to=1,2'],
    [{ id: '../x', to: '..&y' }, '/a/..%2Fx/b?to=..%26y'],
    [{ id: '..', to: '' }, '/a/%252E%252E/b?to='],
  ] as const
  for (const [values, address] of addresses) {
    await call('POST /a/:id/b?to=:to', values, { z: 1 })
    expect(last().url.pathname + last().url.search).toBe(`/app/api${address}`)
    expect(last().body).toEqual({ z: 1 })
  }
  await call('GET /config/a.json')
  expect(last().url.pathname).toBe('/config/a.json')
})
