import { computed, reactive, ref, shallowRef } from 'vue'
import { storage } from '@/platform/storage'
import type { Id } from '@/types/common'
import type { CalendarType, DateMonth, DatePickerValue, DateYear, Dynasty } from '@/types/date'
import { dateLists } from '@/utils/dateLists'
import { latestOnly } from '@/utils/latest'
import { $prompt } from '@/utils/prompt'
import { calendars, CUSTOM, dateText, dateValue, formatOf, LUNAR, REIGN, SOLAR, textValue } from './words'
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
}

type Numbers = Record<'year' | 'month' | 'day', number>

const DYNASTIES = 'datetime_dynasty_list'
const LAST_CALENDAR = 'datetime_tab_value'
const NONE: Numbers = { year: 0, month: 0, day: 0 }

const plain: DateFormat = { isChristianEra: false, isMonarch: false, isCycle: false, isNumberYear: false }

/** What needs a list cannot go on without it. The user has been told why there is none. */
function need<T>(list: T[] | undefined): T[] {
  if (!list?.length) throw new Error('no list')
  return list
}

const indexOf = <T>(list: T[], test: (entry: T) => boolean) => Math.max(list.findIndex(test), 0)

async function loadDynasties(): Promise<Dynasty[]> {
  try {
    return need(JSON.parse(storage.get(DYNASTIES) ?? '[]'))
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
 * The same for another year's months, as near as they allow: a leap month that the year lacks gives way to the month
 * before it, the 30th to the last day.
 */
function keepDay(months: DateMonth[], before: Pick<Wheel, 'months' | 'month' | 'day'>) {
  const index = before.months.findIndex(({ value }) => value === before.month.value)
  const month = months.find(({ value }) => value === before.month.value) ?? months[index - 1] ?? months[0]!
  const { dayList } = month
  return { month, day: dayList.find(({ value }) => value === before.day.value) ?? dayList.at(-1)! }
}

/** What the date picker's sheet shows, and what follows when something in it is moved. */
export function useDateSheet(options: SheetOptions) {
  /** Only a ready sheet can be confirmed. While it turns, the wheel stays in sight though new columns are on their way. */
  const state = ref<'loading' | 'turning' | 'failed' | 'ready'>('loading')
  const calendar = ref<CalendarType>(LUNAR)
  const format = reactive({ ...plain })
  const custom = ref('')
  /** Missing until the sheet has been opened on a date. */
  const wheel = shallowRef<Wheel>()
  const centuries = dateLists.centuryList()
  const dynasties = shallowRef<Dynasty[]>([])
  const monarchs = computed(() => dynasties.value[wheel.value?.place.dynasty ?? 0]?.monarchList ?? [])

  const tabs = computed(() =>
    calendars.filter(
      ({ value }) => (value !== REIGN || options.isShowMonarch) && (value !== CUSTOM || options.isShowCustom),
    ),
  )
  const isOffered = (type: CalendarType) => tabs.value.some(({ value }) => value === type)

  const text = computed(() =>
    calendar.value === CUSTOM ? custom.value : wheel.value ? dateText(wheel.value, format) : '',
  )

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
    if (type !== REIGN) {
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
    return { type, place, years, months, year, ...findDay(months, date), time: time || '-' }
  }

  const findCentury = (year: number) => indexOf(centuries, ({ start, end }) => start <= year && year <= end)

  function findReign(era: { dynasty: string; monarch: string }) {
    const dynasty = indexOf(dynasties.value, ({ name }) => name === era.dynasty)
    const monarch = indexOf(dynasties.value[dynasty]!.monarchList, ({ name }) => name === era.monarch)
    return { dynasty, monarch }
  }

  /** Opens the sheet on a date; without one, on nothing picked in the calendar that was used last. */
  function open(value: DatePickerValue | null) {
    // Also one in a calendar that is not offered, or confirming would empty it.
    const record = value?.value ? value : null
    const last = Number(storage.get(LAST_CALENDAR)) as CalendarType
    const type = record?.type ?? (last && isOffered(last) ? last : LUNAR)
    const place = wheel.value?.place ?? { century: 0, dynasty: 0, monarch: 0 }
    wheel.value = undefined
    left.clear()
    calendar.value = type
    Object.assign(format, record ? formatOf(record) : plain)
    custom.value = type === CUSTOM ? record!.value : ''

    return change('loading', async () => {
      dynasties.value = await loadDynasties()
      const at = { ...place }
      if (record?.type === REIGN) Object.assign(at, findReign(record))
      else if (record?.type) at.century = findCentury(record.year)
      const next = await fetchWheel(type || LUNAR, at, record ?? NONE, record?.time ?? '')
      return () => (wheel.value = next)
    })
  }

  /** The numbers of the picked date in another calendar, and where its selectors have to stand. Nothing when it has no such date. */
  async function convert(from: Wheel, to: CalendarType): Promise<{ date: Numbers; place: Place } | null> {
    let date: Numbers = { year: from.year.year, month: from.month.value, day: from.day.value }
    if (from.type === to) return { date, place: from.place }
    const isComplete = date.year > 0 && date.month && date.day
    // Reign eras count in lunar months.
    if (isComplete && (from.type === SOLAR) !== (to === SOLAR)) {
      const found = await dateLists.current(from.type, date.year, date.month, date.day)
      if (!found) return null
      date = to === SOLAR ? found : { year: found.cnYear, month: found.cnMonth, day: found.cnDay }
    }
    if (!date.year) return { date, place: from.place }
    if (to !== REIGN)
      return date.year > 0 ? { date, place: { ...from.place, century: findCentury(date.year) } } : null
    const era = await dateLists.yearInfo(date.year)
    return era && { date, place: { ...from.place, ...findReign(era) } }
  }

  function onChangeTabs(to: CalendarType) {
    const from = wheel.value
    if (!from || (to === calendar.value && state.value === 'ready')) return
    // The date can go on as free text.
    if (calendar.value !== CUSTOM) custom.value = text.value || custom.value
    if (calendar.value === from.type) left.set(from.type, { wheel: from, format: { ...format } })
    calendar.value = to
    Object.assign(format, plain, { isMonarch: to === REIGN })
    return change('loading', async () => {
      if (to === CUSTOM) return () => {}
      const before = left.get(to)
      if (before)
        return () => {
          wheel.value = before.wheel
          Object.assign(format, before.format)
        }
      const found = await convert(from, to)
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
        (wheel.value = { ...wheel.value!, place, years, year, months, ...keepDay(months, wheel.value!) })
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
    wheel.value = { ...from, year, ...findDay(from.months, date), time: date.time }
    if (year === from.year) return
    return change('turning', async () => {
      const months = await fetchMonths(from.type, year)
      return () => (wheel.value = { ...wheel.value!, months, ...keepDay(months, wheel.value!) })
    })
  }

  /** The date as it now stands, to be kept; nothing while it cannot be told. */
  function confirm(): DatePickerValue | undefined {
    if (state.value !== 'ready' || !wheel.value) return
    storage.set(LAST_CALENDAR, String(calendar.value))
    if (calendar.value === CUSTOM) return textValue(custom.value, format)
    const { dynasty, monarch } = wheel.value.place
    return dateValue(wheel.value, format, {
      dynasty: dynasties.value[dynasty]?.name ?? '',
      monarch: monarchs.value[monarch]?.name ?? '',
    })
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
