import { lifeTimeBetween, unknownRanking } from '@/family/member-words'
import { convert } from '../../../base/calendar'
import { isFilled } from '../../../base/edits'
import { memberLabels } from '../../../family/forms'
import { wholeName } from '../../../family/life'
import type { Member } from '../../../family/records'
import type { Tree } from '../../../family/tree'
import type { Person } from './types'

/** Tells who of a household is who in the tree, and what the tree learns from it. */

/** How far the years of one person's birth may lie apart, since not everybody counts them alike. */
const SAME_YEARS = 2

/** Years from one birth to the other; nothing unless both are known. */
export const yearsBetween = ({ birthData: one }: Member, { birthData: other }: Member) =>
  one?.year && other?.year ? other.year - one.year : undefined

/** A name to compare: who is a spouse in a household may lead the couple in the tree. */
export const enteredName = ({ firstName, name }: Member) => wholeName(firstName, name)

/** Many wives of old are only known as 林氏. */
export const givenName = ({ name }: Member) => (name === '氏' ? '' : name)

/** The day of birth in the solar calendar, since relatives may have written it in the lunar one. */
function birthday({ birthData: date }: Member) {
  const found = date?.type ? convert(date.type, date.year, date.month, date.day) : null
  return found && [found.year, found.month, found.day].join('-')
}

/**
 * Relatives write a wife's name in several ways, such as 秀英 and 秀瑛, and the tree may know a child by the milk name, which is
 * the household's 常用名. The birthday tells that they are the same.
 */
const isRenamed = (person: Member, member: Member) =>
  (!!person.isWife || person.realName === member.name) &&
  !!birthday(person) &&
  birthday(person) === birthday(member)

/**
 * Tells whether a person of a household is this member of the tree, whose relatives are the same. Of a whole name such as 欧阳修,
 * relatives may have written only 欧 as the surname.
 */
export function isSame(person: Member, member: Member) {
  const isWhole = enteredName(person) === enteredName(member)
  if (person.sex !== member.sex || (!isWhole && person.firstName !== member.firstName)) return false
  const years = yearsBetween(person, member)
  const areNamed = !!givenName(person) && !!givenName(member)
  if (!areNamed && !person.isWife) return years === 0
  const isNamesake =
    isWhole || !areNamed || [member.name, member.realName].includes(person.name) || isRenamed(person, member)
  return isNamesake && Math.abs(years ?? 0) <= SAME_YEARS
}

/** Whether somebody is a son who was given to another house, in either of the two. */
const isGiven = ({ relation }: Member) => relation === '出嗣' || relation === '承嗣'

/**
 * The place of somebody's own family. A son who was given to another house stands in both, and his family in the new one, unless it
 * was entered where he was born. Where two of a name were given away, nobody knows who is who.
 */
export function placeWithFamily(member: Member, tree: Tree, generation = tree.generation(member)) {
  const elsewhere = { 出嗣: '承嗣', 承嗣: '出嗣' }[member.relation]
  const isNamesake = (other: Member) =>
    isGiven(other) && isSame(member, other) && tree.generation(other) === generation
  const hasFamily = ({ id }: Member) => tree.spouses(id).length > 0 || tree.children(id).length > 0
  const [other, another] = elsewhere ? tree.members.filter(one => one !== member && isNamesake(one)) : []
  if (!other || another || other.relation !== elsewhere) return member
  const [heir, born] = elsewhere === '承嗣' ? [other, member] : [member, other]
  return hasFamily(heir) || !hasFamily(born) ? heir : born
}

/** Whether somebody was taken into a house as its heir, often years after the father's death. */
export const isHeir = ({ relation }: Member) => /^(承嗣|兼祧|奉祀)$/.test(relation)

/** The last year in which somebody is known to have lived. A father may die before his child is born. */
function lastSeen(tree: Tree, person: Member) {
  const birth = ({ birthData }: Member) => birthData?.year || -Infinity
  const born = tree.ownChildren(person).filter(child => !isHeir(child))
  const lastChild = Math.max(...born.map(birth))
  return Math.max(birth(person), person.sex === '男' ? lastChild - 1 : lastChild)
}
const yearOfDeath = ({ deathData }: Member) => deathData?.year || Infinity

/** What a household tells of somebody's death. */
const deathKeys = ['status', 'deathData', 'deathKey', 'lifeTime', 'grave']

/**
 * Fills in what the tree does not know yet. Its own facts stay, and a birthday that is private on either side is so here. Who uses
 * the app is alive, whatever a household says.
 */
export function complete(member: Member, person: Member, isUser: boolean) {
  const kept = ['motherId', 'isPublicBirth', 'remarkText', ...(isUser && !member.status ? deathKeys : [])]
  const isMilkName = !member.realName && member.name === person.realName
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
  if ((!givenName(member) || isMilkName) && givenName(person)) member.name = person.name
}

/** Matches the people of a household with members of the tree, each member at most once. */
export class Counterparts extends Map<Member, Member> {
  /** Those whose own family stands in another house, with their place there. */
  readonly homes = new Map<Member, Member>()

  constructor(
    readonly household: Tree,
    readonly tree: Tree,
  ) {
    super()
  }

  /** Finds people among members with the same relatives: first by their whole names. */
  find(people: Member[], members: Member[]) {
    const isNamesake = (person: Member, member: Member) => enteredName(person) === enteredName(member)
    for (const test of [isNamesake, () => true])
      for (const person of people.filter(one => !this.has(one))) {
        const taken = new Set(this.values())
        const member = members.find(one => !taken.has(one) && this.canBe(person, one) && test(person, one))
        if (member) this.set(person, member)
      }
  }

  /**
   * Finds the place of somebody's own family. Often only one record says of a son that he was given to another house. Then it is where
   * his wife stands, or two of them all if she is only known as 林氏. Nobody else takes the place of a couple of the same names.
   */
  findHome(person: Person) {
    const { household, tree } = this
    const member = this.get(person)!
    const wives = household.spouses(person.id)
    const children = household.children(person.id)
    const shared = (own: Member[], others: Member[]) =>
      own.filter(one => others.some(other => isSame(one, other))).length
    const hasFamily = ({ id }: Member) => {
      const spouses = tree.spouses(id)
      if (shared(wives.filter(givenName), spouses.filter(givenName))) return true
      return shared(wives, spouses) + shared(children, tree.children(id)) > 1
    }
    const isKnownAsGiven = isGiven(person) || isGiven(member)
    const isPlace = (other: Member) =>
      (isKnownAsGiven || isGiven(other)) &&
      tree.generation(other) === person.generation &&
      isSame(person, other) &&
      hasFamily(other)
    const usual = placeWithFamily(member, tree, person.generation)
    const home = [usual, member].find(hasFamily) ?? tree.members.find(isPlace) ?? usual
    if (home !== member) this.homes.set(person, home)
    return home
  }

  /**
   * Somebody who died before the other was born or had children is another person, such as an earlier wife 林氏. Where name and
   * birth agree, the date of death is wrong.
   */
  private canBe(person: Member, member: Member) {
    const isSure = enteredName(person) === enteredName(member) && yearsBetween(person, member) !== undefined
    const isApart =
      yearOfDeath(member) < lastSeen(this.household, person) ||
      yearOfDeath(person) < lastSeen(this.tree, member)
    return isSame(person, member) && (isSure || !isApart)
  }
}
