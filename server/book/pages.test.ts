import { expect, test } from 'vitest'
import type { BookPlan } from '@/types/book'
import type { EssayChapter, LineageChapter, Person } from './contents'
import { numeral } from '../base/numerals'
import { atOnce } from '../base/turns'
import { lengthOf, toSvg, type Letters } from './drawing'
import { inColumns, MARGIN, RED, WIDTH } from './layout'
import { layOut as laidOut } from './pages'

const layOut = (...book: Parameters<typeof laidOut>) => atOnce(laidOut(...book))

const plan = {
  header: '谱',
  volume: '',
  hall: '',
  config: { format: { formatId: 8, binding: 2, direction: 0, pageSize: 1 } },
  cover: { type: 1, innerType: 1, showCover: 1, showInnerPage: 1 },
} as BookPlan
const essay = (title: string, fields: Partial<EssayChapter> = {}): EssayChapter => ({
  kind: 'essay',
  title,
  text: '字'.repeat(900),
  upright: false,
  ...fields,
})
const person = (name: string, children: Person[] = []): Person => ({
  name,
  sex: '男',
  lifeTime: 0,
  life: ['有传。'],
  children,
})

test('the catalog names the leaves on which chapters begin, as they are numbered there', () => {
  const titles = Array.from({ length: 13 }, (_, i) => `第${i}篇`)
  const book = layOut(
    plan,
    titles.map(title => essay(title)),
    'open',
  )
  const textsOf = (page: number) => book.page(page).marks.flatMap(mark => ('text' in mark ? [mark.text] : []))
  const catalog = [2, 3].flatMap(textsOf)
  expect(book.indexPageCount).toBe(4)
  for (const { title, pageIndex } of book.index!) {
    const leaf = Number(catalog[catalog.indexOf(title) + 1])
    const page = textsOf(book.indexPageCount + pageIndex - 1)
    expect(page).toContain(title)
    expect(page).toContain(numeral(leaf))
  }
})

test('the catalog prints long titles whole, within its frame', () => {
  const titles = ['颍川陈氏'.repeat(15), 'Overseas Chinese in Penang, Malacca and Singapore 源流考', '家训']
  for (const direction of [0, 1] as const) {
    const format = { ...plan.config.format, direction }
    const { page } = layOut(
      { ...plan, config: { format } },
      titles.map(title => essay(title)),
      'open',
    )
    const catalog = page(2).marks.flatMap(mark => ('text' in mark ? [mark] : []))
    const written = catalog.map(({ text }) => text.replace(/\s/g, '')).join('')
    for (const title of titles) expect(written).toContain(title.replace(/\s/g, ''))
    for (const { text, x, size } of catalog.filter(({ step }) => !step))
      expect(x + lengthOf(text, size)).toBeLessThan(WIDTH - MARGIN)
  }
})

test('titles have their numbers in characters where they are read down, and as they were typed across', () => {
  const title = '2026年10月重修谱序'
  for (const upright of [true, false]) {
    const format = { ...plan.config.format, direction: upright ? 1 : 0 } as const
    const { page } = layOut({ ...plan, config: { format } }, [essay(title, { upright })], 'open')
    const written = [2, 3].map(n => page(n).marks.flatMap(mark => ('text' in mark ? [mark.text] : [])))
    const down = '二〇二六年十月重修谱序'
    for (const texts of written) expect(texts).toContain(upright ? down : title)
    // The strip along the fold always goes down.
    expect(written[1]).toContain(down)
  }
})

