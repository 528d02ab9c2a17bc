/*
 * Paints six outdoor pictures as SVG strings, one exported function each. A scene first prepares
 * its repeated parts as local helpers, then returns one long concatenation that goes from sky and
 * hills over the ground to the people and the foreground; the order of that sum decides what hides
 * what. Where a scene scatters things by chance, it makes one roll from a fixed number and shares
 * it, so an added draw shifts the later draws of that scene. Within a scene a gradient name stands
 * for one set of stops.
 */
import { at, dice, dot, flip, group, line, many, mix, oval, own, path, r1, rect } from './kit.js'
import { clouds, clump, curve, grass, haze, hedge, ridge, shadow, sky, speck, tree, twig } from './nature.js'
import { kin, person } from './people.js'
import { column, incense, orange, word } from './things.js'

/**
 * Reads a centre x and a width at height v from sparse rows, by a Catmull-Rom curve that passes
 * through the rows and bends smoothly between them. With the rows of climb, v = 855 lies halfway
 * between 950 and 760, so the width is (-620 + 9·560 + 9·390 - 258) / 16 = 479.5. It needs at
 * least two rows with y strictly falling, since equal ones would divide by zero. A v outside the
 * rows is extrapolated, not clamped.
 */
const spline = (pts, v) => {
  // pts: [y, x, w], y falling
  let i = 0
  // Finds the pair of rows around v: with climb's rows, 488 stops at i = 3, between 612 and 488,
  // where t becomes 1. The limit length - 2 keeps pts[i + 1] inside the array for a v past the
  // last row.
  while (i < pts.length - 2 && v < pts[i + 1][0]) i++
  // The first and the last pair lack an outer neighbour, so the end row is used twice.
  const a = pts[Math.max(0, i - 1)],
    b = pts[i],
    c = pts[i + 1],
    d = pts[Math.min(pts.length - 1, i + 2)]
  const t = (b[0] - v) / (b[0] - c[0])
  // Column 1 is x and column 2 the width, and callers unpack the result in that order.
  return [1, 2].map(
    j =>
      0.5 *
      (2 * b[j] +
        (c[j] - a[j]) * t +
        (2 * a[j] - 5 * b[j] + 4 * c[j] - d[j]) * t * t +
        (3 * b[j] - a[j] - 3 * c[j] + d[j]) * t * t * t),
  )
}

