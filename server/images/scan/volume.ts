import type { Drawing } from '../../book/drawing'
import { cycleName } from '../../base/calendar'
import { dynasties, eraOf, eraYearName } from '../../base/eras'
import { digitByDigit, numeral } from '../../base/numerals'
import { seededRandom } from '../../base/random'
import { oldScript } from '../../family/script'
import {
  chart,
  front,
  reprint,
  scan,
  view,
  words,
  type Content,
  type Leaf,
  type Person,
  type Run,
} from './leaf'

/** The facts that the pages of one volume tell. */
export interface PrintedVolume {
  id: number
  name: string
  firstName: string
  ancestor: string
  hall: string
  province: string
  editDate: string
  snIndex: number
  volumeNum: number
}

/** Every generation shares its first sign. */
const generations = [...'文啟世承宗德光顯廷維永昌正大明良紹先敬修']
const given = [...'福祿壽禮義智信仁海岳山林春秋華賢昌澤恩訓業廷泰安康寧和順達通']
const wives = [...'林黃鄭吳蔡楊許張李王洪曾']

/** Deeds of people who were born in these years. Some could only be done from the coast. */
const deeds: { text: string; born?: [first: number, last: number]; coastal?: true }[] = [
  { text: '承父志。墾田築室。耕讀傳家。' },
  { text: '性孝友。好施與。鄉人德之。' },
  { text: '勤儉持家。手植松柏百株。' },
  { text: '修橋鋪路。族人立石記之。' },
  { text: '幼聰穎。補縣學生員。課徒終身。', born: [1370, 1880] },
  { text: '渡臺灣。居彰化。歲寄銀以修祠。', born: [1705, 1870], coastal: true },
  { text: '往南洋營商。歸建書塾於村東。', born: [1690, 1900], coastal: true },
]
const isCoastal = ({ province }: PrintedVolume) => ['福建省', '广东省'].includes(province)

const traditionalOf = (text: string) => oldScript().text(text)

/** The year in which a book was made, from words such as 光绪癸巳重修. Those that name no era are of our time. */
export function yearOf({ editDate }: Pick<PrintedVolume, 'editDate'>): number {
  const eras = dynasties.flatMap(dynasty => dynasty.eras)
  const { start, end } = eras.find(({ name }) => editDate.startsWith(name)) ?? { start: 1950, end: 2009 }
  let year = start
  while (year < end && !editDate.includes(cycleName(year))) year++
  return year
}

function yearName(year: number) {
  const era = eraOf(year)
  return traditionalOf(era ? eraYearName(era, year) : `公元${digitByDigit(year)}年`) + cycleName(year)
}

/** No person in the samples lived longer. */
const LONGEST = 84
const GENERATION = 25

/** The people of a page whose first generation is this one, from 0. All of them died before the book was made. */
function family(volume: PrintedVolume, roll: () => number, first: number) {
  const any = <T>(list: readonly T[]) => list[Math.floor(roll() * list.length)]!
  // Nobody married into a family of the same surname.
  const others = wives.filter(surname => surname !== traditionalOf(volume.firstName))
  const name = (level: number) => generations[(first + level) % generations.length]! + any(given)
  const grow = (level: number): Person => ({
    name: name(level),
    sons:
      level < 4 ? Array.from({ length: level < 2 ? 2 : roll() < 0.3 ? 2 : 1 }, () => grow(level + 1)) : [],
  })
  const later = Math.max(3 * (volume.volumeNum + 1) - first, 0)
  const latest = yearOf(volume) - LONGEST - later * GENERATION
  const life = (): Run[] => {
    const born = latest - Math.floor(roll() * GENERATION)
    const age = LONGEST - Math.floor(roll() * 36)
    const possible = deeds.filter(
      ({ born: [from, to] = [-Infinity, Infinity], coastal }) =>
        from <= born && born <= to && (!coastal || isCoastal(volume)),
    )
    return [
      { big: `${name(0)}公` },
      {
        note: `生${yearName(born)}卒${yearName(born + age - 1)}壽${numeral(age)}配${any(others)}氏葬${any(['後山', '東坑', '石鼓山', '天寶山', '溪尾'])}坐乾向巽生子${any(['一', '二', '三'])}`,
      },
      { big: any(possible).text },
      { next: true },
    ]
  }
  return { grow, life }
}

function preface(volume: PrintedVolume): Run[] {
  const moved = isCoastal(volume) && yearOf(volume) > 1740 ? '或渡臺灣。或適南洋。' : '或徙鄰邑。或客他鄉。'
  return [
    { drop: 1 },
    { big: `${traditionalOf(volume.editDate.slice(-2))}族譜序` },
    { next: true },
    {
      big: `木有本。水有源。人之有祖亦猶是也。吾族自始祖肇基。歷世既遠。子孫散處四方。${moved}不有譜以聯之。則相見如路人矣。爰與諸兄弟採訪編次。釐為數卷。俾後之覽者。知其所自來。`,
    },
  ]
}

/** The contents of a page. Title, preface and the hall's picture come first, then lives and lines in turn. */
function contentOf(volume: PrintedVolume, page: number): { content: Content } & Pick<Leaf, 'part' | 'seal'> {
  const { id, snIndex, name, firstName, ancestor } = volume
  const hall = traditionalOf(volume.hall)
  const owner = `${hall.slice(0, 2)}藏書`
  const part = `卷之${numeral(snIndex)}`
  if (page === 1) {
    const title = traditionalOf(`${firstName}氏族谱`)
    const content = front(traditionalOf(volume.editDate), title, `${hall}藏板`)
    return { content, part: '', seal: [84, 980, 84, owner] }
  }
  if (page === 2) return { content: words(preface(volume), { columns: 7, size: 62 }), part: '序' }
  if (page === 3) return { content: view(`${hall}圖`), part: '圖' }

  const first = (snIndex - 1) * 3 + Math.floor(page / 40)
  const { grow, life } = family(volume, seededRandom(id * 1000 + page), first)
  if (page % 4 === 0) return { content: chart(grow(0), first + 1), part }
  const opening: Run[] = [
    { big: `${traditionalOf(name)}${part}` },
    { next: true },
    { big: `始祖${oldScript().fullName(ancestor)}公` },
    { next: true },
  ]
  const content = words([
    ...(page === 5 ? opening : []),
    { drop: 1 },
    { big: `第${numeral(first + 1)}世` },
    { next: true },
    ...Array.from({ length: 5 }, life).flat(),
  ])
  return { content, part, seal: page === 5 ? [596, 20, 64, owner] : undefined }
}

function leafOf(volume: PrintedVolume, page: number): [Content, Leaf] {
  const { content, part, seal } = contentOf(volume, page)
  const leaf = {
    title: traditionalOf(volume.name),
    part,
    leaf: part && numeral(Math.ceil(page / 2)),
    seal,
    back: page % 2 === 0,
    seed: (volume.id * 1000 + page) % 9973,
    age: volume.id,
  }
  return [content, leaf]
}

/** One page as a scanner sees it. */
export const drawPage = (volume: PrintedVolume, page: number) => scan(...leafOf(volume, page))

/** The same page for the volume's file. */
export const printPage = (volume: PrintedVolume, page: number): Drawing => reprint(...leafOf(volume, page))
