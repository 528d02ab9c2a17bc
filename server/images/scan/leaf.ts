/**
 * Leaves of an old printed genealogy. Lengths on a picture of 750 x 1200.
 *
 * `words`, `chart`, `front` and `view` are what they say or show. `scan` draws that as a scanner sees it, with all that has
 * happened to the paper since; `reprint` sets it anew.
 */
import { numeral } from '../../base/numerals'
import { seededRandom } from '../../base/random'
import { PAPER, svgShape, type Drawing, type Letters, type Shape } from '../../book/drawing'
import { ring } from '../../book/layout'

type Roll = () => number

interface Area {
  x: number
  y: number
  w: number
  h: number
}

/** A piece of wooden type, by its middle. */
interface Sign {
  sign: string
  x: number
  y: number
  size: number
}

/** The printed part of a page, and the red marks of a reader's brush. */
interface Drawn {
  ink: (Sign | Shape)[]
  red?: string[]
}

export type Content = (area: Area, roll: Roll) => Drawn

export interface Person {
  name: string
  sons?: Person[]
}

/** A piece of a text; several of its fields follow each other in this order. */
export interface Run {
  /** Begins a new column. */
  next?: true
  /** Leaves places empty. */
  drop?: number
  big?: string
  /** In two thin rows beside each other. */
  note?: string
}

export interface Leaf {
  /** The book's title on the centre strip; the part and the leaf's number stand below it. */
  title: string
  part?: string
  leaf?: string
  /** The leaf's second side, folded at the right. */
  back?: boolean
  /** Gives the leaf its own irregularities. */
  seed: number
  /** Gives the volume its worm holes and water stains, which keep their places from leaf to leaf. */
  age: number
  seal?: [x: number, y: number, size: number, text: string]
}

const W = 750
const H = 1200
const EDGE = 18 // where the sheet ends at its fold
const HEART = 27 // what the fold leaves of the centre strip
const TOP = 92
const BOTTOM = 1128
const BORDER = 690

const INK = '#221a14'
const RED = '#b0331f'
// The Korean cut keeps the old shapes of the signs.
const OLD = "'Noto Serif CJK KR', 'Songti TC', 'Noto Serif CJK TC', serif"

type Point = [x: number, y: number]

const r = (n: number) => Math.round(n * 100) / 100

/** Type as it was set: never quite upright, never quite in line, inked as it happens. */
function inked(roll: Roll, { x, y, size, sign }: Sign) {
  const ink = roll()
  const place = `translate(${r(x + (roll() - 0.5) * size * 0.05)} ${r(y + (roll() - 0.5) * size * 0.05)}) rotate(${r((roll() - 0.5) * 3.4)}) scale(1 .95)`
  const heavy = ink > 0.86 ? ` stroke="${INK}" stroke-width="${r(size * 0.026)}"` : ''
  return `<text transform="${place}" y="${r(size * 0.37)}" font-size="${r(size * (0.98 + roll() * 0.05))}"${heavy} opacity="${r(0.8 + ink * 0.2)}">${sign}</text>`
}
const column = (x: number, top: number, size: number, text: string, step = size * 1.08) =>
  [...text].flatMap((sign, i): Sign[] =>
    sign === '　' ? [] : [{ sign, x, y: top + step * (i + 0.5), size }],
  )

/** A line of the frame: a strip of wood that bends a little. */
function strip(roll: Roll, x1: number, y1: number, x2: number, y2: number, width: number): Shape {
  const down = Math.abs(x1 - x2) < Math.abs(y1 - y2)
  const n = Math.max(2, Math.round(Math.abs(down ? y2 - y1 : x2 - x1) / 60))
  let bend = 0
  const edge = (side: number) =>
    Array.from({ length: n + 1 }, (_, i): Point => {
      bend += (roll() - 0.5) * 0.5
      const off = (side * width) / 2 + bend * 0.4 + (roll() - 0.5) * width * 0.18
      const x = x1 + ((x2 - x1) * i) / n
      const y = y1 + ((y2 - y1) * i) / n
      return down ? [x + off, y] : [x, y + off]
    })
  const outline = [...edge(-1), ...edge(1).reverse()]
  return { path: `M${outline.map(([x, y]) => `${r(x)} ${r(y)}`).join('L')}Z`, fill: INK }
}
const rules = (roll: Roll, { x, y, w, h }: Area, count: number) =>
  Array.from({ length: count - 1 }, (_, i) => {
    const at = x + (w / count) * (i + 1)
    return strip(roll, at, y - 3 + roll() * 6, at + (roll() - 0.5) * 2, y + h + 3 - roll() * 6, 1.5)
  })

