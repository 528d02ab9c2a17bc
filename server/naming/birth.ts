import { Lunar, Solar } from 'lunar-typescript'
import type { BirthMoment, NameTestResult } from '@/types/named'
import { MINUTE } from '@/utils/time'
import { refuse } from '../base/operations'
import { elements, type Element } from './characters'
import { longitudeOf } from './longitudes'

const NOON = 12
const UNKNOWN = '未知'

/** Signs that the year's animal likes and dislikes to see in a name. */
const animals: Record<string, [good: string, bad: string]> = {
  鼠: ['宀 米 艹 口', '火 日 马 羊'],
  牛: ['艹 宀 车 氵', '心 马 羊 日'],
  虎: ['山 木 王 衣', '日 口 门 辶'],
  兔: ['艹 月 口 禾', '日 鸟 龙 金'],
  龙: ['氵 日 月 王', '犭 土 田 虫'],
  蛇: ['口 宀 木 田', '亻 艹 日 山'],
  马: ['艹 禾 木 纟', '氵 田 车 心'],
  羊: ['艹 米 木 口', '心 犭 车 氵'],
  猴: ['木 口 宀 王', '火 金 禾 田'],
  鸡: ['米 禾 山 宀', '犭 月 心 刀'],
  狗: ['宀 亻 马 衣', '米 鸡 龙 土'],
  猪: ['米 豆 宀 金', '刀 纟 礻 蛇'],
}

/** The moment of birth by the solar calendar, whichever it was given in. */
export function solarOf({ calendarType, year, month, day, hour, minute, second }: BirthMoment): Solar {
  try {
    if (calendarType) return Lunar.fromYmdHms(year, month, day, hour, minute, second).getSolar()
    const solar = Solar.fromYmdHms(year, month, day, hour, minute, second)
    // The library takes a 30th of February for a day in March.
    if (solar.getLunar().getSolar().toYmd() === solar.toYmd()) return solar
  } catch {
    // A lunar month may lack its 30th day.
  }
  return refuse('出生日期不存在')
}

const DAY = 24 * 60
/** The degree by which all of China sets its clocks. */
const MERIDIAN = 120

/**
 * A birth by the sun of its place, which passes a degree in four minutes. The forms tell a two-hour period by the hour at
 * which it begins, so its middle counts; that of 子时 stays on the day that was picked.
 */
function trueSolarTime(birth: Solar, district: number): Solar {
  const middle = Math.ceil(birth.getHour() / 2) * 120
  const minutes = Math.min(middle + ((longitudeOf(district) ?? MERIDIAN) - MERIDIAN) * 4, DAY - 1)
  const midnight = Date.UTC(birth.getYear(), birth.getMonth() - 1, birth.getDay())
  const time = new Date(midnight + minutes * MINUTE)
  return Solar.fromYmdHms(
    time.getUTCFullYear(),
    time.getUTCMonth() + 1,
    time.getUTCDate(),
    time.getUTCHours(),
    time.getUTCMinutes(),
    0,
  )
}

/** Somebody's destiny by the moment of birth, and the elements that it is short of. */
export type Destiny = NameTestResult['baziDetails'] & { lacks: Element[] }

/** The eight characters of a birth and what they say. Where no period was picked, and the hour is 0, there are six. */
export function destinyOf(birth: Solar, district: number): Destiny {
  const hasHour = birth.getHour() > 0
  const moment = hasHour
    ? trueSolarTime(birth, district)
    : Solar.fromYmdHms(birth.getYear(), birth.getMonth(), birth.getDay(), NOON, 0, 0)
  const lunar = moment.getLunar()
  const eight = lunar.getEightChar()
  const bazi = [eight.getYear(), eight.getMonth(), eight.getDay()]
  const wuxing = [...eight.getYearWuXing(), ...eight.getMonthWuXing(), ...eight.getDayWuXing()]
  if (hasHour) {
    bazi.push(eight.getTime())
    wuxing.push(...eight.getTimeWuXing())
  }
  const lacks = elements.filter(element => !wuxing.includes(element))
  const most = elements.reduce((a, b) =>
    wuxing.filter(one => one === b).length > wuxing.filter(one => one === a).length ? b : a,
  )
  const animal = lunar.getYearShengXiaoExact()
  const [good = '', bad = ''] = animals[animal] ?? []
  return {
    trueSolarDate: [
      moment.getYear(),
      moment.getMonth(),
      moment.getDay(),
      hasHour ? moment.getHour() : UNKNOWN,
    ],
    trueLunarDate: [
      lunar.getYearInChinese(),
      lunar.getMonthInChinese(),
      lunar.getDayInChinese(),
      hasHour ? lunar.getTimeZhi() : UNKNOWN,
    ],
    bazi,
    wuxing,
    shenduan: `日主为${eight.getDayGan()}，五行${most}最旺，${
      lacks.length
        ? `缺${lacks.join('、')}，起名宜用属${lacks.join('、')}的字来补。`
        : '五行俱全，起名以平和为宜。'
    }`,
    shengxiao: { shengxiao: animal, radicalYi: good.split(' '), radicalJi: bad.split(' ') },
    lacks,
  }
}
