import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import type { ApiReply } from '@/types/common'
import { signInAs, signInSample, useLocalServer } from '../../tests/local'
import { families } from '../family/records'
import { people } from '../sample/people'

const server = useLocalServer()
const MINUTE = 60_000

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())
const wait = (minutes: number) => vi.setSystemTime(Date.now() + minutes * MINUTE)

const { phone, password } = people.chenXiaolan
async function signIn(password: string, sender = '1') {
  const body = JSON.stringify({ phone, password })
  const request = new Request('http://localhost/app/api/login/account', { method: 'POST', body })
  const reply: ApiReply = await (await server.handle(request, sender)).json()
  return reply.msbox ?? 'in'
}

test('after five wrong passwords there is a growing pause, for whoever guesses alone', async () => {
  for (let i = 0; i < 5; i++) expect(await signIn('wrong')).toBe('手机号或密码错误')
  expect(await signIn(password)).toBe('错误次数过多，请1分钟后再试')
  expect(await signIn(password, '2')).toBe('in')
  wait(1)
  expect(await signIn('wrong')).toBe('手机号或密码错误')
  expect(await signIn(password)).toBe('错误次数过多，请2分钟后再试')
  // Also a clock that is set back makes nobody wait longer.
  wait(-60)
  expect(await signIn(password)).toBe('in')
  expect(await signIn('wrong')).toBe('手机号或密码错误')
  expect(await signIn(password)).toBe('in')
})

test('whoever has many addresses guesses as one, and keeps nobody else out', async () => {
  for (const end of [':1', ':2', 'b:c:d:e', '0:0:0:f', ':a:b'])
    expect(await signIn('wrong', `2001:db8:0:7:${end}`)).toBe('手机号或密码错误')
  expect(await signIn(password, '2001:db8:0:7::9')).toBe('错误次数过多，请1分钟后再试')
  for (const other of ['2001:db8:0:8::1', '2001:db8::1', '::1', '::ffff:192.168.1.7'])
    expect(await signIn(password, other)).toBe('in')
  for (let i = 0; i < 5; i++) await signIn('wrong', '::ffff:192.168.1.7')
  expect(await signIn(password, '::ffff:192.168.1.8')).toBe('in')
})

test('a family’s view password is guarded in the same way', async () => {
  const family = server.db(families).get(1)!
  family.appConfig.isPassword = 1
  family.password = 'right!'
  const enter = (password: string) => api.projectBind.enter({ projectId: 1 }, password)
  signInAs(server, people.liSiyuan.id)
  for (let i = 0; i < 5; i++) expect(await enter('wrong')).toMatchObject({ data: false })
  expect(await enter('right!')).toMatchObject({ msg: 0, msbox: '错误次数过多，请1分钟后再试' })
  signInSample(server)
  expect(await enter('right!')).toMatchObject({ data: true })
})
