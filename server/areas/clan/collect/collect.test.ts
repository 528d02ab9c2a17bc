import { expect, test } from 'vitest'
import { api } from '@/api'
import clanCollect from '@/api/clanCollect'
import clan from '@/api/clan'
import type { Household } from '@/types/collect'
import type { FamilyScope } from '@/types/common'
import { notices } from '../../../base/notify'
import { stamp } from '../../../base/time'
import { STRANGER, useSmallFamily } from '../../../family/fixture'
import { endPlace, join } from '../../../family/access'
import { lineages, members, places } from '../../../family/records'
import { people } from '../../../sample/people'
import { contents } from '../../content/records'
import { campaigns, collectors, households } from './records'

const small = useSmallFamily()
const { db, as } = small
const OWNER = people.chenXiaolan.id
const RELATIVE = people.huangMeiling.id
const COLLECTOR = people.linGuohua

const campaign = {
  title: '编委会',
  description: '请登记',
  endTime: '2099-01-01',
  shareImage: '/uploads/a.png',
}
const begin = () => clanCollect.saveCampaign(small, campaign)
const current = async () => (await clanCollect.campaign(small)).data!

const PHONE = '13900000007'

async function register(fields: Partial<Household> = {}, family: FamilyScope = small) {
  const { id: collectId } = await current()
  const place = { province: '福建省', city: '泉州市', county: '安溪县', countyId: 1, town: '镇', townId: 1 }
  const head = { name: '陈有福', phone: PHONE, sex: '男', generation: 3, village: '村' } as const
  const form = { id: 0, clanId: null, adminId: null, collectId, ...place, ...head, ...fields } as const
  return (await clanCollect.family.register(family, form)).data!
}
const { get: read, finish } = clanCollect.family

test('a private family answers strangers only what registering needs, and only while it collects', async () => {
  small.family().appConfig.privacyType = 0
  as(STRANGER)
  const asked = () =>
    Promise.all([clan.settings(small), clanCollect.generations(small, 1), clanCollect.area(small)])
  expect((await asked()).map(({ msg }) => msg)).toEqual([0, 0, 0])
  expect(await begin()).toMatchObject({ msg: 405 })
  as(OWNER)
  expect(await begin()).toMatchObject({ msg: 1 })
  expect(await begin()).toMatchObject({ msg: 1 })
  expect(db(contents).where(row => row.contentType === 5 && row.projectId === small.projectId)).toHaveLength(
    1,
  )
  as(STRANGER)
  expect((await asked()).map(({ msg }) => msg)).toEqual([1, 1, 1])
})

test('a household is its own people’s, until its link or its phone number lets somebody in', async () => {
  await begin()
  as(RELATIVE)
  const id = await register()
  const { inviteKey } = (await read(id, true)).data!
  // As it was typed, before forms took out the gaps.
  const phone = '139 0000-0007'
  db(households).get(id)!.phone = phone
  as(STRANGER)
  for (const key of [undefined, 'guessed']) expect(await read(id, true, key)).toMatchObject({ msg: 405 })
  expect(await clanCollect.member.tree(id)).toMatchObject({ msg: 405 })

  const { id: collectId } = await current()
  as(COLLECTOR.id)
  for (const phone of ['1', '2', '3', '4', '5', PHONE])
    expect((await clanCollect.family.check(collectId, '陈有福', 3, phone)).data).toMatchObject([
      { phone: '139****0007' },
    ])
  as(STRANGER)
  const named = await clanCollect.family.check(collectId, '陈有福', 3, '13900000008')
  expect(named.data).toMatchObject([{ id, phone: '139****0007' }])
  expect(await read(id, true)).toMatchObject({ msg: 405 })
  expect((await clanCollect.family.check(collectId, '陈有福', 3, PHONE)).data).toMatchObject([{ phone }])
  const seen = (await read(id, true)).data!
  expect(seen).toMatchObject({ isAssist: false, isManager: false })
  expect(seen.inviteKey).toBeUndefined()
  expect(await finish(id)).toMatchObject({ msg: 405 })

  expect((await read(id, true, inviteKey)).data).toMatchObject({ isAssist: true })
  expect(await finish(id)).toMatchObject({ msg: 1 })
  expect(await clanCollect.family.delete(id)).toMatchObject({ msg: 0 })
  as(OWNER)
  expect((await clanCollect.member.tree(id)).data).toMatchObject({ fullName: '陈有福', isMain: 1 })
})

