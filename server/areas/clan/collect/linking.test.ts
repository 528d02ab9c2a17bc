import { expect, test } from 'vitest'
import clanCollect from '@/api/clanCollect'
import clanMember from '@/api/clanMember'
import { HouseholdStatus, type CollectedMember, type Household, type HouseholdPlace } from '@/types/collect'
import type { ApiReply } from '@/types/common'
import { CalendarType } from '@/types/date'
import { data } from '../../../../tests/local'
import { STRANGER, useSmallFamily } from '../../../family/fixture'
import { bindings, members, type Member } from '../../../family/records'
import { Tree } from '../../../family/tree'
import { dateOf } from '../../../sample/lineage'
import { registerHousehold } from './fixture'
import { households, personsOf, type Person } from './records'

const small = useSmallFamily()
const { db, member } = small

const ask = async <T>(id: number, init?: RequestInit) =>
  (await (await fetch(`http://localhost/dev-console/households/${id}`, init)).json()) as ApiReply<T>
const placesFor = (id: number) => data(ask<HouseholdPlace[]>(id))
const link = (id: number, place?: HouseholdPlace) =>
  ask(id, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify(place ?? {}),
  })

/** A household with its likeliest place. */
const placed = async (id: number) => [id, (await placesFor(id))[0]] as const

/** A head with a spouse and children, who are added below the head. */
async function registerFamily(
  head: Partial<Household>,
  spouse: Partial<CollectedMember>,
  children: Partial<CollectedMember>[],
) {
  const familyId = await registerHousehold(small, head)
  const { id } = await data(clanCollect.member.tree(familyId))
  const add = (form: Partial<CollectedMember>) =>
    data(clanCollect.member.save({ id: 0, familyId, firstName: '陈', sex: '男', ...form } as CollectedMember))
  await add({ husbandId: id, ...spouse })
  const { wife: spouses } = await data(clanCollect.member.tree(familyId))
  for (const child of children) await add({ fatherId: id, motherId: spouses![0]!.id, ...child })
  await data(clanCollect.family.finish(familyId))
  return familyId
}

/** 陈有福 of the third generation with his family. */
const register = (wife: Partial<CollectedMember>, ...children: Partial<CollectedMember>[]) =>
  registerFamily({}, { firstName: '林', sex: '女', ...wife }, children)

/** Somebody and everybody below, with their spouses. */
function told(name: string) {
  const tree = new Tree(db(members).where(({ clanId }) => clanId === small.clanId))
  const tell = (one: Member): string =>
    [one.name + one.rankingText, ...tree.spouses(one.id).map(wife => wife.firstName + wife.name)].join('=') +
    tree
      .children(one.id)
      .map(child => ` (${tell(child)})`)
      .join('')
  return tell(member(name))
}

test('a household is entered where its eldest stands, and cousins who register the same people add them once', async () => {
  const born = (year: number) => ({ birthData: dateOf(year, 1, 1) })
  Object.assign(member('丁'), born(1950))
  const first = await register({ name: '秀英' }, { name: '大', ...born(1980) }, { name: '小', sex: '女' })
  const places = await placesFor(first)
  expect(places.map(({ name }) => name)).toEqual([
    '陈有福的父亲是2世陈甲（父陈祖）',
    '陈有福的父亲是2世陈乙（父陈祖）',
  ])
  expect(await link(first)).toMatchObject({ msg: 0 })
  expect(await link(first, places[0])).toMatchObject({ msg: 1, msbox: '新增4位族员' })
  // Alone in his household he was called 长子.
  expect(told('甲')).toMatch(/\(有福次子=林秀英 \(大长子\) \(小长女\)\)$/)
  expect(member('大').motherId).toBe(member('秀英').id)
  expect(member('有福').married).toBe(1)
  expect(db(households).get(first)).toMatchObject({ status: 2, memberId: member('有福').id })

  const mistyped = { status: 1, deathData: dateOf(1918, 1, 1) } as const
  const second = await register(
    { name: '氏' },
    { name: '老大', ...born(1975) },
    { name: '大', ...born(1981), ...mistyped },
  )
  const [place] = await placesFor(second)
  expect(place!.name).toBe('陈有福即3世陈有福（父陈甲）')
  expect(await link(second, place)).toMatchObject({ msbox: '新增1位族员' })
  expect(told('有福')).toBe('有福次子=林秀英 (老大长子) (大次子) (小长女)')
})

