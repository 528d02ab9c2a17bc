import { expect, test } from 'vitest'
import { api as app } from '@/api'
import api from '@/api/clanMember'
import type { CollectCampaign } from '@/types/collect'
import type { ApiReply } from '@/types/common'
import type { DatePickerValue } from '@/types/date'
import type { CorrectionRequest, MemberRecord } from '@/types/member'
import { data } from '../../tests/local'
import { day } from '../base/time'
import { dateOf } from '../sample/lineage'
import { STRANGER, useSmallFamily } from './fixture'
import { operationLog } from './log'
import { corrections, councilRoles, places } from './records'
import type { Right } from './rights'

/** Several people write the same record. */

const small = useSmallFamily()
const { db, as, member } = small
const OWNER = 2

const open = (name: string) => data(api.editData(small.ids[name]!))
const save = (record: MemberRecord) => api.saveIn(small, record, 'child')

/** The family with sample records of all kinds. */
const sample = { projectId: 1, clanId: 1 }

/** A form that two people have open. Each changes something, and saves. */
const form = <T extends object>(
  name: string,
  read: () => Promise<ApiReply<T>>,
  save: (record: T) => Promise<ApiReply<unknown>>,
  ...changes: ((record: T) => void)[]
) => ({
  name,
  async useTwice() {
    const opened = await Promise.all(changes.map(() => data(read())))
    const expected = await data(read())
    for (const [i, change] of changes.entries()) {
      change(opened[i]!)
      await data(save(opened[i]!))
      change(expected)
    }
    return { saved: await data(read()), expected }
  },
})

const withoutCopies = (record: object) =>
  JSON.parse(JSON.stringify(record, (key, value) => (key === 'original' ? undefined : value)))

async function newRole() {
  await data(app.permission.saveRole({ id: 0, roleName: '理事', projectId: small.projectId }))
  return db(councilRoles).all.at(-1)!.id
}

test.each([
  form(
    'a family',
    () => app.project.record(small),
    record => app.project.save(record, small),
    record => (record.hall = '思源堂'),
    record => Object.assign(record, { city: '泉州市', district: '' }),
  ),
  form(
    'a family’s privacy',
    () => app.project.access(small),
    record => app.project.saveAccess(small, record),
    record => (record.appConfig.privacyType = record.appConfig.privacyType ? 0 : 1),
    record => (record.appConfig.birthViewType = 3),
    record => (record.password = '654321'),
  ),
  form(
    'a helper’s rights',
    () => app.clanTeam.get(db(places).all.at(-1)!.id),
    ({ projectId, ...record }) =>
      app.clanTeam.save({ projectId }, { ...record, scopeList: JSON.stringify(record.scopeList) }),
    record => (record.permissionList = record.permissionList!.slice(1)),
    record => record.permissionList!.push('projectEditBook'),
    record => (record.remarks = '三房'),
    record => (record.scopeList![0]!.members = []),
  ),
  form(
    'a council role’s rights',
    async () => app.permission.setting(db(councilRoles).all.at(-1)?.id ?? (await newRole())),
    list => app.permission.save({ roleId: db(councilRoles).all.at(-1)!.id, list }),
    list => (list[0]!.value = true),
    list => (list[2]!.value = true),
  ),
  form(
    'a lineage',
    () => app.project.clan.record(small),
    record => app.project.clan.save(small, record),
    record => (record.name = '漳州支谱'),
    record => (record.ancestor = '先祖'),
  ),
  form(
    'a lineage’s settings',
    () => app.clan.settings(small),
    record => app.clan.saveSettings(small, record),
    record => (record.rankingType = 3 - record.rankingType),
    record => (record.showFields = [...record.showFields!, 'song']),
    record => (record.showFields = record.showFields!.slice(1)),
    record => (record.showChineseTwenty = !record.showChineseTwenty),
  ),
  form(
    'an address',
    () => app.address.get(1),
    app.address.save,
    record => (record.phone = '13800000009'),
    record => (record.detail = '新华西路 2 号'),
  ),
  form(
    'a profile',
    () => app.user2.getBaseInfo(),
    app.user.detailSave,
    record => (record.nickName = '小岚'),
    record => (record.birthDay = '1970-01-05'),
  ),
  form(
    'a hall',
    () => app.hall.getIn(sample, 4),
    record => app.hall.saveIn(sample, record),
    record => (record.name = '陈家宗祠'),
    record => (record.image = '/images/sample/photo-altar-wide.png'),
    record => Object.assign(record.tablets![0]!, { photo: '', birthData: dateOf(1301, 2, 3) }),
  ),
  form(
    'an activity',
    () => app.activity.get(sample, 1),
    record => app.activity.save(sample, record),
    record => (record.date = '2020-05-01'),
    record => (record.introduce = '清明祭祖'),
  ),
  form(
    'a campaign',
    () => app.clanCollect.campaign(sample) as Promise<ApiReply<CollectCampaign>>,
    record => app.clanCollect.saveCampaign(sample, record),
    record => (record.endTime = '2099-01-01'),
    record => (record.config.fields = []),
  ),
  form(
    'a collector',
    () => app.clanCollect.admin.get(1),
    record => app.clanCollect.admin.save(record),
    record => (record.remarks = '二房'),
    record => Object.assign(record, { clanIds: [], clanList: [] }),
  ),
  form(
    'an essay',
    () => app.pw.get(1),
    record => app.pw.save(record),
    record => (record.title = '谱序'),
    record => (record.content = '家之有谱，犹国之有史。'),
  ),
])('two who write $name keep what each of them changed', async ({ useTwice }) => {
  const scopes = [{ clanId: small.clanId, memberIds: [small.ids['甲']!] }]
  const permissions: Right[] = ['projectEditMember', 'projectEditArticle']
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 4, permissions, scopes })
  const { saved, expected } = await useTwice()
  expect(withoutCopies(saved)).toEqual(withoutCopies(expected))
})

