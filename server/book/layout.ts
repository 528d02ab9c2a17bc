import { ADDRESS, inCharacters, numeral } from '../base/numerals'
import { seededRandom } from '../base/random'
import type { Work } from '../base/turns'
import { legible, PAPER, tenths as r, type Drawing, type Letters, type Shape } from './drawing'

/** Colours and lengths of a book's pages. Lengths are px on a page 408 wide, of which the reader trims the margin at the back. */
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

export interface Box {
  x: number
  y: number
  w: number
  h: number
}

export type Mark = Letters | Shape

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
  const room = lower - upper - 92 - leaf.length * 16 - 14
  // The catalog has long titles whole; here nobody could read them.
  const whole = [...[titles.volume, titles.section].filter(Boolean).join('　')]
  const most = Math.floor(room / 8)
  const heading = whole.length > most ? `${whole.slice(0, most - 1).join('')}…` : whole.join('')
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
  body: Box
}

/** The outer line of a page's frame, its inner line, and the room between that and the strip along the fold. */
function frameOf(height: number, leftBound: boolean): Record<'outer' | 'inner' | 'body', Box> {
  const outer: Box = {
    x: leftBound ? WIDTH - FRAME.side - FRAME.width : FRAME.side,
    y: FRAME.top,
    w: FRAME.width,
    h: height - FRAME.top - FRAME.bottom,
  }
  const inner: Box = { x: outer.x + GAP, y: outer.y + GAP, w: outer.w - 2 * GAP, h: outer.h - 2 * GAP }
  return { outer, inner, body: { ...inner, x: leftBound ? inner.x : inner.x + HEART, w: inner.w - HEART } }
}

/** The room for what a page holds. */
export const bodyOf = (height: number) => frameOf(height, false).body

/** Both sides of a folded leaf bear its number. Pages count from 0, covers included. */
export const leafOf = (page: number) => Math.floor(page / 2) + 1

/** An empty page in its double frame. `leftBound` pages have their back at the left and the strip at the right. */
export function sheet(height: number, leftBound: boolean, page: number, titles: Titles): Sheet {
  // The same for the same page, so that its lines stay where they are.
  const roll = seededRandom(page + 1)
  const { outer, inner, body } = frameOf(height, leftBound)
  const fold = leftBound ? body.x + body.w : inner.x
  const edge = leftBound ? fold : body.x
  const frame =
    carvedBox(roll, outer, 2.8) +
    carvedBox(roll, inner, 0.8) +
    carved(roll, edge, inner.y, edge, inner.y + inner.h, 0.9)
  const marks: Mark[] = [{ path: frame, fill: INK }, ...heart(fold, inner, titles, numeral(leafOf(page)))]
  return { drawing: { width: WIDTH, height, ground: PAPER, marks }, body }
}

/** The size of a text's characters, and the room that each column, or line, takes. */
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
/** Signs that never begin a strip; at its end there is room for one of them in the margin. */
const CLOSING = `${STOPS}”’》〉」』】〕）)>`
const LATIN = '\\w.\\u00c0-\\u024f\\u0300-\\u036f\\u1e00-\\u1eff-'
/**
 * Strips part neither numbers of phones, dates and words in Latin letters, nor a sign from what it opens or closes. Up to eight
 * ideographs of digits may be a date, and part as the squares do that hide one.
 */
const UNIT = new RegExp(
  `[“‘《〈「『【〔（(<]*(?:[${LATIN}]+(?:(?:['’@]|(?<=\\d),(?=\\d{3}))[${LATIN}]+)*|[〇一二三四五六七八九]{9,18}|[^](?:\\.[^])*)[${CLOSING}]*`,
  'gu',
)
/** Signs that columns leave out. */
const QUOTES = new RegExp(`[“”‘「」『』"]|(?<![${LATIN}])['’]|['’](?![${LATIN}])`, 'g')
/** Chinese signs; dates that are hidden have squares. */
const HAN = '\\p{Script=Han}□'
/** Spaces beside numbers and signs, as in "1998 年". Between two names, or two words in Latin letters, one stays. */
const IDLE_SPACE = new RegExp(` (?!(?<=[${HAN}] )[${HAN}]|(?<=[${LATIN}] )[${LATIN}])`, 'gu')
/** Parts what stands in a list: names, and sums of money. */
const WIDE_SPACE = '\u3000'
/** Stops part enough. */
const IDLE_GAP = new RegExp(`(?<=^|[${STOPS}])${WIDE_SPACE}|${WIDE_SPACE}(?=$|[${STOPS}])`, 'g')
/** Columns have dashes instead: in them a hyphen looks like the number 一. Only addresses and words in Latin letters keep theirs. */
const HYPHEN = new RegExp(`${ADDRESS}|(?<!\\p{Script=Latin})[-–－]|[-–－](?!\\p{Script=Latin})`, 'giu')
/** Columns write these as wide as ideographs. */
const wide: Record<string, string> = { '(': '（', ')': '）', '<': '〈', '>': '〉', ' ': WIDE_SPACE }

