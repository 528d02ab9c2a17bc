import type { BookPlan, BookPreview } from '@/types/book'
import { numeral } from '../base/numerals'
import { atOnce, type Work } from '../base/turns'
import type { Words } from '../family/life'
import { chartsOf, drawChart, peopleOf } from './charts'
import type { Chapter, EssayChapter, LineageChapter, Person, Portrait, PrintedTexts } from './contents'
import { cover, titlePage } from './covers'
import { lengthOf, type Drawing } from './drawing'
import {
  bodyOf,
  down,
  drawStrips,
  flow,
  inColumns,
  INK,
  keepHeadings,
  leafOf,
  line,
  MARGIN,
  rectangle,
  RED,
  sheet,
  stripsIn,
  WIDTH,
  type Box,
  type Paragraph,
  type Sheet,
  type Titles,
  type Type,
} from './layout'

/** The dates that a reader gets: all of them, those for the family, or those for everybody. */
export type Sight = 'all' | 'family' | 'open'

/** Page sizes in mm by binding and size. */
export const paperOf = ({
  binding,
  pageSize,
}: BookPlan['config']['format']): [width: number, height: number] =>
  binding === 1 ? [185, 290] : pageSize === 2 ? [210, 285] : [185, 260]

/** Book layouts, by the ids that the app knows. */
const SU = 9
const TEXT = 3
const PAGODA = 5
const MODERN = 8
export const formatNames: Record<number, string> = {
  1: '欧式',
  [SU]: '苏式',
  [TEXT]: '牒记式',
  [PAGODA]: '宝塔式',
  [MODERN]: '现代式',
}

const lives: Type = { size: 13.5, step: 15.2, pitch: 19.5, head: 17 }
const livesAcross: Type = { size: 13.5, step: 13.5, pitch: 21, head: 15.5 }
const prose: Type = { size: 16.5, step: 19.4, pitch: 26, head: 22 }
const proseAcross: Type = { size: 15, step: 15, pitch: 25, head: 20 }
/** The room between the frame and the ends of columns, and of lines. */
const PAD = 8
const PAD_ACROSS = 18
/** The part of a page that a chart takes above the lives. */
const CHART = 0.572
const WIDEST = 14

/** Draws what stands in the frame of one page. */
type Draw = (page: Sheet) => void

export interface Book extends Pick<
  BookPreview,
  | 'width'
  | 'height'
  | 'paddingLeft'
  | 'paddingRight'
  | 'cut'
  | 'fullSize'
  | 'index'
  | 'indexPageCount'
  | 'pageCount'
> {
  page: (n: number) => Drawing
}

/** Dates that somebody may not read keep their room, so that every reader turns to the same page. */
function wordsFor(life: Words[], sight: Sight, upright: boolean): string {
  const sees = { all: [0, 1, 2, 3], family: [1, 2], open: [1] }[sight]
  const text = life
    .map(word => {
      if (typeof word === 'string') return word
      const date = upright ? inColumns(word.date) : word.date
      return sees.includes(word.audience)
        ? date
        : date.replace(/[\p{L}\p{N}-]/gu, sign => (sign > '\u00ff' ? '□' : upright ? '×' : '-'))
    })
    .join('')
  // Lives in older editions may end with a comma.
  return text.replace(/，$/, '。')
}

/** A page that holds fewer strips looks forgotten. */
const FEWEST = 3

