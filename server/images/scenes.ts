import {
  at,
  book,
  circle,
  cloud,
  column,
  dice,
  gradient,
  hills,
  label,
  lines,
  oval,
  path,
  pick,
  rect,
  spots,
  svg,
  tone,
} from './shapes'

const W = 480
const H = 320
const skies = [
  ['#fbd9ae', '#fff5e4'],
  ['#c4dfec', '#f4f9f5'],
  ['#f6cdbb', '#fff2e8'],
  ['#cfe4cb', '#f8faec'],
  ['#d9d0ea', '#fbf4f2'],
] as const
const greens = ['#5f8a78', '#5b8590', '#9a8350', '#7a6c94', '#7f9560']
const cloths = ['#a0503f', '#3e5a80', '#4e6b53', '#b07f36', '#5b5468', '#d0763f']
const skin = '#f0c6a2'

const roof = (x: number, y: number, w: number, colour = '#54433a') =>
  path(
    `M${x - w * 0.1} ${y}q${w * 0.14}-2 ${w * 0.2}-${w * 0.17}h${w * 0.8}q${w * 0.06} ${w * 0.15} ${w * 0.2} ${w * 0.17}-${w * 0.1} ${w * 0.03}-${w * 0.6} ${w * 0.02}t-${w * 0.6}-${w * 0.02}Z`,
    colour,
  ) + rect(x + w * 0.08, y - w * 0.19, w * 0.84, w * 0.03, '#3a2c25', 2)

export const house = (x: number, y: number, w: number, wall = '#f8eedd') =>
  rect(x, y, w, w * 0.44, wall) +
  rect(x + w * 0.41, y + w * 0.15, w * 0.18, w * 0.29, '#8a3b2a') +
  rect(x + w * 0.12, y + w * 0.14, w * 0.16, w * 0.14, '#b89461', 1) +
  rect(x + w * 0.72, y + w * 0.14, w * 0.16, w * 0.14, '#b89461', 1) +
  roof(x, y, w)

export const lantern = (x: number, y: number, s: number) =>
  at(
    x,
    y,
    s,
    lines('#7e1100', 2, 'M0-34v16M0 18v14M-4 20v9M4 20v9') +
      oval(0, 0, 19, 17, '#d8402a') +
      lines('#f0b34d', 1.6, 'M-8-15q-8 15 0 30M8-15q8 15 0 30M0-17v34') +
      rect(-9, -19, 18, 4, '#f0b34d', 1) +
      rect(-9, 15, 18, 4, '#f0b34d', 1),
  )

const person = (x: number, y: number, s: number, cloth: string, hair = '#33261f') =>
  at(
    x,
    y,
    s,
    path('M-22 64c0-28 6-38 22-38s22 10 22 38Z', cloth) +
      circle(0, 10, 14, skin) +
      path('M-15 10C-16-10 16-10 15 10 10 2-6 4-15 10Z', hair),
  )

const walker = (x: number, y: number, s: number, cloth: string) =>
  at(
    x,
    y,
    s,
    lines('#4a3b30', 5, 'M-5 60v18M6 60v18') +
      path('M-14 64-11 24q11-8 22 0l3 40Z', cloth) +
      circle(0, 10, 11, skin) +
      path('M-12 10C-12-6 12-6 12 10 8 3-5 5-12 10Z', '#33261f'),
  )

export const pine = (x: number, y: number, s: number, colour = '#3f6b56') =>
  at(
    x,
    y,
    s,
    lines('#6f4a30', 6, 'M0 0q-6-30 2-60t-2-50') +
      spots('-22 -58 30, 22 -78 28, -8 -104 32, 18 -40 22', (cx, cy, rx) => oval(cx, cy, rx, 10, colour)),
  )

const steam = (x: number, y: number) =>
  lines('#ffffffcc', 3, `M${x} ${y}q-9-12 0-22t0-20M${x + 16} ${y + 2}q-9-12 0-20t0-18`)

