import { AxiosError, type InternalAxiosRequestConfig } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import type { UserRecord } from '@/types/user'
import { events } from './events'
import { client, httpWrapper as http, path } from './request'
import { session } from './session'

const user = (id: number): UserRecord => ({ id, token: `token-${id}`, zqAppId: 7 })

let sent: InternalAxiosRequestConfig[] = []
let answer: (config: InternalAxiosRequestConfig) => unknown

const last = () => sent.at(-1)!
const header = (name: string) => last().headers.get(name) ?? undefined

beforeEach(() => {
  vi.useFakeTimers()
  sent = []
  answer = () => ({ msg: 1 })
  client.defaults.adapter = async config => {
    sent.push(config)
    const data = await answer(config)
    return { data, status: 200, statusText: '', headers: {}, config }
  }
  session.hold(user(2))
})

afterEach(() => {
  session.hold(null)
  session.forget()
  Object.assign(feedback, { loading: null, toast: null })
  vi.useRealTimers()
})

test('only null and missing values are dropped', async () => {
  await http.get('/a', { a: 1, b: null, c: undefined, d: 0, e: '', f: false })
  expect(last().params).toEqual({ a: 1, d: 0, e: '', f: false })
  await http.post('/a', { outTradeNo: 'x', resultData: null, deep: { kept: null } })
  expect(JSON.parse(last().data)).toEqual({ outTradeNo: 'x', deep: { kept: null } })
  await http.post('/a', [{ id: null }])
  expect(JSON.parse(last().data)).toEqual([{ id: null }])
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
    expect(new URL(last().url!).pathname).toBe(expected)
    expect(header('Authorization')).toBeDefined()
  }
  await http.get('https://elsewhere.example/file.json')
  expect(last().url).toBe('https://elsewhere.example/file.json')
  expect(header('Authorization')).toBeUndefined()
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

test('a refusal is an answer; no answer rejects, and the user hears of it', async () => {
  answer = () => ({ msg: 0, msbox: '不行' })
  await expect(http.get('/a')).resolves.toEqual({ msg: 0, msbox: '不行' })

  answer = config => {
    throw new AxiosError('Network Error', 'ERR_NETWORK', config)
  }
  const failure = await http.get('/user/phone/13800000001').catch(error => error)
  expect(feedback.toast?.title).toBe('网络异常，请稍后重试')
  // It will be logged.
  expect(JSON.stringify(failure) + failure.stack).not.toMatch(/token-2|13800000001/)
})

test('a user whose sign-in has ended is signed out, unless another account is held by then', async () => {
  const expired = vi.fn()
  const stop = events.on('session-expired', expired)
  answer = () => ({ msg: 401, msbox: '' })
  await expect(http.get('/a')).rejects.toThrow('not signed in')
  expect(feedback.toast?.title).toBe('登录已失效，请重新登录')
  expect(expired).toHaveBeenCalledTimes(1)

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

test('a stored account that the server no longer knows is a refusal, and forgotten', async () => {
  session.login(user(2))
  session.hold(null)
  answer = () => ({ msg: 401, msbox: '' })
  await expect(http.post('/a', null, { token: 'token-2' })).resolves.toMatchObject({ msg: 401 })
  expect(session.stored()).toBeNull()
})

test('what is put into a path stays one part of it', () => {
  expect(path`/a/${'x/y?z=1&#'}/b`).toBe('/a/x%2Fy%3Fz%3D1%26%23/b')
  expect(path`/a?ids=${[1, 2]}`).toBe('/a?ids=1,2')
  expect(new URL(path`/app/api/${'..'}/b`, 'http://a').pathname.split('/')).toHaveLength(5)
})
