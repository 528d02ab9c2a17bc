import type { Replies } from '@/api/clanCollect'
import { initialSettings } from '@/family/lineage-settings'
import { unknownRanking } from '@/family/member-words'
import type { HouseholdMember } from '@/types/collect'
import { withOriginal } from '../../../base/edits'
import { forUsers, ok, refuse, type Call, type Operations, type Values } from '../../../base/operations'
import {
  correctSpouses,
  memberLabels,
  needOwnPhotos,
  rebasedMember,
  sentMember,
  sentRank,
  sentSex,
  sentText,
  writeForm,
} from '../../../family/forms'
import { inPlainText, paragraphOf, textRelation, writtenName } from '../../../family/life'
import { scriptOf } from '../../../family/script'
import { fullName } from '../../../family/views'
import { lineages, type Member } from '../../../family/records'
import { rankChild, otherRanking, rankedTogether, rankWithout, takePlace } from '../../../family/ranks'
import { putAt, type Tree } from '../../../family/tree'
import { settingsOf } from './ranks'
import {
  changeHousehold,
  needGeneration,
  needUnlinked,
  openHousehold,
  openToRelatives,
  persons,
  personsOf,
  treeOf,
  type Person,
} from './records'

const face = (person: Person) => {
  const { id, familyId, firstName, photo = '', sex, isWife } = person
  const relation = textRelation(person)
  return { id, familyId, fullName: fullName(person), firstName, photo, sex, isWife, relation }
}

function node(tree: Tree, person: Person, headGeneration: number, rankingType: number): HouseholdMember {
  const { fatherId, motherId, generation, rankingText, isMain } = person
  return {
    ...face(person),
    fatherId,
    motherId,
    generation,
    rankingText,
    isMain,
    rankingOfSex: Math.max(rankedTogether(tree.children(fatherId), person, rankingType).indexOf(person), 0),
    isParent: generation < headGeneration,
    wife: tree.spouses(person.id).map(spouse => face(spouse as Person)),
    children: tree.children(person.id).map(child => node(tree, child as Person, headGeneration, rankingType)),
  }
}

/** Somebody of a household whose form the caller may open. */
function openPerson(call: Call, id: number) {
  const person = call.db(persons).get(id) ?? refuse('族员不存在或已删除')
  return { ...changeHousehold(call, person.familyId), person, tree: treeOf(call.db, person.familyId) }
}

/** The same for a change. */
function changePerson(call: Call, id: number) {
  const opened = openPerson(call, id)
  needUnlinked(opened.household)
  return opened
}

/** The form's answers about a person, apart from how they stand to the others. */
const sent = (values: Values, usual: Parameters<typeof sentMember>[1]) => ({
  ...sentMember(values, usual),
  remarkText: sentText(values, 'remarkText', memberLabels.remarkText),
})

/** Adds a child, a spouse, or a parent above somebody. */
function add(call: Call) {
  const { db, int } = call
  const { household } = changeHousehold(call, int('familyId'))
  needUnlinked(household)
  const tree = treeOf(db, household.id)
  /** Another user may have deleted them meanwhile. */
  const find = (key: string) =>
    int(key) ? ((tree.get(int(key)) as Person | undefined) ?? refuse('族员不存在或已删除')) : undefined
  const father = find('fatherId')
  const partner = find('husbandId')
  const child = find('childId')
  if (!father && !partner && !child) refuse('请选择要添加的关系')
  if (child && !partner && (child.fatherId || child.isWife)) refuse('您已添加父亲，请勿重复添加')
  if (father?.isWife || partner?.isWife) refuse('当前成员不能添加家人')
  if (partner && sentSex(call) === partner.sex) refuse('配偶不能是同一性别')
  const generation = partner?.generation ?? (father ? father.generation + 1 : child!.generation - 1)
  if (child && !partner) needGeneration(call, household, generation)
  needOwnPhotos(call)
  const { rankingType } = settingsOf(db, household)
  const usual = partner ? { relation: '配', rankingText: unknownRanking(sentSex(call)) } : { relation: '生' }
  const person = db(persons).add({
    ...sent(call, usual),
    clanId: 0,
    familyId: household.id,
    isMain: 0,
    isWife: partner ? 1 : 0,
    generation,
    ranking: 1,
    husbandId: partner?.id ?? 0,
    fatherId: (!partner && father?.id) || 0,
    motherId: !partner && father ? tree.motherId(father.id, int('motherId')) : 0,
  })
  if (partner) {
    const spouses = tree.spouses(partner.id)
    putAt(spouses.length + 1, person, spouses)
    if (child?.fatherId === partner.id) child.motherId = person.id
  } else if (father) {
    const siblings = tree.children(father.id)
    const rankingText = sentRank(call, rankedTogether(siblings, person, rankingType))
    rankChild(person, { ...person, rankingText }, siblings, rankingType)
  } else child!.fatherId = person.id
}

/** Changes what is known of somebody. Where a child stands among the siblings changes with its rank alone. */
function edit(call: Call) {
  const { person, tree, household } = changePerson(call, call.int('id'))
  const edited = rebasedMember(call, person)
  needOwnPhotos(edited, person)
  const form = sent(edited, person)
  const { sex } = person
  const settings = settingsOf(call.db, household)
  writeForm(person, { ...form, motherId: tree.motherId(person.fatherId, form.motherId) })
  rankChild(person, form, tree.children(person.fatherId), settings.rankingType)
  if (person.sex !== sex) correctSpouses(tree.spouses(person.id), person, settings)
  if (person.isMain) Object.assign(household, { name: fullName(person), sex: person.sex })
}

