import type { EssayRow } from '@/types/book'

/** The places that change when an essay moves one up (-1) or down (1) in its catalog: its own and its neighbour's. */
export function moved(essays: EssayRow[], index: number, step: -1 | 1): { id: number; sort: number }[] {
  const target = index + step
  if (!essays[index] || !essays[target]) return []
  return essays
    .map(({ id }, i) => ({ id, sort: i === index ? target : i === target ? index : i }))
    .filter(({ sort }, i) => sort !== i)
}

/** Reserved characters would cut a name in a link or add parameters to it; ordinary names stay as they are. */
export const inLink = (text: string) => text.replace(/[%&#+?=\s]/g, encodeURIComponent)
