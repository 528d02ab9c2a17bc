import { lifeTimeBetween, unknownRanking } from '@/family/member-words'
import { HouseholdStatus, type HouseholdPlace } from '@/types/collect'
import { isFilled } from '../../base/edits'
import { ok, refuse, type Call, type Operations } from '../../base/operations'
import type { Database } from '../../base/records'
import { day } from '../../base/time'
import { formFields, memberLabels, spouseWord } from '../../family/forms'
import { keepRanks, putByBirth, rankWithout, standardRanking } from '../../family/ranks'
import { families, members, type Lineage, type Member } from '../../family/records'
import { forgetWithMember } from '../../family/removal'
import { putAt, Tree } from '../../family/tree'
import { fullName } from '../../family/views'
import { tellCreator } from './households'
import { lineageOf } from './ranks'
import { households, treeOf, type HouseholdRecord, type Person } from './records'

/** Links households that relatives have registered into the tree, as the genealogy's office does. */

type Place = Pick<HouseholdPlace, 'memberId' | 'fatherId'>

/** How far the years of one person's birth may lie apart, since not everybody counts them alike. */
const SAME_YEARS = 2
const PARENT_AGES = [14, 80] as const
const USUAL_AGE = 30

/** Years from one birth to the other; nothing unless both are known. */
const yearsBetween = ({ birthData: one }: Member, { birthData: other }: Member) =>
  one?.year && other?.year ? other.year - one.year : undefined

/** Many wives of old are only known as 林氏. */
const givenName = ({ name }: Member) => (name === '氏' ? '' : name)

/** Relatives write a wife's name in several ways, such as 秀英 and 秀瑛. Her birthday tells that she is the same. */
const isSameWife = ({ isWife, birthData }: Member, member: Member) =>
  !!isWife &&
  (['type', 'year', 'month', 'day'] as const).every(
    part => !!birthData?.[part] && birthData[part] === member.birthData?.[part],
  )

/** Tells whether a person of a household is this member of the tree, whose relatives are the same. */
function isSame(person: Member, member: Member) {
  if (person.sex !== member.sex || person.firstName !== member.firstName) return false
  const years = yearsBetween(person, member)
  const areNamed = !!givenName(person) && !!givenName(member)
  if (!areNamed && !person.isWife) return years === 0
  const isNamesake =
    !areNamed || [member.name, member.realName].includes(person.name) || isSameWife(person, member)
  return isNamesake && Math.abs(years ?? 0) <= SAME_YEARS
}

/** The last year in which somebody is known to have lived. A father may die before his child is born. */
function lastSeen(tree: Tree, person: Member) {
  const birth = ({ birthData }: Member) => birthData?.year || -Infinity
  const lastChild = Math.max(...tree.ownChildren(person).map(birth))
  return Math.max(birth(person), person.sex === '男' ? lastChild - 1 : lastChild)
}
const yearOfDeath = ({ deathData }: Member) => deathData?.year || Infinity

/** Fills in what the tree does not know yet. Its own facts stay, and a birthday that is private on either side is so here. */
function complete(member: Member, person: Member) {
  const kept = ['motherId', 'isPublicBirth', 'remarkText']
  const isRanked = person.rankingText !== unknownRanking(person.sex)
  // A spouse's rank is that among the children of the father who is named with it.
  if (!member.fatherName && person.fatherName && isRanked) member.rankingText = person.rankingText
  if (isFilled(person.birthData) && person.isPublicBirth === 0) member.isPublicBirth = 0
  const { lifeTime } = member
  for (const key of Object.keys(memberLabels) as (keyof Member)[])
    if (!kept.includes(key) && !isFilled(member[key]) && isFilled(person[key]))
      Object.assign(member, { [key]: person[key] })
  // The age goes by the dates, of which one may be the tree's own.
  if (!lifeTime && member.lifeTime)
    member.lifeTime = lifeTimeBetween(member.birthData, member.deathData) ?? member.lifeTime
  if (!givenName(member) && givenName(person)) member.name = person.name
}

