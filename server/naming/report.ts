import type { NameTestResult, PartScores } from '@/types/named'
import type { Destiny } from './birth'
import {
  elementOf,
  givenNameOf,
  hasRadical,
  relation,
  surnameOf,
  type Character,
  type Element,
} from './characters'

/** A name by the old rules: its five grids, its hexagram, its sound. The same name gets the same report. */

const GREAT = '大吉'
const GOOD = '吉'
export const BAD = '凶'
const AWFUL = '大凶'
const great = new Set([
  1, 3, 5, 6, 11, 13, 15, 16, 21, 23, 24, 31, 32, 33, 35, 37, 41, 45, 47, 48, 52, 63, 65, 67, 81,
])
const good = new Set([7, 8, 17, 18, 25, 29, 38, 39, 49, 51, 55, 57, 58, 61, 68, 71, 73, 75, 77, 78])
const awful = new Set([4, 9, 10, 19, 20, 28, 34, 44, 46, 54, 56, 60, 64, 70])

const luckOf = (n: number) => (great.has(n) ? GREAT! : good.has(n) ? GOOD! : awful.has(n) ? AWFUL! : BAD!)
const points: Record<string, number> = { 大吉: 98, 吉: 88, 凶: 68, 大凶: 55 }
const meanings: Record<string, string> = {
  大吉: '根基稳固，多得长辈和朋友相助，做事有始有终。',
  吉: '性情平和，勤勉踏实，虽有小波折，终能如愿。',
  凶: '起伏较多，遇事宜多商量，不急于求成。',
  大凶: '辛劳较多，宜守成，多与人为善，以后天的努力弥补。',
}
const tempers: Record<Element, string> = {
  木: '仁厚，有向上之心',
  火: '热情，行事明快',
  土: '稳重，言而有信',
  金: '果断，重情重义',
  水: '聪慧，善于变通',
}

const trigrams: [name: string, element: Element, lines: string][] = [
  ['乾', '金', '111'],
  ['兑', '金', '011'],
  ['离', '火', '101'],
  ['震', '木', '001'],
  ['巽', '木', '110'],
  ['坎', '水', '010'],
  ['艮', '土', '100'],
  ['坤', '土', '000'],
]
/** By the upper and then by the lower trigram. */
const hexagrams = `乾为天 天泽履 天火同人 天雷无妄 天风姤 天水讼 天山遁 天地否
泽天夬 兑为泽 泽火革 泽雷随 泽风大过 泽水困 泽山咸 泽地萃
火天大有 火泽睽 离为火 火雷噬嗑 火风鼎 火水未济 火山旅 火地晋
雷天大壮 雷泽归妹 雷火丰 震为雷 雷风恒 雷水解 雷山小过 雷地豫
风天小畜 风泽中孚 风火家人 风雷益 巽为风 风水涣 风山渐 风地观
水天需 水泽节 水火既济 水雷屯 水风井 坎为水 水山蹇 水地比
山天大畜 山泽损 山火贲 山雷颐 山风蛊 山水蒙 艮为山 山地剥
地天泰 地泽临 地火明夷 地雷复 地风升 地水师 地山谦 坤为地`
  .split('\n')
  .map(line => line.split(' '))

const sum = (characters: Character[]) => characters.reduce((total, { strokes }) => total + strokes, 0)
const average = (values: number[]) => Math.round(values.reduce((a, b) => a + b, 0) / values.length)

function gridsOf(family: Character[], given: Character[]) {
  const tiange = sum(family) + (family.length === 1 ? 1 : 0)
  const renge = family.at(-1)!.strokes + given[0]!.strokes
  const dige = sum(given) + (given.length === 1 ? 1 : 0)
  const zongge = sum(family) + sum(given)
  const waige = Math.max(tiange + dige - renge, 2)
  return { tiange, renge, dige, waige, zongge }
}