/** The climb to the first ancestor's grave: everybody on one long stair. */
export function climb(k, m) {
  // The rows run from the foot of the stair up to its top: y, centre x, full width. Steps, hedges
  // and walkers take their place and size from here, so a changed row moves them together; the
  // hill and the tea rows have numbers of their own.
  const way = [
    [1010, 290, 620],
    [950, 290, 560],
    [760, 284, 390],
    [612, 306, 258],
    [488, 384, 152],
    [400, 414, 92],
    [330, 356, 56],
    [276, 282, 36],
    [232, 262, 23],
    [196, 292, 14],
    [168, 326, 9],
    [150, 336, 6],
  ]
  let stair = ''
  // Keeps one triple per step, top first, with x before y, unlike the rows of way. After the loop
  // it feeds the riser outline and both hedges.
  const edge = []
  // Works from the far top down to the viewer, so that a nearer step is painted over the one
  // behind it.
  for (let y = 152; y < 990;) {
    const [x, w] = spline(way, y)
    // A step is a tenth of the stair's width high. The floor of 3 takes over near the top, where a
    // width of 6 would give 0.6, and it also guarantees that y advances and the loop ends.
    const h = Math.max(3, w * 0.1)
    const [x2, w2] = spline(way, y + h * 0.54)
    edge.push([x, y, w])
    // The tread fills the upper 0.56 of the step. The remaining 0.44 stays open and shows the
    // riser shape that the final sum puts underneath. Where the stair is 152 wide, a step of 15.2
    // splits into 8.5 of tread and 6.7 of riser.
    stair += path(
      `M${r1(x - w / 2)} ${r1(y)}H${r1(x + w / 2)}L${r1(x2 + w2 / 2)} ${r1(y + h * 0.56)}H${r1(x2 - w2 / 2)}Z`,
      k.fade('tread', [
        [0, '#d2c8b0'],
        [1, '#efe6ce'],
      ]),
    )
    y += h
  }
  // One side's hedge is made of six bands, because a hedge call takes one thickness and the hedge
  // must grow towards the viewer. The height ranges overlap a little, 150 to 236 and then 230 to
  // 330, so that no gap opens. A band takes the steps in its range and moves them outwards from
  // the stair's edge. hedge wants bare path data, so line serves to build an element whose d
  // attribute is cut out; its colour x is never painted. The widths listed in the second map must
  // equal the bands' third numbers.
  const bank = side =>
    [
      [150, 236, 7],
      [230, 330, 11],
      [322, 420, 17],
      [410, 520, 26],
      [508, 660, 38],
      [640, 1010, 58],
    ]
      .map(
        ([from, to, w]) =>
          line(
            curve(
              edge
                .filter(e => e[1] >= from && e[1] <= to)
                .map(([x, y, ww]) => [x + side * (ww / 2 + w * 0.1), y + w * 0.2]),
            ),
            'x',
            1,
          ).match(/d="([^"]+)"/)[1],
      )
      .map((d, i) => hedge(d, [7, 11, 17, 26, 38, 58][i], i % 2 ? '#86a75f' : '#7c9f5a', 0.7))
      .join('')
  // Puts a person on the stair at height y, dx stair widths to the side of its middle, so 0.5
  // would be the right edge.
  const who = (y, dx, o) => {
    const [x, w] = spline(way, y)
    // Size follows the stair: a width of 152 gives 0.47. An s in o is a factor on top of that,
    // like the girl's 1.04.
    const s = (o.s ?? 1) * w * 0.0031
    // The order of the keys matters. o comes after view, so the girl can face the front; s comes
    // after o, so the plain factor in o cannot replace the computed size.
    return (
      shadow(x + dx * w, y, s * 100 * (o.age === 'child' ? 0.7 : 1)) +
      person(k, { x: x + dx * w, y, view: 'back', ...o, s })
    )
  }
  // The same placing for the distant crowd, with speck in place of person. It serves the part
  // above y = 310, where the stair is less than 56 wide.
  const far = (y, dx, cloth, o) => {
    const [x, w] = spline(way, y)
    return speck(x + dx * w, y, w * 1.14, cloth, o)
  }
  // Inside climb this name hides the exported scene tea. The callback gives the path of row i and
  // serves the right slope as well as the left.
  const tea = (from, n, left) =>
    many(n, i => {
      // Over 13 rows the thickness grows from 8 to 51.2, in step with the widening gaps in the
      // callbacks: the left rows start at y = 352, then 380.5, and the last at 892.
      const w = 8 + i * 3.6
      return hedge(left(i), w, i % 2 ? '#6f9a55' : '#78a25b', 0.86)
    })
  // The riser is one outline, traced down the left ends of the steps and back up the right ones,
  // and it must come before stair, which leaves strips of it open. The hedges then run along the
  // ends of the treads. Walkers are listed by growing y, so that a nearer one hides a farther one.
  return (
    sky(k, m, 300, 150, 10) +
    path(
      ridge(
        56,
        [
          [46, 130, 0.6],
          [12, 41, 1],
          [5, 17, 2],
        ],
        400,
      ),
      k.fade('m1', [
        [0, own(mix(m.haze, m.sky[0], 0.62))],
        [0.5, own(m.haze)],
      ]),
    ) +
    haze(k, m, 150, 60) +
    path(
      ridge(
        128,
        [
          [40, 120, 2.6],
          [10, 37, 1],
          [4, 13, 2],
        ],
        420,
      ),
      k.fade('m2', [
        [0, '#7aa098'],
        [0.5, '#bccfb8'],
      ]),
    ) +
    haze(k, m, 206, 56, 0.7) +
    path(
      'M-20 326C60 296 130 232 220 178 270 150 330 132 372 142 450 166 520 234 620 262V1000H-20Z',
      k.fade('hill', [
        [0, '#a9c283'],
        [0.14, '#8fb06a'],
        [0.5, '#6f9652'],
        [1, '#466a3c'],
      ]),
    ) +
    tea(
      0,
      13,
      i =>
        `M-20 ${r1(352 + i * 27 + i * i * 1.5)}C60 ${r1(326 + i * 28 + i * i * 1.5)} 130 ${r1(286 + i * 31 + i * i * 1.4)} ${r1(232 - i * 4)} ${r1(232 + i * 32 + i * i)}`,
    ) +
    tea(
      0,
      13,
      i =>
        `M620 ${r1(292 + i * 27 + i * i * 1.5)}C560 ${r1(266 + i * 28 + i * i * 1.4)} 500 ${r1(234 + i * 30 + i * i)} ${r1(404 + i * 12)} ${r1(208 + i * 34 + i * i)}`,
    ) +
    [
      [46, 318, 0.42, 3],
      [96, 296, 0.36, 5],
      [486, 222, 0.3, 6],
      [530, 246, 0.42, 8],
      [586, 276, 0.52, 9],
    ]
      .map(([x, y, s, n]) => tree(k, x, y, s, n % 2 ? '#4f7f58' : '#648f58', n))
      .join('') +
    path(
      edge.map(([x, y, w], i) => `${i ? 'L' : 'M'}${r1(x - w / 2)} ${r1(y)}`).join('') +
        edge
          .slice()
          .reverse()
          .map(([x, y, w]) => `L${r1(x + w / 2)} ${r1(y)}`)
          .join('') +
        'Z',
      k.fade('riser', [
        [0, '#b5ad96'],
        [1, '#a1987f'],
      ]),
    ) +
    stair +
    bank(-1) +
    bank(1) +
    far(162, 0, '#c9573c') +
    far(178, 0, '#4f7391') +
    far(196, -0.1, '#e0b04e', { hat: '#d8b069' }) +
    far(214, 0.1, '#7b5a7a') +
    far(236, -0.1, '#e6dcc8') +
    far(258, 0.12, '#3f6f6a') +
    far(282, -0.12, '#d9683f') +
    far(308, 0.1, '#56708f', { hat: '#d8b069' }) +
    who(326, 0.1, {
      cloth: '#b5483a',
      sex: 'f',
      back: 'long',
      arms: [
        [-53, -58, -50, -10],
        [56, -70, 50, -116],
      ],
      hold:
        line('M50-108V-210', '#7a5236', 5) + path('M-30-206Q46-290 122-206 46-222-30-206Z', k.lit('#e6b65a')),
    }) +
    who(398, -0.5, {
      cloth: '#5f7f4c',
      trousers: '#4b4a55',
      arms: [
        [-52, -70, -46, -112],
        [53, -58, 50, -10],
      ],
      hold:
        line('M-150-108 96-116', '#9a6a3c', 8) +
        line('M-146-108-172-40M-146-108-120-40M92-116 66-48M92-116 118-48', '#c9a468', 2.5) +
        path('M-178-42h64l-8 42h-48ZM60-50h64l-8 42H68Z', k.lit('#c79350')) +
        [
          [-162, -50],
          [-146, -54],
          [-130, -50],
        ]
          .map(([a, b]) => dot(a, b, 12, '#f4d25a'))
          .join('') +
        [
          [76, -58],
          [92, -62],
          [108, -58],
        ]
          .map(([a, b]) => dot(a, b, 12, '#f2ead8'))
          .join(''),
    }) +
    who(512, 0.3, {
      cloth: '#4d6f8f',
      sex: 'f',
      bun: true,
      n: 1,
      tilt: -6,
      hold:
        line('M-40-22-54-6M40-22 54-6', '#fbf1e2', 15) +
        path('M-40-98C-10-112 20-112 40-98L42-10Q0 16-42-10Z', k.lit('#c8452f')) +
        line('M-40-98 38 8M40-98-38 8', '#f0c97a', 5) +
        oval(0, -46, 7, 7, '#f0c97a') +
        dot(-20, -128, 10, '#eda63c') +
        dot(20, -128, 10, '#eda63c') +
        dot(0, -108, 27, k.lit('#f5bf4e')) +
        line('M-14-126q14 6 28 0M-20-112q20 8 40 0M-20-98q20 8 40 0', '#b5692a', 3),
    }) +
    who(640, -0.22, {
      cloth: '#5a4740',
      trousers: '#46434e',
      age: 'old',
      hat: 'straw',
      n: 0,
      arms: [
        [-54, -62, -62, -16],
        [55, -56, 60, -8],
      ],
      hold: line('M-64-22-70 160', '#8a5a34', 7) + line('M-64-22q-2-16 12-14', '#8a5a34', 7),
    }) +
    who(650, 0.17, {
      cloth: '#e2623c',
      view: 'front',
      sex: 'f',
      age: 'child',
      s: 1.04,
      n: 2,
      tails: true,
      front: 'fringe',
      eyes: 'happy',
      mouth: 'laugh',
      skirt: '#f2d9a6',
      tilt: -5,
      arms: [
        [-72, -78, -102, -94],
        [60, -66, 74, -104],
      ],
      hold:
        line('M74-100 92-176', '#7a9a58', 4) +
        [0, 72, 144, 216, 288]
          .map(
            a =>
              `<ellipse cx="92" cy="-194" rx="7" ry="14" fill="#fff4c9" transform="rotate(${a} 92 -182)"/>`,
          )
          .join('') +
        dot(92, -182, 7, '#f0b33c'),
    }) +
    // what the lens does not hold sharp
    grass(-10, 170, 990, 210, '#3d5f38', 4, 18) +
    grass(440, 620, 990, 240, '#3d5f38', 9, 18) +
    group(
      k.blur(3),
      twig(-30, -330, 2.1, 8, '#3f6a4c', 2, 15) +
        twig(-40, -250, 1.7, 24, '#54805a', 3, 13) +
        flip(300, twig(-60, -310, 1.9, 26, '#54805a', 5, 14)),
    )
  )
}

