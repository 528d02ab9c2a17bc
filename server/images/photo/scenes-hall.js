/*
 * Each exported function returns one scene as a string of SVG markup, built by joining smaller
 * pieces with +. SVG paints in document order, so the sequence of the joined terms is the depth
 * order: backdrop first, then furniture, then people from the farthest row to the nearest. The
 * drawing context k is handed down to every helper that needs shading, while m only reaches the
 * sky of the courtyard scene. Small closures inside each function draw one repeated item, and the
 * final return expression places them by coordinates. The backdrops run a little past x 0 to 600,
 * so that no bare edge shows there.
 */
import { at, dice, dot, group as layer, line, many, mix, oval, own, path, r1, rect } from './kit.js'
import { clump, ridge, shadow, sky, tree } from './nature.js'
import { kin, person } from './people.js'
import { column, hall, lantern, orange, word } from './things.js'

/** Stone slabs of a yard that run to the horizon. */
const yard = (k, y, c = '#dccfb6') =>
  rect(
    -10,
    y,
    620,
    960 - y,
    k.fade('yard', [
      [0, mix(c, '#8a7a68', 0.22)],
      [0.3, c],
      [1, mix(c, '#8a7a68', 0.35)],
    ]),
  ) +
  line(
    many(9, i => {
      // The gap between slab rows grows with the square of i, which gives the perspective: with y
      // = 262 the rows fall at 276, 283.4, 305.6 and finally 749.6. The long joints beside it fan
      // out from the middle one at x = 300, 46 apart at the top edge and 170 apart at 960.
      const yy = y + 14 + i * i * 7.4
      return `M-10 ${r1(yy)}H610`
    }) + many(13, i => `M${r1(300 + (i - 6) * 46)} ${y}L${r1(300 + (i - 6) * 170)} 960`),
    '#a8977c',
    1.8,
    'opacity=".5"',
  )

/** Four generations before the hall. */
export function group(k, m) {
  // Pairs each x with the entry of the same index in list, so both arrays need the same length and
  // order. The entry is spread last, which lets it override x, y or s for a single figure.
  const row = (y, xs, s, list) => xs.map((x, i) => person(k, { x, y, s, ...list[i] })).join('')
  // Rows run from back to front, with y rising from 430 to 606 and scale from 0.66 to 0.78, so
  // each nearer row overlaps the one behind it. Reordering them would put the standing adults on
  // top of the seated elders and the children.
  return (
    sky(k, m, 260, 120, -60) +
    path(
      ridge(
        30,
        [
          [40, 140, 1.4],
          [10, 41, 1],
        ],
        300,
      ),
      k.fade('far', [
        [0, '#93b0a6'],
        [1, '#cfdccb'],
      ]),
    ) +
    tree(k, 24, 250, 1.5, '#5a8556', 4) +
    tree(k, 590, 262, 1.7, '#4f7a52', 7) +
    yard(k, 262) +
    hall(k, 300, 258) +
    oval(320, 560, 290, 40, '#2c2430', 'opacity=".22"') +
    row(
      430,
      [62, 154, 248, 344, 440, 534],
      0.66,
      [kin(0), kin(1), kin(8), kin(3), kin(4), kin(5)].map((o, i) => ({
        ...o,
        tilt: [2, -3, 0, 3, -2, -3][i],
      })),
    ) +
    row(488, [108, 200, 396, 488], 0.68, [kin(12), { ...kin(7), tilt: 4 }, kin(6), { ...kin(9), tilt: -4 }]) +
    row(556, [178, 262, 346, 430], 0.74, [
      { ...kin(0, 'old', 'm'), pose: 'sit' },
      { ...kin(1, 'old', 'f'), pose: 'sit' },
      { ...kin(2, 'old', 'm'), pose: 'sit', front: 'bald' },
      { ...kin(5, 'old', 'f'), pose: 'sit' },
    ]) +
    row(606, [70, 140, 306, 472, 540], 0.78, [
      { ...kin(1, 'child', 'f') },
      { ...kin(0, 'child', 'm'), pose: 'squat' },
      { ...kin(4, 'child', 'f'), pose: 'squat' },
      { ...kin(3, 'child', 'm'), pose: 'squat' },
      { ...kin(2, 'child', 'm') },
    ])
  )
}

