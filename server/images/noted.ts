/*
 * Draws portraits by stacking SVG pieces. A look picks a function in figures, which returns a list
 * of pieces, and noted joins that list over a coloured ground. Later pieces cover earlier ones, so
 * the order within each list is what puts a collar over the neck or a hat over the hair. The
 * pieces share one coordinate system, centred on x 100 with the chin at y 130, and must keep to it
 * to fit together. The number n chooses the colours and, for many looks, the age and hair.
 */
import type { Look } from '../sample/surnames/book'
import { circle, lines, path, pick, rect, svg } from './shapes'

/** People of the past in the dress of their time, as heads and shoulders in a square of 200. */

const body = (cloth: string) => path('M22 206c0-40 32-55 62-57 10 8 22 8 32 0 30 2 62 17 62 57Z', cloth)
/**
 * The neck reaches from behind the chin to below the top of the body, so it has to come after the
 * body and before the face. The second shape is the shadow under the chin.
 */
const neck = (skin: string) =>
  rect(87, 116, 26, 42, skin, 12) + path('M87 127q13 11 26 0v9q-13 9-26 0Z', 'rgb(120 60 30 / 18%)')
/**
 * The ears are circles centred on the very edge of the face, at x 67 and 133. The face is painted
 * after them and hides their inner halves.
 */
const face = (skin: string) =>
  circle(67, 94, 7, skin) +
  circle(133, 94, 7, skin) +
  path('M67 84c0-26 14-36 33-36s33 10 33 36c0 30-16 46-33 46S67 114 67 84Z', skin)
/**
 * Draws brows, eyes and nose, so it must follow the face. Only the brows take the given colour,
 * usually that of the hair, and width is their thickness.
 */
const eyes = (brow: string, width = 2.8) =>
  lines(brow, width, 'M79 82q7-4 13-1M108 81q6-3 13 1') +
  circle(86.5, 93, 3.1, '#33261f') +
  circle(113.5, 93, 3.1, '#33261f') +
  lines('rgb(150 80 50 / 50%)', 2, 'M100 95q3 6-1 8')
const smile = lines('#a85f48', 2.6, 'M91 112q9 7 18 0')
/** A robe is crossed to the wearer's right: the upper lapel falls from the viewer's right. */
const crossed = (band: string, lining = '#fbf4ea') =>
  lines(lining, 15, 'M82 146 112 196') +
  lines(band, 10, 'M77 147 107 198') +
  lines(lining, 15, 'M118 146 74 214') +
  lines(band, 10, 'M124 148 82 214')

/** A long gown with a stand-up collar, buttoned at the wearer's right. */
const gown = (cloth: string) => [
  body(cloth),
  neck('#f2cda8'),
  path('M82 139h36l4 15q-22 14-44 0Z', cloth, 'stroke="rgb(255 255 255 / 35%)" stroke-width="2"'),
  lines('rgb(255 255 255 / 45%)', 2.6, 'M100 160Q82 166 70 190M95 161l-7 5M80 172l-6 6'),
  face('#f2cda8'),
]

/**
 * A filled mouth for the two full beards below. It is added after them because they cover that
 * spot; the other ages use the line of smile.
 */
const lips = path('M91 113q9 6 18 0-9-4-18 0Z', '#b5694f')

/** The mouth and beard of each age, with the colour of all hair. */
const ages: [hair: string, beard: (hair: string) => string][] = [
  [
    '#2b2422',
    hair => path('M78 110c8-6 15-6 22-2 7-4 14-4 22 2 2 20-8 36-22 46-14-10-24-26-22-46Z', hair) + lips,
  ],
  [
    '#3a2c25',
    hair =>
      lines(hair, 3, 'M99 107q-8-3-15 3M101 107q8-3 15 3') +
      smile +
      path('M93 122q7 4 14 0 0 16-7 24-7-8-7-24Z', hair),
  ],
  ['#231d1c', () => smile],
  [
    '#8d8780',
    hair =>
      lines(hair, 3, 'M99 107q-9 0-17 9M101 107q9 0 17 9') +
      smile +
      path(
        'M94 122q6 4 12 0 3 22-6 42-9-20-6-42ZM69 100q4 22 12 44-13-14-16-40ZM131 100q-4 22-12 44 13-14 16-40Z',
        hair,
      ),
  ],
  [
    '#dcd8d0',
    hair =>
      path('M76 108c8-6 16-6 24-2 8-4 16-4 24 2 2 26-8 50-24 62-16-12-26-36-24-62Z', hair) +
      lips +
      lines('#bdb8ae', 2, 'M92 126q2 16 6 30M108 126q-2 16-6 30'),
  ],
  ['#2f2724', hair => lines(hair, 5, 'M98 107q-10-3-17 7M102 107q10-3 17 7') + smile],
]

