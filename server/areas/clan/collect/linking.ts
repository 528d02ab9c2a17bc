import { HouseholdStatus, type HouseholdPlace } from '@/types/collect'
import { groupBy } from '../../../base/groups'
import { ok, refuse, type Call, type Operations } from '../../../base/operations'
import { idsOf, type Database } from '../../../base/records'
import { day } from '../../../base/time'
import { formFields } from '../../../family/forms'
import { keepRanks, putByBirth } from '../../../family/ranks'
import { bindings, families, members, type Lineage, type Member } from '../../../family/records'
import { forgetWithMember } from '../../../family/removal'
import { putAt, Tree } from '../../../family/tree'
import { fullName } from '../../../family/views'
import { ledByLineage } from './couples'
import { tellCreator } from './households'
import { complete, Counterparts, enteredName, givenName, isHeir, isSame, yearsBetween } from './matching'
import { lineageOf } from './ranks'
import { households, treeOf, type HouseholdRecord, type Person } from './records'

/** Links households that relatives have registered into the tree, as the genealogy's office does. */

const PARENT_AGES = [14, 80] as const
const USUAL_AGE = 30

/** Sorts a son who was given to another house behind the same one there, where his family mostly stands. */
const byHome = (a: Member, b: Member) => Number(a.relation === '出嗣') - Number(b.relation === '出嗣')

/** Those whose parents a household doesn't name. */
const eldestOf = (household: Tree) => household.members.filter(({ isWife, fatherId }) => !isWife && !fatherId)

