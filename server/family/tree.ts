import type { Member } from './records'

const byRanking = (a: Member, b: Member) => a.ranking - b.ranking || a.id - b.id

/** The relations between the members of one lineage, so that no question needs a search. */
export class Tree {
  private readonly byId = new Map<number, Member>()
  private readonly below = new Map<number, Member[]>()
  private readonly beside = new Map<number, Member[]>()
  private readonly depths = new Map<number, number>()

  constructor(readonly members: Member[]) {
    for (const member of members) {
      this.byId.set(member.id, member)
      const [group, key] = member.isWife ? [this.beside, member.husbandId] : [this.below, member.fatherId]
      const others = group.get(key)
      if (others) others.push(member)
      else group.set(key, [member])
    }
    for (const group of [this.below, this.beside]) for (const list of group.values()) list.sort(byRanking)
  }

  get = (id: number) => this.byId.get(id)
  children = (id: number) => (id ? (this.below.get(id) ?? []) : [])
  spouses = (id: number) => this.beside.get(id) ?? []
  father = (member: Member) => this.byId.get(member.fatherId)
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

  /** The direct line of a member, up and down, with its spouses. */
  bloodline(id: number): Set<number> {
    const member = this.get(id)
    if (!member) return new Set()
    const line = this.branch(this.holder(member).id)
    for (const { id: up } of this.ancestors(member)) line.add(up)
    for (const one of [...line]) for (const spouse of this.spouses(one)) line.add(spouse.id)
    return line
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

export const ROWS = 4

/** Where a window begins: up to two generations above the member, or at its father. */
export function windowRoot(tree: Tree, member: Member, location: string): Member {
  const line = [tree.holder(member), ...tree.ancestors(member)]
  return line[Math.min(location === 'bottom' ? 1 : 2, line.length - 1)]!
}

const STANDARD = /^(长|次|[三四五六七八九]|二?十[一二三四五六七八九]?)[子女]$/
const ordinals = ['长', '次', ...'三四五六七八九十', ...[...'一二三四五六七八九'].map(n => `十${n}`), '二十']

export const standardRanking = (place: number, sex: Member['sex']) =>
  place <= ordinals.length ? ordinals[place - 1]! + (sex === '女' ? '女' : '子') : ''

const follows = (label: string) => !label || STANDARD.test(label)

/**
 * Puts a member at a place among siblings or spouses, counted from 1, and numbers all anew.
 * Labels such as 次子 follow the place; what somebody typed stays.
 */
export function renumber(all: Member[], moved?: Member, place = 1) {
  const order = moved ? all.filter(member => member !== moved) : [...all]
  if (moved) order.splice(Math.max(place, 1) - 1, 0, moved)
  order.forEach((member, i) => {
    member.ranking = i + 1
    if (!member.isWife && follows(member.rankingText)) member.rankingText = standardRanking(i + 1, member.sex)
  })
}

/** The siblings among whom a child is ranked. */
export const rankedWith = (tree: Tree, member: Member, rankingType: number) =>
  tree.children(member.fatherId).filter(other => rankingType === 1 || other.sex === member.sex)