test('two who edit one member keep what each of them changed', async () => {
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 3 })
  member('丁').school = '私塾'
  const [one, other] = [await open('丁'), await open('丁')]
  await data(save({ ...one, realName: '阿丁', school: '', isPublicBirth: 0 }))
  as(STRANGER)
  await data(save({ ...other, otherName: '字文德', birthData: dateOf(1950, 1, 2) }))
  expect(member('丁')).toMatchObject({ realName: '阿丁', otherName: '字文德', isPublicBirth: 0 })
  expect(member('丁').birthData).toMatchObject({ year: 1950 })
  expect(member('丁')).not.toHaveProperty('school')
  expect(member('丁')).not.toHaveProperty('original')
})

test('who changes what another has just changed is told, and replaces it by saving again', async () => {
  const mine = { ...(await open('丁')), realName: '小丁', otherName: '字文德', grave: '后山' }
  Object.assign(member('丁'), { realName: '阿丁', otherName: '字文德', job: '塾师' })
  expect(await save(mine)).toMatchObject({
    msg: 0,
    msbox: '常用名（现为“阿丁”）刚被他人修改，再次保存将以您填写的为准',
  })
  expect(member('丁').realName).toBe('阿丁')

  // Somebody else has not been told.
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 3 })
  as(STRANGER)
  expect((await save(mine)).msg).toBe(0)
  as(OWNER)
  member('丁').realName = '老丁'
  expect((await save(mine)).msbox).toContain('老丁')
  await data(save(mine))
  expect(member('丁')).toMatchObject({ realName: '小丁', grave: '后山', job: '塾师' })
})

test('who adds a child or a spouse leaves those alone whom somebody else has added meanwhile', async () => {
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 3 })
  const form = { ...(await open('丁')), id: 0, fatherId: small.ids['庚']!, ranking: 1 }
  for (const [userId, name] of [
    [OWNER, '先'],
    [STRANGER, '后'],
  ] as const) {
    as(userId)
    await data(api.saveIn(small, { ...form, name, rankingText: '长子' }, 'child'))
    const wife = { ...form, name: `${name}氏`, sex: '女', isWife: 1, husbandId: small.ids['庚']! } as const
    await data(api.saveIn(small, wife, 'wife'))
  }
  const placed = ['先', '后', '先氏', '后氏'].map(name => member(name))
  expect(placed.map(({ ranking }) => ranking)).toEqual([1, 2, 1, 2])
  expect(placed.slice(0, 2).map(({ rankingText }) => rankingText)).toEqual(['长子', '次子'])
  // The elder brothers whom this form still counts are gone.
  await data(api.saveIn(small, { ...form, name: '季', ranking: 5, rankingText: '五子' }, 'child'))
  expect(member('季').rankingText).toBe('三子')
})

