import { at, circle, cloud, lines, oval, path, rect, spots, svg } from './shapes'

/** Famous halls, as the coloured woodcuts of old gazetteers show them: what stands there, not a portrait of it. */

const W = 600
const H = 352
const GROUND = 290
const INK = '#3f3024'
const PAPER = '#f1e6cc'
const WALL = '#ead4b2'
const ROOF = '#8b9a94'
const LEAF = '#9db08c'

const ink = (body: string, width = 2.4) => lines(INK, width, body)
const shape = (d: string, wash: string) => path(d, wash) + ink(d)
const board = (x: number, y: number, w: number, h: number, wash: string) =>
  rect(x, y, w, h, wash, 0, `stroke="${INK}" stroke-width="2.4"`)
const repeat = (count: number, draw: (part: number) => string) =>
  Array.from({ length: count }, (_, i) => draw(count > 1 ? (i / (count - 1)) * 2 - 1 : 0)).join('')

/** A tiled roof around the middle, its eaves at the given height. Those of Fujian end in a swallow's tail. */
function roof(eaves: number, half: number, height: number, isSwallow = false) {
  const top = eaves - height
  const ridge = half * (isSwallow ? 0.92 : 0.74)
  const lift = isSwallow ? 26 : 9
  const rim = half + 18
  const side = (x: number) => 300 + x
  return (
    shape(
      `M${side(-rim)} ${eaves - 10}Q${side(-half * 0.84)} ${eaves - 12} ${side(-ridge)} ${top}H${side(ridge)}Q${side(half * 0.84)} ${eaves - 12} ${side(rim)} ${eaves - 10}Q300 ${eaves + 12} ${side(-rim)} ${eaves - 10}Z`,
      ROOF,
    ) +
    ink(
      repeat(Math.round(half / 7), part =>
        Math.abs(part) === 1
          ? ''
          : `<path d="M${side(part * ridge)} ${top}Q${side(part * half * 0.86)} ${eaves - height * 0.35} ${side(part * half)} ${eaves - 2}"/>`,
      ),
      1.3,
    ) +
    lines(
      INK,
      8,
      `M${side(-ridge - 12)} ${top - lift}Q${side(-ridge * 0.8)} ${top - 2} 300 ${top - 2}T${side(ridge + 12)} ${top - lift}`.replace(
        /T.*/,
        `Q${side(ridge * 0.8)} ${top - 2} ${side(ridge + 12)} ${top - lift}`,
      ),
    )
  )
}

/** Walls between posts, a door in the middle and lattices beside it. */
function front(top: number, bottom: number, half: number, bays: number) {
  const bay = (half * 2) / bays
  const lattice = (x: number) =>
    board(x + 9, top + 14, bay - 18, bottom - top - 30, '#cfa77c') +
    ink(
      `M${x + bay / 2} ${top + 14}V${bottom - 16}M${x + 9} ${(top + bottom) / 2}h${bay - 18}M${x + bay * 0.3} ${top + 14}V${bottom - 16}M${x + bay * 0.7} ${top + 14}V${bottom - 16}`,
      1.2,
    )
  return (
    board(300 - half, top, half * 2, bottom - top, WALL) +
    Array.from({ length: bays }, (_, i) => (i === (bays - 1) / 2 ? '' : lattice(300 - half + i * bay))).join(
      '',
    ) +
    board(300 - bay * 0.42, top + 20, bay * 0.84, bottom - top - 20, '#7c3526') +
    ink(`M300 ${top + 20}V${bottom}`) +
    board(300 - bay * 0.42, top + 3, bay * 0.84, 15, '#3b2a1d') +
    repeat(bays + 1, part => rect(297 + part * half, top, 6, bottom - top, '#9a4a33'))
  )
}

const steps = (y: number, half: number, height: number) =>
  board(300 - half, y, half * 2, height, '#d9ccb0') +
  shape(`M270 ${y}h60l12 ${height + 10}h-84Z`, '#e8dcc2') +
  ink(
    Array.from({ length: 3 }, (_, i) => `M${266 - i * 3} ${y + ((i + 1) * height) / 3}h${68 + i * 6}`).join(
      '',
    ),
    1.3,
  )

