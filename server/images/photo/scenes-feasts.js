/*
 * Composes four festival pictures, each as one string of SVG markup joined from the farthest layer
 * to the nearest. The scenes define small helpers for things that repeat, place them by hand on a
 * canvas about 600 wide that runs from -360 to 960, and fill it with people whose options often
 * come from kin with single fields overridden after the spread. Many positions depend on one
 * another, such as a lantern on its pole or a splash at a paddle, so moving one piece usually
 * means moving its partner.
 */
import { at, dice, dot, flip, group, line, many, mix, oval, own, path, r1, rect } from './kit.js'
import { clouds, clump, ridge, shadow, sky, speck, tree, twig } from './nature.js'
import { under } from './moods.js'
import { kin, person } from './people.js'
import { hall, lantern, roof, word } from './things.js'

/**
 * The dice are made anew inside the call, so both night scenes start from the same seed. The stars
 * fall between -350 and -20, above the roofs and heads.
 */
const stars = () => {
  const roll = dice(21)
  return many(34, () =>
    dot(roll() * 600, -350 + roll() * 330, 0.9 + roll() * 1.3, own('#fff6dc'), 'opacity=".75"'),
  )
}

/** The dragon boats in the fifth month. */
export function boat(k, m) {
  // The wave calls share these dice, and they run in the order in which they stand in the returned
  // sum. Adding, moving or resizing one therefore shifts the strokes of those after it.
  const roll = dice(5)
  // w sets length, spread and thickness together, so a larger w makes water look nearer. With w =
  // 60 the strokes are 36 to 96 long, 4.2 thick and scattered over 60 below y. The calls go from w
  // = 26 at the far bank to 170 at the bottom.
  const wave = (y, w, n, c, a) =>
    line(
      many(n, () => {
        const x = roll() * 620 - 20,
          l = w * (0.6 + roll())
        // The minus sign is written into the path, so w has to be positive for the ripple to arch
        // upwards; both ends lie at the same height.
        return `M${r1(x)} ${r1(y + roll() * w)}q${r1(l / 2)}-${r1(w * 0.12)} ${r1(l)} 0`
      }),
      c,
      r1(w * 0.07),
      `opacity="${a}"`,
    )
  // The origin is the water's surface: the foam ring lies just below it and the drops fly up to 38
  // above.
  const splash = (x, y, s) =>
    at(
      x,
      y,
      s,
      oval(0, 4, 44, 8, '#eaf6f2', 'opacity=".6"') +
        path(
          'M-26 6C-24-4-18-4-16-12-10-6-8-8-6-24 0-10 4-10 10-30 12-12 18-10 22-16 22-6 28-2 28 6Q0 12-26 6Z',
          '#f6fcfa',
          'opacity=".9"',
        ) +
        [
          [-22, -22, 3],
          [2, -38, 3.4],
          [20, -34, 2.6],
          [-10, -34, 2.2],
          [32, -18, 2.4],
        ]
          .map(([a, b, r]) => dot(a, b, r, '#f6fcfa'))
          .join(''),
    )
  // Rowers sit gap apart from -232 on and are painted before the hull, which hides where their
  // bodies end at the waist. Five at 84 end at 104 and six at 72 at 128, well behind the dragon's
  // neck near 262. Hull and trim discs 22 apart, the hull's moved down by 7, leave crescents that
  // look like scales. The fade's name holds the hull colour, so boats of different colours do not
  // ask for the same one.
  const crew = (x, y, s, hull, trim, vest, n, gap) =>
    at(
      x,
      y,
      s,
      oval(20, 66, 360, 18, '#1d3a44', 'opacity=".34"') +
        many(n, i =>
          person(k, {
            x: -232 + i * gap,
            y: 8,
            s: 0.62,
            view: 'side',
            seated: true,
            hip: 0,
            n: i + 1,
            cloth: vest,
            sleeves: 'short',
            lean: 24 + (i % 2) * 3,
            eyes: 'open',
            mouth: i % 3 === 1 ? 'laugh' : 'smile',
            under: [1],
            arms: [
              [26, -62, 52, -14],
              [40, -96, 70, -112],
            ],
            hold: line('M70-116 48 60', '#d8b27a', 6) + path('M44 50h16l-4 62q-12 4-16 0Z', '#c08a4e'),
          }),
        ) +
        path(
          'M-330 6C-300 20-250 26-200 26H190C250 26 290 10 322-24 330 10 318 44 270 58H-260C-304 56-326 34-330 6Z',
          k.fade(`hull${hull.slice(1)}`, [
            [0, mix(hull, '#fff0cf', 0.2)],
            [1, mix(hull, '#2a2033', 0.35)],
          ]),
        ) +
        `<path d="M-300 34H280" fill="none" stroke="${trim}" stroke-width="17" stroke-dasharray="0 22" stroke-linecap="round"/><path d="M-300 34H280" transform="translate(0 7)" fill="none" stroke="${hull}" stroke-width="14" stroke-dasharray="0 22" stroke-linecap="round"/>` +
        line('M-322 8C-290 24-250 26-200 26H190C250 26 290 10 318-20', trim, 5) +
        // the dragon
        path(
          'M262 34C284-6 278-46 304-78 316-94 340-98 356-88L404-66q10 6 4 16l-40 4q26 6 34 18-18 12-50 4-24 18-34 62Z',
          k.lit(hull),
        ) +
        path('M300-74q-20-6-40 8 14 0 20 8-14 2-22 18 14-6 24 0-12 8-12 24 16-14 28-8Z', trim) +
        path('M330-92q-4-30-34-38 8 22 14 40ZM350-90q6-26-10-42 0 24-4 40Z', trim) +
        dot(352, -66, 11, '#fffaf0') +
        dot(356, -65, 6, '#241a18') +
        line('M340-82q12-8 26-2', trim, 6) +
        line('M366-46 404-52', '#fffaf0', 4, 'stroke-dasharray="5 4"') +
        line('M400-60q28-2 34-24M402-40q26 6 36-10', trim, 3.5) +
        path('M366-42q20 4 32 14-18 4-34 0Z', '#e8604a') +
        path('M-330 8q-40-20-42-70 16 26 34 28-8-18-2-36 18 34 40 46Z', trim),
    )
  // The river starts at 194 and covers the foot of the bank, so the crowd and houses come before
  // it. Splashes follow their own boat: rowers of the near one are 84 * 1.02, about 86, apart, and
  // so are its five splashes, which must move with x, scale or gap. The drummer is a separate
  // person because he faces the crew. In the crowd (i * 5) % 6 runs through all six colours before
  // one repeats. The blurred twigs come last, as if close to the viewer.
  return (
    sky(k, m, 240, 150, -60) +
    clouds(k, m) +
    path(
      ridge(
        60,
        [
          [40, 130, 2.4],
          [10, 39, 1],
        ],
        300,
      ),
      k.fade('m1', [
        [0, '#86a9a2'],
        [1, '#d3e0d0'],
      ]),
    ) +
    // the far bank: houses, flags, people under parasols
    rect(-10, 150, 620, 40, '#8fae72') +
    [
      [10, 96],
      [120, 104],
      [230, 92],
      [470, 100],
      [560, 94],
    ]
      .map(
        ([x, w]) =>
          rect(x, 108, w, 46, k.lit('#f3e8d4')) +
          path(`M${x - 10} 112q10-3 16-24h${w - 12}q6 21 16 24Z`, '#a5553a') +
          rect(x + w / 2 - 8, 126, 16, 28, '#8a3b2a'),
      )
      .join('') +
    tree(k, 390, 156, 0.8, '#5d8a5a', 4) +
    tree(k, 436, 160, 0.6, '#6f9a60', 5) +
    many(24, i =>
      speck(
        8 + i * 26 + (i % 3) * 4,
        178 + (i % 2) * 5,
        34 + (i % 4) * 3,
        ['#e2623c', '#4f8fb8', '#f0b23e', '#f4ecdc', '#6b8f5a', '#b5483a'][(i * 5) % 6],
        { hat: i % 6 === 4 ? '#d8b069' : undefined },
      ),
    ) +
    [
      [70, '#e6b65a'],
      [300, '#e2623c'],
      [520, '#4f8fb8'],
    ]
      .map(
        ([x, c]) =>
          line(`M${x} 176V116`, '#7a5236', 3) +
          path(`M${x - 34} 124Q${x} 84 ${x + 34} 124 ${x} 114 ${x - 34} 124Z`, c),
      )
      .join('') +
    [20, 160, 340, 450, 588]
      .map(
        (x, i) =>
          line(`M${x} 180V40`, '#8a5a34', 4) +
          path(`M${x} 42l46 12-46 14Z`, ['#e2422c', '#f0b23e', '#3f8f7a', '#e2422c', '#f0b23e'][i]),
      )
      .join('') +
    rect(-10, 184, 620, 12, '#c9bfa8') +
    rect(
      -10,
      194,
      620,
      770,
      k.fade('river', [
        [0, '#a9d0cb'],
        [0.2, '#6fa9ac'],
        [0.6, '#44808c'],
        [1, '#2a5666'],
      ]),
    ) +
    wave(206, 26, 24, '#e6f4ee', 0.6) +
    wave(270, 44, 18, '#e6f4ee', 0.4) +
    crew(214, 272, 0.62, '#2f6f78', '#f0c35a', '#f2ead8', 6, 72) +
    [
      [90, 306],
      [150, 310],
      [214, 306],
      [276, 312],
      [336, 306],
    ]
      .map(([x, y]) => splash(x, y, 0.5))
      .join('') +
    wave(420, 60, 12, '#e6f4ee', 0.4) +
    crew(172, 452, 1.02, '#c93a26', '#f3c04a', '#f0a93a', 5, 84) +
    // the drummer stands at the dragon's neck
    person(k, {
      x: 410,
      y: 474,
      s: 0.66,
      n: 1,
      view: 'side',
      flip: true,
      seated: true,
      hip: -60,
      cloth: '#e2422c',
      mouth: 'laugh',
      sleeves: 'short',
      arms: [
        [26, -90, 58, -124],
        [24, -54, 50, -50],
      ],
      hold: line('M58-124 84-96M50-50 84-58', '#f3e3c0', 5),
    }) +
    at(
      350,
      430,
      1,
      path('M-24-4h48l-4 34h-40Z', k.lit('#b92f20')) +
        oval(0, -4, 24, 8, '#fff3dc') +
        line('M-22 14q22 8 44 0', '#f3c04a', 3),
    ) +
    [
      [6, 524],
      [92, 530],
      [178, 522],
      [262, 532],
      [344, 524],
    ]
      .map(([x, y], i) => splash(x, y, 0.9 + (i % 2) * 0.24))
      .join('') +
    path('M-10 520Q140 496 320 512T610 500V560Q420 540 250 552T-10 560Z', '#eaf6f2', 'opacity=".34"') +
    wave(560, 90, 10, '#d9efe9', 0.34) +
    wave(680, 130, 9, '#d9efe9', 0.22) +
    wave(820, 170, 8, '#d9efe9', 0.16) +
    group(
      `${k.blur(2)} opacity=".5"`,
      path('M-10 640Q160 610 330 636T610 620V700Q400 670 240 690T-10 700Z', '#c93a26', 'opacity=".22"'),
    ) +
    group(
      k.blur(3),
      flip(300, twig(-50, -350, 2, 22, '#4f7f58', 4, 14) + twig(-60, -250, 1.5, 40, '#6b945c', 6, 12)),
    )
  )
}