async function propose(name: string, changes: Partial<CorrectionRequest>, opened?: MemberRecord) {
  const record = opened ?? (await open(name))
  const form = { ...record, id: 0, memberId: record.id, memberStatus: record.status, status: 0, content: '' }
  await data(api.saveCorrection({ ...form, ...changes } as CorrectionRequest))
  return db(corrections).all.at(-1)!.id
}

async function accept(id: number) {
  const { input } = await data(api.correctionDetail(id))
  await data(api.correctionAccept(id))
  await data(api.save(input, 'child'))
}

test('a correction changes what it proposes, however much older it is than the rest', async () => {
  as(STRANGER)
  Object.assign(member('丁'), { school: '私塾', realName: '阿丁' })
  const birthPlace = await propose('丁', { birthPlace: '漳州', school: '' })
  as(12)
  const realName = await propose('丁', { realName: '小丁' })
  as(OWNER)
  await data(save({ ...(await open('丁')), status: 1, deathData: dateOf(1999, 8, 12) }))
  await accept(birthPlace)
  await accept(realName)
  expect(member('丁')).toMatchObject({ status: 1, birthPlace: '漳州', realName: '小丁' })
  expect(member('丁').deathData).toMatchObject({ year: 1999 })
  expect(member('丁')).not.toHaveProperty('school')
})

test('an accepted correction is its writer’s work on the day when it was accepted', async () => {
  const done = async () => {
    as(STRANGER)
    const lists = await Promise.all([0, 1].map(kind => data(app.task.getList(kind))))
    return lists.flat().flatMap(({ name, progress }) => (/族员/.test(name) ? [progress] : []))
  }
  db(operationLog).remove(() => true)
  db(corrections).remove(() => true)
  as(STRANGER)
  const id = await propose('丁', { birthPlace: '漳州' })
  expect(await done()).toEqual([0, 0])
  as(OWNER)
  await accept(id)
  expect(await done()).toEqual([1, 1])
  db(corrections).get(id)!.acceptTime = `${day(-1)} 23:59:00`
  expect(await done()).toEqual([0, 1])
})

test('a correction proposes what its writer changed, though the form was opened long before', async () => {
  as(STRANGER)
  const seen = await open('丁')
  as(OWNER)
  await data(save({ ...(await open('丁')), status: 1, deathData: dateOf(1999, 8, 12), grave: '东山' }))
  as(STRANGER)
  const id = await propose('丁', { birthPlace: '漳州' }, seen)
  as(OWNER)
  await accept(id)
  expect(member('丁')).toMatchObject({ status: 1, grave: '东山', birthPlace: '漳州' })
})

test('a correction is accepted with the save, which names once what was written since its writer saw the member', async () => {
  Object.assign(member('丁'), { birthData: dateOf(1950, 1, 2), isPublicBirth: 0, job: '塾师' })
  as(STRANGER)
  const changes = { grave: '后山', birthData: dateOf(1951, 1, 2), job: '医师' }
  await propose('丁', changes)
  Object.assign(member('丁'), { grave: '东山', school: '私塾' })
  // Her form still shows her own proposal, and not what the member has by now.
  const id = await propose('丁', changes)
  as(OWNER)
  const { input } = await data(api.correctionDetail(id))
  member('丁').realName = '阿丁'
  const confirm = async () => {
    await data(api.correctionAccept(id, '好'))
    return api.save(input, 'child')
  }
  expect(await confirm()).toMatchObject({
    msg: 0,
    msbox: '葬于（现为“东山”）在提出纠正后又有修改，再次通过将以纠正的内容为准',
  })
  // Until then nobody is told that it was accepted.
  expect(db(corrections).get(id)).toMatchObject({ status: 0 })
  expect(await confirm()).toMatchObject({ msg: 1 })
  expect(member('丁')).toMatchObject({ ...changes, school: '私塾', realName: '阿丁' })
  expect(db(corrections).get(id)).toMatchObject({ status: 1, feedback: '好' })
})

