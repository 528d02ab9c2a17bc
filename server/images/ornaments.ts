/*
 * Draws decorative SVG pictures on a 200 by 200 canvas: rings to lay around a portrait, and small
 * scenes that stand in for a missing photo. Both kinds are kept as lists of functions that return
 * markup, so only the chosen drawing is built. The number passed in is shifted by 7, picks a place
 * in the list, and the resulting string is wrapped by svg. Pieces are joined with plus signs, and
 * whatever comes later in the string is painted over what came before. Inserting a drawing into a
 * list therefore gives existing numbers other pictures.
 */
import { around, at, circle, cloud, lines, path, pick, rect, spots, svg } from './shapes'

/**
 * The outline starts at the stem in (0, 0) and has its tip 32 units above, so x and y place the
 * stem, not the middle, and turn swings the tip around it. At s = 0.66, as in the wheat, a leaf is
 * about 21 units long.
 */
const leaf = (x: number, y: number, turn: number, colour: string, s = 1) =>
  at(x, y, s, path('M0 0q7-14 0-32-7 18 0 32Z', colour), turn)

/** The ring that all frames share; their middle stays free for the portrait. */
const hoop = (colour: string, width = 8) =>
  circle(100, 100, 85, 'none', `stroke="${colour}" stroke-width="${width}"`)

/**
 * Everything is centred on (100, 100). Paired sides are mirrored: the bamboo leaves stand at x 152
 * and 48, and their turns add up to 360, as 112 with 248 for the first pair. Wheat draws nine ears
 * from 40 to 152 degrees and mirrors them with scale(-1 1). The lotus ring is moved inwards by
 * replacing the text r="85" in the finished markup, so a new radius in hoop must be changed there
 * too, or the ring silently stays put over the petals.
 */
const frames = [
  // A plain ring
  () => hoop('#d9a35a', 9) + circle(100, 100, 93, 'none', 'stroke="#f0cf9a" stroke-width="3"'),
  // Bamboo
  () =>
    hoop('#7fa860', 11) +
    around(10, lines('#557d3d', 3.5, 'M100 9v12')) +
    [-38, -14, 12].map(turn => leaf(152, 166, turn + 150, '#5c8a44', 1.1)).join('') +
    [-38, -14, 12].map(turn => leaf(48, 166, 210 - turn, '#5c8a44', 1.1)).join(''),
  // Lucky clouds
  () =>
    hoop('#e0b65c', 6) +
    spots(
      '2 142 0.74, 118 150 0.78, 126 4 0.56',
      (x, y, s) =>
        at(
          x,
          y,
          s,
          path('M4 46h92c12-8 2-26-12-22-2-20-26-22-32-8C46 0 24 6 22 20 4 18 0 40 14 44Z', '#fff3d6'),
        ) + cloud(x, y, s, '#c98a2c'),
    ),
  // A fret of meanders
  () =>
    circle(100, 100, 86, 'none', 'stroke="#b8402c" stroke-width="19"') +
    around(22, lines('#f6d58c', 2.4, 'M92 20V9h15v9h-9v-4')),
  // Lotus petals
  () =>
    around(18, path('M100 24q-15-9 0-23 15 14 0 23Z', '#f2b2b8', 'stroke="#d5727f" stroke-width="1.6"')) +
    hoop('#d5727f', 5).replace('r="85"', 'r="79"'),
  // Ears of wheat
  () =>
    hoop('#e3b548', 4) +
    [1, -1]
      .map(
        side =>
          `<g transform="translate(100 100) scale(${side} 1) translate(-100 -100)">${Array.from({ length: 9 }, (_, i) => `<g transform="rotate(${40 + i * 14} 100 100)">${leaf(104, 22, 50, '#d99a20', 0.66) + leaf(104, 18, 130, '#efbf4e', 0.66)}</g>`).join('')}</g>`,
      )
      .join('') +
    circle(100, 186, 9, '#c0392b'),
  // Dragon and phoenix around a pearl
  () =>
    path('M92 12C36 14 8 60 14 108c4 40 38 72 78 76-30-12-60-40-62-78C26 66 48 30 92 22Z', '#c0392b') +
    path('M108 12c56 2 84 48 78 96-4 40-38 72-78 76 30-12 60-40 62-78 4-40-18-76-62-84Z', '#e0a52c') +
    around(7, lines('#f6d58c', 2, 'M96 16q4 6 8 0'), 200) +
    around(7, lines('#b8402c', 2, 'M96 16q4 6 8 0'), 40) +
    leaf(26, 60, -70, '#c0392b', 0.7) +
    leaf(176, 52, 60, '#e0a52c', 0.8) +
    leaf(184, 76, 80, '#e0a52c', 0.7) +
    circle(100, 14, 11, '#fff3d6', 'stroke="#e0a52c" stroke-width="3"'),
  // Heads of the ruyi sceptre
  () =>
    hoop('#5b8f9a', 6) +
    around(
      4,
      path(
        'M100 30c-7-2-22 0-22-12 0-9 12-11 15-4 0-8 14-8 14 0 3-7 15-5 15 4 0 12-15 10-22 12Z',
        '#8cc0c4',
        'stroke="#3f7480" stroke-width="2.4"',
      ) + circle(100, 18, 3, '#f6d58c'),
    ) +
    around(4, circle(100, 15, 4.5, '#3f7480'), 45),
]

/** A ring to lay around a portrait. */
export const frame = (n: number) => svg(200, 200, pick(frames, n + 7)())

/**
 * The path has to begin at the centre (100, 100) and describe one petal, which is then repeated
 * around it. The edge keeps overlapping petals of one colour apart. Layers go from large to small:
 * the last avatar uses lengths of 68, 46 and 24, and in reverse order the big petals would hide
 * the small ones.
 */
