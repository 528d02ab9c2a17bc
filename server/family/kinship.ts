import type { RelativeQuiz } from '@/types/project'
import { twoDigits } from '@/utils/time'
import { NO_PHOTO } from '../base/accounts'
import { convert } from '../base/calendar'
import { groupBy } from '../base/groups'
import { isSurname } from '../base/surnames'
import { writtenName } from './life'
import type { Lineage, Member } from './records'
import type { Tree } from './tree'
import { fullName } from './views'

/** How users prove that they are somebody of the tree. */

/** How many others stand beside the true relative. */
const OTHERS = 5
/** How many questions for the fathers of namesakes somebody may compare. With more, too few others are left for each. */
const COMPARED = 5

/** A name without what people write in several ways: Tan Wei Ming and tan wei-ming, 阿卜杜拉·买买提 and 阿卜杜拉.买买提. */
const plain = (name: string) => name.replace(/[\s.．·•・‧-]/g, '').toLowerCase()

/** The living who bear a name: as it was entered, as the genealogy and its invitations write it, or the common one. */
export function namesakes(members: Member[], lineage: Lineage, name: string) {
  const wanted = plain(name)
  return members.filter(member => {
    const { status, firstName, name: given, realName } = member
    if (status || !wanted) return false
    const names = [firstName + given, realName ? firstName + realName : '', writtenName(lineage, member)]
    return names.some(known => plain(known) === wanted)
  })
}

/** Whether a member was born on a day, written as 1968-05-12. A date of another calendar counts as the day that it was. */
export function isBornOn({ birthData }: Member, day: string) {
  if (!birthData?.type) return false
  const { type, year, month, day: date } = birthData
  const born = convert(type, year, month, date)
  return !!born && day === [born.year, born.month, born.day].map(twoDigits).join('-')
}

/** Whether more than the surname is known. A brother without a name stands out among the others, so that strangers find him. */
const isNamed = (one: Member) => !!one.name || !isSurname(fullName(one))

/** Close relatives by the word that a question uses for them. */
function relatives(tree: Tree, member: Member) {
  const parents = tree.parents(member)
  const father = parents.length ? tree.father(member) : undefined
  const married = member.isWife ? [tree.holder(member)] : tree.spouses(member.id)
  const siblings = father ? tree.ownChildren(father) : []
  const children = tree.ownChildren(member)
  // The member may call these so, too: a stepmother, who only stands among the siblings, and the husband's children, whose mother
  // was often not entered.
  const stepParents = father ? tree.spouses(father.id) : []
  const stepSiblings = tree.children(member.fatherId)
  const stepChildren = tree.children(tree.holder(member).id)
  const words: [string, Member['sex'], Member[], Member[]?][] = [
    ['父亲', '男', parents, stepParents],
    ['母亲', '女', parents, stepParents],
    ['丈夫', '男', married],
    ['妻子', '女', married],
    ['兄弟', '男', siblings, stepSiblings],
    ['姐妹', '女', siblings, stepSiblings],
    ['儿子', '男', children, stepChildren],
    ['女儿', '女', children, stepChildren],
  ]
  const ownName = fullName(member)
  return words.map(([relation, sex, known, others = []]) => ({
    member,
    relation,
    // Somebody who was entered twice is no relative.
    right: known.find(one => one.sex === sex && isNamed(one) && fullName(one) !== ownName),
    called: [member, ...[...known, ...others].filter(one => one.sex === sex)].map(fullName),
  }))
}

/** A relative whom somebody of the tree is to point out. */
interface Question {
  member: Member
  relation: string
  right: Member
  /** Whether somebody of that name may stand beside the right one. */
  mayStand: (name: string) => boolean
  /** Whom nobody can tell from the right one who knows no more than the member's name. */
  others: Member[]
}

/** Deals out names as if at random, but a name always to the same share. */
const shareOf = (name: string, shares: number) =>
  [...name].reduce((sum, sign) => sum + sign.codePointAt(0)!, 0) % shares

/**
 * The questions for the fathers of namesakes, or for others with one word. The user may be any of the namesakes, and would point at
 * the own father wherever he stands. So each father stands in the question about him alone, and nobody else in two of them:
 * whoever compares them would know the fathers by that.
 */