test('what the tree does not know is taken over, and what it says stays', async () => {
  Object.assign(member('丁'), { name: '有福', realName: '阿福', isPublicBirth: 0 })
  const id = await register({ name: '秀英' })
  const { id: head } = await data(clanCollect.member.tree(id))
  const died = { status: 1, deathData: dateOf(2001, 2, 3), grave: '后山' } as const
  const form = await data(clanCollect.member.get(head))
  const birthData = dateOf(1950, 1, 1)
  await data(clanCollect.member.save({ ...form, ...died, birthData, realName: '有仔', job: '塾师' }))
  await link(id, (await placesFor(id))[0])
  expect(member('有福')).toMatchObject({
    ...died,
    birthData,
    realName: '阿福',
    job: '塾师',
    isPublicBirth: 0,
    rankingText: '长子',
  })

  // From now on these people are changed in the tree.
  const refused = { msg: 0, msbox: '该家庭已关联到族谱，请在树谱中修改' }
  const opened = await data(clanCollect.member.get(head))
  expect(await clanCollect.member.save({ ...opened, job: '农' })).toMatchObject(refused)
  const household = await data(clanCollect.family.get(id, false))
  expect(await clanCollect.family.register(small, { ...household, name: '陈有禄' })).toMatchObject(refused)
  expect(await clanCollect.family.register(small, { ...household, phone: '2' })).toMatchObject({ msg: 1 })
})

test('what a household tells of a wife reaches the tree, but for a rank that nobody knows', async () => {
  const husband = member('丁')
  husband.name = '有福'
  const addWife = (fields: Partial<Member>) =>
    db(members).add({
      ...husband,
      firstName: '林',
      name: '氏',
      sex: '女',
      isWife: 1,
      fatherId: 0,
      husbandId: husband.id,
      rankingText: '次女',
      ...fields,
    })
  const first = addWife({ status: 1, deathData: dateOf(1975, 1, 1) })
  const second = addWife({ ranking: 2 })
  const life = { status: 1, birthData: dateOf(1950, 1, 1), deathData: dateOf(2020, 11, 2) } as const
  const id = await register(
    { name: '秀英', ...life, fatherName: '林大山', rankingText: '之女' },
    { name: '大', birthData: dateOf(1980, 1, 1) },
  )
  personsOf(db, id).find(({ name }) => name === '秀英')!.isPublicBirth = 0
  expect(await link(id, (await placesFor(id))[0])).toMatchObject({ msbox: '新增1位族员' })
  expect(first.name).toBe('氏')
  const told = { ...life, name: '秀英', fatherName: '林大山' }
  expect(second).toMatchObject({ ...told, isPublicBirth: 0, rankingText: '次女' })
  expect(member('大').motherId).toBe(second.id)
})

test.each([
  ['who is in the tree', '有福', '新增2位族员', '甲长子 (有福长子=林秀英 (戊长子) (大次子))'],
  ['who is not', '丁', '新增3位族员', '甲长子 (丁长子 (戊长子)) (有福次子=林秀英 (大长子))'],
])('a widow who heads her household is linked as the wife of a husband %s', async (_, third, added, tree) => {
  member('丁').name = third
  db(members).remove(row => row === member('己') || row === member('庚'))
  const husband = { name: '有福', relation: '适', status: 1 } as const
  const id = await registerFamily({ name: '林秀英', sex: '女' }, husband, [{ name: '大' }])
  expect(await link(id, (await placesFor(id))[0])).toMatchObject({ msbox: added })
  expect(told('甲')).toBe(tree)
  const widow = member('秀英')
  expect([member('有福').relation, widow.relation, member('大').motherId]).toEqual(['生', '配', widow.id])
  expect(db(households).get(id)).toMatchObject({ memberId: widow.id })
})

