import date from '@/api/date'
import type { ApiReply, Id } from '@/types/common'
import type { DateConversion, DateDay, DateMonth, DateYear, Dynasty, YearEra } from '@/types/date'
import { $prompt } from '@/utils/prompt'
import { today } from '@/utils/today'
import { twoHourPeriods, type TwoHourPeriod } from '@/utils/twoHourPeriods'

/** Half a century, by its first and last year. */
export interface HalfCentury {
  name: string
  start: number
  end: number
}

/** The list of a reply; a refusal is told to the user and gives none. */
function toldList<T>(reply: ApiReply<T[]>) {
  if (reply.msg === 1) return reply.data ?? []
  $prompt.toast(reply.msbox)
}

const numerals = [...'〇一二三四五六七八九']

/** The lists in the date picker's columns and selectors. */
export const dateLists = {
  /** Lists begin with "-", which stands for none. */
  isShowDefalut: true,

  timeList(): TwoHourPeriod[] {
    if (dateLists.isShowDefalut && !twoHourPeriods.some(period => !period.value))
      twoHourPeriods.unshift({ name: '-', value: '' })
    return twoHourPeriods
  },

  /** The newest half-century first; it ends this year. */
  centuryList(): HalfCentury[] {
    const thisYear = today.value.getFullYear()
    const newest = Math.floor(thisYear / 50)
    return Array.from({ length: newest + 1 }, (_, i) => {
      const half = newest - i
      const start = half * 50 || 1
      const end = i ? half * 50 + 49 : thisYear
      return {
        name: `${Math.floor(half / 2) + 1}世纪${half % 2 ? '下' : '上'}叶 ${start}-${end}`,
        start,
        end,
      }
    })
  },

  dynastyList: async (): Promise<Dynasty[] | undefined> => toldList(await date.dynasty()),

  async yearList(
    start: number,
    end: number,
    dynasty: string | null = null,
    monarch: string | null = null,
  ): Promise<DateYear[] | undefined> {
    const years = toldList(await date.year({ start, end, dynasty, monarch }))
    if (!years || !dateLists.isShowDefalut) return years
    return [{ year: 0, name: '-', cycleName: '', monarch: '', dynasty: '' }, ...years]
  },

  /** The dynasty and reign of a year. */
  async yearInfo(year: number): Promise<YearEra | null> {
    const reply = await date.yearInfo(year)
    return (reply.msg === 1 && reply.data) || null
  },

  async monthList(type: number, year: number, clanId: Id): Promise<DateMonth[] | undefined> {
    const months = toldList(await date.month({ type, year, clanId }))
    if (!months || !dateLists.isShowDefalut) return months
    const none: DateDay = { value: 0, name: '-', type }
    const first = months[0]?.dayList ?? []
    return [
      { ...none, dayList: [{ ...none }, ...first] },
      ...months.map(month => ({ ...month, dayList: [{ ...none }, ...month.dayList] })),
    ]
  },

  /** The date in the other calendars; nothing when the server cannot convert it. */
  async current(type: number, year: number, month: number, day: number): Promise<DateConversion | null> {
    const reply = await date.current({ type, year, month, day })
    return reply.msg === 1 && reply.data && reply.data.cnYear > 0 ? reply.data : null
  },

  /** A year digit by digit: 二〇〇八. One before the common era reads as after "公元": 前二二一. */
  toChinesNum(value: number | string): string {
    const n = parseInt(String(value))
    if (Number.isNaN(n)) return ''
    return (n < 0 ? '前' : '') + [...String(Math.abs(n))].map(digit => numerals[Number(digit)]).join('')
  },
}