test('a collector accepts with the right phone and looks after her lineages, not after the campaign', async () => {
  await begin()
  const { id: collectId } = await current()
  const collector = {
    id: 0,
    collectId,
    name: '林',
    phone: COLLECTOR.phone,
    remarks: '',
    clanIds: [small.clanId],
  }
  expect(await clanCollect.admin.save(collector)).toMatchObject({ msg: 1 })
  const { id } = db(collectors).find(row => row.collectId === collectId)!
  as(STRANGER)
  expect((await clanCollect.admin.get(id)).data).toMatchObject({ phone: '', remarks: null })
  expect(await clanCollect.admin.bind(id, COLLECTOR.phone)).toMatchObject({ msg: 0 })
  const theirs = await register({ adminId: id })
  const others = await register()

  as(COLLECTOR.id)
  expect(await clanCollect.admin.bind(id, COLLECTOR.phone)).toMatchObject({ msg: 1 })
  const seen = async (isInit: boolean) => (await clanCollect.campaign(small, null, isInit)).data!
  expect(await seen(true)).toMatchObject({ adminId: id, familyCount: 1 })
  expect(await seen(false)).toMatchObject({ adminId: id, familyCount: 2 })
  for (const one of [theirs, others]) expect((await read(one, true)).data).toMatchObject({ isManager: true })
  expect(await clanCollect.admin.list(collectId)).toMatchObject({ msg: 405 })
  expect(await begin()).toMatchObject({ msg: 405 })

  as(OWNER)
  await clanCollect.admin.save({ ...collector, id, clanIds: [] })
  as(COLLECTOR.id)
  expect(await read(theirs, true)).toMatchObject({ msg: 405 })
})

test('households that a collector registered for others stay with the family, and his own with him', async () => {
  await begin()
  const { id: collectId } = await current()
  const form = { id: 0, collectId, name: '林', phone: COLLECTOR.phone, remarks: '', clanIds: null }
  await clanCollect.admin.save(form)
  const { id: adminId } = db(collectors).find(row => row.collectId === collectId)!
  as(COLLECTOR.id)
  await clanCollect.admin.bind(adminId, COLLECTOR.phone)
  const own = await register({ adminId, phone: COLLECTOR.phone })
  const others = await register({ adminId })
  const { inviteKey } = (await read(others, true)).data!
  as(OWNER)
  expect(await clanCollect.admin.delete(adminId)).toMatchObject({ msg: 1 })
  expect(db(households).get(others)).toMatchObject({ createUserId: OWNER })

  as(COLLECTOR.id)
  expect((await read(own, true)).data).toMatchObject({ createUserId: COLLECTOR.id })
  for (const key of [undefined, inviteKey]) expect(await read(others, true, key)).toMatchObject({ msg: 405 })
  expect(await clanCollect.family.delete(others)).toMatchObject({ msg: 405 })
})

test('who leaves the family has nothing more to do with others’ households', async () => {
  await begin()
  const { id: collectId } = await current()
  as(RELATIVE)
  const [helped, found] = [await register(), await register({ name: '陈有禄' })]
  const { inviteKey } = (await read(helped, true)).data!
  join(db, STRANGER, small.projectId)
  as(STRANGER)
  const registered = await register({ name: '陈有寿' })
  await read(helped, true, inviteKey)
  await clanCollect.family.check(collectId, '陈有禄', 3, '')
  const seen = async () =>
    (await Promise.all([helped, found, registered].map(id => read(id, true, inviteKey)))).map(
      ({ msg }) => msg,
    )
  expect(await seen()).toEqual([1, 1, 1])
  expect(await api.projectBind.quit(small, STRANGER)).toMatchObject({ msg: 1 })
  expect(await seen()).toEqual([405, 405, 405])
})

