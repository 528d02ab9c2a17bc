import { expect, test } from 'vitest'
import clanCollect from '@/api/clanCollect'
import { HouseholdStatus, type CollectedMember, type HouseholdMember } from '@/types/collect'
import { useSmallFamily } from '../../../family/fixture'
import { people } from '../../../sample/people'
import { lineages } from '../../../family/records'
import { dateOf } from '../../../sample/lineage'
import { registerHousehold } from './fixture'
import { households } from './records'

const small = useSmallFamily()
const { db, as } = small
const { member, family } = clanCollect

const add = (familyId: number, form: Partial<CollectedMember>) =>
  member.save({ id: 0, familyId, firstName: '陈', relation: '生', ...form } as CollectedMember)

const children = ({ children }: HouseholdMember) =>
  children!.map(({ fullName, rankingText, rankingOfSex }) => [fullName, rankingText, rankingOfSex])

test('sons and daughters keep their own ranks where they are ranked apart', async () => {
  const id = await registerHousehold(small)
  const tree = async () => (await member.tree(id, 2)).data!
  const { id: fatherId } = await tree()
  for (const [name, sex, ranking, rankingText] of [
    ['大', '男', 1, '长子'],
    ['芳', '女', 1, '长女'],
    ['小', '男', 2, '次子'],
  ] as const)
    await add(id, { fatherId, name, sex, ranking, rankingText })
  expect(children(await tree())).toEqual([
    ['陈大', '长子', 0],
    ['陈芳', '长女', 0],
    ['陈小', '次子', 1],
  ])
  const youngest = (await tree()).children![2]!.id
  await member.childRanking(youngest, 1, 2)
  expect(children(await tree())).toEqual([
    ['陈小', '长子', 0],
    ['陈大', '次子', 1],
    ['陈芳', '长女', 0],
  ])
  // The lineage's own rule counts where the app names none.
  db(lineages).get(small.clanId)!.settings.rankingType = 1
  expect((await member.tree(id)).data!.children!.map(({ rankingOfSex }) => rankingOfSex)).toEqual([0, 1, 2])
})

test('a forgotten eldest comes first, and a daughter who is a son gets the rank of her place', async () => {
  const id = await registerHousehold(small)
  const tree = async () => (await member.tree(id, 2)).data!
  const { id: fatherId } = await tree()
  for (const [name, sex, rankingText] of [
    ['芳', '女', '长女'],
    ['大', '男', '长子'],
    ['伯', '男', '长子'],
  ] as const)
    await add(id, { fatherId, name, sex, rankingText })
  const ranks = async () => (await tree()).children!.map(child => child.fullName.slice(1) + child.rankingText)
  expect(await ranks()).toEqual(['芳长女', '伯长子', '大次子'])
  const { data: daughter } = await member.get((await tree()).children![0]!.id)
  // The form only changes the word for the sex.
  await member.save({ ...daughter!, sex: '男', rankingText: '长子' })
  expect(await ranks()).toEqual(['芳长子', '伯次子', '大三子'])
  expect(await add(id, { husbandId: fatherId, name: '某', sex: '男' })).toMatchObject({ msg: 0 })
})

test('who stays moves up when somebody is deleted, and no relative is added to who is gone', async () => {
  const id = await registerHousehold(small)
  const root = async () => (await member.tree(id)).data!
  const { id: head } = await root()
  await add(id, { childId: head, name: '父', sex: '男' })
  const { id: fatherId } = await root()
  await add(id, { fatherId, name: '二', sex: '男', rankingText: '次子' })
  await add(id, { fatherId, name: '三', sex: '男', rankingText: '三子' })
  await member.delete((await root()).children![1]!.id)
  expect(children(await root()).map(([name, rank]) => [name, rank])).toEqual([
    ['陈有福', '长子'],
    ['陈三', '次子'],
  ])

  await member.delete((await root()).children![1]!.id)
  await member.delete(fatherId)
  const mother = { childId: head, husbandId: fatherId, sex: '女', name: '母' } as const
  expect(await add(id, mother)).toMatchObject({ msg: 0, msbox: '族员不存在或已删除' })
  expect((await root()).id).toBe(head)
})

