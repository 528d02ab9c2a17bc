/*
 * Builds the outdoor parts of a picture as strings of SVG markup. curve, ridge and clump give bare
 * path data that a caller must hand to path; the rest give finished elements, which are joined so
 * that later ones cover earlier ones. Since y grows downwards, heights are subtracted from it.
 * Irregular shapes take their numbers from dice made from a seed inside the call, so a change in
 * the rolls of one shape does not shift another.
 */
import { at, dice, dot, line, many, mix, oval, own, path, r1, rect } from './kit.js'

/** A curve through the given points. */
export function curve(pts, closeAt) {
  let d = `M${r1(pts[0][0])} ${r1(pts[0][1])}`
  // An inner point is the control of a quadratic that ends halfway to the next point, which keeps
  // the joints smooth; the line bends towards inner points without having to touch them. Points
  // (0,0), (10,10), (20,0) give a curve to (15,5) and then a straight piece to (20,0). Two points
  // give a straight line, and an empty list throws at the first read above.
  for (let i = 1; i < pts.length - 1; i++) {
    const [x, y] = pts[i],
      [nx, ny] = pts[i + 1]
    d += `Q${r1(x)} ${r1(y)} ${r1((x + nx) / 2)} ${r1((y + ny) / 2)}`
  }
  const [lx, ly] = pts.at(-1)
  d += `L${r1(lx)} ${r1(ly)}`
  // The test is for undefined, so 0 is a valid level to close at: down or up to it, back to the
  // first x, then shut.
  return closeAt === undefined ? d : `${d}V${closeAt}H${r1(pts[0][0])}Z`
}

/** A mountain's outline from a few waves [height, length, start]. */
export const ridge = (y, waves, bottom, step = 14) =>
  curve(
    Array.from({ length: Math.ceil(640 / step) + 1 }, (_, i) => {
      // Points start at -20 and reach at least 620 whatever the step, past both edges of the
      // 620-wide backdrops. A step of 14 gives 47 points, the last at 624.
      const x = -20 + i * step
      return [x, y - waves.reduce((s, [a, l, p]) => s + a * Math.sin(x / l + p), 0)]
    }),
    bottom,
  )

/** Foliage as a cloud of leaves: a scalloped outline. */
export function clump(cx, cy, rx, ry, n = 12, seed = 1) {
  const roll = dice(seed)
  const p = Array.from({ length: n }, (_, i) => {
    // The jitter of up to 0.25 keeps the points in order round the ellipse while the spacing 6.283
    // / n is larger, which holds up to n = 25. With more points, neighbours could swap and the
    // outline cross itself.
    const a = (i / n) * 6.283 + roll() * 0.25
    const k = 0.86 + roll() * 0.2
    return [cx + rx * k * Math.cos(a), cy + ry * k * Math.sin(a)]
  })
  return (
    `M${r1(p[0][0])} ${r1(p[0][1])}` +
    p
      .map((_, i) => {
        const [ax, ay] = p[i],
          [bx, by] = p[(i + 1) % n]
        // An arc needs a radius of at least half its chord. 0.56 is just above that, so a chord of
        // 20 gets radius 11.2 and bulges to almost a half circle. The points run clockwise on
        // screen, as does sweep flag 1, which turns the bulges outwards.
        const r = r1(Math.hypot(bx - ax, by - ay) * 0.56)
        return `A${r} ${r} 0 0 1 ${r1(bx)} ${r1(by)}`
      })
      .join('') +
    'Z'
  )
}