test('a wife whose name is written in another way stays one, and her birthday private', async () => {
  const birthData = dateOf(1950, 1, 1)
  await link(...(await placed(await register({ name: '秀瑛', birthData }))))
  const id = await register({ name: '秀英', birthData }, { name: '大' })
  personsOf(db, id).find(({ name }) => name === '秀英')!.isPublicBirth = 0
  expect(await link(...(await placed(id)))).toMatchObject({ msbox: '新增1位族员' })
  expect(told('有福')).toBe('有福次子=林秀瑛 (大长子)')
  expect(member('秀瑛').isPublicBirth).toBe(0)
})

test('children stand by their dates of birth, also where a household lists them in another order', async () => {
  member('丁').name = '有福'
  const elder = { name: '戊', birthData: dateOf(1970, 1, 1) }
  member('戊').birthData = elder.birthData
  const id = await register({ name: '秀英' }, { name: '小', birthData: dateOf(1980, 1, 1) }, elder)
  await link(...(await placed(id)))
  expect(told('有福')).toMatch(/^有福长子=林秀英 \(戊长子.*\) \(小次子\)$/)
})

test('a sibling without a date brings nobody before those who are older', async () => {
  member('丁').name = '有福'
  const { id: _, ...undated } = member('戊')
  db(members).add({ ...undated, name: '辛', ranking: 2, rankingText: '次子', birthData: dateOf(1970, 1, 1) })
  const id = await register({ name: '秀英' }, { name: '小', birthData: dateOf(1980, 1, 1) }, { name: '戊' })
  await link(...(await placed(id)))
  expect(told('有福')).toMatch(/\(戊长子.*\) \(辛次子\) \(小三子\)$/)
})

test('a widow is linked as the wife of both brothers whom she married, and what is not theirs is left out', async () => {
  const tree = () => told('祖')
  const id = await registerHousehold(small, { name: '林秀英', sex: '女', generation: 2 })
  const { id: head } = await data(clanCollect.member.tree(id))
  const add = async (form: Partial<CollectedMember>) => {
    await data(clanCollect.member.save({ id: 0, familyId: id, sex: '男', ...form } as CollectedMember))
    return personsOf(db, id).at(-1)!.id
  }
  for (const [firstName, name, child] of [
    ['陈', '甲', '大'],
    ['王', '五', '外'],
    ['陈', '乙', '小'],
  ]) {
    const motherId = await add({ firstName, name, husbandId: head })
    await add({ firstName, name: child, fatherId: head, motherId })
  }
  await data(clanCollect.family.finish(id))
  const [place] = await placesFor(id)
  expect(place!.name).toBe('陈甲即2世陈甲（父陈祖）')
  expect(await link(id, place)).toMatchObject({ msbox: '新增4位族员' })
  expect(tree()).toBe(
    '祖长子 (甲长子=林秀英 (丁长子 (戊长子 (己长子 (庚长子)))) (大次子)) (丙长女) (乙次子=林秀英 (小长子))',
  )
})

/** Somebody of a household, by the full name, and a relative who was entered before. */
type Entry = [string, Partial<Record<'husbandId' | 'fatherId' | 'motherId' | 'childId', string>>, object?]

/** Registers a household under its head, and submits it. */
async function submit(head: Partial<Household>, entries: Entry[]) {
  const familyId = await registerHousehold(small, head)
  const ids: Record<string, number> = { [head.name!]: personsOf(db, familyId)[0]!.id }
  for (const [name, relatives, more] of entries) {
    const place = Object.fromEntries(Object.entries(relatives).map(([key, relative]) => [key, ids[relative]]))
    const form = { id: 0, familyId, firstName: name[0], name: name.slice(1), sex: '男', ...place, ...more }
    await data(clanCollect.member.save(form as CollectedMember))
    ids[name] = Math.max(...personsOf(db, familyId).map(({ id }) => id))
  }
  await data(clanCollect.family.finish(familyId))
  return familyId
}

