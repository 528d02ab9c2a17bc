import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import { useUnsaved } from '@/platform/leaving'
import type { UserRecord } from '@/types/user'
import { $cache } from '@/utils/cache'
import { events } from '@/utils/events'
import { $navigate } from '@/utils/navigate'
import { session } from '@/utils/session'
import { inTestPage } from '../../../tests/page'
import { useUserStore } from './user'

const guest: UserRecord = { id: 1, token: 'guest' }
const me: UserRecord = { id: 7, token: 'mine' }
const other: UserRecord = { id: 8, token: 'theirs' }

setActivePinia(createPinia())
const user = useUserStore()
beforeEach(() => user.login(me))

test('signing out leaves the guest, who is not kept, unless somebody signs in first', async () => {
  let answer = (_guest: UserRecord) => {}
  vi.spyOn(api.user, 'loginGuest').mockImplementation(() => new Promise(resolve => (answer = resolve)))
  let out = user.logout()
  expect([user.user, session.stored()]).toEqual([null, null])
  answer(guest)
  await out
  expect([user.user, user.hasLogin, session.stored()]).toEqual([guest, false, null])

  out = user.logout()
  user.login(other)
  answer(guest)
  await out
  expect([user.user, session.stored()]).toEqual([other, other])
})

test('a session that has ended, here or in another tab, leaves the guest', async () => {
  vi.spyOn(api.user, 'loginGuest').mockResolvedValue(guest)
  const launch = vi.spyOn($navigate, 'launch').mockReturnValue()
  /** Lets this tab hear what another one has stored, in turn. */
  const hear = (...values: (UserRecord | null | undefined)[]) => {
    const texts = values.map(value => (value === undefined ? null : JSON.stringify({ value })))
    for (const [i, newValue] of texts.slice(1).entries())
      window.dispatchEvent(new StorageEvent('storage', { key: 'userInfo', oldValue: texts[i], newValue }))
  }
  const otherTab = (before: UserRecord, now?: UserRecord) => {
    if (now) $cache.set('userInfo', now)
    else $cache.remove('userInfo')
    hear(before, now)
  }
  /** As `logout` does over there. */
  const signOutThere = (before: UserRecord) => {
    $cache.remove('userInfo')
    hear(before, null, undefined)
  }
  // Somebody else signs in and out over there.
  otherTab(me, other)
  signOutThere(other)
  expect(user.user).toEqual(me)
  // She is back there before this tab wakes up.
  const again = { ...me, token: 'again' }
  $cache.set('userInfo', again)
  hear(me, null, undefined, again)
  expect([user.user, session.stored()]).toEqual([again, again])
  // Her session ends by itself, and she may soon begin another.
  otherTab(again)
  await vi.waitFor(() => expect(user.user).toEqual(guest))
  expect(launch).not.toHaveBeenCalled()

  user.login(me)
  signOutThere(me)
  expect(launch).toHaveBeenCalledOnce()
  await vi.waitFor(() => expect(user.user).toEqual(guest))

  // What is being written stays open.
  user.login(me)
  inTestPage(() => useUnsaved(() => true))
  signOutThere(me)
  expect(launch).toHaveBeenCalledOnce()
  await vi.waitFor(() => expect(user.user).toEqual(guest))

  user.login(me)
  events.emit('session-expired')
  await vi.waitFor(() => expect([user.user, session.stored()]).toEqual([guest, null]))

  // The same account was signed in anew over there.
  user.login(me)
  otherTab(me, { ...me, token: 'newer' })
  events.emit('session-expired')
  expect(user.token).toBe('newer')

  // Signing out here leaves the other tab's account alone.
  otherTab(me, other)
  await user.logout()
  expect([user.user, session.stored()]).toEqual([guest, other])
})

test('the balance is asked for while there is none, or when told to, and belongs to one account', async () => {
  const currency = vi.spyOn(api.user, 'currency')
  const coins = [0, 350, 500, 900]
  currency.mockImplementation(async () => ({ msg: 1, data: { clanBalance: coins.shift()! } }) as never)
  for (const [force, expected, asked] of [
    [false, 0, 1],
    [false, 350, 2],
    [false, 350, 2],
    [true, 500, 3],
  ] as const) {
    await user.getBalance(force)
    expect([user.balance, currency.mock.calls.length]).toEqual([expected, asked])
  }
  const late = user.getBalance(true)
  user.login(other)
  await late
  expect(user.balance).toBe(0)
})