const petals = (count: number, d: string, colour: string, edge: string) =>
  around(count, path(d, colour, `stroke="${edge}" stroke-width="2"`))

/**
 * Each entry pairs a ground colour with a drawing that leaves the ground to avatar. The third
 * number in a spots list means what its callback makes of it: a turn for the bamboo leaves, a
 * radius for the tree's crown, where the index also alternates two greens.
 */
const avatars: [string, () => string][] = [
  [
    '#dcead0',
    () =>
      lines('#6f9a52', 12, 'M78 200V20M122 200V60') +
      lines('#4c7636', 3, 'M70 60h16M70 110h16M70 160h16M114 96h16M114 150h16') +
      spots('78 60 60, 78 62 96, 78 110 -60, 78 112 -100, 122 96 64, 122 98 104, 122 150 -70', (x, y, t) =>
        leaf(x, y, t, '#5c8a44', 1.5),
      ),
  ],
  [
    '#bfdcdf',
    () =>
      rect(0, 150, 200, 50, '#8fbcc0') +
      lines('#5b5148', 4, 'M92 138v36M106 138v36') +
      path(
        'M54 140c6-40 40-52 62-44 18-8 14-28 4-36 8-16 30-10 30 6-2 8-10 6-14 8 12 24 0 60-34 66-16 2-34 2-48 0Z',
        '#fff',
      ) +
      path('M146 62l34 8-34 6Z', '#e0a13c') +
      circle(138, 62, 3, '#33261f') +
      lines('#dce8e8', 4, 'M70 130q26 2 42-14'),
  ],
  [
    '#f5e3d0',
    () =>
      lines('#7a5240', 9, 'M0 190q60-20 96-80M40 176q40 10 90-2') +
      at(0, -6, 1, petals(5, 'M100 100q-34-30 0-66 34 36 0 66Z', '#d8402a', '#a82a1a')) +
      at(0, -6, 1, around(9, lines('#f6d58c', 3, 'M100 100V80')) + circle(100, 100, 9, '#f0b34d')) +
      circle(150, 170, 12, '#d8402a'),
  ],
  [
    '#f7d9b4',
    () =>
      circle(136, 62, 24, '#e8663c') +
      path('M0 130q50-70 100-20t100-20v110H0Z', '#a9b8b4') +
      path('M0 160q60-60 110-14t90-10v64H0Z', '#6f8f8c') +
      path('M0 186q70-36 120-8t80-4v26H0Z', '#3f6468') +
      lines('#ffffffcc', 4, 'M20 120h50M120 128h46'),
  ],
  [
    '#e3ecd2',
    () =>
      path('M84 184q10-50-4-80h40q-14 30-4 80Z', '#7a5a40') +
      lines('#7a5a40', 3, 'M56 100v50M70 104v62M130 104v58M146 100v44') +
      spots('60 84 34, 140 84 34, 100 62 42, 78 100 26, 124 100 26', (x, y, r, i) =>
        circle(x, y, r, i % 2 ? '#5f8a4c' : '#6f9a58'),
      ) +
      rect(0, 182, 200, 18, '#a9bf7c'),
  ],
  [
    '#f3ead8',
    () =>
      circle(120, 74, 46, '#d8402a') +
      lines('#33261f', 4, 'M92 148v38M104 146v40') +
      path(
        'M44 118c20-22 56-24 78-6 8-20 6-44 24-54l10 6c-14 18-10 56-34 78-24 16-56 10-78-24Z',
        '#fff',
        'stroke="#cdbfa9" stroke-width="2"',
      ) +
      path('M30 110q30 0 46 26-30 6-46-26Z', '#2b2422') +
      path('M146 58q8-10 14 0l-4 6Z', '#d8402a') +
      path('M158 60l24 6-24 4Z', '#5b5148') +
      lines('#2b2422', 7, 'M141 76q-6 12-8 26'),
  ],
  [
    '#b9dbe0',
    () =>
      lines('#ffffff99', 4, 'M20 40q20-10 40 0M140 170q20-10 40 0M30 160h24') +
      path('M60 150c-6-50 30-100 78-104 14 40-18 92-60 110Z', '#fff') +
      path(
        'M138 46c-30 2-50 18-62 40 20 14 40 14 60 0 6-12 6-26 2-40ZM62 118q22 0 32 30l-18 8-16-6Z',
        '#e8663c',
      ) +
      path('M66 148q-36 4-40 34 30 4 46-26Z', '#f0a07c') +
      path('M70 92q-26-4-34 16 20 8 34-4ZM126 110q20 10 14 30-20 0-26-18Z', '#f0a07c') +
      circle(122, 62, 3.5, '#33261f') +
      circle(134, 72, 3.5, '#33261f'),
  ],
  [
    '#f3dfe0',
    () =>
      leaf(60, 160, -110, '#6f9a58', 1.8) +
      leaf(140, 160, 110, '#6f9a58', 1.8) +
      petals(8, 'M100 100c-40-20-34-70 0-68 34-2 40 48 0 68Z', '#e58ba0', '#cf6b84') +
      petals(6, 'M100 100c-28-14-24-46 0-46s28 32 0 46Z', '#efa9b8', '#cf6b84') +
      petals(5, 'M100 100c-14-8-12-24 0-24s14 16 0 24Z', '#f9d0d8', '#cf6b84') +
      circle(100, 100, 8, '#f0b34d'),
  ],
]

/** A drawn avatar for those who show no photo. */
export function avatar(n: number) {
  // The shift is the same as in frame, so both lists are entered with the same number for one n.
  const [ground, draw] = pick(avatars, n + 7)
  // The ground fills the whole canvas and must come first, or it would cover the drawing.
  return svg(200, 200, rect(0, 0, 200, 200, ground) + draw())
}
