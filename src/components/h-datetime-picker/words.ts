import type { CalendarType, DateDay, DatePickerValue, DateYear } from '@/types/date'
import { dateLists } from './dateLists'

export const CUSTOM = 0 as const
export const SOLAR = 1 as const
export const LUNAR = 2 as const
export const REIGN = 3 as const

export const calendars: { name: string; value: CalendarType }[] = [
  { name: '公历', value: SOLAR },
  { name: '农历', value: LUNAR },
  { name: '年号', value: REIGN },
  { name: '自定义', value: CUSTOM },
]

/** What the text of a date spells out besides the date itself. */
export interface DateFormat {
  isChristianEra: boolean
  isMonarch: boolean
  isCycle: boolean
  isNumberYear: boolean
}

export const formatNames: Record<keyof DateFormat, string> = {
  isMonarch: '朝代',
  isCycle: '干支',
  isChristianEra: '公元',
  isNumberYear: '数字年',
}

/** The switches that mean something in a calendar. */
export const formatsOf: Record<CalendarType, (keyof DateFormat)[]> = {
  [CUSTOM]: [],
  [SOLAR]: ['isChristianEra'],
  [LUNAR]: ['isChristianEra', 'isCycle'],
  [REIGN]: ['isMonarch', 'isCycle', 'isChristianEra', 'isNumberYear'],
}

/** The entries under the wheel's columns, in the calendar they were picked in. "-" has the value 0. */
export interface PickedDate {
  type: CalendarType
  year: DateYear
  month: DateDay
  day: DateDay
  /** Name of a two-hour period, or "-". */
  time: string
}

export function yearText(type: CalendarType, year: DateYear, format: DateFormat): string {
  const { year: number, name, cycleName, dynasty, monarch } = year
  if (!number) return ''
  const cycle = format.isCycle ? cycleName : ''
  const era = format.isChristianEra ? '公元' : ''
  if (type === SOLAR) return `${era}${number}年`
  if (type === LUNAR) return `${era}${dateLists.toChinesNum(number)}年${cycle}`
  // 元贞元年 names its reign, and not yet the dynasty.
  const isNamed = monarch === dynasty || name.startsWith(dynasty + monarch)
  const ruler = format.isMonarch && !isNamed ? dynasty : ''
  const counted = number < 0 ? `(公元前${-number})` : `(${era}${number})`
  return ruler + name + (format.isNumberYear ? counted : '') + cycle
}

/** A year as the wheel shows it, with a smaller line beneath. */
export function yearOption(type: CalendarType, { year, name, cycleName }: DateYear) {
  if (!year) return { value: year, text: name }
  if (type === REIGN)
    return { value: year, text: name, note: `${cycleName}(${String(year).replace('-', '前')})` }
  return { value: year, text: `${year}年`, note: type === LUNAR ? cycleName : '' }
}

export function dateText({ type, year, month, day, time }: PickedDate, format: DateFormat): string {
  const named = [month, day].map(({ value, name }) => (value ? name : ''))
  return yearText(type, year, format) + named.join('') + (time === '-' ? '' : time)
}

export const formatOf = (value: DatePickerValue): DateFormat => ({
  isChristianEra: value.showEra,
  isMonarch: value.showYear,
  isCycle: value.showCycle,
  isNumberYear: value.showNumber,
})

const flagsOf = (format: DateFormat) => ({
  showEra: format.isChristianEra,
  showYear: format.isMonarch,
  showCycle: format.isCycle,
  showNumber: format.isNumberYear,
})

export const textValue = (text: string, format: DateFormat): DatePickerValue => ({
  type: CUSTOM,
  value: text,
  year: 0,
  month: 0,
  day: 0,
  time: '',
  dynasty: '',
  monarch: '',
  ...flagsOf(format),
})

export const dateValue = (
  date: PickedDate,
  format: DateFormat,
  reign: { dynasty: string; monarch: string },
): DatePickerValue => ({
  type: date.type,
  value: dateText(date, format),
  year: date.year.year,
  month: date.month.value,
  day: date.day.value,
  time: date.time === '-' ? '' : date.time,
  dynasty: date.type === REIGN ? reign.dynasty : '',
  monarch: date.type === REIGN ? reign.monarch : '',
  ...flagsOf(format),
})