/** Sweeping the grave: weeds out, coloured paper on the mound, incense for the one who came first. */
export function sweep(k, m) {
  // Shared by the paper slips and the flowers at the picture's foot: 40 slips take three draws
  // each, then 16 flowers two each. One more slip gives the flowers new places.
  const roll = dice(12)
  const papers = many(40, i => {
    // The angle goes from the left foot of the mound over its top to the right foot, and each slip
    // moves within 0.8 of its own fortieth, so they stay in order. For i = 20 and draws of 0, a is
    // π/2 and d is 0.66, which puts the slip at x = 0, y = -175. As d stays below 0.94, the slips
    // keep inside the mound.
    const a = Math.PI * (0.08 + 0.84 * ((i + roll() * 0.8) / 40)),
      d = 0.66 + 0.28 * roll()
    // The turn goes from about -58 degrees at the left foot to about 58 at the right, give or take
    // 13, so the slips fan outwards. The grey dot shares the group and turns with its slip.
    return `<g transform="translate(${r1(-204 * d * Math.cos(a))} ${r1(-10 - 250 * d * Math.sin(a))}) rotate(${r1(-60 * Math.cos(a) + (roll() - 0.5) * 26)})">${rect(-7, -15, 14, 32, ['#e0533a', '#f3c54e', '#f7efe0', '#5fa07e', '#e58ba0'][i % 5], 1)}${dot(0, -12, 4.5, '#9c958a')}</g>`
  })
  // The path is written once, for the left side; side = -1 mirrors it to the right.
  const arm = side => {
    const d =
      'M-104-128C-130-128-146-112-150-84-156-40-196-24-226-14-258-4-262 30-236 38-216 42-206 26-218 16'
    // In the mirrored group a shift to the right shows as one to the left. With -3 · side, both
    // highlights end up 3 units to the left, so the light strikes both arms from the same side.
    return `<g transform="scale(${side} 1)">${line(d, '#8f897c', 36) + line(d, '#d3cbbb', 30)}<path d="${d}" transform="translate(${-3 * side} -7)" fill="none" stroke="#f2ecdd" stroke-width="8" stroke-linecap="round"/></g>`
  }
  const cake = (x, y) =>
    oval(x, y + 3, 17, 7, '#7c2a1c', 'opacity=".4"') +
    oval(x, y, 16, 8, '#d8452f') +
    oval(x - 3, y - 3, 8, 3, '#f08a6a')
  // Built around an origin of its own, with x = 0 through the middle of the stone and y = 0 near
  // its foot, and placed as a whole in the return. The grass gets a function for its y, an arc
  // that follows the mound: -276 at x = 0, about -130 at 186. Math.max guards the square root,
  // which would give NaN beyond 206. Grass and slips precede the arms and the stone, so these
  // cover them.
  const grave =
    path('M-212-16C-224-196-136-292 0-292S224-196 212-16Z', '#5f8a4c') +
    path(
      'M-204-16C-214-186-130-282 0-282S214-186 204-16Z',
      k.halo(
        'mound',
        [
          [0, '#c2d88a'],
          [0.5, '#92b667'],
          [1, '#648f4c'],
        ],
        'cx=".34" cy=".2" r=".85"',
      ),
    ) +
    grass(-186, 186, x => -20 - 256 * Math.sqrt(Math.max(0, 1 - (x / 206) ** 2)), 24, '#86ab5c', 4, 44) +
    papers +
    path('M-150 0Q0-30 150 0L170 80H-170Z', '#cfc5b0') +
    arm(1) +
    arm(-1) +
    path('M-88-14V-136q0-14 14-16 18-36 74-36t74 36q14 2 14 16v122Z', '#8f897c') +
    path('M-80-14V-132q0-12 14-14 16-34 66-34t66 34q14 2 14 14v118Z', k.lit('#d3ccbe')) +
    path('M-54-16V-146q54-20 108 0v130Z', k.lit('#bdb5a6')) +
    word(0, -126, 20, '#a6331f', '川颍', 'letter-spacing="4" dx="2"') +
    column(0, -118, 25, '#a6331f', '文远公', 1.06) +
    rect(-112, -18, 224, 22, k.lit('#e2dacb'), 3) +
    rect(-102, 4, 204, 30, k.lit('#b3ab9b')) +
    oval(0, -12, 104, 5, '#7d7566', 'opacity=".4"') +
    cake(36, -22) +
    cake(28, -33) +
    orange(k, 68, -28, 12) +
    orange(k, 92, -28, 12) +
    orange(k, 80, -45, 12) +
    path('M-74-36h36l-4 18h-28Z', k.lit('#8a6a42')) +
    incense(-56, -34, 0.8, false)
  // The floor follows the grave and overlaps the foot of its apron. A shadow is painted just
  // before its person, and the two standing people come before the two kneeling nearer the viewer.
  // The numbers in hold use the same space as those in arms: the elder's first arm ends at 60, -92
  // and his incense starts at 64, -92, so a changed arm needs a changed hold.
  return (
    sky(k, m, 300, 150, -110) +
    clouds(k, m, [[440, -190, 0.9]]) +
    path(
      ridge(
        -10,
        [
          [50, 130, 2],
          [12, 41, 1],
          [5, 17, 2],
        ],
        400,
      ),
      k.fade('m1', [
        [0, own(mix(m.haze, m.sky[0], 0.62))],
        [0.5, own(m.haze)],
      ]),
    ) +
    haze(k, m, 70, 60) +
    path(
      ridge(
        84,
        [
          [36, 110, 0.3],
          [9, 31, 1],
        ],
        420,
      ),
      k.fade('m2', [
        [0, '#83a596'],
        [0.6, '#b7cbb0'],
      ]),
    ) +
    [
      [4, 236, 1.5, 2],
      [84, 216, 1, 5],
      [520, 212, 1, 6],
      [596, 238, 1.6, 9],
    ]
      .map(([x, y, s, n]) => tree(k, x, y, s, n % 2 ? '#4b7a58' : '#5d8a58', n))
      .join('') +
    path(
      'M-20 236Q300 176 620 236V960H-20Z',
      k.fade('slope', [
        [0, '#a9c67c'],
        [0.25, '#8cb066'],
        [1, '#4f7a44'],
      ]),
    ) +
    hedge('M-20 250Q60 230 130 222', 26, '#6f9a55') +
    hedge('M470 222Q540 230 620 250', 26, '#6f9a55') +
    at(300, 408, 1.16, grave) +
    path(
      'M104 474Q300 434 496 474L576 660Q300 716 24 660Z',
      k.fade('floor', [
        [0, '#e2d8c2'],
        [1, '#c6b99d'],
      ]),
    ) +
    line(
      'M82 530Q300 492 518 530M50 596Q300 560 550 596M300 446V690M196 456 150 684M404 456 450 684',
      '#a89a80',
      2,
      'opacity=".55"',
    ) +
    shadow(66, 520, 66) +
    person(k, {
      x: 62,
      y: 520,
      s: 0.78,
      view: 'side',
      cloth: '#4d6f8f',
      n: 0,
      lean: 20,
      hat: 'cap',
      hatColour: '#d9a24a',
      arms: [
        [34, -52, 66, -18],
        [22, -40, 44, 14],
      ],
      legs: [
        [-16, -86, -34, -8],
        [24, -88, 26, -6],
      ],
      hold:
        line('M70-60 30 92', '#b98a4a', 6) +
        path('M24 84 6 168Q30 178 58 168L42 88Z', k.lit('#c9a05a')) +
        line('M28 94 20 164M34 94 36 168M38 94 50 166', '#8f6a30', 2),
    }) +
    shadow(540, 518, 60) +
    person(k, {
      x: 536,
      y: 518,
      s: 0.76,
      view: 'side',
      flip: true,
      sex: 'f',
      cloth: '#b5573f',
      n: 2,
      back: 'long',
      skirt: '#5b6f93',
      arms: [
        [30, -64, 66, -56],
        [26, -58, 58, -44],
      ],
      hold:
        path('M38-46h62l-8 40H46Z', k.lit('#c79350')) +
        line('M40-46q30-50 58 0', '#9a6a34', 5) +
        [
          [48, -52],
          [66, -58],
          [84, -52],
        ]
          .map(([a, b], i) => dot(a, b, 13, i % 2 ? '#f4d25a' : '#fbf3e0') + dot(a, b, 4, '#d9a03a'))
          .join(''),
    }) +
    shadow(196, 634, 80) +
    person(k, {
      x: 190,
      y: 634,
      s: 0.94,
      view: 'side',
      age: 'old',
      cloth: '#5a4740',
      n: 1,
      pose: 'kneel',
      lean: 8,
      eyes: 'shut',
      mouth: 'calm',
      under: [1],
      arms: [
        [18, -64, 60, -92],
        [22, -60, 58, -84],
      ],
      hold: incense(64, -92, 0.9),
    }) +
    shadow(412, 646, 64) +
    person(k, {
      x: 412,
      y: 642,
      s: 1.02,
      view: 'side',
      flip: true,
      age: 'child',
      sex: 'f',
      tails: true,
      cloth: '#f0b23e',
      n: 2,
      pose: 'kneel',
      lean: 12,
      eyes: 'shut',
      mouth: 'smile',
      under: [1],
      arms: [
        [14, -66, 52, -86],
        [18, -62, 50, -80],
      ],
    }) +
    many(16, () => {
      // Flowers fall between y = 730 and 920, and their scale grows with y from about 0.82 to
      // 1.55, so the lower ones look nearer.
      const x = roll() * 600,
        y = 730 + roll() * 190
      // The five petals are one ellipse turned in steps of 72 degrees about the flower's centre at
      // 0, -25. The dot comes last and covers the place where they meet.
      return at(
        x,
        y,
        r1(0.7 + (y - 700) / 260),
        line('M0 0V-24', '#6f9650', 2.4) +
          [0, 72, 144, 216, 288]
            .map(a => `<ellipse rx="3.4" ry="6.6" cy="-31" transform="rotate(${a} 0 -25)" fill="#fff8e4"/>`)
            .join('') +
          dot(0, -25, 3.4, '#f0b33c'),
      )
    }) +
    grass(-10, 280, 970, 190, '#46703c', 4, 26) +
    grass(330, 620, 970, 210, '#46703c', 9, 26)
  )
}