/** Matches the people of a household with members of the tree, each member at most once. */
class Counterparts extends Map<Member, Member> {
  constructor(
    private readonly household: Tree,
    private readonly tree: Tree,
  ) {
    super()
  }

  /** Finds people among members with the same relatives: first by their whole names. */
  find(people: Member[], members: Member[]) {
    const isNamesake = (person: Member, member: Member) => fullName(person) === fullName(member)
    for (const test of [isNamesake, () => true])
      for (const person of people.filter(one => !this.has(one))) {
        const taken = new Set(this.values())
        const member = members.find(one => !taken.has(one) && this.canBe(person, one) && test(person, one))
        if (member) this.set(person, member)
      }
  }

  /**
   * Somebody who died before the other was born or had children is another person, such as an earlier wife 林氏. Where name and
   * birth agree, the date of death is wrong.
   */
  private canBe(person: Member, member: Member) {
    const isSure = fullName(person) === fullName(member) && yearsBetween(person, member) !== undefined
    const isApart =
      yearOfDeath(member) < lastSeen(this.household, person) ||
      yearOfDeath(person) < lastSeen(this.tree, member)
    return isSame(person, member) && (isSure || !isApart)
  }
}

/** Enters a household at its eldest's place in the tree. Gives who is whom there, and who was added. */
function enter(db: Database, { id: clanId, settings }: Lineage, household: Tree, tree: Tree, place: Place) {
  const { rankingType } = settings
  const known = new Counterparts(household, tree)
  const added: Member[] = []

  function add(person: Member, relatives: Pick<Member, 'fatherId' | 'motherId' | 'husbandId'>) {
    const { isWife, status, isPublicBirth, writtenRank } = person
    const told = { ...formFields(person), isWife, status, isPublicBirth, writtenRank, ranking: 0 }
    const member = db(members).add({ ...told, ...relatives, clanId } as Member)
    known.set(person, member)
    added.push(member)
    return member
  }

  function enterSpouses(person: Member, member: Member) {
    const own = household.spouses(person.id)
    const spouses = [...tree.spouses(member.id)]
    known.find(own, spouses)
    for (const one of own) {
      const wife = known.get(one)
      if (wife) {
        complete(wife, one)
        continue
      }
      const spouse = add(one, { fatherId: 0, motherId: 0, husbandId: member.id })
      spouses.push(spouse)
      putAt(spouses.length, spouse, spouses)
    }
    if (spouses.length) for (const one of [member, ...spouses]) one.married ||= 1
  }

  /** Siblings go below their father, who may have other children in the tree. */
  function enterChildren(own: Member[], fatherId: number) {
    let siblings = tree.children(fatherId)
    known.find(own, siblings)
    keepRanks(own, rankingType)
    own.forEach((person, i) => {
      const mother = household.get(person.motherId)
      const motherId = (mother && known.get(mother)?.id) ?? 0
      const member = known.get(person)
      if (member) {
        member.motherId ||= motherId
        return
      }
      const child = add(person, { fatherId, motherId, husbandId: 0 })
      const next = own.slice(i + 1).flatMap(one => known.get(one) ?? [])[0]
      putByBirth(child, siblings, rankingType, next)
      siblings = [...siblings, child].sort((a, b) => a.ranking - b.ranking)
    })
    for (const person of own) enterFamily(person, known.get(person)!)
  }

  function enterFamily(person: Member, member: Member) {
    if (!added.includes(member)) complete(member, person)
    enterSpouses(person, member)
    enterChildren(household.children(person.id), member.id)
  }

  const eldest = household.ancestor!
  const member = tree.get(place.memberId)
  if (member) {
    known.set(eldest, member)
    enterFamily(eldest, member)
  } else enterChildren([eldest], place.fatherId)
  return { known, added }
}

const inGeneration = (tree: Tree, generation: number) =>
  tree.members.filter(member => !member.isWife && tree.generation(member) === generation)