const buildings: Record<string, () => string> = {
  hall: () => steps(GROUND, 150, 16) + front(212, GROUND, 132, 5) + roof(214, 142, 62),
  wide: () =>
    steps(GROUND, 226, 14) +
    front(226, GROUND, 212, 9) +
    roof(228, 218, 44) +
    front(206, GROUND, 78, 3) +
    roof(208, 88, 56),
  double: () =>
    steps(GROUND - 8, 178, 26) +
    front(214, GROUND - 8, 150, 7) +
    roof(216, 160, 36) +
    front(160, 182, 108, 7) +
    roof(164, 118, 52),
  swallow: () =>
    steps(GROUND, 190, 12) +
    front(228, GROUND, 170, 7) +
    roof(230, 172, 40, true) +
    front(206, GROUND, 84, 3) +
    roof(208, 90, 46, true),
  terrace: () =>
    steps(GROUND - 54, 170, 66) +
    ink('M130 258H256M344 258H470M130 280H252M348 280H470', 1.3) +
    front(172, GROUND - 54, 92, 3) +
    roof(174, 104, 56),
}

const pine = (x: number, y: number, size: number) =>
  at(
    x,
    y,
    size,
    lines('#7a5a42', 9, 'M0 0Q-10-50 4-92T0-150') +
      [
        [-26, -84, 34],
        [28, -108, 36],
        [-16, -136, 34],
        [6, -164, 28],
      ]
        .map(
          ([a, b, r]) =>
            oval(a!, b!, r!, 13, '#86a083', `stroke="${INK}" stroke-width="2"`) +
            ink(`M${a! - 16} ${b! + 5}l5-10M${a! - 4} ${b! + 6}l4-12M${a! + 9} ${b! + 5}l5-10`, 1.3),
        )
        .join(''),
  )
const banyan = (x: number, y: number, size: number) =>
  at(
    x,
    y,
    size,
    shape('M-12 0Q-4-40-20-84H22Q8-44 14 0Z', '#a98664') +
      shape(
        'M-62-78q-20-22 4-38-2-30 30-28 12-26 38-12 30-8 34 18 28 8 16 34 10 24-18 28-16 14-34 2-22 14-40 0-22 8-30-4Z',
        LEAF,
      ) +
      ink('M-40-104q8-10 18-2M-6-128q10-8 18 0M24-100q10-8 18 2M-14-92q8-8 16 0', 1.6),
  )
const bamboo = (x: number, y: number, size: number) => {
  const leaf = (a: number, b: number, turn: number) =>
    at(a, b, 1, path('M0 0q12-7 30 0-18 7-30 0Z', '#7f9c72'), turn)
  return at(
    x,
    y,
    size,
    spots('-40 0 .9,-16 6 1.12,10 0 1,34 5 .84', (left, foot, tall) =>
      at(
        left,
        foot,
        tall,
        lines('#8ba67c', 5, 'M0 0Q2-70 10-150') +
          lines('#5f7a55', 1.6, 'M-3-30h7M-2-60h7M0-90h7M3-120h7') +
          [20, 60, 120, 160, 95].map((turn, i) => leaf(9 - i, -148 + i * 14, turn)).join('') +
          [30, 150].map(turn => leaf(4, -76, turn)).join(''),
      ),
    ),
  )
}
const pagoda = (x: number) =>
  repeat(5, part => {
    const y = 218 + part * 52
    const half = 20 + part * 5
    return (
      board(x - half + 6, y, half * 2 - 12, 20, WALL) +
      shape(`M${x - half - 7} ${y + 2}L${x} ${y - 13} ${x + half + 7} ${y + 2}Z`, ROOF)
    )
  }) + ink(`M${x} 153V130`)

