import type { Look } from '../sample/surnames/book'
import { circle, lines, path, pick, rect, svg } from './shapes'

/** People of the past in the dress of their time, as heads and shoulders in a square of 200. */

const body = (cloth: string) => path('M22 206c0-40 32-55 62-57 10 8 22 8 32 0 30 2 62 17 62 57Z', cloth)
const neck = (skin: string) =>
  rect(87, 116, 26, 42, skin, 12) + path('M87 127q13 11 26 0v9q-13 9-26 0Z', 'rgb(120 60 30 / 18%)')
const face = (skin: string) =>
  circle(67, 94, 7, skin) +
  circle(133, 94, 7, skin) +
  path('M67 84c0-26 14-36 33-36s33 10 33 36c0 30-16 46-33 46S67 114 67 84Z', skin)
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

const figures: Record<Look, (robe: string) => string[]> = {
  // Early Zhou: a feudal lord
  lord: robe => [
    circle(100, 32, 13, '#2b2422'),
    path('M82 42 88 22h24l6 20Z', '#4a2f24'),
    lines('#8fb39a', 4.5, 'M70 36h60'),
    body(robe),
    neck('#e8b98f'),
    crossed('#a8502f', '#efe0c4'),
    face('#e8b98f'),
    path(
      'M66 86C62 56 78 42 100 42s38 14 34 44c-5-14-12-22-20-26-10-3-18-3-28 0-8 4-15 12-20 26Z',
      '#2b2422',
    ),
    eyes('#2b2422', 3),
    path('M78 110c8-6 15-6 22-2 7-4 14-4 22 2 2 20-8 36-22 46-14-10-24-26-22-46Z', '#2b2422'),
    path('M91 113q9 6 18 0-9-4-18 0Z', '#b5694f'),
  ],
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
  scholar: robe => [
    circle(100, 36, 15, '#2b2422'),
    path('M86 36q14-22 28 0l-2 13H88Z', '#3b2f2a'),
    lines('#d8b35e', 4, 'M74 39h52'),
    lines('#d8b35e', 2, 'M89 47h22'),
    body(robe),
    neck('#f2cda8'),
    crossed('#2f4650'),
    face('#f2cda8'),
    path(
      'M66 88C62 56 78 42 100 42s38 14 34 46c-4-16-12-26-20-30-10-4-18-4-28 0-8 4-16 14-20 30Z',
      '#2b2422',
    ),
    eyes('#2b2422'),
    lines('#2b2422', 3, 'M99 107q-8-3-15 3M101 107q8-3 15 3'),
    smile,
    path('M93 122q7 4 14 0 0 16-7 24-7-8-7-24Z', '#2b2422'),
  ],
  // The Chen dynasty: an emperor's flat crown with its strings of beads
  emperor: robe => [
    body(robe),
    neck('#ecc29a'),
    crossed('#8a3b32'),
    face('#ecc29a'),
    path('M66 82C64 56 78 44 100 44s36 12 34 38q-8-10-34-10t-34 10Z', '#241d1d'),
    rect(66, 50, 68, 9, '#d8b35e', 3),
    eyes('#241d1d', 3.4),
    lines('#241d1d', 3.4, 'M99 106q-9-3-17 5M101 106q9-3 17 5'),
    smile,
    path('M86 120q14 8 28 0 0 18-14 28-14-10-14-28Z', '#241d1d'),
    rect(78, 30, 44, 22, '#241d1d', 4),
    path('M44 20h112l12 14H32Z', '#241d1d'),
    rect(32, 33, 136, 5, '#8a3b32', 2),
    [40, 55, 70, 85, 100, 115, 130, 145, 160]
      .map(
        x =>
          lines('#d8b35e', 1.6, `M${x} 38v26`) + [45, 54, 63].map(y => circle(x, y, 3, '#f3e2b8')).join(''),
      )
      .join(''),
  ],
  // Tang: the black cap with its two soft peaks, the round collar
  official: robe => [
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
    eyes('#1f1a1a', 3.4),
    lines('#1f1a1a', 3.4, 'M99 107q-9-4-18 2M101 107q9-4 18 2'),
    smile,
    path('M92 121q8 5 16 0 0 12-8 18-8-6-8-18Z', '#1f1a1a'),
  ],
  // Ming: a scholar's square cap
  gentleman: robe => [
    body(robe),
    neck('#f5d3b3'),
    crossed('#f3ede0', '#d9d2c2'),
    face('#f5d3b3'),
    path('M67 88q-3-18 3-26h60q6 8 3 26-5-12-12-16H79q-7 4-12 16Z', '#2b2422'),
    path('M60 68 66 18q34-9 68 0l6 50q-40-13-80 0Z', '#2d2a2c'),
    lines('#57525a', 2.4, 'M100 14v43M66 19q34 9 68 0'),
    eyes('#2b2422'),
    lines('#2b2422', 2.6, 'M99 107q-9 0-17 8M101 107q9 0 17 8'),
    smile,
    lines('#2b2422', 3, 'M96 123q-2 12 2 24M104 123q2 12-2 24M100 124v26'),
  ],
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
    lines('#231d1e', 2.2, 'M80 82q6-4 12-2M108 80q6-2 12 2'),
    circle(87, 93, 3, '#33261f'),
    circle(113, 93, 3, '#33261f'),
    lines('rgb(150 80 50 / 45%)', 2, 'M100 96q3 5-1 7'),
    lines('#b5483f', 3, 'M92 112q8 6 16 0'),
    `<ellipse cx="78" cy="104" rx="7" ry="4.5" fill="rgb(240 120 100 / 30%)"/><ellipse cx="122" cy="104" rx="7" ry="4.5" fill="rgb(240 120 100 / 30%)"/>`,
    [0, 72, 144, 216, 288]
      .map(a => `<circle cx="128" cy="33" r="5.5" fill="#f3c3c4" transform="rotate(${a} 128 41)"/>`)
      .join(''),
    circle(128, 41, 3.4, '#d8a23e'),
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

const grounds = ['#e9e2cf', '#dfe7ea', '#eadcc6', '#e4e8d8', '#f0e0d4', '#ece6f2', '#e3ebf5', '#f4e9d6']
const robes = ['#7c6a4c', '#4f6c78', '#8c3f33', '#5f7f8c', '#4a3a34', '#5d6a4a', '#6a5478', '#4a6284']

/** The number gives the colours. A wider picture has more of the ground on both sides. */
export const noted = (look: Look, n: number, width = 200) =>
  svg(
    width,
    200,
    rect(0, 0, width, 200, pick(grounds, n)) +
      `<g transform="translate(${width / 2 - 100} 6)">${figures[look](pick(robes, n * 3 + 1)).join('')}</g>`,
  )

export const looks = Object.keys(figures) as Look[]