function wuge(grids: ReturnType<typeof gridsOf>): NameTestResult['details']['wuge'] {
  const entries = Object.entries(grids).flatMap(([name, number]) => {
    const luck = luckOf(((number - 1) % 80) + 1)
    return [
      [name, number],
      [`${name}Jixiong`, luck],
      [`${name}Significance`, `${elementOf(number)}数，${tempers[elementOf(number)]}。${meanings[luck]}`],
    ]
  })
  return Object.fromEntries(entries)
}

function threeTalents({ tiange, renge, dige }: ReturnType<typeof gridsOf>) {
  const [heaven, man, earth] = [tiange, renge, dige].map(elementOf) as [Element, Element, Element]
  const clashes = [relation(heaven, man), relation(man, earth)].filter(one => /克|制/.test(one)).length
  const jixiong = [GREAT, GOOD, BAD][clashes]!
  return {
    tiangeWuxing: heaven,
    rengeWuxing: man,
    digeWuxing: earth,
    jixiong,
    tezheng: `${tempers[man]}。`,
    yunhanXinxi: meanings[jixiong]!,
  }
}

function hexagram(family: Character[], given: Character[]) {
  const [upper, lower] = [sum(family), sum(given)].map(strokes => (strokes + 7) % 8) as [number, number]
  const body = trigrams[upper]!
  const use = trigrams[lower]!
  const anotherName = hexagrams[upper]![lower]!
  return {
    shanggua: { name: body[0], wuxing: body[1] },
    xiagua: { name: use[0], wuxing: use[1] },
    gua: {
      name: anotherName[1] === '为' ? anotherName[0]! : anotherName.slice(2),
      anotherName,
      code: body[2] + use[2],
    },
    guaShengke: relation(body[1], use[1]),
  }
}

function sound(characters: Character[]) {
  const tone = characters.map(character => character.tone)
  const kinds = new Set(tone).size
  const level = kinds === tone.length ? '优' : kinds > 1 ? '中' : '差'
  return { tone, level } as const
}

/** The report on a name for somebody who was born so, and how much of it speaks against the name. */
export function reportOf(familyName: string, name: string, { lacks, shengxiao }: Destiny) {
  const family = surnameOf(familyName)
  const given = givenNameOf(name)
  const all = [...family, ...given]
  const grids = gridsOf(family, given)
  const details = {
    gua: hexagram(family, given),
    tone: sound(all),
    wuge: wuge(grids),
    sancai: threeTalents(grids),
  }
  const { wuge: fiveGrids, sancai, gua, tone } = details
  const filled = given.filter(({ element }) => lacks.includes(element)).length
  const disliked = given.filter(({ text }) => hasRadical(text, shengxiao.radicalJi)).length
  const parts = {
    wuxing: lacks.length ? 74 + Math.round((24 * filled) / Math.min(given.length, lacks.length)) : 92,
    zhouyi: { 同于: 92, 受生于: 96, 克: 86, 生: 80, 受制于: 70 }[gua.guaShengke],
    yinlv: { 优: 98, 中: 86, 差: 70 }[tone.level],
    sancai: average(
      [fiveGrids.rengeJixiong, fiveGrids.digeJixiong, fiveGrids.zonggeJixiong, sancai.jixiong].map(
        luck => points[luck]!,
      ),
    ),
    // Characters that the year's animal does not dislike suit it the better the plainer they are.
    radical: disliked
      ? 70 - disliked * 15
      : Math.max(80, 100 - Math.max(0, ...given.map(({ strokes }) => strokes - 8)) * 2),
  }
  parts.wuxing = Math.min(parts.wuxing, 98)
  const score: PartScores = { ...parts, score: average(Object.values(parts)) }
  const { rengeJixiong, digeJixiong, zonggeJixiong } = fiveGrids
  const badGrids = [rengeJixiong, digeJixiong, zonggeJixiong].filter(luck => points[luck]! < points[GOOD]!)
  const doubts = badGrids.length + (tone.level === '差' ? 1 : 0)
  return { characters: all, details: { ...details, score }, disliked, doubts }
}
