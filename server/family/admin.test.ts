import { expect, test } from 'vitest'
import { api } from '@/api'
import type { ProjectRecord } from '@/types/project'
import { dataOf } from '@/utils/reply'
import { dateOf } from '../sample/lineage'
import { people } from '../sample/people'
import { STRANGER, useSmallFamily } from './fixture'
import { corrections, families, lineages, members, places } from './records'
import { fullName } from './views'

const small = useSmallFamily()
const { db, as, family, member } = small
const scope = () => ({ projectId: small.projectId, clanId: small.clanId })

const REFUSED = { msg: 405, msbox: '您没有访问权限' }

const record = (fields: Partial<ProjectRecord> = {}): ProjectRecord => ({
  id: null,
  name: '荥阳郑氏',
  firstName: '郑',
  ancestor: '郑怀德',
  hall: '',
  description: '',
  province: '福建省',
  city: '漳州市',
  district: '芗城区',
  circleLogo: null,
  circleBanner: null,
  ...fields,
})

test('a new family is its creator’s, closed, with a lineage that begins with the ancestor', async () => {
  as(STRANGER)
  const projectId = dataOf(await api.project.save(record()))
  expect(db(places).find(row => row.projectId === projectId)).toMatchObject({ userId: STRANGER, role: 1 })
  expect(db(families).get(projectId)!.appConfig).toMatchObject({
    privacyType: 0,
    isScan: 1,
    isJoinRequest: 1,
  })
  const lineage = db(lineages).find(row => row.projectId === projectId)!
  expect(db(members).where(row => row.clanId === lineage.id)).toMatchObject([
    { firstName: '郑', name: '怀德', fatherId: 0 },
  ])
  const context = dataOf(await api.clanMember.context({ projectId }))
  expect(context).toMatchObject({ clan: { id: lineage.id }, permission: { isCreator: true } })

  as(people.chenXiaolan.id)
  expect(await api.project.save(record({ id: projectId }), { projectId })).toMatchObject({ msg: 0 })
  as(STRANGER)
  await api.project.save(record({ id: projectId, hall: '三公堂' }), { projectId })
  expect(db(families).get(projectId)).toMatchObject({ hall: '三公堂', circleLogo: null, userId: STRANGER })
})

test('a family that is called 郑氏 has the surname 郑, and so has a lineage', async () => {
  const projectId = dataOf(await api.project.save(record({ firstName: '郑氏' })))
  const [lineage] = db(lineages).where(row => row.projectId === projectId)
  const { firstName, clanId } = db(members).find(row => row.clanId === lineage!.id)!
  expect([db(families).get(projectId)!.firstName, lineage!.firstName, firstName]).toEqual(['郑', '郑', '郑'])
  const form = { ...record(), id: clanId, firstName: '郑姓' }
  await api.project.clan.save({ projectId, clanId }, form)
  expect(lineage!.firstName).toBe('郑')
})

test('only its creator deletes a family, and nothing of it stays', async () => {
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 1 })
  family().userId = people.chenXiaolan.id
  as(STRANGER)
  expect(await api.project.remove(scope())).toMatchObject(REFUSED)
  as(people.chenXiaolan.id)
  expect(await api.project.remove(scope())).toMatchObject({ msg: 1 })
  expect(db(members).find(row => row.clanId === small.clanId)).toBeUndefined()
  expect(await api.project.home(scope())).toMatchObject({ msg: 0, msbox: '家族不存在或已删除' })
})

test('a new view password sends everybody out whom the old one let in', async () => {
  const saved = dataOf(await api.project.access(scope()))
  const closed = { ...saved.appConfig, privacyType: 0, isPassword: 1 } as const
  const save = (password: string) => api.project.saveAccess(scope(), { appConfig: closed, password })
  expect(await save('')).toMatchObject({ msbox: '请输入查看密码' })
  expect(await save('12345')).toMatchObject({ msg: 0 })
  await save('123456')
  as(STRANGER)
  expect(await api.projectBind.enter(scope(), '123456')).toMatchObject({ data: true })
  expect(await api.project.home(scope())).toMatchObject({ msg: 1 })
  expect(await api.project.access(scope())).toMatchObject(REFUSED)
  as(people.chenXiaolan.id)
  await save('654321')
  as(STRANGER)
  expect(await api.project.home(scope())).toMatchObject({ msg: 0 })
})

test('a lineage goes only while it holds nobody but its ancestor, and never the last one', async () => {
  const form = {
    name: '二房',
    firstName: '陈',
    ancestor: '启贤',
    hall: '',
    province: '福建省',
    city: '',
    district: '',
  }
  expect(await api.project.clan.remove(scope())).toMatchObject({ msbox: '家族至少要保留一个谱系' })
  await api.project.clan.save(scope(), form)
  expect(await api.project.clan.remove(scope())).toMatchObject({ msbox: '该谱系还有其他族员，不能删除' })
  const clanId = db(lineages).find(row => row.projectId === small.projectId && row.name === '二房')!.id
  // The body names the lineage that is saved, whatever the client is bound to.
  await api.project.clan.save(scope(), { ...form, id: clanId, ancestor: '陈启明' })
  expect(db(members).find(row => row.clanId === clanId)!.name).toBe('启明')
  expect(await api.project.clan.remove({ projectId: small.projectId })).toMatchObject({ msg: 0 })
  expect(await api.project.clan.remove({ projectId: small.projectId, clanId })).toMatchObject({ msg: 1 })
  expect(db(lineages).get(clanId)).toBeUndefined()
})

