import { beforeEach, expect, test } from 'vitest'
import { api } from '@/api'
import type { AppConfig } from '@/types/project'
import { GUEST_ID } from '@/types/user'
import { dataOf } from '@/utils/reply'
import { session } from '@/utils/session'
import { codeFor } from '../../tests/local'
import { accounts, addAccount } from '../base/accounts'
import { people } from '../sample/people'
import { roleIn } from './access'
import { STRANGER, useSmallFamily } from './fixture'
import { applications, bindings, families, members, places, type Place } from './records'

const small = useSmallFamily()
const { db, as, family } = small
const OWNER = people.chenXiaolan.id
const OLD = '13700000001'
const NEW = '13700000002'

const home = async () => (await api.project.home(small)).msg
const isBound = (name: string) => !!db(bindings).find(row => row.memberId === small.ids[name])
const give = (fields: Partial<Place>) =>
  db(places).add({ projectId: small.projectId, userId: 0, role: 8, ...fields })

let userId = 0
beforeEach(() => {
  db(accounts).remove(({ phone }) => [OLD, NEW].includes(phone))
  userId = addAccount(db, OLD).id
})

test('who came into a closed family stays when signing in, and until that way is closed', async () => {
  const open: Partial<AppConfig> = { privacyType: 0, isScan: 1, isPassword: 1, isAutoJoinForPassword: 1 }
  Object.assign(family(), { password: 'abcdef', appConfig: { ...family().appConfig, ...open } })
  as(GUEST_ID)
  dataOf(await api.project.admit(small, 7))
  const { phone, password } = people.liSiyuan
  session.hold(dataOf(await api.user.loginWithAccount({ phone, password })))
  expect(await home()).toBe(1)
  as(userId)
  await api.projectBind.enter(small, 'abcdef')

  as(OWNER)
  const { appConfig, password: viewPassword } = dataOf(await api.project.access(small))
  const closed = { ...appConfig, isScan: 0, isPassword: 0 } as const
  await api.project.saveAccess(small, { appConfig: closed, password: viewPassword })
  as(STRANGER)
  expect(await home()).toBe(0)
  as(userId)
  expect(await home()).toBe(1)
})

test('what was given to a phone goes on with its account, and not with the number’s next owner', async () => {
  const { id } = give({ role: 4, phone: OLD, permissions: ['projectEditMember'], scopes: null })
  as(userId)
  dataOf(await api.user.changePhone({ oldPhone: OLD, phone: NEW, code: codeFor(db, NEW) }))
  expect(roleIn(db, userId, small.projectId)).toBe(4)
  expect(roleIn(db, addAccount(db, OLD).id, small.projectId)).toBe(0)
  as(OWNER)
  expect(dataOf(await api.clanTeam.get(id))).toMatchObject({ userId, phone: NEW })
})

test('closing an account leaves no family without an administrator, and none of its own', async () => {
  family().userId = userId
  db(places).remove(row => row.projectId === small.projectId)
  give({ userId, role: 1 })
  const form = { id: null, name: '独修谱', firstName: '陈', ancestor: '陈一', hall: '', description: '' }
  const place = {
    province: '福建省',
    city: '漳州市',
    district: '芗城区',
    circleLogo: null,
    circleBanner: null,
  }
  as(userId)
  const alone = dataOf(await api.project.save({ ...form, ...place }))
  db(bindings).add({ ...small, userId, memberId: small.ids['丁']! })
  const asked = {
    userId,
    projectId: 1,
    type: 1,
    status: 0,
    name: '',
    phone: '',
    village: '',
    createTime: '',
  } as const
  db(applications).add(asked)
  const other = give({ userId: STRANGER })

  const code = codeFor(db, OLD)
  const { msg, msbox } = await api.user.logout(code)
  expect([msg, msbox]).toEqual([0, expect.stringContaining('请先添加一位协管员来接管')])
  expect([isBound('丁'), !!db(families).get(alone)]).toEqual([true, true])

  other.role = 3
  dataOf(await api.user.logout(code))
  expect([isBound('丁'), !!db(families).get(alone)]).toEqual([false, false])
  expect(db(members).find(({ name }) => name === '一')).toBeUndefined()
  expect(db(applications).find(row => row.userId === userId)).toBeUndefined()
  expect(family().userId).toBe(STRANGER)
  as(STRANGER)
  expect(dataOf(await api.project.home(small))).toMatchObject({
    identity: { value: 1 },
    permissions: { isCreator: true },
  })
})