/** A text as columns write it. */
export const inColumns = (text: string) =>
  inCharacters(
    text
      .replace(QUOTES, '')
      .replace(IDLE_SPACE, '')
      .replace(IDLE_GAP, '')
      .replace(HYPHEN, found => (found.length > 1 ? found : '—')),
  )

/** Sets paragraphs in columns or lines as long as `lengthOf` says. Each begins a new one. */
export function* flow(
  paragraphs: Paragraph[],
  lengthOf: (strip: number) => number,
  type: Type,
  upright: boolean,
): Work<Strip[]> {
  const isStop = (character: string, head: boolean) => upright && !head && STOPS.includes(character)
  // Numbers and words in Latin letters take half the room of a line, but not of a column.
  const widthOf = (character: string, head: boolean) => {
    const step = head ? type.head * 1.06 : type.step
    if (isStop(character, head)) return 0
    return upright || character > '\u00ff' ? step : step / 2
  }
  const strips: Strip[] = []
  let at = 0
  let strip!: Strip
  const begin = () => {
    strips.push((strip = { texts: [], stops: [] }))
    at = 0
  }
  const fits = (width: number) => at + width <= lengthOf(strips.length - 1) + 0.5
  const write = (character: string, head: boolean) => {
    const width = widthOf(character, head)
    // None begins with a gap.
    if ((character === ' ' || character === WIDE_SPACE) && (!at || !fits(width))) return
    if (!fits(CLOSING.includes(character) ? 0 : width)) begin()
    const last = strip.texts.at(-1)
    if (last?.head === head) last.text += character
    else strip.texts.push({ text: character, at, head })
    at += width
  }
  function* set(text: string, head: boolean): Work<void> {
    for (const [unit] of text.matchAll(UNIT)) {
      const last = unit.at(-1)!
      let width = CLOSING.includes(last) ? -widthOf(last, head) : 0
      for (const character of unit) width += widthOf(character, head)
      if (at && !fits(width)) {
        begin()
        yield
      }
      for (const character of unit) {
        if (isStop(character, head)) {
          if (strip.texts.at(-1)?.head === false) strip.stops.push(at)
        } else {
          write(upright ? (wide[character] ?? character) : character, head)
        }
      }
    }
  }
  for (const { head = '', text, indent = 0 } of paragraphs) {
    // In columns a tab, a new line or several spaces leave a gap; lines have no more than a space.
    const [title, told] = [head, text].map(one =>
      legible(one.replace(/\s+/g, space => (upright && space !== ' ' ? WIDE_SPACE : ' '))),
    ) as [string, string]
    begin()
    yield* set(upright ? inColumns(title) : title, true)
    if (title) at += type.step * 0.5
    at += indent * type.step
    yield* set(upright ? inColumns(told) : told, false)
    yield
  }
  return strips
}

/** Lets no heading stand alone at the end of a part of so many strips. */
export function keepHeadings(strips: Strip[], count: number) {
  const isHeading = ({ texts }: Strip) => texts.length > 0 && texts.every(({ head }) => head)
  for (let last = count - 1; last < strips.length; last += count)
    if (isHeading(strips[last]!)) strips.splice(last, 0, { texts: [], stops: [] })
}

/** The room between lines and the frame above and below them. Columns fill it. */
const EDGE = 14

/** The room in which strips follow each other. */
const across = ({ w, h }: Box, upright: boolean) => (upright ? w : h - 2 * EDGE)

/** The number of strips in a box. */
export const stripsIn = (box: Box, { pitch }: Type, upright: boolean) =>
  Math.floor((across(box, upright) + 1) / pitch)

/** A small ring of two curves. */
export const ring = (x: number, y: number, radius = 1.5) =>
  `M${r(x - radius)} ${r(y)}C${r(x - radius)} ${r(y - radius * 1.33)} ${r(x + radius)} ${r(y - radius * 1.33)} ${r(x + radius)} ${r(y)}` +
  `C${r(x + radius)} ${r(y + radius * 1.33)} ${r(x - radius)} ${r(y + radius * 1.33)} ${r(x - radius)} ${r(y)}Z`

/** Draws columns from right to left with rules between them, or lines from above. `pad` keeps their ends off the frame. */
export function drawStrips(box: Box, strips: Strip[], type: Type, upright: boolean, pad: number): Mark[] {
  const { size, step, head } = type
  const count = stripsIn(box, type, upright)
  const pitch = across(box, upright) / count
  const marks: Mark[] = []
  let rings = ''
  strips.forEach(({ texts, stops }, i) => {
    const x = box.x + box.w - pitch * (i + 0.5) - 0.8
    for (const { text, at, head: isHead } of texts) {
      const look = isHead ? { bold: true, colour: INK } : { colour: NOTE }
      const s = isHead ? head : size
      if (upright)
        marks.push(down(text, x, box.y + pad + at, s, { ...look, step: isHead ? head * 1.06 : step }))
      else marks.push({ text, x: box.x + pad + at, y: box.y + EDGE + pitch * (i + 0.72), size: s, ...look })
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
