import { I18n, Solar } from 'lunar-typescript'
import { DAY, twoDigits } from '@/utils/time'

/** Days and hours in the words of the old calendar. */

// The library would print the keys of these words.
I18n.setMessages('chs', { 'sn.sanSang': '三丧', 'sn.guiKu': '鬼哭', 'sn.daTui': '大退', 'sn.siLi': '四离' })

/** The year, the month and the day by their stems and branches, as in "丙午马年 庚子月 庚午日". */
const ganDate = (lunar: ReturnType<Solar['getLunar']>) =>
  `${lunar.getYearInGanZhi()}${lunar.getYearShengXiao()}年 ${lunar.getMonthInGanZhi()}月 ${lunar.getDayInGanZhi()}日`

/** The middle of a day, whose late evening already belongs to the next one by some rules. */
const noonOf = (date: Date) =>
  Solar.fromYmdHms(date.getFullYear(), date.getMonth() + 1, date.getDate(), 12, 0, 0)

export function todayOf(date: Date) {
  const solar = noonOf(date)
  const lunar = solar.getLunar()
  return {
    solarDate: `${solar.getYear()}年${solar.getMonth()}月${solar.getDay()}日`,
    week: solar.getWeekInChinese(),
    lunarDate: lunar.toString(),
    ganDate: ganDate(lunar),
    theDay: solar.getDay(),
    theMonth: solar.getMonth(),
  }
}

/** A birth in words: the day by both calendars, and the two-hour period. An hour of 0 says that none was picked. */
export function birthOf([year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0]: number[]) {
  const solar = Solar.fromYmdHms(year, month, day, hour, minute, second)
  const lunar = solar.getLunar()
  return {
    solar: `${year}年${month}月${day}日`,
    lunar: lunar.toString(),
    time: hour ? `${lunar.getTimeZhi()}时` : '',
  }
}

/** How many days lie between two moments by the calendar. */
export const daysBetween = (one: Date, other: Date) =>
  Math.round((new Date(other).setHours(12, 0, 0, 0) - new Date(one).setHours(12, 0, 0, 0)) / DAY)

export type Cell = [label: string, value: string]

/** The day that lies so many days from today, with all that the almanac says of it. */
export function almanacOf(numDay: number, today = new Date()) {
  const date = new Date(today.getFullYear(), today.getMonth(), today.getDate() + numDay)
  const solar = noonOf(date)
  const lunar = solar.getLunar()
  const term = lunar.getCurrentJieQi()
  const moment = term?.getSolar()
  const star = lunar.getDayNineStar()
  const monthPosition = lunar.getMonthPositionTai()
  const list = (words: string[]) => words.join(' ')
  const table: Cell[][] = [
    [
      ['月名', lunar.getSeason()],
      ['月相', lunar.getYueXiang()],
    ],
    [['彭祖百忌', `${lunar.getPengZuGan()} ${lunar.getPengZuZhi()}`]],
    [
      ['吉神宜趋', list(lunar.getDayJiShen())],
      ['凶煞宜忌', list(lunar.getDayXiongSha())],
    ],
    [
      ['相冲', `${lunar.getDayShengXiao()}日 冲${lunar.getDayChongDesc()}`],
      ['岁煞', lunar.getDaySha()],
    ],
    [
      [
        '星宿',
        `${lunar.getGong()}方${lunar.getXiu()}${lunar.getZheng()}${lunar.getAnimal()} (${lunar.getXiuLuck()})`,
      ],
    ],
    [['星宿歌诀', lunar.getXiuSong()]],
    [
      [
        '贵神方位',
        `阳贵神：${lunar.getDayPositionYangGuiDesc()} \n 阴贵神：${lunar.getDayPositionYinGuiDesc()}`,
      ],
      ['喜神方位', lunar.getDayPositionXiDesc()],
    ],
    [
      ['财神方位', lunar.getDayPositionCaiDesc()],
      ['福神方位', lunar.getDayPositionFuDesc()],
    ],
    [
      ['今日胎神', lunar.getDayPositionTai()],
      // Leap months have none.
      ...(monthPosition ? [['本月胎神', monthPosition] satisfies Cell] : []),
    ],
    [
      ['值星', lunar.getZhiXing()],
      ['十二天神', `${lunar.getDayTianShen()}(${lunar.getDayTianShenType()}) ${lunar.getDayTianShenLuck()}`],
    ],
    [
      [
        '九星',
        `${star.getNumber()}${star.getColor()} - ${star.getNameInTaiYi()}星(${star.getWuXing()}) - ${star.getTypeInTaiYi()}`,
      ],
    ],
    [['九星歌诀', star.getSongInTaiYi()]],
  ]
  return {
    solarDate: `${solar.getYear()}年${twoDigits(solar.getMonth())}月${twoDigits(solar.getDay())}日`,
    theDay: solar.getDay(),
    lunarDate: `${lunar.getYearInChinese()}年 ${lunar.getMonthInChinese()}月 ${lunar.getDayInChinese()}`,
    ganDate: ganDate(lunar),
    week: solar.getWeekInChinese(),
    xingzuo: solar.getXingZuo(),
    dayYi: lunar.getDayYi(),
    dayJi: lunar.getDayJi(),
    dayJie: moment
      ? `${term!.getName()} ${moment.getHour()}:${twoDigits(moment.getMinute())}:${twoDigits(moment.getSecond())}`
      : '',
    /** Printed in red, as are Sundays and the days of the solar terms. */
    isRed:
      solar.getWeek() === 0 || !!term || lunar.getFestivals().length > 0 || solar.getFestivals().length > 0,
    table,
  }
}
