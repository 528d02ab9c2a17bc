/*
 * Checks the rules behind the relation dialog: which relatives can be added, who may edit whom,
 * how somebody moves among siblings or spouses, and with which values the editor opens. One small
 * family is laid out once and shared by the tests, so none of them may change it. A target joins a
 * card with the person tapped on it, who is the card's member or one of the spouses. Rights start
 * from a user who may do nothing, and each case adds what it needs.
 */
import { describe, expect, test } from 'vitest'
import { laidOut, member, spouse } from '@/components/family-tree/fixtures'
import type { Relation } from '@/components/family-tree/little-family.vue'
import type { WindowMember, WindowSpouse } from '@/types/member'
import {
  accountAction,
  canEdit,
  editPath,
  lacksChildren,
  mayEditSome,
  moveFault,
  moveTo,
  relationFaults,
  relativePath,
  withChildren,
  type EditorRights,
} from './relations'

const nephew = member(8)
const sister = member(2, { sex: '女', rankingOfSex: 0, children: [nephew] })
/**
 * Member 2 is a child both here and of the root. With member 6 it gives this card one daughter and
 * one son, which the ranks of new children below rely on.
 */
const eldest = member(3, { rankingOfSex: 0, wife: [spouse(30), spouse(31)], children: [sister, member(6)] })
const youngest = member(4, { rankingOfSex: 1, hasChild: true, children: undefined })
/**
 * Among all siblings the places are 0, 1 and 2 for members 2, 3 and 4. Among sons alone, members 3
 * and 4 have 0 and 1.
 */
const root = member(1, { children: [sister, eldest, youngest] })
const { card } = laidOut(root)
/**
 * The name holds characters with a meaning in a query, so it comes back whole from the editor's
 * address only if it was encoded.
 */
const ancestor = laidOut(member(9, { isAncestor: 1, firstName: 'A&B = 1' })).card(9)

/**
 * By default this is member 3, ranked among all siblings. Passing undefined as the person keeps
 * the card's own member while the ranking type changes.
 */
const target = (
  mainData = card(3),
  currentData: WindowMember | WindowSpouse = mainData.member,
  rankingType = 1,
) => ({
  mainData,
  currentData,
  rankingType,
})
const nobody: EditorRights = { permission: {}, editType: 0, isTeamEditor: false, hasBind: false }
const editor: EditorRights = { ...nobody, permission: { projectEditMember: true } }
/**
 * A spouse has no card, so the target keeps the husband's card and differs in the person alone.
 */
const wifeOf = (index: number) => target(card(3), card(3).member.wife![index])

test.each<[string, ReturnType<typeof target>, Relation[]]>([
  ['the first ancestor', target(ancestor), ['father', 'spouse', 'son', 'daughter']],
  ["the window's root", target(card(1)), ['mother', 'spouse', 'son', 'daughter']],
  ['a child', target(), ['mother', 'spouse', 'sibling', 'son', 'daughter']],
  ["a daughter's child", target(card(8)), ['father', 'spouse', 'sibling', 'son', 'daughter']],
  ['a spouse', wifeOf(0), ['son', 'daughter']],
])('%s can get these relatives', (_name, who, offered) => {
  const faults = Object.entries(relationFaults(who, editor))
  // An empty fault means that the relative can be added. The names keep the key order of the
  // result, so the expected lists must follow it.
  expect(faults.filter(([, fault]) => !fault).map(([relation]) => relation)).toEqual(offered)
})

test('whoever may not edit the parents changes nothing in their family', () => {
  // The user is member 3: the own card may be edited, but member 1 above it may not. Mother and
  // siblings belong to that parent's family, spouse and children to the own one.
  const own = { ...nobody, editType: 1, hasBind: true, bindId: 3 }
  const fault = '您没有编辑其父母的权限'
  expect(relationFaults(target(), own)).toMatchObject({ mother: fault, sibling: fault, spouse: '', son: '' })
  expect(moveFault(target(), 'right', own)).toBe(fault)
  expect(moveFault(wifeOf(0), 'right', own)).toBe('')
  // Now the user is the wife, 30. Her order among the spouses and her children belong to the card
  // of member 3, which she may not edit.
  const married = { ...own, bindId: 30 }
  const hers = '您没有编辑其配偶的权限'
  expect(moveFault(wifeOf(0), 'right', married)).toBe(hers)
  expect(relationFaults(wifeOf(0), married)).toMatchObject({ son: hers, daughter: hers })
})

