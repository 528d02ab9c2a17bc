/*
 * Builds three indoor pictures as SVG strings, so the order of concatenation is the order of
 * painting: what comes later covers what came earlier. Each exported scene begins with room, adds
 * what hangs on the wall, then hands its people and its table to around, which paints the bodies,
 * then the table, then the same people's arms. Things on the table therefore belong in the table
 * argument when arms must cover them, and after around when they stand in front of everybody. The
 * coordinates are about 600 wide and run from -360 at the top to 960 at the foot.
 */
import { at, dice, dot, group, line, many, mix, oval, own, path, r1, rect } from './kit.js'
import { clump } from './nature.js'
import { person } from './people.js'
import { bowl, column, orange, word } from './things.js'

/** A wall on which the light of a window lies. */
const room = (k, wall) =>
  rect(-10, -360, 620, 1320, k.lit(wall, 0.6)) +
  group(
    `${k.blur(4)} opacity=".42"`,
    path(
      many(3, i =>
        many(4, j => {
          // The steps between panes follow the pane's own edges, only a little longer: 118, -22
          // against an edge of 102, -19, and 52, 172 against 46, 152. So the panes share one
          // slant, and the leftover of about 16 and 20 units stays unlit as the window bars.
          // Change these steps and the path below together.
          const x = -40 + i * 118 + j * 52,
            y = -330 + j * 172 - i * 22
          return `M${x} ${y}l102-19 46 152-102 19Z`
        }),
      ),
      '#fff3d2',
    ),
  )
/**
 * The grain lines start 60 + 15·i² below the edge: 60, 75, 120, 195, 300, 435. The widening gaps
 * bring the board towards the viewer. The height 960 - y ends the board at the picture's foot
 * whatever y is.
 */
const desk = (k, y, c = '#b57f4c') =>
  rect(
    -10,
    y,
    620,
    960 - y,
    k.fade('desk', [
      [0, mix(c, '#fff0cf', 0.32)],
      [0.12, c],
      [1, mix(c, '#3a2033', 0.42)],
    ]),
  ) +
  line(`M-10 ${y + 2}H610`, mix(c, '#fff0cf', 0.6), 4) +
  line(
    many(6, i => `M-10 ${y + 60 + i * i * 15}Q300 ${y + 46 + i * i * 15} 610 ${y + 66 + i * i * 15}`),
    mix(c, '#3a2033', 0.3),
    1.8,
    'opacity=".4"',
  )
/** People behind a table, their arms on it. */
const around = (k, people, table, late = '') =>
  people.map(o => person(k, { seated: true, hip: 0, ...o, only: 'body' })).join('') +
  table +
  people.map(o => person(k, { seated: true, hip: 0, ...o, only: 'arms' })).join('') +
  late
/** Characters one under the other, in one element. */
const script = (x, y, step, text, more = '', slant = 0) =>
  `<text x="${[...text].map((_, i) => r1(x + i * slant)).join(' ')}" y="${[...text].map((_, i) => r1(y + i * step)).join(' ')}" ${more}>${text}</text>`

