import { expect, test } from 'vitest'
import type { HouseholdMember, HouseholdPerson } from '@/types/collect'
import { household } from './fixtures'
import { relationsOf, type Action } from './relations'

const open = { status: 0, isManager: false, startGeneration: 0 } as const
const root = household({ H: { a: { wives: 2 }, bf: 0, c: 0, wives: 2 } })
const [eldest, daughter, youngest] = root.children as [HouseholdMember, HouseholdMember, HouseholdMember]
const tap = (member: HouseholdMember, card: HouseholdMember | HouseholdPerson = member) => ({
  member,
  card,
  father: member === root ? undefined : root,
})
const offered = (tapped: ReturnType<typeof tap>, rankingType = 2) =>
  Object.entries(relationsOf(tapped, open, rankingType)).flatMap(([action, { reason }]) =>
    reason ? [] : [action],
  )

test.each<[string, ReturnType<typeof tap>, Action[]]>([
  ['the top of the line', tap(root), ['father', 'spouse', 'son', 'daughter']],
  ['the eldest', tap(eldest), ['mother', 'spouse', 'sibling', 'son', 'daughter', 'right']],
  ['an only daughter', tap(daughter), ['mother', 'spouse', 'sibling', 'son', 'daughter']],
  ['the youngest', tap(youngest), ['mother', 'spouse', 'sibling', 'son', 'daughter', 'left']],
  ['the first of two wives', tap(eldest, eldest.wife![0]), ['son', 'daughter', 'right']],
])('%s is offered', (_name, tapped, actions) => {
  expect(offered(tapped)).toEqual(actions)
})

test("a daughter's child gets a father beside her, and no second mother", () => {
  const { father, mother } = relationsOf({ ...tap(eldest), father: daughter }, open, 2)
  expect(father).toMatchObject({ reason: '', query: { husbandId: eldest.fatherId, sex: '男' } })
  expect(mother!.reason).not.toBe('')
})

test.each([
  ['适', '陈'],
  ['入赘', '林'],
])(
  "a child whose mother's husband is called %s gets the surname %s, and her parents have her own",
  (relation, surname) => {
    const husband = {
      id: 9,
      familyId: 7,
      fullName: '陈甲',
      firstName: '陈',
      photo: '',
      sex: '男',
      isWife: 1,
      relation,
    } as const
    const widow = { ...daughter, firstName: '林', fatherId: 0, wife: [husband] }
    const { son, father } = relationsOf(tap(widow), open, 2)
    expect([son.query!.firstName, father.query!.firstName]).toEqual([surname, '林'])
  },
)

test('where all siblings are ranked together, a sister changes places with her brothers', () => {
  expect(offered(tap(daughter), 1)).toEqual(expect.arrayContaining(['left', 'right']))
  expect(relationsOf(tap(daughter), open, 1)).toMatchObject({ left: { place: 1 }, right: { place: 3 } })
})

test('a new child belongs to the tapped wife or the last one, behind those it is ranked with, also when its sex is changed', () => {
  const children = (card = root as HouseholdMember | HouseholdPerson, rankingType = 2) => {
    const { son, daughter } = relationsOf(tap(root, card), open, rankingType)
    return [son, daughter].map(({ query }) => [
      query!.motherId,
      query!.generation,
      query!.ranking,
      query!.otherRanking,
    ])
  }
  const [first, last] = root.wife!.map(({ id }) => id)
  expect(children()).toEqual([
    [last, 12, 3, 2],
    [last, 12, 2, 3],
  ])
  expect(children(root.wife![0], 1)).toEqual([
    [first, 12, 4, 4],
    [first, 12, 4, 4],
  ])
})

test('a new sibling has the same mother, or the father’s last wife where she is unknown', () => {
  const motherOf = (member: HouseholdMember) => relationsOf(tap(member), open, 1).sibling!.query!.motherId
  const [first, last] = root.wife!.map(({ id }) => id)
  expect([motherOf({ ...eldest, motherId: first! }), motherOf(eldest)]).toEqual([first, last])
})

test.each([
  [0, 11, ''],
  [10, 11, ''],
  [11, 11, '本次采丁仅允许采集 11 世之后的族员信息'],
  // Nobody comes before the first ancestor.
  [0, 1, '本次采丁仅允许采集 1 世之后的族员信息'],
])(
  'a campaign from generation %s on, a father above generation %s: "%s"',
  (startGeneration, generation, tip) => {
    const member = household({ H: 0 }, generation)
    const tapped = { member, card: member }
    expect(relationsOf(tapped, { ...open, startGeneration }, 1).father!.tip).toBe(tip)
  },
)

test.each([
  [-1, true, '已作废的家庭无法修改'],
  [1, false, '已提交的家庭无法修改'],
  [2, false, '已关联的家庭无法修改'],
  [2, true, ''],
] as const)('in state %s, to a manager %s, the household says "%s"', (status, isManager, reason) => {
  expect(relationsOf(tap(root), { ...open, status, isManager }, 1).son!.reason).toBe(reason)
})