/** Lions at the hall's door; who dances looks out of the mouth. */
export function lion(k, m) {
  // Used for the flecks on the ground, first the red and then the yellow, so a change in the
  // number of red ones moves the yellow ones too.
  const roll = dice(7)
  // Tufts are discs from zero-length dashes with round caps. A darker row, 5 wider, lies under the
  // bright one, which is shifted by (-1, -3), so the tufts get an edge at the lower right. A gap
  // smaller than w, as in 16 and 11, makes them overlap into a fringe.
  const fur = (d, c, w = 16, gap = 11) =>
    `<path d="${d}" fill="none" stroke="${mix(c, '#3a2033', 0.16)}" stroke-width="${w + 5}" stroke-linecap="round" stroke-dasharray="0 ${gap}"/><path d="${d}" transform="translate(-1 -3)" fill="none" stroke="${c}" stroke-width="${w}" stroke-linecap="round" stroke-dasharray="0 ${gap}"/>`
  // The sign of x turns both pupils towards the nose, 5 to the right in the left eye and 5 to the
  // left in the other. The glint is 6 left of the pupil in both, at -1 and -11, so the light seems
  // to come from one side.
  const eye = x =>
    at(
      x,
      -62,
      1,
      dot(0, 0, 34, '#f3c04a') +
        dot(0, 0, 28, '#fffdf4') +
        dot(x < 0 ? 5 : -5, 4, 17, '#241a18') +
        dot(x < 0 ? -1 : -11, -4, 6, '#fff') +
        fur('M-32-14Q0-46 32-14', '#fffaf0', 15, 10) +
        line('M-24 22Q0 36 24 22', '#d8402a', 5),
    )
  // Drawn round its own origin and placed at the end of the scene. The dancer goes in after the
  // dark mouth and before the lips, which then cover hair and chest. At 216 with scale 0.82 the
  // face spans roughly 38 to 108, and the gap on the middle line is about 44 to 133, from upper
  // lip to lower jaw. Changing the person's place, scale or the mouth has to keep that fit.
  const head =
    path('M-150 60C-176-60-140-190 0-196S176-60 150 60Q0 110-150 60Z', '#a92a1c') +
    fur('M-152 60C-178-60-140-190 0-196S178-60 152 60', '#fffaf0', 26, 17) +
    path(
      'M-134 44C-154-60-120-168 0-172S154-60 134 44Q0 90-134 44Z',
      k.halo(
        'lionface',
        [
          [0, '#ff7a4e'],
          [0.5, '#e2422c'],
          [1, '#b52a1c'],
        ],
        'cx=".4" cy=".3" r=".8"',
      ),
    ) +
    path('M-16-196Q-20-236 0-250 20-236 16-196Z', k.lit('#3f8f7a')) +
    dot(0, -250, 13, '#f3c04a') +
    dot(0, -142, 23, '#f3c04a') +
    dot(
      0,
      -142,
      17,
      k.halo('mirror', [
        [0, '#ffffff'],
        [1, '#a9c8d0'],
      ]),
    ) +
    line('M-70-128q20-22 44-8M70-128q-20-22-44-8M-104-104q8-30 28-34M104-104q-8-30-28-34', '#f3c04a', 7) +
    eye(-64) +
    eye(64) +
    path('M-104 10q-18 26 0 38 18-2 22-22ZM104 10q18 26 0 38-18-2-22-22Z', '#f3c04a') +
    // the open mouth
    path('M-112 34Q0 4 112 34L104 132Q0 176-104 132Z', '#3a1412') +
    at(
      0,
      216,
      0.82,
      person(k, {
        x: 0,
        y: 0,
        s: 1,
        seated: true,
        hip: 0,
        n: 1,
        front: 'short',
        cloth: '#f0b23e',
        eyes: 'happy',
        mouth: 'laugh',
      }),
    ) +
    path('M-112 34Q0 4 112 34L108 58Q0 30-108 58Z', k.lit('#e2422c')) +
    line('M-96 56Q0 30 96 56', '#fffdf4', 12, 'stroke-dasharray="9 7"') +
    fur('M-112 34Q0 4 112 34', '#fffaf0', 15, 11) +
    path('M-34-14Q0-46 34-14 44 12 24 18H-24Q-44 12-34-14Z', k.lit('#3f8f7a')) +
    oval(-14, 8, 6, 4, '#1f4a40') +
    oval(14, 8, 6, 4, '#1f4a40') +
    path('M-108 110Q0 156 108 110L98 150Q0 196-98 150Z', k.lit('#e2422c')) +
    fur('M-106 112Q0 158 106 112', '#fffaf0', 17, 12) +
    fur('M-92 154Q0 198 92 154', '#f3c04a', 24, 14) +
    [
      [-150, -96],
      [150, -96],
    ]
      .map(([x, y]) => dot(x, y, 17, '#f3c04a') + dot(x - 4, y - 5, 8, '#ffe39a'))
      .join('')
  // The lines of the yard lie at 270 + 11 * i * i, so 270, 281, 314 and on to 809: growing gaps
  // make the ground recede. The drum follows its drummer to stand in front of him. For the child,
  // eyes, mouth and arms have to come after the spread of kin to win over it. The lion is built
  // from shadow and legs to body, and its head goes last because it hides the front of the body.
  return (
    sky(k, m, 240, 120, -120) +
    tree(k, 10, 250, 1.7, '#5a8556', 4) +
    tree(k, 596, 256, 1.7, '#4f7a52', 7) +
    rect(
      -10,
      246,
      620,
      720,
      k.fade('yard', [
        [0, '#b5a68c'],
        [0.25, '#dccfb6'],
        [1, '#a8987e'],
      ]),
    ) +
    line(
      many(8, i => `M-10 ${270 + i * i * 11}H610`),
      '#a8977c',
      2,
      'opacity=".6"',
    ) +
    group(k.blur(1.6), hall(k, 300, 250)) +
    many(11, i =>
      speck(
        6 + i * 58,
        300 + (i % 2) * 12,
        108 + (i % 3) * 8,
        ['#4f8fb8', '#f0b23e', '#e58a9a', '#6b8f5a', '#f4ecdc', '#b5573f', '#6b5a78'][(i * 3) % 7],
      ),
    ) +
    // the drum that leads
    shadow(96, 428, 90) +
    person(k, {
      x: 60,
      y: 424,
      s: 0.62,
      n: 2,
      cloth: '#f0a93a',
      wear: 'tang',
      mouth: 'laugh',
      eyes: 'happy',
      front: 'crop',
      arms: [
        [-58, -76, -50, -124],
        [62, -74, 66, -40],
      ],
      hold: line('M-50-124-14-146M66-40 108-30', '#f3e3c0', 6),
    }) +
    at(
      112,
      392,
      1,
      path('M-40-24h80q10 30 0 62h-80q-10-32 0-62Z', k.lit('#b92f20')) +
        oval(0, -24, 40, 12, '#fff3dc') +
        line('M-42-10q42 14 84 0M-42 28q42 14 84 0', '#f3c04a', 4) +
        line('M-26 46-34 70M26 46 34 70', '#5a2a1c', 6),
    ) +
    path(
      many(
        90,
        () =>
          `M${r1(roll() * 600)} ${r1(400 + roll() * 540)}l${r1(6 + roll() * 9)} 4-${r1(3 + roll() * 4)} 6-8-3Z`,
      ),
      '#d8402a',
    ) +
    path(
      many(26, () => `M${r1(roll() * 600)} ${r1(420 + roll() * 500)}l8 3-3 5-7-2Z`),
      '#f3c04a',
    ) +
    // children who hold their ears
    shadow(66, 640, 72) +
    person(k, {
      x: 66,
      y: 640,
      s: 1.12,
      ...kin(1, 'child', 'f'),
      eyes: 'shut',
      mouth: 'laugh',
      tilt: -8,
      arms: [
        [-66, -104, -46, -158],
        [66, -104, 46, -158],
      ],
    }) +
    // the lion
    path('M190 640Q330 690 520 640L560 668Q360 730 210 664Z', '#2c2430', 'opacity=".3"') +
    line('M268 520 258 634M350 530 362 640M430 500 446 628M486 486 508 616', '#e2422c', 38) +
    fur('M262 560v60M356 570v56M438 556v58M498 546v58', '#fffaf0', 30, 18) +
    path('M236 624h44v20h-50ZM340 630h44v20h-50ZM424 618h44v20h-50ZM488 606h42v20h-48Z', '#2b211d') +
    path('M250 330C330 250 470 270 520 380Q548 450 520 520 420 580 300 560Z', k.lit('#e2422c')) +
    line('M330 300q-6 120 10 250M400 296q14 110 10 256M466 330q26 90 14 196', '#f3c04a', 9) +
    fur('M296 560Q420 586 522 520', '#fffaf0', 24, 15) +
    path('M520 380q50-30 44-80 18 30 8 60 20-4 30-20-4 50-66 84Z', '#fffaf0') +
    at(268, 388, 0.98, head, -7)
  )
}

