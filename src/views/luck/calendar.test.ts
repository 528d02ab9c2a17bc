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

test('a birth in words', () => {
  expect(birthOf([1990, 5, 3, 8, 0, 0])).toEqual({
    solar: '1990年5月3日',
    lunar: '一九九〇年四月初九',
    time: '辰时',
  })
})