/** A round tree: shade, body and the leaves that the sun meets. */
export function tree(k, x, y, s, leaf = '#5d8a5a', seed = 1, trunk = '#6a4b36') {
  const roll = dice(seed)
  const lumps = [
    [0, -150, 62, 46],
    [-44, -116, 46, 34],
    [44, -118, 46, 34],
    [0, -104, 56, 34],
    [22, -178, 34, 26],
  ]
  // The origin is the foot of the trunk. Shade and body use the same sizes and seeds, so the shade
  // is the same outline moved by (6, 9) and shows as a dark rim at the lower right. Smaller lit
  // clumps then sit towards the upper left.
  return at(
    x,
    y,
    s,
    path('M-9 4Q-4-50-8-90L-30-118M8 4Q6-50 10-92L32-120M-8-90h18V4H-9Z', trunk) +
      line('M-4-60Q-8-96-30-120M4-60q6-36 30-60', trunk, 9) +
      path(
        lumps.map(([a, b, c, d], i) => clump(a + 6, b + 9, c, d, 11, seed + i)).join(''),
        mix(leaf, '#2a3040', 0.42),
      ) +
      path(lumps.map(([a, b, c, d], i) => clump(a, b, c, d, 11, seed + i)).join(''), leaf) +
      path(
        lumps
          .map(([a, b, c, d], i) => clump(a - c * 0.24, b - d * 0.34, c * 0.56, d * 0.46, 9, seed + i + 9))
          .join(''),
        mix(leaf, '#f3efaa', 0.3),
      ) +
      path(
        many(16, () => {
          // The 5 is the length of lumps and must follow it: a longer list would have lumps
          // without leaves, a shorter one would fail here.
          const [a, b, c, d] = lumps[Math.floor(roll() * 5)]
          const r = 3 + roll() * 4
          const px = r1(a + (roll() - 0.62) * c * 1.5),
            py = r1(b + (roll() - 0.7) * d * 1.5)
          return `M${px} ${py}a${r1(r)} ${r1(r)} 0 1 0 ${r1(2 * r)} 0a${r1(r)} ${r1(r)} 0 1 0-${r1(2 * r)} 0`
        }),
        mix(leaf, '#fbf3b8', 0.5),
      ),
  )
}

/** Blades of grass that stand along a line. */
export function grass(x1, x2, y, h, colour, seed = 1, n = 30) {
  const roll = dice(seed)
  return path(
    many(n, i => {
      // The blade stays in its own slot of the line: with 30 blades from 0 to 600, blade 3 stands
      // between 60 and 80. A y function is asked at this shifted x, so roots follow sloping
      // ground.
      const x = x1 + ((x2 - x1) * (i + roll())) / n
      const l = h * (0.55 + roll() * 0.5),
        b = (roll() - 0.5) * l * 0.7,
        w = h * 0.055 + 1
      const yy = typeof y === 'function' ? y(x) : y
      return `M${r1(x - w)} ${r1(yy)}Q${r1(x)} ${r1(yy - l * 0.6)} ${r1(x + b)} ${r1(yy - l)}Q${r1(x + w * 1.4)} ${r1(yy - l * 0.5)} ${r1(x + w)} ${r1(yy)}Z`
    }),
    colour,
  )
}

/** Bamboo leaves on a drooping twig. */
export function twig(x, y, s, turn, colour, seed = 1, n = 9) {
  const roll = dice(seed)
  return at(
    x,
    y,
    s,
    line('M0 0Q70 10 150 60', mix(colour, '#3a2a1c', 0.3), 2.4) +
      path(
        many(n, i => {
          // This approximates the stem's curve and meets it at the tip, (150, 60) for t = 1.
          // Counting from i + 1 leaves the twig's root bare.
          const t = (i + 1) / n,
            px = 150 * t,
            py = 10 * t + 50 * t * t
          const a = (i % 2 ? 0.35 : 1.35) + (roll() - 0.5) * 0.5,
            l = 46 + roll() * 26,
            w = 5.5
          const ex = px + l * Math.cos(a),
            ey = py + l * Math.sin(a),
            nx = -Math.sin(a) * w,
            ny = Math.cos(a) * w
          const mx = px + l * 0.35 * Math.cos(a),
            my = py + l * 0.35 * Math.sin(a)
          return `M${r1(px)} ${r1(py)}Q${r1(mx + nx)} ${r1(my + ny)} ${r1(ex)} ${r1(ey)}Q${r1(mx - nx)} ${r1(my - ny)} ${r1(px)} ${r1(py)}Z`
        }),
        colour,
      ),
    turn,
  )
}