/** The genealogy lies open: an old finger on a name, a young face beside it. */
export function read(k) {
  // Maps page coordinates to the picture: u runs from the spine (0) to the outer edge (1), v from
  // the far edge (0) to the near one (1), and side is -1 or 1. The right page ends at x = 550 for
  // v = 0 and at 600 for v = 1, so it widens towards the viewer, while the sine lifts the middle
  // of the sheet by up to 16.
  const X = (side, u, v) => 300 + side * u * (1 + v * 0.2) * 250,
    Y = (u, v) => 520 + v * 196 - Math.sin(u * 3.1) * 16 + u * 5
  const p = (side, u, v) => `${r1(X(side, u, v))} ${r1(Y(u, v))}`
  // The frame in page reuses these stations without the 0: there 0.12 becomes 0.1, and 1 becomes
  // 0.1 + 0.88 × 0.9375 = 0.925, which are the first and the last column rule.
  const us = [0, 0.12, 0.28, 0.45, 0.62, 0.8, 1]
  // Goes out along edge a and comes back along edge b to close the outline. The copy made by slice
  // is needed because reverse works in place and would turn us round for the next call.
  const sheet = (side, a, b) =>
    `M${us.map(u => p(side, u, a)).join('L')}L${us
      .slice()
      .reverse()
      .map(u => p(side, u, b))
      .join('L')}Z`
  // The readers sit opposite, so the page begins at the picture's left, upside down.
  const lines = {
    [-1]: ['始祖文远公', '自南安迁漳州', '长子启明', '次子启华', '三子启贤'],
    1: ['启明公长子', '讳世福', '幼从塾师读', '守业教子弟', '子承业'],
  }
  // The first outline reaches v = 1.04, so about 8 units stay visible below the page and give the
  // book its thickness. The gradient name carries side + 1, which yields page0 and page2 and keeps
  // the two sets of stops apart.
  const page = side =>
    path(sheet(side, 0, 1.04), '#b49a70') +
    path(
      sheet(side, 0, 1),
      k.fade(
        `page${side + 1}`,
        side < 0
          ? [
              [0, '#fffaec'],
              [0.82, '#f7ebcf'],
              [1, '#d4bd92'],
            ]
          : [
              [0, '#d4bd92'],
              [0.18, '#f7ebcf'],
              [1, '#fbf2dc'],
            ],
        'x2="1" y2="0"',
      ),
    ) +
    line(
      [0.1, 0.265, 0.43, 0.595, 0.76, 0.925].map(u => `M${p(side, u, 0.07)}L${p(side, u, 0.93)}`).join('') +
        [0.07, 0.93]
          .map(
            v =>
              `M${us
                .slice(1)
                .map(u => p(side, 0.1 + (u - 0.12) * 0.9375, v))
                .join('L')}`,
          )
          .join(''),
      '#c4614a',
      1.8,
      'opacity=".85"',
    ) +
    group(
      'font-family="Songti SC,Noto Serif CJK SC,serif" font-weight="700" text-anchor="middle" font-size="24" fill="#33261f"',
      lines[side]
        .map((t, i) => {
          // 0.182 is the middle between the rules at 0.1 and 0.265, and 0.165 is the step to the
          // next column. The left page counts down from 4, so its first line lies at the outer
          // edge; this presumes five lines to a page.
          const u = 0.182 + (side < 0 ? 4 - i : i) * 0.165
          // The half turn about the column's centre puts the first character nearest the viewer,
          // which is right for readers opposite. Before the turn the baselines start 52 above the
          // centre and go down by 26.5, so a sixth character ends at 80.5, inside the frame's 84;
          // a seventh would leave the page. The sideways step of 7·u follows the widening of the
          // page.
          return `<g transform="rotate(180 ${r1(X(side, u, 0.5))} ${r1(Y(u, 0.5))})">${script(X(side, u, 0.5) - side * u * 14, Y(u, 0.5) - 52, 26.5, t, '', side * u * 7)}</g>`
        })
        .join(''),
    )
  return (
    room(k, '#e6d2b0') +
    rect(420, -190, 140, 330, k.lit('#f6ebd3'), 2) +
    rect(408, -202, 164, 15, '#7a4a30', 7) +
    rect(408, 134, 164, 15, '#7a4a30', 7) +
    column(490, -164, 58, '#2f2420', '慎终追远', 1.18) +
    rect(20, -20, 200, 12, '#8a5a3c', 3) +
    [
      [34, '#34517c', 28, 92],
      [64, '#8e4032', 26, 84],
      [92, '#55705a', 30, 96],
      [124, '#34517c', 24, 88],
    ]
      .map(([x, c, w, h]) => rect(x, -20 - h, w, h, k.lit(c)) + rect(x + 6, -10 - h, w - 14, 44, '#f6ecd6'))
      .join('') +
    bowl(k, 186, -52, 0.8, '#86a08f') +
    around(
      k,
      [
        {
          x: 206,
          y: 562,
          s: 1.9,
          age: 'old',
          n: 0,
          front: 'crop',
          cloth: '#5a4740',
          wear: 'tang',
          glasses: true,
          eyes: 'shut',
          down: 0.9,
          look: 0.8,
          tilt: 9,
          arms: [
            [-62, -40, -36, 4],
            [60, -44, 48, 18],
          ],
          fingers: ['open', 'point'],
        },
        {
          x: 440,
          y: 572,
          s: 2,
          age: 'child',
          sex: 'f',
          n: 2,
          cloth: '#e2623c',
          tails: true,
          front: 'fringe',
          look: -0.9,
          down: 0.7,
          tilt: -9,
          mouth: 'oh',
          arms: [
            [-62, -36, -38, 12],
            [60, -36, 46, 14],
          ],
          fingers: 'open',
        },
      ],
      desk(k, 512) +
        path('M26 520 2 738H598L574 520Z', '#3a2018', 'opacity=".35"') +
        path('M34 516 10 730H590L566 516Z', '#34517c') +
        page(-1) +
        page(1) +
        line('M300 520V716', '#a98f62', 3),
    ) +
    bowl(k, 92, 792, 1.3, '#86a08f', oval(0, 1, 32, 8, '#a9622c')) +
    at(420, 830, 1.3, line('M0 0 110-34', '#8a5a34', 9) + path('M4-5-44 12q20 10 50-2Z', '#2b211d')) +
    orange(k, 230, 850, 38) +
    orange(k, 300, 872, 36)
  )
}