/** Incense before the tablets; the family seen from behind. */
export function altar(k) {
  // Everything is measured from x as the centre line: the shaft is 52 wide and starts at x - 26,
  // the board 38 wide from x - 19. Keep each offset at half its width when resizing.
  const post = (x, text) =>
    rect(x - 26, -360, 52, 900, k.lit('#8f3020')) +
    rect(x - 34, 528, 68, 22, '#cbbfa8', 6) +
    rect(x - 19, -190, 38, 420, '#2a1714') +
    rect(x - 16, -187, 32, 414, 'none', 0, 'stroke="#d9a64e" stroke-width="2"') +
    column(x, -172, 29, '#f3cf84', text, 1.68)
  // The origin is the middle of the foot and the body rises into negative y, so passing the y of a
  // shelf stands the tablet on it. In the widest row, n = 9 and s = 1.06 put the outer centres
  // 114.5 from x = 300; with a foot of 12.7 to each side that makes 127.2, just inside the shelf's
  // half width of 128.
  const tablet = (x, y, s) =>
    at(
      x,
      y,
      s,
      path('M-9 0V-40Q0-50 9-40V0Z', own('#7a2016')) +
        rect(-4, -36, 8, 30, own('#f0c46c')) +
        rect(-12, -3, 24, 5, own('#d9a04a')),
    )
  // Because o is spread in the middle, it can replace the view, arms and other defaults above it,
  // but not the incense in before. A child's sticks end at 220 instead of 208, and the smoke
  // starts just above the tips, at 222 or 212. The minus sign written before each inserted height
  // also separates the path numbers, so these heights must stay positive. The parity of i only
  // varies the smoke's opacity.
  const back = (x, y, s, o, i) =>
    shadow(x, y, s * 90, 1.2) +
    person(k, {
      x,
      y,
      s,
      view: 'back',
      arms: [
        [-58, -66, -24, -96],
        [58, -66, 24, -96],
      ],
      under: [0, 1],
      ...o,
      before:
        line(
          `M-3-98-6-${o.age === 'child' ? 220 : 208}M3-98 6-${o.age === 'child' ? 220 : 208}`,
          '#a4432c',
          3.4,
        ) +
        line(
          `M0-${o.age === 'child' ? 222 : 212}c-16-40 18-60 0-110s14-60 4-110`,
          '#fff6e4',
          3,
          `opacity="${i % 2 ? 0.3 : 0.42}"`,
        ),
    })
  // The floor is painted after the shrine, table and lanterns but before the family, so the
  // figures stand on it. They follow in rows at 520, 646 and 742 with growing scale, and the
  // blurred shaft of light comes last so that it falls across everything.
  return (
    rect(
      -10,
      -360,
      620,
      900,
      k.fade('wood', [
        [0, '#3a1d17'],
        [0.5, '#6b3324'],
        [1, '#7a3c28'],
      ]),
    ) +
    line(
      many(6, i => `M-10 ${-330 + i * 26}H610`),
      '#2c1511',
      5,
      'opacity=".5"',
    ) +
    rect(-10, -262, 620, 30, k.lit('#8a4a2e')) +
    line('M-10-262H610', '#c98a55', 2) +
    rect(156, -222, 288, 92, own('#caa04c'), 5) +
    rect(164, -214, 272, 76, own('#21120f'), 3) +
    word(300, -158, 58, own('#f7d27e'), '堂川颍', 'letter-spacing="22" dx="11"') +
    dot(
      300,
      90,
      330,
      k.halo('shrine', [
        [0, own('#ffcf7a'), 0.95],
        [0.4, own('#ff9e48'), 0.4],
        [1, own('#ff8a34'), 0],
      ]),
    ) +
    // the shrine in its steps
    path('M150 250V-40Q150-96 206-100H394Q450-96 450-40V250Z', own('#4a1a12')) +
    path(
      'M164 250V-34Q164-82 212-86H388Q436-82 436-34V250Z',
      k.fade('niche', [
        [0, own('#a8431f')],
        [0.5, own('#f0a14a')],
        [1, own('#ffd58a')],
      ]),
    ) +
    line('M150 250V-40Q150-96 206-100H394Q450-96 450-40V250', own('#e3b25a'), 4) +
    [
      [5, -6, 0.94],
      [7, 62, 1],
      [9, 136, 1.06],
    ]
      .map(
        ([n, y, s]) =>
          rect(172, y, 256, 9, own('#8a3a1e')) + many(n, i => tablet(300 + (i - (n - 1) / 2) * 27 * s, y, s)),
      )
      .join('') +
    // the table
    rect(108, 196, 384, 20, own('#a85a30'), 3) +
    path(
      'M118 216H482V352H118Z',
      k.fade('cloth', [
        [0, own('#c93a26')],
        [1, own('#7f1d14')],
      ]),
    ) +
    path(
      'M118 216h364v26q-15 16-30 0-15 16-30 0-15 16-31 0-15 16-30 0-15 16-31 0-15 16-30 0-15 16-30 0-15 16-31 0-15 16-30 0-15 16-31 0-15 16-30 0-15 16-30 0Z',
      own('#e8b45a'),
    ) +
    line(
      'M150 262V346M210 266V346M270 266V346M330 266V346M390 266V346M450 262V346',
      own('#8f1f16'),
      5,
      'opacity=".45"',
    ) +
    [
      [146, 1],
      [454, 1],
    ]
      .map(
        ([x]) =>
          rect(x - 8, 138, 16, 58, own('#d8422c'), 3) +
          path(`M${x} 106q11 16 0 30-11-14 0-30Z`, own('#ffe9a8')) +
          dot(
            x,
            122,
            44,
            k.halo('flame', [
              [0, own('#ffd27a'), 0.8],
              [1, own('#ff9a3a'), 0],
            ]),
          ),
      )
      .join('') +
    path('M258 160h84l-8 36h-68Z', own('#b8843c')) +
    rect(252, 154, 96, 9, own('#e3b25a'), 3) +
    line('M286 154V100M300 154V92M314 154V100', own('#a4432c'), 3.4) +
    line(
      'M286 98c-18-40 20-60 0-120M300 90c18-44-14-66 6-130M314 98c14-34-12-54 4-100',
      own('#fff3d8'),
      5,
      'opacity=".5"',
    ) +
    [
      [196, 182],
      [222, 182],
      [209, 162],
    ]
      .map(([x, y]) => orange(k, x, y, 14))
      .join('') +
    [
      [378, 186],
      [404, 186],
      [391, 172],
    ]
      .map(([x, y]) => oval(x, y, 15, 9, own('#e2533a')))
      .join('') +
    post(52, '孙枝奕叶长') +
    post(548, '祖德流芳远') +
    lantern(k, 112, -250, 1.5, '陈', 0.6) +
    lantern(k, 488, -250, 1.5, '陈', 0.6) +
    path(
      'M-10 430Q300 396 610 430V960H-10Z',
      k.fade('tiles2', [
        [0, '#c98a62'],
        [0.2, '#a8603f'],
        [1, '#5e2f24'],
      ]),
    ) +
    line(
      many(7, i => `M-10 ${450 + i * i * 11}H610`) +
        many(11, i => `M${300 + (i - 5) * 62} 420L${300 + (i - 5) * 190} 960`),
      '#6d3424',
      2.4,
      'opacity=".5"',
    ) +
    oval(300, 450, 190, 40, own('#ffc070'), 'opacity=".34"') +
    [
      [176, kin(2, 'old', 'm')],
      [300, { ...kin(0, 'old', 'm'), cloth: '#5a4740' }],
      [424, kin(1, 'old', 'f')],
    ]
      .map(([x, o], i) => back(x, 520, 0.62, o, i))
      .join('') +
    [
      [92, kin(0)],
      [238, kin(1)],
      [372, kin(4)],
      [512, kin(7)],
    ]
      .map(([x, o], i) => back(x, 646, 0.78, { ...o, back: o.sex === 'f' ? 'long' : 'none' }, i))
      .join('') +
    [
      [166, kin(1, 'child', 'f')],
      [306, kin(5, 'child', 'm')],
      [444, kin(4, 'child', 'f')],
    ]
      .map(([x, o], i) => back(x, 742, 0.98, o, i))
      .join('') +
    layer(`${k.blur(8)} opacity=".2"`, path('M-60-360H90L430 620H150Z', own('#fff0c8')))
  )
}

