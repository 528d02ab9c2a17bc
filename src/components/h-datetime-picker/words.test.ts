import { expect, test } from 'vitest'
import { CalendarType } from '@/types/date'
import { yearText, type DateFormat } from './words'

const { lunar, reign, solar } = CalendarType
const off: DateFormat = { isChristianEra: false, isMonarch: false, isCycle: false, isNumberYear: false }
const all: DateFormat = { isChristianEra: true, isMonarch: true, isCycle: true, isNumberYear: true }
const year = (year: number, name: string, dynasty = '', monarch = '') => ({
  year,
  name,
  dynasty,
  monarch,
  cycleName: '庚午',
})

test.each([
  [solar, year(1990, '1990年'), off, '1990年'],
  [solar, year(1990, '1990年'), all, '公元1990年'],
  [lunar, year(1990, '1990年'), off, '一九九〇年'],
  [lunar, year(1990, '1990年'), all, '公元一九九〇年庚午'],
  [reign, year(1750, '乾隆十五年', '清'), off, '乾隆十五年'],
  [reign, year(1750, '乾隆十五年', '清'), all, '清乾隆十五年(公元1750)庚午'],
  [reign, year(1750, '乾隆十五年', '清'), { ...off, isNumberYear: true }, '乾隆十五年(1750)'],
  [reign, year(1750, '乾隆十五年', '清'), { ...off, isChristianEra: true }, '乾隆十五年'],
  // The dynasty is said once, though a reign may begin with its name.
  [reign, year(1930, '民国十九年', '民国', '民国'), { ...off, isMonarch: true }, '民国十九年'],
  [reign, year(1722, '清康熙六十一年', '清', '康熙'), { ...off, isMonarch: true }, '清康熙六十一年'],
  [reign, year(1341, '至正元年', '元', '至正'), { ...off, isMonarch: true }, '元至正元年'],
  [reign, year(1295, '元贞元年', '元', '元贞'), { ...off, isMonarch: true }, '元元贞元年'],
  [reign, year(-111, '元鼎六年', '西汉'), { ...off, isNumberYear: true }, '元鼎六年(公元前111)'],
  [reign, year(0, '-'), all, ''],
])('calendar %i, %o, %o: %s', (type, entry, format, text) => {
  expect(yearText(type, entry, format)).toBe(text)
})