/** Thin pancakes and all that goes into them: what this coast eats at Qingming. */
export function wrap(k, m) {
  const heap = (x, y, w, colours, seed) => {
    // Each heap has its own roll from its own seed, so more strands in one leave the others as
    // they are.
    const roll = dice(seed)
    return (
      path(clump(x, y - w * 0.12, w, w * 0.34, 14, seed), mix(colours[0], '#3a2033', 0.16)) +
      colours
        .map(c =>
          line(
            many(20, () => {
              // Strands start within 0.85·w of the middle, and the height open to them shrinks
              // with that distance: at a = 0, b reaches from 0.16·w up to -0.46·w, at the rim only
              // up to about 0.02·w. That piles them into a mound.
              const a = (roll() - 0.5) * 1.7 * w,
                b = w * 0.16 - roll() * w * 0.62 * (1 - Math.abs(a) / w / 1.1)
              return `M${r1(x + a)} ${r1(y + b)}q${r1((roll() - 0.5) * 14)} ${r1(-7 * roll())} ${r1((roll() - 0.5) * w * 0.6)} ${r1(6 * roll() - 2)}`
            }),
            c,
            r1(w * 0.075),
          ),
        )
        .join('')
    )
  }
  // The food comes as finished markup and goes on last, over rim and well. Callers set their heaps
  // 10 to 12 units higher than the plate, so that they rise from its middle.
  const plate = (x, y, r, food) =>
    oval(x + 6, y + r * 0.16, r * 1.04, r * 0.46, '#3a2018', 'opacity=".28"') +
    oval(x, y + 4, r, r * 0.44, '#d9ccb4') +
    oval(x, y, r, r * 0.44, '#fffaf0') +
    oval(x, y, r * 0.9, r * 0.37, '#4d78a8', 'opacity=".5"') +
    oval(x, y, r * 0.87, r * 0.35, '#f3ebdb') +
    food
  // The second number of a hanging tool picks its shape: 1 the pot, 2 the handle with an oval, 0 a
  // string of five balls set right and left in turn. The plates follow around, roughly from back
  // to front, and so lie over the arms.
  return (
    room(k, '#dfe0cd') +
    rect(350, -210, 240, 330, '#8a5a3c', 4) +
    rect(
      362,
      -198,
      216,
      306,
      k.fade('out', [
        [0, own(m.sky[1])],
        [1, own(m.sky[2])],
      ]),
    ) +
    path('M362 30q40-40 90-20t126-20V108H362Z', '#86ab6c') +
    path(clump(396, 60, 32, 44, 10, 5), '#6f9a58') +
    rect(464, -198, 12, 306, '#8a5a3c') +
    rect(362, -56, 216, 10, '#8a5a3c') +
    rect(340, 112, 260, 14, '#a3704a') +
    line('M10-110H250', '#8a5a3c', 7) +
    [
      [44, 0],
      [100, 1],
      [156, 2],
      [212, 0],
    ]
      .map(
        ([x, t]) =>
          line(`M${x}-110v26`, '#5c4030', 3) +
          (t === 1
            ? path(`M${x - 24}-84h48q0 44-24 44t-24-44Z`, k.lit('#7d8a8c'))
            : t
              ? line(`M${x}-84v54`, '#a3764a', 6) + oval(x, -16, 15, 20, '#b98a58')
              : many(5, i => dot(x + (i % 2 ? 9 : -9), -76 + i * 15, 13, k.lit('#f0e6d2')))),
      )
      .join('') +
    around(
      k,
      [
        {
          x: 186,
          y: 558,
          s: 1.86,
          age: 'old',
          sex: 'f',
          n: 2,
          front: 'part',
          bun: true,
          cloth: '#55705a',
          wear: 'apron',
          inner: '#efe2c6',
          eyes: 'happy',
          blush: true,
          look: 0.7,
          down: 0.4,
          tilt: 6,
          arms: [
            [-64, -42, -34, 6],
            [60, -44, 40, 8],
          ],
          fingers: 'open',
        },
        {
          x: 438,
          y: 568,
          s: 2.04,
          age: 'child',
          n: 0,
          cloth: '#4f8fb8',
          wear: 'stripes',
          front: 'fringe',
          eyes: 'happy',
          mouth: 'laugh',
          look: -0.3,
          arms: [
            [-60, -44, -34, -34],
            [60, -44, 36, -34],
          ],
          fingers: 'grip',
          hold: at(
            0,
            -44,
            1,
            rect(-50, -17, 100, 34, k.lit('#f3dfb2'), 17) +
              oval(48, 0, 8, 15, '#e0c48c') +
              line('M46-7l6 3M46 0l7 2M46 6l5-2', '#7ea35a', 3.4) +
              line('M50-3l3 4', '#e8833c', 3.4) +
              group('', dot(-32, 4, 9, '#f5d0ae') + dot(32, 4, 9, '#f5d0ae')),
            -6,
          ),
        },
      ],
      desk(k, 512, '#c08a55') +
        oval(206, 588, 150, 50, '#3a2018', 'opacity=".2"') +
        oval(202, 578, 148, 50, '#f3dfb2') +
        oval(202, 575, 142, 46, '#fff6de') +
        heap(206, 574, 58, ['#e8833c', '#7ea35a', '#f6e3a0', '#c98f5a'], 4),
    ) +
    plate(468, 606, 106, heap(468, 596, 66, ['#ee8c42', '#f4ab5e', '#e07a34'], 7)) +
    plate(346, 700, 112, heap(346, 690, 70, ['#f1dea6', '#fff3d0', '#e2c684'], 9)) +
    plate(556, 726, 104, heap(556, 716, 62, ['#86ac56', '#a5c873', '#6f9446'], 8)) +
    plate(
      110,
      722,
      122,
      many(6, i => oval(110, 716 - i * 7, 96, 32, i % 2 ? '#fff4d8' : '#ecd8a6')),
    ) +
    plate(260, 842, 130, heap(260, 830, 82, ['#a3713f', '#c58f52', '#8a5a34'], 11)) +
    plate(500, 866, 124, heap(500, 854, 78, ['#ef8a62', '#f7b08a', '#de6c48'], 12)) +
    group(
      k.blur(5),
      line('M452 566c-22-44 22-66 0-114M492 570c20-48-14-68 8-110', '#ffffff', 13, 'opacity=".4"'),
    )
  )
}

