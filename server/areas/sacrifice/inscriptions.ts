import type { DatePickerValue } from '@/types/date'
import { digitByDigit, numeral } from '../../base/numerals'
import type { Member } from '../../family/records'
import { isChildsAge } from '../../family/tree'

/** A date as a mason cuts it, without a figure. */
const carved = (date: string) =>
  date.replace(/\d+(?=年)/g, digitByDigit).replace(/\d+/g, number => numeral(Number(number)))

/** The texts at the sides of the stone: who set it, and the days of the life. */
export function inscriptions(
  { birthData, deathData }: { birthData: DatePickerValue | null; deathData: DatePickerValue | null },
  children: Member[] = [],
) {
  // Who died as a child, or before this parent, has set no stone.
  const isThere = (child: Member) =>
    !child.status ||
    (!isChildsAge(child.lifeTime) && (child.deathData?.year || Infinity) >= (deathData?.year || 0))
  const sons = children
    .filter(child => child.sex === '男' && isThere(child))
    .flatMap(({ name }) => name || [])
  const dates = [birthData && `生于${carved(birthData.value)}`, deathData && `卒于${carved(deathData.value)}`]
  return {
    inscriptionLeft: sons.length ? `子${sons.join('')}敬立` : '后人敬立',
    inscriptionRight: dates.filter(Boolean).join(''),
  }
}
