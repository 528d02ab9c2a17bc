import { expect, test } from 'vitest'
import type { DatePickerValue } from '@/types/date'
import { birthFault, formOf, nameFault, newBirth, pathWith, surnameFault, takeDate, testAgain } from './forms'

test.each([
  ['', 1, '请输入姓名'],
  [' 陈明', 1, '姓名请输入汉字'],
  ['陈', 1, '单姓名字最少输入2个汉字'],
  ['陈一二三', 1, '单姓名字最多输入3个汉字'],
  ['欧阳', 2, '复姓名字最少输入3个汉字'],
  ['欧阳一二三', 2, '复姓名字最多输入4个汉字'],
  ['欧阳明', 2, undefined],
  ['翁同龢', 1, undefined],
] as const)('the name %j with a surname of %i: %s', (name, surname, text) => {
  expect(nameFault(name, surname)?.text).toBe(text)
})

test('the sign in the middle of a name is not its surname', () => {
  expect(surnameFault('欧阳', '阳')?.text).toBe('中间字不能与姓氏相同')
  expect(surnameFault('欧阳', '明')).toBe(null)
})

test('a surname has one or two characters', () => {
  expect(['陈a', '爱新觉罗', '欧阳'].map(name => surnameFault(name)?.text)).toEqual([
    '姓氏请输入汉字',
    '姓氏最多输入2个汉字',
    undefined,
  ])
})

test('a date without a period keeps the earlier hour', () => {
  const form = newBirth()
  const date = { type: 2, year: 1990, month: -5, day: 3, time: '亥时' } as DatePickerValue
  takeDate(form, date)
  takeDate(form, { ...date, type: 1, time: '' })
  expect(form).toMatchObject({ calendarType: 0, year: 1990, month: -5, hour: 21 })
  expect(birthFault({ ...date, month: 0 }, form)).toBe('请选择出生月份')
  expect(birthFault(date, form)).toBe('请选择出生地点')
})

test('a form survives the address, encoded once or twice, and nothing else passes for one', () => {
  const record = { familyName: '陈', name: '明%', sex: '女性', cityId: 350602 }
  const form = testAgain(record, [1990, 5, 3, 8, 0, 0])
  const text = new URL(pathWith('cm-detail', form), 'http://x').searchParams.get('form')!
  expect(formOf(text)).toEqual(form)
  expect(formOf(encodeURIComponent(text))).toEqual(form)
  expect(['', '%', '[]', 'null', undefined].map(broken => formOf(broken))).toEqual([
    null,
    null,
    null,
    null,
    null,
  ])
})
