import type { BookCover } from '@/types/book'
import { lengthOf, PAPER, tenths as r, type Drawing, type Letters, type Shape } from './drawing'
import { down, INK, line, RED, rectangle, WIDTH, type Box } from './layout'

const GOLD = '#e3bd76'
const inside = ({ x, y, w, h }: Box, by: number): Box => ({
  x: x + by,
  y: y + by,
  w: w - 2 * by,
  h: h - 2 * by,
})

/** Text down the middle of a box, as large as it fits. */
function filled(text: string, box: Box, size: number, colour: string, bold = true): Letters[] {
  const count = [...text].length
  if (!count) return []
  const step = Math.min(size * 1.3, box.h / count)
  const fitted = Math.min(size, step / 1.06)
  return [
    down(text, box.x + box.w / 2, box.y + (box.h - (count - 1) * step - fitted) / 2, fitted, {
      colour,
      bold,
      step,
    }),
  ]
}

/** How long a column is, in sizes of its characters. */
const heightOf = (text: string) => [...text].length * 1.06

/** Smaller letters would be hard to read. */
const SMALLEST = 14
/** Between names and other parts of a text, but not before what is said of the one in front. */
const BREAK = /(?<=[\s、，,;；])(?![\s、，,;；]|编|藏板)/

/** A text in one line, or column, as large as that holds it; a long one in several. */
function fitted(text: string, room: number, size: number, measure: (text: string) => number) {
  const one = Math.min(size, room / measure(text))
  if (one >= SMALLEST) return { size: one, lines: text ? [text] : [] }
  const parts = text.split(BREAK)
  const several = Math.min(SMALLEST, ...parts.map(part => room / measure(part.trim())))
  const lines: string[] = []
  for (const part of parts) {
    const longer = (lines.at(-1) ?? '') + part
    if (lines.length && measure(longer.trim()) * several <= room) lines[lines.length - 1] = longer
    else lines.push(part)
  }
  return { size: several, lines: lines.map(one => one.trim()) }
}

/** A text across the middle of a page. Its first line is at 0. */
function across(text: string, room: number, size: number): Letters[] {
  const { lines, size: s } = fitted(text, room, size, part => lengthOf(part, 1))
  return lines.map((one, i) => ({
    text: one,
    x: WIDTH / 2,
    y: i * s * 1.5,
    size: s,
    colour: INK,
    centred: true,
  }))
}

/** The cover: blue cloth, sewn at the book's back, with a slip for the title; or red with gold letters. */
export function cover(
  { type, title = '', volume = '', hall = '' }: BookCover,
  height: number,
  leftBound = false,
): Drawing {
  const marks: (Letters | Shape)[] = []
  const page = { width: WIDTH, height }
  if (type === 101) {
    const frame = inside({ x: 0, y: 0, w: WIDTH, h: height }, 30)
    marks.push(
      { path: rectangle(frame), stroke: GOLD, width: 2.4 },
      { path: rectangle(inside(frame, 7)), stroke: GOLD, width: 0.9 },
      ...filled(title, { x: frame.x, y: frame.y + 60, w: frame.w, h: height * 0.58 }, 56, GOLD),
      ...filled(volume, { x: frame.x, y: height * 0.76, w: frame.w, h: 44 }, 20, GOLD, false),
      ...across(hall, frame.w - 40, 18).map(one => ({ ...one, y: height - 58 + one.y, colour: GOLD })),
    )
    return { ...page, ground: '#7c3026', marks }
  }
  const weave = Array.from({ length: Math.floor(height / 8) }, (_, i) =>
    line(0, i * 8 + 4, WIDTH, i * 8 + 4),
  ).join('')
  /** Moves what is as wide as this to the other side of a book whose back is at its left. */
  const sided = (x: number, w = 0) => (leftBound ? WIDTH - x - w : x)
  const back: Box = { x: sided(WIDTH - 48, 48), y: 0, w: 48, h: height }
  const seam = sided(WIDTH - 48)
  const holes = [0.08, 0.36, 0.64, 0.92].map(share => share * height)
  const slip: Box = { x: sided(34, 96), y: 40, w: 96, h: height * 0.7 }
  const thread = [line(seam, 0, seam, height), ...holes.map(y => line(back.x, y, back.x + back.w, y))].join(
    '',
  )
  marks.push(
    { path: weave, stroke: '#375480', width: 0.8 },
    {
      path:
        rectangle({ ...back, h: holes[0]! }) + rectangle({ ...back, y: holes[3]!, h: height - holes[3]! }),
      fill: '#b5986a',
    },
    { path: thread, stroke: '#f2ead8', width: 3 },
    { path: rectangle({ ...slip, x: slip.x + 3, y: slip.y + 4 }), fill: '#1d2f4c' },
    { path: rectangle(slip), fill: PAPER },
    { path: rectangle(inside(slip, 6)), stroke: '#c0a062', width: 1.8 },
    ...filled(title, { ...slip, y: slip.y + 20, h: slip.h - (volume ? 96 : 40) }, 56, INK),
    ...(volume
      ? [
          {
            path: line(slip.x + 20, slip.y + slip.h - 68, slip.x + slip.w - 20, slip.y + slip.h - 68),
            stroke: INK,
            width: 1.2,
          },
        ]
      : []),
    ...filled(volume, { ...slip, y: slip.y + slip.h - 60, h: 48 }, 19, INK, false),
  )
  return { ...page, ground: '#2f4a73', marks }
}

