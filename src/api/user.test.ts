import { beforeEach, expect, test } from 'vitest'
import { $cache } from '@/utils/cache'
import { session } from '@/utils/session'
import user from './user'
import { answerCalls } from '../../tests/answers'

const held = { id: 2, token: 'old' }

beforeEach(() => session.login(held))

const fresh = { ...held, nickName: '陈晓岚' }

function answer(data: object, meanwhile = () => {}) {
  answerCalls(() => {
    meanwhile()
    return data
  })
}

test.each([
  ['check', () => user.check()],
  ['check2', () => user.check2('push', 'old')],
])('%s holds the account that the server confirms, and no other', async (_, check) => {
  for (const data of [{ msg: 0, msbox: '账号已停用' }, { msg: 1 }, { msg: 1, data: {} }]) {
    answer(data)
    await check()
    expect([session.user, session.stored()]).toEqual([held, held])
  }
  answer({ msg: 1, data: fresh })
  await check()
  expect([session.user, session.stored()]).toEqual([fresh, fresh])
})

const other = { id: 3, token: 'theirs' }
const guest = { id: 1, token: 'guest' }

test.each<[string, () => void, object | null, object | null]>([
  ['signed out', () => (session.forget(), session.hold(guest)), guest, null],
  ['signed out with no guest yet', () => (session.forget(), session.hold(null)), null, null],
  ['signed in as somebody else', () => session.login(other), other, other],
  // Another tab has its own account in storage, while this one goes on with the one that it holds.
  ['signed somebody else in, in another tab', () => $cache.set('userInfo', other), fresh, other],
  ['not yet held anybody at the start', () => session.hold(null), fresh, fresh],
])('a late answer about an account respects that the app has meanwhile %s', async (_, act, now, kept) => {
  answer({ msg: 1, data: fresh }, act)
  await user.check2(null, 'old')
  expect([session.user, session.stored()]).toEqual([now, kept])
})
