import { computed, reactive, ref, shallowRef } from 'vue'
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
import { latestOnly } from '@/utils/latest'
import { $prompt } from '@/utils/prompt'
import { dateLists } from './dateLists'
import { calendars, dateText, dateValue, formatOf, plain, textValue } from './words'
import type { DateFormat, PickedDate } from './words'

export interface SheetOptions {
  /** The lineage whose months are asked for. */
  clanId: Id
  isShowMonarch: boolean
  isShowCustom: boolean
}

/** Where the selectors above the wheel stand in their lists. */
interface Place {
  century: number
  dynasty: number
  monarch: number
}

/** The wheel with what is picked in it: a whole that is only ever replaced. */
interface Wheel extends PickedDate {
  place: Place
  month: DateMonth
  years: DateYear[]
  months: DateMonth[]
  /** Whose months they are: a year that was just turned to still waits for its own. */
  monthsOf: DateYear
  /** The month and the day as they were picked; another month or year may have to show less. */
  picked: { months: DateMonth[]; month: number; day: number }
  /** The date that the sheet was opened on, while nothing is turned, where the lists cannot show it. */
  kept?: DatePickerValue
}

type Numbers = Record<'year' | 'month' | 'day', number>

const DYNASTIES = 'datetime_dynasty_list'
const LAST_CALENDAR = 'datetime_tab_value'
const NONE: Numbers = { year: 0, month: 0, day: 0 }
const FIRST_REIGN = { dynasty: 0, monarch: 0 }

/** What needs a list cannot go on without it. The user has been told why there is none. */
function need<T>(list: T[] | undefined): T[] {
  if (!list?.length) throw new Error('no list')
  return list
}

const indexOf = <T>(list: T[], test: (entry: T) => boolean) => Math.max(list.findIndex(test), 0)