/** As many numbers further on, a man has the same age. */
export const AGES = ages.length

/** Hats of the lords of early times, who wear a topknot. */
const hats: ((hair: string) => string)[] = [
  hair =>
    circle(100, 32, 13, hair) + path('M82 42 88 22h24l6 20Z', '#4a2f24') + lines('#8fb39a', 4.5, 'M70 36h60'),
  () =>
    path('M68 62Q70 22 100 10q30 12 32 52-32-16-64 0Z', '#8a5a3a') +
    lines('#d9b27a', 2, 'M100 12v40M84 20q-5 16-5 35M116 20q5 16 5 35'),
  hair =>
    circle(100, 30, 15, hair) +
    lines('#a8502f', 6, 'M87 41h26') +
    lines('#a8502f', 4, 'M113 41q14 2 20 14M113 42q10 6 12 18'),
  () =>
    path('M66 60 76 24q24-8 48 0l10 36q-34-16-68 0Z', '#2f2a2c') + lines('#b9965a', 4, 'M68 55q32-14 64 0'),
  hair =>
    circle(100, 36, 14, hair) +
    path('M83 44q-3-26 17-27 20 1 17 27Z', '#d8b35e') +
    lines('#a87f34', 2, 'M100 18v25M91 21q-3 10-2 22M109 21q3 10 2 22') +
    lines('#8fb39a', 4, 'M72 39h11M117 39h11'),
]

/** A woman's eyes, nose and mouth. */
const gentle =
  lines('#231d1e', 2.2, 'M80 82q6-4 12-2M108 80q6-2 12 2') +
  circle(87, 93, 3, '#33261f') +
  circle(113, 93, 3, '#33261f') +
  lines('rgb(150 80 50 / 45%)', 2, 'M100 96q3 5-1 7') +
  lines('#b5483f', 3, 'M92 112q8 6 16 0')

/**
 * As a Record over Look, this must have an entry for each look or it won't compile. Every function
 * gets a robe colour and the number. Those that take only the robe keep the same face, hair and
 * age for any number. The others pick an age by n and pass its hair colour to the beard and the
 * brows, so that these match.
 */