/** Kites over the river meadow. */
export function kite(k, m) {
  // Used by the flowers alone, so their number has no effect on the kites or the children.
  const roll = dice(31)
  // a colours the body and b the markings. Both halves are written out, the left one with the
  // signs of x reversed, so a change to one wing has to be made on the other too.
  const swallow = (x, y, s, turn, a, b) =>
    at(
      x,
      y,
      s,
      path(
        'M0-70C16-70 22-56 20-40 60-64 130-60 176-26 120-22 60-6 26 16L18 44 62 150Q30 138 0 84-30 138-62 150L-18 44-26 16C-60-6-120-22-176-26-130-60-60-64-20-40-22-56-16-70 0-70Z',
        k.lit(a),
      ) +
        path('M34-32Q90-48 140-28 90-24 40-6ZM-34-32Q-90-48-140-28-90-24-40-6Z', b) +
        path('M56-30q20-10 40-4-16 8-38 12ZM-56-30q-20-10-40-4 16 8 38 12Z', '#e2623c') +
        dot(-8, -50, 5, '#fffaf0') +
        dot(8, -50, 5, '#fffaf0') +
        dot(-8, -50, 2.4, '#241a18') +
        dot(8, -50, 2.4, '#241a18') +
        oval(0, 4, 12, 22, b) +
        path('M14 62 46 130 20 104ZM-14 62-46 130-20 104Z', b),
      turn,
    )
  // The pose shared by the two runners: one foot is lifted to -66 while the other ends at -10,
  // close to the shadow. o is spread last, so a caller adds the arms and can overrule the
  // defaults.
  const run = (x, y, o) =>
    shadow(x, y, 62) +
    person(k, {
      x,
      y,
      s: 1.08,
      view: 'side',
      age: 'child',
      mouth: 'laugh',
      eyes: 'open',
      lean: 8,
      legs: [
        [-30, -66, -74, -66],
        [34, -84, 44, -10],
      ],
      under: [1],
      ...o,
    })
  // The river is painted down to y = 312, and the meadow, whose edge lies near 296, then covers
  // its lower bank. A roof overhangs its wall by 7 on either side: x = 30, w = 62 gives a roof
  // from 23 to 99. The two strings are fixed coordinates, painted before the kites so that these
  // hide the upper ends. When a kite or a runner moves, its string must be moved by hand.
  return (
    sky(k, m, 330, 460, -150) +
    clouds(k, m, [
      [130, -110, 1],
      [480, 60, 0.8],
      [330, -290, 0.8],
    ]) +
    path(
      ridge(
        190,
        [
          [26, 130, 0.4],
          [8, 41, 1],
        ],
        420,
      ),
      k.fade('m1', [
        [0, '#8fb0a8'],
        [1, '#d3e2d0'],
      ]),
    ) +
    haze(k, m, 250, 40, 0.6) +
    // the river and the village on its other side
    rect(
      -10,
      252,
      620,
      60,
      k.fade('water', [
        [0, '#c7dfdb'],
        [1, '#8fbcc0'],
      ]),
    ) +
    [
      [30, 62],
      [100, 74],
      [420, 70],
      [500, 60],
    ]
      .map(
        ([x, w]) =>
          rect(x, 226, w, 28, k.lit('#f5ebd8')) +
          path(`M${x - 7} 230q8-2 12-18h${w - 10}q4 16 12 18Z`, '#a5553a'),
      )
      .join('') +
    tree(k, 210, 258, 0.5, '#6f9a60', 3) +
    tree(k, 250, 258, 0.4, '#5d8a5a', 5) +
    tree(k, 580, 260, 0.6, '#5d8a5a', 6) +
    path(
      'M-10 296Q160 270 330 292T610 280V960H-10Z',
      k.fade('meadow', [
        [0, '#bcd282'],
        [0.2, '#9bbd68'],
        [0.6, '#7ba354'],
        [1, '#4d7a42'],
      ]),
    ) +
    hedge('M-10 300Q160 274 330 296T610 284', 15, '#86a95c', 0.8) +
    [
      [56, 360, 40],
      [370, 372, 60],
      [120, 420, 60],
      [560, 400, 50],
    ]
      .map(([x, y, w], i) => grass(x - w, x + w, y, 26, '#8fb35e', i + 2, 16))
      .join('') +
    // strings and kites
    line('M401 332Q432 220 426 82', '#fffaf0', 2, 'opacity=".9"') +
    swallow(424, 46, 0.74, 14, '#f3efe2', '#35506e') +
    line('M216 324Q214 220 150 122', '#fffaf0', 1.8, 'opacity=".8"') +
    swallow(138, 96, 0.44, -18, '#f0b23e', '#b5432e') +
    swallow(250, -190, 0.3, 20, '#e58a6a', '#7a3a4a') +
    at(
      520,
      -190,
      0.7,
      path('M0-50 34 0 0 60-34 0Z', '#e2623c') +
        path('M0-50V60L-34 0Z', '#f3a15a') +
        line('M0 60q20 30 0 60t6 60', '#f3c04a', 4),
      14,
    ) +
    run(156, 542, {
      sex: 'f',
      n: 2,
      cloth: '#e2623c',
      tails: true,
      skirt: '#f6e3b8',
      arms: [
        [34, -128, 66, -168],
        [-40, -66, -70, -86],
      ],
    }) +
    shadow(300, 570, 60) +
    person(k, {
      x: 300,
      y: 570,
      s: 1.1,
      ...kin(0, 'child', 'm'),
      cloth: '#f0b23e',
      eyes: 'happy',
      mouth: 'laugh',
      tilt: 6,
      look: 0.5,
      arms: [
        [-62, -92, -66, -146],
        [62, -92, 68, -146],
      ],
      legs: [
        [-30, -82, -44, -20],
        [26, -84, 22, -4],
      ],
    }) +
    run(452, 554, {
      n: 0,
      flip: true,
      cloth: '#4f8fb8',
      arms: [
        [34, -128, 52, -172],
        [-40, -66, -70, -86],
      ],
    }) +
    many(34, i => {
      // The scale runs from 0.7 at y = 630 to 1.7 at 930. The colour depends on i, not on a draw:
      // where i % 3 is 0, which is 12 times in 34, the petals are yellow and the heart is darker.
      const x = roll() * 600,
        y = 630 + roll() * 300,
        s = 0.6 + (y - 600) / 300
      return at(
        x,
        y,
        r1(s),
        line('M0 0V-26', '#6f9650', 2.4) +
          [0, 72, 144, 216, 288]
            .map(
              a =>
                `<ellipse rx="3.6" ry="7" cy="-33" transform="rotate(${a} 0 -27)" fill="${i % 3 ? '#fff8e4' : '#f7cf5a'}"/>`,
            )
            .join('') +
          dot(0, -27, 3.6, i % 3 ? '#f0b33c' : '#d8843a'),
      )
    }) +
    grass(-10, 200, 970, 180, '#46703c', 4, 22) +
    grass(430, 620, 970, 200, '#46703c', 9, 20)
  )
}

