import { expect, test } from 'vitest'
import type { BookPlan } from '@/types/book'
import type { EssayChapter, Person } from './contents'
import { numeral } from '../base/numerals'
import { layOut } from './pages'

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
  for (const { title, pageIndex } of book.index) {
    const leaf = Number(catalog[catalog.indexOf(title) + 1])
    const page = textsOf(book.indexPageCount + pageIndex - 1)
    expect(page).toContain(title)
    expect(page).toContain(numeral(leaf))
  }
})

test('columns keep parentheses, and the names of books in angle brackets', () => {
  const text = '按<漳州府志>(卷三)。'
  const textOf = (upright: boolean) => {
    const { page } = layOut(plan, [essay('序', { text, upright })], 'open')
    return page(3).marks.flatMap(mark => ('text' in mark ? [mark.text] : []))
  }
  expect(textOf(true)).toContain('按〈漳州府志〉（卷三）')
  expect(textOf(false)).toContain(text)
})

test('no line or column begins with a sign that closes, and lines part no number', () => {
  for (const upright of [true, false]) {
    for (let before = 0; before < 40; before++) {
      const text = `${'字'.repeat(before)}（A1949）。”后`
      const { marks } = layOut(plan, [essay('序', { text, upright })], 'open').page(3)
      const texts = marks.flatMap(mark => ('text' in mark ? [mark.text] : []))
      expect(texts.find(one => /^[）。”]/.test(one))).toBeUndefined()
      if (!upright) expect(texts.join('|')).toContain('（A1949）。”')
    }
  }
})

test('dates that a reader may not see take the same room', () => {
  const date = '乾隆四十年、“一说”1777年(丁酉)𠮷日'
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
  expect(index[1]!.pageIndex).toBeGreaterThan(2)
})
