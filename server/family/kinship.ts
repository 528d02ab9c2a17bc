import type { RelativeQuiz } from '@/types/project'
import { twoDigits } from '@/utils/time'
import { NO_PHOTO } from '../base/accounts'
import { convert } from '../base/calendar'
import { writtenName } from './life'
import type { Lineage, Member } from './records'
import type { Tree } from './tree'
import { fullName } from './views'

/** How users prove that they are somebody of the tree. */

const CANDIDATES = 6

/** The living who bear a name: as it was entered, as the genealogy writes it, or the common one. */
export const namesakes = (tree: Tree, lineage: Lineage, name: string) =>
  tree.members.filter(
    member =>
      !member.status &&
      !!name &&
      [
        fullName(member),
        writtenName(lineage, member),
        member.realName && member.firstName + member.realName,
      ].includes(name),
  )

/** Whether a member was born on a day, written as 1968-05-12. A date of another calendar counts as the day that it was. */
export function isBornOn({ birthData }: Member, day: string) {
  if (!birthData?.type) return false
  const { type, year, month, day: date } = birthData
  const born = convert(type, year, month, date)
  return !!born && day === [born.year, born.month, born.day].map(twoDigits).join('-')
}

/** Close relatives by the word that a question uses for them. */
function relatives(tree: Tree, member: Member): [word: string, people: Member[]][] {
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
  return words.filter(([, people]) => people.length)
}

/** Puts the true relative among others of the same sex and about the same age. None of them is called as a true one is. */
function ask(tree: Tree, member: Member, [relation, people]: [string, Member[]]): RelativeQuiz {
  const [right] = people as [Member]
  const names = people.map(fullName)
  const near = (other: Member) => Math.abs(tree.generation(other) - tree.generation(right)) * 1000
  const others = tree.members
    .filter(other => other.sex === right.sex && other !== member && !names.includes(fullName(other)))
    .sort((a, b) => near(a) - near(b) || Math.abs(a.id - right.id) - Math.abs(b.id - right.id))
    .slice(0, CANDIDATES - 1)
  // By name, so that neither the place nor the order of the tree gives the answer away.
  const shown = [right, ...others].sort((a, b) => fullName(a).localeCompare(fullName(b), 'zh'))
  return {
    memberId: member.id,
    relation,
    list: shown.map(one => ({
      photo: one.photo || NO_PHOTO,
      fullName: fullName(one),
      relation: one === right ? 1 : 0,
    })),
    isMulti: false,
  }
}

/** Every question that can be put to somebody who bears this name: first one for each namesake, then the next relatives. */
export function quizzesFor(tree: Tree, people: Member[]): RelativeQuiz[] {
  const asked = people.map(member => relatives(tree, member).map(found => ask(tree, member, found)))
  const rounds = Math.max(0, ...asked.map(list => list.length))
  return Array.from({ length: rounds }, (_, i) => asked.flatMap(list => list[i] ?? [])).flat()
}
