import type { Pictures } from '.'
import { head, notice, still, vista } from '../grounds'
import { house, lantern, pine } from '../scenes'
import {
  around,
  at,
  branches,
  circle,
  cloud,
  column,
  gradient,
  hills,
  label,
  lines,
  oval,
  path,
  rect,
  STRETCH,
  spots,
  svg,
  tone,
} from '../shapes'

const { gold } = tone
const WIDE = 'preserveAspectRatio="xMidYMax slice"'

/** A spirit tablet, its middle free for a name. */
const tablet = (w: number, h: number, red = '#a5301f', glow = '') =>
  svg(
    w,
    h,
    gradient('t', red, '#6a1a12') +
      glow +
      path(
        `M${w * 0.16} ${h * 0.86}V${h * 0.2}q0-${h * 0.06} ${w * 0.1}-${h * 0.08} ${w * 0.1}-${h * 0.1} ${w * 0.24}-${h * 0.1}t${w * 0.24} ${h * 0.1}q${w * 0.1} ${h * 0.02} ${w * 0.1} ${h * 0.08}v${h * 0.66}Z`,
        gold,
      ) +
      path(
        `M${w * 0.23} ${h * 0.86}V${h * 0.21}q${w * 0.02}-${h * 0.04} ${w * 0.1}-${h * 0.05} ${w * 0.07}-${h * 0.07} ${w * 0.17}-${h * 0.07}t${w * 0.17} ${h * 0.07}q${w * 0.08} ${h * 0.01} ${w * 0.1} ${h * 0.05}v${h * 0.65}Z`,
        'url(#t)',
      ) +
      path(
        `M${w * 0.04} ${h * 0.97}l${w * 0.06}-${h * 0.11}h${w * 0.8}l${w * 0.06} ${h * 0.11}Z`,
        '#7a2a1a',
        `stroke="${gold}" stroke-width="${w / 60}"`,
      ),
    STRETCH,
  )

/** A board over a gate, for carved characters. */
const plaque = (w: number, h: number) =>
  svg(
    w,
    h,
    rect(3, 3, w - 6, h - 6, gold, 12) +
      rect(10, 10, w - 20, h - 20, '#2b1a14', 8) +
      rect(17, 17, w - 34, h - 34, 'none', 5, `stroke="${gold}" stroke-width="2"`),
    STRETCH,
  )

const pillars = (xs: number[], h: number, w = 44) =>
  xs.map(x => rect(x, 0, w, h, '#8f3626') + rect(x + w * 0.16, 0, w * 0.14, h, '#b5543a')).join('')

const table = (w: number, h: number, wood = '#8a5230', dark = '#5a3019') =>
  rect(0, 0, w, h * 0.12, wood, 6) +
  rect(w * 0.04, h * 0.12, w * 0.92, h * 0.88, dark) +
  path(
    `M${w * 0.2} ${h * 0.12}h${w * 0.6}v${h * 0.36}l-${w * 0.3} ${h * 0.2}-${w * 0.3}-${h * 0.2}Z`,
    '#c8402a',
  ) +
  lines(gold, 3, `M${w * 0.2} ${h * 0.45}l${w * 0.3} ${h * 0.2} ${w * 0.3}-${h * 0.2}`) +
  cloud(w / 2 - h * 0.2, h * 0.2, h / 250, gold)

const metals = ['#f0b93c', '#b4bcc6', '#d08a56']
const blossom = (x: number, y: number, s: number, colour: string) =>
  at(x - 100 * s, y - 100 * s, s, around(6, oval(100, 74, 15, 24, colour)) + circle(100, 100, 13, '#f3c04c'))

