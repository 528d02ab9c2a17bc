import { expect, test } from 'vitest'
import api from '@/api/clanMember'
import elite from '@/api/elite'
import project from '@/api/project/project'
import user from '@/api/user'
import type { ApiReply, PageReply } from '@/types/common'
import type { BindApplicationRow, TreeContext } from '@/types/member'
import { PrivacyType, Role, type FamilyDetails } from '@/types/project'
import { GUEST_ID } from '@/types/user'
import { STRANGER, useSmallFamily } from './fixture'
import { bindings, members, places, type Member } from './records'

const small = useSmallFamily()
const { db, as, member, family, client } = small
const OWNER = 2
const OTHER = 12

const home = () => client().get<ApiReply<TreeContext>>('/clan-member/v3/home')
const post = <T = null>(path: string, body?: object) => client().post<ApiReply<T>>(`/project/${path}`, body)
const role = (userId: number) =>
  db(places).find(row => row.userId === userId && row.projectId === small.projectId)?.role

test('a guest’s ticket lets in that guest alone', async () => {
  family().appConfig.privacyType = 0
  as(GUEST_ID)
  expect((await client().get<ApiReply>('/project/v2/ticket/guest', { days: 7 })).msg).toBe(1)
  expect((await home()).msg).toBe(1)
  as(GUEST_ID)
  expect((await home()).msg).toBe(0)
})

test('a closed family tells about itself, and its password opens the rest', async () => {
  Object.assign(family().appConfig, { privacyType: 0, isScan: 0, isPassword: 1 })
  family().password = '一/二?%'
  as(STRANGER)
  expect(await project.auth(small.projectId)).toMatchObject({ data: { clanId: 0 } })
  const details = await client().get<ApiReply<FamilyDetails>>('/project/details')
  expect(details.data).toMatchObject({ isCanView: false, memberCount: 8 })
  expect(JSON.stringify(details)).not.toContain(family().password)
  expect((await client().get<ApiReply>('/project/circle')).msg).toBe(0)

  const enter = (password: string) => post<boolean>(`bind/password/${encodeURIComponent(password)}`)
  expect(await enter('一')).toMatchObject({ msg: 1, data: false })
  expect((await home()).msg).toBe(0)
  expect(await enter(`${family().password} `)).toMatchObject({ msg: 1, data: true })
  expect((await home()).msg).toBe(1)
  expect(role(STRANGER)).toBeUndefined()
  family().appConfig.isAutoJoinForPassword = 1
  await enter(family().password)
  expect(role(STRANGER)).toBe(8)
})

test('a collaborator edits the branch in charge, and a bound user what the family allows', async () => {
  const place = db(places).add({
    projectId: small.projectId,
    userId: STRANGER,
    role: 4,
    permissions: ['projectEditMember'],
    scopes: [{ clanId: small.clanId, memberIds: [small.ids['甲']!] }],
  })
  as(STRANGER)
  const edit = async (name: string) => {
    const { data } = await api.editData(small.ids[name]!)
    return (await client().post<ApiReply>('/clan-member/save/v2/child', data)).msg
  }
  expect([await edit('丁'), await edit('乙'), await edit('祖')]).toEqual([1, 405, 405])

  place.role = 8
  db(bindings).add({ ...small, userId: STRANGER, memberId: small.ids['丁']! })
  const allowed: string[] = []
  for (const memberEditType of [0, 1, 2] as const) {
    family().appConfig.memberEditType = memberEditType
    let names = ''
    for (const name of ['甲', '丁', '庚', '乙']) if ((await edit(name)) === 1) names += name
    allowed.push(names)
  }
  expect(allowed).toEqual(['', '丁', '甲丁庚'])
  // Nobody names themselves a notable member.
  expect(await elite.batchSet([small.ids['丁']!], [4])).toMatchObject({ msg: 405 })
})

test('whoever may not edit a father changes nothing in his family', async () => {
  const place = db(places).add({
    projectId: small.projectId,
    userId: STRANGER,
    role: 4,
    permissions: ['projectEditMember'],
    scopes: [{ clanId: small.clanId, memberIds: [small.ids['甲']!] }],
  })
  const ranks = () => ['甲', '乙', '丙'].map(name => member(name)?.rankingText)
  const wives = () => db(members).where(row => row.clanId === small.clanId && row.isWife === 1).length
  const save = (fields: Partial<Member>) =>
    client().post<ApiReply>('/clan-member/save/v2/child', { ...member('甲'), ...fields })
  const refused = async () => {
    const { 甲: id = 0, 祖: father = 0 } = small.ids
    const mother = { id, firstName: '林', name: '氏', sex: '女' }
    return [
      (await api.setChildRanking(id, 2, father, 2)).msg,
      (await client().post<ApiReply>('/clan-member/add/v2/mother', mother)).msg,
    ]
  }
  as(STRANGER)
  expect(await refused()).toEqual([405, 405])
  place.role = 8
  family().appConfig.memberEditType = 1
  db(bindings).add({ ...small, userId: STRANGER, memberId: small.ids['甲']! })
  expect(await refused()).toEqual([405, 405])
  expect([ranks(), wives()]).toEqual([['长子', '次子', '长女'], 0])

  // The word alone can be corrected, unless it belongs to a brother or to somebody younger than him.
  const unfit = { msg: 0, msbox: '排行与兄弟姐妹的不符，请联系家族管理员调整' }
  for (const rankingText of ['次子', '三子']) expect(await save({ rankingText })).toMatchObject(unfit)
  expect(await save({ rankingText: '嫡子' })).toMatchObject({ msg: 1 })
  expect(await save({ rankingText: '长子' })).toMatchObject({ msg: 1 })

  // A wrong sex can be corrected; the others keep their ranks.
  expect(await save({ sex: '女', rankingText: '长女' })).toMatchObject({ msg: 1 })
  expect(ranks()).toEqual(['次女', '次子', '长女'])
  Object.assign(place, { role: 4, scopes: [{ clanId: small.clanId, memberIds: [small.ids['丙']!] }] })
  expect(await api.remove(small.ids['丙']!)).toMatchObject({ msg: 1 })
  expect(ranks()).toEqual(['次女', '次子', undefined])
  as(OWNER)
  expect(await refused()).toEqual([1, 1])
})