test.each<[string, Partial<Household>, Entry[], [string, string, string]]>([
  [
    'a son-in-law, without his own parents and his second family',
    { name: '萧大有', generation: 2 },
    [
      ['萧老', { childId: '萧大有' }],
      ['陈氏', { husbandId: '萧老', childId: '萧大有' }, { sex: '女' }],
      ['陈丙', { husbandId: '萧大有' }, { sex: '女' }],
      ['萧小', { fatherId: '萧大有', motherId: '陈丙' }],
      ['王美', { husbandId: '萧大有' }, { sex: '女' }],
      ['萧外', { fatherId: '萧大有', motherId: '王美' }],
    ],
    ['适', '丙', '丙长女=萧大有 (小长子)'],
  ],
  [
    'a man who married in, and whose wife is new',
    { name: '萧大有' },
    [
      ['陈辛', { husbandId: '萧大有' }, { sex: '女' }],
      ['陈小', { fatherId: '萧大有', motherId: '陈辛' }],
    ],
    ['入赘', '辛', '辛长女=萧大有 (小长子)'],
  ],
  [
    "a widow with her husband's parents and sister",
    { name: '林秀英', sex: '女', generation: 5 },
    [
      ['陈己', { husbandId: '林秀英' }],
      ['陈小', { fatherId: '林秀英', motherId: '陈己' }],
      ['陈戊', { childId: '林秀英' }],
      ['林氏', { husbandId: '陈戊', childId: '林秀英' }, { sex: '女' }],
      ['陈辛', { fatherId: '陈戊' }, { sex: '女' }],
    ],
    ['配', '戊', '戊长子=林氏 (己长子=林秀英 (庚长子) (小次子)) (辛长女)'],
  ],
  [
    'a widow whose husband was entered twice',
    { name: '林秀英', sex: '女', generation: 6 },
    [
      ['陈庚', { husbandId: '林秀英' }, { birthData: dateOf(1945, 1, 1) }],
      ['陈大', { fatherId: '林秀英', motherId: '陈庚' }],
      ['陈庚', { husbandId: '林秀英' }, { birthData: dateOf(1949, 1, 1) }],
      ['陈小', { fatherId: '林秀英', motherId: '陈庚' }],
    ],
    ['配', '庚', '庚长子=林秀英 (大长子) (小次子)'],
  ],
  [
    'a widow who had the surname of her late husband before',
    { name: '陈秀英', sex: '女', generation: 6 },
    [
      ['陈辛', { husbandId: '陈秀英' }, { status: 1 }],
      ['陈小', { fatherId: '陈秀英', motherId: '陈辛' }],
    ],
    ['配', '己', '己长子 (庚长子) (辛次子=陈秀英 (小长子))'],
  ],
  [
    'a widow with the surname of her own father and of her husband, whom the tree has',
    { name: '陈秀英', sex: '女', generation: 6 },
    [
      ['陈庚', { husbandId: '陈秀英' }],
      ['陈大山', { childId: '陈秀英' }],
    ],
    ['配', '己', '己长子 (庚长子=陈秀英)'],
  ],
  [
    'a father with a married daughter and an adopted son, whose spouses have his surname',
    { name: '陈庚', generation: 6 },
    [
      ['陈辛', { fatherId: '陈庚' }, { sex: '女' }],
      ['陈五', { husbandId: '陈辛' }],
      ['陈六', { fatherId: '陈辛', motherId: '陈五' }],
      ['周七', { fatherId: '陈庚' }, { relation: '抚' }],
      ['陈美', { husbandId: '周七' }, { sex: '女' }],
    ],
    ['生', '庚', '庚长子 (辛长女=陈五 (六长子)) (七长子=陈美)'],
  ],
  [
    'a man whose son was given to his brother, and stands in both houses',
    { name: '陈甲', generation: 2 },
    [
      ['陈祖', { childId: '陈甲' }],
      ['陈乙', { fatherId: '陈祖' }],
      ['陈辛', { fatherId: '陈甲' }, { relation: '出嗣' }],
      ['陈辛', { fatherId: '陈乙' }, { relation: '承嗣' }],
      ['林秀英', { husbandId: '陈辛' }, { sex: '女' }],
      ['陈大', { fatherId: '陈辛', motherId: '林秀英' }],
    ],
    [
      '生',
      '祖',
      '祖长子 (甲长子 (丁长子 (戊长子 (己长子 (庚长子)))) (辛次子)) (丙长女) (乙次子 (辛长子=林秀英 (大长子)))',
    ],
  ],
])('whoever heads a household, the lineage leads: %s', async (_, head, entries, [relation, eldest, tree]) => {
  expect(await link(...(await placed(await submit(head, entries))))).toMatchObject({ msg: 1 })
  expect(told(eldest)).toBe(tree)
  expect(member(head.name!.slice(1)).relation).toBe(relation)
  const again = { msbox: '全家已在族谱中，没有新增族员' }
  expect(await link(...(await placed(await submit(head, entries))))).toMatchObject(again)
  expect(told(eldest)).toBe(tree)
})

