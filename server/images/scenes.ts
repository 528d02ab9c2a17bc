import { book, circle, dice, label, lines, path, pick, rect, svg, tone } from './shapes'

const skies = [
  ['#fde3c0', '#fff6e6'],
  ['#cfe3ee', '#f4f8f6'],
  ['#f7d6c6', '#fff3ea'],
  ['#d9e8d4', '#f8f9ec'],
  ['#e3dcec', '#faf5f2'],
]
const hills = ['#7d9a86', '#6b8c93', '#a3906a', '#86799a', '#8fa173']

const sky = (n: number, id = 's') => {
  const [top, bottom] = pick(skies, n)
  return `<linearGradient id="${id}" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient><rect width="480" height="320" fill="url(#${id})"/>`
}

const roof = (x: number, y: number, w: number, colour = '#54433a') =>
  path(
    `M${x - 12} ${y}q${w * 0.16} -4 ${w * 0.2} -${w * 0.16}h${w * 0.6 + 24}q${w * 0.04} ${w * 0.12} ${w * 0.2} ${w * 0.16}Z`,
    colour,
  )

const house = (x: number, y: number, w: number, wall = '#f6ead7') =>
  rect(x, y, w, w * 0.42, wall) +
  rect(x + w * 0.42, y + w * 0.14, w * 0.16, w * 0.28, '#8a3b2a') +
  rect(x + w * 0.12, y + w * 0.12, w * 0.16, w * 0.14, '#c8a97a') +
  rect(x + w * 0.72, y + w * 0.12, w * 0.16, w * 0.14, '#c8a97a') +
  roof(x, y, w)

const person = (x: number, y: number, s: number, cloth: string) =>
  circle(x, y, 8 * s, '#eec19c') + path(`M${x - 13 * s} ${y + 34 * s}q0-24 ${13 * s}-24t${13 * s} 24Z`, cloth)

const cloths = ['#a0503f', '#3e5a80', '#4e6b53', '#8a6a3a', '#5b5468', '#d08a4a']

type Draw = (roll: (sides: number) => number, n: number) => string