/** What lies on the altar, each in the size of its place there. */
const offerings: [number, number, () => string][] = [
  [
    85,
    156,
    () =>
      lines('#c8603a', 4, 'M34 104V34M43 104V24M52 104V34') +
      [34, 43, 52].map((x, i) => circle(x, i === 1 ? 22 : 32, 3.5, '#ffd27a')).join('') +
      path('M10 100h66q0 32-18 40l4 14H24l4-14q-18-8-18-40Z', '#c9973c') +
      rect(6, 96, 74, 9, '#e8c068', 4),
  ],
  [
    66,
    223,
    () =>
      path('M33 6c14 20 14 32 0 38-14-6-14-18 0-38Z', '#ffb347') +
      path('M33 22c6 10 6 16 0 20-6-4-6-10 0-20Z', '#fff0c2') +
      rect(20, 48, 26, 118, '#d8402a', 4) +
      column(33, 66, 20, '#f6d58c', '孝思') +
      path('M10 166h46l-8 14H18Z', '#e8c068') +
      rect(27, 180, 12, 24, '#c9973c') +
      path('M6 220q4-16 27-16t27 16Z', '#c9973c'),
  ],
  [
    147,
    157,
    () =>
      path('M36 30h28v26q22 16 22 50v36q0 10-10 10H24q-10 0-10-10v-36q0-34 22-50Z', '#7a4a2a') +
      rect(32, 18, 36, 16, '#c8402a', 4) +
      rect(26, 84, 48, 44, '#f3e6d0', 3) +
      label(50, 118, 32, '#7e1100', '酒') +
      path(
        'M98 116h42q0 26-16 30v6h10v4h-30v-4h10v-6q-16-4-16-30Z',
        '#e8ddc8',
        'stroke="#c9b595" stroke-width="2"',
      ),
  ],
  [
    121,
    215,
    () =>
      lines('#6f9a58', 4, 'M60 140Q50 90 34 60M60 140q0-50 2-94M62 140q14-50 30-66') +
      blossom(34, 50, 0.42, '#fff') +
      blossom(66, 32, 0.46, '#f6d27a') +
      blossom(92, 68, 0.42, '#f3b6c0') +
      blossom(56, 88, 0.4, '#fff') +
      path('M34 124h54q-2 30 8 50 4 38-35 38t-35-38q10-20 8-50Z', '#5b8fa0') +
      lines('#ffffffaa', 3, 'M34 176q26 10 54 0'),
  ],
  [
    255,
    148,
    () =>
      oval(128, 122, 122, 22, '#fffdf8', 'stroke="#dccbb0" stroke-width="3"') +
      path('M44 112c-6-48 40-78 92-66 40 8 76 34 74 66Z', '#c9803c') +
      path('M192 92l38-26q10-4 12 4t-8 10l-32 24ZM60 84 34 54q-8-12 4-14t12 10l26 26Z', '#b56e2e') +
      lines('#e8a862', 5, 'M78 78q26-22 60-16M168 76q16 10 20 22'),
  ],
  [
    336,
    128,
    () =>
      oval(168, 108, 162, 18, '#fffdf8', 'stroke="#dccbb0" stroke-width="3"') +
      path('M40 100C34 40 90 22 164 26c80-2 118 18 122 44l24 6v18l-28 8Z', '#c2552e') +
      path('M236 36l10-22 18 26Z', '#a8431f') +
      circle(272, 62, 4, '#33261f') +
      lines('#a8431f', 5, 'M44 62q-22-2-18-20 10-4 10 8M80 52l20 20M116 44l20 24M154 42l18 24') +
      circle(304, 84, 5, '#7a2a14'),
  ],
  [
    216,
    138,
    () =>
      path('M24 62c10-46 50-58 84-58s74 12 84 58Z', '#fffefa', 'stroke="#e8dfd0" stroke-width="2"') +
      path('M12 60h192q-4 58-60 66v10H72v-10Q16 118 12 60Z', '#c8402a') +
      lines('#f6d58c', 3, 'M26 78h164'),
  ],
  [
    180,
    180,
    () =>
      oval(90, 150, 84, 20, '#fffdf8', 'stroke="#dccbb0" stroke-width="3"') +
      circle(46, 114, 32, '#e2572f') +
      circle(134, 114, 32, '#f0a13c') +
      circle(90, 118, 34, '#d8402a') +
      circle(68, 72, 30, '#f0b84c') +
      circle(112, 72, 30, '#e2672f') +
      circle(90, 38, 26, '#e2572f') +
      lines('#5c8a44', 4, 'M90 14q4-10 14-10'),
  ],
]