// A memorial comes before a bound account. Where memorials are hidden, a dead member falls back to
// bound or deceased.
test.each([
  [1, true, false, 'memorial'],
  [1, true, true, 'bound'],
  [1, false, true, 'deceased'],
  [0, true, false, 'bound'],
  [0, false, false, 'invite'],
] as const)('status %s, bound %s, without memorials %s: %s', (status, isBind, hideMemorial, action) => {
  expect(accountAction({ status, isBind }, hideMemorial)).toBe(action)
})

describe('moving', () => {
  const arrows = (who: ReturnType<typeof target>) => [
    !moveFault(who, 'left', editor),
    !moveFault(who, 'right', editor),
  ]

  // Among all siblings both arrows are offered even at the ends, where moveTo then returns null.
  // Among the same sex the ends are known: with two sons the last index is 1, so the youngest
  // cannot go right.
  test.each([
    ['the first ancestor', target(ancestor), [false, false]],
    ["the window's root", target(card(1)), [false, false]],
    ['any child among all', target(card(2)), [true, true]],
    ['the eldest son among sons', target(card(3), undefined, 2), [false, true]],
    ['the youngest son among sons', target(card(4), undefined, 2), [true, false]],
    ['the only daughter among daughters', target(card(2), undefined, 2), [false, false]],
    ['the first spouse', wifeOf(0), [false, true]],
    ['the last spouse', wifeOf(1), [true, false]],
  ])('%s is offered the arrows', (_name, who, offered) => {
    expect(arrows(who)).toEqual(offered)
  })

  test('tells the server the new place', () => {
    const child = { memberId: 3, fatherId: 1 }
    // Member 3 has index 1 of three. Going left gives rank 1 and going right 1 + 2 = 3, both
    // counted from 1.
    expect(moveTo(target(), 'left')).toEqual({ ...child, ranking: 1, rankingType: 1 })
    expect(moveTo(target(), 'right')).toEqual({ ...child, ranking: 3, rankingType: 1 })
    expect(moveTo(target(card(3), undefined, 2), 'right')).toEqual({ ...child, ranking: 2, rankingType: 2 })
    expect(moveTo(wifeOf(0), 'right')).toEqual({ memberId: 30, ranking: 2, husbandId: 3 })
    // Member 2 going left would get rank 0, and member 4 going right 2 + 2 = 4 of three. Both lie
    // outside and give no move.
    expect([moveTo(target(card(2)), 'left'), moveTo(target(card(4)), 'right')]).toEqual([null, null])
  })
})