test('what nobody can see in a text is neither measured nor drawn', () => {
  const told = '始迁祖。\r\n居漳州\u0002。\n\n卒于\u200b台湾。'
  const root = { ...person('文\u0002远'), life: [told] }
  const chapter = { kind: 'lineage', title: '文远\ufeff派下', first: 1, last: 1, root } as const
  const cover = { ...plan.cover, title: '陈氏\u0002族谱', innerTitle: '陈氏\u0002族谱' }
  for (const [direction, text] of [
    [0, '始迁祖。 居漳州。 卒于台湾。'],
    [1, '始迁祖居漳州卒于台湾'],
  ] as const) {
    const format = { ...plan.config.format, direction }
    const { page, pageCount } = layOut({ ...plan, cover, config: { format } }, [chapter], 'all')
    expect(page(3).marks).toContainEqual(expect.objectContaining({ text }))
    for (let n = 0; n < pageCount; n++) expect(toSvg(page(n))).not.toMatch(/[\0-\x1f\u200b\ufeff]/)
  }
})

test.each([
  ['按<漳州府志>(卷三)。', '按〈漳州府志〉（卷三）'],
  ['见《漳州府志》“人物”', '见《漳州府志》人物'],
  ['副主编　陈国权 陈立', '副主编　陈国权　陈立'],
  ['陈立　500元\t陈明  80 元', '陈立　五〇〇元　陈明　八十元'],
  ['陈立，　80 元　等', '陈立八十元　等'],
  ['生于 1998 年 10 月', '生于一九九八年十月'],
  ["与 Mary  O'Brien 居 New York。", "与Mary　O'Brien居New　York"],
  ['身高1.75米，田0.5亩', '身高一点七五米田零点五亩'],
  ['捐银1,200元', '捐银一二〇〇元'],
  ['生于1998.10.5，1949.10迁居', '生于一九九八.十.五一九四九.十迁居'],
  ['卒于农历7.15，夏曆 8.20葬', '卒于农历七.十五夏曆八.二十葬'],
  ['1912-1949，1–3组，T-34', '一九一二—一九四九一—三组T—34'],
  ['邮箱li-88@163.com，A4纸', '邮箱li-88@163.comA4纸'],
  ['70、80后，98级，编号007', '七〇八〇后九八级编号〇〇七'],
  ['电话(02)2345-6789', '电话（〇二）二三四五—六七八九'],
  ['手机+86 13812345678', '手机+八六　一三八一二三四五六七八'],
  ['1.1949年迁居，05年05月修谱', '一.一九四九年迁居〇五年五月修谱'],
  ['David1985年生，98年捐500元', 'David一九八五年生九十八年捐五〇〇元'],
  ['Li1949-2010，Mary18岁，第05世', 'Li一九四九—二〇一〇Mary十八岁第五世'],
  ['1998.09-2005.07任教，8月15后返校', '一九九八.九—二〇〇五.七任教八月十五后返校'],
  ['06级学生，21:05登99级台阶', '〇六级学生二十一:〇五登九十九级台阶'],
  ['陈Wei-Ming', '陈Wei-Ming'],
  ['配 Nguyễn Thị Hương', '配Nguyễn　Thị　Hương'],
  ['又曰：『居有竹』【注】', '又曰居有竹【注】'],
])('columns write "%s" as "%s", lines as it stands', (text, written) => {
  const textOf = (upright: boolean) => {
    const { page } = layOut(plan, [essay('序', { text, upright })], 'open')
    return page(3).marks.flatMap(mark => ('text' in mark ? [mark.text] : []))
  }
  expect(textOf(true)).toContain(written)
  expect(textOf(false)).toContain(text.replace(/\s+/g, ' '))
})

test('a list of many numbers is written at once', () => {
  expect(inColumns('80、'.repeat(100_000))).toHaveLength(300_000)
})

test('what the layout writes by itself has the script of the book, or of the lineage that it tells of', () => {
  const root = { ...person('长根'), house: '长房' }
  const lineage = { kind: 'lineage', title: '长根派下', first: 1, last: 1, root } as const
  const { page } = layOut(
    { ...plan, isTraditional: true },
    [essay('序', { text: '田3.5畝', upright: true }), { ...lineage, isTraditional: false }, lineage],
    'open',
  )
  const writtenOn = (n: number) =>
    page(n)
      .marks.map(mark => ('text' in mark ? mark.text : ''))
      .join()
  expect(writtenOn(3)).toContain('田三點五畝')
  expect(writtenOn(4)).toContain('长根')
  expect(writtenOn(4)).not.toContain('長')
  expect(writtenOn(5)).toContain('長根')
})