/** Moves a child or a spouse to a place among the others, counted from 1. */
function move(call: Call, isWife: 0 | 1) {
  const { person, tree, household } = changePerson(call, call.int('memberId'))
  if (person.isWife !== isWife) refuse('当前成员不能移动位置')
  const place = Math.max(call.int('ranking'), 1)
  if (isWife) putAt(place, person, tree.spouses(person.husbandId))
  else {
    const siblings = tree.children(person.fatherId)
    const isLater = place > siblings.indexOf(person) + 1
    const beyond = isLater ? siblings.slice(place - 1) : siblings.slice(0, place).reverse()
    const { rankingType } = settingsOf(call.db, household)
    // Where sons and daughters are ranked apart, a son passes the next son.
    const [other] = rankedTogether(beyond, person, rankingType)
    if (other) takePlace(person, other, siblings, rankingType)
  }
  return ok()
}

export default {
  'GET /project/v2/config': call => {
    openToRelatives(call, call.projectId)
    return ok({ rankingType: settingsOf(call.db, call).rankingType })
  },
  'GET /clan-collect/member/tree': forUsers(call => {
    const { household } = openHousehold(call, call.int('familyId'))
    const tree = treeOf(call.db, household.id)
    const head = personsOf(call.db, household.id).find(({ isMain }) => isMain)
    const rankingType = call.int('rankingType') || settingsOf(call.db, household).rankingType
    return ok(node(tree, tree.ancestor as Person, head?.generation ?? 0, rankingType))
  }),
  'GET /clan-collect/member/list': forUsers(call => {
    const { household } = openHousehold(call, call.int('familyId'))
    const tree = treeOf(call.db, household.id)
    const line = tree.order(true) as Person[]
    const generations = [...new Set(line.map(({ generation }) => generation))]
    const lineage = call.db(lineages).get(household.clanId ?? 0) ?? {
      firstName: '',
      settings: initialSettings(),
    }
    const context = { tree, lineage, open: (one: Member) => one }
    const { text } = scriptOf(lineage.settings)
    const entry = (one: Person) => {
      const { id, isWife, relation } = one
      const showText = inPlainText(paragraphOf(context, one)) || '生平待补。'
      return { id, isWife, fullName: writtenName(lineage, one), relation: text(relation), showText }
    }
    return ok(
      generations.map(generation => ({
        groupName: `第${generation}世`,
        list: line
          .filter(one => one.generation === generation)
          .flatMap(one => [one, ...(tree.spouses(one.id) as Person[])].map(entry)),
      })),
    )
  }),
  'GET /clan-collect/member/get/v2': forUsers(call => {
    const { person, tree, household } = openPerson(call, call.int('id'))
    const { rankingType } = settingsOf(call.db, household)
    return ok(
      withOriginal({
        ...person,
        married: person.married ?? 0,
        introduction: person.introduction ?? '',
        childId: 0,
        fullName: fullName(person),
        otherRanking: otherRanking(person, tree.children(person.fatherId), rankingType),
      }),
    )
  }),
  'GET /clan-collect/member/mothers': forUsers(call => {
    const { person, tree } = openPerson(call, call.int('id') || call.int('fatherId'))
    const father = call.int('id') ? tree.father(person) : person
    if (!father) return ok([])
    const name = fullName(father)
    return ok([
      { value: 0, name },
      ...tree.spouses(father.id).map(wife => ({ value: wife.id, name: `${name}、${fullName(wife)}` })),
    ])
  }),
  'POST /clan-collect/member/save': forUsers(call => {
    if (call.int('id')) edit(call)
    else add(call)
    return ok(null, '保存成功')
  }),
  'GET /clan-collect/member/delete': forUsers(call => {
    const { person, tree, household } = changePerson(call, call.int('id'))
    const children = person.isWife ? [] : tree.children(person.id)
    if (person.isMain) refuse('户主不能删除')
    if (tree.spouses(person.id).length) refuse('该族员还有配偶，不能删除')
    if (children.length > 1 || (children.length && person.fatherId)) refuse('请先删除该成员的子女')
    for (const child of children) Object.assign(child, { fatherId: 0, motherId: 0 })
    rankWithout(person, tree.children(person.fatherId), settingsOf(call.db, household).rankingType)
    for (const child of tree.members) if (child.motherId === person.id) child.motherId = 0
    call.db(persons).remove(({ id }) => id === person.id)
    return ok()
  }),
  'GET /clan-collect/member/setmain': forUsers(call => {
    const { person, tree, household } = changePerson(call, call.int('memberId'))
    if (person.isWife) refuse('配偶不能设为户主')
    for (const one of tree.members as Person[]) one.isMain = one === person ? 1 : 0
    Object.assign(household, { name: fullName(person), sex: person.sex, generation: person.generation })
    return ok()
  }),
  'GET /clan-collect/member/ranking/child': forUsers(call => move(call, 0)),
  'GET /clan-collect/member/ranking/wife': forUsers(call => move(call, 1)),
} satisfies Operations<Replies>