/** Where a part stands: behind the building or before it. */
const parts: Record<string, { behind?: string; before?: string }> = {
  hills: {
    behind:
      shape(
        'M-10 250Q60 120 130 170 190 70 268 150 330 90 400 160 470 90 520 150 570 130 610 190V300H-10Z',
        '#dcdcc0',
      ) +
      ink(
        'M66 172l-18 40M84 168l-8 34M204 122l-22 44M222 126l-8 34M466 124l18 40M448 132l6 30M350 136l12 24',
        1.4,
      ),
  },
  pines: { before: pine(64, 300, 1.05) + pine(536, 302, 0.95) },
  banyans: { before: banyan(60, 304, 1.02) + banyan(546, 304, 0.9) },
  bamboo: { before: bamboo(62, 304, 1.05) + bamboo(540, 306, 0.95) },
  pagodas: { behind: pagoda(58) + pagoda(542) },
  stele: {
    before:
      board(84, 222, 40, 72, '#c9c6b6') +
      shape('M76 294h56l6 16H70ZM82 222q22-26 44 0Z', '#b9b6a6') +
      ink('M96 236v46M104 236v46M112 236v46', 1.6),
  },
  water: {
    before:
      path('M-10 336Q150 318 300 334T610 330V380H-10Z', '#c6d5cd') +
      ink(
        'M-10 336Q150 318 300 334T610 330M60 352q14-8 28 0 14-8 28 0M430 350q14-8 28 0 14-8 28 0M250 362q14-8 28 0',
        1.8,
      ) +
      shape('M262 340Q300 306 338 340l-10 12Q300 326 272 352Z', '#d9ccb0'),
  },
  sea: {
    before:
      path('M-10 330H610V380H-10Z', '#bdd1cd') +
      ink(
        'M0 340q15-12 30 0t30 0 30 0 30 0 30 0M330 344q15-12 30 0t30 0 30 0 30 0M120 362q15-12 30 0t30 0 30 0 30 0M450 364q15-12 30 0t30 0 30 0',
        1.8,
      ) +
      shape('M500 344h64l-12 16h-40Z', '#a97c58') +
      shape('M530 342V296q30 14 26 42Z', '#f3e6cb'),
  },
  lotus: {
    before: spots(
      '60 350,112 360,450 354,520 362,190 364',
      (x, y) =>
        oval(x, y, 20, 6, LEAF, `stroke="${INK}" stroke-width="1.6"`) +
        circle(x + 12, y - 12, 6, '#d98c86', `stroke="${INK}" stroke-width="1.6"`),
    ),
  },
}

/** The hall's name, which stands beside it as on old maps, one of the buildings, and what lies around. */
export function woodcut(name: string, building: string, around: string[]) {
  const found = around.map(part => parts[part]!)
  const height = name.length * 29 + 14
  return svg(
    W,
    H,
    rect(0, 0, W, H, PAPER) +
      cloud(60, 34, 0.8, '#d8c9a6') +
      cloud(330, 22, 0.6, '#d8c9a6') +
      `<g transform="translate(0 -23)">` +
      found.map(({ behind = '' }) => behind).join('') +
      path(`M-10 ${GROUND + 4}Q150 ${GROUND - 8} 300 ${GROUND}T610 ${GROUND + 2}V380H-10Z`, '#e6dabb') +
      buildings[building]!() +
      found.map(({ before = '' }) => before).join('') +
      '</g>' +
      rect(532, 20, 44, height, '#f7eed9', 0, `stroke="${INK}" stroke-width="2.4"`) +
      `<g font-family="Songti TC, Noto Serif CJK KR, Noto Serif CJK SC, serif" font-weight="700" font-size="27" text-anchor="middle" fill="${INK}">${[...name].map((sign, i) => `<text x="554" y="${49 + i * 29}">${sign}</text>`).join('')}</g>` +
      rect(0, 0, W, H, 'none', 0, `stroke="${PAPER}" stroke-width="18"`) +
      rect(9, 9, W - 18, H - 18, 'none', 0, `stroke="${INK}" stroke-width="3"`),
  )
}