test.each([
  ['projectTranAdmin', 1, 405],
  ['projectEditMember', 1, 1],
  ['constructor', 405, 405],
  ['', 1, 1],
])('the right "%s" is held by the administrator (%i) and a co-manager (%i)', async (permission, own, co) => {
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 3 })
  const check = async () =>
    (await project.checkAdmin({ projectId: small.projectId, permission, team: false })).msg
  expect(await check()).toBe(own)
  as(STRANGER)
  expect(await check()).toBe(co)
})

test.each([Role.collaborator, Role.collector, Role.member])(
  'whoever belongs to an open family, here as %i, may ask to be bound to a member; strangers may not',
  async role => {
    Object.assign(family().appConfig, { privacyType: PrivacyType.open, isBindRequestByMember: 1 })
    const ask = async () => {
      const { member } = (await user.userAndMemberDetails(small.projectId, null, small.ids['丁']!)).data!
      const form = { memberId: small.ids['丁'], name: '某人', phone: '139', village: '', message: '' }
      return [member!.showBind, (await post('bind/bind-request', form)).msg]
    }
    as(STRANGER)
    expect(await ask()).toEqual([false, 0])
    db(places).add({ projectId: small.projectId, userId: STRANGER, role })
    expect(await ask()).toEqual([true, 1])
  },
)

test('an account is bound to a member after its application was approved', async () => {
  family().appConfig.privacyType = 0
  family().appConfig.isScan = 1
  const ask = async (userId: number, name: string) => {
    as(userId)
    await client().get('/project/v2/ticket/guest', { days: 1 })
    return post('bind/bind-request', {
      memberId: small.ids[name],
      name: '某人',
      phone: '139',
      village: '',
      message: '',
    })
  }
  member('祖').status = 1
  expect((await ask(STRANGER, '祖')).msg).toBe(0)
  expect((await ask(STRANGER, '丁')).msg).toBe(1)
  expect((await ask(STRANGER, '戊')).msg).toBe(1)
  expect((await ask(OTHER, '丁')).msg).toBe(1)
  expect((await client().get<ApiReply>('/project/bind/list', { type: 2 })).msg).toBe(405)

  as(OWNER)
  const list = () =>
    client().get<ApiReply<PageReply<BindApplicationRow>>>('/project/bind/list', { type: 2, status: 0 })
  const rows = (await list()).data!.list
  expect(rows).toMatchObject([
    { userId: OTHER, memberName: '陈丁', fatherName: '陈甲', grandFatherName: '陈祖' },
    { userId: STRANGER, memberName: '陈戊' },
    { userId: STRANGER, memberName: '陈丁' },
  ])
  // A member is one user's, and a user one member's: the other applications stay open.
  const approve = () => post('bind/examine', { ids: rows!.map(({ id }) => id), status: 1 })
  const reasons = '该用户在家族中已绑定其他族员、该族员已绑定其他用户'
  expect(await approve()).toMatchObject({
    msg: 1,
    msbox: `已通过1个申请，另有2个未能通过：${reasons}`,
  })
  expect(await approve()).toMatchObject({ msg: 0, msbox: `已审核过、${reasons}` })
  expect((await list()).data!.list!.length).toBe(2)
  expect(db(bindings).where(row => row.projectId === small.projectId)).toMatchObject([
    { userId: STRANGER, memberId: small.ids['丁'] },
  ])
  const { data } = await user.userAndMemberDetails(small.projectId, null, small.ids['丁']!)
  expect(data).toMatchObject({
    member: { showUnbind: true },
    user: { identity: { value: 8 } },
    showRemove: true,
  })

  expect((await post('bind/quit', { userId: OWNER })).msg).toBe(0)
  expect((await post('bind/quit', { userId: data!.user!.id })).msg).toBe(1)
  expect(db(bindings).find(row => row.memberId === small.ids['丁'])).toBeUndefined()
})
