/*
 * Builds one SVG of 750 by 464 as a string. Gradients come first and are found by id from the
 * shapes, so an id must match in both places. `hallAtDusk` then stacks sky, sun, three lines of
 * hills, birds, yard, hall, tree and two figures from back to front, because later shapes cover
 * earlier ones. The curves and leaves are computed, the rest are fixed outlines. Nothing depends
 * on time or outside state, so the same string comes out on each call.
 */
import { circle, oval, path, rect, spots, svg } from './shapes'

/** A family's hall at dusk: the picture at the head of its home, until the family has one of its own. */

type Pair = readonly [number, number]

/**
 * One decimal is enough at this size and keeps the long computed paths small: 165.081 becomes
 * 165.1.
 */
const short = (value: number) => Math.round(value * 10) / 10

/** Colours with their places, and perhaps how dense they are. */
type Stops = (readonly [offset: number, colour: string, opacity?: number])[]
const stops = (list: Stops) =>
  list
    .map(
      ([offset, colour, opacity = 1]) =>
        `<stop offset="${offset}" stop-color="${colour}" stop-opacity="${opacity}"/>`,
    )
    .join('')
const down = (id: string, list: Stops) =>
  `<linearGradient id="${id}" x2="0" y2="1">${stops(list)}</linearGradient>`
/**
 * `more` goes into the tag as it stands. Without it the centre and radius are relative to the
 * shape being filled; `dusk` uses it to fix them in picture units instead.
 */
const round = (id: string, list: Stops, more = '') =>
  `<radialGradient id="${id}" ${more}>${stops(list)}</radialGradient>`

/** A natural line of hills from a few waves, closed at the bottom. */
function ridge(base: number, waves: (readonly [height: number, length: number, start: number])[]) {
  // The 78 points run from x = -10 to 760, past both sides of the picture, so no end of a hill
  // shows. y grows downwards, hence the waves are subtracted to raise the line. For the farthest
  // hills at x = 0: 226 - (52 sin 1.1 + 13 sin 1 + 4 sin 2) = 165.1. A length divides x in
  // radians, so a full wave is about 6.28 times as long.
  const points = Array.from({ length: 78 }, (_, i): Pair => {
    const x = i * 10 - 10
    return [x, short(base - waves.reduce((sum, [h, l, start]) => sum + h * Math.sin(x / l + start), 0))]
  })
  return `M${points.map(point => point.join(' ')).join('L')}V464H-10Z`
}

/** A roof of southern Fujian: a sagging ridge, forked tails, tiles in rows. */
function roof([left, right]: Pair, [top, eaves]: Pair, over: number, lift: number, tails = 'lr') {
  // t runs from 0 at the left end to 1 at the right. The square lifts the ridge gently towards
  // both ends; the fourth power below keeps the eaves nearly flat and turns them up close to the
  // corners. With top 260 and lift 11 the ridge is at 260 in the middle and 249 at the ends.
  const ridgeY = (t: number) => top - lift * (2 * t - 1) ** 2
  const eavesY = (t: number) => eaves - lift * 0.55 * (2 * t - 1) ** 4
  const edge = (from: number, to: number, y: (t: number) => number) =>
    Array.from({ length: 13 }, (_, i) => `${short(from + ((to - from) * i) / 12)} ${short(y(i / 12))}`)
  const upper = edge(left, right, ridgeY)
  // Reversed so that the outline goes out along the ridge and back along the eaves; in the same
  // direction its sides would cross.
  const lower = edge(left - over, right + over, eavesY).reverse()
  // About one row of tiles for every 6.5 units. The middle roof, 112 wide with 12 over, gives 19
  // and so 20 rows. The count must not round to 0, since t divides by it.
  const count = Math.round((right - left + over) / 6.5)
  const rows = Array.from({ length: count + 1 }, (_, i) => {
    const t = i / count
    // The eaves reach `over` further on both sides than the ridge, so the rows spread outwards as
    // they come down.
    const [x1, x2] = [left + (right - left) * t, left - over + (right - left + 2 * over) * t]
    const bend = `${short(x1 + (x2 - x1) * 0.36)} ${short((ridgeY(t) + eavesY(t)) / 2)}`
    return {
      line: `M${short(x1)} ${short(ridgeY(t))}Q${bend} ${short(x2)} ${short(eavesY(t))}`,
      end: circle(short(x2), short(eavesY(t) + 1), 2, '#f0a468'),
    }
  })
  /** The ridge ends in a swallow's tail. */
  const tail = (x: number, side: 1 | -1) =>
    `<g transform="translate(${x} ${short(ridgeY(0))}) scale(${0.82 * side} .82)">${path(
      'M-6 6C10 5 21-4 29-20 23-11 19-9 15-9.5 18-15 19-20 18-27 13-14 5-8-6-6.5Z',
      '#dc9060',
    )}${path('M-8 6.5C10 5.5 21-4 29-20', 'none', 'stroke="#4a1d15" stroke-width="2.700"')}${path(
      'M-7-6.5C5-8 13-14 18-27M15-9.500C19-9 23-11 29-20',
      'none',
      'stroke="#ffe2b2" stroke-width="2"',
    )}</g>`
  const spine = (colour: string, width: number, y = 0) =>
    path(
      `M${upper.join('L')}`,
      'none',
      `stroke="${colour}" stroke-width="${width}" transform="translate(0 ${y})"`,
    )
  // Tile ends come after the dark eaves line to sit on top of it. The ridge is one line drawn
  // three times, each narrower and higher, which gives it a lit upper edge. Tails go last and hide
  // its blunt ends.
  return (
    path(`M${upper.join('L')}L${lower.join('L')}Z`, 'url(#tiles)') +
    path(
      rows.map(({ line }) => line).join(''),
      'none',
      'stroke="#5d2318" stroke-width="1.500" opacity=".55"',
    ) +
    path(`M${lower.join('L')}`, 'none', 'stroke="#42190f" stroke-width="3.600"') +
    rows.map(({ end }) => end).join('') +
    spine('#4a1d15', 10) +
    spine('#d98a5c', 5, -1) +
    spine('#ffe2b2', 2, -5) +
    (tails.includes('r') ? tail(right, 1) : '') +
    (tails.includes('l') ? tail(left, -1) : '')
  )
}