/** Strips on as many pages as they need: below a chart first, where there is one, then on pages of their own. */
function* textPages(
  paragraphs: Paragraph[],
  usual: Type,
  upright: boolean,
  height: number,
  chart?: (page: Sheet, box: Box) => void,
): Work<Draw[]> {
  const whole = bodyOf(height)
  const cut = whole.h * CHART
  const below = (box: Box): Box => ({ ...box, y: box.y + cut, h: box.h - cut })
  // Columns as long as a page would be hard to follow.
  const isParted = upright && usual === lives
  const parts = (box: Box): Box[] =>
    isParted ? [box, { ...box, y: box.y + box.h / 2 }].map(part => ({ ...part, h: box.h / 2 })) : [box]
  const pad = upright ? PAD : PAD_ACROSS
  const roomOf = (box: Box) => (upright ? box.h : box.w) - 2 * pad
  const later = roomOf(parts(whole)[0]!)
  function* typeset(type: Type) {
    const first = chart ? stripsIn(below(whole), type, upright) : 0
    const strips = yield* flow(paragraphs, i => (i < first ? roomOf(below(whole)) : later), type, upright)
    const each = parts(whole).map(part => stripsIn(part, type, upright))
    if (!chart) keepHeadings(strips, each[0]!)
    const onPage = each.reduce((sum, n) => sum + n, 0)
    const rest = strips.length - first
    return {
      type,
      first,
      strips,
      each,
      onPage,
      count: Math.ceil(rest / onPage),
      last: rest % onPage || onPage,
    }
  }
  let text = yield* typeset(usual)
  if (text.count > 0 && text.last < FEWEST)
    // One column more on each page takes in the last ones; one less brings them company.
    for (const share of [0.93, 1.08]) {
      const other = yield* typeset({ ...usual, pitch: usual.pitch * share })
      if (other.count > text.count || (other.count > 0 && other.last < FEWEST)) continue
      text = other
      break
    }
  const { type, first, strips, each, onPage } = text

  const pages: Draw[] = []
  if (chart)
    pages.push(page => {
      const { body: box, drawing } = page
      chart(page, { ...box, h: cut })
      drawing.marks.push(
        { path: line(box.x, box.y + cut, box.x + box.w, box.y + cut), stroke: INK, width: 0.9 },
        ...drawStrips(below(box), strips.slice(0, first), type, upright, pad),
      )
    })
  for (let from = first; from < strips.length; from += onPage) {
    pages.push(({ body: box, drawing }) => {
      let at = from
      parts(box).forEach((part, i) => {
        if (i)
          drawing.marks.push({ path: line(part.x, part.y, part.x + part.w, part.y), stroke: INK, width: 0.9 })
        drawing.marks.push(...drawStrips(part, strips.slice(at, (at += each[i]!)), type, upright, pad))
      })
    })
  }
  return pages
}

/** A picture on a page of its own, with its essay's name below. */
const plate =
  (picture: string, title: string): Draw =>
  ({ body: { x, y, w, h }, drawing }) =>
    void drawing.marks.push(
      { picture, x: x + 20, y: y + 30, w: w - 40, h: h - 100 },
      {
        text: title,
        x: x + w / 2,
        y: y + h - 32,
        size: Math.min(16, (w - 20) / lengthOf(title, 1)),
        colour: INK,
        centred: true,
      },
    )

function* essayPages({ title, text, picture, upright }: EssayChapter, height: number): Work<Draw[]> {
  const lines = text.split('\n').map(one => one.trim())
  const paragraphs: Paragraph[] = [
    { head: title, text: '' },
    { text: '' },
    ...lines.filter(one => one).map(one => ({ text: one, indent: 2 })),
  ]
  return [
    ...(picture ? [plate(picture, title)] : []),
    ...(yield* textPages(paragraphs, upright ? prose : proseAcross, upright, height)),
  ]
}

const PORTRAITS = 4

/** Portraits with names below, the eldest first, as large as those on the chapter's other pages. */
const portraitPage =
  (portraits: Portrait[], all: number, upright: boolean): Draw =>
  ({ body: { x, y, w, h }, drawing }) => {
    const columns = all > 1 ? 2 : 1
    const rows = all > 2 ? 2 : 1
    const [wide, high] = [w / columns, (h - 56) / rows]
    const width = Math.min(wide - 28, ((high - 74) * 295) / 413)
    const height = (width * 413) / 295
    drawing.marks.push({
      text: '像赞',
      x: x + w / 2,
      y: y + 40,
      size: 22,
      colour: INK,
      bold: true,
      centred: true,
    })
    portraits.forEach(({ picture, name, generation }, i) => {
      const column = upright ? columns - 1 - (i % columns) : i % columns
      const middle = x + wide * (column + 0.5)
      const top = y + 56 + high * Math.floor(i / columns) + (high - height - 46) / 2
      const frame = { x: middle - width / 2, y: top, w: width, h: height }
      const below = { x: middle, colour: INK, centred: true }
      const size = Math.min(16, (wide - 16) / lengthOf(name, 1))
      drawing.marks.push(
        { picture, ...frame },
        { path: rectangle(frame), stroke: INK, width: 0.9 },
        { text: name, y: top + height + 22, size, bold: true, ...below },
        { text: `第${numeral(generation)}世`, y: top + height + 40, size: 12.5, ...below, colour: RED },
      )
    })
  }