/** Enters a household whose eldest are known, or else children of this father. Gives who was added. */
function enter(db: Database, { id: clanId, settings }: Lineage, known: Counterparts, fatherId: number) {
  const { household, tree } = known
  const { rankingType } = settings
  const added: Member[] = []
  const users = new Set(
    db(bindings)
      .where(binding => binding.clanId === clanId)
      .map(({ memberId }) => memberId),
  )

  function add(person: Member, relatives: Pick<Member, 'fatherId' | 'motherId' | 'husbandId'>) {
    const { isWife, status, isPublicBirth, writtenRank } = person
    const told = { ...formFields(person), isWife, status, isPublicBirth, writtenRank, ranking: 0 }
    const member = db(members).add({ ...told, ...relatives, clanId } as Member)
    known.set(person, member)
    added.push(member)
    return member
  }

  /** Finds who is in the tree already, and tells it what the household knows of them. */
  function recognise(people: Member[], relatives: Member[]) {
    known.find(people, relatives)
    for (const person of people) {
      const member = known.get(person)
      if (member) complete(member, person, users.has(member.id))
    }
  }

  function enterSpouses(person: Member, member: Member) {
    const own = household.spouses(person.id)
    const spouses = [...tree.spouses(member.id)]
    recognise(own, spouses)
    for (const one of own) {
      if (known.has(one)) continue
      const spouse = add(one, { fatherId: 0, motherId: 0, husbandId: member.id })
      spouses.push(spouse)
      putAt(spouses.length, spouse, spouses)
    }
    if (spouses.length) for (const one of [member, ...spouses]) one.married ||= 1
  }

  /** Siblings go below their father, who may have other children in the tree. */
  function enterChildren(own: Member[], fatherId: number) {
    let siblings = tree.children(fatherId)
    recognise(own, siblings)
    keepRanks(own, rankingType)
    own.forEach((person, i) => {
      const mother = household.spouses(person.fatherId).find(({ id }) => id === person.motherId)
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
    for (const person of own) {
      const member = known.get(person)!
      // Only his family moves: the household may name him in the other house, too, and finds him there.
      const home = known.findHome(person as Person)
      if (home !== member) complete(home, person, users.has(home.id))
      enterSpouses(person, home)
      enterChildren(household.children(person.id), home.id)
    }
  }

  for (const eldest of eldestOf(household)) enterChildren([eldest], known.get(eldest)?.fatherId ?? fatherId)
  return added
}

const isWaiting = ({ status, memberId }: HouseholdRecord) =>
  status === HouseholdStatus.submitted || (status === HouseholdStatus.linked && !memberId)

function openWaitingHousehold(call: Call) {
  const { db } = call
  const household = db(households).get(call.int('id'))
  if (!household || !isWaiting(household)) return refuse('当前家庭还没有提交，或已关联')
  const lineage = lineageOf(db, household) ?? refuse('谱系不存在或已删除')
  const tree = new Tree(db(members).where(({ clanId }) => clanId === lineage.id))
  const line = tree.members.filter(({ isWife }) => !isWife)
  const generations = new Map(groupBy(line, member => tree.generation(member)))
  const inGeneration = (generation: number) => generations.get(generation) ?? []
  /** The members who may be this person. */
  const namesakesOf = (person: Member) =>
    inGeneration((person as Person).generation).filter(member => isSame(person, member))
  const registered = treeOf(db, household.id)
  // The year of birth alone doesn't tell that somebody's wife 陈氏 is a daughter of the lineage.
  const known = idsOf(
    registered.members.filter(person => givenName(person) && namesakesOf({ ...person, isWife: 0 }).length),
  )
  const { people, stranger } = ledByLineage(registered, lineage, known)
  // Only one place is asked for. A widow of two brothers may have only one whom the tree doesn't know.
  const tops = eldestOf(people)
  const eldest = tops.find(one => !namesakesOf(one).length) ?? tops[0]!
  const others = tops.filter(one => one !== eldest)
  if (others.some(one => !namesakesOf(one).length))
    refuse(`请先将其中一位录入族谱：${tops.map(fullName).join('、')}`)
  const asked = { household, registered, known, people, stranger, eldest: eldest as Person, others }
  return { ...asked, lineage, tree, inGeneration, namesakesOf }
}

/** Where the eldest of a household may stand: as who is there already, or below somebody. The likeliest come first. */
function placesOf({
  lineage,
  tree,
  eldest,
  inGeneration,
  namesakesOf,
}: ReturnType<typeof openWaitingHousehold>): HouseholdPlace[] {
  const years = (member: Member) => yearsBetween(member, eldest)
  const byYears = (usual: number) => (a: Member, b: Member) =>
    byHome(a, b) || Math.abs((years(a) ?? Infinity) - usual) - Math.abs((years(b) ?? Infinity) - usual) || 0
  const isParent = (member: Member) => {
    const age = years(member) ?? USUAL_AGE
    const born = (!isHeir(eldest) && eldest.birthData?.year) || -Infinity
    const died = (member.deathData?.year || Infinity) + (member.sex === '男' ? 1 : 0)
    return age >= PARENT_AGES[0] && age <= PARENT_AGES[1] && born <= died
  }
  /** A daughter's children stand below her. They have their father's surname, or hers. */
  const isMother = ({ id, firstName }: Member) =>
    tree.spouses(id).some(husband => [husband.firstName, firstName].includes(eldest.firstName))
  const describe = (member: Member) => {
    const parent = tree.father(member)
    const year = member.birthData?.year
    const facts = [parent && `${parent.sex === '男' ? '父' : '母'}${fullName(parent)}`, year && `${year}年生`]
      .filter(fact => fact)
      .join('，')
    return `${tree.generation(member)}世${fullName(member)}${facts && `（${facts}）`}`
  }
  const parents = inGeneration(eldest.generation - 1).filter(isParent)
  const fathers = parents.filter(({ sex }) => sex === '男').toSorted(byYears(USUAL_AGE))
  const mothers = parents
    .filter(member => member.sex === '女' && isMother(member))
    .toSorted(byYears(USUAL_AGE))
  const isOwnName = eldest.firstName === lineage.firstName
  const name = fullName(eldest)
  return [
    ...namesakesOf(eldest)
      .toSorted(byYears(0))
      .map(member => ({
        memberId: member.id,
        fatherId: member.fatherId,
        name: `${name}即${describe(member)}`,
      })),
    ...(isOwnName ? [...fathers, ...mothers] : [...mothers, ...fathers]).map(parent => ({
      memberId: 0,
      fatherId: parent.id,
      name: `${name}的${parent.sex === '男' ? '父亲' : '母亲'}是${describe(parent)}`,
    })),
  ]
}

/** What the office should know before it chooses a place: who may be missing or mistaken, and who stays out of the tree. */
function noteOn(asked: ReturnType<typeof openWaitingHousehold>) {
  const { registered, known, people, eldest, stranger, lineage } = asked
  const { firstName } = lineage
  const names = new Set(people.members.map(enteredName))
  const leftOut = registered.members.filter(one => !names.has(enteredName(one))).map(fullName)
  // Where both have the surname and the tree knows neither, the other one may be of the lineage.
  const rival = people.members.find(spouse => {
    const couple = [spouse, people.holder(spouse)]
    const isAsked = couple.some(one => one.id === eldest.id || (one as Person).isMain)
    return spouse.isWife && isAsked && couple.every(one => one.firstName === firstName && !known.has(one.id))
  })
  return [
    stranger &&
      `${fullName(stranger)}不姓${firstName}，是否漏填了配偶？如果是养子女或女儿的孩子，请直接选择位置。`,
    rival &&
      `${fullName(people.holder(rival))}和${fullName(rival)}都姓${firstName}，后者按配偶录入。如果后者才是本族人，请先将其录入族谱。`,
    leftOut.length && `不属于本族谱，不会录入：${leftOut.join('、')}`,
  ]
    .filter(line => line)
    .join('\n')
}

function link(call: Call) {
  const { db, int } = call
  const asked = openWaitingHousehold(call)
  const { household, lineage, tree, people, eldest, others, namesakesOf } = asked
  const place = placesOf(asked).find(
    ({ memberId, fatherId }) => memberId === int('memberId') && fatherId === int('fatherId'),
  )
  if (!place) return refuse('请选择该家庭在族谱中的位置')
  const known = new Counterparts(people, tree)
  for (const one of others) known.set(one, namesakesOf(one)[0]!)
  if (place.memberId) known.set(eldest, tree.get(place.memberId)!)
  const added = enter(db, lineage, known, place.fatherId)
  const heads = people.members.filter(person => (person as Person).isMain)
  // A widow of two brothers stands beside both. Whoever undoes a wrong link takes out the one whose place was asked for.
  const head = heads.find(one => people.holder(one) === eldest) ?? heads[0] ?? eldest
  // Where the family was found in another house, only the eldest may be new at that place.
  const placed = known.get(eldest)!
  const isElsewhere = [people.holder(head), ...people.ancestors(head)].some(one => known.homes.has(one))
  const linked = isElsewhere && added.includes(placed) ? placed : (known.homes.get(head) ?? known.get(head)!)
  household.memberId = linked.id
  household.clanId = lineage.id
  db(families).get(household.projectId)!.editDate = day()
  if (household.status !== HouseholdStatus.linked) tellCreator(call, household, '已关联到族谱')
  household.status = HouseholdStatus.linked
  return ok(null, added.length ? `新增${added.length}位族员` : '全家已在族谱中，没有新增族员')
}

// A head who is taken out of the tree may have been entered wrongly, so the household waits to be entered again.
forgetWithMember((db, { id }) => {
  for (const household of db(households).where(({ memberId }) => memberId === id)) {
    household.status = HouseholdStatus.submitted
    delete household.memberId
  }
})

export default {
  'GET /dev-console/households': ({ db }) =>
    db(households)
      .where(isWaiting)
      .map(({ id, name }) => ({ id, name })),
  'GET /dev-console/households/:id': call => {
    const asked = openWaitingHousehold(call)
    return ok(placesOf(asked), noteOn(asked))
  },
  'POST /dev-console/households/:id': link,
} satisfies Operations<
  object,
  'GET /dev-console/households' | 'GET /dev-console/households/:id' | 'POST /dev-console/households/:id'
>