/** The phone's own list, or a fresh one. */
async function loadDynasties(isFresh = false): Promise<Dynasty[]> {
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
function withMonths(wheel: Wheel, months: DateMonth[]): Wheel {
  const { picked, year } = wheel
  const index = picked.months.findIndex(({ value }) => value === picked.month)
  const month = months.find(({ value }) => value === picked.month) ?? months[index - 1] ?? months[0]!
  const day = month.dayList.findLast(({ value }) => value <= picked.day) ?? month.dayList[0]!
  return { ...wheel, months, monthsOf: year, month, day }
}

/** What the date picker's sheet shows, and what follows when something in it is moved. */
export function useDateSheet(options: SheetOptions) {
  /** Only a ready sheet can be confirmed. While it turns, the wheel stays in sight though new columns are on their way. */
  const state = ref<'loading' | 'turning' | 'failed' | 'ready'>('loading')
  const calendar = ref<CalendarType>(CalendarType.lunar)
  const format = reactive({ ...plain })
  const custom = ref('')
  /** Missing until the sheet has been opened on a date. */
  const wheel = shallowRef<Wheel>()
  const centuries = dateLists.centuryList()
  const dynasties = shallowRef<Dynasty[]>([])
  const monarchs = computed(() => dynasties.value[wheel.value?.place.dynasty ?? 0]?.monarchList ?? [])

  const tabs = computed(() =>
    calendars.filter(
      ({ value }) =>
        (value !== CalendarType.reign || options.isShowMonarch) &&
        (value !== CalendarType.custom || options.isShowCustom),
    ),
  )
  const isOffered = (type: CalendarType) => tabs.value.some(({ value }) => value === type)

  const text = computed(() => {
    if (calendar.value === CalendarType.custom) return custom.value
    return wheel.value ? (wheel.value.kept?.value ?? dateText(wheel.value, format)) : ''
  })

  /** How the calendars stood that were left since something was last picked: who comes back finds the date again. */
  const left = new Map<CalendarType, { wheel: Wheel; format: DateFormat }>()

  const changes = latestOnly()
  let again = () => {}

  /**
   * Fetches first and then changes everything at once, so that what is shown always fits together. Only the last change
   * counts. One that fails leaves the date as it was, and can be tried again.
   */
  async function change(meanwhile: 'loading' | 'turning', fetch: () => Promise<() => void>) {
    const isLatest = changes.begin()
    again = () => void change(meanwhile, fetch)
    state.value = meanwhile
    const apply = await fetch().catch(() => undefined)
    if (!isLatest()) return
    apply?.()
    state.value = apply ? 'ready' : 'failed'
  }

  async function fetchYears(type: CalendarType, place: Place) {
    if (type !== CalendarType.reign) {
      const { start, end } = centuries[place.century]!
      return need(await dateLists.yearList(start, end))
    }
    const { name, monarchList } = dynasties.value[place.dynasty]!
    const reign = need(monarchList)[place.monarch]!
    return need(await dateLists.yearList(reign.start, reign.end, name, reign.name))
  }

  const fetchMonths = async (type: CalendarType, { year }: DateYear) =>
    need(await dateLists.monthList(type, year, options.clanId))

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

  const findCentury = (year: number) => indexOf(centuries, ({ start, end }) => start <= year && year <= end)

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

  /** What the wheel says, as the field keeps it. */
  function valueOf(shown: Wheel) {
    const dynasty = dynasties.value[shown.place.dynasty]
    const monarch = dynasty?.monarchList[shown.place.monarch]
    return dateValue(shown, format, { dynasty: dynasty?.name ?? '', monarch: monarch?.name ?? '' })
  }

  function tellsAll(shown: Wheel, record: DatePickerValue) {
    const value = valueOf(shown)
    const parts = ['year', 'month', 'day', 'dynasty', 'monarch'] as const
    return parts.every(key => !record[key] || record[key] === value[key])
  }

  /** Opens the sheet on a date; without one, on nothing picked in the calendar that was used last. */
  function open(value: DatePickerValue | null) {
    // Also one in a calendar that is not offered, or confirming would empty it.
    const record = value?.value ? value : null
    const last = Number(storage.get(LAST_CALENDAR)) as CalendarType
    const type = record?.type ?? (last && isOffered(last) ? last : CalendarType.lunar)
    const place = wheel.value?.place ?? { century: 0, ...FIRST_REIGN }
    wheel.value = undefined
    left.clear()
    calendar.value = type
    Object.assign(format, record ? formatOf(record) : plain)
    custom.value = type === CalendarType.custom ? record!.value : ''

    return change('loading', async () => {
      dynasties.value = await loadDynasties()
      const at = { ...place }
      if (record?.type === CalendarType.reign)
        Object.assign(at, (await findReign(record)) ?? (await findReignOf(record.year)) ?? FIRST_REIGN)
      else if (record?.type) at.century = findCentury(record.year)
      const next = await fetchWheel(type || CalendarType.lunar, at, record ?? NONE, record?.time ?? '')
      if (record?.type && !tellsAll(next, record)) next.kept = record
      return () => (wheel.value = next)
    })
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

  function onChangeTabs(to: CalendarType) {
    const from = wheel.value
    if (!from || (to === calendar.value && state.value === 'ready')) return
    // The date can go on as free text.
    if (calendar.value !== CalendarType.custom) custom.value = text.value || custom.value
    if (calendar.value === from.type) left.set(from.type, { wheel: from, format: { ...format } })
    calendar.value = to
    Object.assign(format, plain, { isMonarch: to === CalendarType.reign })
    return change('loading', async () => {
      if (to === CalendarType.custom) return () => {}
      const before = left.get(to)
      if (before) {
        const back = await whole(before.wheel)
        return () => {
          wheel.value = back
          Object.assign(format, before.format)
        }
      }
      const found = await convert(await whole(from), to)
      if (!found) $prompt.toast('这个日期无法换算，请重新选择')
      const next = await fetchWheel(
        to,
        found?.place ?? from.place,
        found?.date ?? NONE,
        found ? from.time : '',
      )
      return () => (wheel.value = next)
    })
  }

  /** The year column stays where it stands. */
  function onChangePlace(moved: Partial<Place>) {
    const from = wheel.value
    if (!from) return
    left.clear()
    const place = { ...from.place, ...moved }
    return change('turning', async () => {
      const years = await fetchYears(from.type, place)
      const year = years[from.years.indexOf(from.year)] ?? years.at(-1)!
      const months = await fetchMonths(from.type, year)
      return () =>
        (wheel.value = withMonths({ ...wheel.value!, place, years, year, kept: undefined }, months))
    })
  }

  const onChangeCentury = (century: number) => onChangePlace({ century })
  const onChangeDynasty = (dynasty: number) => onChangePlace({ dynasty, monarch: 0 })
  const onChangeMonarch = (monarch: number) => onChangePlace({ monarch })

  /** The wheel was turned to these entries. */
  function onChange(date: Numbers & { time: string }) {
    const from = wheel.value!
    left.clear()
    const year = from.years.find(entry => entry.year === date.year) ?? from.year
    // A column that stands still goes on meaning what was picked in it.
    const picked = { ...from.picked }
    if (date.month !== from.month.value) Object.assign(picked, { months: from.months, month: date.month })
    if (date.day !== from.day.value) picked.day = date.day
    const turned = { ...from, picked, time: date.time, kept: undefined }
    wheel.value = { ...withMonths(turned, from.months), year, monthsOf: from.monthsOf }
    if (year === from.year) return
    return change('turning', async () => {
      const months = await fetchMonths(from.type, year)
      return () => (wheel.value = withMonths(wheel.value!, months))
    })
  }

  /** The date as it now stands, to be kept; nothing while it cannot be told. */
  function confirm(): DatePickerValue | undefined {
    if (state.value !== 'ready' || !wheel.value) return
    storage.set(LAST_CALENDAR, String(calendar.value))
    if (calendar.value === CalendarType.custom) return textValue(custom.value, format)
    return wheel.value.kept ?? valueOf(wheel.value)
  }

  return {
    state,
    calendar,
    format,
    custom,
    wheel,
    centuries,
    dynasties,
    monarchs,
    tabs,
    text,
    open,
    again: () => again(),
    onChangeTabs,
    onChangeCentury,
    onChangeDynasty,
    onChangeMonarch,
    onChange,
    confirm,
  }
}