const portraitPages = ({ portraits = [] }: LineageChapter, upright: boolean) =>
  Array.from({ length: Math.ceil(portraits.length / PORTRAITS) }, (_, i) =>
    portraitPage(portraits.slice(i * PORTRAITS, (i + 1) * PORTRAITS), portraits.length, upright),
  )

function* lineagePages(
  { root, first, last }: LineageChapter,
  { formatId, direction }: BookPlan['config']['format'],
  height: number,
  sight: Sight,
): Work<Draw[]> {
  const upright = direction === 1
  const type = upright ? lives : livesAcross
  const life = (person: Person): Paragraph => ({
    head: person.name,
    text: wordsFor(person.life, sight, upright),
  })
  if (formatId === TEXT) {
    const paragraphs: Paragraph[] = []
    let row = [root]
    for (let generation = first; generation <= last; generation++) {
      paragraphs.push({ head: `第${numeral(generation)}世`, text: '' }, ...row.map(life))
      row = row.flatMap(({ children }) => children)
    }
    return yield* textPages(paragraphs, type, upright, height)
  }
  const look = { fromLeft: !upright, boxed: formatId === PAGODA || formatId === MODERN }
  const described = new Set<Person>()
  const pages: Draw[] = []
  for (const chart of chartsOf([root], first, WIDEST)) {
    const people = peopleOf(chart).filter(person => !described.has(person))
    for (const person of people) described.add(person)
    const draw = ({ drawing }: Sheet, box: Box) => void drawing.marks.push(...drawChart(box, chart, look))
    const isApart = formatId === SU || formatId === PAGODA
    if (isApart) pages.push(page => draw(page, page.body))
    pages.push(...(yield* textPages(people.map(life), type, upright, height, isApart ? undefined : draw)))
  }
  return pages
}

const ENTRIES = 11

const catalogCount = (chapters: number) => Math.max(1, Math.ceil(chapters / ENTRIES))

/** A whole title in as many lines, or columns, as its entry has room for; the longer it is, the smaller. */
function fitted(title: string, room: number, pitch: number, upright: boolean) {
  for (let size = 17; ; size -= 0.5) {
    const strips = atOnce(flow([{ head: title, text: '' }], () => room, { ...prose, head: size }, upright))
    if (strips.length === 1 || strips.length * size * 1.1 <= pitch * 0.95)
      return { size, lines: strips.map(({ texts }) => texts.map(({ text }) => text).join('')) }
  }
}

/** The list of chapters: titles above, below them the numbers of their first leaves, as many to a page as it has columns. */
function catalogPages(entries: { title: string; leaf: number }[], upright: boolean): Draw[] {
  return Array.from({ length: catalogCount(entries.length) }, (_, i) => ({ body: box, drawing }: Sheet) => {
    const rows = entries.slice(i * ENTRIES, (i + 1) * ENTRIES)
    if (!upright) {
      const pitch = (box.h - 40) / (ENTRIES + 2)
      drawing.marks.push({
        text: '目　录',
        x: box.x + box.w / 2,
        y: box.y + 60,
        size: 26,
        colour: INK,
        bold: true,
        centred: true,
      })
      rows.forEach(({ title, leaf }, row) => {
        const y = box.y + 60 + pitch * (row + 1.2)
        const { lines, size } = fitted(title, box.w - 76, pitch, upright)
        const start = box.x + 24 + lengthOf(lines.at(-1) ?? '', size)
        const end = box.x + box.w - 48
        drawing.marks.push(
          ...lines.map((text, i) => ({
            text,
            x: box.x + 16,
            y: y - (lines.length - 1 - i) * size * 1.1,
            size,
            colour: INK,
          })),
          { text: String(leaf), x: box.x + box.w - 40, y, size: 15, colour: RED },
        )
        if (end > start)
          drawing.marks.push({ path: line(start, y - 5, end, y - 5), stroke: '#b3a48c', width: 0.7 })
      })
      return
    }
    const pitch = box.w / (ENTRIES + 1.6)
    const right = box.x + box.w
    drawing.marks.push(down('目录', right - pitch * 0.8, box.y + 34, 28, { bold: true, step: 46 }))
    rows.forEach(({ title, leaf }, row) => {
      const x = right - pitch * (row + 2.1)
      const page = numeral(leaf)
      const end = box.y + box.h - 26 - page.length * 15
      const { lines, size } = fitted(title, end - box.y - 40, pitch, upright)
      const start = box.y + 30 + lines[0]!.length * size * 1.06
      drawing.marks.push(
        { path: line(x + pitch / 2, box.y, x + pitch / 2, box.y + box.h), stroke: '#c9bda6', width: 0.6 },
        ...lines.map((text, i) =>
          down(text, x + ((lines.length - 1) / 2 - i) * size * 1.1, box.y + 24, size, { step: size * 1.06 }),
        ),
        down(page, x, end + 8, 13.5, { colour: RED, step: 15 }),
      )
      if (lines.length === 1 && end > start)
        drawing.marks.push({ path: line(x, start, x, end), stroke: '#b3a48c', width: 0.7 })
    })
  })
}