/** The sky of a mood with its sun at (x, y). */
export function sky(k, m, horizon = 260, x = 150, y = 40, size = 1) {
  const [a, b, c] = m.sky.map(own)
  return (
    rect(
      -10,
      -360,
      620,
      horizon + 370,
      k.fade('sky', [
        [0, a],
        [0.5, b],
        [1, c],
      ]),
    ) +
    dot(
      x,
      y,
      260 * size,
      k.halo('sun', [
        [0, own(m.sun), 0.95],
        [0.16, own(m.sun), 0.6],
        [0.5, own(m.sun), 0.18],
        [1, own(m.sun), 0],
      ]),
    )
  )
}

/** Haze that lies in a valley. */
export const haze = (k, m, y, h = 50, a = 0.7) =>
  rect(
    -10,
    y - h,
    620,
    h * 2,
    k.fade(`h${Math.round(a * 10)}`, [
      [0, own(m.haze), 0],
      [0.5, own(m.haze), a],
      [1, own(m.haze), 0],
    ]),
  )

/** Clouds of fair weather: flat below, heaped above. */
export const clouds = (
  k,
  m,
  list = [
    [420, -130, 1],
    [110, -220, 0.7],
  ],
) =>
  list
    .map(([x, y, s]) =>
      at(
        x,
        y,
        s,
        path(
          'M-120 20C-130 0-100-12-84-6-80-34-44-44-24-24-8-58 44-56 54-22 74-38 104-26 102-4 124-6 134 12 122 20Z',
          k.fade('cloud', [
            [0, own(m.sun), 0.95],
            [1, own(m.sun), 0.2],
          ]),
        ),
      ),
    )
    .join('')

/** Bushes in a row along a line: round, with shade below and sun on top. */
export const hedge = (d, w, leaf, gap = 0.82) => {
  // A dash of length 0 with round caps paints a disc, so a dashed stroke becomes a row of bushes.
  // The pitch uses w and not the row's own width, which keeps shade, body and light in step; w =
  // 20 gives discs 20 wide, 16.4 apart.
  const row = (dy, dx, width, colour) =>
    `<path d="${d}" transform="translate(${r1(dx * w)} ${r1(dy * w)})" fill="none" stroke="${colour}" stroke-width="${r1(width * w)}" stroke-linecap="round" stroke-dasharray="0 ${r1(gap * w)}"/>`
  return (
    row(0.24, 0.06, 1.04, mix(leaf, '#233443', 0.45)) +
    row(0, 0, 1, leaf) +
    row(-0.2, -0.16, 0.46, mix(leaf, '#f5eea0', w > 24 ? 0.16 : 0.28)) +
    (w > 24 ? row(-0.3, -0.2, 0.2, mix(leaf, '#f5eea0', 0.3)) : '')
  )
}

/** Somebody far away. */
export const speck = (x, y, h, cloth, { hat, hair = '#2d2422', legs = '#4a4a58' } = {}) =>
  at(
    x,
    y,
    r1(h) / 100,
    oval(10, 0, 26, 5, '#2c2430', 'opacity=".25"') +
      line('M-7-36V-3M7-36V-3', legs, 11) +
      path('M-17-34C-20-70-14-78 0-78s20 8 17 44Z', cloth) +
      path('M-17-34C-20-70-14-78 0-78-8-66-9-50-8-34Z', '#fff3d6', 'opacity=".22"') +
      dot(0, -89, 11, '#efc39c') +
      (hat ? path('M0-112 22-90H-22Z', hat) : path('M-12-88c0-18 24-18 24 0 0 8-24 8-24 0Z', hair)),
  )

/** A drop shadow on the ground; light comes from the upper left. */
export const shadow = (x, y, w, s = 1, long = 1) =>
  path(
    `M${r1(x - w * 0.5)} ${r1(y - w * 0.08)}Q${r1(x)} ${r1(y - w * 0.3)} ${r1(x + w * 0.5)} ${r1(y - w * 0.1)}L${r1(x + w * (0.6 + 0.9 * long))} ${r1(y + w * 0.5 * long)}Q${r1(x + w * (0.3 + 0.6 * long))} ${r1(y + w * (0.12 + 0.6 * long))} ${r1(x + w * 0.5 * long)} ${r1(y + w * 0.46 * long)}Z`,
    '#2c2430',
    `opacity="${r1(26 * s) / 100}"`,
  )