/**
 * A household as the tree would have it. A widow may head hers, with her husband beside her and her children below; where he is
 * the one of the lineage, he is the eldest and she his wife. Of two such husbands each has his own children. Marriages outside
 * the lineage are left out.
 */
function asInTree(people: Tree, tree: Tree, { firstName, settings }: Lineage): [Tree, ...Tree[]] {
  const eldest = people.ancestor as Person
  const isMember = (person: Member) =>
    inGeneration(tree, eldest.generation).some(member => isSame(person, member))
  const isOwn = (husband: Member) =>
    (husband.firstName === firstName && eldest.firstName !== firstName) ||
    (!isMember(eldest) && isMember(asSon(husband)))
  const husbands = eldest.sex === '女' ? people.spouses(eldest.id).filter(isOwn) : []
  // Only the first husband's place is asked for.
  husbands.sort((a, b) => Number(isMember(asSon(a))) - Number(isMember(asSon(b))))
  const [first, ...others] = husbands
  if (!first) return [people]
  if (others.some(husband => !isMember(asSon(husband)))) refuse('请先将其中一位丈夫录入族谱')
  const turn = (husband: Member) => turnRound(people, husband, husband === first, settings)
  return [turn(first), ...others.map(turn)]
}

/** Somebody's husband as a son of the lineage. */
const asSon = (husband: Member): Member => ({
  ...husband,
  isWife: 0,
  husbandId: 0,
  relation: '生',
  fatherName: '',
  rankingText: husband.rankingText === unknownRanking('男') ? standardRanking(1, '男') : husband.rankingText,
})

/**
 * The household that a woman has with one of her husbands, who is the eldest there. Children without a named father are the first
 * husband's.
 */
function turnRound(people: Tree, husband: Member, isFirst: boolean, settings: Lineage['settings']) {
  const eldest = people.holder(husband)
  const wife: Member = {
    ...eldest,
    isWife: 1,
    husbandId: husband.id,
    relation: spouseWord(settings, '女'),
    rankingText: unknownRanking('女'),
  }
  let children = people
    .children(eldest.id)
    .map((child): Member => ({ ...child, fatherId: husband.id, motherId: wife.id }))
  for (const child of people.children(eldest.id)) {
    if (child.motherId ? child.motherId === husband.id : isFirst) continue
    const other = children.find(({ id }) => id === child.id)!
    rankWithout(other, children, settings.rankingType)
    children = children.filter(one => one !== other)
  }
  const below = new Set(children.flatMap(({ id }) => [...people.branch(id)]))
  return new Tree([
    asSon(husband),
    wife,
    ...people.members
      .filter(one => below.has(people.holder(one).id))
      .map(one => children.find(({ id }) => id === one.id) ?? one),
  ])
}

const isWaiting = ({ status, memberId }: HouseholdRecord) =>
  status === HouseholdStatus.submitted || (status === HouseholdStatus.linked && !memberId)

const treeIn = (db: Database, { id }: Lineage) => new Tree(db(members).where(({ clanId }) => clanId === id))

function openWaitingHousehold(call: Call) {
  const { db } = call
  const household = db(households).get(call.int('id'))
  if (!household || !isWaiting(household)) return refuse('当前家庭还没有提交，或已关联')
  const lineage = lineageOf(db, household) ?? refuse('谱系不存在或已删除')
  const tree = treeIn(db, lineage)
  const [people, ...others] = asInTree(treeOf(db, household.id), tree, lineage)
  return { household, lineage, tree, people, others }
}

