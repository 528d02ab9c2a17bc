import type { Replies } from '@/api/date'
import { Lunar, LunarUtil, LunarYear, Solar, SolarMonth } from 'lunar-typescript'
import type { DateConversion, DateMonth, DateYear, Dynasty } from '@/types/date'
import { dynasties, eraOf, eraYearName } from '../base/eras'
import { ok, type Operations } from '../base/operations'

/**
 * The calendars behind the date picker. Solar dates are Julian until 1582-10-04 and Gregorian from the next day, the 15th.
 * Lunar months are the historical ones from 104 BC on, with two exceptions: under 武则天 (689 to 700) and in 761 and 762 the
 * court numbered them otherwise, while here they keep their usual numbers. A leap month has its month's number, negative.
 */

const SOLAR = 1
const FIRST_LUNAR_YEAR = -104

const GAN = [...'甲乙丙丁戊己庚辛壬癸']
const ZHI = [...'子丑寅卯辰巳午未申酉戌亥']

/** Years as astronomers count them: the one before 1 is 0. */
const counted = (year: number) => (year < 0 ? year + 1 : year)

function cycleName(year: number) {
  const place = (((counted(year) - 4) % 60) + 60) % 60
  return GAN[place % 10]! + ZHI[place % 12]!
}

const MONTHS = ['正月', ...[...'二三四五六七八九十', '十一', '十二'].map(name => `${name}月`)]
const monthName = (month: number) => (month < 0 ? '闰' : '') + MONTHS[Math.abs(month) - 1]

function lunarMonths(year: number): { month: number; days: number }[] {
  if (!year || year < FIRST_LUNAR_YEAR) return MONTHS.map((_, i) => ({ month: i + 1, days: 30 }))
  return LunarYear.fromYear(counted(year))
    .getMonths()
    .filter(month => month.getYear() === counted(year))
    .map(month => ({ month: month.getMonth(), days: month.getDayCount() }))
}

/** Without a year any day is possible, the 29th of February too. */
function monthsOf(type: number, year: number): DateMonth[] {
  if (type === SOLAR)
    return MONTHS.map((_, i) => ({
      value: i + 1,
      name: `${i + 1}月`,
      type,
      dayList: SolarMonth.fromYm(year || 2000, i + 1)
        .getDays()
        .map(day => ({ value: day.getDay(), name: `${day.getDay()}日`, type })),
    }))
  return lunarMonths(year).map(({ month, days }) => ({
    value: month,
    name: monthName(month),
    type,
    dayList: LunarUtil.DAY.slice(1, days + 1).map((name, i) => ({ value: i + 1, name, type })),
  }))
}

function convert(type: number, year: number, month: number, day: number): DateConversion | null {
  const days = year > 0 && monthsOf(type, year).find(({ value }) => value === month)?.dayList
  if (!days || !days.some(({ value }) => value === day)) return null
  const solar = type === SOLAR ? Solar.fromYmd(year, month, day) : Lunar.fromYmd(year, month, day).getSolar()
  const lunar = solar.getLunar()
  return {
    year: solar.getYear(),
    month: solar.getMonth(),
    day: solar.getDay(),
    cnYear: lunar.getYear(),
    cnMonth: lunar.getMonth(),
    cnDay: lunar.getDay(),
  }
}

export default {
  // The newest first: most families look for 清 and 明.
  'GET /date/dynasty': () =>
    ok(dynasties.map(({ name, eras }): Dynasty => ({ name, monarchList: eras })).toReversed()),

  'GET /date/year': call => {
    const start = call.int('start')
    const end = call.int('end')
    const dynasty = call.text('dynasty')
    const monarch = call.text('monarch')
    const years: DateYear[] = []
    for (let year = start; year <= end && years.length < 200; year++) {
      if (!year) continue
      const era = dynasty && monarch ? { dynasty, monarch } : eraOf(year)
      years.push({
        year,
        name: era ? eraYearName(era, year) : `${year}年`,
        cycleName: cycleName(year),
        dynasty: era?.dynasty ?? '',
        monarch: era?.monarch ?? '',
      })
    }
    return ok(years)
  },

  'GET /date/year/:year': call => ok(eraOf(call.int('year'))),

  'GET /date/month': call => ok(monthsOf(call.int('type'), call.int('year'))),

  'GET /date/current': call =>
    ok(convert(call.int('type'), call.int('year'), call.int('month'), call.int('day'))),
} satisfies Operations<Replies>
