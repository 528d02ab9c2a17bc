import { ordinals, placeBehind } from '@/family/member-words'
import { RankingType } from '@/types/clan'
import type { Member } from './types'

/**
 * The children of one father stand in the order of their birth, and `ranking` numbers them all. Their names for it follow by the
 * lineage's rule, unless somebody has written otherwise.
 *
 * 文, 武 and 斌 are 长子, 次子 and 三子. Then 斌 turns out to be the eldest and is called 长子: 文 becomes 次子, and 武 三子.
 * In another family the eldest is unknown, so 文 and 武 were written as 次子 and 三子. A brother born after them is 四子: the gap
 * was meant, and stays.
 */

type Sex = Member['sex']

/** 长, 次, 三 and so on; nothing beyond 二十. */
export const placeName = (place: number) => ordinals[place - 1] ?? ''

/** 长子 to 二十子, and 之子 beyond; or the same for daughters. */
export const standardRanking = (place: number, sex: Sex) =>
  (placeName(place) || '之') + (sex === '女' ? '女' : '子')

/** The same rank for the other sex: 次子 is 次女 then, and 幼子 is 幼女. */
export const rankOfSex = (rankingText: string, sex: Sex) =>
  rankingText.replace(/[子女]$/, sex === '女' ? '女' : '子')

/** The place that a standard rank names; 0 with any other. */
export const placeIn = ({ rankingText, sex }: Pick<Member, 'rankingText' | 'sex'>) =>
  ordinals.findIndex((_, i) => standardRanking(i + 1, sex) === rankingText) + 1

/** The siblings with whom a child is ranked: all of them, or those of its sex. */
export const rankedTogether = <T extends Member>(
  siblings: T[],
  { sex }: Pick<Member, 'sex'>,
  rankingType: number,
) => siblings.filter(other => rankingType === RankingType.together || other.sex === sex)

/** Whether one of two was born before the other, as far as both dates are known. */
export function isElder({ birthData: one }: Member, { birthData: other }: Member) {
  for (const part of ['year', 'month', 'day'] as const) {
    if (!one?.[part] || !other?.[part]) return false
    if (one[part] !== other[part]) return one[part] < other[part]
  }
  return false
}

/** Sons and daughters, each in their order, mixed by their dates of birth. Where one is missing they stay as they stand. */
export function mixByBirth(children: Member[]): Member[] {
  const sons = children.filter(({ sex }) => sex === '男')
  const daughters = children.filter(({ sex }) => sex !== '男')
  return children.map(() => {
    const [son, daughter] = [sons[0], daughters[0]]
    const isFirst = () => children.indexOf(son!) < children.indexOf(daughter!)
    const isSonNext = son && (!daughter || isElder(son, daughter) || (!isElder(daughter, son) && isFirst()))
    return (isSonNext ? sons : daughters).shift()!
  })
}

/**
 * The rank of a child behind its elder siblings. A written one holds unless it is taken: no two brothers and no two sisters have
 * the same one.
 */
function rankBehind(elders: Member[], { sex, writtenRank }: Member, rankingType: number) {
  const place = writtenRank && placeIn({ rankingText: writtenRank, sex })
  const isTaken = !!place && elders.some(elder => elder.sex === sex && placeIn(elder) >= place)
  const counted = () => standardRanking(placeBehind(rankedTogether(elders, { sex }, rankingType)), sex)
  return writtenRank && !isTaken ? writtenRank : counted()
}

/** Numbers siblings whose ranks are right. A rank that does not follow from the order was written by somebody. */
export function keepRanks(siblings: Member[], rankingType: number) {
  siblings.forEach((child, i) => {
    child.ranking = i + 1
    if (child.rankingText !== rankBehind(siblings.slice(0, i), child, rankingType))
      child.writtenRank = child.rankingText
  })
}

/** Numbers siblings, and calls each by its place. */
export function rankByOrder(siblings: Member[], rankingType: number) {
  siblings.forEach((child, i) => {
    child.ranking = i + 1
    child.rankingText = rankBehind(siblings.slice(0, i), child, rankingType)
  })
}

/** Siblings with a child at an index, where it may have stood elsewhere. */
const withAt = <T>(siblings: T[], child: T, index: number) =>
  siblings.filter(other => other !== child).toSpliced(index, 0, child)

/** Ranks those who are left when a child is taken out. */
export function rankWithout(child: Member, siblings: Member[], rankingType: number) {
  keepRanks(siblings, rankingType)
  rankByOrder(
    siblings.filter(other => other !== child),
    rankingType,
  )
}

/** Another rule of the lineage changes what siblings are called, and not their order. */
export function rankByRule(siblings: Member[], rankingType: number, formerType: number) {
  keepRanks(siblings, formerType)
  rankByOrder(siblings, rankingType)
}

/** Corrects a child's sex. Its place among the siblings stays the same. */
export function correctSex(child: Member, sex: Sex, siblings: Member[], rankingType: number) {
  keepRanks(siblings, rankingType)
  child.sex = sex
  child.rankingText = rankOfSex(child.rankingText, sex)
  if (child.writtenRank) child.writtenRank = rankOfSex(child.writtenRank, sex)
  rankByOrder(siblings, rankingType)
}

/** The place that a child's rank would name with the other sex; as in the form's list of ranks, 99 stands for 之子 and 之女. */
export function otherRanking(child: Member, siblings: Member[], rankingType: number) {
  const copies = siblings.map(one => ({ ...one }))
  const copy = copies[siblings.indexOf(child)]
  if (!copy) return child.ranking
  correctSex(copy, child.sex === '女' ? '男' : '女', copies, rankingType)
  return placeIn(copy) || 99
}

/**
 * Puts a child at the place of a sibling, who moves towards where the child was. The ranks stay at their places: so does a gap,
 * and only what names no place, such as 幼子, goes with whom it tells of.
 */
