import { inCharacters, numeral } from '../base/numerals'
import { seededRandom } from '../base/random'
import { PAPER, tenths as r, type Drawing, type Letters, type Shape } from './drawing'
import type { Person } from './contents'

/** What the pages of a book are made of. Lengths are px on a page 408 wide, of which the reader trims the margin at the back. */
export const INK = '#2a211b'
const NOTE = '#43362b'
export const RED = '#a63d27'
export const WIDTH = 408
/** Trimmed, so that the frame stands in the middle of the screen. */
export const MARGIN = 33
const FRAME = { side: 10, top: 40, width: 355, bottom: 26 }
/** Between the two lines of the frame. */
const GAP = 4
/** The strip along the fold, with the book's name. */
const HEART = 30
const GENERATIONS = 5
/** The column that names the generations. */
const TITLE = 24

export interface Box {
  x: number
  y: number
  w: number
  h: number
}

type Mark = Letters | Shape

export const line = (x1: number, y1: number, x2: number, y2: number) => `M${r(x1)} ${r(y1)}L${r(x2)} ${r(y2)}`
export const rectangle = ({ x, y, w, h }: Box) =>
  `M${r(x)} ${r(y)}L${r(x + w)} ${r(y)}L${r(x + w)} ${r(y + h)}L${r(x)} ${r(y + h)}Z`
export const down = (
  text: string,
  x: number,
  y: number,
  size: number,
  more: Partial<Letters> = {},
): Letters => ({
  text,
  x,
  y,
  size,
  colour: INK,
  step: size * 1.1,
  ...more,
})

/** A line as a knife leaves it in the block: never quite straight. */
function carved(roll: () => number, x1: number, y1: number, x2: number, y2: number, width: number): string {
  const upright = x1 === x2
  const length = upright ? y2 - y1 : x2 - x1
  const count = Math.max(2, Math.round(length / 40))
  const edge = (side: number) =>
    Array.from({ length: count + 1 }, (_, i): [number, number] => {
      const along = (length * i) / count
      const off = side * (width / 2) + (roll() - 0.5) * Math.min(0.5, width * 0.4)
      return upright ? [x1 + off, y1 + along] : [x1 + along, y1 + off]
    })
  return `M${[...edge(-1), ...edge(1).reverse()].map(([x, y]) => `${r(x)} ${r(y)}`).join('L')}Z`
}

const carvedBox = (roll: () => number, { x, y, w, h }: Box, width: number) =>
  carved(roll, x - width / 2, y, x + w + width / 2, y, width) +
  carved(roll, x - width / 2, y + h, x + w + width / 2, y + h, width) +
  carved(roll, x, y, x, y + h, width) +
  carved(roll, x + w, y, x + w, y + h, width)

export interface Titles {
  header: string
  volume: string
  section: string
  hall: string
}

/** The strip along the fold, downwards: name, fish tail, volume and section, leaf, fish tail, hall. */
function heart(x: number, { y, h }: Box, titles: Titles, leaf: string): Mark[] {
  const middle = x + HEART / 2
  const upper = y + 108
  const lower = y + h - 96
  // Flat where it hangs, notched where it swims to; a fine line follows the notch.
  const tail = (at: number, s: 1 | -1): Mark[] => {
    const notch = (from: number) =>
      `C${r(x + 27.5)} ${r(from - s * 5.5)} ${r(x + 19)} ${r(from - s * 7)} ${r(middle)} ${r(from - s * 15)}` +
      `C${r(x + 11)} ${r(from - s * 7)} ${r(x + 2.5)} ${r(from - s * 5.5)} ${r(x)} ${r(from)}`
    const edge = at + s * 27
    return [
      { path: `M${x} ${r(at)}L${x + HEART} ${r(at)}L${x + HEART} ${r(edge)}${notch(edge)}Z`, fill: INK },
      { path: `M${x + HEART} ${r(edge + s * 4)}${notch(edge + s * 4)}`, stroke: INK, width: 0.9 },
    ]
  }
  const fitted = (text: string, room: number, size: number, stretch: number) => {
    const count = [...text].length
    const step = Math.min(size * stretch, room / Math.max(count, 1))
    return { size: Math.min(size, step / 1.04), step }
  }
  const name = fitted(titles.header, 92, 17, 1.18)
  const heading = [titles.volume, titles.section].filter(Boolean).join('　')
  const room = lower - upper - 92 - leaf.length * 16 - 14
  const section = fitted(heading, room, 14, 1.18)
  const hall = fitted(titles.hall, 66, 14, 1.28)
  return [
    down(titles.header, middle, y + 8 + (92 - [...titles.header].length * name.step) / 2, name.size, {
      bold: true,
      step: name.step,
    }),
    ...tail(upper, 1),
    down(heading, middle, upper + 44, section.size, { step: section.step }),
    down(leaf, middle, lower - 46 - leaf.length * 16, 14, { step: 16 }),
    ...tail(lower, -1),
    down(titles.hall, middle, lower + 20, hall.size, { step: hall.step }),
  ].filter(mark => !('text' in mark) || mark.text)
}

