import type { WindowMember } from '@/types/member'

/** Lengths are in rpx. A member's spouses stand close beside the member, then comes a gap. */
const CARD_WIDTH = 130
const CARD_HEIGHT = 208
const GAP = 50
const ROW_PITCH = 308
/** A family's windows are so many generations deep. */
const GENERATIONS = 4
/** Lines and buttons reach so far above and below a card. */
const REACH_ABOVE = 65
const REACH_BELOW = 75

/** A member's place on the canvas, and what there is to know about its siblings. */
export interface TreeCard {
  member: WindowMember
  /** The row, 1 for the window's root. */
  level: number
  left: number
  /** Counted from the canvas's `maxTop`. */
  top: number
  /** The room that the card takes with its spouses and descendants; 0 when it stands over a sibling's room. */
  width: number
  /** `left` of the child where the line to the children ends. */
  lastX: number
  /** The sibling that a childless card stands beside. */
  lastBrother?: TreeCard
  folded: boolean
  /** It stands in the last row, and the window leaves out its children. */
  isLast: boolean
  /** The father's card, or the mother's where her family goes on in the lineage. */
  parent?: TreeCard
  /** These four are unknown for the root, whose siblings the window leaves out. */
  brotherCount?: number
  boyCount?: number
  girlCount?: number
  brotherIndex?: number
}

/** A folded card. A member can stand under two fathers and be folded under one of them. */
export interface Fold {
  id: number
  parent: number
}

export interface LayoutOptions {
  /** The member that the window was loaded for. */
  familyId: number
  /** Tells which card is meant when that member stands under two fathers. */
  fatherId?: number
  exclude?: readonly Fold[]
  /** How deep the window is. */
  generations?: number
}

export interface TreeLayout {
  familyList: TreeCard[]
  /** The cards of each row from left to right, and those of them with a line to their children. */
  rows: { cards: TreeCard[]; parents: TreeCard[] }[]
  maxWidth: number
  maxHeight: number
  /** How far below the canvas's upper edge the first row begins. */
  maxTop: number
  /** The loaded member's card, and where to centre on it; null when the window doesn't show it. */
  selected: TreeCard | null
  selectedLeft: number | null
}

const ownWidth = ({ wife }: WindowMember) => CARD_WIDTH * (1 + (wife?.length ?? 0))

const foldKey = (id: number, parent: number) => `${id}/${parent}`

/** Places a window's members in one pass: each row has a cursor that its cards push to the right. */
export function layoutTree(
  root: WindowMember,
  { familyId, fatherId, exclude = [], generations = GENERATIONS }: LayoutOptions,
): TreeLayout {
  const familyList: TreeCard[] = []
  const rows: TreeLayout['rows'] = []
  const cursors = [0]
  const folds = new Set(exclude.map(({ id, parent }) => foldKey(id, parent)))
  let selected: TreeCard | null = null
  let selectedLeft: number | null = null
  const select = (card: TreeCard, left: number) => {
    selected = card
    selectedLeft = left
  }

  function place(member: WindowMember, index: number, parent?: TreeCard, brother?: TreeCard): TreeCard {
    const start = cursors[index] ?? 0
    cursors[index + 1] = start
    // A childless card keeps close to its sibling, over whatever room the sibling's descendants take.
    const lastBrother = member.hasChild ? undefined : brother
    const left = lastBrother ? lastBrother.left + ownWidth(lastBrother.member) + GAP : start
    const card: TreeCard = {
      member,
      level: index + 1,
      left,
      top: ROW_PITCH * index,
      width: ownWidth(member) + GAP,
      lastX: left,
      lastBrother,
      folded: folds.size > 0 && folds.has(foldKey(member.id, member.fatherId)),
      isLast: index + 1 >= generations,
      parent,
    }
    const row = (rows[index] ??= { cards: [], parents: [] })
    familyList.push(card)
    row.cards.push(card)
    // Centring on a spouse shows everybody from the member to that spouse.
    member.wife?.forEach((spouse, i) => {
      if (spouse.id === familyId) select(card, left + (CARD_WIDTH / 2) * (i + 1))
    })

    if (member.children?.length && !card.folded) {
      row.parents.push(card)
      card.width = Math.max(card.width, placeChildren(card, member.children))
    }
    if (lastBrother && lastBrother.left + lastBrother.width >= left + card.width) card.width = 0
    cursors[index] = start + card.width

    if (member.id === familyId && (!fatherId || member.fatherId === fatherId)) select(card, left)
    return card
  }

  function placeChildren(parent: TreeCard, children: WindowMember[]) {
    const boyCount = countOf(children, '男')
    const girlCount = countOf(children, '女')
    let width = 0
    let brother: TreeCard | undefined
    for (const [i, child] of children.entries()) {
      const card = place(child, parent.level, parent, brother)
      card.brotherCount = children.length
      card.boyCount = boyCount
      card.girlCount = girlCount
      card.brotherIndex = i
      width += card.width
      if (child.relation !== '无') parent.lastX = card.left
      brother = card
    }
    return width
  }

  const { width } = place(root, 0)
  return {
    familyList,
    rows,
    maxWidth: width,
    maxHeight: ROW_PITCH * rows.length + 100,
    maxTop: root.isAncestor === 1 ? 30 : 95,
    selected,
    selectedLeft,
  }
}

