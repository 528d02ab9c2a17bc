import { numeral } from '../base/numerals'
import { houseName, isChildsAge } from '../family/tree'
import type { Person } from './contents'
import { lengthOf, type Letters } from './drawing'
import { down, INK, line, rectangle, RED, type Box, type Mark } from './layout'

/** The charts of a book, in which some generations hang below each other. */

const GENERATIONS = 5
/** The column that names the generations. */
const TITLE = 24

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
 * children, and half a column parts the branches, but no brothers who have no children: their names need the room.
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
      if (last && last.father !== father && branch(last) !== branch(spot)) columns += 0.5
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

/** A name in letters has a line for each word: letter below letter, a long one would be too small to read. */
const isInLetters = (name: string) => /^\p{Script=Latin}\P{Script=Han}*$/u.test(name)
const linesOf = (name: string) => (isInLetters(name) ? name.split(' ') : [...name])

interface ChartLook {
  /** The eldest stands at the left, as in books that are read across. */
  fromLeft: boolean
  /** Names in boxes, like the storeys of a pagoda. */
  boxed: boolean
}

/** The height of a mark's character below a name. */
const MARK = 10
/** The width of a name's box, in widths of the name. */
const FRAMED = 1.36

/**
 * The size of a chart's names, and the largest that fits into their columns. Their marks stand beside them or, where that leaves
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

/** Where everybody in a chart stands, and how large their names and marks are. */
function measure(box: Box, { roots, rows, first }: Chart, { fromLeft, boxed }: ChartLook) {
  const { all, columns } = places(roots, rows)
  // The first name's mark has as much room as those between two names.
  const pad = 5
  const slot = (box.w - TITLE - 2 * pad) / Math.max(columns, 3)
  const step = (box.h - 8) / rows
  const isFounder = first === 1 && roots.length === 1
  // Editions that name no heads of branches were made when these were the founder's sons.
  const sons = isFounder ? roots[0]!.children.filter(({ sex }) => sex === '男') : []
  const houseOf = ({ person }: Spot) =>
    person.house ?? (sons.length > 1 && sons.includes(person) ? houseName(sons.indexOf(person) + 1) : '')
  const headsRow = all.find(houseOf)?.row
  /** The red mark beside a name: which branch somebody heads, or how they belong to the family. */
  const markOf = (spot: Spot) => houseOf(spot) || spot.person.came || (spot.person.sex === '女' ? '女' : '')
  /** The room beside a name for its mark, up to the name before it. */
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
  const sizeOf = (row: number) => {
    if (isFounder && row === 0) return size + Math.min(7, slot * 0.3)
    return row === headsRow ? Math.min(size + 2.5, widest) : size
  }
  const spare = (slot * (Math.max(columns, 3) - columns)) / 2
  const middleOf = ({ at }: Spot) => {
    const away = TITLE + pad + spare + slot * (at + 0.5)
    return fromLeft ? box.x + away : box.x + box.w - away
  }
  /** The room of a name; long ones are written smaller. */
  const room = step - 22 - foot
  const characters = (row: number) =>
    Math.max(2, ...all.filter(spot => spot.row === row).map(({ person }) => linesOf(person.name).length))
  const top = (row: number) =>
    box.y +
    row * step +
    (step - foot - Math.min(sizeOf(row) * characters(row) * 1.06, room)) / 2 +
    (row ? 8 : 4)
  return { all, slot, step, foot, room, markOf, sizeOf, middleOf, top }
}

