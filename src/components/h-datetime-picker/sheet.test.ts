import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import date from '@/api/date'
import { storage } from '@/platform/storage'
import { CalendarType, type DatePickerValue } from '@/types/date'
import { $prompt } from '@/utils/prompt'
import { today } from '@/utils/today'
import { signInSample, useLocalServer } from '../../../tests/local'
import { useDateSheet } from './sheet'

const { custom, lunar, reign, solar } = CalendarType
const server = useLocalServer()
beforeAll(() => void signInSample(server))
beforeEach(() => {
  for (const key of ['datetime_tab_value', 'datetime_dynasty_list']) storage.remove(key)
})

const record = (
  type: CalendarType,
  [year, month, day]: number[],
  more: Partial<DatePickerValue> = {},
): DatePickerValue => ({
  type,
  value: '某日',
  year: year!,
  month: month!,
  day: day!,
  time: '',
  dynasty: '',
  monarch: '',
  showEra: false,
  showYear: false,
  showCycle: false,
  showNumber: false,
  ...more,
})

async function open(value: DatePickerValue | null = null, options = {}) {
  const sheet = useDateSheet({ clanId: 7, isShowMonarch: true, isShowCustom: true, ...options })
  await sheet.open(value)
  return sheet
}

type Sheet = Awaited<ReturnType<typeof open>>
const numbers = ({ wheel }: Sheet) => [
  wheel.value!.year.year,
  wheel.value!.month.value,
  wheel.value!.day.value,
]
const turn = (sheet: Sheet, [year, month, day]: number[], time = '-') =>
  sheet.onChange({ year: year!, month: month!, day: day!, time })

test.each([
  ['lunar', record(lunar, [2020, -4, 29], { time: '辰时' }), '二〇二〇年闰四月廿九辰时'],
  ['solar', record(solar, [1990, 5, 0], { showEra: true }), '公元1990年5月'],
  ['without a year', record(lunar, [0, 3, 8]), '三月初八'],
  [
    'of a reign',
    record(reign, [1722, 11, 13], { dynasty: '清', monarch: '康熙', showYear: true }),
    '清康熙六十一年十一月十三',
  ],
  ['BC', record(reign, [-140, 1, 1], { dynasty: '西汉', monarch: '建元' }), '建元元年正月初一'],
  ['as text', record(custom, [0, 0, 0], { value: '约道光年间' }), '约道光年间'],
])('a date %s is read back and confirmed as it was', async (_, value, text) => {
  const sheet = await open({ ...value, value: text })
  expect(sheet.text.value).toBe(text)
  expect(sheet.confirm()).toEqual({ ...value, value: text })
})

test('a date in a calendar that the picker does not offer is kept, and can be converted', async () => {
  const date = record(reign, [1722, 11, 13], { dynasty: '清', monarch: '康熙' })
  const sheet = await open(date, { isShowMonarch: false, isShowCustom: false })
  expect(sheet.tabs.value.map(({ value }) => value)).toEqual([solar, lunar])
  expect(sheet.confirm()).toEqual({ ...date, value: '康熙六十一年十一月十三' })
  await sheet.onChangeTabs(lunar)
  expect(numbers(sheet)).toEqual([1722, 11, 13])
})

test.each([
  ['converts to the solar calendar', lunar, [1990, 4, 9], solar, [1990, 5, 3]],
  ['and back', solar, [1990, 5, 3], lunar, [1990, 4, 9]],
  ['finds the reign of a solar date by its lunar year', solar, [1736, 2, 1], reign, [1735, 12, 20]],
  ['keeps the numbers between lunar months', lunar, [1620, 3, 5], reign, [1620, 3, 5]],
  ['does not convert what is incomplete', lunar, [1990, 4, 0], solar, [1990, 4, 0]],
  ['goes on without a year', lunar, [0, 4, 9], solar, [0, 4, 9]],
])('changing the calendar %s', async (_, from, date, to, expected) => {
  const direct = await open(record(from, date))
  await direct.onChangeTabs(to)
  expect(numbers(direct)).toEqual(expected)

  // A detour over free text changes nothing.
  const detour = await open(record(from, date))
  const text = detour.text.value
  await detour.onChangeTabs(custom)
  expect(detour.custom.value).toBe(text)
  await detour.onChangeTabs(to)
  expect(numbers(detour)).toEqual(expected)
})

