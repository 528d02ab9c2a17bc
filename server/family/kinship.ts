import type { RelativeQuiz } from '@/types/project'
import { twoDigits } from '@/utils/time'
import { NO_PHOTO } from '../base/accounts'
import { convert } from '../base/calendar'
import { groupBy } from '../base/groups'
import type { Lineage, Member } from './records'
import { scriptOf } from './script'
import type { Tree } from './tree'
import { fullName } from './views'

/** How users prove that they are somebody of the tree. */

/** How many others stand beside the true relative. */
const OTHERS = 5

/** The living who bear a name: as it was entered, as the genealogy writes it, or the common one. */
export function namesakes(members: Member[], { settings }: Pick<Lineage, 'settings'>, name: string) {
  const written = scriptOf(settings)
  return members.filter(
    ({ status, firstName, name: given, realName }) =>
      !status &&
      !!name &&
      (firstName + given === name ||
        (realName && firstName + realName === name) ||
        written.surname(firstName) + written.given(given) === name),
  )
}

/** Whether a member was born on a day, written as 1968-05-12. A date of another calendar counts as the day that it was. */
export function isBornOn({ birthData }: Member, day: string) {
  if (!birthData?.type) return false
  const { type, year, month, day: date } = birthData
  const born = convert(type, year, month, date)
  return !!born && day === [born.year, born.month, born.day].map(twoDigits).join('-')
}

/** Close relatives by the word that a question uses for them. */
function relatives(tree: Tree, member: Member) {
  const father = tree.father(member)
  const parents = tree.parents(member)
  const married = member.isWife ? [tree.holder(member)] : tree.spouses(member.id)
  const children = tree.ownChildren(member)
  const siblings = father ? tree.children(father.id).filter(other => other !== member) : []
  const of = (people: Member[], sex: Member['sex']) => people.filter(one => one.sex === sex)
  const words: [string, Member[]][] = [
    ['父亲', of(parents, '男')],
    ['母亲', of(parents, '女')],
    [member.sex === '女' ? '丈夫' : '妻子', married],
    ['兄弟', of(siblings, '男')],
    ['姐妹', of(siblings, '女')],
    ['儿子', of(children, '男')],
    ['女儿', of(children, '女')],
  ]
  return words.filter((entry): entry is [string, Question['people']] => entry[1].length > 0)
}

/** A relative whom somebody of the tree is to point out. */
interface Question {
  member: Member
  relation: string
  /** All who are called so. The first is shown, and none of the others. */
  people: [Member, ...Member[]]
  /** Whom nobody can tell from that relative who knows no more than the member's name. */
  others: Member[]
}

/** The people of a list from somebody's place in it outwards: first come those of the same branch. */
function* nearest(list: Member[], member: Member) {
  const place = list.indexOf(member)
  for (let i = 0; i < list.length; i++)
    for (const other of [list[place + i], list[place - 1 - i]]) if (other) yield other
}

/** The first who may stand beside the true relative. No two have the same name. */
function firstOthers(list: Iterable<Member>, { member, people }: Omit<Question, 'others'>) {
  const names = new Set([member, ...people].map(fullName))
  const others: Member[] = []
  for (const other of list) {
    if (others.length === OTHERS) break
    if (!names.has(fullName(other))) others.push(other)
    names.add(fullName(other))
  }
  return others
}

/**
 * The questions that can be put to somebody who bears a name: first one for each namesake, then the next relatives. A sister among
 * the wives of others would be known by her surname, so only those are put that have the most others of the relative's kind.
 */
export function questionsFor(tree: Tree, namesakes: Member[]): Question[] {
  const generations = new Map(groupBy(tree.members, member => tree.generation(member)))
  const kinds = new Map<string, Member[]>()
  /** Those of a relative's kind. Names often tell the generation, too, as it shares a character. */
  function alikeOf(right: Member, surname: string) {
    const { sex, isWife } = right
    const generation = tree.generation(right)
    const isOwn = right.firstName === surname
    const kind = [generation, sex, isWife, surname, isOwn].join()
    const isAlike = (one: Member) =>
      one.sex === sex && one.isWife === isWife && (one.firstName === surname) === isOwn
    const alike = kinds.get(kind) ?? generations.get(generation)!.filter(isAlike)
    kinds.set(kind, alike)
    return alike
  }
  const asked = namesakes.map(member => {
    const all = relatives(tree, member).map(([relation, people]) => {
      const [right] = people
      const alike = alikeOf(right, member.firstName)
      const question = { member, relation, people }
      return { ...question, others: firstOthers(nearest(alike, right), question) }
    })
    const most = Math.max(...all.map(({ others }) => others.length))
    return all.filter(({ others }) => others.length === most)
  })
  const rounds = Math.max(0, ...asked.map(list => list.length))
  return Array.from({ length: rounds }, (_, i) => asked.flatMap(list => list[i] ?? [])).flat()
}

/** Whether there is anybody to take for the relative. In a family of three, there is no other man beside the father. */
export const hasChoice = (tree: Tree, question: Question) =>
  question.others.length > 0 ||
  firstOthers(
    tree.members.filter(({ sex }) => sex === question.people[0].sex),
    question,
  ).length > 0

/** Puts the true relative among the others, and where they are too few, among people of the next generations. */
export function quizOf(tree: Tree, question: Question): RelativeQuiz {
  const { member, relation, people, others } = question
  const [right] = people
  const distance = (other: Member) =>
    (other.isWife === right.isWife ? 0 : 100) + Math.abs(tree.generation(other) - tree.generation(right))
  const more = () =>
    tree.members.filter(({ sex }) => sex === right.sex).sort((a, b) => distance(a) - distance(b))
  const all = others.length < OTHERS ? firstOthers([...others, ...more()], question) : others
  // By name, so that neither the place nor the order of the tree gives the answer away.
  const shown = [right, ...all].sort((a, b) => fullName(a).localeCompare(fullName(b), 'zh'))
  return {
    memberId: member.id,
    relation,
    // None of the others is called as a true one is.
    list: shown.map(one => ({
      photo: one.photo || NO_PHOTO,
      fullName: fullName(one),
      relation: one === right ? 1 : 0,
    })),
    isMulti: false,
  }
}