/** The lantern festival, in the lane before the houses. */
export function lanterns(k, m) {
  // The colour fades to nothing at the rim, so the disc shows no edge; a scales the whole glow.
  const lit = (x, y, r, a = 0.5) =>
    dot(
      x,
      y,
      r,
      k.halo('warm', [
        [0, own('#ffb65a'), 0.7],
        [0.4, own('#ff9038'), 0.26],
        [1, own('#ff8030'), 0],
      ]),
      `opacity="${a}"`,
    )
  // Draws one wall of the lane, -1 for the left and 1 for the right. Both are seen in perspective
  // with the vanishing point at (300, 300): a distance from the middle, or from eye level, is
  // divided by the depth z.
  const sides = side => {
    // On the right a wall at 330 stands at x = 630 for depth 1 and at 366 for depth 5; on the left
    // these are -30 and 234. The far end of the lane and the lit panel that closes it use the same
    // 234 and 366, so all three must change together.
    const X = (d, z) => 300 + (side * d) / z
    // The first part fills the strip between the near end of the wall and the picture's edge; the
    // second is the receding wall from depth 1 to depth 5.
    const wall = path(
      `M${X(330, 1)}-360V960H${side > 0 ? 640 : -40}V-360ZM${r1(X(330, 1))} 960 ${r1(X(330, 5))} 330V110L${r1(X(330, 1))}-260Z`,
      k.fade('brick', [
        [0, '#5a4652'],
        [0.6, '#a36a58'],
        [1, '#7a4a44'],
      ]),
    )
    // A panel on the wall from depth z1 to z2; t and b are its top and bottom relative to eye
    // level, negative above it, as measured at depth 1. On the right, quad(1.12, 1.38, -210, 330)
    // has its near edge at x = 593.8 from 112.5 to 594.6 and its far edge at 538.4 from 147.8 to
    // 539.1. Depths must stay above 0.
    const quad = (z1, z2, t, b, c) =>
      path(
        `M${r1(X(329, z1))} ${r1(300 + t / z1)}L${r1(X(329, z2))} ${r1(300 + t / z2)}V${r1(300 + b / z2)}L${r1(X(329, z1))} ${r1(300 + b / z1)}Z`,
        c,
      )
    // Frame, light and door lie on top of one another, then come the strips beside them and the
    // windows. Insets are given in depth and so shrink with distance: 0.03 is about 7.7 wide at
    // the nearest door but 1.1 at the farthest.
    return (
      wall +
      [
        [1.12, 1.38],
        [1.86, 2.24],
        [3, 3.6],
      ]
        .map(
          ([a, b]) =>
            quad(a, b, -210, 330, '#4a211a') +
            quad(a + 0.03, b - 0.03, -190, 330, own('#ffb654')) +
            quad(a + 0.11, b - 0.11, -190, 330, own('#c9452c')) +
            quad(a - 0.1, a - 0.03, -190, 250, own('#d8402a')) +
            quad(b + 0.04, b + 0.12, -190, 250, own('#d8402a')),
        )
        .join('') +
      [
        [1.46, 1.78],
        [2.36, 2.8],
      ]
        .map(([a, b]) => quad(a, b, -130, 40, '#3a2a2a') + quad(a + 0.03, b - 0.03, -116, 26, own('#ffcf7a')))
        .join('') +
      line(`M${r1(X(336, 0.98))} ${r1(300 - 300)}L${r1(X(336, 5))} ${r1(300 - 60)}`, '#3a2a30', 12)
    )
  }
  // Hangs a rope from wall to wall; s is 1 over the depth, so its ends at 330 * s from the middle
  // meet the walls. The curve's control lies 2 * sag down, which makes the middle droop by exactly
  // sag.
  const string = (y, sag, s, n) =>
    line(
      `M${r1(300 - 330 * s)} ${y}Q300 ${y + sag * 2} ${r1(300 + 330 * s)} ${y}`,
      '#2b211d',
      2.4 * s + 0.6,
    ) +
    many(n, i => {
      // Half steps keep lanterns off the walls. The control point is in the middle, so x runs
      // evenly with t, and 4 * t * (1 - t) * sag is the rope's own height there. For y = 66, sag =
      // 32, s = 0.64 and n = 5 the first hangs at about (131, 77.5) and the third at (300, 98),
      // both on the rope.
      const t = (i + 0.5) / n,
        x = 300 - 330 * s + 660 * s * t
      return lantern(k, x, y + sag * 4 * t * (1 - t), r1(s * 0.9 * 10) / 10, '', 0.8)
    })
  // Lantern of the girl on the left. Her pole ends at (150, -148) from her hips, which are at
  // (176, 525) with size 0.744, so its tip is near (288, 415), where the string in the scene
  // begins. If she moves or changes size, string and rabbit have to follow.
  const rabbit = at(
    0,
    0,
    1,
    dot(
      0,
      4,
      92,
      k.halo('soft', [
        [0, own('#ffd890'), 0.85],
        [1, own('#ffb050'), 0],
      ]),
    ) +
      oval(6, 6, 46, 30, own('#fff0cc')) +
      dot(-36, -18, 23, own('#fff6de')) +
      path('M-44-36q-12-40 2-50 10 14 8 48ZM-28-38q2-42 18-44 4 18-8 48Z', own('#fff0cc')) +
      path('M-42-44q-4-24 2-32 4 12 2 32Z', own('#ffb4a0')) +
      dot(-42, -20, 3.6, own('#b92c1c')) +
      dot(50, -4, 11, own('#fff6de')) +
      line('M-6-22q12 28 0 54M22-20q10 24 0 48', own('#ffcf8a'), 2) +
      dot(-22, 42, 11, own('#d8603a')) +
      dot(28, 42, 11, own('#d8603a')) +
      dot(-22, 42, 4, own('#ffd890')) +
      dot(28, 42, 4, own('#ffd890')),
  )
  // Lantern of the boy on the right. His pole's tip, (-118, -276) from hips at (438, 531), comes
  // to about (350, 326), the start of the short string. The glow has the same name and stops as
  // the rabbit's; keep the two in step.
  const fish = at(
    0,
    0,
    1,
    dot(
      0,
      0,
      96,
      k.halo('soft', [
        [0, own('#ffd890'), 0.85],
        [1, own('#ffb050'), 0],
      ]),
    ) +
      path('M-50 0Q-20-40 26-16L60-40Q52 0 60 40L26 16Q-20 40-50 0Z', own('#ff8a4a')) +
      path('M-50 0Q-20-40 4-28-8 0 4 28-20 40-50 0Z', own('#ffd07a')) +
      dot(-26, -6, 5, own('#4a1a10')) +
      line('M12-20q-10 20 0 40M28-14q-8 14 0 28', own('#ffe0a0'), 3),
  )
  // Walls come after the lane and its cross lines, whose ends run under them from the third line
  // on. Ropes and people then alternate from far to near, s growing from 0.22 to 1.02, so that
  // nearer lanterns cover farther figures. People inside under draw with the w that the callback
  // gets, not with k. The children's lanterns and strings stay outside that group and are painted
  // after it, over the figures.
  return (
    rect(
      -10,
      -360,
      620,
      1320,
      k.fade('nightsky', [
        [0, own(m.sky[0])],
        [0.4, own(m.sky[1])],
        [0.6, own(m.sky[2])],
      ]),
    ) +
    dot(
      440,
      -230,
      90,
      k.halo('moonglow', [
        [0, own('#fff3cf'), 0.7],
        [1, own('#fff3cf'), 0],
      ]),
    ) +
    dot(440, -230, 34, own('#fff6dc')) +
    stars() +
    path(
      'M-40 960 234 330H366L640 960Z',
      k.fade('lane', [
        [0, own('#c9793f')],
        [0.2, '#b08a78'],
        [1, '#4d4048'],
      ]),
    ) +
    line(
      many(8, i => `M${300 - 66 - i * i * 7} ${350 + i * i * 10}H${300 + 66 + i * i * 7}`),
      '#3d3038',
      2.4,
      'opacity=".6"',
    ) +
    rect(234, 120, 132, 214, own('#8a4a3a')) +
    lit(300, 280, 130, 1) +
    sides(-1) +
    sides(1) +
    string(156, 10, 0.22, 4) +
    string(122, 16, 0.38, 5) +
    many(5, i =>
      speck(
        262 + i * 19,
        352 + (i % 2) * 8,
        56 + (i % 2) * 10,
        ['#b5573f', '#4f7391', '#c9a05a', '#6b5a78', '#a4503f'][i],
      ),
    ) +
    string(66, 32, 0.64, 5) +
    lit(300, 480, 260, 0.7) +
    under(
      k,
      'lamp',
      w =>
        [
          [262, kin(0)],
          [302, kin(1)],
        ]
          .map(([x, o]) => shadow(x, 440, 30) + person(w, { x, y: 440, s: 0.36, ...o }))
          .join('') +
        shadow(180, 650, 80) +
        person(w, {
          x: 176,
          y: 650,
          s: 1.2,
          ...kin(4, 'child', 'f'),
          cloth: '#f2705a',
          eyes: 'happy',
          mouth: 'laugh',
          tilt: 5,
          skirt: '#ffd9a0',
          arms: [
            [-52, -54, -44, -10],
            [62, -74, 78, -104],
          ],
          hold: line('M70-96 150-148', '#a3703c', 5),
        }) +
        shadow(430, 656, 80) +
        person(w, {
          x: 438,
          y: 656,
          s: 1.2,
          ...kin(0, 'child', 'm'),
          cloth: '#5fa8c8',
          eyes: 'open',
          mouth: 'laugh',
          tilt: -4,
          arms: [
            [-60, -92, -64, -140],
            [56, -56, 48, -14],
          ],
          hold: line('M-60-120-118-276', '#a3703c', 5),
        }),
    ) +
    line('M288 416Q300 500 306 566', own('#ffe0a0'), 1.6, 'opacity=".7"') +
    at(306, 598, 0.86, rabbit) +
    line('M350 326V356', own('#ffe0a0'), 1.6) +
    at(346, 382, 0.72, fish) +
    string(-150, 60, 1.02, 4)
  )
}