/** Text in ruled columns from right to left. Where it has "。", a reader put a red ring. */
export const words =
  (runs: Run[], { columns = 9, size = 50, note = 27.5 } = {}): Content =>
  (area, roll) => {
    const { x, y, w, h } = area
    const wide = w / columns
    const step = h / Math.floor(h / (size * 1.08))
    const small = h / Math.floor(h / (note * 1.07))
    const ink: Drawn['ink'] = rules(roll, area, columns)
    const red: string[] = []
    let at = 0
    let top = y
    const X = () => x + w - wide * (at + 0.5)
    const turn = () => {
      at++
      top = y
    }
    for (const run of runs) {
      if (run.next && top > y) turn()
      top += (run.drop ?? 0) * step
      for (const sign of run.big ?? '') {
        if (sign === '。') {
          red.push(ring(X() + size * 0.52 + roll() * 2, top - 5 + roll() * 3, 6 * (0.9 + roll() * 0.3)))
          continue
        }
        if (top + step > y + h + 1) turn()
        if (at >= columns) return { ink, red }
        ink.push({ sign, x: X(), y: top + step / 2, size })
        top += step
      }
      const rest = [...(run.note ?? '')]
      while (rest.length) {
        const room = Math.floor((y + h - top + 2) / small)
        if (room < 2) turn()
        if (at >= columns) return { ink, red }
        if (room < 2) continue
        const rows = Math.min(room, Math.ceil(rest.length / 2))
        rest.splice(0, rows * 2).forEach((sign, i) => {
          const x = X() + (i < rows ? 1 : -1) * wide * 0.215
          ink.push({ sign, x, y: top + small * ((i % rows) + 0.5), size: note })
        })
        top += rows * small + 5
      }
    }
    return { ink, red }
  }

interface Spot {
  person: Person
  level: number
  sons: Spot[]
  at: number
}

/** Five generations from `first` on, hung on red threads; a father hangs midway over his sons. */
export const chart =
  (root: Person, first: number): Content =>
  (area, roll) => {
    const side = 58
    const x = area.x
    const w = area.w - side
    const row = area.h / 5
    const ink: Drawn['ink'] = [strip(roll, x + w, area.y - 6, x + w - 1, area.y + area.h + 5, 2)]
    const red: string[] = []
    let free = 0
    const all: Spot[] = []
    const put = (person: Person, level: number): Spot => {
      const sons = level < 4 ? (person.sons ?? []).map(son => put(son, level + 1)) : []
      const at = sons.length ? (sons[0]!.at + sons.at(-1)!.at) / 2 : free++
      const spot = { person, level, sons, at }
      all.push(spot)
      return spot
    }
    put(root, 0)
    const size = Math.min(58, (w / free) * 0.82)
    const X = (spot: Spot) => x + w - (w / free) * (spot.at + 0.5)
    const top = (level: number) => area.y + row * level + (row - size * 2.2) / 2 + 8
    for (const spot of all) {
      ink.push(...column(X(spot), top(spot.level), size, spot.person.name))
      if (!spot.sons.length) continue
      const bar = top(spot.level + 1) - 22
      const xs = spot.sons.map(X)
      red.push(
        `M${r(X(spot))} ${r(top(spot.level) + size * 2.3)}L${r(X(spot) + 1)} ${r(bar)}M${r(xs[0]! + 1)} ${r(bar - 1)}L${r(xs.at(-1)! - 1)} ${r(bar + 1)}`,
        ...xs.map(sx => `M${r(sx)} ${r(bar)}v16`),
      )
    }
    for (let i = 0; i < 5; i++) {
      const label = `第${numeral(first + i)}世`
      ink.push(...column(x + w + side / 2 + 2, area.y + row * i + (row - label.length * 36) / 2, 32, label))
    }
    return { ink, red }
  }

