import type { OfferingItem } from '@/types/sacrifice'

export interface Choice {
  item: OfferingItem
  count: number
}

/** The price in hundredths of a coin, without the errors of decimal sums. */
export const centsOf = ({ item, count }: Choice) => Math.round(item.price * 100) * count

/** The number of pieces after a step up or down, or why it stays. */
export function countAfter(item: OfferingItem | undefined, count: number, step: 1 | -1): number | string {
  if (!item) return '请选择祭品'
  if (!item.price && step > 0) return '免费祭品每天只能送一次'
  return Math.max(count + step, 1)
}