const draws: Draw[] = [
  // Mountains over water
  (roll, n) =>
    circle(110 + roll(260), 76, 26, '#fff3d6') +
    path(`M0 210q90-${90 + roll(50)} 190-10t290-${20 + roll(40)}v160H0Z`, pick(hills, n), 'opacity=".55"') +
    path(`M0 240q130-${60 + roll(40)} 250 0t230-20v120H0Z`, pick(hills, n + 1)) +
    lines('#ffffffaa', 2, '<path d="M60 286h90M210 296h130M330 276h70"/>'),
  // An ancestral hall
  (_, n) =>
    rect(0, 236, 480, 84, '#d9c5a3') +
    house(110, 142, 260, pick(['#f6ead7', '#efe0cb'], n)) +
    rect(126, 150, 10, 100, '#8a3b2a') +
    rect(344, 150, 10, 100, '#8a3b2a') +
    rect(206, 118, 68, 22, '#3a2c25', 2) +
    label(240, 135, 15, '#f3d9a0', '宗祠'),
  // A family round a table
  (roll, n) =>
    rect(0, 0, 480, 320, pick(['#fbeedd', '#f3e6d6', '#f7e2d3'], n)) +
    [0, 1, 2, 3, 4, 5]
      .map(i => person(70 + i * 68, 112 + (i % 2) * 10 + roll(8), 1.5, pick(cloths, i + n)))
      .join('') +
    `<ellipse cx="240" cy="236" rx="200" ry="60" fill="#a5683c"/><ellipse cx="240" cy="226" rx="200" ry="58" fill="#c98650"/>` +
    [120, 200, 280, 360]
      .map(
        (x, i) =>
          `<ellipse cx="${x}" cy="${218 + (i % 2) * 18}" rx="30" ry="11" fill="#fff"/><ellipse cx="${x}" cy="${216 + (i % 2) * 18}" rx="19" ry="6" fill="${pick(['#e2603c', '#7ea35a', '#f0b34d'], i + n)}"/>`,
      )
      .join(''),
  // A village between fields
  (roll, n) =>
    path('M0 190q120-50 240-10t240-30v170H0Z', pick(hills, n + 2)) +
    [40, 170, 300]
      .map((x, i) => house(x + roll(20), 190 + i * 8, 110, pick(['#f7eddc', '#f1e1c9'], i)))
      .join('') +
    lines('#e9d9a6', 5, '<path d="M0 290q120-26 240-8t240-16M0 312q140-20 260-6t220-12"/>'),
  // Old books and letters
  (_, n) =>
    rect(0, 0, 480, 320, pick(['#d9c3a0', '#cdb894', '#dcc9ab'], n)) +
    book(70, 50, 130, pick(['#2f4a73', '#7b2a22', '#3d5a46'], n)) +
    `<g transform="rotate(8 330 170)">${rect(250, 70, 170, 200, tone.paper, 4)}${[0, 1, 2, 3, 4, 5].map(i => lines('#8a7355', 2, `<path d="M${398 - i * 24} 92v${150 - ((i * 37) % 60)}" stroke-dasharray="9 5"/>`)).join('')}${rect(268, 226, 24, 24, '#b8301f', 3)}</g>`,
  // Qingming: incense before a grave mound
  (_, n) =>
    path('M0 210q140-50 260-16t220-12v140H0Z', pick(['#9bb08a', '#a9b892'], n)) +
    path('M150 250q0-84 90-84t90 84Z', '#86a077') +
    rect(214, 176, 52, 78, '#bdb6aa', 8) +
    label(240, 206, 16, '#5b5148', '祖') +
    label(240, 228, 16, '#5b5148', '茔') +
    lines('#b05a34', 3, '<path d="M226 284v-22M240 284v-26M254 284v-22"/>') +
    lines('#ffffffcc', 2.5, '<path d="M240 252q-10-14 0-26t0-24"/>'),
  // A lane with lanterns
  (roll, n) =>
    rect(0, 0, 150, 320, '#e9dcc6') +
    rect(330, 0, 150, 320, '#e3d3b9') +
    path('M150 320 214 150h52l64 170Z', '#c9b595') +
    roof(-40, 90, 190) +
    roof(340, 90, 190) +
    [80, 128, 352, 400]
      .map(
        (x, i) =>
          lines('#7e1100', 2, `<path d="M${x} ${100 + i * 4}v18"/>`) +
          `<ellipse cx="${x}" cy="${134 + i * 4 + roll(6)}" rx="16" ry="18" fill="${pick(['#d8402a', '#e85a34'], i + n)}"/>`,
      )
      .join(''),
  // A boat on the river
  (roll, n) =>
    path(`M0 170q120-${40 + roll(30)} 240-6t240-14v60H0Z`, pick(hills, n + 3), 'opacity=".7"') +
    rect(0, 196, 480, 124, pick(['#a9c6cf', '#b5cdc4'], n)) +
    path(`M${140 + roll(60)} 236h170q-16 30-44 30h-84q-30 0-42-30Z`, '#6f4a30') +
    path(`M${186 + roll(20)} 236q0-34 44-34t44 34Z`, '#b98a58') +
    person(150 + roll(40), 196, 1, pick(cloths, n)) +
    lines('#ffffffaa', 2, '<path d="M40 250h60M330 286h110M60 298h120"/>'),
]

/** Landscapes and moments of a family's life; neighbours never look alike. */
export const scene = (n: number) =>
  svg(480, 320, sky(n) + pick(draws, n)(dice(n + 7), n), ' preserveAspectRatio="xMidYMid slice"')

const surnames = '陈林黄张李王吴刘蔡杨'

/** A page of an old genealogy. */
export function page(n: number) {
  const roll = dice(n + 50)
  const columns = Array.from({ length: 9 }, (_, i) => {
    const x = 322 - i * 34
    const length = 120 + roll(240)
    return (
      lines('#c9a877', 1, `<path d="M${x + 17} 40v440"/>`) +
      (i % 3 === 0 ? label(x, 84, 24, '#2b211a', pick([...surnames], n + i)) : '') +
      lines('#4a3b2e', 8, `<path d="M${x} ${i % 3 === 0 ? 112 : 66}v${length}" stroke-dasharray="7 12"/>`)
    )
  })
  return svg(
    360,
    520,
    rect(0, 0, 360, 520, '#efe0c0') +
      rect(18, 30, 324, 460, 'none', 0, 'stroke="#8a6a42" stroke-width="4"') +
      columns.join(''),
  )
}
