import { expect, test } from 'vitest'
import api from '@/api/clanMember'
import project from '@/api/project/project'
import type { ApiReply } from '@/types/common'
import type { TreeContext } from '@/types/member'
import type { FamilyCircle, PermissionFlags } from '@/types/project'
import { accounts } from '../base/accounts'
import { countAsInvited, endTickets, join, leave, roleIn } from './access'
import { STRANGER, useSmallFamily } from './fixture'
import { bindings, councilRoles, lineages, places, type Place } from './records'

const small = useSmallFamily()
const { db, as, family, client } = small
const OWNER = 2

const circle = () => client().get<ApiReply<FamilyCircle>>('/project/circle')
const flags = async () => {
  const { data = {} } = await client().get<ApiReply<PermissionFlags>>('/permission/v3/list')
  return Object.keys(data).filter(name => data[name as keyof PermissionFlags])
}

/** Gives the stranger a place in the family and signs them in. */
function place(fields: Partial<Place>) {
  as(STRANGER)
  return db(places).add({ projectId: small.projectId, userId: STRANGER, role: 8, ...fields })
}

const compiling = ['Member', 'Collect', 'Article', 'Book', 'Clan', 'Hall'].map(name => `projectEdit${name}`)
const affairs = ['Edit', 'Team', 'Post', 'Request', 'Bind', 'Correction', 'Log'].map(
  name => `projectTran${name}`,
)
const managing = ['projectEdit', ...compiling, 'clanHall', 'projectTran', ...affairs, 'clanContribution']
const council = [{ clanId: 0, memberIds: [] }]

test.each<[string, Partial<Place>, string[]]>([
  [
    'an administrator',
    { role: 1 },
    [...managing, 'projectTranAdmin', 'projectTranPrivacy', 'clanPermission'],
  ],
  ['a co-manager', { role: 3 }, managing],
  ['a barred co-manager', { role: 3, isBarred: true }, []],
  ['a collector', { role: 7, scopes: null }, ['projectEdit', 'projectEditCollect']],
  ['a member', { role: 8 }, []],
  ['a collaborator without rights', { role: 4, scopes: council }, []],
  [
    'a collaborator for halls',
    { role: 4, permissions: ['projectEditHall'], scopes: council },
    ['projectEdit', 'projectEditHall', 'clanHall'],
  ],
])('%s has these rights', async (_, fields, expected) => {
  place(fields)
  expect((await flags()).sort()).toEqual([...expected].sort())
})

test('who is several things has the rights of all and is known by the highest', async () => {
  place({ role: 8 })
  place({ role: 7, scopes: null })
  const barred = place({ role: 4, permissions: ['projectEditBook'], scopes: null, isBarred: true })
  expect((await circle()).data!.identity.value).toBe(7)
  barred.isBarred = false
  expect((await circle()).data!.identity.value).toBe(4)
  expect(await flags()).toEqual(expect.arrayContaining(['projectEditBook', 'projectEditCollect']))
  join(db, STRANGER, small.projectId)
  expect(db(places).where(row => row.projectId === small.projectId && row.role === 8)).toHaveLength(1)
  leave(db, STRANGER, small.projectId)
  expect(roleIn(db, STRANGER, small.projectId)).toBe(0)
})

test('a phone that was invited has its place as soon as an account has the phone', () => {
  const phone = '13700000000'
  place({ role: 4, userId: 0, phone, scopes: null })
  expect(roleIn(db, STRANGER, small.projectId)).toBe(0)
  const { id: _, ...account } = db(accounts).get(STRANGER)!
  const { id } = db(accounts).add({ ...account, phone })
  expect(roleIn(db, id, small.projectId)).toBe(4)
  // Guests have no phone, and invitations of old no number.
  place({ role: 3, userId: 0, phone: '' })
  expect(roleIn(db, 1, small.projectId)).toBe(0)
})

test('a family opens where the reader’s own member is, and work begins where the reader may edit', async () => {
  const { id: first, ...lineage } = db(lineages).get(small.clanId)!
  const second = db(lineages).add(lineage).id
  const third = db(lineages).add(lineage).id
  const { projectId } = small
  const opened = async () => [
    (await api.context({ projectId })).data!.clan.id,
    ...(await project.lineages({ projectId })).data!.map(({ id }) => id),
  ]
  const bind = (userId: number, clanId: number) =>
    db(bindings).add({ userId, projectId, clanId, memberId: 1 })
  expect(await opened()).toEqual([first, first, second, third])
  bind(OWNER, second)
  expect(await opened()).toEqual([second, second, first, third])

  place({ role: 4, permissions: ['projectEditMember'], scopes: [{ clanId: third, memberIds: [] }] })
  expect(await opened()).toEqual([third, third, first, second])
  bind(STRANGER, second)
  expect(await opened()).toEqual([second, third, second, first])
})

