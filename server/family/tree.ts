import { RankingType } from '@/types/clan'
import type { Member } from './types'

/** Sons come before daughters of the same rank, where the two are ranked apart. */
const byRanking = (a: Member, b: Member) =>
  a.ranking - b.ranking || Number(a.sex === '女') - Number(b.sex === '女') || a.id - b.id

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
  /** Those whom the member fathered or bore; of a spouse without the children of others. */
  ownChildren = (member: Member) =>
    this.children(this.holder(member).id).filter(child => !member.isWife || child.motherId === member.id)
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

  /** Whom a member descends from and who descends from the member, with their spouses. */
  bloodline(id: number): Set<number> {
    const member = this.get(id)
    if (!member) return new Set()
    const line = this.branch(this.holder(member).id)
    // The ancestors of a spouse are in another family's book.
    if (!member.isWife) for (const { id: up } of this.ancestors(member)) line.add(up)
    for (const one of [...line]) for (const spouse of this.spouses(one)) line.add(spouse.id)
    return line
  }

  /** The heads of the branches: the sons of the first ancestor who had several. */
  get houses(): Member[] {
    const sons = (member?: Member) => this.children(member?.id ?? 0).filter(({ sex }) => sex === '男')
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

export const ROWS = 4

/** Where a window begins: up to two generations above the member, or at its father. */
export function windowRoot(tree: Tree, member: Member, location: string): Member {
  const line = [tree.holder(member), ...tree.ancestors(member)]
  return line[Math.min(location === 'bottom' ? 1 : 2, line.length - 1)]!
}

const ordinals = ['长', '次', ...'三四五六七八九十', ...[...'一二三四五六七八九'].map(n => `十${n}`), '二十']

/** 长子 to 二十子, and 之子 beyond; or the same for daughters. */
export const standardRanking = (place: number, sex: Member['sex']) =>
  (ordinals[place - 1] ?? '之') + (sex === '女' ? '女' : '子')

/** The same rank for the other sex: 次子 is 次女 then, and 幼子 is 幼女. */
export const rankOfSex = (rankingText: string, sex: Member['sex']) =>
  rankingText.replace(/[子女]$/, sex === '女' ? '女' : '子')

export const houseName = (place: number) => `${place === 2 ? '二' : (ordinals[place - 1] ?? '')}房`

/**
 * To be called before siblings change. A rank that disagrees with its place was written, as where an elder brother is unknown: it
 * stays, also once the two agree.
 */
export function noteWritten(member: Member, place: number) {
  if (member.rankingText !== standardRanking(place, member.sex)) member.isRankWritten = true
}

/** Gives a child the rank of its new place, unless its own was written. */
export function countRank(member: Member, place: number) {
  if (!member.isRankWritten) member.rankingText = standardRanking(place, member.sex)
}

/** Numbers siblings, or spouses, in this order. A spouse's rank tells of another family. */
export function renumber(order: Member[]) {
  order.forEach((member, i) => {
    if (!member.isWife) {
      noteWritten(member, member.ranking)
      countRank(member, i + 1)
    }
    member.ranking = i + 1
  })
}

/**
 * Gives siblings whom somebody has put in another order the ranks of their new places. So a gap stays where it was, and what
 * names no place, such as 幼子, with whom it tells of.
 */
export function exchangeRanks(before: Member[], after: Member[]) {
  before.forEach((member, i) => noteWritten(member, i + 1))
  const isNamed = (member: Member) => member.isRankWritten && !placeIn(member)
  let place = 0
  const ranks = before.map(member => {
    place = placeIn(member) || place + 1
    return { place, isRankWritten: member.isRankWritten && !isNamed(member) }
  })
  after.forEach((member, i) => {
    const rank = ranks[i]
    // The first ancestor is nobody's sibling.
    if (!rank || isNamed(member)) return
    const { place, isRankWritten } = rank
    Object.assign(member, { rankingText: standardRanking(place, member.sex), isRankWritten })
  })
}

/** Puts somebody at a place among siblings or spouses, counted from 1. */
export function putAt(place: number, member: Member, others: Member[]) {
  const order = others.filter(other => other !== member)
  order.splice(Math.max(place, 1) - 1, 0, member)
  renumber(order)
}

/** Puts somebody behind the others, who all stay as they are. */
export function putLast(member: Member, others: Member[]) {
  const places = others.filter(other => other !== member).map(({ ranking }) => ranking)
  member.ranking = Math.max(0, ...places) + 1
  const ordinal = /^(.+)[子女]$/.exec(member.rankingText)?.[1] ?? ''
  if (![...ordinals, '之'].includes(ordinal)) return
  member.rankingText = standardRanking(member.ranking, member.sex)
  member.isRankWritten = false
}

/** The place that a standard rank names; 0 with any other. */
export const placeIn = ({ rankingText, sex }: Pick<Member, 'rankingText' | 'sex'>) =>
  ordinals.findIndex((_, i) => standardRanking(i + 1, sex) === rankingText) + 1

/** Who of the siblings comes after a child by its standard rank; nobody with any other rank. */
export function nextByRank<T extends Member>(child: T, siblings: T[]) {
  const place = placeIn(child)
  const others = siblings.filter(other => other !== child)
  return place ? others.find((other, i) => (placeIn(other) || i + 1) >= place) : undefined
}

/** Siblings with a child before another, or behind everybody. */
function withBefore(next: Member | undefined, child: Member, siblings: Member[]) {
  const others = siblings.filter(other => other !== child)
  return others.toSpliced(next ? others.indexOf(next) : others.length, 0, child)
}

/** Moves a child by hand before a sibling, or behind everybody. The first ancestor is nobody's child. */
export function moveBefore(next: Member | undefined, child: Member, siblings: Member[]) {
  if (!siblings.includes(child)) return
  const order = withBefore(next, child, siblings)
  exchangeRanks(siblings, order)
  order.forEach((member, i) => (member.ranking = i + 1))
}

/** Puts a child where its rank says. The rank itself stays as it was sent: some siblings may be unknown. */
export function putByRank(child: Member, siblings: Member[]) {
  const { rankingText } = child
  renumber(withBefore(nextByRank(child, siblings), child, siblings))
  Object.assign(child, { rankingText, isRankWritten: false })
}

/** The siblings with whom a child is ranked: all of them, or those of its sex. */
export const rankedTogether = <T extends Member>(
  siblings: T[],
  { sex }: Pick<Member, 'sex'>,
  rankingType: number,
) => siblings.filter(other => rankingType === RankingType.together || other.sex === sex)

export const rankedWith = (tree: Tree, child: Pick<Member, 'fatherId' | 'sex'>, rankingType: number) =>
  rankedTogether(tree.children(child.fatherId), child, rankingType)

/** Whether one of two was born before the other, as far as both years are known. */
function isElder({ birthData: one }: Member, { birthData: other }: Member) {
  if (!one?.year || !other?.year) return false
  return (one.year - other.year || one.month - other.month || one.day - other.day) < 0
}

/** Ranks all children by another rule: with type 1 sons and daughters together, by birth, else apart. Typed ranks stay. */
export function rankAnew(tree: Tree, rankingType: number) {
  for (const { id } of tree.members) {
    const sons = tree.children(id).filter(({ sex }) => sex === '男')
    const daughters = tree.children(id).filter(({ sex }) => sex === '女')
    if (rankingType !== RankingType.together) {
      renumber(sons)
      renumber(daughters)
      continue
    }
    const order: Member[] = []
    while (sons[0] && daughters[0]) {
      const isSonNext =
        isElder(sons[0], daughters[0]) ||
        (!isElder(daughters[0], sons[0]) && byRanking(sons[0], daughters[0]) < 0)
      order.push((isSonNext ? sons : daughters).shift()!)
    }
    renumber([...order, ...sons, ...daughters])
  }
}