describe('the editor opens with', () => {
  const family = { projectId: 7, clanId: 8 }
  // The path is relative, so a base is needed to parse it. The values are compared decoded and as
  // strings.
  const query = (relation: Relation, who: ReturnType<typeof target>) =>
    Object.fromEntries(new URL(relativePath(relation, who, family), 'http://app').searchParams)
  const ids = { projectId: '7', clanId: '8' }

  // With separate ranks a brother of member 3 gets 3 behind two sons, and otherRanking holds 2 for
  // a sister. Where both ranks agree, as for the second daughter, otherRanking is left out.
  test.each<[string, Relation, ReturnType<typeof target>, Record<string, string>]>([
    ['a father', 'father', target(ancestor), { id: '9', type: 'ancestor', sex: '男', firstName: 'A&B = 1' }],
    [
      "a daughter's husband",
      'father',
      target(card(8)),
      { id: '8', fatherId: '2', type: 'mother', sex: '男' },
    ],
    ['a mother', 'mother', target(), { id: '3', fatherId: '1', type: 'mother', sex: '女' }],
    ['a third wife', 'spouse', target(), { id: '3', sex: '女', type: 'wife', ranking: '3' }],
    ['a husband', 'spouse', target(card(2)), { id: '2', sex: '男', type: 'wife', ranking: '1' }],
    ['a sibling', 'sibling', target(), { id: '1', type: 'child', ranking: '4', firstName: '王' }],
    [
      'a brother',
      'sibling',
      target(card(3), undefined, 2),
      { id: '1', type: 'child', ranking: '3', otherRanking: '2', firstName: '王' },
    ],
    [
      "a wife's son",
      'son',
      wifeOf(0),
      { id: '3', type: 'child', motherId: '30', sex: '男', ranking: '3', firstName: '王' },
    ],
    [
      'a second daughter',
      'daughter',
      target(card(3), undefined, 2),
      { id: '3', type: 'child', sex: '女', ranking: '2', firstName: '王' },
    ],
  ])('%s', (_name, relation, who, values) => {
    expect(query(relation, who)).toEqual({ ...ids, ...values })
  })

  test('a son behind the last whose rank is known', () => {
    const sons = ['长子', '三子'].map((rankingText, i) => member(20 + i, { rankingText }))
    const father = laidOut(member(10, { children: sons })).card(10)
    // Two sons are listed, but the last is called the third, so the next one is the fourth and not
    // the count plus one.
    expect(query('son', target(father)).ranking).toBe('4')
    // The father is laid out again as a root so that member 21 gets a card whose parent is known.
    expect(query('sibling', target(laidOut(father.member).card(21))).ranking).toBe('4')
  })

  test('a child ranked after those that the last row had not shown yet', () => {
    // The new window starts at member 1, so the children of member 4 are found one level down.
    const known = withChildren(card(4), [
      member(1, { children: [member(4, { children: [sister, sister] })] }),
    ])
    expect([lacksChildren(card(4)), lacksChildren(known), lacksChildren(card(2))]).toEqual([
      true,
      false,
      false,
    ])
    expect(query('son', target(known)).ranking).toBe('3')
    // Only the children are taken over. The level stays that of the old card, since moves and
    // siblings depend on it.
    expect(known.level).toBe(card(4).level)
  })

  test('somebody to edit, given the right', () => {
    const rights = { permission: {}, editType: 0 }
    expect(editPath(target(), rights, family)).toBeNull()
    // The wife has id 31, but the fatherId is that of the husband's card.
    expect(editPath(wifeOf(1), { ...rights, editType: 1 }, family)).toBe(
      '/clan/member/edit?id=31&fatherId=1&action=edit&projectId=7&clanId=8&type=wife',
    )
  })
})

describe('canEdit', () => {
  const all = { projectEditMember: true }
  const own = { editType: 1, hasBind: true, bindId: 30 }
  const marked = (marks: Partial<WindowMember>) => target(laidOut(member(5, marks)).card(5))

  // For a team editor the team's mark replaces the general right, so that right does not help
  // elsewhere. The own card is matched by the tapped person's id: 30 fits the wife and not member
  // 3.
  test.each<[string, ReturnType<typeof target>, Partial<EditorRights>, boolean]>([
    ['a visitor', target(), {}, false],
    ['an editor', target(), { permission: all }, true],
    ['a team editor elsewhere', target(), { permission: all, isTeamEditor: true }, false],
    ["a team editor in the team's part", marked({ myTeam: true }), { isTeamEditor: true }, true],
    ['a user on the own card', wifeOf(0), own, true],
    ["a user on the spouse's card", target(), own, false],
    ['a blood relative', marked({ blood: true }), { editType: 2 }, true],
    ['somebody of another line', marked({ blood: false }), { editType: 2 }, false],
  ])('%s', (_name, who, rights, result) => {
    expect(canEdit(who, { ...nobody, ...rights })).toBe(result)
  })
})

// This asks about the lineage as a whole, without a person. A bindId of 0 stands for no own member
// here, whatever hasBind says.
test.each<[string, Partial<EditorRights>, boolean]>([
  ['a visitor', { editType: 2 }, false],
  ['an editor', { permission: { projectEditMember: true } }, true],
  ['a team editor of another lineage', { isTeamEditor: true }, false],
  ['a member who may edit the own card', { editType: 1, hasBind: true, bindId: 30 }, true],
  ['a member whose card is in another lineage', { editType: 1, hasBind: true, bindId: 0 }, false],
  ['a member who may not', { hasBind: true, bindId: 30 }, false],
])('whether %s edits the tree at all', (_name, rights, result) => {
  expect(mayEditSome({ ...nobody, ...rights })).toBe(result)
})
