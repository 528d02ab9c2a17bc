import { expect, test, vi } from 'vitest'
import date from '@/api/date'
import { $prompt } from '@/utils/prompt'
import { today } from '@/utils/today'
import { dateLists } from './dateLists'

const success = <T>(data: T) => ({ msg: 1 as const, data })
const refusal = { msg: 0 as const, msbox: '没有数据' }

test('the periods of the day begin with one "-"', () => {
  dateLists.timeList()
  const periods = dateLists.timeList()
  expect(periods).toHaveLength(13)
  expect(periods.slice(0, 2)).toEqual([
    { name: '-', value: '' },
    { name: '子时', value: '23:00-00:59' },
  ])
})

test.each([
  [2025, 41, '21世纪上叶 2000-2025', '20世纪下叶 1950-1999'],
  [2050, 42, '21世纪下叶 2050-2050', '21世纪上叶 2000-2049'],
])('half-centuries in %i', (year, length, newest, next) => {
  today.value = new Date(year, 5, 1)
  const list = dateLists.centuryList()
  expect([list.length, list[0]?.name, list[1]?.name]).toEqual([length, newest, next])
  expect(list.slice(-2)).toEqual([
    { name: '1世纪下叶 50-99', start: 50, end: 99 },
    { name: '1世纪上叶 1-49', start: 1, end: 49 },
  ])
})

test('years and months begin with "-", also when the same answer comes twice', async () => {
  const year = { year: 1990, name: '1990', cycleName: '庚午', monarch: '', dynasty: '' }
  const month = { value: 1, name: '正月', type: 2, dayList: [{ value: 1, name: '初一', type: 2 }] }
  const years = vi.spyOn(date, 'year').mockResolvedValue(success([year]))
  vi.spyOn(date, 'month').mockResolvedValue(success([month]))
  for (let i = 0; i < 2; i++) {
    expect((await dateLists.yearList(1950, 1999))?.map(entry => entry.name)).toEqual(['-', '1990'])
    const months = await dateLists.monthList(2, 1990, 7)
    expect(months?.map(entry => [entry.name, ...entry.dayList.map(day => day.name)])).toEqual([
      ['-', '-', '初一'],
      ['正月', '-', '初一'],
    ])
    expect(months?.[0]?.dayList).not.toBe(months?.[1]?.dayList)
  }
  expect(years).toHaveBeenCalledWith({ start: 1950, end: 1999, dynasty: null, monarch: null })

  vi.spyOn(date, 'month').mockResolvedValue(success([]))
  expect(await dateLists.monthList(1, 0, 7)).toEqual([
    { value: 0, name: '-', type: 1, dayList: [{ value: 0, name: '-', type: 1 }] },
  ])
})

test('refused lists are told and give none', async () => {
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  vi.spyOn(date, 'dynasty').mockResolvedValue(refusal)
  vi.spyOn(date, 'month').mockResolvedValue(refusal)
  expect([await dateLists.dynastyList(), await dateLists.monthList(1, 1990, 7)]).toEqual([
    undefined,
    undefined,
  ])
  expect(toast.mock.calls).toEqual([['没有数据'], ['没有数据']])
})

test('a date that cannot be converted gives nothing', async () => {
  const converted = { year: 1990, month: 5, day: 3, cnYear: 1990, cnMonth: 4, cnDay: 9 }
  const current = vi.spyOn(date, 'current').mockResolvedValue(success(converted))
  expect(await dateLists.current(1, 1990, 5, 3)).toEqual(converted)
  current.mockResolvedValue(success({ ...converted, cnYear: 0 }))
  expect(await dateLists.current(1, 1990, 5, 3)).toBeNull()
  current.mockResolvedValue(refusal)
  expect(await dateLists.current(1, 1990, 5, 3)).toBeNull()
})

test('years are written digit by digit', () => {
  expect([1990, '2008', 0, -221, '?'].map(dateLists.toChinesNum)).toEqual([
    '一九九〇',
    '二〇〇八',
    '〇',
    '前二二一',
    '',
  ])
})