/** Writing the couplets for the new year. */
export function couplets(k) {
  // A character of size s is centred on a point by setting its baseline 0.36·s below it: for 户,
  // 650 + 0.36 × 74 = 676.6. That is why the half turn about 300, y leaves it in place on the
  // paper. The diamond turns about its own centre, 300, -60, while 福 is written outside that group
  // and stays upright. The two dots that end the girl's hold lie over the sheet's edges like
  // fingertips.
  return (
    room(k, '#ead9bd') +
    rect(58, -230, 62, 470, '#d8402a') +
    rect(480, -230, 62, 470, '#d8402a') +
    column(89, -214, 44, '#2b1a12', '春满乾坤福满门', 1.46) +
    column(511, -214, 44, '#2b1a12', '天增岁月人增寿', 1.46) +
    `<g transform="rotate(45 300 -60)">${rect(212, -148, 176, 176, '#d8402a')}${rect(222, -138, 156, 156, 'none', 0, 'stroke="#f3c978" stroke-width="4"')}</g>` +
    word(300, -18, 118, '#2b1a12', '福') +
    around(
      k,
      [
        {
          x: 100,
          y: 568,
          s: 1.98,
          age: 'child',
          sex: 'f',
          n: 1,
          cloth: '#f0b23e',
          knots: true,
          front: 'fringe',
          eyes: 'happy',
          mouth: 'laugh',
          look: 0.2,
          tilt: 5,
          arms: [
            [-62, -44, -42, -26],
            [62, -44, 42, -26],
          ],
          fingers: 'grip',
          hold:
            at(
              0,
              -34,
              1,
              rect(-40, -34, 80, 80, '#d8402a') +
                rect(-35, -29, 70, 70, 'none', 0, 'stroke="#f3c978" stroke-width="2.4"') +
                word(0, 26, 56, '#2b1a12', '春'),
              0,
            ) +
            dot(-40, -24, 9, '#f5d0ae') +
            dot(40, -24, 9, '#f5d0ae'),
        },
        {
          x: 300,
          y: 552,
          s: 1.88,
          age: 'old',
          n: 2,
          front: 'side',
          cloth: '#4a5f78',
          wear: 'tang',
          glasses: true,
          eyes: 'shut',
          down: 1,
          look: 0.2,
          tilt: 3,
          mouth: 'calm',
          arms: [
            [-62, -40, -40, 12],
            [66, -40, 34, -6],
          ],
          fingers: ['open', 'grip'],
          hold:
            line('M40-46 18 56', '#a3703c', 7) +
            path('M13 50h12L15 88q-8-18-2-38Z', '#2b211d') +
            line('M13 50h12', '#e8d9b8', 6),
        },
        {
          x: 504,
          y: 570,
          s: 2,
          age: 'child',
          n: 4,
          cloth: '#5aa39a',
          front: 'crop',
          look: -0.8,
          down: 0.5,
          tilt: -7,
          arms: [
            [-58, -40, -40, 10],
            [58, -40, 30, 8],
          ],
          fingers: 'open',
        },
      ],
      desk(k, 506, '#9a6440') +
        path('M222 520H378L430 960H170Z', '#2b1410', 'opacity=".3"') +
        path(
          'M220 514H380L424 960H176Z',
          k.fade('red', [
            [0, '#e4523a'],
            [1, '#c73724'],
          ]),
        ) +
        [
          ['户', 650, 74],
          ['入', 756, 88],
          ['风', 876, 102],
        ]
          .map(
            ([t, y, s]) =>
              `<g transform="rotate(180 300 ${y})">${word(300, y + s * 0.36, s, '#2b1a12', t)}</g>`,
          )
          .join(''),
    ) +
    at(
      500,
      720,
      1.4,
      path('M-56-10h112l10 44q-66 16-132 0Z', k.lit('#4a4750')) +
        oval(0, -10, 56, 17, '#5d5964') +
        oval(6, -9, 40, 11, '#1f1a1c'),
    ) +
    rect(30, 690, 96, 220, '#d8402a', 0, 'transform="rotate(9 78 800)"') +
    `<g transform="rotate(9 78 800)">${column(78, 706, 58, '#2b1a12', '迎百福', 1.14)}</g>`
  )
}
