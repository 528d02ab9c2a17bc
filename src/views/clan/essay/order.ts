import type { EssayRow } from '@/types/book'

/** The places that change when an essay moves up (-1) or down (1) in its catalog: its own and that of the next one which may move. */
export function moved(essays: EssayRow[], index: number, step: -1 | 1): { id: number; sort: number }[] {
  let target = index + step
  while (essays[target]?.isFixed) target += step
  if (!essays[index] || !essays[target]) return []
  return essays
    .map(({ id }, i) => ({ id, sort: i === index ? target : i === target ? index : i }))
    .filter(({ sort }, i) => sort !== i)
}

/** Reserved characters would cut a name in a link or add parameters to it; ordinary names stay as they are. */
export const inLink = (text: string) => text.replace(/[%&#+?=\s]/g, encodeURIComponent)
