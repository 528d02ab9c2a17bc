import { HallSection, placesOn, type Tablet } from '@/types/hall'

/** The places of a hall's wall, the same for visitors and managers. */

export const sectionNames = ['中龛', '左龛', '右龛']

/** The sections stand in a ring. */
const ring = [HallSection.left, HallSection.centre, HallSection.right] as HallSection[]
export const beside = (section: HallSection, step: 1 | -1): HallSection =>
  ring[(ring.indexOf(section) + step + ring.length) % ring.length]!

export const isEmpty = ({ id, memberId }: Tablet) => !id && !memberId

/** All places of a page in their order, the free ones with a tablet of nobody. */
export function slotsOf(tablets: Tablet[], hallId: number, type: HallSection, pageNo: number): Tablet[] {
  const { first, last } = placesOn(type, pageNo)
  return Array.from({ length: last - first + 1 }, (_, i) => {
    const sort = first + i
    const free: Tablet = { id: 0, hallId, memberId: 0, name: '', isMaster: 0, type, pageNo, sort }
    return tablets.find(tablet => tablet.sort === sort) ?? free
  })
}

/** A name as it stands on a tablet: in one column, or in two or three where it is long, the first one at the right. */
export function columnsOf(name: string): string[][] {
  const signs = [...name]
  const count = signs.length > 8 ? 3 : signs.length > 3 ? 2 : 1
  const rows = Math.ceil(signs.length / count)
  return Array.from({ length: count }, (_, i) => signs.slice(i * rows, (i + 1) * rows))
}

/** The numbers that a pager shows before the last page, and whether some are left out between. */
export function pageWindow(current: number, total: number): { pages: number[]; isCut: boolean } {
  const from = (first: number, count: number) =>
    Array.from({ length: Math.max(count, 0) }, (_, i) => first + i)
  if (total < 6) return { pages: from(1, total - 1), isCut: false }
  if (current <= 4) return { pages: from(1, 4), isCut: true }
  if (total - current > 5) return { pages: from(current, 4), isCut: true }
  return { pages: from(total - 5, 5), isCut: false }
}