const bowl = (x: number, y: number, s: number, food: string, n: number) =>
  at(
    x,
    y,
    s,
    path('M-50 0q2 44 34 50h32q32-6 34-50Z', pick(['#3f6f9a', '#f7f2e8', '#a0402f'], n)) +
      oval(0, 0, 50, 17, '#fffaf0') +
      oval(0, 1, 43, 12, '#f3dfbd') +
      food,
  )

type Roll = (sides: number) => number
type Draw = (roll: Roll, n: number) => string
const ground = (colours: string[], n: number) => rect(0, 0, W, H, pick(colours, n))

/** What a scene can show. Every kind has several views, which take turns. */
const kinds: Draw[][] = [
  // Mountains and fields
  [
    (roll, n) =>
      circle(120 + roll(240), 80, 28, '#fff6dd') +
      hills(W, 252, 130 + roll(30), pick(greens, n), n % 3 === 0) +
      rect(0, 250, W, 70, '#b4cfd3') +
      lines('#ffffffbb', 2.5, 'M40 276h110M230 290h150M130 304h60'),
    (_, n) =>
      hills(W, 220, 130, pick(greens, n + 1), n % 3 === 1) +
      [0, 1, 2, 3, 4, 5]
        .map(i =>
          path(
            `M0 ${196 + i * 22}q120-${34 - i * 3} 240-6t240-${10 + i * 2}V320H0Z`,
            i % 2 ? '#8fb070' : '#78a05c',
          ),
        )
        .join('') +
      house(330, 176, 60),
    (_, n) =>
      cloud(260, 16, 1, '#ffffffdd', 4) +
      hills(W, H, 210, pick(greens, n + 3), n % 3 === 1) +
      path('M0 250q70-40 150-30 40 40 60 100H0Z', '#6d6257') +
      pine(84, 246, 1.2),
  ],
  // The ancestral hall
  [
    (_, n) =>
      rect(0, 240, W, 80, '#d9c5a3') +
      path('M190 320 214 248h52l24 72Z', '#ebdcc0') +
      house(100, 132, 280, pick(['#f6ead7', '#efe0cb'], n)) +
      [122, 176, 296, 350].map(x => rect(x - 5, 138, 10, 112, '#8a3b2a')).join('') +
      rect(200, 104, 80, 26, '#2b211c', 2, 'stroke="#d8b35e" stroke-width="2"') +
      label(240, 124, 18, '#f3d9a0', '宗祠') +
      lantern(150, 168, 0.7) +
      lantern(330, 168, 0.7),
    (_, n) =>
      ground(['#6a3324', '#5a3326'], n) +
      rect(70, 0, 26, 320, '#8f4530') +
      rect(384, 0, 26, 320, '#8f4530') +
      rect(150, 26, 180, 44, '#241a16', 3, 'stroke="#d8b35e" stroke-width="3"') +
      label(240, 58, 28, tone.gold, '德泽绵长') +
      [0, 1, 2]
        .map(row =>
          Array.from(
            { length: 5 + row * 2 },
            (_, i, all = 5 + row * 2) =>
              rect(240 - all * 13 + i * 26 + 3, 96 + row * 42, 20, 34, '#a8422c', 3, 'stroke="#d8b35e"') +
              rect(240 - all * 13 + i * 26 + 10, 102 + row * 42, 6, 22, tone.gold),
          ).join(''),
        )
        .join('') +
      rect(110, 232, 260, 88, '#3f231a') +
      rect(100, 224, 280, 14, '#7a4a2a', 3) +
      lines('#e06a3c', 3, 'M228 222v-18M240 222v-24M252 222v-18') +
      lantern(118, 96, 1) +
      lantern(362, 96, 1),
  ],
  // The family together, and what it eats
  [
    (roll, n) =>
      ground(['#fbeedd', '#f3e6d6', '#f7e2d3'], n) +
      rect(176, 14, 128, 60, '#d8402a', 4) +
      label(240, 57, 38, '#ffe2a8', '团圆') +
      [0, 1, 2, 3, 4, 5, 6]
        .map(i =>
          person(
            66 + i * 58,
            118 - (i % 2) * 12 + roll(6),
            1.3,
            pick(cloths, i + n),
            i % 3 ? '#33261f' : '#b9b5b0',
          ),
        )
        .join('') +
      oval(240, 252, 226, 66, '#8d5530') +
      oval(240, 242, 226, 64, '#c98650') +
      [96, 172, 240, 308, 384]
        .map(
          (x, i) =>
            oval(x, 232 + (i % 2) * 24, 34, 12, '#fff') +
            oval(x, 229 + (i % 2) * 24, 23, 7, pick(['#d8603c', '#7ea35a', '#f0b34d', '#b5743c'], i + n)),
        )
        .join(''),
    (_, n) =>
      ground(['#e9c9a0', '#dcb98c', '#f0d6ae'], n) +
      bowl(
        160,
        160,
        1.9,
        [-24, -6, 13, 28, -14, 6]
          .map((x, i) => circle(x, i > 3 ? 4 : -3, 9, i % 2 ? '#f3a0a0' : '#fff'))
          .join(''),
        n,
      ) +
      steam(150, 122) +
      bowl(
        360,
        190,
        1.3,
        oval(0, -4, 30, 12, '#d8603c') + lines('#7ea35a', 4, 'M-14-8l10 4M6-10l10 6'),
        n + 1,
      ) +
      lines('#7a4a2a', 7, 'M40 296 300 282M44 308 304 296'),
    (_, n) =>
      ground(['#dfe7dc', '#efe0cb', '#e3e4ee'], n) +
      rect(40, 20, 400, 280, '#fffdf8', 4, 'stroke="#8a6a42" stroke-width="8"') +
      rect(62, 42, 356, 236, '#efe3cc') +
      [0, 1, 2, 3, 4].map(i => person(104 + i * 68, 84, 1.5, pick(cloths, i + n))).join('') +
      [0, 1, 2, 3]
        .map(i =>
          person(138 + i * 68, 148, 1.7, pick(cloths, i + n + 2), i === 1 || i === 2 ? '#b9b5b0' : '#33261f'),
        )
        .join('') +
      rect(50, 254, 380, 30, '#fffdf8') +
      label(240, 276, 18, '#8a6a42', '全家福'),
  ],
  // The village
  [
    (roll, n) =>
      hills(W, 240, 130, pick(greens, n + 2), n % 3 === 1) +
      rect(0, 234, W, 90, '#a9bf7c') +
      [34, 176, 318]
        .map((x, i) => house(x + roll(16), 182 + (i % 2) * 14, 118, i % 2 ? '#f1e1c9' : '#f8eedd'))
        .join('') +
      lines('#d9e2a8', 5, 'M0 274q120-16 240-4t240-10M0 298q140-16 260-4t220-8'),
    (_, n) =>
      hills(W, 220, 110, pick(greens, n + 3), n % 3 === 1) +
      house(20, 164, 110) +
      house(140, 176, 90, '#f1e1c9') +
      rect(0, 216, W, 104, '#9fc2c4') +
      path('M210 236q80-78 190 0h80v-20h-80q-90-70-190 0Z', '#b9a98e') +
      path('M266 236a40 34 0 0 1 80 0Z', '#9fc2c4') +
      rect(400, 130, 14, 90, '#6f4a30') +
      [370, 404, 440]
        .map((x, i) => circle(x, 116 - (i % 2) * 22, 38, i % 2 ? '#5f8a5c' : '#6f9a66'))
        .join('') +
      lines('#ffffffaa', 2.5, 'M30 262h90M180 286h120M350 268h80'),
  ],
  // Books and letters
  [
    (_, n) =>
      ground(['#d9c3a0', '#cdb894', '#c9b6a0'], n) +
      book(64, 46, 146, pick(['#2f4a73', '#7b2a22', '#3d5a46'], n)) +
      at(
        300,
        50,
        1,
        rect(0, 0, 140, 210, tone.paper, 3, 'stroke="#e2d3b8"') +
          [0, 1, 2, 3, 4].map(i => lines('#c96a5a', 1, `M${24 + i * 23} 14v182`)).join('') +
          ['吾儿见字如面', '家中一切安好', '早晚添衣加餐', '勿念']
            .map((t, i) => column(126 - i * 23, 18, 14, '#3a2c25', t))
            .join('') +
          rect(18, 164, 22, 22, '#b8301f', 3),
        7,
      ),
    (_, n) =>
      ground(['#8a5a3a', '#7a5240', '#6d5a48'], n) +
      rect(60, 76, 360, 150, tone.paper) +
      rect(46, 64, 18, 174, '#4a2d1c', 5) +
      rect(416, 64, 18, 174, '#4a2d1c', 5) +
      ['敬祖睦宗', '耕读传家', '孝友为本', '勤俭立身', '诗书继世']
        .map((t, i) => column(374 - i * 64, 96, 24, '#2b211a', t))
        .join('') +
      rect(86, 196, 18, 18, '#b8301f', 2) +
      lines('#e9d3a8', 9, 'M120 280 330 262') +
      path('M120 272q-34 6-44 16 22 6 46-2Z', '#2b211a'),
    (roll, n) =>
      ground(['#cfc0a6', '#bdb09a', '#d8c7ae'], n) +
      at(
        50,
        84,
        1,
        rect(0, 0, 210, 150, '#f4ead6', 4) +
          path('M0 4 105 84 210 4Z', '#e8dabf', 'stroke="#cdbb98"') +
          rect(160, 94, 34, 42, '#b5543a', 2, 'stroke="#fff" stroke-width="3" stroke-dasharray="4 3"'),
        -6,
      ) +
      at(
        262,
        58,
        1,
        rect(0, 0, 170, 200, '#fffaf0', 3) +
          rect(12, 12, 146, 146, '#b9a78c') +
          [0, 1, 2]
            .map(i =>
              person(
                40 + i * 45,
                62 + (i % 2) * 8,
                1.5,
                pick(['#6d5c48', '#7d6b55', '#5a4b3a'], i + roll(3)),
                '#3f3327',
              ),
            )
            .join('') +
          rect(0, 158, 170, 42, '#fffaf0') +
          label(85, 186, 16, '#8a7355', '一九五八年'),
        5,
      ),
  ],
  // Sweeping the graves in spring
  [
    (_, n) =>
      hills(W, 240, 120, pick(greens, n + 1), n % 3 === 1) +
      rect(0, 236, W, 84, '#a5b986') +
      path('M140 262q0-92 100-92t100 92Z', '#86a077') +
      rect(206, 180, 68, 84, '#c4bdb1', 10) +
      column(240, 192, 22, '#5b5148', '祖茔') +
      lines('#b05a34', 4, 'M226 290v-20M240 290v-26M254 290v-20') +
      lines('#7d9a58', 3, 'M440 0q-10 70 6 130M410 0q-12 60-2 104M464 0q-8 80 2 160M380 0q-8 40 0 70'),
    (_, n) =>
      hills(W, H, 200, pick(greens, n + 4), n % 3 === 1) +
      path('M190 320q60-60 20-100t50-70l14 6q-60 40-10 76t10 88Z', '#ecdfc2') +
      [0, 1, 2].map(i => walker(206 + i * 26, 186 + i * 22, 0.75 + i * 0.15, pick(cloths, i + n))).join('') +
      pine(70, 260, 1.1) +
      pine(410, 280, 1.3) +
      lines('#8fb3c4', 2, 'M60 30l-8 20M150 60l-8 20M250 24l-8 20M340 70l-8 20M430 34l-8 20'),
  ],
  // Lanes and doors at the feasts
  [
    (_, n) =>
      path('M0 0h170v170L100 320H0Z', '#ead9bd') +
      path('M480 0H310v170l70 150h100Z', '#e3d0b0') +
      path('M100 320 190 160h100l90 160Z', '#cdb894') +
      lines('#b8a27c', 2, 'M172 196h136M150 232h180M126 274h228') +
      roof(-20, 84, 170) +
      roof(330, 84, 170) +
      spots('60 132 1, 128 124 0.8, 352 124 0.8, 420 132 1', (x, y, s) => lantern(x, y, s)) +
      walker(226, 196, 0.9, pick(cloths, n)) +
      walker(256, 214, 0.7, pick(cloths, n + 2)),
    (_, n) =>
      ground(['#cfc2ae', '#c6b8a2'], n) +
      rect(130, 40, 220, 280, '#7e2a1c', 4) +
      rect(238, 40, 4, 280, '#4a1810') +
      [186, 294]
        .map(
          x =>
            rect(x - 34, 96, 68, 68, '#d8402a', 0, `transform="rotate(45 ${x} 130)"`) +
            label(x, 146, 44, '#2b1a12', '福'),
        )
        .join('') +
      circle(226, 210, 8, tone.gold) +
      circle(254, 210, 8, tone.gold) +
      [
        [92, '春满人间福满门'],
        [388, '天增岁月人增寿'],
      ]
        .map(
          ([x, t]) =>
            rect(Number(x) - 20, 50, 40, 240, '#d8402a') + column(Number(x), 62, 26, '#2b1a12', String(t)),
        )
        .join('') +
      rect(150, 4, 180, 32, '#d8402a') +
      label(240, 29, 24, '#2b1a12', '五 福 临 门') +
      lantern(36, 90, 1.2) +
      lantern(444, 90, 1.2),
  ],
  // Boats: the river at home, and the sea that the uncles crossed
  [
    (roll, n) =>
      hills(W, 210, 110, pick(greens, n + 3), n % 3 === 1) +
      rect(0, 200, W, 120, pick(['#a3c4ce', '#b0cbc2'], n)) +
      person(170 + roll(30), 176, 0.9, pick(cloths, n)) +
      path('M130 232h200q-18 32-48 32H186q-34 0-56-32Z', '#6f4a30') +
      path('M210 233q0-38 48-38t48 38Z', '#b98a58') +
      lines('#4a2d1c', 4, 'M170 196 120 286') +
      lines('#ffffffaa', 2.5, 'M40 256h60M340 290h110M60 302h120'),
    (_, n) =>
      circle(360, 90, 36, '#fff3d6') +
      rect(0, 190, W, 130, pick(['#7fa9b8', '#8fb0b8'], n)) +
      path('M110 210h250l-30 50H150Z', '#6f3a28') +
      rect(106, 204, 258, 10, '#8a5236', 3) +
      lines('#4a2d1c', 6, 'M190 206V60M282 206V84') +
      path(
        'M190 64q76 44 64 128h-64ZM282 88q60 36 50 104h-50Z',
        '#f3e2c2',
        'stroke="#c9a877" stroke-width="2"',
      ) +
      path('M184 72q-54 40-60 120h60Z', '#e8d3ae', 'stroke="#c9a877" stroke-width="2"') +
      lines(
        '#ffffffaa',
        3,
        'M20 282q20-10 40 0t40 0 40 0M260 296q20-10 40 0t40 0 40 0M380 240q16-8 32 0t32 0',
      ),
  ],
]

/** Landscapes and moments of a family's life. Eight kinds follow one another; every eight further, the view changes. */
export function scene(n: number) {
  const views = pick(kinds, n)
  const [top, bottom] = pick(skies, n + Math.floor(n / 8))
  const draw = pick(views, Math.floor(n / kinds.length) + (n % kinds.length ? 0 : 2))
  return svg(
    W,
    H,
    gradient('s', top, bottom) + rect(0, 0, W, H, 'url(#s)') + draw(dice(n + 7), n),
    'preserveAspectRatio="xMidYMid slice"',
  )
}