/** The leaf that opens a book: when, what, and who keeps the blocks. */
export const front =
  (year: string, title: string, keeper: string): Content =>
  (area, roll) => {
    const { x, y, w, h } = area
    const a = x + w * 0.235
    const b = x + w * 0.765
    const ink = [
      strip(roll, a, y - 4, a - 1, y + h + 2, 2.4),
      strip(roll, b, y - 2, b + 1, y + h + 4, 2.4),
      ...column(x + w / 2, y + 26, 214, title, (h - 52) / title.length),
      ...column(x + w * 0.885, y + 40, 66, year, 84),
      ...column(x + w * 0.115, y + h - keeper.length * 84 - 40, 66, keeper, 84),
    ]
    return { ink }
  }

/** The hall between its trees, cut in lines. */
export const view =
  (title: string): Content =>
  ({ x, y, w, h }, roll) => {
    const lines: Shape[] = []
    const line = (path: string, width = 4) => lines.push({ path, stroke: INK, width })
    const mid = x + w / 2
    const ground = y + h * 0.7
    // Hills: uneven ridges, one behind the other, with cuts down their shady sides
    const ridges: [foot: number, peaks: Point[]][] = [
      [
        0.4,
        [
          [0, 40],
          [70, 118],
          [112, 84],
          [176, 196],
          [226, 132],
          [282, 168],
          [352, 70],
          [420, 96],
          [w * 0.78, 24],
        ],
      ],
      [
        0.47,
        [
          [w * 0.42, 0],
          [w * 0.5, 66],
          [w * 0.57, 44],
          [w * 0.67, 150],
          [w * 0.74, 104],
          [w * 0.82, 128],
          [w * 0.92, 58],
          [w, 74],
        ],
      ],
    ]
    for (const [foot, peaks] of ridges) {
      const base = y + h * foot
      const points = peaks.map(([px, high]): Point => [x + px, base - high])
      const between = (a: Point, b: Point) => `${r((a[0] * 2 + b[0]) / 3)} ${r((a[1] * 2 + b[1]) / 3)}`
      line(
        `M${points[0]!.join(' ')}${points
          .slice(1, -1)
          .map((p, i) => `L${between(p, points[i]!)}Q${r(p[0])} ${r(p[1])} ${between(p, points[i + 2]!)}`)
          .join('')}L${points.at(-1)!.join(' ')}`,
        4.5,
      )
      points.slice(0, -1).forEach(([px, py], i) => {
        const [qx, qy] = points[i + 1]!
        for (let k = 0; k < 5 && qy > py; k++) {
          const t = (k + 0.4) / 5
          line(
            `M${r(px + (qx - px) * t)} ${r(py + (qy - py) * t + 16)}q${r(-8 - roll() * 6)} ${r(12 + roll() * 8)} ${r(-3 - roll() * 8)} ${r(26 + roll() * 34)}`,
            2.4,
          )
        }
      })
    }
    // The hall: a middle house and two wings, tile upon tile
    const house = (cx: number, base: number, wide: number, high: number, door = false) => {
      const eaves = base - high
      const ridge = eaves - high * 0.62
      const a = cx - wide / 2
      const b = cx + wide / 2
      line(`M${a} ${base}V${eaves}M${b} ${base}V${eaves}M${a - 14} ${base}H${b + 14}`)
      line(
        `M${a - 22} ${eaves + 6}Q${a + 4} ${eaves - 10} ${a + 12} ${ridge}M${b + 22} ${eaves + 6}Q${b - 4} ${eaves - 10} ${b - 12} ${ridge}M${a - 22} ${eaves + 6}Q${cx} ${eaves + 16} ${b + 22} ${eaves + 6}`,
      )
      line(
        `M${a - 20} ${ridge - 28}Q${a - 2} ${ridge - 4} ${a + 14} ${ridge}Q${cx} ${ridge + 16} ${b - 14} ${ridge}Q${b + 2} ${ridge - 4} ${b + 20} ${ridge - 28}`,
        9,
      )
      const n = Math.round(wide / 15)
      for (let i = 1; i < n; i++) {
        const t = i / n
        line(
          `M${r(a + 12 + (wide - 24) * t)} ${r(ridge + 9)}L${r(a - 18 + (wide + 36) * t)} ${r(eaves + 7)}`,
          2.4,
        )
      }
      if (door) {
        line(
          `M${cx - 34} ${base}V${eaves + 26}H${cx + 34}V${base}M${cx} ${eaves + 26}V${base}M${cx - 58} ${eaves + 14}V${base}M${cx + 58} ${eaves + 14}V${base}`,
        )
        line(
          `M${cx - 108} ${eaves + 46}h30v30h-30ZM${cx + 78} ${eaves + 46}h30v30h-30ZM${cx - 93} ${eaves + 46}v30M${cx + 93} ${eaves + 46}v30`,
          2.6,
        )
      }
    }
    house(mid - 176, ground - 6, 96, 74)
    house(mid + 176, ground - 6, 96, 74)
    house(mid, ground, 244, 104, true)
    line(`M${mid - 40} ${ground + 14}h80M${mid - 48} ${ground + 28}h96M${mid - 56} ${ground + 42}h112`, 3)
    // Two banyans: leaves as small arcs, roots that hang
    const trees: [at: number, size: number][] = [
      [x + 74, 1],
      [x + w - 72, 1.08],
    ]
    for (const [tx, s] of trees) {
      line(
        `M${tx - 14} ${ground + 40}q14-60-10-130M${tx + 16} ${ground + 40}q-16-60 12-130M${tx} ${ground + 20}q-4-50 2-100`,
        4.5,
      )
      for (let i = 0; i < 76; i++) {
        const a = roll() * 6.283
        const d = Math.sqrt(roll())
        line(
          `M${r(tx + Math.cos(a) * 74 * s * d - 9)} ${r(ground - 150 + Math.sin(a) * 74 * s * d)}q9-13 18 0`,
          3,
        )
      }
      for (let i = 0; i < 6; i++)
        line(`M${r(tx - 56 + i * 22)} ${r(ground - 84 + roll() * 10)}v${r(30 + roll() * 40)}`, 2)
    }
    // Water
    for (let i = 0; i < 13; i++) {
      const wy = ground + 92 + i * 15
      let d = `M${r(x + roll() * 60)} ${r(wy)}`
      for (let k = 0; k < 5 + Math.floor(roll() * 5); k++)
        d += `q${r(16 + roll() * 8)}-9 ${r(36 + roll() * 18)} 0`
      line(d, 2.4)
    }
    return { ink: [...lines, ...column(x + w - 44, y + 24, 54, title, 62)] }
  }

