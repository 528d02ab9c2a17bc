import { numeral } from '../base/numerals'
import { mixByBirth, rankByRule } from './ranks'
import type { Member } from './types'

const byRanking = (a: Member, b: Member) =>
  a.ranking - b.ranking || Number(a.sex === '女') - Number(b.sex === '女') || a.id - b.id

/**
 * Children in the order of their birth. Older records number sons and daughters apart: there the dates tell who comes first, and
 * the numbers where a date is missing.
 */
function byBirth(children: Member[]): Member[] {
  children.sort(byRanking)
  const isMixed = children.every((child, i) => child.ranking !== children[i - 1]?.ranking)
  return isMixed ? children : mixByBirth(children)
}

/** Whether somebody is a child of whom they stand below. Where nobody knows the father, they have no relation to that one. */
export const isChild = ({ relation }: Pick<Member, 'relation'>) => relation !== '无'

/** Whether an age at death is that of a child; 0 stands for one that nobody knows. */
export const isChildsAge = (lifeTime = 0) => lifeTime > 0 && lifeTime < 16

/** The relations between the members of one lineage, so that no question needs a search. */
export class Tree {
  private readonly byId = new Map<number, Member>()
  private readonly below = new Map<number, Member[]>()
  private readonly beside = new Map<number, Member[]>()
  private readonly depths = new Map<number, number>()

  constructor(readonly members: Member[]) {
    for (const member of members) {
      this.byId.set(member.id, member)
      const group = member.isWife ? this.beside : this.below
      const key = member.isWife ? member.husbandId : member.fatherId
      const others = group.get(key)
      if (others) others.push(member)
      else group.set(key, [member])
    }
    for (const [fatherId, children] of this.below) this.below.set(fatherId, byBirth(children))
    for (const spouses of this.beside.values()) spouses.sort(byRanking)
  }

  get = (id: number) => this.byId.get(id)
  children = (id: number) => (id ? (this.below.get(id) ?? []) : [])
  /** The member's own children; a spouse's without those of others. */
  ownChildren = (member: Member) =>
    this.children(this.holder(member).id).filter(
      child => isChild(child) && (!member.isWife || child.motherId === member.id),
    )
  spouses = (id: number) => this.beside.get(id) ?? []
  /** The mother of a father's child: the one who was named, if she is his wife. */
  motherId = (fatherId: number, id: number) => (this.spouses(fatherId).some(wife => wife.id === id) ? id : 0)
  father = (member: Member) => this.byId.get(member.fatherId)
  /** The known parents: the one whose children these are in the lineage, and whom that one is married to. */
  parents = (member: Member) =>
    isChild(member)
      ? [this.father(member), this.byId.get(member.motherId)].filter(parent => parent !== undefined)
      : []
  /** The parent who is called father. A daughter's children stand below her, and he stands beside her. */
  calledFather = (member: Member) => this.parents(member).find(({ sex }) => sex === '男')
  /** The member of the lineage that a record stands with: itself, or whom a spouse is married to. */
  holder = (member: Member) => (member.isWife ? (this.byId.get(member.husbandId) ?? member) : member)

  get ancestor(): Member | undefined {
    return this.below.get(0)?.[0]
  }

  /** The member's ancestors from the father up. */
  ancestors(member: Member): Member[] {
    const line: Member[] = []
    for (let up = this.father(this.holder(member)); up && !line.includes(up); up = this.father(up))
      line.push(up)
    return line
  }

  generation(member: Member): number {
    const held = this.holder(member)
    let depth = this.depths.get(held.id)
    if (depth === undefined) {
      const father = this.father(held)
      depth = father ? this.generation(father) + 1 : 1
      this.depths.set(held.id, depth)
    }
    return depth
  }

  /** The path to a member: the ids of the ancestors joined by "-". */
  dna = (member: Member) =>
    [...this.ancestors(member).reverse(), this.holder(member)].map(({ id }) => id).join('-')

  /** Everybody below a member, and the member. */
  branch(id: number): Set<number> {
    const found = new Set<number>([id])
    for (const one of found) for (const child of this.children(one)) found.add(child.id)
    return found
  }

  /** A member's ancestors and descendants, with their spouses. */
  bloodline(id: number): Set<number> {
    const member = this.get(id)
    if (!member) return new Set()
    const line = this.branch(this.holder(member).id)
    // The ancestors of a spouse are in another family's book.
    if (!member.isWife) for (const { id: up } of this.ancestors(member)) line.add(up)
    for (const one of [...line]) for (const spouse of this.spouses(one)) line.add(spouse.id)
    return line
  }

  /**
   * The heads of the branches: the sons of the first ancestor who had several. A son who died as a child heads one only if he has
   * heirs.
   */
  get houses(): Member[] {
    const isHead = ({ id, sex, status, lifeTime }: Member) =>
      sex === '男' && (!status || !isChildsAge(lifeTime) || this.children(id).length > 0)
    const sons = (member?: Member) => {
      const heads = this.children(member?.id ?? 0).filter(isHead)
      // A founder may stand alone below an ancestor of old, though nobody knows the generations between them.
      return heads.length === 1 ? heads : heads.filter(isChild)
    }
    let heads = sons(this.ancestor)
    while (heads.length === 1) heads = sons(heads[0])
    return heads
  }

  /** Branch by branch, or generation by generation. */
  order(byGeneration: boolean): Member[] {
    const top = this.below.get(0) ?? []
    if (byGeneration) {
      const all = [...top]
      for (const member of all) all.push(...this.children(member.id))
      return all
    }
    const all: Member[] = []
    const walk = (member: Member) => {
      all.push(member)
      this.children(member.id).forEach(walk)
    }
    top.forEach(walk)
    return all
  }
}

/** Ranks all children of a lineage or a household, whose rule has changed. */
export function rankAll(tree: Tree, rankingType: number, formerType: number) {
  for (const { id } of tree.members) rankByRule(tree.children(id), rankingType, formerType)
}

export const ROWS = 4

/** The top of a window of the tree: up to two generations above the member, or its father. */
export function windowRoot(tree: Tree, member: Member, location: string): Member {
  const line = [tree.holder(member), ...tree.ancestors(member)]
  return line[Math.min(location === 'bottom' ? 1 : 2, line.length - 1)]!
}

/** How the branch of a head is called. */
export const houseName = (place: number) => `${place === 1 ? '长' : numeral(place)}房`

/** Puts somebody at a place among the spouses of one member, counted from 1. */
export function putAt(place: number, spouse: Member, spouses: Member[]) {
  const order = spouses.filter(other => other !== spouse)
  order.splice(Math.max(place, 1) - 1, 0, spouse)
  order.forEach((one, i) => (one.ranking = i + 1))
}