test('no essay ends with a page of one or two columns', () => {
  for (let length = 300; length < 1000; length += 10) {
    const { page, pageCount } = layOut(
      plan,
      [essay('序', { text: '字'.repeat(length), upright: true })],
      'open',
    )
    const columns = page(pageCount - 1).marks.filter(mark => 'text' in mark && /^字+$/.test(mark.text))
    expect(columns.length).toBeGreaterThan(2)
  }
})

test('no line or column begins with a sign that closes, and lines part no number, nor columns one of a phone', () => {
  for (const upright of [true, false]) {
    for (let before = 0; before < 40; before++) {
      const text = `${'字'.repeat(before)}（A1949）。”捐1,200元，手机13812345678`
      const { marks } = layOut(plan, [essay('序', { text, upright })], 'open').page(3)
      const texts = marks.flatMap(mark => ('text' in mark ? [mark.text] : []))
      expect(texts.find(one => /^[）。”]/.test(one))).toBeUndefined()
      expect(texts.join('|')).toMatch(upright ? /一三八一二三四五六七八/ : /（A1949）。”.*1,200/)
    }
  }
})

test('no column or line begins with a gap', () => {
  for (const upright of [true, false]) {
    const { marks } = layOut(plan, [essay('序', { text: '陈国权　'.repeat(200), upright })], 'open').page(3)
    const texts = marks.flatMap(mark => ('text' in mark ? [mark.text] : []))
    expect(texts.filter(text => /陈.*\s/.test(text)).length).toBeGreaterThan(5)
    expect(texts.filter(text => /^\s/.test(text))).toEqual([])
  }
})

test('dates that a reader may not see take the same room', () => {
  const date = '乾隆 四十年、“一说”AD 1777 年Mid-Autumn(丁酉)𠮷日，即17770915'
  const life = Array.from({ length: 30 }, () => ['生于', { date, audience: 2 as const }, '。']).flat()
  const root = { ...person('祖'), life }
  for (const direction of [0, 1] as const) {
    const format = { ...plan.config.format, direction }
    const placesFor = (sight: 'all' | 'open') => {
      const chapter = { kind: 'lineage', title: '祖派下', first: 1, last: 1, root } as const
      const { page } = layOut({ ...plan, config: { format } }, [chapter], sight)
      return page(3).marks.map(mark => ('text' in mark ? [mark.x, mark.y, [...mark.text].length] : mark))
    }
    expect(placesFor('open')).toEqual(placesFor('all'))
  }
})

test('long names and late generations stay within their row of a chart', () => {
  const name = '爱新觉罗·努尔哈赤'
  const root = person(name, [person(name, [person(name, [person(name, [person(name)])])])])
  const chapter = { kind: 'lineage', title: '派下', first: 121, last: 125, root } as const
  const { marks } = layOut(plan, [chapter], 'all').page(3)
  const columns = (isIn: (text: string) => boolean) =>
    marks
      .flatMap(mark => ('text' in mark && isIn(mark.text) && mark.step ? [mark] : []))
      .map(({ text, y, step }) => ({ from: y, to: y + [...text].length * step! }))
      .slice(0, 5)
  for (const rows of [columns(text => text === name), columns(text => /^一百二十.世$/.test(text))]) {
    expect(rows).toHaveLength(5)
    // Below the upper edge of the frame, and each below the one before.
    rows.reduce((end, { from, to }) => (expect(from).toBeGreaterThan(end), to), 44)
  }
})

test('editions from before the tree named the heads of branches keep their marks', () => {
  const marksFor = (root: Person) => {
    const chapter = { kind: 'lineage', title: '派下', first: 1, last: 2, root } as const
    const { marks } = layOut(plan, [chapter], 'all').page(3)
    return marks.flatMap(mark => ('text' in mark && mark.text.endsWith('房') ? [mark.text] : []))
  }
  const sons = [person('甲'), person('乙')]
  const named = sons.map(son => ({ ...son, house: '' }))
  expect(marksFor(person('祖', sons))).toEqual(['长房', '二房'])
  expect(marksFor(person('祖', named))).toEqual([])
})