/** The way a worm went: one round bite after the other. */
function worm(roll: Roll, x: number, y: number, way: number, length: number, size: number) {
  let out = ''
  let turn = 0
  for (let i = 0; i < length; i++) {
    turn = turn * 0.8 + (roll() - 0.5) * 0.5
    way += turn
    x += Math.cos(way) * size * 0.7
    y += Math.sin(way) * size * 0.7
    out += `<circle cx="${r(x)}" cy="${r(y)}" r="${r(size * (0.66 + roll() * 0.5))}"/>`
  }
  return out
}

/** Where water stood: a blot that the filter frays. */
function tide(roll: Roll, x: number, y: number, rx: number, ry: number) {
  const n = 12
  const points = Array.from({ length: n }, (_, i): Point => {
    const a = (i / n) * 2 * Math.PI
    const s = 0.84 + roll() * 0.32
    return [x + Math.cos(a) * rx * s, y + Math.sin(a) * ry * s]
  })
  const mid = ([ax, ay]: Point, [bx, by]: Point) => `${r((ax + bx) / 2)} ${r((ay + by) / 2)}`
  return `M${mid(points.at(-1)!, points[0]!)}${points.map((p, i) => `Q${r(p[0])} ${r(p[1])} ${mid(p, points[(i + 1) % n]!)}`).join('')}Z`
}