/** On the old quay: where the boats once left for the south. */
export function sea(k, m) {
  // The masts are drawn before the sails and the pennant last. c colours the sails, with the left
  // one mixed darker by 0.12 so that it stands off from the others. The calls go from the small
  // far boat, 0.5 at y = 286, to the large near one, 0.9 at 340.
  const sail = (x, y, s, c) =>
    at(
      x,
      y,
      s,
      oval(0, 34, 90, 7, '#1d3040', 'opacity=".3"') +
        path('M-74 6Q-40 18 0 18T80 0Q70 34 48 36H-46Q-66 32-74 6Z', k.lit('#6f3f2c')) +
        line('M-74 6Q-40 18 0 18T80 0', '#d9a064', 4) +
        line('M-8 14V-120M40 10V-84', '#4a2d1c', 5) +
        path('M-8-118C40-106 50-60 44-6L-8 0Z', k.lit(c)) +
        path('M-14-112C-46-84-56-40-54-2L-14 0Z', k.lit(mix(c, '#3a2033', 0.12))) +
        line('M-8-90 34-78M-8-62 44-52M-8-32 46-28M-14-80-36-68M-14-46-50-38', '#8a4a30', 2, 'opacity=".6"') +
        path('M40-82C66-70 72-40 68-4L40 0Z', k.lit(c)) +
        path('M-8-120l26 6-26 8Z', '#e2422c'),
    )
  const glint = many(60, i => {
    // Squaring d crowds the dashes at the horizon and spreads them towards the viewer. The first
    // lies at y = 262 and is 8 wide, the one at d = 0.5 lies at 324.5 and is 38 wide, and the last
    // lies near 504 and is 67 wide.
    const d = i / 60,
      y = 262 + d * d * 250,
      w = 8 + d * 60
    // 360 is also the x of the sun's disc in the return, and the two must agree for the glitter to
    // lie below it. The sine scatters the dashes to both sides in a fixed pattern without a roll,
    // with a reach that grows from 12 to about 87.
    const x = 360 + Math.sin(i * 2.4) * (12 + d * 76)
    return `M${r1(x - w / 2)} ${r1(y)}h${r1(w)}`
  })
  // The sea is painted down to 650, but the quay covers it from 520 on, so the order of the two
  // must stay. The boats lie above that edge. For the pair on the quay the scale is read from the
  // age in o, and o is then spread after the shared settings.
  return (
    sky(k, m, 280, 360, 190, 1.3) +
    dot(360, 196, 40, own(m.sun)) +
    clouds(k, m, [
      [120, -60, 1.1],
      [470, -180, 1],
      [260, -270, 0.7],
    ]) +
    path(
      'M-10 252Q60 206 130 220 170 200 220 252ZM430 252Q500 214 620 226V252Z',
      k.fade('isle', [
        [0, '#7f8f9c'],
        [1, '#a9b4b4'],
      ]),
    ) +
    path('M92 222l4-46h14l4 46ZM90 178h26l-13-14ZM94 198h18', '#6f7f8c') +
    rect(
      -10,
      250,
      620,
      400,
      k.fade('sea', [
        [0, '#c9d8d4'],
        [0.3, '#7fa6b0'],
        [1, '#3f6b80'],
      ]),
    ) +
    line(glint, own(m.sun), 4.5, 'opacity=".75"') +
    line(
      many(22, i => {
        // Multiples taken by remainder scatter the 22 ripples in the same way at each call: i = 7
        // gives y = 270 + 259 = 529 and x = 917 - 600 = 317. The remainder 260 keeps y below 530.
        const y = 270 + ((i * 37) % 260)
        // The span grows with y, from 65 at 270 to 108 at 529. The control point lies at half the
        // span, 10 + y / 12, so a ripple stays symmetrical.
        return `M${(i * 131) % 600} ${y}q${10 + y / 12}-6 ${20 + y / 6} 0`
      }),
      '#eaf2ee',
      2.4,
      'opacity=".4"',
    ) +
    sail(150, 286, 0.5, '#e6c48e') +
    sail(500, 304, 0.66, '#d98a5a') +
    sail(250, 340, 0.9, '#efd9ae') +
    line('M430 120q10-10 18 0 10-10 20-2M480 90q8-8 14 0 8-8 16-2M396 80q7-7 12 0 7-7 14-2', '#fffaf0', 3.4) +
    // the quay
    path(
      'M-10 530H610V960H-10Z',
      k.fade('quay', [
        [0, '#c9baa0'],
        [0.12, '#a8977e'],
        [1, '#5f5348'],
      ]),
    ) +
    path('M-10 520H610V548H-10Z', k.lit('#ddd0b8')) +
    line(
      'M90 522V546M236 522V546M380 522V546M520 522V546M-10 620H610M-10 710H610M-10 820H610M60 550V620M220 550V620M420 550V620M560 550V620M130 622V710M330 622V710M500 622V710M40 712V820M240 712V820M440 712V820M150 822V960M360 822V960M560 822V960',
      '#6f604e',
      3,
      'opacity=".6"',
    ) +
    at(
      520,
      524,
      1,
      path('M-24 0-18-44H18L24 0Z', k.lit('#5a4f4c')) +
        oval(0, -44, 26, 9, '#7d706a') +
        line('M-20-14Q0-4 20-14M-21-24Q0-14 21-24', '#d9b07a', 7),
    ) +
    // two who look out
    [
      [
        226,
        {
          age: 'old',
          n: 0,
          cloth: '#5b6f88',
          hat: 'straw',
          tilt: 4,
          arms: [
            [-56, -56, -58, -4],
            [60, -66, 116, -62],
          ],
        },
      ],
      [
        340,
        {
          age: 'child',
          sex: 'f',
          n: 2,
          cloth: '#e2623c',
          tails: true,
          tilt: -8,
          arms: [
            [-54, -56, -60, -6],
            [70, -96, 112, -126],
          ],
        },
      ],
    ]
      .map(([x, o]) =>
        person(k, {
          x,
          y: 526,
          s: o.age === 'child' ? 1.24 : 1.16,
          view: 'back',
          seated: true,
          hip: 0,
          ...o,
        }),
      )
      .join('') +
    path('M150 522h240q10 10 4 20H150q-8-12 0-20Z', '#4a4450', 'opacity=".22"') +
    at(
      92,
      526,
      1,
      path('M-34 0-28-34H28L34 0Z', k.lit('#b98a4e')) +
        line('M-30-12H30M-29-24H29', '#8a5f30', 2.4) +
        line('M-24-34Q0-78 24-34', '#8a5f30', 5) +
        [
          [-14, -36],
          [4, -40],
          [18, -35],
        ]
          .map(([a, b]) => orange(k, a, b, 11))
          .join(''),
    )
  )
}

