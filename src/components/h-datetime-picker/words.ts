import { CalendarType, type DateDay, type DatePickerValue, type DateYear } from '@/types/date'
import { dateLists } from './dateLists'

export const calendars: { name: string; value: CalendarType }[] = [
  { name: '公历', value: CalendarType.solar },
  { name: '农历', value: CalendarType.lunar },
  { name: '年号', value: CalendarType.reign },
  { name: '自定义', value: CalendarType.custom },
]

/** The parts that a date's text spells out besides the date itself. */
export interface DateFormat {
  isChristianEra: boolean
  isMonarch: boolean
  isCycle: boolean
  isNumberYear: boolean
}

/** A date's text that spells out nothing else. */
export const plain: DateFormat = {
  isChristianEra: false,
  isMonarch: false,
  isCycle: false,
  isNumberYear: false,
}

export const formatNames: Record<keyof DateFormat, string> = {
  isMonarch: '朝代',
  isCycle: '干支',
  isChristianEra: '公元',
  isNumberYear: '数字年',
}

/** The switches that mean something in a calendar. */
export const formatsOf: Record<CalendarType, (keyof DateFormat)[]> = {
  [CalendarType.custom]: [],
  [CalendarType.solar]: ['isChristianEra'],
  [CalendarType.lunar]: ['isChristianEra', 'isCycle'],
  [CalendarType.reign]: ['isMonarch', 'isCycle', 'isChristianEra', 'isNumberYear'],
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
  if (type === CalendarType.solar) return `${era}${number}年`
  if (type === CalendarType.lunar) return `${era}${dateLists.toChinesNum(number)}年${cycle}`
  // 元贞元年 names its reign, and not yet the dynasty.
  const isNamed = monarch === dynasty || name.startsWith(dynasty + monarch)
  const ruler = format.isMonarch && !isNamed ? dynasty : ''
  const counted = number < 0 ? `(公元前${-number})` : `(${era}${number})`
  return ruler + name + (format.isNumberYear ? counted : '') + cycle
}

/** A year as the wheel shows it, with a smaller line beneath. */
export function yearOption(type: CalendarType, { year, name, cycleName }: DateYear) {
  if (!year) return { value: year, text: name }
  if (type === CalendarType.reign)
    return { value: year, text: name, note: `${cycleName}(${String(year).replace('-', '前')})` }
  return { value: year, text: `${year}年`, note: type === CalendarType.lunar ? cycleName : '' }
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
  type: CalendarType.custom,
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
  dynasty: date.type === CalendarType.reign ? reign.dynasty : '',
  monarch: date.type === CalendarType.reign ? reign.monarch : '',
  ...flagsOf(format),
})