const pictures: Pictures = {
  // The portrait hangs in the frame, between 265 and 485 across, 330 and 610 down
  'app2/sacrifice-a': () =>
    svg(
      750,
      1624,
      gradient('b', '#6a3324', '#3c1b13') +
        rect(0, 0, 750, 1624, 'url(#b)') +
        circle(375, 470, 330, '#ffb86b', 'opacity=".16"') +
        circle(375, 470, 230, '#ffb86b', 'opacity=".16"') +
        pillars([30, 676], 1624) +
        path('M0 0h750v110q-90 80-188 0-94 84-187 0-94 84-187 0Q90 190 0 110Z', '#a8321f') +
        lines(gold, 5, 'M0 110q90 80 188 0 93 84 187 0 93 84 187 0 98 80 188 0') +
        rect(239, 304, 272, 332, gold, 8) +
        rect(253, 318, 244, 304, '#2b1a14', 4) +
        rect(265, 330, 220, 280, '#f3e6d0', 2) +
        lantern(140, 330, 2.4) +
        lantern(610, 330, 2.4) +
        at(45, 1080, 1, table(660, 420)) +
        rect(0, 1490, 750, 134, '#2b130d'),
      'preserveAspectRatio="xMidYMin slice"',
    ),
  'app2/sacrifice-b': () =>
    svg(
      750,
      900,
      gradient('n', '#0b1019', '#2f3a50') +
        rect(0, 0, 750, 900, 'url(#n)') +
        circle(375, 330, 230, '#f6dfae', 'opacity=".1"') +
        circle(375, 330, 150, '#f8e8c4') +
        cloud(180, 330, 2, '#2f3a5099', 3) +
        hills(750, 820, 300, '#1c2536').replaceAll('fill="#fff"', 'fill="#0b1019"') +
        `<linearGradient id="k" x2="0" y2="1"><stop stop-color="#000" stop-opacity="0"/><stop offset="1"/></linearGradient>` +
        rect(0, 640, 750, 260, 'url(#k)'),
    ),
  'app2/sacrifice/gongfeng_bg': () =>
    svg(
      140,
      190,
      lines('#8a5230', 4, 'M70 0v34') +
        path('M22 52q48-34 96 0l8 96q-56 26-112 0Z', '#d8402a', `stroke="${gold}" stroke-width="5"`) +
        lines(gold, 4, 'M70 162v24M58 160v16M82 160v16'),
    ),
  'app2/sacrifice/xd_diban': () =>
    svg(
      750,
      1624,
      gradient('b', '#f1eadf', '#e2d5c2') +
        rect(0, 0, 750, 1180, 'url(#b)') +
        rect(0, 1160, 750, 26, '#cbb597') +
        rect(0, 1186, 750, 438, '#b9946b') +
        lines(
          '#a5805a',
          3,
          'M0 1290h750M0 1420h750M120 1186 20 1624M300 1186l-40 438M450 1186l40 438M630 1186l100 438',
        ),
      WIDE,
    ),
  'app2/sacrifice/xd_lianzi': () =>
    svg(
      750,
      520,
      path('M0 0h150q-10 300-150 500ZM750 0H600q10 300 150 500Z', '#a9bcb6') +
        lines('#93a9a2', 4, 'M44 0Q40 260 6 440M96 0q-6 240-70 400M706 0q4 260 38 440M654 0q6 240 70 400') +
        path('M0 0h750v80q-90 76-188 0-94 80-187 0-94 80-187 0Q90 156 0 80Z', '#c3d2cc') +
        lines('#93a9a2', 3, 'M0 80q90 76 188 0 93 80 187 0 93 80 187 0 98 76 188 0'),
      STRETCH,
    ),
  'app2/sacrifice/xd_xiangkuang': () =>
    svg(
      300,
      380,
      path('M0 0h300v380H0ZM34 34v312h232V34Z', '#7a5236', 'fill-rule="evenodd"') +
        rect(12, 12, 276, 356, 'none', 2, `stroke="${gold}" stroke-width="4"`) +
        rect(30, 30, 240, 320, 'none', 0, `stroke="${gold}" stroke-width="5"`),
      STRETCH,
    ),
  'app2/sacrifice/xd_paibian': () => plaque(420, 100),
  'app2/sacrifice/xd_zhuomian': () =>
    svg(750, 420, at(15, 0, 1, table(720, 420, '#b98a5c', '#94683f')), STRETCH),

  'app2/sacrifice/tomb_bg': () =>
    svg(
      750,
      1624,
      gradient('b', '#cfe0e4', '#f3f1e2') +
        rect(0, 0, 750, 1624, 'url(#b)') +
        cloud(70, 150, 1.5, '#ffffffcc') +
        cloud(520, 230, 1.3, '#ffffffcc') +
        hills(750, 1100, 640, '#7d9a80') +
        rect(0, 1090, 750, 534, '#a9bb8c') +
        path('M220 1624 290 1090h170l70 534Z', '#d8d0bc') +
        pine(80, 1180, 3) +
        pine(680, 1180, 3),
      'preserveAspectRatio="xMidYMin slice"',
    ),
  'app2/sacrifice/tomb_mubei': () =>
    svg(
      670,
      900,
      gradient('b', '#bdb9b2', '#8f8a83') +
        path('M75 800V190q0-50 70-62 70-92 190-92t190 92q70 12 70 62v610Z', 'url(#b)') +
        path(
          'M105 800V204q0-34 60-42 60-92 170-92t170 92q60 8 60 42v596Z',
          '#d6d2ca',
          'stroke="#a5a098" stroke-width="4"',
        ) +
        rect(30, 790, 610, 60, '#8f8a83', 6) +
        rect(0, 840, 670, 60, '#a5a098', 6) +
        cloud(130, 700, 1.1, '#a5a098') +
        cloud(430, 700, 1.1, '#a5a098'),
    ),
  'app2/sacrifice/guang': () =>
    svg(
      200,
      200,
      around(16, path('M100 100 90 2h20Z', '#ffd27a', 'opacity=".55"')) +
        circle(100, 100, 30, '#ffe9b0', 'opacity=".6"'),
    ),
  'app2/sacrifice/star': () =>
    svg(50, 50, path('M25 2q3 20 23 23-20 3-23 23-3-20-23-23 20-3 23-23Z', '#ffe08a')),
  'app2/sacrifice/jng_top_bg': () => vista('#8a9a92', '#c8cbb8', 420, '#3f5a50'),
  'app2/zi_game_jbxq_title_bg': () =>
    svg(
      690,
      260,
      gradient('b', '#fbe3c0', '#fdf3e4') +
        rect(0, 0, 690, 260, 'url(#b)', 16) +
        cloud(30, 40, 1.5, '#ecc894') +
        cloud(510, 150, 1.4, '#ecc894'),
      STRETCH,
    ),

  'app2/ancestor_rank_bg': () =>
    svg(
      750,
      480,
      gradient('b', '#ffcf96', '#fff1de') +
        rect(0, 0, 750, 480, 'url(#b)') +
        branches(255, 10, 240, '#ffffff66') +
        spots(
          '40 380 0, 270 330 1, 500 400 0',
          (x, y, first) =>
            rect(x, y, 210, 480 - y, first ? '#f8a24c' : '#fbc286', 14) +
            rect(x + 8, y + 8, 194, 6, '#ffffff88', 3),
        ),
      STRETCH,
    ),
  'app2/empty/hall_empty': () =>
    still(
      at(98, 52, 1, house(0, 60, 180, '#fffaf0')) +
        cloud(20, 30, 0.7, '#ecd6b2') +
        cloud(284, 50, 0.7, '#ecd6b2'),
      375,
      213,
    ),
  'app2/sacrifice/hall_top_bg': () => head('#f8c48a', '#f7f5f2', 420, '#ffffff00'),
  'app2/sacrifice/hall_top_wd': () => svg(420, 200, at(60, 84, 1, house(0, 20, 300, '#fbefdc'))),
  'app2/img_guanli': () => notice('gear', '#5b8fc4', '#7b2a22'),

  'app2/lingwei-max': () => tablet(137, 207),
  'app2/lingwei-min': () => tablet(41, 68),
  'app2/zi_gl_lingwei_1': () =>
    svg(
      91,
      131,
      rect(6, 6, 79, 119, '#faf3e6', 8, 'stroke="#dcc9a5" stroke-width="3" stroke-dasharray="8 6"') +
        lines('#d0b88e', 5, 'M45 52v28M31 66h28'),
    ),
  'app2/zi_gl_lingwei_2': () => tablet(91, 131),
  'app2/zi_gl_lingwei_3': () => tablet(207, 311, '#c03a22'),
  'app2/zi_game_guang': () =>
    svg(
      316,
      294,
      at(8, -3, 1.5, around(14, path('M100 100 88 4h24Z', '#ffd27a', 'opacity=".4"'))) +
        circle(158, 147, 110, '#ffe2a0', 'opacity=".35"') +
        at(93, 48, 1, tablet(130, 198)),
    ),
  'app2/zi_game_bg': () =>
    svg(
      2250,
      1624,
      gradient('b', '#7a3a28', '#45201a') +
        rect(0, 0, 2250, 1624, 'url(#b)') +
        [0, 750, 1500]
          .map(x =>
            at(
              x,
              0,
              1,
              path('M70 0h610v1240H70Z', x === 750 ? '#8f4a30' : '#84422c') +
                circle(375, 620, 300, '#ffb86b', 'opacity=".13"') +
                pillars([10, 690], 1300, 50) +
                rect(0, 150, 750, 40, '#5a2418') +
                lines(gold, 4, 'M0 150h750M0 190h750') +
                lantern(130, 330, 2.4) +
                lantern(620, 330, 2.4),
            ),
          )
          .join('') +
        rect(0, 1290, 2250, 334, '#5d4436') +
        lines(
          '#4b3529',
          4,
          `M0 1390h2250M0 1500h2250${[0, 1, 2, 3, 4, 5, 6, 7, 8].map(i => `M${i * 280} 1290v334`).join('')}`,
        ),
      WIDE,
    ),
  'app2/zi_game_zhuozi': () => svg(750, 480, at(30, 60, 1, table(690, 420)), STRETCH),
  'app2/jiaju': () =>
    svg(
      750,
      220,
      [0, 590]
        .map(x =>
          at(
            x,
            0,
            1,
            lines('#6f3a22', 12, 'M24 214V10h112v204M24 60h112M24 130h112') +
              rect(30, 126, 100, 18, '#8a5230') +
              rect(58, 16, 44, 40, '#a5643a', 4),
          ),
        )
        .join(''),
      STRETCH,
    ),
  'app2/zi_gl_title_bg_l': () => svg(80, 60, cloud(0, 8, 0.8, gold, 4)),
  'app2/zi_gl_title_bg_r': () =>
    svg(80, 60, `<g transform="translate(80 0) scale(-1 1)">${cloud(0, 8, 0.8, gold, 4)}</g>`),
  'app2/zi_game_zhiyin': () => guide(750, 1624, ['左右箭头切换厅堂', '点击供桌祭拜先人', '搜索可找到灵位']),
  'app2/zi_gl_tips': () => guide(542, 774, ['点空位，添加族员', '点编辑，移除灵位', '点加页，增设一页']),
}