/** A puppet stage at night: the old art of Zhangzhou, and the backs of those who watch. */
export function puppets(k) {
  // The origin is at the neck, with the robe down to 110 and a blank face above. more is painted
  // last and in the same coordinates: it brings hair, crown, features and anything held, so that
  // these lie over the face and sleeves.
  const puppet = (x, y, s, robe, trim, face, more) =>
    at(
      x,
      y,
      s,
      path('M-20-10C-60 0-66 60-60 110H60C66 60 60 0 20-10Z', own(robe)) +
        line('M-56 96H56M-30 10Q0 34 30 10', own(trim), 7) +
        dot(0, 62, 13, own(trim)) +
        path('M-44 10-84 34-74 58-40 44ZM44 10 84 34 74 58 40 44Z', own(robe)) +
        dot(-82, 48, 9, own('#f6d6b8')) +
        dot(82, 48, 9, own('#f6d6b8')) +
        path('M-28-40C-28-70 28-70 28-40 28-14 16 2 0 2S-28-14-28-40Z', own(face)) +
        more,
    )
  // Somebody of the audience from behind, without legs. With the hips at 0, y is the waist, and
  // the options come last so that they can override the view or the seat.
  const head = (w, x, y, s, o) => person(w, { x, y, s, view: 'back', seated: true, hip: 0, ...o })
  // The puppets' robes end at about 313 and 316, and the rail from 304 to 324 is painted after
  // them to hide the hems. The 13 scallops of 32 fill the apron's 416 from 92 to 508 exactly. The
  // audience sits in three rows from far to near, with scales around 0.9, 1.3 and 1.8, so nearer
  // heads cover farther ones. The gloom must stay last: it tints the rows with the stage's glow at
  // the top and darkens them towards the bottom.
  return (
    rect(
      -10,
      -360,
      620,
      1320,
      k.fade('nightsky', [
        [0, own('#141b36')],
        [0.5, own('#33305a')],
        [1, own('#3a2436')],
      ]),
    ) +
    stars() +
    path(clump(60, -60, 190, 90, 16, 3) + clump(560, -40, 190, 100, 16, 5), own('#1a2a3a')) +
    dot(
      300,
      180,
      420,
      k.halo('stage', [
        [0, own('#ffc46a'), 0.75],
        [0.5, own('#ff8a3a'), 0.24],
        [1, own('#ff8a3a'), 0],
      ]),
    ) +
    // the little palace
    rect(70, -20, 460, 420, own('#7a1f16'), 8) +
    rect(
      100,
      24,
      400,
      290,
      k.fade('scenery', [
        [0, own('#ffe9b8')],
        [0.6, own('#ffd08a')],
        [1, own('#f3a860')],
      ]),
    ) +
    path('M100 250Q160 190 230 226T380 206 500 240V314H100Z', own('#e0986a'), 'opacity=".6"') +
    dot(420, 80, 26, own('#ff9a5a'), 'opacity=".7"') +
    line('M130 120q20-12 40 0 18-12 36 0M150 140h60', own('#e8a868'), 4) +
    puppet(
      214,
      196,
      1.06,
      '#2f6f8a',
      '#ffd890',
      '#ffe6cf',
      path('M-32-44C-34-84 34-84 32-44 20-56-20-56-32-44Z', own('#241a1c')) +
        path('M-36-60H36L24-84H-24Z', own('#f3c04a')) +
        dot(0, -92, 9, own('#e2422c')) +
        line('M-30-60-74-122M30-60 74-122', own('#8a4a2a'), 4) +
        path('M-70-120q-24 10-20 40 14-4 24-30ZM70-120q24 10 20 40-14-4-24-30Z', own('#e2422c')) +
        dot(-10, -34, 3, own('#241a1c')) +
        dot(10, -34, 3, own('#241a1c')) +
        line('M-16-44l10 3M16-44l-10 3', own('#241a1c'), 3) +
        path('M-14-16Q0-22 14-16 10 20 0 34-10 20-14-16Z', own('#241a1c')) +
        line('M84 46 130-40', own('#e8e0d0'), 5) +
        path('M130-40l14-30 4 34Z', own('#e8e0d0')),
    ) +
    puppet(
      392,
      206,
      1,
      '#d8547a',
      '#ffe0a0',
      '#fff0e0',
      path('M-34-30C-40-92 40-92 34-30 28-52-28-52-34-30Z', own('#241a1c')) +
        [-26, 0, 26].map(x => dot(x, -74 + Math.abs(x) * 0.3, 7, own('#ffd060'))).join('') +
        dot(-36, -56, 7, own('#ff8a9a')) +
        dot(36, -56, 7, own('#ff8a9a')) +
        line('M-14-32q5 4 9 0M5-32q5 4 9 0', own('#241a1c'), 2.6) +
        line('M-5-14q5 4 10 0', own('#d8402a'), 3) +
        oval(-16, -20, 6, 4, own('#ff9a8a')) +
        oval(16, -20, 6, 4, own('#ff9a8a')),
    ) +
    rect(92, 304, 416, 20, own('#e3a94c')) +
    path(
      'M92 324H508V400H92Z',
      k.fade('apron', [
        [0, own('#d8402a')],
        [1, own('#8a2016')],
      ]),
    ) +
    path(
      many(13, i => `M${92 + i * 32} 324h32q-4 22-16 28-12-6-16-28Z`),
      own('#f3c04a'),
    ) +
    word(300, 386, 30, own('#ffe0a0'), '漳州布袋木偶', 'letter-spacing="6"') +
    [
      [70, 26],
      [504, 26],
    ]
      .map(
        ([x, w]) =>
          rect(x, 0, w, 400, own('#a82c1c')) +
          line(`M${x + w / 2} 20V380`, own('#f3c04a'), 5, 'stroke-dasharray="2 16"'),
      )
      .join('') +
    roof(k, 96, 504, -84, -14, 40, 34) +
    rect(214, -22, 172, 44, own('#1f1414'), 4, 'stroke="#e3a94c" stroke-width="4"') +
    word(300, 11, 30, own('#ffd88a'), '台歌锦', 'letter-spacing="6"') +
    lantern(k, 64, 10, 0.9, '', 0.8) +
    lantern(k, 536, 10, 0.9, '', 0.8) +
    rect(60, 400, 480, 120, own('#3a1a18')) +
    // those who watch
    under(
      k,
      'lamp',
      w =>
        [
          [60, 590, 0.9, kin(0)],
          [190, 600, 0.92, kin(1)],
          [420, 596, 0.92, kin(4)],
          [548, 600, 0.9, kin(3)],
        ]
          .map(([x, y, s, o]) => head(w, x, y, s, o))
          .join('') +
        [
          [118, 700, 1.3, kin(0, 'child', 'm')],
          [252, 706, 1.34, kin(1, 'child', 'f')],
          [372, 700, 1.3, kin(3, 'child', 'm')],
          [498, 708, 1.34, kin(4, 'child', 'f')],
        ]
          .map(([x, y, s, o]) => head(w, x, y, s, o))
          .join('') +
        [
          [30, 900, 1.8, kin(2, 'old', 'm')],
          [206, 920, 1.9, kin(3, 'adult', 'f')],
          [400, 910, 1.86, kin(2, 'adult', 'm')],
          [580, 920, 1.8, kin(1, 'old', 'f')],
        ]
          .map(([x, y, s, o]) => head(w, x, y, s, o))
          .join(''),
    ) +
    rect(
      -10,
      380,
      620,
      580,
      k.fade('gloom', [
        [0, own('#ff9a4a'), 0.2],
        [0.36, own('#6a3040'), 0.16],
        [1, own('#140e20'), 0.66],
      ]),
    )
  )
}