export interface Sheet {
  drawing: Drawing
  /** What lies between the frame and the strip along the fold. */
  body: Box
}

/** Both sides of a folded leaf bear its number. Pages count from 0, covers included. */
export const leafOf = (page: number) => Math.floor(page / 2) + 1

/** An empty page in its double frame. `leftBound` pages have their back at the left and the strip at the right. */
export function sheet(height: number, leftBound: boolean, page: number, titles: Titles): Sheet {
  // The same for the same page, so that its lines stay where they are.
  const roll = seededRandom(page + 1)
  const outer: Box = {
    x: leftBound ? WIDTH - FRAME.side - FRAME.width : FRAME.side,
    y: FRAME.top,
    w: FRAME.width,
    h: height - FRAME.top - FRAME.bottom,
  }
  const inner: Box = { x: outer.x + GAP, y: outer.y + GAP, w: outer.w - 2 * GAP, h: outer.h - 2 * GAP }
  const body: Box = { ...inner, x: leftBound ? inner.x : inner.x + HEART, w: inner.w - HEART }
  const fold = leftBound ? body.x + body.w : inner.x
  const edge = leftBound ? fold : body.x
  const frame =
    carvedBox(roll, outer, 2.8) +
    carvedBox(roll, inner, 0.8) +
    carved(roll, edge, inner.y, edge, inner.y + inner.h, 0.9)
  const marks: Mark[] = [{ path: frame, fill: INK }, ...heart(fold, inner, titles, numeral(leafOf(page)))]
  return { drawing: { width: WIDTH, height, ground: PAPER, marks }, body }
}

interface Spot {
  person: Person
  row: number
  father?: Spot
  /** Counted in columns from the side where reading begins. */
  at: number
  children: Spot[]
}

/** The founder's child from whom somebody comes. */
const branch = (spot: Spot): Spot => (spot.row > 1 && spot.father ? branch(spot.father) : spot)

/**
 * Places of some generations below each root: who has no children here takes one column, a father hangs midway over his
 * children, and half a column parts the branches.
 */
function places(roots: Person[], rows: number) {
  const all: Spot[] = []
  let columns = 0
  let last: Spot | undefined
  const put = (person: Person, row: number, father?: Spot): Spot => {
    const spot: Spot = { person, row, father, at: 0, children: [] }
    all.push(spot)
    if (row < rows - 1) spot.children = person.children.map(child => put(child, row + 1, spot))
    if (spot.children.length) spot.at = (spot.children[0]!.at + spot.children.at(-1)!.at) / 2
    else {
      if (last && branch(last) !== branch(spot)) columns += 0.5
      last = spot
      spot.at = columns++
    }
    return spot
  }
  for (const root of roots) put(root, 0)
  return { all, columns }
}

export interface Chart {
  roots: Person[]
  rows: number
  first: number
}

/**
 * Parts a family into charts that a page can hold. The last generation of one chart begins the next, and small branches
 * of the same generation share a page.
 */
export function chartsOf(roots: Person[], first: number, widest: number): Chart[] {
  const groups: Person[][] = []
  for (const root of roots) {
    const group = groups.at(-1)
    if (group && places([...group, root], GENERATIONS).columns <= widest) group.push(root)
    else groups.push([root])
  }
  return groups.flatMap(group => {
    let rows = GENERATIONS
    while (rows > 2 && places(group, rows).columns > widest) rows--
    const { all } = places(group, rows)
    const deepest = Math.max(...all.map(({ row }) => row)) + 1
    const next = all.filter(({ person, row }) => row === rows - 1 && person.children.length)
    return [
      // A chart of few generations takes no more rows than they need, but three at least.
      { roots: group, rows: Math.max(deepest, Math.min(rows, 3)), first },
      ...(next.length
        ? chartsOf(
            next.map(({ person }) => person),
            first + rows - 1,
            widest,
          )
        : []),
    ]
  })
}

