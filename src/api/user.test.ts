import { beforeEach, expect, test } from 'vitest'
import { client } from '@/utils/request'
import { session } from '@/utils/session'
import user from './user'

const held = { id: 2, token: 'old' }

beforeEach(() => session.login(held))

test.each([
  ['check', () => user.check()],
  ['check2', () => user.check2('push', 'old')],
])('%s holds the account that the server confirms, and no other', async (_, check) => {
  const fresh = { ...held, nickName: '陈晓岚' }
  let data: object = { msg: 0, msbox: '账号已停用' }
  client.defaults.adapter = async config => ({ config, data, status: 200, statusText: '', headers: {} })

  expect(await check()).toBeNull()
  expect(session.user).toEqual(held)

  data = { msg: 1, data: fresh }
  expect(await check()).toEqual(fresh)
  expect(session.user).toEqual(fresh)
  expect(session.stored()).toEqual(fresh)
})
