import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { accounts, signIn } from '@server/base/accounts'
import { people } from '@server/sample/people'
import { feedback } from '@/platform/feedback'
import { launchOptions } from '@/platform/launch'
import { $cache } from '@/utils/cache'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'
import { useLocalServer } from '../../tests/local'
import { prepare } from './initial'

const { db } = useLocalServer()
const PAGE = '/pages/index/index'

/** The paths that the app has asked for, in order. */
let asked: string[] = []
/** Takes the server's place for some paths. */
let stand: Record<string, () => Promise<unknown>> = {}

const server = globalThis.fetch
globalThis.fetch = async (input, init) => {
  const path = new URL(String(input)).pathname.replace('/app/api', '')
  asked.push(path)
  return stand[path] ? Response.json(await stand[path]()) : server(input, init)
}

function storeAccount(token = signIn(db, db(accounts).get(people.chenXiaolan.id)!).token) {
  session.login({ id: people.chenXiaolan.id, token })
  session.hold(null)
}

beforeEach(() => {
  setActivePinia(createPinia())
  session.hold(null)
  $cache.clear()
  asked = []
  stand = {}
})

// The first start comes first: what happens only once in the app's life has not happened yet.
test('the first start reports the visit and joins the referral after the account is known', async () => {
  launchOptions.query = { scene: 's=77' }
  storeAccount()
  // Neither keeps the app from starting.
  stand = {
    '/user/platform': () => Promise.reject(new Error('no network')),
    '/agent/join': () => new Promise(() => {}),
  }
  await prepare(PAGE)
  expect(session.user).toMatchObject({ id: people.chenXiaolan.id, phone: people.chenXiaolan.phone })
  expect(asked.filter(path => path !== '/data/version').slice(0, 3)).toEqual([
    '/user/platform',
    '/user/check/user',
    '/agent/join',
  ])

  session.hold(null)
  asked = []
  await prepare(PAGE)
  expect(asked).not.toContain('/user/platform')
  expect(asked).not.toContain('/agent/join')
})

test('without a stored account the guest is held, and not kept', async () => {
  await prepare(PAGE)
  expect([session.user?.id, session.hasLogin, session.stored()]).toEqual([1, false, null])
})

test('an account that the server no longer knows makes room for the guest, and its user hears of it', async () => {
  storeAccount('ended')
  await prepare(PAGE)
  expect(feedback.toast?.title).toBe('登录已失效，请重新登录')
  expect([session.user?.id, session.stored()]).toEqual([1, null])
})

test('a stored account without a token does not keep the app from starting', async () => {
  storeAccount('')
  await prepare(PAGE)
  expect(session.user?.id).toBe(1)
})

test('an account that is refused says why; the user tries again or goes on as a guest', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  for (const goOn of [() => feedback.launchFailed!(), () => feedback.launchFault!.signOut!()]) {
    session.hold(null)
    storeAccount()
    stand = { '/user/check/user': async () => ({ msg: 0, msbox: '系统维护中' }) }
    const start = prepare(PAGE)
    await vi.waitFor(() => expect(feedback.launchFault?.text).toBe('系统维护中'))
    expect([session.user, session.stored()?.id]).toEqual([null, people.chenXiaolan.id])
    stand = {}
    goOn()
    await start
    expect([feedback.launchFault, feedback.launchFailed]).toEqual([null, null])
    expect(session.user?.id).toBe(session.stored()?.id ?? 1)
  }
  expect(session.hasLogin).toBe(false)
})

test('a 401 to a launch call is a failed start, and asks nobody to sign in', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const modal = vi.spyOn($prompt, 'modal')
  stand = { '/login/guest': async () => ({ msg: 401, msbox: '' }) }
  const start = prepare(PAGE)
  await vi.waitFor(() => expect(feedback.launchFailed).toBeTruthy())
  stand = {}
  feedback.launchFailed!()
  await start
  expect(session.user?.id).toBe(1)
  expect(modal).not.toHaveBeenCalled()
})

test('pages that sign in by themselves get no guest', async () => {
  await prepare('/pages/account/h5-auto')
  expect(session.user).toBeNull()
})

test('navigations that come meanwhile wait for the same start, and a failed one can be tried again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  stand = { '/login/guest': () => Promise.reject(new Error('no network')) }
  const starts = Promise.all([prepare(PAGE), prepare('/mine/index')])
  await vi.waitFor(() => expect(feedback.launchFailed).toBeTruthy())
  expect(asked.filter(path => path === '/login/guest')).toHaveLength(1)

  stand = {}
  feedback.launchFailed!()
  await starts
  expect(session.user?.id).toBe(1)
  expect(feedback.launchFailed).toBeNull()
})

test('an answer that comes late still opens the app', async () => {
  vi.useFakeTimers()
  let answer = (_account: unknown) => {}
  stand = { '/login/guest': () => new Promise(resolve => (answer = resolve)) }
  const start = prepare(PAGE)
  await vi.advanceTimersByTimeAsync(10_000)
  vi.useRealTimers()
  expect(feedback.launchFailed).toBeTruthy()
  answer({ id: 1, token: 'guest' })
  await start
  expect([session.user?.id, feedback.launchFailed]).toEqual([1, null])
})

test('a server that does not answer shows the way to try again', async () => {
  vi.useFakeTimers()
  stand = { '/login/guest': () => new Promise(() => {}) }
  const start = prepare(PAGE)
  await vi.advanceTimersByTimeAsync(10_000)
  vi.useRealTimers()
  expect(feedback.launchFailed).toBeTruthy()
  stand = {}
  feedback.launchFailed!()
  await start
  expect(session.user?.id).toBe(1)
})