test('the age at death follows from both dates, whoever has corrected them, unless somebody typed it', async () => {
  const known = {
    status: 1,
    birthData: dateOf(1900, 1, 1),
    deathData: dateOf(1980, 1, 1),
    lifeTime: 81,
  } as const
  const [birthData, deathData] = [dateOf(1910, 1, 1), dateOf(1990, 1, 1)]
  const correctBirth = async () => data(save({ ...(await open('丁')), birthData, lifeTime: 71 }))
  Object.assign(member('丁'), known)
  const opened = await open('丁')
  await correctBirth()
  await data(save({ ...opened, deathData, lifeTime: 91 }))
  expect(member('丁')).toMatchObject({ birthData, deathData, lifeTime: 81 })

  Object.assign(member('丁'), known)
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 8 })
  as(STRANGER)
  const id = await propose('丁', { deathData, lifeTime: 91 })
  as(OWNER)
  await correctBirth()
  await accept(id)
  expect(member('丁')).toMatchObject({ birthData, deathData, lifeTime: 81 })

  Object.assign(member('丁'), known)
  const other = await open('丁')
  await data(save({ ...(await open('丁')), status: 0, deathData: null, lifeTime: 0 }))
  await data(save({ ...other, birthData, lifeTime: 71 }))
  expect(member('丁')).not.toHaveProperty('lifeTime')
})

test('an age at death that somebody has typed, as it stands on a grave, is never counted anew without a word', async () => {
  const known = { status: 1, birthData: dateOf(1900, 1, 1), deathData: dateOf(1980, 1, 1) } as const
  const deathData = dateOf(1990, 1, 1)
  Object.assign(member('丁'), known, { lifeTime: 81 })
  const opened = await open('丁')
  await data(save({ ...(await open('丁')), lifeTime: 83 }))
  const msbox = '享年刚被他人修改，再次保存将以您填写的为准'
  expect(await save({ ...opened, deathData, lifeTime: 91 })).toMatchObject({ msg: 0, msbox })

  // Who may not read the birthday doesn't see the age either.
  Object.assign(member('丁'), { isPublicBirth: 0 })
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 8 })
  as(STRANGER)
  const id = await propose('丁', { deathData })
  as(OWNER)
  await accept(id)
  expect(member('丁')).toMatchObject({ deathData, lifeTime: 83 })
})

test('a correction that somebody refuses before the member is saved changes nothing', async () => {
  as(STRANGER)
  const id = await propose('丁', { grave: '后山' })
  as(OWNER)
  const { input } = await data(api.correctionDetail(id))
  await data(api.correctionAccept(id))
  db(places).add({ projectId: small.projectId, userId: STRANGER, role: 3 })
  as(STRANGER)
  await data(api.correctionReject(id))
  as(OWNER)
  expect(await api.save(input, 'child')).toMatchObject({ msg: 0, msbox: '该纠正已审核过了' })
  expect(member('丁')).not.toHaveProperty('grave')
})

test('a correction of the sex leaves the order of birth, also of who was added before it is accepted', async () => {
  as(STRANGER)
  const id = await propose('庚', { sex: '女', rankingText: '长女' })
  const picked = await propose('丙', { sex: '男', rankingText: '长子' })
  as(OWNER)
  const daughter = { ...(await open('丙')), id: 0, name: '辛', fatherId: small.ids['己']!, ranking: 1 }
  await data(save(daughter))
  await accept(id)
  expect([member('庚').rankingText, member('辛').rankingText]).toEqual(['长女', '次女'])
  await accept(picked)
  expect(['丙', '甲', '乙'].map(name => member(name).rankingText)).toEqual(['长子', '次子', '三子'])
})

test('a month or day that its calendar lacks is stored as unknown, with the text that was written', async () => {
  const save = async (birthData: DatePickerValue) => {
    await data(api.saveIn(small, { ...(await open('丁')), birthData }, 'child'))
    const { value, month, day } = member('丁').birthData!
    return [value, month, day]
  }
  const lunar = { ...dateOf(1933, 5, 3), value: '癸酉年闰五月初三' }
  expect(await save({ ...lunar, month: -5 })).toEqual([lunar.value, -5, 3])
  expect(await save({ ...lunar, month: 99 })).toEqual([lunar.value, 0, 0])
  expect(await save({ ...lunar, month: -6 })).toEqual([lunar.value, 0, 0])
  expect(await save({ ...dateOf(1990, 2, 28), day: 30 })).toEqual(['1990年2月28日', 2, 0])
})

test('a pending correction opens again as the member is now, with what it proposes', async () => {
  as(STRANGER)
  member('丁').realName = '阿丁'
  await propose('丁', { realName: '', memberStatus: 1 })
  Object.assign(member('丁'), { job: '塾师', realName: '老丁' })
  expect(await data(api.getCorrection(small.ids['丁']!))).toMatchObject({
    job: '塾师',
    realName: '',
    memberStatus: 1,
  })
})