/** Everybody in a chart, generation by generation. */
export const peopleOf = ({ roots, rows }: Chart) =>
  places(roots, rows)
    .all.sort((a, b) => a.row - b.row)
    .map(({ person }) => person)

interface ChartLook {
  /** The eldest stands at the left, as in books that are read across. */
  fromLeft: boolean
  /** Names in boxes, like the storeys of a pagoda. */
  boxed: boolean
}

/** The height of a mark's character below a name. */
const MARK = 10
/** How much wider than a name its box is. */
const FRAMED = 1.36

/**
 * How large a chart's names are, and the largest that fit into their columns. Their marks stand beside them or, where that leaves
 * larger names, below at their `foot`.
 */
function namesIn(slot: number, step: number, marked: { mark: string; room: number }[], boxed: boolean) {
  const widest = slot * (boxed ? 0.7 : 0.8)
  const size = Math.min(boxed ? 17 : 19, widest, step / 3.1)
  const beside = (Math.min(...marked.map(({ room }) => room)) - 8.8) / (boxed ? FRAMED : 1)
  const longestMark = Math.max(...marked.map(({ mark }) => mark.length))
  const above = (step - 24 - MARK * longestMark) / 2.12
  return beside < Math.min(size, above)
    ? { size: Math.min(size, above), widest, foot: MARK * longestMark + 2 }
    : { size: Math.min(size, beside), widest: Math.min(widest, beside), foot: 0 }
}

/** Names of some generations on red threads. */
export function drawChart(box: Box, chart: Chart, { fromLeft, boxed }: ChartLook): Mark[] {
  const { roots, rows, first } = chart
  const { all, columns } = places(roots, rows)
  const pad = 3
  const slot = (box.w - TITLE - 2 * pad) / Math.max(columns, 3)
  const step = (box.h - 8) / rows
  const isFounder = first === 1 && roots.length === 1
  const sons = roots[0]!.children.filter(({ sex }) => sex === '男')
  /** What stands in red with a name: which branch somebody heads, or how they belong to the family. */
  const markOf = ({ row, person }: Spot) => {
    const rank = isFounder && row === 1 && roots[0]!.children.length > 1 ? sons.indexOf(person) : -1
    const branch = '长二三四五六七八九'[rank]
    return branch ? `${branch}房` : person.came || (person.sex === '女' ? '女' : '')
  }
  /** How far the one before stands, at whose side the mark is. */
  const roomOf = ({ row, at }: Spot) => {
    const before = all.findLast(one => one.row === row && one.at < at)?.at ?? -1
    return slot * (at - before)
  }
  const marked = all.flatMap(spot => {
    const mark = markOf(spot)
    return mark ? [{ mark, room: roomOf(spot) }] : []
  })
  const { size, widest, foot } = namesIn(slot, step, marked, boxed)
  // The first ancestor and the heads of the branches stand out.
  const sizeOf = (row: number) =>
    isFounder ? ([size + Math.min(7, slot * 0.3), Math.min(size + 2.5, widest)][row] ?? size) : size
  const labelX = fromLeft ? box.x + TITLE / 2 : box.x + box.w - TITLE / 2
  const spare = (slot * (Math.max(columns, 3) - columns)) / 2
  const X = ({ at }: Spot) => {
    const away = TITLE + pad + spare + slot * (at + 0.5)
    return fromLeft ? box.x + away : box.x + box.w - away
  }
  const characters = (row: number) =>
    Math.max(2, ...all.filter(spot => spot.row === row).map(({ person }) => [...person.name].length))
  /** Long names are written smaller. */
  const room = step - 22 - foot
  const top = (row: number) =>
    box.y +
    row * step +
    (step - foot - Math.min(sizeOf(row) * characters(row) * 1.06, room)) / 2 +
    (row ? 8 : 4)

  let threads = ''
  let storeys = ''
  const names: Letters[] = []
  for (const spot of all) {
    const x = X(spot)
    const { name, lifeTime } = spot.person
    const mark = markOf(spot)
    const s = Math.min(sizeOf(spot.row), room / ([...name].length * 1.06))
    const start = top(spot.row)
    const length = [...name].length * s * 1.06
    // Who died as a child stands in a lighter hand.
    names.push(down(name, x, start, s, { bold: !(lifeTime > 0 && lifeTime < 16), step: s * 1.06 }))
    const width = boxed ? s * FRAMED : s
    if (boxed) storeys += rectangle({ x: x - width / 2, y: start - 3, w: width, h: length + 5 })
    let end = start + length + 3
    if (mark && foot) {
      names.push(down(mark, x, end, Math.min(MARK * 0.9, slot * 0.8), { colour: RED, step: MARK }))
      end += MARK * mark.length
    } else if (mark) {
      const gap = roomOf(spot) - width
      const small = Math.min(11, gap * 0.85)
      const away = width / 2 + Math.min(gap / 2, small / 2 + 2)
      const from = start + length - small * 1.1 * mark.length
      names.push(down(mark, x + (fromLeft ? -away : away), from, small, { colour: RED }))
    }
    if (!spot.children.length) continue
    const bus = top(spot.row + 1) - 9
    const xs = spot.children.map(X)
    threads += line(x, end, x, bus)
    if (xs.length > 1) threads += line(xs[0]!, bus, xs.at(-1)!, bus)
    for (const child of xs) threads += line(child, bus, child, bus + 6)
  }
  const ruleX = fromLeft ? box.x + TITLE : box.x + box.w - TITLE
  return [
    { path: line(ruleX, box.y, ruleX, box.y + box.h), stroke: '#b3a48c', width: 0.6 },
    ...(storeys ? [{ path: storeys, fill: '#fff9ea', stroke: '#b9915a', width: 0.7 }] : []),
    ...(threads ? [{ path: threads, stroke: RED, width: 1.1 }] : []),
    ...names,
    ...Array.from(new Set(all.map(({ row }) => row)), row => {
      const text = `${numeral(first + row)}世`
      // From the twenty-first on, they would run into the next one.
      const high = Math.min(16, (step - 6) / text.length)
      const middle = top(row) + sizeOf(row) * 1.03
      return down(text, labelX, middle - (text.length * high) / 2, high * 0.875, { colour: RED, step: high })
    }),
  ]
}