test('who is married is not deleted, and whose sex is corrected has spouses of the other', async () => {
  const id = await registerHousehold(small)
  const { id: fatherId } = (await member.tree(id)).data!
  await add(id, { fatherId, name: '大', sex: '男', rankingText: '长子' })
  const child = async () => (await member.tree(id)).data!.children![0]!
  const { id: husbandId } = await child()
  await add(id, { husbandId, name: '妻', sex: '女', relation: '配', rankingText: '次女' })
  expect(await member.delete(husbandId)).toMatchObject({ msg: 0, msbox: '该族员还有配偶，不能删除' })
  const { data: son } = await member.get(husbandId)
  await member.save({ ...son!, sex: '女' })
  const spouseId = (await child()).wife![0]!.id
  expect((await member.get(spouseId)).data).toMatchObject({ sex: '男', relation: '适', rankingText: '次子' })
  expect(await member.delete(spouseId)).toMatchObject({ msg: 1 })
  expect(await member.delete(husbandId)).toMatchObject({ msg: 1 })
})

test('a form that was opened with another head changes the household, and not who its head is now', async () => {
  const id = await registerHousehold(small)
  const { id: fatherId } = (await member.tree(id)).data!
  await add(id, { fatherId, name: '大', sex: '男', rankingText: '长子' })
  await add(id, { husbandId: fatherId, name: '妻', sex: '女', relation: '配' })
  const seen = (await family.get(id, false)).data!
  const [son] = (await member.tree(id)).data!.children!
  await member.setmain(id, son!.id)
  const refused = { msg: 0, msbox: '户主已改为陈大，请重新打开后再修改户主信息' }
  for (const change of [{ name: '陈友福' }, { sex: '女' as const }, { generation: 5 }])
    expect(await family.register(small, { ...seen, ...change })).toMatchObject(refused)
  expect(await family.register(small, { ...seen, phone: '2' })).toMatchObject({ msg: 1 })
  expect((await family.get(id, false)).data).toMatchObject({ name: '陈大', phone: '2', generation: 4 })

  const again = (await family.get(id, false)).data!
  expect(await family.register(small, { ...again, name: '陈达', sex: '女' })).toMatchObject({ msg: 1 })
  const { fullName, children, wife } = (await member.tree(id)).data!
  expect([fullName, wife![0]!.sex, children![0]!.fullName, children![0]!.rankingText]).toEqual([
    '陈有福',
    '女',
    '陈达',
    '长女',
  ])
  db(households).get(id)!.status = HouseholdStatus.linked
  expect(await family.delete(id)).toMatchObject({ msg: 0, msbox: '已关联的家庭不能删除' })
})

test.each([
  [
    'Muhammad Abdullah Ibrahim',
    'Al Rashid Muhammad Yusuf',
    'Muhammad Abdullah Ibrahim Al Rashid Muhammad Yusuf',
  ],
  // So older households are called.
  ['Tan', 'ah kow', 'Tanah kow'],
])('a corrected address leaves the head’s name %s %s as it is', async (firstName, name, whole) => {
  const id = await registerHousehold(small)
  const { data: head } = await member.get((await member.tree(id)).data!.id)
  await member.save({ ...head!, firstName, name })
  db(households).get(id)!.name = whole
  const { data: household } = await family.get(id, true)
  await family.register(small, { ...household!, village: '新村' })
  expect((await member.get(head!.id)).data).toMatchObject({ firstName, name })
  expect(db(households).get(id)).toMatchObject({ name: whole, village: '新村' })
})

test('a head who is entered without a surname has that of the lineage', async () => {
  db(lineages).get(small.clanId)!.firstName = '欧阳'
  const id = await registerHousehold(small, { name: '守信' })
  const head = async () => (await member.get((await member.tree(id)).data!.id)).data
  expect(await head()).toMatchObject({ firstName: '欧阳', name: '守信' })
  const household = async () => (await family.get(id, true)).data!
  const { collectId, name } = await household()
  expect(name).toBe('欧阳守信')
  expect((await family.check(collectId, '守信', 3, '1')).data).toMatchObject([{ id }])
  for (const [typed, firstName, given] of [
    ['守义', '欧阳', '守义'],
    ['守义', '守', '义'],
    ['李明', '李', '明'],
  ] as const) {
    await family.register(small, { ...(await household()), name: typed })
    expect(await head()).toMatchObject({ firstName, name: given })
    expect((await household()).name).toBe(firstName + given)
  }
})

