import { areaList } from '@vant/area-data'
import type { Region } from '@/types/area'
import type { Choice } from '@/types/common'
import { wholeRegion } from '@/utils/region'

/**
 * The regions of China. The first three levels are complete and bear their official codes. Towns and villages are samples:
 * every district has the same towns, every town the same villages.
 */

/** 东莞, 中山 and 儋州 have no districts; the list names their towns instead. */
const undivided = ['4419', '4420', '4604']
const isUndivided = (code: number) => undivided.includes(String(code).slice(0, 4))

const towns = '城关镇 城东街道 城西街道 东溪镇 石桥镇 河口镇 龙山镇 新圩镇 南湖乡 白云乡'.split(' ')
const villages = '上林村 下林村 前洋村 后厝村 溪头村 石门村 桥东村 桥西村 大井村 古塘村 新村'.split(' ')

const samples = (names: string[], parent: number): Choice[] =>
  parent ? names.map((label, i) => ({ value: parent * 1000 + i + 1, label })) : []

const below = (list: Record<string, string>, parent: number, digits: number): Choice[] => {
  const start = String(parent).slice(0, digits)
  return Object.entries(list)
    .filter(([code]) => code.startsWith(start))
    .map(([code, label]) => ({ value: Number(code), label }))
}

/** The regions of a level below a parent: 0 provinces, 1 cities, 2 districts, 3 towns, 4 villages. */
export function regionsBelow(level: number, parent: number): Choice[] {
  const { province_list, city_list, county_list } = areaList
  if (level === 0) return below(province_list, 0, 0)
  if (level === 1) return below(city_list, parent, 2)
  if (level === 2) return isUndivided(parent) ? [] : below(county_list, parent, 4)
  return samples(level === 3 ? towns : villages, parent)
}

/** The names of a district and of what it lies in. */
export function regionOf(district: number): Region {
  const code = String(district)
  return {
    province: areaList.province_list[`${code.slice(0, 2)}0000`] ?? '',
    city: areaList.city_list[`${code.slice(0, 4)}00`] ?? '',
    district: areaList.county_list[code] ?? '',
  }
}

/** Where a district lies, as people write it. */
export const placeName = (code: number) => wholeRegion(regionOf(code))

/** A region as people call it: 漳州, 内蒙古. Those whose kind belongs to the name stay whole: 浦东新区, 龙胜各族自治县. */
export const shortRegion = (region?: string | null) =>
  (region ?? '')
    .replace(/^(内蒙古|广西|西藏|宁夏|新疆|香港|澳门).*(自治区|特别行政区)$/, '$1')
    .replace(/(?<=..)(地区|省|市|(?<!自治)县|(?<![新矿林特发范理园验胜族]|[市城]中|市辖)区)$/, '')

/** Where a village lies, and its name; nothing when there is no such village. */
export function villageAt(id: number): (Region & { town: string; name: string }) | undefined {
  const town = Math.floor(id / 1000)
  const district = Math.floor(town / 1000)
  const region = regionOf(district)
  const nameOf = (level: 3 | 4, parent: number, code: number) =>
    regionsBelow(level, parent).find(({ value }) => value === code)?.label
  const townName = nameOf(3, district, town)
  const name = nameOf(4, town, id)
  // Towns of a city without districts lie in the city itself.
  const isPlace = region.district || (isUndivided(district) && district % 100 === 0)
  return isPlace && townName && name ? { ...region, town: townName, name } : undefined
}