/** Where the eldest of a household may stand: as who is there already, or below somebody. The likeliest come first. */
function placesOf({ tree, people }: ReturnType<typeof openWaitingHousehold>): HouseholdPlace[] {
  const eldest = people.ancestor as Person
  const years = (member: Member) => yearsBetween(member, eldest)
  const byYears = (usual: number) => (a: Member, b: Member) =>
    Math.abs((years(a) ?? Infinity) - usual) - Math.abs((years(b) ?? Infinity) - usual) || 0
  const isParent = (member: Member) => {
    const age = years(member) ?? USUAL_AGE
    const born = eldest.birthData?.year || -Infinity
    const died = (member.deathData?.year || Infinity) + (member.sex === '男' ? 1 : 0)
    return age >= PARENT_AGES[0] && age <= PARENT_AGES[1] && born <= died
  }
  /** A daughter's children stand below her. They have their father's surname, or hers if he married into her family. */
  const isMother = ({ id, firstName }: Member) =>
    tree.spouses(id).some(husband => {
      const isMarriedIn = /赘|招/.test(husband.relation)
      return eldest.firstName === (isMarriedIn ? firstName : husband.firstName)
    })
  const describe = (member: Member) => {
    const parent = tree.father(member)
    const year = member.birthData?.year
    const facts = [parent && `${parent.sex === '男' ? '父' : '母'}${fullName(parent)}`, year && `${year}年生`]
      .filter(fact => fact)
      .join('，')
    return `${tree.generation(member)}世${fullName(member)}${facts && `（${facts}）`}`
  }
  const namesakes = inGeneration(tree, eldest.generation).filter(member => isSame(eldest, member))
  const parents = inGeneration(tree, eldest.generation - 1).filter(isParent)
  const fathers = parents.filter(({ sex }) => sex === '男')
  const mothers = parents.filter(member => member.sex === '女' && isMother(member))
  const name = fullName(eldest)
  return [
    ...namesakes.toSorted(byYears(0)).map(member => ({
      memberId: member.id,
      fatherId: member.fatherId,
      name: `${name}即${describe(member)}`,
    })),
    ...[...fathers.toSorted(byYears(USUAL_AGE)), ...mothers.toSorted(byYears(USUAL_AGE))].map(parent => ({
      memberId: 0,
      fatherId: parent.id,
      name: `${name}的${parent.sex === '男' ? '父亲' : '母亲'}是${describe(parent)}`,
    })),
  ]
}

function link(call: Call) {
  const { db, int } = call
  const asked = openWaitingHousehold(call)
  const { household, lineage, tree, people, others } = asked
  const place = placesOf(asked).find(
    ({ memberId, fatherId }) => memberId === int('memberId') && fatherId === int('fatherId'),
  )
  if (!place) return refuse('请选择该家庭在族谱中的位置')
  const { known, added } = enter(db, lineage, people, tree, place)
  for (const other of others) {
    const grown = treeIn(db, lineage)
    const husband = other.ancestor as Person
    const member = inGeneration(grown, husband.generation).find(one => isSame(husband, one))!
    added.push(...enter(db, lineage, other, grown, { memberId: member.id, fatherId: member.fatherId }).added)
  }
  const head = people.members.find(person => (person as Person).isMain) ?? people.ancestor!
  household.memberId = known.get(head)!.id
  household.clanId = lineage.id
  db(families).get(household.projectId)!.editDate = day()
  if (household.status !== HouseholdStatus.linked) tellCreator(call, household, '已关联到族谱')
  household.status = HouseholdStatus.linked
  return ok(null, added.length ? `新增${added.length}位族员` : '全家已在族谱中，没有新增族员')
}

// A head who is taken out of the tree may have been entered wrongly, so the household can be entered again.
forgetWithMember((db, { id }) => {
  for (const household of db(households).where(({ memberId }) => memberId === id)) delete household.memberId
})

export default {
  'GET /dev-console/households': ({ db }) =>
    db(households)
      .where(isWaiting)
      .map(({ id, name }) => ({ id, name })),
  'GET /dev-console/households/:id': call => ok(placesOf(openWaitingHousehold(call))),
  'POST /dev-console/households/:id': link,
} satisfies Operations<
  object,
  'GET /dev-console/households' | 'GET /dev-console/households/:id' | 'POST /dev-console/households/:id'
>