test('a relative who had a role for a while goes on with the households from before, and with no others', async () => {
  await begin()
  const { id: collectId } = await current()
  as(RELATIVE)
  const [helped, found] = [await register(), await register({ name: '陈有禄' })]
  const { inviteKey } = (await read(helped, true)).data!
  as(STRANGER)
  const fathers = await register()
  db(households).get(fathers)!.createTime = '2026-01-01 08:00:00'
  await read(helped, true, inviteKey)
  const role = { projectId: small.projectId, userId: STRANGER, role: 4, createTime: stamp() } as const
  const place = db(places).add({ ...role, permissions: [], scopes: [] })
  const others = await register()
  await clanCollect.family.check(collectId, '陈有禄', 3, '')
  const seen = () => Promise.all([fathers, helped, others, found].map(async id => (await read(id, true)).msg))
  expect(await seen()).toEqual([1, 1, 1, 1])
  endPlace(db, place)
  expect(await seen()).toEqual([1, 1, 405, 405])
})

test.each([
  ['陈', '陈阳', '陈'],
  ['陈', '欧阳秀兰', '欧阳'],
  ['欧', '欧阳明', '欧'],
  ['范姜', '范姜群', '范姜'],
  ['陈', '𠮷小明', '𠮷'],
  ['陈', '林秀英 Lim Siew Eng', '林'],
  ['Li', 'Li wei ming', 'Li'],
  ['Li', 'Lim Wei Ming', 'Lim'],
])('in a lineage %s, the head %s has the surname %s', async (surname, name, firstName) => {
  await begin()
  db(lineages).get(small.clanId)!.firstName = surname
  const { data: head } = await clanCollect.member.tree(await register({ name }))
  expect(head).toMatchObject({ firstName, fullName: name })
})

test('a household without a phone opens to nobody who names none', async () => {
  await begin()
  const { id: collectId } = await current()
  const id = await register()
  db(households).get(id)!.phone = ''
  as(STRANGER)
  await clanCollect.family.check(collectId, '陈有福', 3, '')
  expect(await read(id, true)).toMatchObject({ msg: 405 })
})

test('a collector’s link leads to her lineages, and credits her with nothing else', async () => {
  await begin()
  const { id: _, ...lineage } = db(lineages).get(small.clanId)!
  const other = db(lineages).add(lineage).id
  const { id: collectId } = await current()
  const collector = { id: 0, collectId, name: '林', phone: COLLECTOR.phone, remarks: '', clanIds: [other] }
  await clanCollect.admin.save(collector)
  await clanCollect.admin.save({ ...collector, phone: PHONE, clanIds: null })
  const [adminId, everywhere] = db(collectors)
    .where(row => row.collectId === collectId)
    .map(({ id }) => id)

  as(RELATIVE)
  const offered = async (admin?: number) =>
    (await clanCollect.campaign(small, admin)).data!.clanList!.map(({ id }) => id)
  expect([await offered(), await offered(adminId)]).toEqual([[small.clanId, other], [other]])
  const registered = async (family: FamilyScope, clanId: number | null) => {
    const id = await register({ adminId, clanId }, family)
    const { clanId: joined, adminId: credited } = db(households).get(id)!
    return [joined, credited]
  }
  expect(await registered({ projectId: small.projectId }, null)).toEqual([other, adminId])
  expect(await registered(small, null)).toEqual([small.clanId, null])

  as(COLLECTOR.id)
  await clanCollect.admin.bind(adminId!, COLLECTOR.phone)
  expect([await offered(), await offered(everywhere)]).toEqual([[other], [other]])

  // A household that she has found elsewhere stays open to her as long as she collects.
  const elsewhere = db(households).find(({ clanId }) => clanId === small.clanId)!.id
  await clanCollect.family.check(collectId, '陈有福', 3, '')
  expect(await read(elsewhere, true)).toMatchObject({ msg: 1 })
  as(OWNER)
  await clanCollect.admin.delete(adminId!)
  as(COLLECTOR.id)
  expect(await read(elsewhere, true)).toMatchObject({ msg: 405 })
})