/** A table at the feast, seen from above; the next ones look in at the edges. */
export function feast(k) {
  // Feeds only the paper scraps, each of which takes four values in a fixed order: x, y, then two
  // lengths.
  const roll = dice(9)
  // Picked with (i * 5) % 6, which steps backwards through the list: guests 0, 1, 2 get entries 0,
  // 5, 4. The 6 must follow the list's length, and guest compares against one of these strings
  // literally, so change that shade in both places.
  const hairs = ['#2d2422', '#3a2b25', '#241f20', '#c9c4bc', '#2d2422', '#b1aaa2']
  // A table seats ten guests with consecutive indices, so i % 10 gives each of them a different
  // colour, and the seed only shifts who wears which. A shorter list would yield undefined
  // colours.
  const cloths = [
    '#3e5a80',
    '#a4503f',
    '#e0a83c',
    '#4e6b53',
    '#6b5a78',
    '#e2623c',
    '#46717f',
    '#d8c6a4',
    '#8f5468',
    '#5aa39a',
  ]
  // Draws a guest facing down the positive y axis, then moves it out by r and turns it by a
  // degrees, clockwise from the top. The head of the table is therefore the group's origin, and
  // everyone faces the centre. Scale is applied innermost, so a smaller child still sits at the
  // full distance r.
  const guest = (i, a, r) => {
    const c = cloths[i % 10],
      h = hairs[(i * 5) % 6],
      kid = i % 5 === 2,
      s = kid ? 0.8 : 1
    // Every third guest stretches an arm over the table. For an adult at r = 246 the hand moves
    // from y 48, about the cloth's edge at 198 from the centre, to y 78, or 168 from it, and the
    // chopsticks end near 126, just short of the inner disc of radius 120.
    const reach = i % 3 === 0
    return (
      `<g transform="rotate(${r1(a)}) translate(0 ${r1(-r)}) scale(${s})">` +
      oval(8, 8, 52, 27, '#2c1a14', 'opacity=".3"') +
      line(reach ? 'M34 2Q50 40 18 74' : 'M36 2Q46 26 28 44', mix(c, '#3a2033', 0.1), 19) +
      line('M-36 2Q-46 26-28 44', mix(c, '#3a2033', 0.1), 19) +
      oval(0, 0, 50, 24, k.lit(c)) +
      dot(reach ? 16 : 26, reach ? 78 : 48, 9.5, '#f1c9a4') +
      dot(-26, 48, 9.5, '#f1c9a4') +
      (reach ? line('M12 72-8 118M18 74 0 120', '#7a4a2a', 3) : '') +
      dot(2, 14, 25, k.lit(h)) +
      line('M-10 4Q2-4 14 6M-12 18Q0 8 16 20', mix(h, '#fff0cf', 0.3), 2.6, 'opacity=".7"') +
      oval(2, 37, 7, 4, '#f1c9a4') +
      (i % 4 === 1 && h !== '#c9c4bc'
        ? dot(-22, 2, 9, h) + dot(26, 2, 9, h) + dot(-18, 6, 3, '#f0b23e') + dot(22, 6, 3, '#f0b23e')
        : i % 4 === 3
          ? dot(2, -4, 10, mix(h, '#3a2033', 0.2))
          : '') +
      '</g>'
    )
  }
  // Food is drawn around 0,0 for a plate of radius 40 and scaled by r / 40, so a side dish of
  // radius 32 is shown at 0.8. New dishes should keep to that size.
  const plate = (x, y, r, food, rim = '#fffaf0') =>
    dot(x + 4, y + 6, r, '#5a1710', 'opacity=".4"') +
    dot(x, y, r, rim) +
    dot(x, y, r * 0.86, '#f0e6d2') +
    at(x, y, r / 40, food)
  const fish =
    path('M-30 2Q-10-20 20-8L34-18V18L20 8Q-10 20-30 2Z', k.lit('#d98a4e')) +
    line('M-12-8 4 8M-2-10 14 6', '#8a4a26', 2.4) +
    dot(-20, -1, 2.6, '#2b1a12') +
    line('M-22 14q20 10 40-2M-10-18q14-6 26 0', '#6f9a4c', 3.4)
  const prawns =
    many(
      8,
      i =>
        `<path transform="rotate(${i * 45})" d="M6-12q16-10 22 2-8 8-20 4Z" fill="${i % 2 ? '#f08a5a' : '#e56a40'}"/>`,
    ) + dot(0, 0, 8, '#7ea35a')
  const greens =
    path(clump(0, 0, 27, 25, 11, 3), '#5f8f42') +
    path(clump(-6, -6, 16, 14, 9, 5), '#8ab55c') +
    line('M-14 8q12-8 26 0M-4-16q10 8 8 22', '#dfe9b0', 3)
  // The step of 1.05 radians is close to a sixth of a turn, which spaces the six pieces evenly.
  const soup =
    dot(0, 0, 30, '#d9702f') +
    dot(-4, -4, 22, '#ee9245') +
    many(6, i => dot(15 * Math.cos(i * 1.05), 15 * Math.sin(i * 1.05), 6.5, i % 2 ? '#fff8ec' : '#f6c9a0')) +
    line('M-6-4q8 6 16-2', '#6f9a4c', 3)
  // The remainder of i picks one of two columns and the halved index one of three rows: i = 3
  // lands at x = 1, y = -7. Rows are 15 apart and 12 high, leaving a gap of 3.
  const rolls = many(
    6,
    i =>
      `<rect x="${-24 + (i % 2) * 25}" y="${-22 + Math.floor(i / 2) * 15}" width="23" height="12" rx="6" fill="${i % 3 ? '#c9803c' : '#dd9a52'}"/>`,
  )
  const noodles =
    dot(0, 0, 28, '#e5b562') +
    line(
      many(7, i => `M${-24 + i * 3} ${-12 + i * 4}q16-14 30 0t18 2`),
      '#fbe0a0',
      3,
    ) +
    dot(8, 4, 5, '#e2623c') +
    dot(-8, -6, 5, '#7ea35a')
  const cakes = many(7, i => {
    // Indices 0 to 5 form a ring of radius 18; the seventh has distance 0, so it sits in the
    // middle whatever its angle.
    const a = (i * 6.283) / 6,
      d = i === 6 ? 0 : 18
    return dot(d * Math.cos(a), d * Math.sin(a), 9.5, k.lit('#de4c36'))
  })
  const pork =
    path('M-22-18H22V18H-22Z', k.lit('#8f3f22')) +
    line('M-22-8H22M-22 3H22M-10-18V18M3-18V18M14-18V18', '#f0c08a', 2.6)
  // Their order and count matter: table takes seven consecutive entries modulo 7, so every table
  // shows each dish once. The soup is left out because it has the centre plate.
  const foods = [fish, greens, prawns, rolls, cakes, pork, noodles]
  // Stools, cloth, dishes and bowls come before the guests, so that outstretched arms lie over
  // them. start turns the seating in degrees, while seed shifts the clothes, hair, poses and
  // dishes, which makes the five tables differ.
  const table = (x, y, start, seed) =>
    at(
      x,
      y,
      1,
      dot(10, 14, 206, '#4a3524', 'opacity=".3"') +
        many(10, i => {
          // Sine for x and negative cosine for y measure the angle clockwise from the top,
          // matching the rotation in guest, so each stool lies under its guest: 90 degrees gives
          // 246, 0 in both.
          const a = ((start + i * 36) * Math.PI) / 180
          return dot(246 * Math.sin(a), -246 * Math.cos(a), 26, '#8a5a34')
        }) +
        dot(0, 0, 198, '#b92f20') +
        dot(
          0,
          0,
          196,
          k.halo(
            'redcloth',
            [
              [0, '#ee6045'],
              [0.7, '#d8422c'],
              [1, '#b32f1f'],
            ],
            'cx=".36" cy=".32" r=".8"',
          ),
        ) +
        `<circle r="184" fill="none" stroke="#f3bd68" stroke-width="2.5" stroke-dasharray="10 7"/>` +
        dot(4, 5, 122, '#6d1a10', 'opacity=".35"') +
        dot(0, 0, 120, '#f7e8cf', 'opacity=".34"') +
        `<circle r="120" fill="none" stroke="#fff3dc" stroke-width="3" opacity=".7"/>` +
        plate(0, 0, 37, soup, '#4d78a8') +
        many(7, i => {
          // Seven steps of 51.4 degrees nearly close the circle. At radius 80 neighbouring plates
          // are about 69 apart, just over their 64 diameter. With seed 3 the first plate stands at
          // 60 degrees and holds foods[3], the rolls.
          const a = ((i * 51.4 + seed * 20) * Math.PI) / 180
          return plate(80 * Math.sin(a), -80 * Math.cos(a), 32, foods[(i + seed) % 7])
        }) +
        many(10, i => {
          // The extra 5 degrees set the bowl slightly to one side of the guest's own line.
          const a = ((start + i * 36 + 5) * Math.PI) / 180
          return (
            dot(152 * Math.sin(a) + 3, -152 * Math.cos(a) + 4, 17, '#6d1a10', 'opacity=".35"') +
            dot(152 * Math.sin(a), -152 * Math.cos(a), 17, '#fffaf0') +
            dot(152 * Math.sin(a), -152 * Math.cos(a), 12.5, i % 3 ? '#fff' : '#e8b56a')
          )
        }) +
        many(10, i => guest(i + seed, start + i * 36, 246)),
    )
  // The scraps are painted between the floor and the tables, so those that fall under a table are
  // hidden by it. The four outer tables are centred near the corners and run off the picture.
  return (
    rect(-10, -360, 620, 1320, k.lit('#d5c4a6')) +
    line(
      many(12, i => `M-10 ${-340 + i * 112}H610`) + many(6, i => `M${20 + i * 112}-360V960`),
      '#b09c7c',
      2.5,
      'opacity=".6"',
    ) +
    path(
      many(
        60,
        () =>
          `M${r1(roll() * 600)} ${r1(-350 + roll() * 1300)}l${r1(5 + roll() * 5)} 3-3 ${r1(5 + roll() * 4)}-6-3Z`,
      ),
      '#d8402a',
      'opacity=".75"',
    ) +
    table(300, 330, 12, 0) +
    table(20, -250, 4, 3) +
    table(580, -240, 22, 5) +
    table(14, 900, 16, 2) +
    table(590, 906, 0, 4)
  )
}