/** What text is set in: the size of its characters, and the room that each column, or line, takes. */
export interface Type {
  size: number
  /** The distance from one character to the next, and from one column to the next. */
  step: number
  pitch: number
  /** The size of names and headings. */
  head: number
}

/** A column that is read down, or a line that is read across. */
interface Strip {
  texts: { text: string; at: number; head: boolean }[]
  /** Where the red rings stand that part the sentences of a column. */
  stops: number[]
}

export interface Paragraph {
  head?: string
  text: string
  /** Free characters before the text. */
  indent?: number
}

const STOPS = '，。、：；！？,;!?'
/** What never begins a strip; at its end there is room for one of them in the margin. */
const CLOSING = `${STOPS}”’》〉」）)>`
const LATIN = '\\w.\\u00c0-\\u00ff-'
/** Strips part neither numbers, dates and words in Latin letters, nor a sign from what it opens or closes. */
const UNIT = new RegExp(
  `[“‘《〈「（(<]*(?:[${LATIN}]+(?:['’][${LATIN}]+)*|[^](?:\\.[^])*)[${CLOSING}]*`,
  'gu',
)
/** What columns leave out: quotation marks and spaces, but for those within and between words in Latin letters. */
const SILENT = new RegExp(`[“”‘「」"]|(?<![${LATIN}])['’ ]|['’ ](?![${LATIN}])`, 'g')
/** Columns write these as wide as ideographs. */
const wide: Record<string, string> = { '(': '（', ')': '）', '<': '〈', '>': '〉', ' ': '\u3000' }

const inColumns = (text: string) => inCharacters(text.replace(/\s+/g, ' ')).replace(SILENT, '')

