import type { BookCover } from '@/types/book'
import { lengthOf, PAPER, tenths as r, type Drawing, type Letters, type Shape } from './drawing'
import { down, inColumns, INK, line, RED, rectangle, WIDTH, type Box } from './layout'

const GOLD = '#e3bd76'
const inside = ({ x, y, w, h }: Box, by: number): Box => ({
  x: x + by,
  y: y + by,
  w: w - 2 * by,
  h: h - 2 * by,
})

/** Text down the middle of a box, as large as it fits. */
function filled(text: string, box: Box, size: number, colour: string, bold = true): Letters[] {
  const written = inColumns(text)
  const count = [...written].length
  if (!count) return []
  const step = Math.min(size * 1.3, box.h / count)
  const fitted = Math.min(size, step / 1.06)
  return [
    down(written, box.x + box.w / 2, box.y + (box.h - (count - 1) * step - fitted) / 2, fitted, {
      colour,
      bold,
      step,
    }),
  ]
}

/** The length of a column, in sizes of its characters. */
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

/** The size of a volume's name on the cover. */
const VOLUME = 24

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
      ...across(volume, frame.w - 40, VOLUME).map(one => ({
        ...one,
        y: height * 0.81 + one.y,
        colour: GOLD,
      })),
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
  const high = Math.min(heightOf(volume) * VOLUME, 100)
  const foot: Box = { ...slip, y: slip.y + slip.h - 14 - high, h: high }
  const below = fitted(volume, high, VOLUME, heightOf)
  const pitch = Math.min(below.size * 1.3, (slip.w - 12) / below.lines.length)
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
    ...filled(title, { ...slip, y: slip.y + 20, h: slip.h - (volume ? 48 + high : 40) }, 56, INK),
    ...(volume
      ? [
          {
            path: line(foot.x + 20, foot.y - 8, foot.x + foot.w - 20, foot.y - 8),
            stroke: INK,
            width: 1.2,
          },
        ]
      : []),
    ...below.lines.flatMap((text, i, { length }) =>
      filled(text, { ...foot, x: foot.x + pitch * ((length - 1) / 2 - i) }, below.size, INK, false),
    ),
  )
  return { ...page, ground: '#2f4a73', marks }
}

/** A path with all its points in other places. */
const moved = (path: string, x: (from: number) => number, y: (from: number) => number) =>
  path.replace(/([\d.]+) ([\d.]+)/g, (_, a, b) => `${r(x(+a))} ${r(y(+b))}`)

/** A dragon's head that looks to the right, 78 wide. What the knife cuts out of it runs the other way round. */
const HEAD =
  'M0 110L0 92C5 88 6 82 0 74C8 75 10 68 2 59C10 60 11 46 20 41' +
  'C18 31 12 27 0 27C7 20 12 19 17 21C17 13 14 8 9 2C21 5 26 14 26 25C29 30 30 34 30 38' +
  'C35 36 39 39 41 42C47 46 54 46 60 43C66 40 65 33 60 33C57 33 56 35 56 37C52 29 60 23 67 27C79 34 78 49 68 55' +
  'L65 64L61 57L51 57L48 63L45 57C39 57 36 60 37 65L58 74C64 75 66 72 68 69' +
  'C72 78 65 87 54 85C53 91 46 98 34 98C41 93 42 87 40 82C26 82 7 92 7 110Z' +
  'M21 50C25 56 34 57 42 54C36 48 27 46 21 50ZM27 51C27 46 35 46 35 51C35 57 27 57 27 51Z' +
  'M22 58C13 63 11 74 17 84C16 75 17 66 22 58Z'
/** One turn of the dragon's body: down, across, and back up into a scroll. The next one mirrors it. */
const TURN = 'M0 0L0 3L3 3L3 1L1 1L1 2L2 2'

/** Two dragons that face each other, as on carved doors. Their bodies take as many turns as there is room for. */
function dragons({ x, y, w, h }: Box): Shape[] {
  const [neck, width] = [92, 7]
  const count = Math.max(1, Math.round((h - neck) / 66))
  const wide = (78 - width) / 3
  const high = (h - neck - width / 2) / (count * 3)
  const body = Array.from({ length: count }, (_, i) =>
    moved(
      TURN,
      a => width / 2 + wide * (i % 2 ? 3 - a : a),
      b => neck + high * (i * 3 + b),
    ),
  ).join('')
  const both = (path: string) =>
    [(a: number) => x + a, (a: number) => x + w - a].map(to => moved(path, to, b => y + b)).join('')
  return [
    { path: both(body), stroke: RED, width },
    { path: both(HEAD), fill: RED },
  ]
}

/** The page that tells the book's year, title and family. */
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
  // A committee has 编 in its name, and 欧阳修 has 修.
  const isSaid = /([编編纂撰辑輯]|[主重续續]修)(?!.*[会會部组組]$)/.test(mainEditor)
  const made = joined([
    mainEditor && (isSaid ? mainEditor : `${mainEditor}　编`),
    innerHall && (/藏[板版]?$/.test(innerHall) ? innerHall : `${innerHall}　藏板`),
  ])

  if (innerType === 2) {
    const above = across(joined([innerEditDate, innerVolume]), inner.w - 24, 20)
    const below = across(made, inner.w - 24, 18)
    const [high, low] = [above, below].map(lines => (lines.length ? lines.at(-1)!.y + 58 : 0)) as [
      number,
      number,
    ]
    const doors = { ...inner, y: inner.y + high, h: inner.h - high - low }
    const between = { ...doors, x: middle.x, w: middle.w }
    return {
      ...page,
      marks: [
        ...border,
        { path: rectangle(doors) + rectangle(between), stroke: RED, width: 1.4 },
        ...dragons(inside(doors, 6)),
        ...above.map(one => ({ ...one, y: inner.y + 36 + one.y })),
        ...filled(innerTitle, inside(between, 12), 64, INK),
        ...below.map(one => ({ ...one, y: doors.y + doors.h + 35 + one.y })),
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
