import { lifeTimeBetween, unknownRanking } from '@/family/member-words'
import { convert } from '../../../base/calendar'
import { isFilled } from '../../../base/edits'
import { memberLabels } from '../../../family/forms'
import { wholeName } from '../../../family/life'
import type { Member } from '../../../family/records'
import type { Tree } from '../../../family/tree'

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

/**
 * The place of somebody's own family. A son who was given to another house stands there once more, and so does his family, unless
 * it was entered where he was born.
 */
export function placeWithFamily(member: Member, tree: Tree) {
  const isHeir = (other: Member) =>
    other.relation === '承嗣' && isSame(member, other) && tree.generation(other) === tree.generation(member)
  const hasFamily = ({ id }: Member) => tree.spouses(id).length > 0 || tree.children(id).length > 0
  const heir = member.relation === '出嗣' && tree.members.find(isHeir)
  return heir && (hasFamily(heir) || !hasFamily(member)) ? heir : member
}

/** The last year in which somebody is known to have lived. A father may die before his child is born. */
function lastSeen(tree: Tree, person: Member) {
  const birth = ({ birthData }: Member) => birthData?.year || -Infinity
  const lastChild = Math.max(...tree.ownChildren(person).map(birth))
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