test('only who looks after the whole family runs its collection', async () => {
  const { id: _, ...lineage } = db(lineages).get(small.clanId)!
  const other = db(lineages).add(lineage).id
  const whole = { clanId: small.clanId, memberIds: [] as number[] }
  const { projectId } = small
  const place = db(places).add({
    projectId,
    userId: STRANGER,
    role: 4,
    permissions: ['projectEditCollect'],
    scopes: [whole],
  })
  as(STRANGER)
  // The form for a new one would open in vain.
  expect(await clanCollect.campaign(small)).toMatchObject({ msg: 0 })
  as(OWNER)
  await begin()
  as(STRANGER)
  const results = []
  for (const scopes of [
    [whole],
    [whole, { clanId: other, memberIds: [small.ids['甲']!] }],
    [whole, { clanId: other, memberIds: [] }],
  ]) {
    place.scopes = scopes
    results.push([(await current()).isHelper, (await begin()).msg])
  }
  expect(results).toEqual([
    [true, 405],
    [true, 405],
    [false, 1],
  ])
})

test('a void household comes back as it was, and who registered it is told; a linked one stays', async () => {
  await begin()
  as(RELATIVE)
  const id = await register()
  await finish(id)
  as(OWNER)
  await clanCollect.family.disable(id)
  expect(await finish(id)).toMatchObject({ msg: 0 })
  await clanCollect.family.recover(id)
  expect(db(households).get(id)?.status).toBe(1)
  expect(
    db(notices)
      .where(({ userId }) => userId === RELATIVE)
      .map(({ content }) => content),
  ).toEqual(['您登记的户主为「陈有福」的家庭已作废。', '您登记的户主为「陈有福」的家庭已恢复。'])
  db(households).get(id)!.status = 2
  expect(await clanCollect.family.disable(id)).toMatchObject({ msg: 0 })
})

test('after the deadline only who looks after a household goes on with it, and nobody registers another', async () => {
  await begin()
  as(RELATIVE)
  const id = await register()
  const household = (await read(id, true)).data!
  const head = (await clanCollect.member.get((await clanCollect.member.tree(id)).data!.id)).data!
  db(campaigns).get(household.collectId)!.endTime = '2001-01-01'
  const late = { msg: 0, msbox: '此次采丁已结束' }
  const attempts = async () => [
    await clanCollect.family.check(household.collectId, '陈有福公', 4, '2'),
    await clanCollect.family.register(small, { ...household, name: '陈有福公', generation: 4, phone: '2' }),
    await clanCollect.member.save(head),
    await finish(id),
    await clanCollect.family.register(small, { ...household, id: 0 }),
  ]
  expect(await attempts()).toMatchObject([late, late, late, late, late])
  as(OWNER)
  expect(await attempts()).toMatchObject([{ msg: 1 }, { msg: 1 }, { msg: 1 }, { msg: 1 }, late])
})