/** Sets paragraphs in columns or lines as long as `lengthOf` says. Each begins a new one. */
export function flow(
  paragraphs: Paragraph[],
  lengthOf: (strip: number) => number,
  type: Type,
  upright: boolean,
): Strip[] {
  // Numbers and words in Latin letters take half the room of a line, but not of a column.
  const widthOf = (character: string) => {
    if (upright) return STOPS.includes(character) ? 0 : type.step
    return character > '\u00ff' ? type.step : type.step / 2
  }
  const strips: Strip[] = []
  let at = 0
  let strip!: Strip
  const begin = () => {
    strips.push((strip = { texts: [], stops: [] }))
    at = 0
  }
  const fits = (width: number) => at + width <= lengthOf(strips.length - 1) + 0.5
  const write = (character: string, width: number, head: boolean) => {
    if (!fits(CLOSING.includes(character) ? 0 : width)) begin()
    const last = strip.texts.at(-1)
    if (last?.head === head) last.text += character
    else strip.texts.push({ text: character, at, head })
    at += width
  }
  for (const { head = '', text, indent = 0 } of paragraphs) {
    begin()
    for (const character of head) write(character, type.head * 1.06, true)
    if (head) at += type.step * 0.5
    at += indent * type.step
    for (const [unit] of (upright ? inColumns(text) : text).matchAll(UNIT)) {
      const widths = [...unit].map(widthOf)
      const margin = CLOSING.includes(unit.at(-1)!) ? widths.at(-1)! : 0
      if (at && !fits(widths.reduce((sum, width) => sum + width, -margin))) begin()
      for (const character of unit) {
        if (upright && STOPS.includes(character)) {
          if (strip.texts.at(-1)?.head === false) strip.stops.push(at)
        } else if (at || character !== ' ') {
          write(upright ? (wide[character] ?? character) : character, widthOf(character), false)
        }
      }
    }
  }
  return strips
}

/** Lets no heading stand alone at the end of a part of so many strips. */
export function keepHeadings(strips: Strip[], count: number) {
  const isHeading = ({ texts }: Strip) => texts.length > 0 && texts.every(({ head }) => head)
  for (let last = count - 1; last < strips.length; last += count)
    if (isHeading(strips[last]!)) strips.splice(last, 0, { texts: [], stops: [] })
}

/** How many strips a box holds. */
export const stripsIn = ({ w, h }: Box, { pitch }: Type, upright: boolean) =>
  Math.floor(((upright ? w : h - 8) + 1) / pitch)

/** A small ring of two curves. */
const ring = (x: number, y: number, radius = 1.5) =>
  `M${r(x - radius)} ${r(y)}C${r(x - radius)} ${r(y - radius * 1.33)} ${r(x + radius)} ${r(y - radius * 1.33)} ${r(x + radius)} ${r(y)}` +
  `C${r(x + radius)} ${r(y + radius * 1.33)} ${r(x - radius)} ${r(y + radius * 1.33)} ${r(x - radius)} ${r(y)}Z`

/** Draws columns from right to left with rules between them, or lines from above. `pad` keeps their ends off the frame. */
export function drawStrips(box: Box, strips: Strip[], type: Type, upright: boolean, pad: number): Mark[] {
  const { size, step, head } = type
  const count = stripsIn(box, type, upright)
  const pitch = (upright ? box.w : box.h - 8) / count
  const marks: Mark[] = []
  let rings = ''
  strips.forEach(({ texts, stops }, i) => {
    const x = box.x + box.w - pitch * (i + 0.5) - 0.8
    for (const { text, at, head: isHead } of texts) {
      const look = isHead ? { bold: true, colour: INK } : { colour: NOTE }
      const s = isHead ? head : size
      if (upright)
        marks.push(down(text, x, box.y + pad + at, s, { ...look, step: isHead ? head * 1.06 : step }))
      else marks.push({ text, x: box.x + pad + at, y: box.y + 4 + pitch * (i + 0.72), size: s, ...look })
    }
    for (const at of stops) rings += ring(x + size * 0.62, box.y + pad + at - step * 0.06)
  })
  if (rings) marks.push({ path: rings, stroke: RED, width: 0.85 })
  const rules = upright
    ? Array.from({ length: count - 1 }, (_, i) =>
        line(box.x + pitch * (i + 1), box.y, box.x + pitch * (i + 1), box.y + box.h),
      )
    : []
  return rules.length ? [{ path: rules.join(''), stroke: '#c9bda6', width: 0.6 }, ...marks] : marks
}
