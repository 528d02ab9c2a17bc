import type { ClanSettings } from '@/types/clan'
import { CalendarType, type DatePickerValue } from '@/types/date'
import { twoDigits } from '@/utils/time'
import { convert, cycleName, lunarDayName, lunarMonthName, type CalendarWords } from '../base/calendar'
import { eraOf, eraYearName } from '../base/eras'
import { digitByDigit, numeral } from '../base/numerals'

const allWords = (isOn: boolean): CalendarWords => ({
  showChineseJanuary: isOn,
  showChineseNovember: isOn,
  showChineseDecember: isOn,
  showChineseTwenty: isOn,
})
const spellings = [allWords(true), allWords(false), undefined]

/** A lunar date as it was entered, but with the names that the lineage gives to its month and day. */
function renamed({ value, month, day }: DatePickerValue, words: CalendarWords) {
  const dayName = (spelling?: CalendarWords) => (day ? lunarDayName(day, spelling) : '')
  const entered = spellings
    .map(spelling => lunarMonthName(month, spelling))
    .flatMap(name => spellings.map(spelling => name + dayName(spelling)))
    .find(name => value.includes(name))
  return entered ? value.replace(entered, lunarMonthName(month, words) + dayName(words)) : value
}

/** The date in both calendars. Of a year alone nobody knows more than its number. */
function inBoth({ type, year, month, day }: DatePickerValue) {
  const isSolar = type === CalendarType.solar
  if (month && day) return convert(isSolar ? CalendarType.solar : CalendarType.lunar, year, month, day)
  return {
    year,
    month: isSolar ? month : 0,
    day: 0,
    cnYear: year,
    cnMonth: isSolar ? 0 : month,
    cnDay: 0,
  }
}

/** The date by the lineage's format; nothing when the format names what this date does not have. */
function formatted(date: DatePickerValue, { dateFormat, ...words }: ClanSettings) {
  const both = inBoth(date)
  const named = date.dynasty && date.monarch ? date : both && eraOf(both.cnYear)
  const isLunar = dateFormat.includes('农历')
  if (!both || (dateFormat.includes('帝王号') && !named)) return ''
  if (date.month && !(isLunar ? both.cnMonth : both.month)) return ''
  const { month, day, cnYear, cnMonth, cnDay } = both
  const { dynasty, monarch } = named || { dynasty: '', monarch: '' }
  // A year goes with the months that follow it.
  const year = isLunar ? cnYear : both.year
  const dynastyName = monarch.startsWith(dynasty) ? '' : dynasty
  const eraYear = named ? eraYearName(named, cnYear) : ''
  const lunarDay = cnDay ? lunarDayName(cnDay, words) : ''
  const parts: Record<string, string> = {
    朝: dynastyName,
    朝代: dynastyName,
    帝王号: monarch,
    '帝王号+年号': eraYear,
    '帝王号+年号2': eraYear,
    花甲: cycleName(cnYear),
    数字年: String(year),
    数字月: month ? `${twoDigits(month)}月` : '',
    数字日: day ? `${twoDigits(day)}日` : '',
    公历年: `${digitByDigit(year)}年`,
    公历月: month ? `${numeral(month)}月` : '',
    公历日: day ? `${numeral(day)}日` : '',
    农历月: cnMonth ? lunarMonthName(cnMonth, words) : '',
    农历日: lunarDay,
    农历日2: lunarDay,
  }
  return dateFormat.replace(/\{([^{}]*)\}/g, (token, name: string) => parts[name] ?? token) + date.time
}

/** A date as the lineage writes it. Free text, and what its format cannot tell, stay as they were entered. */
export function writtenDate(date: DatePickerValue | null | undefined, settings: ClanSettings): string {
  if (!date?.type || date.year < 1) return date?.value ?? ''
  return (
    (settings.dateFormat && formatted(date, settings)) ||
    (date.type !== CalendarType.solar && date.month ? renamed(date, settings) : date.value)
  )
}
