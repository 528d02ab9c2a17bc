import type { DatePickerValue } from '@/types/date'
import type { Member } from '../../family/records'

const DIGITS = [...'〇一二三四五六七八九']

/** A number up to 99 as it is spoken. */
function spoken(number: number) {
  const tens = Math.floor(number / 10)
  const ones = number % 10
  return (tens ? (tens > 1 ? DIGITS[tens] : '') + '十' : '') + (ones || !tens ? DIGITS[ones] : '')
}

/** A date as a mason cuts it, without a figure. */
export const carved = (date: string) =>
  date
    .replace(/\d+(?=年)/g, year => [...year].map(digit => DIGITS[Number(digit)]).join(''))
    .replace(/\d+/g, number => spoken(Number(number)))

/** What stands at the sides of the stone: who set it, and the days of the life. */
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