test('the preview tells a life as the book does', async () => {
  const id = await registerHousehold(small)
  const { id: fatherId } = (await member.tree(id)).data!
  const died = { otherName: '字文德', deathData: dateOf(1999, 8, 12), grave: '后山' }
  await add(id, { fatherId, name: '大', sex: '男', rankingText: '长子', status: 1, ...died })
  await add(id, { fatherId, name: '小', sex: '男', rankingText: '次子', status: 0, ...died })
  const [, sons] = (await member.list(id)).data!
  expect(sons!.list!.map(({ showText }) => showText)).toEqual([
    '有福长子，字文德，卒于1999年8月12日，葬后山。',
    '有福次子，字文德。',
  ])
})

test('heirs are called so, and a daughter who has a husband is no unmarried one', async () => {
  const id = await registerHousehold(small)
  const root = async () => (await member.tree(id)).data!
  const { id: fatherId } = await root()
  for (const relation of ['承嗣', '兼祧', '出嗣'])
    await add(id, { fatherId, name: relation, sex: '女', relation })
  const { children } = await root()
  expect(children!.map(({ relation }) => relation)).toEqual(['嗣', '祧', '出嗣'])
  const unmarried = async () => (await clanCollect.campaign(small)).data!.unMarriedWomenCount
  expect(await unmarried()).toBe(3)
  await add(id, { husbandId: children![0]!.id, firstName: '李', name: '明', sex: '男' })
  expect(await unmarried()).toBe(2)
})

test('a form tells who somebody is, not where they stand', async () => {
  const id = await registerHousehold(small)
  const head = (await member.tree(id)).data!
  await add(id, { husbandId: head.id, firstName: '李', name: '氏', sex: '女' })
  const [wife] = (await member.tree(id)).data!.wife!
  const mothers = async () => (await member.mothers(null, head.id)).data!.map(({ value }) => value)
  expect(await mothers()).toEqual([0, wife!.id])
  const birthData = { type: 1, value: '1990年', year: 1990 } as CollectedMember['birthData']
  await add(id, { fatherId: head.id, motherId: wife!.id, name: '大', sex: '男', birthData, grave: '山' })
  const child = (await member.get((await member.tree(id)).data!.children![0]!.id)).data!
  expect(child).toMatchObject({ motherId: wife!.id, birthData, grave: '山', generation: 4 })

  const forged = { fatherId: 0, isMain: 1, generation: 1, motherId: 999, name: { a: 1 }, wife: 'x' }
  const { birthData: _, grave: __, ...cleared } = child
  expect(await member.save({ ...cleared, ...forged } as unknown as CollectedMember)).toMatchObject({ msg: 1 })
  const now = (await member.get(child.id)).data!
  expect(now).toMatchObject({ fatherId: head.id, motherId: 0, isMain: 0, generation: 4 })
  for (const key of ['birthData', 'grave', 'wife']) expect(now).not.toHaveProperty(key)
  expect(typeof now.name).toBe('string')
})

test('relatives who correct one member of a household keep what each of them changed', async () => {
  const id = await registerHousehold(small)
  const { inviteKey } = (await family.get(id, true)).data!
  const { id: head } = (await member.tree(id)).data!
  const open = async () => (await member.get(head)).data!
  const seen = await open()
  as(people.huangMeiling.id)
  await family.get(id, true, inviteKey)
  await member.save({ ...(await open()), realName: '阿福', remarkText: '住在老屋' })
  as(people.chenXiaolan.id)
  await member.save({ ...seen, otherName: '字文德' })
  expect(await open()).toMatchObject({ realName: '阿福', otherName: '字文德', remarkText: '住在老屋' })
  expect(await member.save({ ...seen, remarkText: '已迁居' })).toMatchObject({
    msg: 0,
    msbox: expect.stringContaining('备注'),
  })
})

test('who was invited fills in the members, but the registration stays its creator’s', async () => {
  const id = await registerHousehold(small)
  const { inviteKey } = (await family.get(id, true)).data!
  as(people.huangMeiling.id)
  const seen = (await family.get(id, true, inviteKey)).data!
  const root = (await member.tree(id)).data!
  expect(await add(id, { fatherId: root.id, name: '大海', sex: '男' })).toMatchObject({ msg: 1 })
  expect(await family.register(small, { ...seen, name: '别人' })).toMatchObject({ msg: 405 })
  expect(await family.delete(id)).toMatchObject({ msg: 405 })
})
