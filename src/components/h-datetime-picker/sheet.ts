import { computed, reactive, ref, shallowRef } from 'vue'
import { storage } from '@/platform/storage'
import type { Id } from '@/types/common'
import { CalendarType, type DatePickerValue, type Dynasty } from '@/types/date'
import { latestOnly } from '@/utils/latest'
import { $prompt } from '@/utils/prompt'
import {
  centuries,
  FIRST_REIGN,
  loadDynasties,
  NONE,
  wheelsOf,
  withMonths,
  type Numbers,
  type Place,
  type Wheel,
} from './wheel'
import { calendars, dateText, dateValue, formatOf, plain, textValue } from './words'
import type { DateFormat } from './words'

export interface SheetOptions {
  /** The lineage whose months are asked for. */
  clanId: Id
  isShowMonarch: boolean
  isShowCustom: boolean
}

const LAST_CALENDAR = 'datetime_tab_value'

/** How a new date is written: one of a reign names its dynasty. */
const usualFormat = (type: CalendarType): DateFormat => ({ ...plain, isMonarch: type === CalendarType.reign })

/** The state of the date picker's sheet, and the moves that change it. */
export function useDateSheet(options: SheetOptions) {
  /** Only a ready sheet can be confirmed. While it turns, the wheel stays in sight though new columns are on their way. */
  const state = ref<'loading' | 'turning' | 'failed' | 'ready'>('loading')
  const calendar = ref<CalendarType>(CalendarType.lunar)
  const format = reactive({ ...plain })
  const custom = ref('')
  /** Missing until the sheet has been opened on a date. */
  const wheel = shallowRef<Wheel>()
  const dynasties = shallowRef<Dynasty[]>([])
  const { fetchYears, fetchMonths, fetchWheel, whole, findCentury, findReign, findReignOf, convert } =
    wheelsOf(dynasties, options)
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

  /** The calendars left since the last pick, as they stood: a user who comes back finds the date again. */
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

  /** The date on the wheel, as the field keeps it. */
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
    // A date in a calendar that is not offered is opened too, or confirming would empty it.
    const record = value?.value ? value : null
    const last = Number(storage.get(LAST_CALENDAR)) as CalendarType
    const type = record?.type ?? (last && isOffered(last) ? last : CalendarType.lunar)
    const place = wheel.value?.place ?? { century: 0, ...FIRST_REIGN }
    wheel.value = undefined
    left.clear()
    calendar.value = type
    Object.assign(format, record ? formatOf(record) : usualFormat(type))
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

  function onChangeTabs(to: CalendarType) {
    const from = wheel.value
    if (!from || (to === calendar.value && state.value === 'ready')) return
    // The date can go on as free text.
    if (calendar.value !== CalendarType.custom) custom.value = text.value || custom.value
    if (calendar.value === from.type) left.set(from.type, { wheel: from, format: { ...format } })
    calendar.value = to
    Object.assign(format, usualFormat(to))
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
    // A column that was not turned keeps its pick, even where a short month shows an earlier day.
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