const figures: Record<Look, (robe: string, n: number) => string[]> = {
  // Early Zhou: feudal lords
  lord: (robe, n) => {
    // The same n picks from lists of different lengths: six ages, four collar bands and five hats.
    // Numbers 0 and 6 therefore give the same age but another band and hat, and the three together
    // repeat only after 60. The hat comes after the hair, which it has to cover.
    const [hair, beard] = pick(ages, n)
    return [
      body(robe),
      neck('#e8b98f'),
      crossed(pick(['#a8502f', '#4e6b5a', '#3d4f6b', '#8a6a2f'], n), '#efe0c4'),
      face('#e8b98f'),
      path('M66 86C62 56 78 42 100 42s38 14 34 44c-5-14-12-22-20-26-10-3-18-3-28 0-8 4-15 12-20 26Z', hair),
      pick(hats, n)(hair),
      eyes(hair, 3),
      beard(hair),
    ]
  },
  // Eastern Han: a scholar's soft headcloth, grey beard
  sage: robe => [
    path('M52 118C46 60 66 26 102 24c34 0 54 30 46 92l-12 4H62Z', '#6f7f7c'),
    body(robe),
    neck('#efc6a0'),
    crossed('#4e4533'),
    face('#efc6a0'),
    path('M62 86C58 44 76 26 102 26c28 0 40 22 36 60-10-18-22-22-38-22s-28 4-38 22Z', '#8a9a95'),
    lines('#6f7f7c', 3, 'M66 76q34-26 68 0M84 32q8 12 6 28M118 32q-6 12-4 28'),
    eyes('#a9a49b', 3.2),
    path('M76 108c8-6 16-6 24-2 8-4 16-4 24 2 2 26-8 50-24 62-16-12-26-36-24-62Z', '#d9d5cd'),
    path('M91 113q9 6 18 0-9-4-18 0Z', '#a85f48'),
    lines('#bdb8ae', 2, 'M92 126q2 16 6 30M108 126q-2 16-6 30'),
  ],
  // Western Jin: a small crown pinned over the topknot
  scholar: (robe, n) => {
    // Topknot, crown and pin are painted before the hair, whose top edge at y 42 then covers the
    // crown's lower rim.
    const [hair, beard] = pick(ages, n)
    return [
      circle(100, 36, 15, hair),
      path('M86 36q14-22 28 0l-2 13H88Z', '#3b2f2a'),
      lines('#d8b35e', 4, 'M74 39h52'),
      lines('#d8b35e', 2, 'M89 47h22'),
      body(robe),
      neck('#f2cda8'),
      crossed('#2f4650'),
      face('#f2cda8'),
      path('M66 88C62 56 78 42 100 42s38 14 34 46c-4-16-12-26-20-30-10-4-18-4-28 0-8 4-16 14-20 30Z', hair),
      eyes(hair),
      beard(hair),
    ]
  },
  // The Chen dynasty: an emperor's flat crown with its strings of beads
  emperor: (robe, n) => {
    // The age shows only in brows and beard, as the hair under the crown has a fixed dark colour.
    // The strings of beads are last because they hang in front of the forehead: nine of them, 15
    // apart, from the board's lower edge at y 38 to 64, which leaves the brows at about 82 free.
    const [hair, beard] = pick(ages, n)
    return [
      body(robe),
      neck('#ecc29a'),
      crossed('#8a3b32'),
      face('#ecc29a'),
      path('M66 82C64 56 78 44 100 44s36 12 34 38q-8-10-34-10t-34 10Z', '#241d1d'),
      rect(66, 50, 68, 9, '#d8b35e', 3),
      eyes(hair, 3.4),
      beard(hair),
      rect(78, 30, 44, 22, '#241d1d', 4),
      path('M44 20h112l12 14H32Z', '#241d1d'),
      rect(32, 33, 136, 5, '#8a3b32', 2),
      [40, 55, 70, 85, 100, 115, 130, 145, 160]
        .map(
          x =>
            lines('#d8b35e', 1.6, `M${x} 38v26`) + [45, 54, 63].map(y => circle(x, y, 3, '#f3e2b8')).join(''),
        )
        .join(''),
    ]
  },
  // Tang: the black cap with its two soft peaks, the round collar
  official: (robe, n) => {
    // The two hanging ribbons come first, so that body and face lie over them. The cap hides the
    // hair, and its colour is seen only in brows and beard.
    const [hair, beard] = pick(ages, n)
    return [
      lines('#1f1a1a', 9, 'M62 66Q44 84 42 112M138 66q18 18 20 46'),
      body(robe),
      neck('#e8b98f'),
      path('M76 148q24 26 48 0l8 5q-32 34-64 0Z', '#6d2c24'),
      lines('#fbf4ea', 3, 'M80 149q20 20 40 0'),
      face('#e8b98f'),
      path(
        'M62 78c0-14 4-22 12-26 0-18 10-26 20-22 4 1 6 4 6 7 0-3 2-6 6-7 10-4 20 4 20 22 8 4 12 12 12 26-12-9-24-11-38-11s-26 2-38 11Z',
        '#1f1a1a',
      ),
      lines('#4a4040', 2.4, 'M74 53q26-10 52 0M100 36v12'),
      eyes(hair, 3.4),
      beard(hair),
    ]
  },
  // Ming: a scholar's square cap
  gentleman: (robe, n) => {
    // The hair is painted first and the cap over it, so only the locks at the temples, below y 68,
    // stay visible.
    const [hair, beard] = pick(ages, n)
    return [
      body(robe),
      neck('#f5d3b3'),
      crossed('#f3ede0', '#d9d2c2'),
      face('#f5d3b3'),
      path('M67 88q-3-18 3-26h60q6 8 3 26-5-12-12-16H79q-7 4-12 16Z', hair),
      path('M60 68 66 18q34-9 68 0l6 50q-40-13-80 0Z', '#2d2a2c'),
      lines('#57525a', 2.4, 'M100 14v43M66 19q34 9 68 0'),
      eyes(hair),
      beard(hair),
    ]
  },
  // Qing: a poet's knot with a plum blossom
  lady: robe => [
    path('M58 116C50 60 66 36 100 36s50 24 42 80l-14 8H72Z', '#231d1e'),
    circle(100, 30, 20, '#231d1e'),
    body(robe),
    neck('#f8dcc2'),
    path('M82 138h36l5 17q-23 15-46 0Z', '#7a4256'),
    lines('#ead0c0', 2.6, 'M82 139h36M100 162v44'),
    lines('#ead0c0', 3, 'M93 174h14M93 190h14'),
    face('#f8dcc2'),
    path('M65 92C60 56 78 42 100 42s40 14 35 50c-3-18-16-31-35-36-19 5-32 18-35 36Z', '#231d1e'),
    gentle,
    `<ellipse cx="78" cy="104" rx="7" ry="4.5" fill="rgb(240 120 100 / 30%)"/><ellipse cx="122" cy="104" rx="7" ry="4.5" fill="rgb(240 120 100 / 30%)"/>`,
    [0, 72, 144, 216, 288]
      .map(a => `<circle cx="128" cy="33" r="5.5" fill="#f3c3c4" transform="rotate(${a} 128 41)"/>`)
      .join(''),
    circle(128, 41, 3.4, '#d8a23e'),
  ],
  // Qing: an official's winter hat with its red tassels and button
  mandarin: (robe, n) => {
    // The hat is built upwards: dark brim, red crown, tassels, then the button on top. No hair is
    // drawn, only brows and beard in its colour.
    const [hair, beard] = pick(ages, n)
    return [
      body(robe),
      neck('#f2cda8'),
      path('M80 140h40l5 15q-25 15-50 0Z', '#2f3a4a'),
      lines('#b98a3a', 4, 'M64 156Q70 196 100 204 130 196 136 156'),
      face('#f2cda8'),
      path('M62 70q38-22 76 0l6-20q-44-24-88 0Z', '#2b2426'),
      path('M66 48Q70 24 100 20q30 4 34 28-34-16-68 0Z', '#b3392c'),
      lines('#8a2a20', 1.8, 'M100 22v20M84 26q-6 8-8 18M116 26q6 8 8 18'),
      circle(100, 16, 6, '#8fb0c4'),
      eyes(hair, 3),
      beard(hair),
    ]
  },
  // Qing: at home, in a skullcap
  townsman: (robe, n) => {
    // gown already contains body, neck, collar and face, so the cap and features must follow it.
    // It returns a list and has to be spread into this one.
    const [hair, beard] = pick(ages, n)
    return [
      ...gown(robe),
      path('M65 72q35-16 70 0Q136 34 100 30 64 34 65 72Z', '#2c2a30'),
      lines('#55525c', 2, 'M100 31v34M82 37q-5 14-6 30M118 37q5 14 6 30'),
      circle(100, 28, 5, '#a8392c'),
      eyes(hair, 3),
      beard(hair),
    ]
  },
  // The republic: long gown, short hair
  teacher: (robe, n) => {
    // Here the hair itself is drawn in the colour of the age, so n = 4 gives a white-haired man
    // with a long beard.
    const [hair, beard] = pick(ages, n)
    return [
      ...gown(robe),
      path('M65 88C58 50 76 38 102 38c26 0 40 16 33 50-3-12-6-18-11-23-16 4-34 3-47-2-5 7-9 13-12 25Z', hair),
      eyes(hair, 3.4),
      beard(hair),
    ]
  },
  // The republic: bobbed hair and a high collar
  poetess: robe => [
    path('M60 112C52 58 70 34 100 34s48 24 40 78l-14 6H74Z', '#231d1e'),
    body(robe),
    neck('#f8dcc2'),
    path('M82 138h36l5 17q-23 15-46 0Z', robe, 'stroke="#fbf4ea" stroke-width="2.4"'),
    lines('#fbf4ea', 2.6, 'M100 161Q84 168 72 190M94 163l-7 6'),
    face('#f8dcc2'),
    path('M64 92C60 56 78 40 100 40s40 16 36 52c-2-14-6-22-12-28-12 7-34 8-48 2-6 8-10 16-12 26Z', '#231d1e'),
    gentle,
  ],
  // Modern times: a merchant who built schools
  merchant: robe => [
    body(robe),
    neck('#efc6a0'),
    path('M82 147h36l-18 58Z', '#fbf7f0'),
    path('M95 160h10l5 46H90Z', '#7b3a34'),
    path('M82 146 64 160l30 46h6ZM118 146l18 14-30 46h-6Z', '#565d6b'),
    face('#efc6a0'),
    path('M66 92C58 60 72 40 100 40s42 20 34 52c-2-12-6-22-12-28-12-6-32-6-44 0-6 6-10 16-12 28Z', '#b9b5b0'),
    eyes('#8f8a84'),
    lines(
      '#3a2c25',
      2.8,
      'M75 93a11.500 11.500 0 1 0 23 0a11.500 11.500 0 1 0-23 0M102 93a11.500 11.500 0 1 0 23 0a11.500 11.500 0 1 0-23 0M98 91q2-2 4 0',
    ),
    path('M84 112q8-9 16-5 8-4 16 5-8 2-16 0-8 2-16 0Z', '#a8a39c'),
    lines('#a85f48', 2.4, 'M94 117q6 3 12 0'),
  ],
  // Our own time: a mathematician
  modern: robe => [
    body(robe),
    neck('#f5d3b3'),
    path('M78 144q22 18 44 0l10 16-22 12-10-10-10 10-22-12Z', '#5d779b'),
    lines('#34496a', 3, 'M100 166v40'),
    face('#f5d3b3'),
    path(
      'M64 90C56 50 74 36 102 36c28 0 40 20 34 54-3-12-7-19-12-24-16 5-36 3-48-6-4 8-8 16-12 30Z',
      '#231d1c',
    ),
    eyes('#231d1c'),
    lines('#231d1c', 4, 'M75 85h23v15H75ZM102 85h23v15h-23ZM98 90h4'),
    smile,
  ],
}