test('a household joins the lineage that was named, and who looks after both lineages can move it', async () => {
  await begin()
  const { id: _, ...lineage } = db(lineages).get(small.clanId)!
  const other = db(lineages).add(lineage).id
  const { id: collectId } = await current()
  const collector = {
    id: 0,
    collectId,
    name: '林',
    phone: COLLECTOR.phone,
    remarks: '',
    clanIds: [small.clanId],
  }
  await clanCollect.admin.save(collector)
  const { id: adminId } = db(collectors).find(row => row.collectId === collectId)!
  as(RELATIVE)
  const id = await register({ adminId })
  const household = (await read(id, true)).data!
  const unnamed = { projectId: small.projectId }
  expect(
    await clanCollect.family.register(unnamed, { ...household, id: 0, clanId: null, adminId: null }),
  ).toMatchObject({
    msg: 0,
    msbox: '请选择分支',
  })

  const moved = async () => {
    const { msg } = await clanCollect.family.register(small, { ...household, clanId: other })
    const { clanId, adminId } = db(households).get(id)!
    return [msg, clanId, adminId]
  }
  // Her form may be older than a move.
  expect(await moved()).toEqual([1, small.clanId, adminId])
  as(COLLECTOR.id)
  await clanCollect.admin.bind(adminId, COLLECTOR.phone)
  expect(await moved()).toEqual([405, small.clanId, adminId])
  as(OWNER)
  expect(await moved()).toEqual([1, other, null])
})

test('who corrects a registration keeps what others have written in it since', async () => {
  await begin()
  as(RELATIVE)
  const id = await register()
  const open = async () => (await read(id, true)).data!
  const older = await open()
  as(OWNER)
  await clanCollect.family.register(small, {
    ...(await open()),
    phone: '2',
    town: '石桥镇',
    village: '上林村',
  })
  as(RELATIVE)
  await clanCollect.family.register(small, { ...older, name: '陈有禄', generation: 4 })
  expect(await open()).toMatchObject({
    name: '陈有禄',
    generation: 4,
    phone: '2',
    town: '石桥镇',
    village: '上林村',
  })
})

test('a lineage stays while relatives are registered in it; void households outlive it', async () => {
  await begin()
  const { id: _, ...lineage } = db(lineages).get(small.clanId)!
  const clanId = db(lineages).add(lineage).id
  const family = { ...small, clanId }
  as(RELATIVE)
  const id = await register({}, family)
  as(OWNER)
  expect(await api.project.clan.remove(family)).toMatchObject({
    msg: 0,
    msbox: expect.stringContaining('1户'),
  })
  await clanCollect.family.disable(id)
  expect(await api.project.clan.remove(family)).toMatchObject({ msg: 1 })
  await clanCollect.family.recover(id)
  expect((await read(id, true)).data).toMatchObject({ clanId: null, status: 0, isManager: true })
  as(RELATIVE)
  const household = (await read(id, true)).data!
  await clanCollect.family.register(small, { ...household, clanId: small.clanId })
  expect((await read(id, true)).data).toMatchObject({ clanId: small.clanId })
})

test('relatives choose among generations that exist, which tell what their names share', async () => {
  expect(await clanCollect.saveCampaign(small, { ...campaign, startGeneration: 201 })).toMatchObject({
    msg: 0,
  })
  expect(await clanCollect.saveCampaign(small, { ...campaign, startGeneration: 200 })).toMatchObject({
    msg: 1,
  })
  expect((await clanCollect.generations(small, 200)).data).toHaveLength(1)

  const { 甲, 乙, 丙, 丁 } = small.ids
  for (const [id, name] of [
    [甲, '德文'],
    [乙, '德武'],
    [丙, '秀兰'],
    [丁, '昌明'],
  ] as const)
    db(members).get(id)!.name = name
  db(members).get(丁)!.bei = '永'
  const characters = async (clanId: number) =>
    (await clanCollect.generations({ ...small, clanId }, 1)).data!.slice(0, 4).map(({ bei }) => bei)
  expect(await characters(small.clanId)).toEqual([[], ['德'], ['永'], []])
  // Another family's are its own.
  expect(await characters(1)).toEqual([[], [], [], []])
  // 德武 went to another house, and stands in both.
  db(members).get(丙)!.name = '德武'
  expect(await characters(small.clanId)).toEqual([[], ['德'], ['永'], []])
})