/** The first steps, told over the darkened screen. */
function guide(w: number, h: number, steps: string[]) {
  const body = steps
    .map((text, i) => {
      const y = h * 0.3 + i * 130
      return (
        rect(w / 2 - 230, y, 460, 96, '#fffaf0', 48) +
        circle(w / 2 - 182, y + 48, 32, 'url(#g)') +
        label(w / 2 - 182, y + 61, 36, '#fff', String(i + 1), 'font-weight="700"') +
        `<text x="${w / 2 - 132}" y="${y + 60}" font-size="34" fill="#33261f" font-family="sans-serif">${text}</text>`
      )
    })
    .join('')
  const button = rect(w / 2 - 120, h * 0.3 + 430, 240, 80, 'none', 40, 'stroke="#fff" stroke-width="3"')
  return svg(
    w,
    h,
    body +
      button +
      `<text x="${w / 2}" y="${h * 0.3 + 482}" font-size="34" fill="#fff" text-anchor="middle" font-family="sans-serif">我知道了</text>`,
  )
}

const leaves =
  lines('#c98a4a', 4, 'M0 10q90 10 150 90') +
  spots(
    '40 18, 70 30, 98 48, 122 72',
    (x, y) =>
      oval(x, y - 14, 9, 18, '#e8a24c', `transform="rotate(40 ${x} ${y})"`) +
      oval(x, y + 16, 9, 18, '#f0b968', `transform="rotate(-30 ${x} ${y})"`),
  )
