import { computed, type ShallowRef } from 'vue'
import { storage } from '@/platform/storage'
import type { Id } from '@/types/common'
import {
  CalendarType,
  type DateMonth,
  type DatePickerValue,
  type DateYear,
  type Dynasty,
  type YearEra,
} from '@/types/date'
import { dateLists } from './dateLists'
import type { PickedDate } from './words'

/** Where the selectors above the wheel stand in their lists. */
export interface Place {
  century: number
  dynasty: number
  monarch: number
}

/** The wheel with what is picked in it: a whole that is only ever replaced. */
export interface Wheel extends PickedDate {
  place: Place
  month: DateMonth
  years: DateYear[]
  months: DateMonth[]
  /** The year that `months` belong to: a year that was just turned to still waits for its own. */
  monthsOf: DateYear
  /** The month and the day as they were picked; another month or year may have to show less. */
  picked: { months: DateMonth[]; month: number; day: number }
  /** The date that the sheet was opened on, while nothing is turned, where the lists cannot show it. */
  kept?: DatePickerValue
}

export type Numbers = Record<'year' | 'month' | 'day', number>

const DYNASTIES = 'datetime_dynasty_list'
export const NONE: Numbers = { year: 0, month: 0, day: 0 }
export const FIRST_REIGN = { dynasty: 0, monarch: 0 }

export const centuries = computed(dateLists.centuryList)

/** An empty list stops the change that needs it. The user has been told why there is none. */
function need<T>(list: T[] | undefined): T[] {
  if (!list?.length) throw new Error('no list')
  return list
}

const indexOf = <T>(list: T[], test: (entry: T) => boolean) => Math.max(list.findIndex(test), 0)

/** The phone's own list, or a fresh one. */
export async function loadDynasties(isFresh = false): Promise<Dynasty[]> {
  try {
    return need(isFresh ? [] : JSON.parse(storage.get(DYNASTIES) ?? '[]'))
  } catch {
    const list = need(await dateLists.dynastyList())
    storage.set(DYNASTIES, JSON.stringify(list))
    return list
  }
}

/** The month and the day with these numbers, or "-". */
function findDay(months: DateMonth[], wanted: Omit<Numbers, 'year'>) {
  const month = months.find(({ value }) => value === wanted.month) ?? months[0]!
  const { dayList } = month
  return { month, day: dayList.find(({ value }) => value === wanted.day) ?? dayList[0]! }
}

/**
 * The wheel with the months of its year, as near to what was picked as they allow: a leap month that the year lacks gives
 * way to the month before it, and a day to the last one before it.
 */
export function withMonths(wheel: Wheel, months: DateMonth[]): Wheel {
  const { picked, year } = wheel
  const index = picked.months.findIndex(({ value }) => value === picked.month)
  const month = months.find(({ value }) => value === picked.month) ?? months[index - 1] ?? months[0]!
  const day = month.dayList.findLast(({ value }) => value <= picked.day) ?? month.dayList[0]!
  return { ...wheel, months, monthsOf: year, month, day }
}

/** Finds dates on the wheel: the lists of a place, the months of a lineage's calendar, and the same day in another one. */
export function wheelsOf(dynasties: ShallowRef<Dynasty[]>, scope: { clanId: Id }) {
  async function fetchYears(type: CalendarType, place: Place) {
    if (type !== CalendarType.reign) {
      const { start, end } = centuries.value[place.century]!
      return need(await dateLists.yearList(start, end))
    }
    const { name, monarchList } = dynasties.value[place.dynasty]!
    const reign = need(monarchList)[place.monarch]!
    return need(await dateLists.yearList(reign.start, reign.end, name, reign.name))
  }

  const fetchMonths = async (type: CalendarType, { year }: DateYear) =>
    need(await dateLists.monthList(type, year, scope.clanId))

  /** The wheel on a date, or on "-" where the date has no number or the lists lack it. */
  async function fetchWheel(type: CalendarType, place: Place, date: Numbers, time: string): Promise<Wheel> {
    const years = await fetchYears(type, place)
    const year = years.find(entry => entry.year === date.year) ?? years[0]!
    const months = await fetchMonths(type, year)
    const { month, day } = findDay(months, date)
    const picked = { months, month: month.value, day: day.value }
    return { type, place, years, year, months, monthsOf: year, month, day, picked, time: time || '-' }
  }

  /** The same wheel once the year that it was turned to has its own months. */
  const whole = async (turned: Wheel) =>
    turned.monthsOf === turned.year ? turned : withMonths(turned, await fetchMonths(turned.type, turned.year))

  const findCentury = (year: number) =>
    indexOf(centuries.value, ({ start, end }) => start <= year && year <= end)

  function reignIn(list: Dynasty[], era: YearEra) {
    const dynasty = list.findIndex(({ name }) => name === era.dynasty)
    const monarch = list[dynasty]?.monarchList.findIndex(({ name }) => name === era.monarch) ?? -1
    return monarch < 0 ? null : { dynasty, monarch }
  }

  /** Where a reign stands in the selectors. The list that the phone has kept may be too old to know it. */
  async function findReign(era: YearEra) {
    const found = reignIn(dynasties.value, era)
    if (found) return found
    dynasties.value = await loadDynasties(true)
    return reignIn(dynasties.value, era)
  }

  async function findReignOf(year: number) {
    const era = year ? await dateLists.yearInfo(year) : null
    return era && findReign(era)
  }

  /** The numbers of the picked date in another calendar, and where its selectors have to stand. Nothing when it has no such date. */
  async function convert(from: Wheel, to: CalendarType): Promise<{ date: Numbers; place: Place } | null> {
    let date: Numbers = from.kept ?? {
      year: from.year.year,
      month: from.month.value,
      day: from.day.value,
    }
    if (from.type === to) return { date, place: from.place }
    const isComplete = date.year > 0 && date.month && date.day
    // Reign eras count in lunar months.
    if (isComplete && (from.type === CalendarType.solar) !== (to === CalendarType.solar)) {
      const found = await dateLists.current(from.type, date.year, date.month, date.day)
      if (!found) return null
      date =
        to === CalendarType.solar ? found : { year: found.cnYear, month: found.cnMonth, day: found.cnDay }
    }
    if (!date.year) return { date, place: from.place }
    if (to !== CalendarType.reign)
      return date.year > 0 ? { date, place: { ...from.place, century: findCentury(date.year) } } : null
    const reign = await findReignOf(date.year)
    return reign && { date, place: { ...from.place, ...reign } }
  }

  return { fetchYears, fetchMonths, fetchWheel, whole, findCentury, findReign, findReignOf, convert }
}
