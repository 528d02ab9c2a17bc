import type { DatePickerValue } from '@/types/date'
import { digitByDigit, numeral } from '../../base/numerals'
import type { Member } from '../../family/records'
import { isChildsAge, type Tree } from '../../family/tree'

/** A date as a mason cuts it, without a figure. */
const carved = (date: string) =>
  date.replace(/\d+(?=年)/g, digitByDigit).replace(/\d+/g, number => numeral(Number(number)))

/** The names of the sons who were there to set somebody's stone: no child who died young, or before this parent. */
export function mourningSons(tree: Tree, parent: Member, deathData = parent.deathData) {
  const holder = tree.holder(parent)
  // Many records name the father alone: the sons of a couple set both stones, unless there were several wives.
  const children = tree.ownChildren(tree.spouses(holder.id).length > 1 ? parent : holder)
  const isThere = ({ status, lifeTime, deathData: died }: Member) =>
    !status || (!isChildsAge(lifeTime) && (died?.year || Infinity) >= (deathData?.year || 0))
  return children.filter(child => child.sex === '男' && isThere(child)).flatMap(({ name }) => name || [])
}

/** The texts at the sides of the stone: who set it, and the days of the life. */
export function inscriptions(
  { birthData, deathData }: { birthData: DatePickerValue | null; deathData: DatePickerValue | null },
  sons: string[] = [],
) {
  const dates = [birthData && `生于${carved(birthData.value)}`, deathData && `卒于${carved(deathData.value)}`]
  return {
    inscriptionLeft: sons.length ? `子${sons.join('')}敬立` : '后人敬立',
    inscriptionRight: dates.filter(Boolean).join(''),
  }
}
