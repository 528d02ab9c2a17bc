/*
 * Checks the calendar through the client's api: conversion between solar and lunar dates, the
 * months of a year, and the names of years. Type 1 takes a solar date, 2 and 3 a lunar one, and a
 * leap month is written as a negative number. The cases gather around the places where counting
 * breaks: the change of calendar in 1582, leap months, the turn of the lunar year and the missing
 * year 0.
 */
import { beforeAll, expect, test } from 'vitest'
import date from '@/api/date'
import { signInSample, useLocalServer } from '../../../tests/local'

const server = useLocalServer()
beforeAll(() => void signInSample(server))

/**
 * Writes a year as one line of month names with their numbers of days, such as 1月31 2月28, so that
 * a single pattern can check it.
 */
async function monthNames(type: number, year: number) {
  const { data } = await date.month({ type, year })
  return data!.map(({ name, dayList }) => `${name}${dayList.length}`).join(' ')
}

// In 1582 the solar date leaps from 4 to 15 October while the lunar day only goes from 18 to 19.
// On 17 February 1912 the lunar year is still 1911, so the two years must be kept apart.
test.each([
  // solar, lunar (a leap month is negative)
  [[1990, 5, 3], [1990, 4, 9], 'an ordinary day'],
  [[2020, 5, 23], [2020, -4, 1], 'a leap month'],
  [[2020, 6, 21], [2020, 5, 1], 'the month after it'],
  [[2033, 12, 22], [2033, -11, 1], 'a leap month at the end of the year'],
  [[1912, 2, 17], [1911, 12, 30], 'the last day of a lunar year'],
  [[1912, 2, 18], [1912, 1, 1], 'the first day of the next'],
  [[1582, 10, 4], [1582, 9, 18], 'the last Julian day'],
  [[1582, 10, 15], [1582, 9, 19], 'the first Gregorian day'],
  [[1644, 4, 25], [1644, 3, 19], 'the fall of 明'],
  [[1500, 2, 29], [1500, 2, 1], 'a leap day that only the Julian calendar has'],
  [[755, 12, 16], [755, 11, 9], 'the rising of 安禄山'],
  [[25, 8, 5], [25, 6, 22], 'the accession of 光武帝'],
])('%j is lunar %j: %s', async (solar, lunar) => {
  const [year, month, day] = solar as [number, number, number]
  const [cnYear, cnMonth, cnDay] = lunar as [number, number, number]
  const both = { year, month, day, cnYear, cnMonth, cnDay }
  expect((await date.current({ type: 1, year, month, day })).data).toEqual(both)
  // Back from the lunar side, both types have to reach the same pair.
  for (const type of [2, 3])
    expect((await date.current({ type, year: cnYear, month: cnMonth, day: cnDay })).data).toEqual(both)
})

// Among these are a day dropped in October 1582, a leap month that 2021 does not have, and day 30
// of a lunar month with 29 days.
test.each([
  [1, 1582, 10, 10],
  [1, 2021, 2, 29],
  [2, 2021, -4, 1],
  [2, 2021, 1, 30],
  [3, -140, 1, 1],
  [2, 0, 1, 1],
  // The server would compute for hours, and answer nobody.
  [1, 1_000_000_000, 1, 1],
  [2, 1_000_000_000, 1, 1],
])('the date %i %i-%i-%i cannot be converted', async (type, year, month, day) => {
  expect((await date.current({ type, year, month, day })).data).toBeNull()
})

test('months have the days of their year', async () => {
  // October 1582 has 31 − 10 = 21 days, as the 5th to the 14th were dropped.
  expect(await monthNames(1, 1582)).toMatch(/^1月31 2月28 .* 10月21 11月30 12月31$/)
  expect(await monthNames(1, 0)).toContain('2月29')
  expect(await monthNames(2, 2020)).toContain('四月30 闰四月29 五月30')
  expect(await monthNames(3, 0)).toMatch(/^正月30 .* 十二月30$/)
  const { data } = await date.month({ type: 2, year: 1986 })
  // Both indexes count from 0: the third month, and its eighth day.
  expect(data![2]!.dayList[7]).toEqual({ value: 8, name: '初八', type: 2 })
})

test('years carry their era, or the one asked for', async () => {
  const century = await date.year({ start: 1900, end: 1949 })
  // Both ends are included: 1949 − 1900 + 1 = 50, and index 11 is 1911.
  expect(century.data).toHaveLength(50)
  expect(century.data![11]).toEqual({
    year: 1911,
    name: '宣统三年',
    cycleName: '辛亥',
    dynasty: '清',
    monarch: '宣统',
  })
  const reign = await date.year({ start: 1616, end: 1626, dynasty: '清', monarch: '天命' })
  // The first year of a reign is written 元 instead of a number; 1626 is the eleventh.
  expect([reign.data![0]!.name, reign.data!.at(-1)!.name]).toEqual(['天命元年', '天命十一年'])
  // No year lies between 1 BC and 1.
  const turn = await date.year({ start: -2, end: 2 })
  // Four years come back, not five, and the cycle names run on without a gap.
  expect(turn.data!.map(({ year, cycleName }) => [year, cycleName])).toEqual([
    [-2, '己未'],
    [-1, '庚申'],
    [1, '辛酉'],
    [2, '壬戌'],
  ])
  // A year without a monarch is named by its number.
  expect((await date.year({ start: 1986, end: 1986 })).data![0]).toMatchObject({
    name: '1986年',
    monarch: '',
  })
})