const countOf = (children: readonly WindowMember[], sex: WindowMember['sex']) =>
  children.reduce((count, child) => count + (child.sex === sex ? 1 : 0), 0)

/** Room left of the cards. A tree that is narrower than the screen stands in its middle. */
export const sideMargin = ({ maxWidth }: TreeLayout) => Math.max(30, (750 + GAP - maxWidth) / 2)

/** Where to scroll, so that the loaded member is in the middle of a view that is so high, and its whole card in sight. */
export function centredScroll(layout: TreeLayout, viewHeight: number): { left: number; top: number } | null {
  const { selected, selectedLeft, maxTop } = layout
  if (!selected || selectedLeft === null) return null
  const margin = sideMargin(layout)
  const left = margin + selectedLeft + CARD_WIDTH / 2 - 375
  const bottom = maxTop + selected.top + CARD_HEIGHT + REACH_BELOW
  return {
    // Scrolling that would only cut off the margin is left out.
    left: left > margin ? left : 0,
    top: Math.max(0, bottom - viewHeight),
  }
}

/** How far a member's card has moved sideways from one layout to the next; 0 when one of them lacks it. */
export function movedBy(memberId: number, before: TreeLayout, now: TreeLayout): number {
  const [from, to] = [before, now].map(layout => {
    const card = layout.familyList.find(({ member }) => member.id === memberId)
    return card && sideMargin(layout) + card.left
  })
  return from === undefined || to === undefined ? 0 : to - from
}

/** A button at a card fetches the generations beyond the window, or hides or shows the children. */
export type CardButton = 'loadMore' | 'fold' | 'expand'

/** The button above a card: only the root has generations above it to fetch. */
export const upperButton = ({ level, member }: TreeCard): CardButton | null =>
  level === 1 && member.isAncestor === 0 ? 'loadMore' : null

export function lowerButton({ isLast, member, folded }: TreeCard): CardButton | null {
  if (!member.hasChild) return null
  if (isLast) return 'loadMore'
  return folded ? 'expand' : 'fold'
}

export interface Rect {
  left: number
  top: number
  width: number
  height: number
}

/** A line of the canvas, 1 rpx thin. */
export interface TreeLine extends Rect {
  key: string
}

export interface TreePart {
  cards: TreeCard[]
  /** Their `top` counts from `maxTop`, like that of the cards. */
  lines: TreeLine[]
}

/** The entries of a row between two places. Neither cards nor the lines below them overlap, so halving finds the first. */
function between(row: TreeCard[], from: number, to: number, rightOf: (card: TreeCard) => number) {
  let low = 0
  let high = row.length
  while (low < high) {
    const middle = (low + high) >> 1
    if (rightOf(row[middle]!) < from) low = middle + 1
    else high = middle
  }
  let end = low
  while ((row[end]?.left ?? Infinity) <= to) end++
  return row.slice(low, end)
}

/** The cards and lines that touch a rectangle of the canvas. */
export function touching({ rows, maxTop }: TreeLayout, view: Rect): TreePart {
  const cards: TreeCard[] = []
  const lines: TreeLine[] = []
  const right = view.left + view.width
  const top = view.top - maxTop
  rows.forEach((row, i) => {
    const cardTop = ROW_PITCH * i
    if (cardTop - REACH_ABOVE > top + view.height || cardTop + CARD_HEIGHT + REACH_BELOW < top) return
    for (const card of between(row.cards, view.left, right, card => card.left + ownWidth(card.member))) {
      cards.push(card)
      const { uniqueId, isAncestor, relation } = card.member
      if (isAncestor !== 1 && relation !== '无')
        lines.push({
          key: `${uniqueId}-up`,
          left: card.left + CARD_WIDTH / 2,
          top: cardTop - 45,
          width: 1,
          height: 45,
        })
    }
    for (const card of between(row.parents, view.left, right, card => card.lastX + CARD_WIDTH / 2))
      lines.push({
        key: `${card.member.uniqueId}-children`,
        left: card.left + CARD_WIDTH / 2,
        top: cardTop + CARD_HEIGHT + 55,
        width: card.lastX - card.left + 1,
        height: 1,
      })
  })
  return { cards, lines }
}

/**
 * Gives what to draw for each place the canvas is scrolled to: what touches the view, with half a screen around it.
 * While that is enough the answer stays the same object, so most scroll events change nothing.
 */
export function treeViewer(layout: TreeLayout) {
  let drawn: Rect | undefined
  let part: TreePart = { cards: [], lines: [] }
  return (view: Rect): TreePart => {
    if (drawn && contains(drawn, view)) return part
    drawn = {
      left: view.left - view.width / 2,
      top: view.top - view.height / 2,
      width: view.width * 2,
      height: view.height * 2,
    }
    part = touching(layout, drawn)
    return part
  }
}

const contains = (outer: Rect, inner: Rect) =>
  inner.left >= outer.left &&
  inner.top >= outer.top &&
  inner.left + inner.width <= outer.left + outer.width &&
  inner.top + inner.height <= outer.top + outer.height