test('a child with a milk name gets the other one, and who uses the app stays alive', async () => {
  Object.assign(member('丁'), { name: '有福' })
  Object.assign(member('戊'), { name: '阿狗', birthData: dateOf(1980, 3, 3) })
  db(bindings).add({ ...small, userId: STRANGER, memberId: member('有福').id })
  const lunar = { ...dateOf(1980, 1, 17), type: CalendarType.lunar }
  const id = await register({ name: '秀英' }, { name: '建国', realName: '阿狗', birthData: lunar })
  const died = { status: 1, deathData: dateOf(2001, 2, 3), grave: '后山' } as const
  Object.assign(personsOf(db, id)[0]!, died)
  expect(await link(...(await placed(id)))).toMatchObject({ msbox: '新增1位族员' })
  expect(member('建国')).toMatchObject({ id: small.ids['戊'], realName: '阿狗' })
  expect(member('有福')).toMatchObject({ status: 0 })
  expect(member('有福')).not.toHaveProperty('deathData')
})

test('the office is told who stays out of the tree, and asked for a spouse who seems to be missing', async () => {
  const noteOn = async (...household: Parameters<typeof submit>) =>
    (await ask(await submit(...household))).msbox
  const widow = { name: '林秀英', sex: '女' } as const
  const own: Entry[] = [
    ['林大山', { childId: '林秀英' }],
    ['赵氏', { husbandId: '林大山', childId: '林秀英' }, { sex: '女' }],
  ]
  expect(await noteOn(widow, [['陈辛', { husbandId: '林秀英' }], ...own])).toBe(
    '不属于本族谱，不会录入：林大山、赵氏',
  )
  // Nobody knows the given name of her husband, and his son is there all the same.
  const child = { fatherId: '林秀英', motherId: '陈' }
  expect(await noteOn(widow, [['陈', { husbandId: '林秀英' }], ['陈小', child], ...own])).toBe(
    '不属于本族谱，不会录入：林大山、赵氏',
  )
  expect(await noteOn(widow, own)).toMatch(/^林秀英不姓陈，是否漏填了配偶？/)
  const couple = (wife: string) => noteOn({ name: '陈辛' }, [[wife, { husbandId: '陈辛' }, { sex: '女' }]])
  expect(await couple('林秀英')).toBe('')
  expect(await couple('陈秀英')).toMatch(/^陈辛和陈秀英都姓陈，后者按配偶录入。/)
})

