/** A way to turn the page. */
export type Turn = 'prev' | 'next'

/** A finger that pulls the text beyond its edge. */
export interface Pull {
  turn: Turn
  /** How far the text has followed the finger, in px. */
  pullHeight: number
  /** Letting go turns the page. */
  armed: boolean
  pullText: string
}

/** How far the text follows the finger, and how far the finger then has moved. */
const ROOM = 80
const REACH = 160
/** A tap is never quite still. */
const STILL = 8

export type PullTexts = Record<Turn, { pull: string; release: string; end: string }>

const pageTexts: PullTexts = {
  prev: { pull: '下拉返回上一页~', release: '松开返回上一页~', end: '已经是第一页了~' },
  next: { pull: '上拉加载下一页~', release: '松开加载下一页~', end: '已经是最后一页了~' },
}
export const endText = (turn: Turn) => pageTexts[turn].end

/**
 * The pull of a finger that has moved down by so many px, or up by a negative number. Only a finger that was put down while the
 * text stood at that edge pulls; anywhere else it scrolls.
 */
export function pullOf(
  distance: number,
  edges: Record<Turn, boolean>,
  pages: Record<Turn, boolean>,
  texts = pageTexts,
  reach = REACH,
): Pull | null {
  const turn = distance > 0 ? 'prev' : 'next'
  if (Math.abs(distance) < STILL || !edges[turn]) return null
  const pullHeight = Math.min((Math.abs(distance) / reach) * ROOM, ROOM)
  const armed = pages[turn] && Math.abs(distance) >= reach
  const { pull, release, end } = texts[turn]
  return { turn, pullHeight, armed, pullText: armed ? release : pages[turn] ? pull : end }
}