pictures['app2/sacrifice/hall_top_leaf_left'] = () => svg(180, 130, leaves)
pictures['app2/sacrifice/hall_top_leaf_right'] = () =>
  svg(180, 130, `<g transform="translate(180 0) scale(-1 1)">${leaves}</g>`)

for (const [i, metal] of metals.entries()) {
  pictures[`app2/huangguan_${i + 1}`] = () =>
    svg(
      100,
      76,
      path(
        'M14 64 6 18l22 18L50 6l22 30 22-18-8 46Z',
        metal,
        'stroke="#fff" stroke-width="4" stroke-linejoin="round"',
      ) + [6, 50, 94].map((x, k) => circle(x, k === 1 ? 8 : 18, 6, metal)).join(''),
    )
  pictures[`app2/ancestor_rank_${i + 1}`] = () =>
    svg(
      100,
      44,
      path('M0 0h100l-12 22 12 22H0l12-22Z', metal) +
        `<text x="50" y="31" font-size="26" font-weight="700" fill="#fff" text-anchor="middle" font-family="sans-serif">${['第一', '第二', '第三'][i]}</text>`,
    )
}
for (const [length, width] of Object.entries({ 3: 330, 4: 399, 5: 466 }))
  pictures[`app2/zi_game_title_${length}`] = () => plaque(width, 130)
for (const [i, [w, h, draw]] of offerings.entries())
  pictures[`sample/offering-${i + 1}`] = () => svg(w, h, draw())

export default pictures
