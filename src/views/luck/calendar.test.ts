import { Solar } from 'lunar-typescript'
import { expect, test } from 'vitest'
import { almanacOf, birthOf, todayOf } from './calendar'

test('the almanac steps by calendar days and tells solar terms to the second', () => {
  const late = new Date(2026, 11, 31, 23, 50)
  expect(almanacOf(0, late)).toMatchObject({ solarDate: '2026年12月31日', theDay: 31 })
  expect(almanacOf(1, late).solarDate).toBe('2027年01月01日')
  expect(almanacOf(-9, late)).toMatchObject({
    lunarDate: '二〇二六年 冬月 十四',
    ganDate: '丙午马年 庚子月 庚午日',
    dayJie: '冬至 4:50:14',
    isRed: true,
  })
  expect(almanacOf(-8, late).dayJie).toBe('')
  expect(todayOf(new Date(2024, 2, 5, 23, 30))).toMatchObject({ solarDate: '2024年3月5日', theMonth: 3 })
})

test('any day from 1900 to 2100 agrees with the calendar library', () => {
  const start = new Date(1900, 0, 31)
  for (let days = 0; days < 73_000; days += 1461) {
    const { theDay, ganDate, table } = almanacOf(days, start)
    const lunar = Solar.fromYmd(1900, 1, 31).next(days).getLunar()
    expect([theDay, ganDate.slice(-3, -1)]).toEqual([lunar.getSolar().getDay(), lunar.getDayInGanZhi()])
    expect(table.flat().every(([, value]) => value && !value.includes('undefined'))).toBe(true)
  }
})

test('every cell of a day is in Chinese, also the rare spirits, and leap months leave theirs out', () => {
  const start = new Date(2026, 0, 1)
  const cells = Array.from({ length: 1200 }, (_, days) => almanacOf(days, start).table.flat()).flat()
  expect(cells.filter(([, value]) => !value || /[a-z]/i.test(value))).toEqual([])
  const inLeapMonth = new Date(2028, 5, 25)
  const labels = (day: Date) => almanacOf(0, day).table.flatMap(row => row.map(([label]) => label))
  expect(labels(start)).toContain('本月胎神')
  expect(labels(inLeapMonth)).not.toContain('本月胎神')
})

test('a birth in words, without the period that nobody picked', () => {
  expect(birthOf([1990, 5, 3, 0, 0, 0]).time).toBe('')
  expect(birthOf([1990, 5, 3, 8, 0, 0])).toEqual({
    solar: '1990年5月3日',
    lunar: '一九九〇年四月初九',
    time: '辰时',
  })
})