test('a thread joins a father with his children, and leads to nobody else below him', () => {
  const threadsTo = (...children: Person[]) => {
    const chapter = { kind: 'lineage', title: '', first: 1, last: 2, root: person('祖', children) } as const
    const { marks } = layOut(plan, [chapter], 'all').page(3)
    const paths = marks.flatMap(mark => ('path' in mark && mark.stroke === RED ? mark.path : []))
    const ends = [...paths.join('').matchAll(/[ML](\S+) /g)].map(([, x]) => Number(x))
    return children.map(({ name }) => {
      const { x } = marks.find(mark => 'text' in mark && mark.text === name) as Letters
      return ends.some(end => Math.abs(end - x) < 1)
    })
  }
  const stranger = { ...person('乙'), isApart: true }
  expect(threadsTo(person('甲'), stranger)).toEqual([true, false])
  expect(threadsTo(stranger)).toEqual([false])
})

test('in the widest charts nothing touches a name, and generations without anybody have no label', () => {
  const marks: Partial<Person>[] = [
    { house: '长房' },
    { sex: '女', name: '司徒明远' },
    { came: '嗣子' },
    { came: '抚女', sex: '女', name: '晓' },
  ]
  /** Brothers and sisters, each with a line that ends in so many. */
  const children = (count: number, rows: number, last: number, from = 0): Person[] =>
    Array.from({ length: count }, (_, i) => ({
      ...person('文远', rows > 2 ? children(rows > 3 ? 1 : last, rows - 1, last, from + i + 1) : []),
      ...marks[(from + i) % 4],
    }))
  for (const [count, rows, last] of [
    [2, 2, 0],
    [9, 2, 0],
    [14, 2, 0],
    [18, 2, 0],
    [3, 4, 4],
    [9, 5, 1],
  ] as const)
    for (const first of [1, 6, 21])
      for (const formatId of [1, 5, 8]) {
        const format = { ...plan.config.format, formatId }
        const chapter = {
          kind: 'lineage',
          title: '',
          first,
          last: first + rows - 1,
          root: person('祖', children(count, rows, last)),
        }
        const { page } = layOut({ ...plan, config: { format } }, [chapter as LineageChapter], 'all')
        const { marks } = page(3)
        const letters = marks.flatMap(mark =>
          'text' in mark && /^(祖|文远|司徒明远|晓|女|嗣子|抚女|.房|.+世)$/.test(mark.text) && mark.step
            ? [{ ...mark, wide: mark.size, high: ([...mark.text].length - 1) * mark.step + mark.size }]
            : [],
        )
        expect(letters.filter(({ text }) => text.endsWith('世'))).toHaveLength(rows)
        expect(letters.length).toBeGreaterThan(count * 1.5)
        const lines = marks
          .flatMap(mark => ('stroke' in mark && /^#(a63d27|b3a48c)$/.test(mark.stroke!) ? [mark.path] : []))
          .flatMap(path => [...path.matchAll(/M(\S+) (\S+)L(\S+) ([\d.]+)/g)])
          .map(([text, ...ends]) => {
            const [x1, y1, x2, y2] = ends.map(Number) as [number, number, number, number]
            return {
              text,
              x: (x1 + x2) / 2,
              y: Math.min(y1, y2),
              wide: Math.abs(x1 - x2),
              high: Math.abs(y1 - y2),
            }
          })
        const touching = letters.flatMap((a, i) =>
          [...letters.slice(i + 1), ...lines].filter(
            b => Math.abs(a.x - b.x) < (a.wide + b.wide) / 2 && a.y < b.y + b.high && b.y < a.y + a.high,
          ),
        )
        expect(touching).toEqual([])
        // Below the upper edge of the frame.
        expect(Math.min(...letters.map(({ y }) => y))).toBeGreaterThan(44)
        // Nor is a long name too small to read for the sake of other people's marks.
        const names = letters.filter(({ text }) => text === '司徒明远')
        expect(Math.min(...names.map(({ size }) => size))).toBeGreaterThan(7)
      }
})

test('names in letters can be read in a chart, and stay beside each other', () => {
  const children = ['Tan Emily Mei Ling', 'Tan David', 'Lim Christopher', 'Tan Wei Ming']
  for (const [formatId, sons] of [1, 5, 8].flatMap(id => [[id, 0] as const, [id, 2] as const])) {
    const line = Array.from({ length: sons }, () => person('明'))
    const root = person(
      '伟明',
      children.map(name => ({ ...person(name, line), sex: '女' as const })),
    )
    const chapter = { kind: 'lineage', title: '派下', first: 1, last: 3, root } as const
    const format = { ...plan.config.format, formatId }
    const { marks } = layOut({ ...plan, config: { format } }, [chapter], 'all').page(3)
    const words = marks.flatMap(mark => ('text' in mark && mark.centred ? [mark] : []))
    expect(words.map(({ text }) => text).join(' ')).toBe(children.join(' '))
    for (const { text, x, size } of words) {
      expect(size).toBeGreaterThan(8)
      const others = words
        .filter(other => other.x > x)
        .map(other => other.x - lengthOf(other.text, other.size) / 2)
      expect(x + lengthOf(text, size) / 2).toBeLessThan(Math.min(...others))
    }
  }
})

test('brothers without children stand side by side, however many they are', () => {
  const sons = Array.from({ length: 40 }, () => ({ ...person('文远'), house: '' }))
  const chapter = { kind: 'lineage', title: '派下', first: 1, last: 2, root: person('祖', sons) } as const
  const { marks } = layOut(plan, [chapter], 'all').page(3)
  const xs = marks.flatMap(mark => ('text' in mark && mark.step && mark.text === '文远' ? [mark.x] : []))
  // The body of a page, without the column that names the generations.
  expect(xs[1]! - xs[0]!).toBeGreaterThan(280 / 40)
})

test('a heading moves on with what it heads', () => {
  const format = { ...plan.config.format, formatId: 3 }
  for (let count = 15; count < 30; count++) {
    const children = Array.from({ length: count }, () => person('子', [person('孙')]))
    const chapter = {
      kind: 'lineage',
      title: '祖派下',
      first: 1,
      last: 3,
      root: person('祖', children),
    } as const
    const { page, pageCount } = layOut({ ...plan, config: { format } }, [chapter], 'all')
    for (let n = 3; n < pageCount; n++) {
      const texts = page(n).marks.flatMap(mark => ('text' in mark ? [mark.text] : []))
      expect(texts.at(-1)).toBe('有传。')
    }
  }
})

test('a picture stands on a page before its essay', () => {
  const { index, page } = layOut(plan, [essay('像赞', { picture: 'a.jpg' }), essay('序')], 'open')
  expect(page(3).marks).toContainEqual(expect.objectContaining({ picture: 'a.jpg' }))
  expect(index![1]!.pageIndex).toBeGreaterThan(2)
})

test('names below portraits are no wider than their column', () => {
  const names = ['Christopher Alexander Tan Wei Ming', '爱新觉罗·努尔哈赤', 'Nguyễn Thị Minh Khai']
  const portraits = names.map(name => ({ picture: 'a.jpg', name, generation: 2 }))
  const chapter = {
    kind: 'lineage',
    title: '派下',
    first: 1,
    last: 1,
    root: person('祖'),
    portraits,
  } as const
  const { marks } = layOut(plan, [chapter], 'open').page(3)
  const written = marks.flatMap(mark => ('text' in mark && names.includes(mark.text) ? [mark] : []))
  const column = written[1]!.x - written[0]!.x
  expect(written.map(({ text, size }) => lengthOf(text, size) < column)).toEqual([true, true, true])
})