test.each([
  ['a year after the last reign', record(lunar, [1990, 4, 9]), reign],
  ['a year BC', record(reign, [-140, 4, 9], { dynasty: '西汉', monarch: '建元' }), solar],
])('%s has no counterpart, which is told', async (_, value, to) => {
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  const sheet = await open(value)
  await sheet.onChangeTabs(to)
  expect([numbers(sheet), sheet.text.value, toast.mock.calls.length]).toEqual([[0, 0, 0], '', 1])
})

test('a calendar without that date gives it back to the one that it came from, unless another was picked', async () => {
  const birthday = record(solar, [1990, 5, 3], { showEra: true, value: '公元1990年5月3日' })
  const sheet = await open(birthday)
  await sheet.onChangeTabs(reign)
  expect(numbers(sheet)).toEqual([0, 0, 0])
  await sheet.onChangeTabs(solar)
  expect(sheet.confirm()).toEqual(birthday)

  await sheet.onChangeTabs(reign)
  await sheet.onChangeDynasty(1)
  await turn(sheet, [sheet.wheel.value!.years[1]!.year, 0, 0])
  await sheet.onChangeTabs(solar)
  expect(sheet.wheel.value!.year.year).not.toBe(1990)
})

test.each([
  ['a short month', solar, [2023, 1, 31], [2023, 2], '2023年2月28日', '2023年1月31日'],
  ['a year without its leap day', solar, [2020, 2, 29], [2021, 2], '2021年2月28日', '2020年2月29日'],
  ['the month of the calendar reform', solar, [1582, 9, 10], [1582, 10], '1582年10月4日', '1582年9月10日'],
  [
    'a year without the leap month',
    lunar,
    [2020, -4, 29],
    [2021, -4],
    '二〇二一年四月廿九',
    '二〇二〇年闰四月廿九',
  ],
  ['a small month', lunar, [2020, 2, 30], [2019, 2], '二〇一九年二月廿九', '二〇二〇年二月三十'],
])(
  '%s shows the last day before the picked one, which the next can have again',
  async (_, type, from, to, near, back) => {
    const sheet = await open(record(type, from))
    await turn(sheet, [...to, from[2]!])
    expect(sheet.text.value).toBe(near)
    await turn(sheet, [from[0]!, from[1]!, sheet.wheel.value!.day.value])
    expect(sheet.text.value).toBe(back)
  },
)

test('another century or reign keeps the place in the column, and brings its own months', async () => {
  const sheet = await open(record(lunar, [2020, -4, 1]))
  await sheet.onChangeCentury(1)
  expect(sheet.text.value).toBe('一九七〇年四月初一')
  await sheet.onChangeTabs(reign)
  await sheet.onChangeDynasty(sheet.dynasties.value.findIndex(({ name }) => name === '明'))
  await sheet.onChangeMonarch(1)
  expect(sheet.monarchs.value[1]!.name).toBe('建文')
  await turn(sheet, [1402, 1, 1])
  await sheet.onChangeMonarch(3)
  expect(sheet.text.value).toBe('明洪熙元年正月初一')
})

test('an app that was left open since last year offers the new one', async () => {
  const year = today.value.getFullYear() + 1
  today.value = new Date(year, 0, 1)
  const sheet = await open()
  expect(sheet.wheel.value!.years.at(-1)!.year).toBe(year)
  await sheet.open(record(solar, [year, 1, 1]))
  expect(numbers(sheet)).toEqual([year, 1, 1])
})

