import { Lunar, LunarMonth } from 'lunar-typescript'
import { CalendarType, type DatePickerValue } from '@/types/date'
import { DAY } from '@/utils/time'

interface LunarMonthDays {
  first: Date
  count: number
}
const known = new Map<string, LunarMonthDays>()

/** A month of a lunar year. Reckoning one takes some ms, and lists ask for the same few again and again. */
function lunarMonth(year: number, month: number): LunarMonthDays {
  const name = `${year}/${month}`
  const found = known.get(name)
  if (found) return found
  const first = Lunar.fromYmd(year, month, 1).getSolar()
  const days = {
    first: new Date(first.getYear(), first.getMonth() - 1, first.getDay()),
    count: LunarMonth.fromYm(year, month)!.getDayCount(),
  }
  known.set(name, days)
  return days
}

/** The day on which a date comes round in a year. Those of reign eras are lunar; a leap month stands for the one before it. */
function dayIn(year: number, { type, month, day }: DatePickerValue): Date {
  if (type === CalendarType.solar) return new Date(year, month - 1, day)
  const { first, count } = lunarMonth(year, Math.abs(month))
  return new Date(first.getFullYear(), first.getMonth(), first.getDate() + Math.min(day, count) - 1)
}

const startOf = (day: Date) => new Date(day.getFullYear(), day.getMonth(), day.getDate())

const isWithin = (value: number, most: number) => value >= 1 && value <= most

/** When a date comes round next, today included; undefined when its month or day is not known, or was never one. */
function nextAnniversary(when: DatePickerValue | null | undefined, today = new Date()) {
  if (!when?.type || !isWithin(Math.abs(when.month), 12) || !isWithin(when.day, 31)) return undefined
  const year = today.getFullYear()
  return [year - 1, year, year + 1].map(turn => dayIn(turn, when)).find(day => day >= startOf(today))
}

/** Days until a date comes round next; null without one. */
export function daysLeft(when?: DatePickerValue | null, today = new Date()): number | null {
  const next = nextAnniversary(when, today)
  return next ? Math.round((next.getTime() - startOf(today).getTime()) / DAY) : null
}
