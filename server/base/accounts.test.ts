// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { GUEST_ID } from '@/types/user'
import { DAY } from '@/utils/time'
import { createLocalServer } from '../index'
import { people } from '../sample/people'
import { accountOf, accounts, signIn } from './accounts'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

test('a guest’s session ends once nobody has used it for a month', () => {
  const { db, tidy } = createLocalServer()
  const begin = (id: number) => signIn(db, db(accounts).get(id)!).token
  const [unused, used, own] = [begin(GUEST_ID), begin(GUEST_ID), begin(people.chenXiaolan.id)]
  for (let day = 0; day < 40; day++) {
    accountOf(db, used)
    tidy()
    vi.setSystemTime(Date.now() + DAY)
  }
  expect([unused, used, own].map(token => accountOf(db, token)?.id)).toEqual([
    undefined,
    GUEST_ID,
    people.chenXiaolan.id,
  ])
})