/** A dragon that climbs the left edge of a page and looks to its middle: 110 by 330. */
const dragon: Shape[] = [
  { path: 'M58 104C10 140 84 176 60 224C36 272 26 290 62 316', stroke: '#d8b35e', width: 25 },
  { path: 'M58 104C10 140 84 176 60 224C36 272 26 290 62 316', stroke: '#b5432e', width: 19 },
  { path: 'M58 104C10 140 84 176 60 224C36 272 26 290 62 316', stroke: '#cf7550', width: 5 },
  { path: 'M62 316C90 336 84 360 58 362', stroke: '#b5432e', width: 11 },
  { path: 'M58 362C40 364 34 350 42 344', stroke: '#b5432e', width: 5 },
  {
    path: 'M44 152L22 160M22 160L12 154M22 160L10 162M22 160L16 170M66 196L90 202M90 202L100 194M90 202L102 202M90 202L96 212M42 272L24 284M24 284L12 280M24 284L14 290M24 284L24 296',
    stroke: '#b5432e',
    width: 5,
  },
  { path: 'M52 76C40 67 35 56 36 44M38 58L28 52M60 70C55 59 54 49 58 38', stroke: '#c99a4e', width: 4 },
  {
    path: 'M44 108C30 92 40 70 62 70C76 70 80 78 94 78C104 78 108 86 104 92L82 96L102 102C100 112 86 114 76 110C68 118 54 118 44 108Z',
    fill: '#b5432e',
  },
  { path: 'M62 84C62 78 71 78 71 84C71 90 62 90 62 84Z', fill: '#fff3d6' },
  { path: 'M65 84C65 81 69 81 69 84C69 87 65 87 65 84Z', fill: INK },
]

/** The dragon at a place, or its mirror image. */
const dragonAt = (x: number, y: number, size: number, mirrored: boolean): Shape[] =>
  dragon.map(({ path, width, ...shape }) => ({
    ...shape,
    ...(width && { width: width * size }),
    path: path.replace(
      /([\d.]+) ([\d.]+)/g,
      (_, a, b) => `${r(x + (mirrored ? -a : +a) * size)} ${r(y + b * size)}`,
    ),
  }))

/** When, what, and whose the book is. */
export function titlePage(
  {
    innerType,
    innerTitle = '',
    innerVolume = '',
    innerHall = '',
    mainEditor = '',
    innerEditDate = '',
  }: BookCover,
  height: number,
): Drawing {
  const frame = inside({ x: 0, y: 0, w: WIDTH, h: height }, 34)
  const inner = inside(frame, 9)
  const columns = [0.28, 0.72].map(share => inner.x + inner.w * share) as [number, number]
  const plain = { ...inner, y: inner.y + 34, h: inner.h - 68 }
  const middle = { ...plain, x: columns[0], w: columns[1] - columns[0] }
  const border: Shape[] = [
    { path: rectangle(frame), stroke: RED, width: 5 },
    { path: rectangle(inner), stroke: RED, width: 1.4 },
  ]
  const page = { width: WIDTH, height, ground: '#f6e2b4' }
  const joined = (texts: string[]) => texts.filter(Boolean).join('　')
  const made = joined([mainEditor && `${mainEditor}　编`, innerHall && `${innerHall}　藏板`])

  if (innerType === 2) {
    const above = across(joined([innerEditDate, innerVolume]), inner.w - 24, 20)
    const below = across(made, inner.w - 24, 18)
    const [high, low] = [above, below].map(lines => lines.at(-1)?.y ?? 0) as [number, number]
    const size = 0.86
    const top = height / 2 - 200 * size
    return {
      ...page,
      marks: [
        ...border,
        ...dragonAt(inner.x + 6, top, size, false),
        ...dragonAt(inner.x + inner.w - 6, top, size, true),
        ...above.map(one => ({ ...one, y: inner.y + 42 + one.y })),
        ...filled(innerTitle, { ...middle, y: inner.y + 66 + high, h: inner.h - 136 - high - low }, 64, INK),
        ...below.map(one => ({ ...one, y: inner.y + inner.h - 28 - low + one.y })),
      ],
    }
  }
  const beside = fitted(joined([innerVolume, made]).replace(/[\s、，,;；]+/g, '　'), plain.h, 23, heightOf)
  const room = columns[0] - inner.x
  const width = room / beside.lines.length
  // One column stands in the middle; several begin at the same height.
  const high = (text: string) => (width < room ? heightOf(text) * beside.size : plain.h)
  return {
    ...page,
    marks: [
      ...border,
      { path: columns.map(x => line(x, inner.y, x, inner.y + inner.h)).join(''), stroke: RED, width: 1.4 },
      ...filled(innerTitle, middle, 70, INK),
      ...filled(
        innerEditDate,
        { ...plain, x: columns[1], w: inner.x + inner.w - columns[1], h: plain.h * 0.6 },
        25,
        INK,
        false,
      ),
      ...beside.lines.flatMap((text, i) =>
        filled(
          text,
          { ...plain, x: columns[0] - width * (i + 1), w: width, h: high(text) },
          beside.size,
          INK,
          false,
        ),
      ),
    ],
  }
}
