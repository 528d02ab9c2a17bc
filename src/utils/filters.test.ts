import { afterEach, expect, test, vi } from 'vitest'
import * as filters from './filters'

afterEach(() => {
  vi.useRealTimers()
})

type Filter = Exclude<keyof typeof filters, 'datestr'>

const cases: [Filter, unknown, unknown][] = [
  ['formatMoney', 1234.5, '¥1,234.50'],
  ['formatMoney', 0, ''],
  ['formatMoney', null, ''],
  ['price', 9999, 9999],
  ['price', 10_000, '1.0万'],
  ['price', 125_000, '12.5万'],
  ['price', null, null],
  ['view', 10_000, '1.0w'],
  ['phoneHide', 13812345678, '138****5678'],
  ['phoneHide', '+86 13812345678', '+86 138****5678'],
  ['phoneHide', '010-1234', '010-1234'],
  ['phoneHide', null, ''],
  ['formatPhone', '13812345678', '138 1234 5678'],
  ['formatPhone', '13812', '138 12'],
  ['formatCardNo', '6222021234567890', '6222 0212 3456 7890'],
  ['formatCardNo', undefined, ''],
  ['cardNoHide', '6222021234567890', '6222*********7890'],
  ['cardNoHide', '123456789', '1234****6789'],
  ['cardNoHide', '12345678', '12345678'],
  ['nameHide', '', ''],
  ['nameHide', '陈', '*'],
  ['nameHide', '陈明', '*明'],
  ['nameHide', '欧阳𠮷明', '欧**明'],
  ['idcard', '11010519491231002X', '11010519********2X'],
  ['textHide', '123456', '*****'],
  ['textHide', '1', ''],
  ['textHide', null, ''],
  ['number', '零', '0'],
  ['number', '九', '9'],
  ['number', '十', '10'],
  ['number', '十一', 0],
  ['number', '一二', 0],
  ['number', undefined, undefined],
  ['collectAdminName', '欧阳明德', '欧阳明...'],
  ['collectAdminName', '陈明德', '陈明德'],
  ['collectAdminName', undefined, undefined],
]

test.each(cases)('%s of %j', (name, value, shown) => {
  expect((filters[name] as (value: unknown) => unknown)(value)).toBe(shown)
})

test('datestr tells how long ago', () => {
  vi.useFakeTimers({ now: new Date(2024, 5, 1, 12) })
  const ago = (seconds: number) => filters.datestr(Date.now() - seconds * 1000)
  const day = 86_400
  expect([59.9, 60, 3600, day, 8 * day, 30 * day, 400 * day, -5].map(ago)).toEqual([
    '59秒前',
    '1分钟前',
    '1小时前',
    '1天前',
    '1周前',
    '1月前',
    '1年前',
    '-5秒前',
  ])
  expect(filters.datestr('2024-06-01 09:00:00')).toBe('3小时前')
  for (const unchanged of ['2014-05-01 09:00:00', '昨天', null])
    expect(filters.datestr(unchanged)).toBe(unchanged)
})
