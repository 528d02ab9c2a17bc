/*
 * Pins down the words and numbers offered for a family member: choices by sex, the relation of a
 * new spouse, the age reached and the optional texts. The functions are called directly with small
 * settings, and null stands for a lineage without any.
 */
import { describe, expect, test } from 'vitest'
import type { ClanSettings, MemberTextKey } from '@/types/clan'
import type { CalendarType, DatePickerValue } from '@/types/date'
import {
  defaultRelation,
  lifeTimeBetween,
  marriedList,
  optionalFields,
  rankingForSex,
  rankingLabel,
  rankingList,
} from './member-words'

test('the choices follow the sex', () => {
  expect(marriedList('男').map(({ label, value }) => label + value)).toEqual([
    '未婚0',
    '已婚1',
    '离婚3',
    '未知-1',
  ])
  expect(marriedList('女').map(({ label }) => label)).toEqual(['未婚', '已婚', '招赘', '离婚', '未知'])
  expect(rankingList('女').map(({ label }) => label)).toContain('二十女')
  // Without a sex the male form is given, and a rank outside the list gives an empty label.
  expect([rankingLabel(3), rankingLabel(99, '女'), rankingLabel(21)]).toEqual(['三子', '之女', ''])
  expect([rankingForSex('次女', '男'), rankingForSex('之子', '女'), rankingForSex('幼', '男')]).toEqual([
    '次子',
    '之女',
    '幼',
  ])
})

test('a new spouse gets the relation that the lineage set', () => {
  const config = { defaultHusbandRelation: '嫁', defaultWifeRelation: '娶' }
  expect([defaultRelation('男', config), defaultRelation('女', config)]).toEqual(['嫁', '娶'])
  expect([defaultRelation('男', null), defaultRelation('女', null)]).toEqual(['适', '配'])
})

describe('lifeTimeBetween', () => {
  const date = (year: number, type: CalendarType = 1, value = `${year}年`) =>
    ({ type, value, year }) as DatePickerValue

  // Both end years count: 1900 to 1980 is 80 + 1 = 81. The limit is 200, so 1700 to 1899 still
  // passes and 1900 would make 201. Free text has year 0, which must not be taken for a date: from
  // -50 it would give 51.
  test.each([
    ['both ends count', date(1900), date(1980, 2), 81],
    ['before the common era', date(-50, 3), date(-20, 3), 31],
    ['the longest', date(1700), date(1899), 200],
    ['too long', date(1700), date(1900), null],
    ['the same year', date(1900), date(1900), null],
    ['no shown text', date(1900), date(1980, 1, ''), null],
    ['free text as birth', date(0, 0, '清末'), date(80), null],
    ['free text as death', date(-50, 3), date(0, 0, '民国初'), null],
    ['a missing date', null, date(1980), null],
  ])('%s', (_name, birth, death, age) => {
    expect(lifeTimeBetween(birth, death)).toBe(age)
  })
})

test('the lineage chooses the optional texts', () => {
  const all: MemberTextKey[] = ['bei', 'hometown', 'education']
  const config: Pick<ClanSettings, 'showFields' | 'showWifeFields'> = { showFields: all, showWifeFields: all }
  const keys = (isWife: boolean) => optionalFields(config, isWife).map(({ key }) => key)
  // `education` brings school, major and job with it, and the order is fixed, not that of the
  // setting. A wife's list leaves out `hometown` even when it is chosen.
  expect(keys(false)).toEqual(['school', 'education', 'major', 'job', 'hometown', 'bei'])
  expect(keys(true)).toEqual(['school', 'education', 'major', 'job', 'bei'])
  expect(optionalFields(null, false)).toEqual([])
})
