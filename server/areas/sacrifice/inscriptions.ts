import type { DatePickerValue } from '@/types/date'
import { digitByDigit, numeral } from '../../base/numerals'
import type { Member } from '../../family/records'

/** A date as a mason cuts it, without a figure. */
const carved = (date: string) =>
  date.replace(/\d+(?=年)/g, digitByDigit).replace(/\d+/g, number => numeral(Number(number)))

/** The texts at the sides of the stone: who set it, and the days of the life. */
export function inscriptions(
  { birthData, deathData }: { birthData: DatePickerValue | null; deathData: DatePickerValue | null },
  children: Member[] = [],
) {
  const sons = children.filter(({ sex }) => sex === '男').map(({ name }) => name)
  const dates = [birthData && `生于${carved(birthData.value)}`, deathData && `卒于${carved(deathData.value)}`]
  return {
    inscriptionLeft: sons.length ? `子${sons.join('')}敬立` : '后人敬立',
    inscriptionRight: dates.filter(Boolean).join(''),
  }
}