const seals = (x: number, y: number, size: number, text: string) => {
  const rows = Math.ceil(text.length / 2)
  return `<g transform="translate(${x} ${y}) rotate(-1.6)" fill="${RED}"><rect width="${size}" height="${(size / 2) * rows}" rx="3" fill="none" stroke="${RED}" stroke-width="4"/>${[
    ...text,
  ]
    .map(
      (sign, i) =>
        `<text transform="translate(${r(size * (i < rows ? 0.73 : 0.27))} ${r((size / 2) * ((i % rows) + 0.5))})" y="${r(size * 0.155)}" font-size="${r(size * 0.43)}">${sign}</text>`,
    )
    .join('')}</g>`
}

/** Noise is what takes long to draw, so a small piece of it covers the leaf like tiles. */
const noise = (seed: number, often: string, octaves: number, [w, h] = [250, 300], result = 'noise') =>
  `<feTurbulence type="fractalNoise" stitchTiles="stitch" baseFrequency="${often}" numOctaves="${octaves}" seed="${seed}" x="0" y="0" width="${w}" height="${h}"/><feTile result="${result}"/>`
const BROAD: [number, number] = [375, 600]
const defs = (seed: number) => `<defs>
<linearGradient id="sheet" x2="1" y2=".1"><stop stop-color="#e0cba2"/><stop offset=".05" stop-color="#ecdcba"/><stop offset=".3" stop-color="#f4e9d0"/><stop offset=".8" stop-color="#f0e4c8"/><stop offset="1" stop-color="#e4d2ac"/></linearGradient>
<linearGradient id="high" x2="0" y2="1"><stop stop-color="#a87b3e" stop-opacity=".2"/><stop offset=".05" stop-color="#a87b3e" stop-opacity=".06"/><stop offset=".2" stop-color="#a87b3e" stop-opacity="0"/><stop offset=".86" stop-color="#a87b3e" stop-opacity="0"/><stop offset="1" stop-color="#8d6230" stop-opacity=".32"/></linearGradient>
<linearGradient id="gutter"><stop stop-color="#4a331c" stop-opacity="0"/><stop offset=".6" stop-color="#4a331c" stop-opacity=".12"/><stop offset=".9" stop-color="#3a2614" stop-opacity=".4"/><stop offset="1" stop-color="#22150a" stop-opacity=".74"/></linearGradient>
<pattern id="laid" width="88" height="6" patternUnits="userSpaceOnUse"><path d="M0 1h88" stroke="#8c6a3a" stroke-width=".9" opacity=".1"/><path d="M4 0v6" stroke="#8c6a3a" stroke-width="1.400" opacity=".1"/></pattern>
<filter id="cloud" x="0" y="0" width="${W}" height="${H}" filterUnits="userSpaceOnUse" color-interpolation-filters="sRGB">${noise(seed, '.008 .012', 4, BROAD)}<feColorMatrix values="0 0 0 0 .55 0 0 0 0 .38 0 0 0 0 .16 0.62 0 0 0 -.25"/></filter>
<filter id="print" x="0" y="0" width="${W}" height="${H}" filterUnits="userSpaceOnUse" color-interpolation-filters="sRGB">${noise(seed + 1, '.075', 3, undefined, 'knife')}<feDisplacementMap in="SourceGraphic" in2="knife" scale="3" xChannelSelector="R" yChannelSelector="G"/><feGaussianBlur stdDeviation=".75"/><feComponentTransfer result="cut"><feFuncA type="linear" slope="1.900" intercept="-.26"/></feComponentTransfer>${noise(seed + 5, '.009 .014', 2, BROAD)}<feColorMatrix values="0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 1.700 0 0 0 .12" result="hand"/>${noise(seed + 9, '.05 .3', 3)}<feColorMatrix values="0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 4.600 0 0 -.8" result="plank"/><feComposite in="cut" in2="hand" operator="in"/><feComposite in2="plank" operator="in"/></filter>
<filter id="soak" x="0" y="0" width="${W}" height="${H}" filterUnits="userSpaceOnUse">${noise(seed + 2, '.03', 3)}<feDisplacementMap in="SourceGraphic" in2="noise" scale="22"/></filter>
<filter id="press" x="0" y="0" width="${W}" height="${H}" filterUnits="userSpaceOnUse">${noise(seed + 4, '.16', 3)}<feDisplacementMap in="SourceGraphic" in2="noise" scale="2.600" result="d"/><feColorMatrix in="noise" values="0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 0 5 0 0 -1.300" result="m"/><feComposite in="d" operator="in" in2="m"/></filter>
<filter id="far"><feGaussianBlur stdDeviation="1.700"/></filter>`

