import { expect, test } from 'vitest'
import { initialSettings } from '@/family/lineage-settings'
import type { ClanSettings } from '@/types/clan'
import type { DatePickerValue } from '@/types/date'
import { writtenDate } from './dates'

const date = (
  type: number,
  value: string,
  year = 0,
  month = 0,
  day = 0,
  more: Partial<DatePickerValue> = {},
) => ({ type, value, year, month, day, time: '', dynasty: '', monarch: '', ...more }) as DatePickerValue
const guangxu = date(3, '光绪二十四年正月初七', 1898, 1, 7, { dynasty: '清', monarch: '光绪' })
const winter = date(2, '一九〇八年十一月廿一子时', 1908, 11, 21, { time: '子时' })
const today = date(1, '1990年5月12日', 1990, 5, 12)

test.each<[DatePickerValue, Partial<ClanSettings>, string]>([
  [guangxu, {}, '光绪二十四年正月初七'],
  [guangxu, { showChineseJanuary: false }, '光绪二十四年一月初七'],
  [winter, {}, '一九〇八年冬月廿一子时'],
  [winter, { showChineseNovember: false, showChineseTwenty: false }, '一九〇八年十一月二十一子时'],
  [guangxu, { dateFormat: '{公历年}{公历月}{公历日}' }, '一八九八年一月二十八日'],
  [guangxu, { dateFormat: '{公历年}{农历月}{农历日}' }, '一八九八年正月初七'],
  [guangxu, { dateFormat: '{帝王号+年号}{农历月}{农历日}' }, '光绪二十四年正月初七'],
  [guangxu, { dateFormat: '{帝王号}{花甲}年{农历月}{农历日}' }, '光绪戊戌年正月初七'],
  [guangxu, { dateFormat: '{朝}{帝王号+年号2}{花甲}{农历月}{农历日2}' }, '清光绪二十四年戊戌正月初七'],
  [guangxu, { dateFormat: '{帝王号}{花甲}({数字年})年{农历月}{农历日}' }, '光绪戊戌(1898)年正月初七'],
  [guangxu, { dateFormat: '{数字年}年{数字月}{数字日}' }, '1898年01月28日'],
  [winter, { dateFormat: '{数字年}年{数字月}{数字日}' }, '1908年12月14日子时'],
  [today, { dateFormat: '公元{公历年}{农历月}{农历日}{谁}' }, '公元一九九〇年四月十八{谁}'],
  // No emperor ruled then, and of a month alone nobody knows the lunar one.
  [today, { dateFormat: '{帝王号+年号}{农历月}{农历日}' }, '1990年5月12日'],
  [date(1, '1990年5月', 1990, 5), { dateFormat: '{公历年}{农历月}{农历日}' }, '1990年5月'],
  [date(1, '1898年', 1898), { dateFormat: '{帝王号+年号}{农历月}{农历日}' }, '光绪二十四年'],
  [date(0, '清初'), { dateFormat: '{公历年}' }, '清初'],
  // Stored before such days were refused.
  [date(2, '1994年九月', 1994, 99, 40), {}, '1994年九月'],
])('%o with %o', (entered, settings, written) => {
  expect(writtenDate(entered, { ...initialSettings(), ...settings })).toBe(written)
})