test('the calendar used last opens with its usual format, unless it is text or not offered', async () => {
  expect((await open()).calendar.value).toBe(lunar)
  const sheet = await open(record(reign, [1722, 1, 1], { dynasty: '清', monarch: '康熙' }))
  sheet.confirm()
  const next = await open()
  expect([next.calendar.value, next.format.isMonarch]).toEqual([reign, true])
  expect((await open(null, { isShowMonarch: false })).calendar.value).toBe(lunar)
  await sheet.onChangeTabs(custom)
  sheet.confirm()
  expect((await open()).calendar.value).toBe(lunar)
})

test('a reign that the phone has not heard of is looked up, and else its date is kept until something is turned', async () => {
  const old = JSON.stringify([{ name: '明', monarchList: [{ name: '崇祯', start: 1628, end: 1644 }] }])
  storage.set('datetime_dynasty_list', old)
  const birth = record(reign, [1722, 11, 13], {
    dynasty: '清',
    monarch: '康熙',
    value: '康熙六十一年十一月十三',
  })
  const sheet = await open(birth)
  expect(sheet.monarchs.value.map(({ name }) => name)).toContain('康熙')
  expect(sheet.confirm()).toEqual(birth)

  for (const monarch of ['玄烨', ''])
    expect((await open({ ...birth, monarch })).wheel.value!.year.name).toBe('康熙六十一年')

  const lost = { ...birth, year: 9999, dynasty: '大顺', value: '永昌元年冬' }
  const other = await open(lost)
  expect([other.text.value, other.confirm()]).toEqual([lost.value, lost])
  await turn(other, [other.wheel.value!.years[1]!.year, 0, 0])
  expect(other.confirm()).not.toMatchObject({ year: 9999 })
})

test('nothing can be confirmed while a list is on its way or after it failed', async () => {
  const value = record(lunar, [1990, 4, 9])
  vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  vi.spyOn(date, 'dynasty').mockResolvedValueOnce({ msg: 0, msbox: '忙' })
  const sheet = useDateSheet({ clanId: 7, isShowMonarch: true, isShowCustom: true })
  const opening = sheet.open(value)
  expect(sheet.confirm()).toBeUndefined()
  await opening
  expect([sheet.state.value, sheet.confirm(), storage.get('datetime_dynasty_list')]).toEqual([
    'failed',
    undefined,
    null,
  ])
  sheet.again()
  await vi.waitFor(() => expect(sheet.confirm()).toMatchObject({ year: 1990, month: 4, day: 9 }))

  vi.spyOn(date, 'month').mockRejectedValueOnce(new Error('offline'))
  await turn(sheet, [1991, 4, 9])
  expect(sheet.confirm()).toBeUndefined()
  sheet.again()
  await vi.waitFor(() => expect(sheet.confirm()).toMatchObject({ year: 1991, month: 4, day: 9 }))
})

test('the months of a year that was turned past are dropped when they come late', async () => {
  const sheet = await open(record(lunar, [2019, 1, 1]))
  const months = await date.month({ type: lunar, year: 2020 })
  let answer = () => {}
  vi.spyOn(date, 'month').mockImplementationOnce(
    () => new Promise(resolve => (answer = () => resolve(months))),
  )
  const late = turn(sheet, [2020, 1, 1])
  await turn(sheet, [2021, 1, 1])
  answer()
  await late
  expect(sheet.wheel.value!.months.map(({ name }) => name)).not.toContain('闰四月')
})

test('a year that was turned to has its own months, whatever calendar is looked at meanwhile', async () => {
  const sheet = await open(record(lunar, [2019, 4, 1]))
  for (const other of [solar, custom]) {
    await turn(sheet, [2019, 4, 1])
    const turning = turn(sheet, [2020, 4, 1])
    await sheet.onChangeTabs(other)
    await turning
    await sheet.onChangeTabs(lunar)
    expect([sheet.text.value, sheet.wheel.value!.months.map(({ name }) => name)]).toEqual([
      '二〇二〇年四月初一',
      expect.arrayContaining(['闰四月']),
    ])
  }
})