const lantern = (x: number, y: number) =>
  circle(x, y, 21, 'url(#glow)') +
  oval(x, y, 6.5, 7, 'url(#lamp)') +
  path(`M${x - 3} ${y - 7}h6M${x - 3} ${y + 7}h6`, 'none', 'stroke="#ffd48a" stroke-width="1.500"')

/**
 * The feet stand at (x, y) and everything else has negative y, so scaling leaves a figure on the
 * ground. Unscaled it is about 40 high.
 */
const figure = (x: number, y: number, scale: number, cloth: string, hair: string) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${path(
    'M-3-12-3.500 0M3-12 3.500 0',
    'none',
    'stroke="#2b1a18" stroke-width="3" stroke-linecap="round"',
  )}${path('M-7-10C-7-24-5-29 0-29s7 5 7 19Z', cloth)}${circle(0, -34, 5.4, '#e9b48c')}${path(
    'M-5.700-33.500c-1-9 12.400-9 11.400 0-2.500-3.500-8-3.500-11.400 0Z',
    hair,
  )}</g>`

/** Leaves in clumps; the side that looks to the sun is warm. */
function banyan() {
  let seed = 7
  // A repeatable sequence from a fixed seed, so the tree looks the same on each call;
  // `Math.random` would change it. The products stay far below 2^53 and are exact. Leaves share
  // the sequence, so one more or one fewer call to `roll` moves all the leaves after it.
  const roll = () => (seed = (seed * 16807) % 2147483647) / 2147483647
  const clumps = [
    [748, 196, 62, 34],
    [700, 226, 42, 22],
    [752, 246, 58, 26],
    [688, 182, 30, 17],
    [738, 152, 46, 26],
    [716, 262, 26, 12],
  ] as const
  const colours = ['#2b2526', '#3a3029', '#54402c', '#74502f', '#97683a']
  const leaves = clumps.flatMap(([x, y, rx, ry]) =>
    Array.from({ length: 46 }, () => {
      // The square root spreads leaves evenly over the clump; a plain `roll()` would crowd them in
      // the middle.
      const [angle, distance] = [roll() * 2 * Math.PI, Math.sqrt(roll())]
      const [cos, sin] = [Math.cos(angle), Math.sin(angle)]
      // Positive towards the upper left, and stronger near the rim. A leaf with cos -0.62, sin
      // -0.78 and distance 0.9 gets 0.89, passes all four thresholds and so has shade 4: the
      // lightest colour and the smallest size, 2 to 4.
      const light = -(cos * 0.62 + sin * 0.78) * distance
      const shade = [-0.4, 0.15, 0.52, 0.78].filter(from => light > from).length
      const size = shade > 3 ? 2 + roll() * 2 : shade > 2 ? 4 + roll() * 4 : 8 + roll() * 7
      return {
        shade,
        drawn: circle(
          short(x + rx * distance * cos),
          short(y + ry * distance * sin),
          short(size),
          colours[shade]!,
        ),
      }
    }),
  )
  // The trunk lies beneath the leaves, and the leaves go from dark to light so that the small
  // bright ones are not buried.
  return (
    path(
      'M704 356c9-32 4-58-6-82 10 8 16 18 19 30 2-20 0-36-5-52 13 16 19 34 19 54 5-12 11-19 21-26v76Z',
      '#2a1d1b',
    ) +
    leaves
      .sort((a, b) => a.shade - b.shade)
      .map(({ drawn }) => drawn)
      .join('')
  )
}

/** The hall itself, around the middle of its door at 566 by 376. */
function hall() {
  // The foot of the door, from which the whole building is measured. `hallAtDusk` scales by .86
  // and shifts the result, so it lands near 566 × .86 + 121.2 = 608 across and 376 × .86 + 28.6 =
  // 352 down.
  const [x, y] = [566, 376]
  const wing = (left: number, width: number) => rect(left, y - 44, width, 44, '#7a3426')
  const column = (at: number) =>
    rect(at - 3, y - 64, 6, 62, '#6d2418') +
    rect(at - 3, y - 64, 1.8, 62, '#f0935a') +
    rect(at - 5, y - 5, 10, 5, '#d9c3a8')
  const window = (at: number) =>
    circle(at, y - 34, 11.5, '#d8bf9e') +
    circle(at, y - 34, 8.5, 'url(#door)') +
    path(
      `M${at - 8} ${y - 34}h16M${at} ${y - 42}v16M${at - 6} ${y - 40}l12 12M${at + 6} ${y - 40}l-12 12`,
      'none',
      'stroke="#7a3a24" stroke-width="1.500"',
    )
  // Wings come before the brick body, which covers 6 units of each to close the joints. In the
  // same way the raised middle roof comes last of the roofs and hides the inner ends of the side
  // ones, which therefore have a tail on the outer end only.
  return (
    wing(x - 178, 76) +
    wing(x + 102, 92) +
    rect(x - 152, y - 30, 14, 16, '#ffc870') +
    roof([x - 176, x - 100], [y - 66, y - 42], 8, 7, 'l') +
    roof([x + 104, x + 200], [y - 66, y - 42], 8, 7, 'r') +
    rect(x - 108, y - 70, 216, 70, 'url(#brick)') +
    rect(x - 108, y - 13, 216, 13, '#cdb59a') +
    window(x - 80) +
    window(x + 80) +
    rect(x - 52, y - 68, 104, 68, '#54201a') +
    rect(x - 21, y - 46, 42, 46, 'url(#door)') +
    path(`M${x - 21} ${y - 46}h-9v46h9ZM${x + 21} ${y - 46}h9v46h-9Z`, '#9c3322') +
    rect(x - 7, y - 23, 14, 7, '#a34a20') +
    path(
      `M${x - 4} ${y - 25}v-8M${x} ${y - 25}v-10M${x + 4} ${y - 25}v-8`,
      'none',
      'stroke="#a34a20" stroke-width="1.300"',
    ) +
    rect(x - 24, y - 63, 48, 13, '#1f1513', 0, 'stroke="#e9b860" stroke-width="1.600"') +
    path(
      `M${x - 15} ${y - 56.5}h6M${x - 3} ${y - 56.5}h6M${x + 9} ${y - 56.5}h6`,
      'none',
      'stroke="#ffd98a" stroke-width="4"',
    ) +
    [-48, -32, 32, 48].map(from => column(x + from)).join('') +
    rect(x - 110, y - 70, 220, 8, 'rgb(45 16 12 / 55%)') +
    roof([x - 112, x - 44], [y - 100, y - 66], 10, 8, 'l') +
    roof([x + 44, x + 112], [y - 100, y - 66], 10, 8, 'r') +
    roof([x - 56, x + 56], [y - 116, y - 70], 12, 11) +
    lantern(x - 40, y - 44) +
    lantern(x + 40, y - 44) +
    path(`M${x - 58} ${y}h116l6 5h-128ZM${x - 66} ${y + 5}h132l6 5h-144Z`, '#d9c0a2') +
    path(`M${x - 24} ${y + 10}h48l42 60h-132Z`, 'url(#spill)')
  )
}

const colours =
  down('sky', [
    [0, '#84749c'],
    [0.16, '#b58298'],
    [0.33, '#ea9680'],
    [0.47, '#ffbb7e'],
    [0.64, '#ffe6b4'],
  ]) +
  round('sun', [
    [0, '#fff8dc'],
    [0.18, '#ffe6a6', 0.95],
    [0.48, '#ffc074', 0.5],
    [1, '#ff9f5c', 0],
  ]) +
  round('glow', [
    [0, '#ffb65c', 0.75],
    [0.4, '#ff9a44', 0.28],
    [1, '#ff8a34', 0],
  ]) +
  round('lamp', [
    [0, '#ffb45a'],
    [0.55, '#ee5a30'],
    [1, '#b9301e'],
  ]) +
  down('far', [
    [0, '#d08a90'],
    [0.35, '#f2b290'],
    [0.6, '#ffdfb2'],
  ]) +
  down('middle', [
    [0, '#a46c80'],
    [0.4, '#d08e80'],
    [0.75, '#f6c096'],
  ]) +
  down('near', [
    [0, '#744f66'],
    [0.5, '#a06a66'],
    [1, '#c98a6c'],
  ]) +
  down('tiles', [
    [0, '#d5703f'],
    [0.5, '#b34f30'],
    [1, '#8a3823'],
  ]) +
  down('brick', [
    [0, '#8d3a28'],
    [1, '#b65438'],
  ]) +
  down('door', [
    [0, '#ffe7a8'],
    [0.6, '#ffc062'],
    [1, '#f39a40'],
  ]) +
  down('yard', [
    [0, '#c98a68'],
    [1, '#8a5a4a'],
  ]) +
  down('spill', [
    [0, '#ffd58a', 0.85],
    [1, '#ffb45c', 0],
  ]) +
  // Dims everything but the hall, so that white text can be read beside it.
  round(
    'dusk',
    [
      [0.2, '#ffffff'],
      [0.36, '#fff0e4'],
      [0.56, '#eec6a8'],
      [0.77, '#c98464'],
      [0.9, '#a9674e'],
      [1, '#9c5e48'],
    ],
    'gradientUnits="userSpaceOnUse" cx="700" cy="368" r="276"',
  )

/**
 * The `dusk` layer must stay last: it multiplies what is already painted, so white leaves a colour
 * as it is and darker stops dim it. With `slice` the picture fills a frame of another shape and is
 * cropped, keeping its top edge and its middle.
 */
export const hallAtDusk = () =>
  svg(
    750,
    464,
    colours +
      rect(0, 0, 750, 464, 'url(#sky)') +
      circle(556, 226, 230, 'url(#sun)') +
      path(
        ridge(226, [
          [52, 210, 1.1],
          [13, 47, 1],
          [4, 17, 2],
        ]),
        'url(#far)',
      ) +
      path(
        ridge(268, [
          [46, 190, 1.4],
          [11, 51, 2.4],
          [3.5, 15, 1],
        ]),
        'url(#middle)',
      ) +
      path(
        ridge(312, [
          [34, 170, 1.2],
          [9, 43, 0.5],
          [3, 12, 0],
        ]),
        'url(#near)',
      ) +
      spots('444 148 1, 484 128 .8, 414 126 .7, 512 154 .6', (x, y, size) =>
        path(
          `M${x} ${y}q${7 * size}-${7 * size} ${12 * size} 0 ${6 * size}-${6 * size} ${13 * size}-1`,
          'none',
          'stroke="#fff3dc" stroke-width="2.200" stroke-linecap="round"',
        ),
      ) +
      path('M0 346Q200 334 420 344T750 342V464H0Z', 'url(#yard)') +
      `<g transform="translate(121.200 28.600) scale(.86)">${hall()}</g>` +
      banyan() +
      figure(506, 371, 0.84, '#7c92c8', '#d9d2ca') +
      figure(521, 371, 0.54, '#ff8148', '#2b211d') +
      rect(0, 0, 750, 464, 'url(#dusk)', 0, 'style="mix-blend-mode:multiply"'),
    'preserveAspectRatio="xMidYMin slice"',
  )