/**
 * Picked by n directly, so neighbouring numbers get different grounds.
 */
const grounds = ['#e9e2cf', '#dfe7ea', '#eadcc6', '#e4e8d8', '#f0e0d4', '#ece6f2', '#e3ebf5', '#f4e9d6']
/**
 * The index n * 3 + 1 + floor(n / 8), counted round the eight robes, gives 1, 4, 7, 2, 5, 0, 3, 6
 * for n = 0 to 7: each robe once, since 3 and 8 share no factor. The floor term moves the next
 * eight numbers on by one, so n = 8 has the ground of n = 0 but robe 2 instead of 1. Ground and
 * robe pair up anew for 64 numbers; a list of another length would change this.
 */
const robes = ['#7c6a4c', '#4f6c78', '#8c3f33', '#5f7f8c', '#4a3a34', '#5d6a4a', '#6a5478', '#4a6284']

/** The number gives the colours, and a man's age. A wider picture has more of the ground on both sides. */
export const noted = (look: Look, n: number, width = 200) =>
  svg(
    width,
    200,
    rect(0, 0, width, 200, pick(grounds, n)) +
      `<g transform="translate(${width / 2 - 100} 6)">${figures[look](pick(robes, n * 3 + 1 + Math.floor(n / 8)), n).join('')}</g>`,
  )

/**
 * Follows the order in which figures is written, so moving an entry there moves it here too.
 */
export const looks = Object.keys(figures) as Look[]