/** The late rice: gold to the foot of the hills. */
export function harvest(k, m) {
  // Runs first through the five back rows of ears, then the stubble, then the two blurred rows in
  // front. An ear takes three draws, so a new count in a back row changes the plants painted after
  // it.
  const roll = dice(3)
  const ears = (y, w, n, c) =>
    path(
      many(n, i => {
        // Each stalk has its own slot of 640 / n between -20 and 620 and moves within 0.8 of it,
        // so the row stays evenly filled. It is 0.8 to 1.3 times w high and leans to the right.
        // With w = 33 and n = 52 a slot is 12.3 wide and the stalks are 26 to 43 high.
        const x = -20 + (640 * (i + roll() * 0.8)) / n,
          h = w * (0.8 + roll() * 0.5),
          b = w * (0.1 + roll() * 0.4)
        // Goes up to the tip, lets the ear droop and comes back to a foot a tenth of w wide; y is
        // the ground line. The minus signs written between the values serve as sign and separator
        // at once, so w must be positive.
        return `M${r1(x)} ${y}Q${r1(x + b * 0.2)} ${r1(y - h * 0.8)} ${r1(x + b)} ${r1(y - h)}q${r1(w * 0.24)} ${r1(w * 0.06)} ${r1(w * 0.22)} ${r1(w * 0.36)}-${r1(w * 0.14)}-${r1(w * 0.1)}-${r1(w * 0.2)}-${r1(w * 0.16)}Q${r1(x + w * 0.16)} ${r1(y - h * 0.4)} ${r1(x + w * 0.1)} ${y}Z`
      }),
      c,
    )
  // Stands on 0, 0 and is tied at -56, near which the strokes from above and below meet. The turn
  // lets the same drawing stand in the field at a slight angle or lie in a worker's hands, as with
  // the 62 of the thresher.
  const sheaf = (x, y, s, turn = 0) =>
    at(
      x,
      y,
      s,
      path(
        'M-30 0Q-22-36-11-56-22-74-40-88C-18-104 18-104 40-88Q22-74 11-56 22-36 30 0 0 8-30 0Z',
        k.lit('#e3b04a'),
      ) +
        line(
          'M-18 0-6-50M-6 3-2-50M8 3 3-50M20 0 7-50M-28-86-6-62M-10-94-2-62M12-94 3-62M28-86 7-62',
          '#b9822c',
          2.4,
        ) +
        line('M-12-56Q0-50 12-56', '#8a5a24', 7) +
        hedge('M-42-86Q0-112 42-86', 15, '#f0c65e', 0.7),
      turn,
    )
  // The tub is painted in two goes: whole and with its grain before the thresher, then its front
  // wall and rim once more after him, so that the parts of him behind the wall are hidden. The
  // rows of ears go from y = 240 to 342, back to front, and the stubble ground then covers what
  // lies below. The woman's hold ends with two skin-coloured dots near the ends of her arms, which
  // brings her hands in front of the sheaf.
  return (
    sky(k, m, 260, 430, -90) +
    clouds(k, m, [
      [150, -150, 1.1],
      [480, -260, 0.8],
    ]) +
    path(
      ridge(
        70,
        [
          [50, 130, 1],
          [12, 41, 1],
          [5, 17, 2],
        ],
        400,
      ),
      k.fade('m1', [
        [0, '#8aa9a6'],
        [1, '#dbe4d0'],
      ]),
    ) +
    path(
      ridge(
        150,
        [
          [34, 110, 3],
          [9, 33, 1],
        ],
        400,
      ),
      k.fade('m2', [
        [0, '#7a9f78'],
        [1, '#b8cb9a'],
      ]),
    ) +
    haze(k, m, 214, 40, 0.6) +
    [
      [40, 70],
      [126, 84],
      [430, 76],
      [520, 90],
    ]
      .map(
        ([x, w]) =>
          rect(x, 190, w, 34, k.lit('#f5ebd8')) +
          path(`M${x - 8} 194q10-2 14-20h${w - 12}q4 18 14 20Z`, '#a5553a'),
      )
      .join('') +
    tree(k, 250, 228, 0.66, '#5d8a5a', 3) +
    tree(k, 300, 230, 0.5, '#6f9a60', 5) +
    tree(k, 380, 228, 0.6, '#5d8a5a', 8) +
    rect(
      -10,
      222,
      620,
      740,
      k.fade('field', [
        [0, '#e9cf7c'],
        [0.2, '#e0b552'],
        [0.6, '#c9923a'],
        [1, '#8a5f2a'],
      ]),
    ) +
    [
      [240, 12, 90, '#d9b252'],
      [258, 15, 80, '#e8c664'],
      [280, 20, 70, '#d3a544'],
      [308, 26, 60, '#ecc967'],
      [342, 33, 52, '#d09e3e'],
    ]
      .map(a => ears(...a))
      .join('') +
    speck(90, 300, 62, '#4f7391', { hat: '#e7cf94' }) +
    speck(150, 312, 66, '#b5573f', { hat: '#e7cf94' }) +
    speck(500, 296, 60, '#f2ead8', { hat: '#e7cf94' }) +
    speck(550, 306, 64, '#5f7f4c', { hat: '#e7cf94' }) +
    // the cut part of the field
    path(
      'M-10 430Q200 350 420 372T610 350V960H-10Z',
      k.fade('stubble', [
        [0, '#d9b56a'],
        [0.4, '#b98d48'],
        [1, '#6d4a26'],
      ]),
    ) +
    line(
      many(70, () => {
        // y never falls below 400, so s runs from about 3 to 21 and stays positive. The path
        // relies on that, as it writes a minus sign straight before s.
        const y = 400 + roll() * 520,
          s = (y - 300) / 30
        // Makes a stub of two blades. The first goes up to the left, the m returns to the ground
        // 0.2·s to the right of its foot, and the second goes up to the right. At y = 600 they are
        // 10 and 11 high.
        return `M${r1(roll() * 610)} ${r1(y)}l${r1(-s * 0.3)}-${r1(s)}m${r1(s * 0.5)} ${r1(s)}l${r1(s * 0.2)}-${r1(s * 1.1)}`
      }),
      '#8f6a30',
      3,
    ) +
    sheaf(60, 470, 0.9) +
    sheaf(118, 478, 0.8, 6) +
    sheaf(552, 440, 0.8, -4) +
    // the tub in which the grain is beaten out
    shadow(440, 560, 130, 0.9, 0.6) +
    path('M330 470H560L536 580H354Z', k.lit('#a8693c')) +
    path('M330 470H560L552 486H338Z', '#6d3f22') +
    path(clump(446, 474, 92, 16, 16, 4), '#f0c65e') +
    line('M342 510H552M348 545H544', '#7a4a28', 3) +
    person(k, {
      x: 500,
      y: 560,
      s: 0.92,
      view: 'side',
      flip: true,
      n: 0,
      cloth: '#4f7391',
      hat: 'douli',
      lean: 16,
      mouth: 'laugh',
      trousers: '#5a5048',
      under: [1],
      arms: [
        [38, -96, 74, -128],
        [34, -92, 70, -122],
      ],
      hold: sheaf(70, -122, 0.8, 62),
    }) +
    path('M330 486H560L536 580H354Z', k.lit('#a8693c')) +
    line('M342 512H552M348 546H544', '#7a4a28', 3) +
    path('M326 466h238l-4 20H330Z', k.lit('#c98a52')) +
    shadow(216, 600, 90) +
    person(k, {
      x: 210,
      y: 600,
      s: 0.94,
      sex: 'f',
      n: 2,
      cloth: '#d8603c',
      hat: 'straw',
      back: 'bob',
      wear: 'shirt',
      trousers: '#4a5468',
      mouth: 'laugh',
      eyes: 'happy',
      blush: true,
      arms: [
        [-50, -50, -8, -42],
        [50, -50, 14, -40],
      ],
      hold: sheaf(4, 14, 1.05, -16) + dot(-12, -44, 10, '#f8dac0') + dot(18, -42, 10, '#f8dac0'),
    }) +
    shadow(330, 640, 60) +
    person(k, {
      x: 322,
      y: 640,
      s: 1.02,
      ...kin(1, 'child', 'm'),
      n: 1,
      cloth: '#5aa39a',
      eyes: 'happy',
      mouth: 'laugh',
      tilt: 5,
      arms: [
        [-58, -62, -50, -18],
        [62, -88, 66, -136],
      ],
      hold:
        line('M66-136 70-196', '#b9822c', 3) +
        path('M70-196q18-6 22 14-14-4-20-8-10 4-14 14-4-16 12-20Z', '#f0c65e'),
    }) +
    group(k.blur(2.5), ears(960, 180, 17, '#c08a34') + ears(985, 150, 19, '#8f5f24'))
  )
}