/** Prints one side of a sheet, which is folded so far from the picture's edge: its frame, its centre strip, and the content. */
function printed(content: Content, { title, part = '', leaf = '', back }: Leaf, roll: Roll, edge: number) {
  const fold = edge + HEART
  const area = {
    x: back ? W - BORDER + 12 : fold + 4,
    y: TOP + 14,
    w: BORDER - fold - 16,
    h: BOTTOM - TOP - 28,
  }
  const { ink, red = [] } = content(area, roll)

  const X = (x: number) => (back ? W - x : x)
  // The frame is laid of strips, so its corners never close.
  const lay = (x1: number, y1: number, x2: number, y2: number, width: number) =>
    strip(roll, X(x1), y1, X(x2), y2, width)
  const tail = TOP + 300
  const frame = [
    lay(0, TOP, BORDER - 2, TOP + 2, 7.5),
    lay(0, BOTTOM, BORDER - 5, BOTTOM - 1, 7.5),
    lay(BORDER + 3, TOP + 5, BORDER + 1, BOTTOM - 3, 7.5),
    lay(0, TOP + 10, BORDER - 11, TOP + 11, 1.8),
    lay(0, BOTTOM - 10, BORDER - 10, BOTTOM - 10, 1.8),
    lay(BORDER - 8, TOP + 14, BORDER - 9, BOTTOM - 13, 1.8),
    lay(fold, TOP + 13, fold - 1, BOTTOM - 12, 2),
    {
      path: `M${X(0)} ${tail}H${X(fold)}V${tail + 62}Q${X(fold - 20)} ${tail + 46} ${X(edge)} ${tail + 30}H${X(0)}Z`,
      fill: INK,
    },
  ]
  // The fold goes through the centre strip, which leaves half of every sign there.
  const strips = [
    ...column(X(edge), TOP + 24, 37, title, 41),
    ...column(X(edge), TOP + 386, 31, part, 35),
    ...column(X(edge), TOP + 720, 31, leaf, 35),
  ]
  return { frame: [...frame, ...strips], ink, red }
}

/** Signs that follow each other down a column are one text, which can be found and copied. */
function textsOf(marks: Drawn['ink']) {
  const texts: (Letters & { end: number })[] = []
  for (const mark of marks) {
    if (!('sign' in mark)) continue
    const { sign, x, y, size } = mark
    const last = texts.at(-1)
    const step = last && y - last.end
    const follows = last?.x === x && last.size === size && step! > 0 && step! < size * 2
    if (follows && ([...last.text].length === 1 || Math.abs(last.step! - step!) < 0.1))
      Object.assign(last, { text: last.text + sign, step, end: y })
    else
      texts.push({ text: sign, x, y: y - size / 2, size, colour: INK, bold: size > 30, step: size, end: y })
  }
  return texts.map(({ end: _, ...text }): Letters => text)
}

/** The leaf as it came from the press, on clean paper. */
export function reprint(content: Content, leaf: Leaf): Drawing {
  const { frame, ink, red } = printed(content, leaf, seededRandom(leaf.seed), 0)
  const marks = [...frame, ...ink]
  return {
    width: W,
    height: H,
    ground: PAPER,
    marks: [
      ...marks.filter(mark => 'path' in mark),
      ...textsOf(marks),
      ...red.map(path => ({ path, stroke: RED, width: 2.8 })),
    ],
  }
}