/** Names of some generations on red threads. */
export function drawChart(box: Box, chart: Chart, look: ChartLook): Mark[] {
  const { fromLeft, boxed } = look
  const { all, slot, step, foot, room, markOf, sizeOf, middleOf, top } = measure(box, chart, look)
  const ruleX = fromLeft ? box.x + TITLE : box.x + box.w - TITLE
  /** Where the last name of each generation ends. */
  const ends: number[] = []
  /** The room of a name up to halfway to its neighbours, or to the ends of the chart. */
  const spanOf = (spot: Spot) => {
    const x = middleOf(spot)
    const others = all.filter(one => one.row === spot.row && one !== spot).map(middleOf)
    const edges = [ruleX, fromLeft ? box.x + box.w : box.x].map(edge => 2 * edge - x)
    return Math.min(...[...others, ...edges].map(other => Math.abs(other - x)))
  }

  let threads = ''
  let storeys = ''
  const names: Letters[] = []
  for (const spot of all) {
    const x = middleOf(spot)
    const { name, lifeTime } = spot.person
    const mark = markOf(spot)
    const lines = linesOf(name)
    const isAcross = isInLetters(name)
    /** From the middle of the name to what stands before it. */
    const side = Math.abs(x - (ends[spot.row] ?? ruleX))
    const isTight = side - (sizeOf(spot.row) * (boxed ? FRAMED : 1)) / 2 < 8
    // Words may take all the room beside them. Their mark stands below, and so does that of the next name.
    const below = foot || isAcross || isTight ? MARK * mark.length : 0
    const high = (room + foot - below) / (lines.length * 1.06)
    /** In widths of a character. */
    const wide = Math.max(1, ...lines.map(one => lengthOf(one, 1))) + (boxed ? FRAMED - 1 : 0)
    const usual = sizeOf(spot.row)
    const s = isAcross ? Math.min(usual * 0.75, high, (spanOf(spot) * 0.9) / wide) : Math.min(usual, high)
    const start = top(spot.row)
    const length = lines.length * s * 1.06
    // Somebody who died as a child stands in a lighter hand.
    const bold = !isChildsAge(lifeTime)
    if (isAcross)
      lines.forEach((text, i) => {
        const y = start + s * (0.88 + i * 1.06)
        names.push({ text, x, y, size: s, colour: INK, bold, centred: true })
      })
    else names.push(down(name, x, start, s, { bold, step: s * 1.06 }))
    const width = wide * s
    if (boxed) storeys += rectangle({ x: x - width / 2, y: start - 3, w: width, h: length + 5 })
    let end = start + length + 3
    if (below) {
      names.push(down(mark, x, end, Math.min(MARK * 0.9, slot * 0.8), { colour: RED, step: MARK }))
      end += MARK * mark.length
    } else if (mark) {
      const gap = side - width / 2
      const small = Math.min(11, gap * 0.85)
      const away = width / 2 + Math.min(gap / 2, small / 2 + 2)
      // Above a name of one character runs the thread.
      const from = start + Math.max(0, length - small * 1.1 * mark.length)
      names.push(down(mark, x + (fromLeft ? -away : away), from, small, { colour: RED }))
    }
    ends[spot.row] = x + (fromLeft ? width : -width) / 2
    const xs = spot.children.filter(({ person }) => !person.isApart).map(middleOf)
    if (!xs.length) continue
    const bus = top(spot.row + 1) - 9
    const joined = [x, ...xs].sort((a, b) => (fromLeft ? a - b : b - a))
    threads += line(x, end, x, bus)
    if (joined[0] !== joined.at(-1)) threads += line(joined[0]!, bus, joined.at(-1)!, bus)
    for (const child of xs) threads += line(child, bus, child, bus + 6)
  }
  const labelX = fromLeft ? box.x + TITLE / 2 : box.x + box.w - TITLE / 2
  return [
    { path: line(ruleX, box.y, ruleX, box.y + box.h), stroke: '#b3a48c', width: 0.6 },
    ...(storeys ? [{ path: storeys, fill: '#fff9ea', stroke: '#b9915a', width: 0.7 }] : []),
    ...(threads ? [{ path: threads, stroke: RED, width: 1.1 }] : []),
    ...names,
    ...Array.from(new Set(all.map(({ row }) => row)), row => {
      const text = `${numeral(chart.first + row)}世`
      // From the twenty-first generation on they would run into the next one, or out of the frame.
      const high = Math.min(16, (step - 10) / text.length)
      const half = (text.length * high) / 2
      const middle = Math.max(top(row) + sizeOf(row) * 1.03, box.y + row * step + half + 5)
      return down(text, labelX, middle - half, high * 0.875, { colour: RED, step: high })
    }),
  ]
}
