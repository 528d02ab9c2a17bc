import { Lunar, LunarUtil, LunarYear, Solar, SolarMonth } from 'lunar-typescript'
import type { ClanSettings } from '@/types/clan'
import { CalendarType, type DateConversion, type DateMonth, type DatePickerValue } from '@/types/date'
import { numeral } from './numerals'

/**
 * The calendars of dates. Solar dates are Julian until 1582-10-04 and Gregorian from the next day, the 15th.
 * Lunar months are the historical ones from 104 BC on, with two exceptions: under 武则天 (689 to 700) and in 761 and 762 the
 * court numbered them otherwise, while here they keep their usual numbers. A leap month has its month's number, negative.
 */

const FIRST_LUNAR_YEAR = -104
/** Later ones cannot be computed in good time. */
const LAST_YEAR = 9999

const GAN = [...'甲乙丙丁戊己庚辛壬癸']
const ZHI = [...'子丑寅卯辰巳午未申酉戌亥']

/** Years as astronomers count them: the one before 1 is 0. */
const counted = (year: number) => (year < 0 ? year + 1 : year)

export function cycleName(year: number) {
  const place = (((counted(year) - 4) % 60) + 60) % 60
  return GAN[place % 10]! + ZHI[place % 12]!
}

/** How a lineage calls the months and days that have two names. */
export type CalendarWords = Pick<
  ClanSettings,
  'showChineseJanuary' | 'showChineseNovember' | 'showChineseDecember' | 'showChineseTwenty'
>

const MONTHS = Array.from({ length: 12 }, (_, i) => `${numeral(i + 1)}月`)

export function lunarMonthName(month: number, words?: CalendarWords) {
  const n = Math.abs(month)
  const own =
    (n === 1 && words?.showChineseJanuary !== false && '正月') ||
    (n === 11 && words?.showChineseNovember && '冬月') ||
    (n === 12 && words?.showChineseDecember && '腊月')
  return (month < 0 ? '闰' : '') + (own || (MONTHS[n - 1] ?? ''))
}

/** Calendars write 二十 and 廿一. A day that no calendar has, as in some old records, has no name. */
export function lunarDayName(day: number, words?: CalendarWords) {
  const name = LunarUtil.DAY[day] ?? ''
  return words ? name.replace(/^(二十|廿)/, words.showChineseTwenty ? '廿' : '二十') : name
}

function lunarMonths(year: number): { month: number; days: number }[] {
  if (!year || year < FIRST_LUNAR_YEAR) return MONTHS.map((_, i) => ({ month: i + 1, days: 30 }))
  return LunarYear.fromYear(counted(year))
    .getMonths()
    .filter(month => month.getYear() === counted(year))
    .map(month => ({ month: month.getMonth(), days: month.getDayCount() }))
}

/** Without a year any day is possible, the 29th of February too. */
export function monthsOf(type: number, year: number, words?: CalendarWords): DateMonth[] {
  if (year > LAST_YEAR) return []
  if (type === CalendarType.solar)
    return MONTHS.map((_, i) => ({
      value: i + 1,
      name: `${i + 1}月`,
      type,
      dayList: SolarMonth.fromYm(year || 2000, i + 1)
        .getDays()
        .map(day => ({ value: day.getDay(), name: `${day.getDay()}日`, type })),
    }))
  return lunarMonths(year).map(({ month, days }) => ({
    value: month,
    name: lunarMonthName(month, words),
    type,
    dayList: Array.from({ length: days }, (_, i) => ({
      value: i + 1,
      name: lunarDayName(i + 1, words),
      type,
    })),
  }))
}

export const isDate = (value: unknown): value is DatePickerValue =>
  !!value && typeof value === 'object' && 'value' in value && typeof value.value === 'string'

/** The date with a month or day that its calendar lacks as unknown. What is told of it stays. */
export function soundDate(date: DatePickerValue): DatePickerValue {
  const { type, year, month, day } = date
  if (!type) return date
  const found = monthsOf(type, year).find(({ value }) => value === month)
  const isDay = found?.dayList.some(({ value }) => value === day)
  return found && (isDay || !day) ? date : { ...date, month: found ? month : 0, day: 0 }
}

/** A date in both calendars; nothing when there was no such day. */
export function convert(type: number, year: number, month: number, day: number): DateConversion | null {
  const days = year > 0 && monthsOf(type, year).find(({ value }) => value === month)?.dayList
  if (!days || !days.some(({ value }) => value === day)) return null
  const solar =
    type === CalendarType.solar ? Solar.fromYmd(year, month, day) : Lunar.fromYmd(year, month, day).getSolar()
  const lunar = solar.getLunar()
  return {
    year: solar.getYear(),
    month: solar.getMonth(),
    day: solar.getDay(),
    cnYear: lunar.getYear(),
    cnMonth: lunar.getMonth(),
    cnDay: lunar.getDay(),
  }
}