export function scan(content: Content, leaf: Leaf) {
  const { back = false, seed, age, seal } = leaf
  const roll = seededRandom(seed)
  const flip = back ? ` transform="translate(${W} 0) scale(-1 1)"` : ''
  const { frame, ink, red } = printed(content, leaf, roll, EDGE)
  const drawn = (marks: Drawn['ink']) =>
    marks.map(mark => ('sign' in mark ? inked(roll, mark) : svgShape(mark))).join('')

  // Worms and water went through the whole volume: their traces keep their places from leaf to leaf.
  const time = seededRandom(age)
  const eaten =
    worm(time, 548, 62, 1.1, 30, 4.6) +
    worm(time, 250, 322, 2.4, 22, 4) +
    worm(time, 262, 336, 0.4, 9, 3.6) +
    worm(time, 128, 850, 1.7, 46, 4.6) +
    worm(time, 640, 960, 4.4, 26, 4.2) +
    worm(time, 420, 1090, 0.3, 20, 4) +
    Array.from({ length: 7 }, () =>
      worm(time, 60 + time() * 600, 60 + time() * 1080, 0, 1, 2.6 + time() * 2.6),
    ).join('')
  const specks = Array.from(
    { length: 40 },
    () =>
      `<circle cx="${r(roll() * W)}" cy="${r(roll() * H)}" r="${r(0.8 + roll() ** 3 * 4)}" opacity="${r(0.12 + roll() * 0.26)}"/>`,
  ).join('')
  const straw = Array.from({ length: 70 }, () => {
    const a = roll() * 6.3
    const l = 4 + roll() * 12
    return `M${r(roll() * W)} ${r(roll() * H)}q${r(Math.cos(a) * l * 0.5 + roll() * 3)} ${r(Math.sin(a) * l * 0.5)} ${r(Math.cos(a) * l)} ${r(Math.sin(a) * l)}`
  }).join('')
  const stain = tide(time, 30, 50, 190, 230)
  const low = tide(time, 640, 1190, 260, 120)

  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${W} ${H}" font-family="${OLD}" font-weight="700" text-anchor="middle">${defs(seed)}
<clipPath id="leaf"><path d="${back ? `M0 0H${W - EDGE}V${H}H0Z` : `M${EDGE} 0H${W}V${H}H${EDGE}Z`}"/></clipPath></defs>
<g${flip}><path d="M0 0H${EDGE}V${H}H0Z" fill="#6b4e2a"/><path d="M3 0V${H}M8 0V${H}M12.500 0V${H}" stroke="#dcc598" stroke-width="2.600"/></g>
<g clip-path="url(#leaf)">
<g${flip}><rect width="${W}" height="${H}" fill="url(#sheet)"/></g><rect width="${W}" height="${H}" fill="url(#high)"/><rect width="${W}" height="${H}" fill="url(#laid)"/><rect width="${W}" height="${H}" filter="url(#cloud)"/>
<path d="${straw}" fill="none" stroke="#7d5a2c" stroke-width="1" opacity=".28"/><g fill="#8a5a26">${specks}</g>
<use href="#ink" fill="#6a5238" opacity=".13" filter="url(#far)" transform="translate(${W + 8} 7) scale(-1 1)"/>
<g fill="${INK}" filter="url(#print)">${drawn(frame)}<g id="ink">${drawn(ink)}</g></g>
<g style="mix-blend-mode:multiply" filter="url(#press)"><g fill="none" stroke="${RED}" stroke-width="2.800" opacity=".85"><path d="${red.join('')}"/></g>${seal ? seals(...seal) : ''}</g>
<g${flip} filter="url(#soak)"><path d="${stain}${low}" fill="#9a6a2c" fill-opacity=".13" stroke="#7c4f1c" stroke-opacity=".3" stroke-width="4"/></g>
<g${flip}><g fill="#6d4f2e">${eaten}</g><g fill="#d9c69d" transform="translate(1.400 1.800)">${eaten}</g></g>
</g>
<g${flip}><rect x="570" width="180" height="${H}" fill="url(#gutter)"/></g>
</svg>`
}