const oldForms: Record<string, string> = { 录: '錄', 编: '編', 长: '長', 赞: '贊', 点: '點' }

/** The words that the layout adds by itself; all other text comes in the script of the book, or of its lineage. */
const withOldLabels = (drawing: Drawing): Drawing => ({
  ...drawing,
  marks: drawing.marks.map(mark =>
    'text' in mark ? { ...mark, text: mark.text.replace(/[录编长赞点]/g, sign => oldForms[sign]!) } : mark,
  ),
})

/** Lays a whole book out. Its pages are drawn when somebody turns to them. */
export function* layOut(plan: BookPlan & PrintedTexts, chapters: Chapter[], sight: Sight): Work<Book> {
  const { header, volume, hall, isTraditional } = plan
  const { format } = plan.config
  const [wide, high] = paperOf(format)
  const height = Math.round((WIDTH * high) / wide)
  const isRight = format.direction === 1

  const sections: { title: string; pages: Draw[]; isOld?: boolean }[] = []
  for (const chapter of chapters) {
    const pages =
      chapter.kind === 'essay'
        ? yield* essayPages(chapter, height)
        : [...portraitPages(chapter, isRight), ...(yield* lineagePages(chapter, format, height, sight))]
    const isOld = (chapter.kind === 'lineage' ? chapter.isTraditional : undefined) ?? isTraditional
    sections.push({ title: chapter.title, pages, isOld })
  }
  let next = 1
  const index = sections.map(({ title, pages }) => {
    const entry = { title, pageIndex: next }
    next += pages.length
    return entry
  })
  const covers = [
    ...(plan.cover.showCover ? [() => cover(plan.cover, height, !isRight)] : []),
    ...(plan.cover.showInnerPage ? [() => titlePage(plan.cover, height)] : []),
  ]
  const indexPageCount = covers.length + catalogCount(index.length)
  const entries = index.map(({ title, pageIndex }) => ({
    title,
    leaf: leafOf(indexPageCount + pageIndex - 1),
  }))
  const inner = [
    ...catalogPages(entries, isRight).map(draw => ({ section: '目录', draw, isOld: isTraditional })),
    ...sections.flatMap(({ title, pages, isOld }) => pages.map(draw => ({ section: title, draw, isOld }))),
  ]

  const finish = (drawing: Drawing, isOld = isTraditional) => (isOld ? withOldLabels(drawing) : drawing)
  return {
    pageCount: covers.length + inner.length,
    width: WIDTH * 2,
    height: height * 2,
    paddingLeft: MARGIN * 2,
    paddingRight: MARGIN * 2,
    cut: isRight ? 1 : 2,
    fullSize: covers.map((_, i) => i),
    index,
    indexPageCount,
    page(n) {
      const bound = covers[n]
      if (bound) return finish(bound())
      const { section, draw, isOld } = inner[n - covers.length]!
      const titles: Titles = {
        header: inColumns(header),
        volume: inColumns(volume),
        section: inColumns(section),
        hall: inColumns(hall),
      }
      // A book that opens on the right begins with a page whose back is at its right.
      const page = sheet(height, isRight ? n % 2 === 1 : n % 2 === 0, n, titles)
      draw(page)
      return finish(page.drawing, isOld)
    },
  }
}
