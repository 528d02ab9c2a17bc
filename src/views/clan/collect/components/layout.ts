import type { HouseholdMember } from '@/types/collect'

/** Places the cards of a household's tree. A parent stands at the left edge of what is below it. Lengths in px. */

export const CARD = { width: 65, height: 104, gap: 20, row: 142 }

export interface PlacedCard {
  member: HouseholdMember
  left: number
  top: number
  /** The card, its spouses and the gap. */
  selfWidth: number
  /** The width that the card takes in its row, at least that of everybody below. */
  totalWidth: number
  /** The line to the last child's card; 0 without children. */
  line: number
}

export function layoutHousehold(root: HouseholdMember) {
  /** Where each row goes on. */
  const ends = [0]
  const cards: PlacedCard[] = []

  function place(member: HouseholdMember, level: number): PlacedCard {
    const left = (ends[level] ??= ends[level - 1] ?? 0)
    const below = ends[level + 1]
    if (below !== undefined && below < left) ends[level + 1] = left
    const selfWidth = CARD.width + CARD.gap + CARD.width * (member.wife?.length ?? 0)
    const card = { member, left, top: level * CARD.row, selfWidth, totalWidth: selfWidth, line: 0 }
    const children = (member.children ?? []).map(child => place(child, level + 1))
    const elder = cards.findLast(
      ({ member: other, top }) => top === card.top && other.fatherId === member.fatherId,
    )
    if (!children.length && elder) {
      card.left = elder.left + elder.selfWidth
      // It fits into the room that the elder sibling's descendants claim already.
      if (elder.totalWidth >= elder.selfWidth + selfWidth) card.totalWidth = 0
    }
    const width = children.reduce((sum, { totalWidth }) => sum + totalWidth, 0)
    card.totalWidth = Math.max(card.totalWidth, width)
    const last = children.at(-1)
    if (last) card.line = last.left - card.left
    ends[level] = left + card.totalWidth
    cards.push(card)
    return card
  }

  place(root, 0)
  return { cards, width: Math.max(...ends), height: ends.length * CARD.row }
}

/** Where a drawing of half that size has to be scrolled to for a member, or somebody's spouse, to be seen. */
export function offsetOf(cards: PlacedCard[], id: number | undefined, halfWidth: number, halfHeight: number) {
  const found = cards.find(({ member }) => member.id === id || member.wife?.some(spouse => spouse.id === id))
  if (!found) return undefined
  const { left, top } = found
  return {
    left: left <= halfWidth ? left : left + 32 - halfWidth,
    top: Math.max(top + CARD.height / 2 - halfHeight, 0),
  }
}