export function takePlace(child: Member, other: Member, siblings: Member[], rankingType: number) {
  const order = withAt(siblings, child, siblings.indexOf(other))
  const elders = rankedTogether(siblings.slice(0, siblings.indexOf(other)), other, rankingType)
  // Behind the twentieth, all are 之子: whoever comes there gives up a place.
  const isBeyond = !placeIn(other) && other.rankingText === standardRanking(placeBehind(elders), other.sex)
  if (!placeIn(child) || isBeyond) {
    keepRanks(siblings, rankingType)
    return rankByOrder(order, rankingType)
  }
  const places = siblings.map(placeIn).filter(place => place)
  // Where a sister counts sisters alone, such as 长女 behind two sons, brothers and sisters have no ranks to exchange.
  const isMixed = places.some((place, i) => i > 0 && place <= places[i - 1]!)
  const peersIn = (list: Member[]) =>
    rankedTogether(list.filter(placeIn), child, isMixed ? RankingType.apart : rankingType)
  const exchanged = peersIn(siblings).map(placeIn)
  peersIn(order).forEach((peer, i) => {
    peer.rankingText = standardRanking(exchanged[i]!, peer.sex)
    delete peer.writtenRank
  })
  keepRanks(order, rankingType)
}

/**
 * Gives a child a rank. Where a sibling of the same sex has it, the child takes that place; else it is a word that changes nobody
 * else's. A new child is not yet among the siblings.
 */
function putByRank(child: Member, rankingText: string, siblings: Member[], rankingType: number) {
  const others = siblings.filter(other => other !== child)
  const place = placeIn({ rankingText, sex: child.sex })
  const peers = others.filter(other => other.sex === child.sex && placeIn(other))
  const holder = peers.find(other => placeIn(other) === place)
  if (holder && siblings.includes(child) && placeIn(child))
    return takePlace(child, holder, siblings, rankingType)
  keepRanks(siblings, rankingType)
  child.rankingText = rankingText
  delete child.writtenRank
  if (holder) {
    const index = others.indexOf(holder)
    keepRanks([...others.slice(0, index), child], rankingType)
    return rankByOrder(withAt(others, child, index), rankingType)
  }
  const now = siblings.includes(child) ? siblings.indexOf(child) : others.length
  const earliest = others.findLastIndex(other => peers.includes(other) && placeIn(other) < place) + 1
  const behind = place ? others.findIndex(other => peers.includes(other) && placeIn(other) > place) : -1
  const latest = behind < 0 ? others.length : behind
  keepRanks(withAt(others, child, Math.max(earliest, Math.min(now, latest))), rankingType)
}

/**
 * Puts a new child where the dates of birth say, or before the sibling who is said to come next, or last. A rank that was
 * written stays unless it is taken.
 */
export function putByBirth(child: Member, siblings: Member[], rankingType: number, next?: Member) {
  const { writtenRank } = child
  const isFree = writtenRank && !siblings.some(other => other.rankingText === writtenRank)
  if (isFree) return putByRank(child, writtenRank, siblings, rankingType)
  keepRanks(siblings, rankingType)
  // A sibling without a date may be followed by older ones.
  const isNext = next && !siblings.slice(siblings.indexOf(next)).some(other => isElder(other, child))
  const younger = siblings.find(other => isElder(child, other)) ?? (isNext ? next : undefined)
  rankByOrder(withAt(siblings, child, younger ? siblings.indexOf(younger) : siblings.length), rankingType)
}

type Rank = Pick<Member, 'sex' | 'rankingText'>

/** Gives a child, new or known, the sex and the rank that a form says. Spouses and the first ancestor are nobody's siblings. */
export function rankChild(
  child: Member,
  { sex, rankingText }: Rank,
  siblings: Member[],
  rankingType: number,
) {
  if (!child.fatherId) return writeRank(child, { sex, rankingText }, [], rankingType)
  const isNew = !siblings.includes(child)
  keepRanks(siblings, rankingType)
  if (sex !== child.sex) correctSex(child, sex, siblings, rankingType)
  if (isNew || rankingText !== child.rankingText) putByRank(child, rankingText, siblings, rankingType)
  if (rankingType === RankingType.together) return
  // Ranked apart, only their dates tell how sons and daughters mix.
  const all = isNew ? [...siblings, child] : [...siblings]
  keepRanks(mixByBirth(all.sort((a, b) => a.ranking - b.ranking)), rankingType)
}

/** Whether a rank fits between those of the elder and the younger brothers, or sisters. */
export function fitsOrder(child: Member, { sex, rankingText }: Rank, siblings: Member[]) {
  const place = placeIn({ sex, rankingText })
  const now = siblings.indexOf(child)
  return siblings.every((other, i) => {
    const theirs = other !== child && other.sex === sex && placeIn(other)
    return !place || !theirs || (i < now ? theirs < place : theirs > place)
  })
}

/**
 * Gives a child the rank in a form where the siblings are not to change. A child whose sex was wrong comes last among its new
 * sisters, or brothers, where the rank does not fit their order.
 */
export function writeRank(
  child: Member,
  { sex, rankingText }: Rank,
  siblings: Member[],
  rankingType: number,
) {
  const others = siblings.filter(other => other !== child)
  const isLast = sex !== child.sex && !fitsOrder(child, { sex, rankingText }, siblings)
  if (isLast) child.ranking = Math.max(...others.map(({ ranking }) => ranking)) + 1
  const last = () => standardRanking(placeBehind(rankedTogether(others, { sex }, rankingType)), sex)
  Object.assign(child, { sex: child.isWife ? child.sex : sex, rankingText: isLast ? last() : rankingText })
  delete child.writtenRank
}