function keptApart(known: ReturnType<typeof relatives>) {
  const called = new Set(known.flatMap(one => one.called))
  const rights = [...new Set(known.flatMap(({ right }) => right ?? []))]
  const shares = Math.min(rights.length, COMPARED)
  return known.flatMap(({ member, relation, right }) => {
    if (!right) return []
    const share = rights.indexOf(right) % shares
    const mayStand = (name: string) => !called.has(name) && shareOf(name, shares) === share
    return { member, relation, right, mayStand }
  })
}

/** How many people are looked at to either side. A large family's whole generation would take too long for each question. */
const FARTHEST = 100

/** The people of a list from somebody's place in it outwards: first come those of the same branch. */
function* nearest(list: Member[], member: Member) {
  const place = list.indexOf(member)
  for (let i = 0; i < Math.min(list.length, FARTHEST); i++)
    for (const other of [list[place + i], list[place - 1 - i]]) if (other) yield other
}

/** The first who may stand beside the right one. No two have the same name. */
function firstOthers(list: Iterable<Member>, { mayStand }: Pick<Question, 'mayStand'>) {
  const others = new Map<string, Member>()
  for (const other of list) {
    if (others.size === OTHERS) break
    const name = fullName(other)
    if (!others.has(name) && isNamed(other) && mayStand(name)) others.set(name, other)
  }
  return [...others.values()]
}

/** Tells who could be the relative as far as names show: a mother among daughters of the lineage would be known by her surname. */
const likeTo =
  ({ sex, isWife, firstName }: Member, surname: string) =>
  (one: Member) =>
    one.sex === sex && one.isWife === isWife && (one.firstName === surname) === (firstName === surname)

/**
 * The questions that can be put to somebody who bears a name: first one for each namesake, then the next relatives. A sister among
 * the wives of others would be known by her surname, so only those are put that have the most others of the relative's kind.
 */
export function questionsFor(tree: Tree, namesakes: Member[]): Question[] {
  const generations = new Map(groupBy(tree.members, member => tree.generation(member)))
  const kinds = new Map<string, Member[]>()
  /** Those of a relative's kind. Names often tell the generation, too, as it shares a character. */
  function alikeOf(right: Member, surname: string) {
    const generation = tree.generation(right)
    const kind = [generation, right.sex, right.isWife, surname, right.firstName === surname].join()
    const alike = kinds.get(kind) ?? generations.get(generation)!.filter(likeTo(right, surname))
    kinds.set(kind, alike)
    return alike
  }
  const known = namesakes.flatMap(member => relatives(tree, member))
  const questions = groupBy(known, ({ relation }) => relation)
    .flatMap(([, alike]) => keptApart(alike))
    .map(question => {
      const { member, right } = question
      return { ...question, others: firstOthers(nearest(alikeOf(right, member.firstName), right), question) }
    })
  const asked = groupBy(questions, ({ member }) => member).map(([, list]) => {
    const most = Math.max(...list.map(({ others }) => others.length))
    return list.filter(({ others }) => others.length === most)
  })
  const rounds = Math.max(0, ...asked.map(list => list.length))
  return Array.from({ length: rounds }, (_, i) => asked.flatMap(list => list[i] ?? [])).flat()
}

/** Whether there is anybody to take for the relative. In a family of three, there is no other man beside the father. */
export const hasChoice = (tree: Tree, question: Question) =>
  question.others.length > 0 ||
  firstOthers(tree.members.filter(likeTo(question.right, question.member.firstName)), question).length > 0

/** Puts the true relative among the others, and where they are too few, among people of the next generations. */
export function quizOf(tree: Tree, question: Question): RelativeQuiz {
  const { member, relation, right, others } = question
  const isAlike = likeTo(right, member.firstName)
  const distance = (other: Member) =>
    (isAlike(other) ? 0 : 100) + Math.abs(tree.generation(other) - tree.generation(right))
  const more = () =>
    tree.members.filter(({ sex }) => sex === right.sex).sort((a, b) => distance(a) - distance(b))
  const all = others.length < OTHERS ? firstOthers([...others, ...more()], question) : others
  // By name, so that neither the place nor the order of the tree gives the answer away.
  const shown = [right, ...all].sort((a, b) => fullName(a).localeCompare(fullName(b), 'zh'))
  return {
    memberId: member.id,
    relation,
    // None of the others is called as a true one is. Which one that is stays here: anybody can read what is sent.
    list: shown.map(one => ({ photo: one.photo || NO_PHOTO, fullName: fullName(one) })),
    isMulti: false,
  }
}
