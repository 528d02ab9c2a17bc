import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import type { UserRecord } from '@/types/user'
import { session } from '@/utils/session'
import { useUserStore } from './user'

const guest: UserRecord = { id: 1, token: 'guest' }
const me: UserRecord = { id: 7, token: 'mine' }
const other: UserRecord = { id: 8, token: 'theirs' }

let user: ReturnType<typeof useUserStore>
beforeEach(() => {
  setActivePinia(createPinia())
  user = useUserStore()
  user.login(me)
})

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