/** Tea and chess under the old banyan. */
export function tea(k, m) {
  // Serves the light flecks in the crown alone.
  const roll = dice(17)
  // w is half the width at the top, and the foot flares to 1.6 times that: root(160, 0, 380, 9) is
  // 18 wide at y = 0 and 28.8 at y = 380. The control points draw it thin in between.
  const root = (x, y, h, w) =>
    path(
      `M${x - w} ${y}Q${x - w * 0.4} ${y + h / 2} ${x - w * 1.6} ${y + h}H${x + w * 1.6}Q${x + w * 0.2} ${y + h / 2} ${x + w} ${y}Z`,
      k.lit('#7d5f48'),
    )
  // The character is squeezed to half its height so that it lies flat on a piece whose ovals are
  // flattened by 0.46. r changes the piece but not the character, which keeps size 20.
  const man = (x, y, c, sign, r = 17) =>
    oval(x + 2, y + 5, r, r * 0.46, '#3a2018', 'opacity=".3"') +
    oval(x, y + 3, r, r * 0.46, '#b98a54') +
    oval(x, y, r, r * 0.46, '#f0d6a4') +
    `<g transform="translate(${x} ${y}) scale(1 .5)">${word(0, 7, 20, c, sign)}</g>`
  const cup = (x, y, s = 1) =>
    at(
      x,
      y,
      s,
      oval(3, 15, 19, 5, '#3a2018', 'opacity=".25"') +
        path('M-18-2C-16 12-8 16 0 16S16 12 18-2Z', k.lit('#fbf6ea')) +
        oval(0, -2, 18, 6, '#fffdf6') +
        oval(0, -1, 14, 4, '#c9772e'),
    )
  // One object serves both calls of person, the body before the table and the arms after it, so
  // the two halves keep the same pose. At scale 1.56 the hands come to 548 - 8 × 1.56 = 535.5, and
  // the table's back edge lies at 166 + 0.8 × (536 - 74) = 535.6. Whoever moves one must move the
  // other.
  const boy = {
    x: 300,
    y: 548,
    s: 1.56,
    seated: true,
    hip: 0,
    age: 'child',
    n: 2,
    cloth: '#4f8fb8',
    wear: 'stripes',
    front: 'crop',
    look: -0.2,
    down: 0.5,
    arms: [
      [-64, -50, -56, -8],
      [64, -50, 56, -8],
    ],
    fingers: 'open',
  }
  // The crown is seven clumps, each painted three times: a dark one 12 lower with the same seed,
  // which shows as a shaded lower rim, then the clump itself, then a lighter one up and to the
  // left. The hanging roots come before it, so it covers their tops. The table's transform keeps x
  // = 300 in place, since 60 + 0.8 × 300 = 300, and so leaves the table centred on the boy. The
  // stools come after it and before the two men who sit on them.
  return (
    sky(k, m, 330, 470, -60) +
    path(
      ridge(
        120,
        [
          [34, 130, 1.4],
          [10, 41, 1],
        ],
        400,
      ),
      k.fade('m1', [
        [0, '#8fb0a4'],
        [1, '#d5e2cc'],
      ]),
    ) +
    [
      [30, 100],
      [150, 92],
      [430, 104],
      [545, 90],
    ]
      .map(
        ([x, w]) =>
          rect(x, 204, w, 56, k.lit('#f3e6d0')) +
          path(`M${x - 10} 210q12-4 18-30h${w - 16}q6 26 18 30Z`, '#b0593c') +
          rect(x + w / 2 - 10, 224, 20, 36, '#8a3b2a'),
      )
      .join('') +
    rect(
      -10,
      256,
      620,
      710,
      k.fade('ground', [
        [0, '#d9cba6'],
        [0.3, '#c9b68c'],
        [1, '#8a7350'],
      ]),
    ) +
    group(
      `${k.blur(14)} opacity=".34"`,
      [
        [120, 800, 70],
        [330, 850, 90],
        [520, 790, 70],
        [240, 900, 90],
        [470, 910, 80],
      ]
        .map(([x, y, r]) => oval(x, y, r, r * 0.4, '#fff3c4'))
        .join(''),
    ) +
    oval(300, 432, 170, 22, '#5a4632', 'opacity=".3"') +
    // the banyan
    path(
      'M200 430C236 330 214 200 196 60L250-40 300 20 372-60 400 60C388 200 380 330 424 430Z',
      k.lit('#7a5c46'),
    ) +
    line(
      'M246 410C262 300 250 180 236 60M300 420C300 300 306 180 300 40M362 410C346 300 356 180 366 50',
      '#5a4234',
      6,
      'opacity=".6"',
    ) +
    root(120, 20, 340, 6) +
    root(160, 0, 380, 9) +
    root(462, 10, 350, 7) +
    root(500, 0, 300, 5) +
    line('M84-10V190M196 0V120M432 0V170M540-10V150M60 0V110M566 0V90', '#8a6a50', 3) +
    [
      [300, -40, 150, 80, '#386247'],
      [90, -120, 210, 110, '#3f6b4c'],
      [510, -110, 200, 120, '#3f6b4c'],
      [300, -190, 270, 130, '#4c7d54'],
      [60, -260, 200, 120, '#578a58'],
      [520, -270, 210, 120, '#578a58'],
      [290, -330, 240, 110, '#649660'],
    ]
      .map(
        ([x, y, a, b, c], i) =>
          path(clump(x, y + 12, a, b, 17, i + 3), mix(c, '#233443', 0.4)) +
          path(clump(x, y, a, b, 17, i + 3), c) +
          path(clump(x - a * 0.3, y - b * 0.3, a * 0.5, b * 0.4, 11, i + 9), mix(c, '#f5eea0', 0.24)),
      )
      .join('') +
    path(
      many(60, () => {
        // The first draw gives a radius between 4 and 11, the next two the place.
        const r = 4 + roll() * 7
        // An SVG arc that ends where it starts draws nothing, so the oval consists of two half
        // arcs, 2·r out and 2·r back. The starting point is its left end, not its centre.
        return `M${r1(roll() * 620 - 10)} ${r1(-340 + roll() * 320)}a${r1(r)} ${r1(r * 0.8)} 0 1 0 ${r1(2 * r)} 0a${r1(r)} ${r1(r * 0.8)} 0 1 0-${r1(2 * r)} 0`
      }),
      '#a9c878',
      'opacity=".5"',
    ) +
    // a cage with a white-eye in it
    at(
      96,
      100,
      1,
      line('M0-70V-42', '#5a4030', 4) +
        path('M-34 40V-10Q-34-42 0-42T34-10V40Z', '#f7e6c0', 'opacity=".4"') +
        line(
          'M-34 40V-10Q-34-42 0-42T34-10V40ZM-20 40V-34M-7 40V-42M7 40V-42M20 40V-34M-34 0H34',
          '#8a5a34',
          2.6,
        ) +
        path('M-12 14q2-16 16-14 10 2 8 12l12 8-16-2q-14 8-20-4Z', '#8fb04a') +
        dot(8, 6, 2.4, '#241a18') +
        rect(-38, 38, 76, 8, '#8a5a34', 3),
    ) +
    person(k, { ...boy, only: 'body' }) +
    `<g transform="translate(60 166) scale(.8)">${
      // the stone table
      path('M236 560H364L384 760H216Z', k.lit('#a39a8c')) +
      oval(300, 548, 264, 74, '#8a8172') +
      oval(
        300,
        536,
        264,
        74,
        k.fade('stone', [
          [0, '#e9e1d0'],
          [1, '#c2b7a2'],
        ]),
      ) +
      path('M196 500H404L430 566H170Z', '#d9ab6c') +
      line(
        'M191 513H409M186 526H414M180 540H420M175 553H425M230 500 212 566M265 500 255 566M300 500V566M335 500 345 566M370 500 388 566',
        '#8a5a2c',
        1.8,
      ) +
      [
        [230, 512, '#a82a1c', '车'],
        [300, 508, '#a82a1c', '帅'],
        [352, 526, '#a82a1c', '炮'],
        [262, 538, '#2b2a2c', '马'],
        [318, 556, '#2b2a2c', '将'],
        [392, 554, '#2b2a2c', '卒'],
      ]
        .map(([x, y, c, t]) => man(x, y, c, t))
        .join('') +
      cup(122, 548, 1.1) +
      cup(486, 540, 1.1) +
      cup(440, 576, 1) +
      at(
        150,
        576,
        1,
        oval(6, 26, 44, 9, '#3a2018', 'opacity=".25"') +
          path('M-34 0C-44 26-20 30 0 30S44 26 34 0Q0-14-34 0Z', k.lit('#9c4f34')) +
          oval(0, -2, 26, 8, '#b5603f') +
          dot(0, -12, 6, '#8a4028') +
          line('M34 6q26-4 30-16M-34 2q-22-2-20 12 4 12 20 8', '#9c4f34', 7),
      )
    }</g>` +
    person(k, { ...boy, only: 'arms' }) +
    [74, 528]
      .map(
        x =>
          path(`M${x - 46} 668H${x + 46}L${x + 40} 770H${x - 40}Z`, k.lit('#a39a8c')) +
          oval(x, 668, 48, 13, '#ddd4c2'),
      )
      .join('') +
    person(k, {
      x: 70,
      y: 776,
      s: 1.3,
      view: 'side',
      age: 'old',
      n: 1,
      bald: true,
      cloth: '#6b4a44',
      lean: 7,
      glasses: true,
      mouth: 'laugh',
      under: [1],
      hip: -96,
      legs: [
        [58, -92, 54, -8],
        [62, -92, 66, -6],
      ],
      arms: [
        [44, -62, 104, -72],
        [30, -52, 84, -52],
      ],
      fingers: ['point', 'open'],
    }) +
    person(k, {
      x: 534,
      y: 776,
      s: 1.3,
      view: 'side',
      flip: true,
      age: 'old',
      n: 0,
      cloth: '#e9dfc9',
      lean: 3,
      hip: -96,
      legs: [
        [58, -92, 54, -8],
        [62, -92, 66, -6],
      ],
      arms: [
        [40, -62, 62, -106],
        [28, -50, 82, -50],
      ],
      under: [1],
      hold:
        path('M64-112Q38-178 88-188 132-176 100-120Z', k.lit('#e0c48c')) +
        line('M70-120 74-178M80-120 92-182M88-122 110-170', '#b08a4e', 2.4) +
        line('M82-118 60-86', '#8a5a34', 6),
      fingers: 'grip',
    })
  )
}