test('another ranking rule changes words alone, in the order of birth; typed ranks stay', async () => {
  const ranks = () => ['甲', '丙', '乙', '丁'].map(name => member(name).rankingText)
  const rank = async (rankingType: number) => {
    const settings = dataOf(await api.clan.settings(scope()))
    dataOf(await api.clan.saveSettings(scope(), { ...settings, rankingType }))
  }
  member('丙').birthData = dateOf(1950, 1, 1)
  member('甲').birthData = dateOf(1952, 1, 1)
  member('丁').rankingText = '独子'
  // Older records number sons and daughters apart.
  Object.assign(member('丙'), { ranking: 1 })
  Object.assign(member('乙'), { ranking: 2 })
  await rank(1)
  expect(ranks()).toEqual(['次子', '长女', '三子', '独子'])
  await rank(2)
  expect(ranks()).toEqual(['长子', '长女', '次子', '独子'])
  expect(['丙', '甲', '乙'].map(name => member(name).ranking)).toEqual([1, 2, 3])
})

test.each([
  ['文远', '张文远', '章', '章文远'],
  ['章文远', '张文远', '章', '章文远'],
  ['文德', '张文远', '章', '章文德'],
  ['文远', '文文远', '文', '文文远'],
])('the ancestor “%s” of %s’s lineage with the surname %s is %s', async (ancestor, name, firstName, now) => {
  const place = { name: '二房', hall: '', province: '福建省', city: '', district: '' }
  await api.project.clan.save(scope(), { ...place, firstName: name[0]!, ancestor: name })
  const { id } = db(lineages).find(row => row.projectId === small.projectId && row.name === '二房')!
  await api.project.clan.save(scope(), { ...place, id, firstName, ancestor })
  expect(fullName(db(members).find(row => row.clanId === id)!)).toBe(now)
})

test('a correction is shown as it will be saved, and is decided once', async () => {
  const heir = member('甲')
  const birth = { type: 1, value: '1950年', year: 1950 }
  Object.assign(heir, { grave: '后山', deathData: { ...birth, value: '2001年' }, birthData: birth })
  const asked = {
    memberId: heir.id,
    userId: STRANGER,
    married: 1,
    introduction: '',
    content: '',
    createTime: '',
  }
  const correction = db(corrections).add({
    ...asked,
    status: 0,
    memberStatus: 1,
    name: '乙一',
    birthData: { ...birth, value: '' } as never,
  })
  const { input } = dataOf(await api.clanMember.correctionDetail(correction.id))
  expect(input).toMatchObject({ id: heir.id, name: '乙一', status: 1, grave: '后山', birthData: null })
  expect(input.deathData).toMatchObject({ value: '2001年' })

  await api.clanMember.correctionDelay(correction.id)
  const pending = dataOf(await api.clanMember.corrections(scope(), { pageIndex: 1, pageSize: 10, status: 0 }))
  expect(pending.list).toMatchObject([{ id: correction.id, status: 2, memberName: '陈甲' }])
  as(STRANGER)
  expect(await api.clanMember.correctionAccept(correction.id)).toMatchObject(REFUSED)
  as(people.chenXiaolan.id)
  // The answer was lost, and the reviewer tries both calls again.
  for (const feedback of ['好', '通过']) {
    expect(await api.clanMember.correctionAccept(correction.id, feedback)).toMatchObject({ msg: 1 })
    expect(await api.clanMember.save(input, 'child')).toMatchObject({ msg: 1 })
  }
  expect(await api.clanMember.correctionReject(correction.id)).toMatchObject({ msbox: '该纠正已审核过了' })

  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 1 })
  as(STRANGER)
  expect(await api.clanMember.correctionAccept(correction.id)).toMatchObject({ msbox: '该纠正已审核过了' })

  // Its author sees what became of it, and sees once that it is new.
  const messages = async () => dataOf(await api.clanMember.correctionMessage(STRANGER, 1, 10)).list
  const answered = { id: correction.id, status: 1, feedback: '好', memberName: '陈乙一' }
  expect(await messages()).toMatchObject([{ ...answered, hasRead: 0 }])
  expect(await messages()).toMatchObject([{ ...answered, hasRead: 1 }])
})

test('roles of the council are managed by the administrator of their own family', async () => {
  await api.permission.saveRole({ id: 0, roleName: '文书', projectId: small.projectId })
  const [role] = dataOf(await api.permission.roleList(small.projectId))!
  const toggles = dataOf(await api.permission.setting(role!.id))
  await api.permission.save({
    roleId: role!.id,
    list: toggles!.map((toggle, i) => ({ ...toggle, value: i === 1 })),
  })
  expect(dataOf(await api.permission.setting(role!.id))!.filter(({ value }) => value)).toHaveLength(1)
  as(STRANGER)
  expect(await api.permission.setting(role!.id)).toMatchObject(REFUSED)
  expect(await api.permission.deleteRole(role!.id)).toMatchObject(REFUSED)
})

test('a generation goes on in the next page, and past the end there is none', async () => {
  const list = async (pageIndex: number) => {
    const query = { pageIndex, pageSize: 3, key: '', wife: false, bindOnly: false, orderby: 'ASC' } as const
    const groups = dataOf(await api.clanMember.byGeneration(scope(), query))
    return groups!.map(({ groupName, list }) => groupName + list!.map(({ name }) => name.slice(1)).join(''))
  }
  expect(await list(1)).toEqual(['第1世祖', '第2世甲丙'])
  expect(await list(2)).toEqual(['第2世乙', '第3世丁', '第4世戊'])
  expect(await list(4)).toEqual([])
})