test('a collaborator’s rights end with the lineages and branches that were given', async () => {
  const { id: _, ...lineage } = db(lineages).get(small.clanId)!
  const other = db(lineages).add(lineage).id
  const first = small.ids['丁']!
  const second = small.ids['乙']!
  const scopes = [{ clanId: small.clanId, memberIds: [first, second] }]
  const given = place({ role: 4, permissions: ['projectEditMember', 'projectEditClan'], scopes })
  const context = async (clanId: number) =>
    (await small.client(clanId).get<ApiReply<TreeContext>>('/clan-member/v3/home')).data!
  const home = async (clanId: number) => {
    const { permission, firstTeamMemberId } = await context(clanId)
    return [!!permission.projectEditMember, firstTeamMemberId]
  }
  // The settings of a lineage concern all of it.
  const mayRule = async () => !!(await context(small.clanId)).permission.projectEditClan
  const found = () =>
    project.clan.save(small, {
      name: '新谱',
      firstName: '陈',
      ancestor: '始',
      hall: '',
      province: '福建省',
      city: '',
      district: '',
    })
  expect(await home(small.clanId)).toEqual([true, first])
  expect(await home(other)).toEqual([false, 0])
  expect(await mayRule()).toBe(false)
  expect((await found()).msg).toBe(405)
  // The form says so before it is filled in.
  const check = { projectId: small.projectId, permission: 'projectEditClan', team: false }
  expect((await project.checkAdmin(check)).msg).toBe(405)
  given.scopes = [{ clanId: small.clanId, memberIds: [] }]
  expect(await mayRule()).toBe(true)
  expect((await circle()).data!.clans!.map(({ isFixed }) => isFixed)).toEqual([false, true])
  // The founder of a lineage looks after it.
  expect((await found()).msg).toBe(1)
  expect(await home(db(lineages).all.at(-1)!.id)).toEqual([true, 0])
  given.scopes = scopes

  // With the last branch goes the lineage, and not the limit.
  as(OWNER)
  expect(await api.remove(second)).toMatchObject({ msg: 1 })
  expect(given.scopes).toEqual([{ clanId: small.clanId, memberIds: [first] }])
  for (const name of ['庚', '己', '戊', '丁']) await api.remove(small.ids[name]!)
  expect(given.scopes).toEqual([])
  as(STRANGER)
  expect(await home(small.clanId)).toEqual([false, 0])
  // Halls are the family's.
  given.permissions = ['projectEditMember', 'projectEditArticle', 'projectEditHall']
  expect(await flags()).toEqual(['projectEditHall', 'projectEdit', 'clanHall'])
})

test('the council’s roles give their rights to whoever is bound to a member that has them', async () => {
  place({ role: 8 })
  const memberId = small.ids['甲']!
  db(councilRoles).add({ ...small, roleName: '会长', rights: ['projectTranLog'], memberIds: [memberId] })
  expect(await flags()).toEqual([])
  db(bindings).add({ ...small, userId: STRANGER, memberId })
  expect((await flags()).sort()).toEqual(['projectTran', 'projectTranLog'])
})

test('an invitation to a collection is a role of its own, and opens nothing', async () => {
  const { projectId } = small
  const household = { familyId: 7, endTime: '2099-01-01', isExpire: false }
  countAsInvited((_, userId, id) => (userId === STRANGER && id === projectId ? household : undefined))
  as(STRANGER)
  expect((await circle()).data!.identity.value).toBe(5)
  expect((await project.groups()).data!.find(({ id }) => id === 1)!.projects).toMatchObject([household])
  family().appConfig.privacyType = 0
  expect((await circle()).msg).toBe(0)
})

test('a new password ends what the old one opened', async () => {
  Object.assign(family(), { password: 'abcdef' })
  Object.assign(family().appConfig, { privacyType: 0, isScan: 1, isPassword: 1 })
  as(STRANGER)
  await client().post('/project/bind/password/abcdef')
  expect((await circle()).msg).toBe(1)
  endTickets(db, small.projectId, 'password')
  expect((await circle()).msg).toBe(0)
  await client().get('/project/v2/ticket/guest', { days: 1 })
  endTickets(db, small.projectId, 'password')
  expect((await circle()).msg).toBe(1)
})
