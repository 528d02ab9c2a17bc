import { PAPER, type Drawing } from '../../book/drawing'
import { numeral } from '../../base/numerals'
import { seededRandom } from '../../base/random'
import { oldScript } from '../../family/script'
import { chart, front, scan, view, words, type Content, type Person, type Run } from './leaf'

/** What the pages of one volume tell. */
export interface PrintedVolume {
  id: number
  name: string
  firstName: string
  ancestor: string
  hall: string
  editDate: string
  snIndex: number
}

/** Every generation shares its first sign. */
const generations = [...'文啟世承宗德光顯廷維永昌正大明良紹先敬修']
const given = [...'福祿壽禮義智信仁海岳山林春秋華賢昌澤恩訓業廷泰安康寧和順達通']
const years = ['康熙', '雍正', '乾隆', '嘉慶', '道光', '咸豐', '同治', '光緒']
const stems = [...'甲乙丙丁戊己庚辛壬癸']
const branches = [...'子丑寅卯辰巳午未申酉戌亥']
const wives = [...'林黃鄭吳蔡楊許張李王洪曾']
const deeds = [
  '承父志。墾田築室。耕讀傳家。',
  '性孝友。好施與。鄉人德之。',
  '幼聰穎。補縣學生員。課徒終身。',
  '渡臺灣。居彰化。歲寄銀以修祠。',
  '往南洋營商。歸建書塾於村東。',
  '勤儉持家。手植龍眼百株。',
  '修橋鋪路。族人立石記之。',
]

function family(roll: () => number, first: number) {
  const any = <T>(list: readonly T[]) => list[Math.floor(roll() * list.length)]!
  const name = (level: number) => generations[(first + level) % generations.length]! + any(given)
  const grow = (level: number): Person => ({
    name: name(level),
    sons:
      level < 4 ? Array.from({ length: level < 2 ? 2 : roll() < 0.3 ? 2 : 1 }, () => grow(level + 1)) : [],
  })
  const life = (generation: number): Run[] => {
    const reign = Math.floor(roll() * (years.length - 1))
    const year = (at: number) =>
      `${years[at]}${numeral(2 + Math.floor(roll() * 20))}年${any(stems)}${any(branches)}`
    return [
      { big: `${name(generation)}公` },
      {
        note: `生${year(reign)}卒${year(reign + 1)}壽${numeral(48 + Math.floor(roll() * 36))}配${any(wives)}氏葬${any(['後山', '東坑', '石鼓山', '天寶山', '溪尾'])}坐乾向巽生子${any(['一', '二', '三'])}`,
      },
      { big: any(deeds) },
      { next: true },
    ]
  }
  return { grow, life }
}

const PREFACE =
  '木有本。水有源。人之有祖亦猶是也。吾族自始祖肇基。迄今二百餘年。子孫散處四方。或渡臺灣。或適南洋。不有譜以聯之。則相見如路人矣。爰與諸兄弟採訪編次。釐為數卷。俾後之覽者。知其所自來。'

const traditionalOf = (text: string) => oldScript().text(text)

/** What a page says: a title leaf, a picture, a family's lines, or texts. */
type Page =
  | { kind: 'front' }
  | { kind: 'view' }
  | { kind: 'chart'; root: Person; first: number }
  | { kind: 'words'; runs: Run[]; isPreface?: true }

/** Title, preface and the hall's picture come first, then lives and lines in turn. */
function contentOf({ id, snIndex, name, ancestor }: PrintedVolume, page: number): Page {
  if (page === 1) return { kind: 'front' }
  if (page === 2)
    return {
      kind: 'words',
      runs: [{ drop: 1 }, { big: '重修族譜序' }, { next: true }, { big: PREFACE }],
      isPreface: true,
    }
  if (page === 3) return { kind: 'view' }
  const first = (snIndex - 1) * 3 + Math.floor(page / 40)
  const { grow, life } = family(seededRandom(id * 1000 + page), first)
  if (page % 4 === 0) return { kind: 'chart', root: grow(0), first: (first % 6) + 1 }
  const opening: Run[] = [
    { big: `${traditionalOf(name)}卷之${numeral(snIndex)}` },
    { next: true },
    { big: `始祖${oldScript().fullName(ancestor)}公` },
    { next: true },
  ]
  const runs = [
    ...(page === 5 ? opening : []),
    { drop: 1 },
    { big: `第${numeral(first + 1)}世` },
    { next: true } as const,
    ...Array.from({ length: 5 }, () => life(first)).flat(),
  ]
  return { kind: 'words', runs }
}

/** One page as a scanner sees it. */
export function drawPage(volume: PrintedVolume, page: number) {
  const hall = traditionalOf(volume.hall)
  const content = contentOf(volume, page)
  const draw = (
    drawn: Content,
    part = `卷之${numeral(volume.snIndex)}`,
    seal?: Parameters<typeof scan>[1]['seal'],
  ) =>
    scan(drawn, {
      title: traditionalOf(volume.name),
      part,
      leaf: part && numeral(Math.ceil(page / 2)),
      seal,
      back: page % 2 === 0,
      seed: (volume.id * 1000 + page) % 9973,
      age: volume.id,
    })
  if (content.kind === 'front') {
    const title = traditionalOf(`${volume.firstName}氏族谱`)
    const drawn = front(traditionalOf(volume.editDate), title, `${hall}藏板`)
    return draw(drawn, '', [84, 980, 84, `${hall.slice(0, 2)}藏書`])
  }
  if (content.kind === 'view') return draw(view(`${hall}圖`), '圖')
  if (content.kind === 'chart') return draw(chart(content.root, content.first))
  if (content.isPreface) return draw(words(content.runs, { columns: 7, size: 62 }), '序')
  return draw(
    words(content.runs),
    undefined,
    page === 5 ? [596, 20, 64, `${hall.slice(0, 2)}藏書`] : undefined,
  )
}

/** The same page set anew, for the volume's file. */
export function printPage(volume: PrintedVolume, page: number): Drawing {
  const content = contentOf(volume, page)
  const width = 600
  const height = 860
  const size = 26
  const names = (people: Person[]): string[] =>
    people.length
      ? [people.map(({ name }) => name).join('　'), ...names(people.flatMap(({ sons }) => sons ?? []))]
      : []
  const text = {
    front: () => [
      ...[volume.editDate, volume.name, `第${numeral(volume.snIndex)}册`].map(traditionalOf),
      `${traditionalOf(volume.hall)}藏板`,
    ],
    view: () => [traditionalOf(`${volume.hall}图`)],
    chart: () => (content.kind === 'chart' ? names([content.root]) : []),
    words: () =>
      content.kind === 'words'
        ? content.runs
            .map(({ big = '', note = '', next }) => (next ? '\n' : big + note))
            .join('')
            .split('\n')
        : [],
  }[content.kind]()
  const columns = text.flatMap(line => line.match(/.{1,26}/gu) ?? [])
  return {
    width,
    height,
    ground: PAPER,
    marks: columns.slice(0, 13).map((line, i) => ({
      text: line,
      x: width - 60 - i * 40,
      y: 70,
      size,
      colour: '#2a211b',
      step: size * 1.08,
    })),
  }
}