test('a household that was linked wrongly can be taken out of the tree, completed and linked again', async () => {
  const id = await submit({ name: '林秀英', sex: '女' }, [['陈小', { fatherId: '林秀英' }]])
  await link(...(await placed(id)))
  expect(told('甲')).toContain('(秀英长女 (小长子))')
  for (const name of ['小', '秀英']) await data(clanMember.remove(member(name).id))
  expect(db(households).get(id)).toMatchObject({ status: HouseholdStatus.submitted })
  const husband = { firstName: '陈', name: '辛', sex: '男', husbandId: personsOf(db, id)[0]!.id }
  await data(clanCollect.member.save({ id: 0, familyId: id, ...husband } as CollectedMember))
  expect(await link(...(await placed(id)))).toMatchObject({ msbox: '新增3位族员' })
  expect(told('甲')).toContain('(辛次子=林秀英 (小长子))')
})

test('a widow of two brothers is linked again after the one whom the tree lacked stood below the wrong father', async () => {
  const husbands = ['陈丁', '陈辛'].map((name): Entry => [name, { husbandId: '林秀英' }])
  const id = await submit({ name: '林秀英', sex: '女' }, husbands)
  const [right, wrong] = await placesFor(id)
  await link(id, wrong)
  expect(told('乙')).toBe('乙次子 (辛长子=林秀英)')
  const { id: mistaken } = member('辛')
  const wife = db(members).find(({ husbandId }) => husbandId === mistaken)!
  for (const one of [wife.id, mistaken]) await data(clanMember.remove(one))
  expect(await link(id, right)).toMatchObject({ msbox: '新增2位族员' })
  expect(told('甲')).toMatch(/^甲长子 \(丁长子=林秀英 .*\(辛次子=林秀英\)$/)
})

test.each(['入赘', '适'])(
  "a daughter's child with her surname is linked below her, also where her husband is called %s",
  async relation => {
    const husband = { ...member('乙'), fatherId: 0, isWife: 1, husbandId: small.ids['丙']! } as const
    db(members).add({ ...husband, firstName: '萧', name: '大有', relation })
    const id = await register({ name: '秀英' })
    const mother = (await placesFor(id)).at(-1)
    expect(mother!.name).toBe('陈有福的母亲是2世陈丙（父陈祖）')
    expect(await link(id, mother)).toMatchObject({ msg: 1 })
    expect(told('丙')).toBe('丙长女=萧大有 (有福长子=林秀英)')
  },
)

test('who was given to another house is linked there first, and so are his children', async () => {
  const { id: _, ...born } = Object.assign(member('丁'), { name: '有福', relation: '出嗣' })
  const heir = db(members).add({ ...born, fatherId: small.ids['乙']!, relation: '承嗣' })
  db(members).remove(row => row === member('戊'))
  const [own] = await placesFor(await submit({}, []))
  expect(own).toMatchObject({ memberId: heir.id })
  const [child] = await placesFor(await submit({ name: '陈大', generation: 4 }, []))
  expect(child).toMatchObject({ memberId: 0, fatherId: heir.id })
  const husbands = ['陈有福', '陈辛'].map((name): Entry => [name, { husbandId: '林秀英' }])
  await link(...(await placed(await submit({ name: '林秀英', sex: '女' }, husbands))))
  expect(db(members).find(({ husbandId }) => husbandId === heir.id)).toMatchObject({ name: '秀英' })
  // Registered with his own father, he still has his family in the other house.
  const family: Entry[] = [
    ['陈甲', { childId: '陈有福' }],
    ['林秀英', { husbandId: '陈有福' }, { sex: '女' }],
    ['陈大', { fatherId: '陈有福', motherId: '林秀英' }],
  ]
  const home = await submit({ name: '陈有福' }, family)
  personsOf(db, home)[0]!.job = '塾师'
  await link(...(await placed(home)))
  expect(told('乙')).toBe('乙次子 (有福长子=林秀英 (大长子))')
  expect(told('甲')).not.toContain('大')
  expect(db(households).get(home)).toMatchObject({ memberId: heir.id })
  expect(heir.job).toBe('塾师')

  // Where the tree has his family in the house of his birth, it stays there.
  for (const one of [member('秀英'), member('大')])
    if (one.isWife) one.husbandId = small.ids['丁']!
    else one.fatherId = small.ids['丁']!
  for (const entries of [family, family.slice(1)]) {
    await link(...(await placed(await submit({ name: '陈有福' }, entries))))
    expect(told('乙')).toBe('乙次子 (有福长子)')
  }
})

test.each<[string, Partial<Household>, Entry[], string]>([
  [
    'his new father, whom the tree lacks',
    { name: '陈辛', generation: 2 },
    [
      ['陈丁', { fatherId: '陈辛' }, { relation: '承嗣' }],
      ['林秀英', { husbandId: '陈丁' }, { sex: '女' }],
      ['陈戊', { fatherId: '陈丁', motherId: '林秀英' }],
    ],
    '辛三子 (丁长子)',
  ],
  [
    'his widow, who has no word for it',
    { name: '林秀英', sex: '女' },
    [
      ['陈丁', { husbandId: '林秀英' }],
      ['陈戊', { fatherId: '林秀英', motherId: '陈丁' }],
      ['陈乙', { childId: '林秀英' }],
    ],
    '乙次子 (丁长子)',
  ],
  [
    'his son, who knows only the surname of his mother',
    { name: '陈戊', generation: 4 },
    [
      ['陈丁', { childId: '陈戊' }],
      ['林氏', { husbandId: '陈丁', childId: '陈戊' }, { sex: '女' }],
    ],
    '乙次子 (丁长子)',
  ],
])(
  'the family of a son who was given to another house stays one, registered by %s',
  async (_, head, entries, house) => {
    const { id: _id, ...husband } = Object.assign(member('丁'), { relation: '出嗣' })
    const wife = { firstName: '林', name: '秀英', sex: '女', isWife: 1, relation: '配' } as const
    db(members).add({ ...husband, ...wife, fatherId: 0, husbandId: small.ids['丁']! })
    const born = told('甲')
    const id = await submit(head, entries)
    const places = await placesFor(id)
    await link(id, places.find(one => !one.memberId && one.fatherId === small.ids['乙']) ?? places[0])
    expect([told('甲'), told(house[0]!)]).toEqual([born, house])
  },
)

test('a couple of the same names in another house stays another', async () => {
  const { id: _, ...husband } = member('丁')
  const wife = { firstName: '林', name: '秀英', sex: '女', isWife: 1, relation: '配' } as const
  db(members).add({ ...husband, ...wife, fatherId: 0, husbandId: small.ids['丁']! })
  const born = told('甲')
  const id = await submit({ name: '陈丁' }, [['林秀英', { husbandId: '陈丁' }, { sex: '女' }]])
  await link(
    id,
    (await placesFor(id)).find(one => !one.memberId && one.fatherId === small.ids['乙']),
  )
  expect([told('甲'), told('乙')]).toEqual([born, '乙次子 (丁长子=林秀英)'])
})

test('who was put below the wrong father can be linked again, though his family stands elsewhere', async () => {
  const family: Entry[] = [
    ['陈丁', { childId: '陈戊' }, { relation: '承嗣' }],
    ['林秀英', { husbandId: '陈丁', childId: '陈戊' }, { sex: '女' }],
  ]
  const [first, second] = [
    await submit({ name: '陈戊', generation: 4 }, family),
    await submit({ name: '陈戊', generation: 4 }, family),
  ]
  const [right, , wrong] = await placesFor(first)
  await link(first, right)
  await link(second, wrong)
  expect(told('乙')).toBe('乙次子 (丁长子)')
  await data(clanMember.remove(db(members).find(({ fatherId }) => fatherId === small.ids['乙'])!.id))
  expect(await link(second, right)).toMatchObject({ msbox: '全家已在族谱中，没有新增族员' })
})

test('of two sons of a name who were given away, neither gets the family of the other', async () => {
  const { id: _, ...born } = Object.assign(member('丁'), { relation: '出嗣' })
  const { id: uncle } = db(members).add({ ...born, name: '辛', fatherId: small.ids['祖']!, relation: '生' })
  db(members).add({ ...born, fatherId: small.ids['乙']! })
  db(members).add({ ...born, fatherId: uncle, relation: '承嗣' })
  db(members).remove(row => row === member('戊'))
  const family: Entry[] = [
    ['陈丁', { fatherId: '陈甲' }, { relation: '出嗣' }],
    ['林秀英', { husbandId: '陈丁' }, { sex: '女' }],
  ]
  await link(...(await placed(await submit({ name: '陈甲', generation: 2 }, family))))
  expect([told('甲'), told('辛')]).toEqual(['甲长子 (丁长子=林秀英)', '辛长子 (丁长子)'])
})

test('a man who got an heir after his death stays one', async () => {
  Object.assign(member('丁'), { status: 1, deathData: dateOf(1920, 1, 1) })
  const heir = { relation: '承嗣', birthData: dateOf(1925, 1, 1) }
  const id = await submit({ name: '陈甲', generation: 2 }, [
    ['陈丁', { fatherId: '陈甲' }],
    ['陈辛', { fatherId: '陈丁' }, heir],
  ])
  await link(...(await placed(id)))
  expect(told('甲')).toMatch(/^甲长子 \(丁长子 \(戊长子 .*\) \(辛次子\)\)$/)
  const own = await submit({ name: '陈壬', generation: 4 }, [])
  Object.assign(personsOf(db, own)[0]!, heir)
  expect(await placesFor(own)).toMatchObject([{ fatherId: small.ids['丁'] }])
})

test('where nobody could be the father there is no place', async () => {
  for (const name of ['甲', '乙']) member(name).birthData = dateOf(1950, 1, 1)
  const id = await register({ name: '秀英' })
  const head = await data(clanCollect.member.get((await data(clanCollect.member.tree(id))).id))
  await data(clanCollect.member.save({ ...head, birthData: dateOf(1960, 1, 1) }))
  expect(await placesFor(id)).toEqual([])
  expect(await link(id)).toMatchObject({ msg: 0 })
  expect(db(households).get(id)).toMatchObject({ status: 1 })
})

test('a household that waits goes along when the lineage gets another first ancestor', async () => {
  const id = await register({ name: '秀英' })
  const places = await placesFor(id)
  const father = { firstName: '陈', name: '太', sex: '男', childId: small.ids['祖'] } as const
  await small.client().post('/clan-member/add/v2/ancestor', father)
  expect((await placesFor(id)).map(({ fatherId }) => fatherId)).toEqual(
    places.map(({ fatherId }) => fatherId),
  )
  expect(db(households).get(id)).toMatchObject({ generation: 4 })
  await data(clanMember.remove(member('太').id))
  expect(await placesFor(id)).toEqual(places)
})

test('the people of linked sample households stand in the sample tree, each in the same generation', () => {
  const trees = [1, 2].map(id => new Tree(db(members).where(({ clanId }) => clanId === id)))
  const linked = db(households).where(({ projectId, memberId }) => projectId === 1 && !!memberId)
  const strangers = linked.flatMap(({ id, clanId }) => {
    const tree = trees[clanId! - 1]!
    const isKnown = (person: Person) =>
      tree.members.some(
        one =>
          one.name === person.name &&
          one.birthData?.year === person.birthData?.year &&
          tree.generation(one) === person.generation,
      )
    return personsOf(db, id).filter(person => !isKnown(person))
  })
  expect([linked.length, strangers]).toEqual([3, []])
})
