/** A village's landscape, drawn from a few facts about it: 750 wide, 422 high. */

const f = n => Math.round(n * 10) / 10
const P = (x, y) => `${f(x)} ${f(y)}`
const dice = seed => {
  let s = (seed * 2654435761) >>> 0 || 1
  for (let i = 0; i < 4; i++) s = (s * 48271) % 2147483647
  return (a = 0, b = 1) => a + (b - a) * ((s = (s * 48271) % 2147483647) / 2147483647)
}
const stops = list =>
  list
    .map(
      ([o, c, a]) =>
        `<stop offset="${o}" stop-color="${c}"${a === undefined ? '' : ` stop-opacity="${a}"`}/>`,
    )
    .join('')
const fall = (id, list, more = 'x2="0" y2="1"') =>
  `<linearGradient id="${id}" ${more}>${stops(list)}</linearGradient>`
const down = (id, y1, y2, list) =>
  fall(id, list, `gradientUnits="userSpaceOnUse" x1="0" x2="0" y1="${f(y1)}" y2="${f(y2)}"`)
const shape = (d, fill, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`
const line = (d, colour, w, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${w}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`
const flat = (d, colour, w, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${w}" ${more}/>`
/** Points as one path of round dots. */
const dots = (points, colour, w, more = '') =>
  points.length ? line(points.map(([x, y]) => `M${P(x, y)}h0`).join(''), colour, w, more) : ''
const smooth = (pts, begin = 'M') => {
  let d = `${begin}${P(...pts[0])}`
  for (let i = 1; i < pts.length - 1; i++)
    d += `Q${P(...pts[i])} ${P((pts[i][0] + pts[i + 1][0]) / 2, (pts[i][1] + pts[i + 1][1]) / 2)}`
  return `${d}L${P(...pts.at(-1))}`
}

// ---- Hills ----
/** One mountain: lit from the upper left, shaded behind the spurs that run down from its summit. */
function mountain(id, roll, x, foot, w, h, woods = 0, tone = []) {
  const lean = roll(0.8, 1.25),
    [p1, p2, p3] = [roll(0, 6), roll(0, 6), roll(0, 6)]
  const at = sx => {
    const u = Math.max(-1, Math.min(1, (sx - x) / (w * (sx < x ? lean : 2 - lean))))
    const bell = (0.5 + 0.5 * Math.cos(Math.PI * u)) ** 0.86
    const edge = Math.sin((Math.PI * Math.min(1, (1 - Math.abs(u)) * 2)) / 2)
    return (
      h *
      (bell +
        edge * (0.05 * Math.sin(u * 7 + p1) + 0.028 * Math.sin(u * 15 + p2) + 0.012 * Math.sin(u * 34 + p3)))
    )
  }
  const left = x - w * lean,
    right = x + w * (2 - lean)
  const pts = Array.from({ length: 37 }, (_, i) => {
    const sx = left + ((right - left) * i) / 36
    return [sx, foot - at(sx)]
  })
  const summit = pts.reduce((a, b) => (b[1] < a[1] ? b : a))
  const spur = (from, reach, sway, drop = 1) =>
    Array.from({ length: 9 }, (_, i) => {
      const t = i / 8
      return [
        from[0] + reach * t ** 1.2 + sway * Math.sin(t * 8.5 + p1) * (0.25 + t),
        from[1] + (foot - from[1]) * drop * t,
      ]
    })
  const main = spur(summit, w * 0.24, w * 0.05)
  const east = pts.filter(p => p[0] > summit[0]).reverse()
  const shade = `${smooth(main)}L${smooth([[right, foot], ...east, summit], '')}Z`
  // Smaller valleys on the lit side.
  const folds = [-0.34, -0.62]
    .map(u => {
      const sx = summit[0] + u * w * lean,
        from = [sx, foot - at(sx) + 1]
      const a = spur(from, w * 0.12, w * 0.03, 0.8),
        b = spur(from, w * 0.3, w * 0.03, 0.8).reverse()
      return `${smooth(a)}L${smooth(b, '')}Z`
    })
    .join('')
  const body = `${smooth(pts)}Z`
  let trees = ''
  if (woods) {
    const groups = [[], [], []]
    for (let i = 0; i < woods; i++) {
      const sx = roll(left + 4, right - 4),
        t = roll() ** 1.5
      const y = foot - at(sx) * (1 - t * 0.92) + 1
      groups[t < 0.05 ? 0 : sx > summit[0] + t * w * 0.24 ? 1 : 2].push([sx, y])
    }
    pts.slice(1, -1).forEach(([sx, y]) => groups[0].push([sx + roll(-3, 3), y + roll(0, 3)]))
    trees =
      dots(groups[0], tone[0], 6.5) +
      dots(groups[1], tone[1], 5, 'opacity=".55"') +
      dots(groups[2], tone[2], 5, 'opacity=".5"')
  }
  return (
    shape(body, `url(#${id})`) +
    shape(folds, `url(#${id}s)`, 'opacity=".55"') +
    shape(shade, `url(#${id}s)`) +
    trees
  )
}

/** A range of them, and the mist at its feet. Tones: crown, slope, foot, shade, wood. */
function range(id, roll, foot, list, tone, woods = 0) {
  return (
    fall(id, [
      [0, tone[0]],
      [0.46, tone[1]],
      [woods ? 0.95 : 0.78, tone[2]],
      [1, tone[2], woods ? 1 : 0],
    ]) +
    fall(`${id}s`, [
      [0, tone[3], 0.75],
      [0.55, tone[3], 0.34],
      [0.95, tone[3], 0],
    ]) +
    list
      .map(([x, w, h]) =>
        mountain(id, roll, x, foot, w, h, woods && Math.round((woods * w) / 100), [
          tone[0],
          tone[3],
          tone[4],
        ]),
      )
      .join('')
  )
}

// ---- Houses ----
/** A red-brick house of southern Fujian, seen from the front and a little from the right and above. */
function brick(x, y, w, { grand = false, tails = grand, h = w * 0.27, deep = 0.2 } = {}) {
  const dx = w * deep,
    dy = -w * deep * 0.55,
    rise = w * 0.12,
    over = w * 0.032,
    base = h * 0.3
  const lift = tails ? w * 0.05 : w * 0.01
  const L = x - over,
    R = x + w + over,
    eave = y - h + 1.5
  const rl = [x + dx / 2 - over, y + dy / 2 - h - rise],
    rr = [x + w + dx / 2 + over * 0.7, y + dy / 2 - h - rise]
  const ridge = t => [rl[0] + (rr[0] - rl[0]) * t, rl[1] - lift * (2 * t - 1) ** 2 + lift * 0.3]
  const slope = t => [L + (R - L) * t, eave - lift * 0.45 * (2 * t - 1) ** 4]
  const n = Math.max(6, Math.round(w / 4.6))
  let tiles = ''
  for (let i = 1; i < n; i++) {
    const a = ridge(i / n),
      b = slope(i / n)
    tiles += `M${P(...a)}Q${P(a[0] + (b[0] - a[0]) * 0.4, (a[1] + b[1]) / 2 + 1)} ${P(...b)}`
  }
  const top = Array.from({ length: 9 }, (_, i) => ridge(i / 8)),
    low = Array.from({ length: 9 }, (_, i) => slope(i / 8))
  const wall = (a, b, up) => `M${P(x + w * a, y)}H${f(x + w * b)}v${f(-up)}H${f(x + w * a)}Z`
  const door = w * (grand ? 0.1 : 0.13),
    mid = x + w / 2
  const win = u =>
    shape(
      `M${P(x + w * u - w * 0.034, y - h * 0.78)}h${f(w * 0.068)}v${f(h * 0.34)}h${f(-w * 0.068)}Z`,
      '#6b5a45',
      `stroke="#f0e3cc" stroke-width="${f(Math.max(0.8, w * 0.01))}"`,
    )
  const tail = (p, s) => {
    const k = w * 0.0025,
      q = (a, b) => P(p[0] + a * k * s, p[1] + b * k)
    return `M${q(-14, 2)}C${q(8, 1)} ${q(18, -6)} ${q(27, -21)}C${q(22, -13)} ${q(18, -11)} ${q(14, -11)}C${q(17, -16)} ${q(18, -20)} ${q(17, -26)}C${q(12, -15)} ${q(4, -9)} ${q(-14, -8)}Z`
  }
  const pillar = s =>
    `M${P(mid + s * door * 0.74 - door * 0.11, y - h * 0.1)}h${f(door * 0.22)}v${f(-h * 0.5)}h${f(-door * 0.22)}Z`
  const peak = [x + w + dx * 0.5, y + dy * 0.5 - h - rise * 0.92]
  const gable = `M${P(x + w, y)}L${P(x + w + dx, y + dy)}v${f(-h)}Q${P(x + w + dx * 0.72, y + dy * 0.72 - h - rise * 0.5)} ${P(peak[0] + dx * 0.14, peak[1] + 1)}Q${P(...peak)} ${P(peak[0] - dx * 0.14, peak[1] + 1.5)}L${P(x + w, y - h)}Z`
  return (
    shape(
      `M${P(x - 3, y)}h${f(w + 3)}l${P(dx + 9, dy + 1)}l${P(-dx * 0.2, dy * -0.5)}L${P(x + w + 6, y + 3.5)}H${f(x)}Z`,
      '#6d6a3c',
      'opacity=".28"',
    ) +
    shape(gable, '#9c4931') +
    shape(`M${P(x + w, y)}l${P(dx, dy)}v${f(-base)}L${P(x + w, y - base)}Z`, '#cbbda2') +
    `<circle cx="${f(peak[0])}" cy="${f(peak[1] + rise * 0.62)}" r="${f(w * 0.013)}" fill="#e9d3ae"/>` +
    shape(wall(0, 1, h), 'url(#brick)') +
    shape(wall(0, 1, base), '#f0e6d2') +
    shape(`M${P(x, y - h + 1)}h${f(w)}v${f(h * 0.18)}h${f(-w)}Z`, '#5c2115', 'opacity=".35"') +
    (grand ? [0.13, 0.28, 0.72, 0.87] : [0.21, 0.79]).map(win).join('') +
    shape(`M${P(mid - door * 0.95, y)}h${f(door * 1.9)}v${f(-h * 0.82)}h${f(-door * 1.9)}Z`, '#f5ebd8') +
    shape(`M${P(mid - door * 0.55, y)}h${f(door * 1.1)}v${f(-h * 0.7)}h${f(-door * 1.1)}Z`, '#4d241a') +
    shape(pillar(-1) + pillar(1), '#d2452b') +
    (grand
      ? shape(
          `M${P(mid - door * 0.62, y - h * 0.72)}h${f(door * 1.24)}v${f(-h * 0.13)}h${f(-door * 1.24)}Z`,
          '#2b211c',
          `stroke="#e0b45c" stroke-width="${f(w * 0.006)}"`,
        ) +
        dots(
          [
            [mid - door * 1.3, y - h * 0.62],
            [mid + door * 1.3, y - h * 0.62],
          ],
          '#e2502f',
          f(w * 0.036),
        )
      : '') +
    shape(`${smooth(top)}L${smooth(low.slice().reverse(), '')}Z`, 'url(#tile)') +
    flat(tiles, '#8f3c25', f(Math.max(0.5, w * 0.0065)), 'opacity=".55"') +
    flat(smooth(low), '#7c3220', f(Math.max(1, w * 0.013))) +
    flat(smooth(low.map(([a, b]) => [a, b - w * 0.009])), '#f3b184', f(Math.max(0.6, w * 0.007))) +
    line(
      `M${P(rr[0] - over * 0.4, rr[1] - lift * 0.5)}Q${P(x + w + dx * 0.2 + over, y + dy * 0.2 - h - rise * 0.46)} ${P(R - 0.5, eave - lift * 0.4)}`,
      '#f5e9d2',
      f(Math.max(1.2, w * 0.015)),
    ) +
    flat(smooth(top), '#8a3a26', f(Math.max(2, w * 0.032))) +
    flat(smooth(top.map(([a, b]) => [a, b - w * 0.008])), '#f8edd8', f(Math.max(1, w * 0.015))) +
    (tails
      ? shape(
          tail(ridge(0), -1) + tail(ridge(1), 1),
          '#b9573a',
          `stroke="#f8edd8" stroke-width="${f(w * 0.005)}"`,
        )
      : '')
  )
}
/** The family's hall: two halls behind one another, the rear one higher. */
const hall = (x, y, w) =>
  brick(x + w * 0.13, y - w * 0.125, w * 0.86, { grand: true, h: w * 0.32 }) + brick(x, y, w, { grand: true })

/** A round earth building: a thick wall, a ring of tiles, and the small hall in its court. */
function tulou(roll, x, y, r, storeys = 3) {
  const k = 0.3,
    h = r * (0.2 + storeys * 0.145),
    up = y - h,
    rise = r * 0.15
  const ring = (q, cy, more = 0) =>
    `M${P(x - q, cy)}a${f(q)} ${f(q * k + more)} 0 1 0 ${f(2 * q)} 0a${f(q)} ${f(q * k + more)} 0 1 0 ${f(-2 * q)} 0Z`
  const foot = a => [x + r * Math.cos(a), y + r * k * Math.sin(a)]
  let holes = '',
    spokes = '',
    inner = ''
  for (let s = 1; s < storeys; s++)
    for (let i = 0; i < 11; i++) {
      const a = Math.PI * (0.1 + i * 0.08),
        [px, py] = foot(a),
        t = Math.sin(a),
        w = r * 0.04 * (0.35 + t * 0.65)
      holes += `M${P(px - w / 2, py - h * (0.3 + (s * 0.6) / storeys))}h${f(w)}v${f(-r * 0.058)}h${f(-w)}Z`
    }
  const eave = r * 1.1,
    crest = r * 0.84,
    eye = r * 0.6
  for (let i = 0; i <= 44; i++) {
    const a = (Math.PI * i) / 44
    spokes += `M${P(x + crest * Math.cos(a), up - rise + crest * k * Math.sin(a))}L${P(x + eave * Math.cos(a), up + eave * k * Math.sin(a))}`
    const b = Math.PI + a
    inner += `M${P(x + crest * Math.cos(b), up - rise + crest * k * Math.sin(b))}L${P(x + eye * Math.cos(b), up - rise * 0.2 + eye * k * Math.sin(b))}`
  }
  const id = `in${f(x)}-${f(y)}`.replace(/\./g, '_'),
    court = up - rise * 0.2
  const arc = (q, cy, t) => `M${P(x - q, cy)}A${f(q)} ${f(q * k)} 0 0 ${t} ${P(x + q, cy)}`
  return (
    `<ellipse cx="${f(x + r * 0.14)}" cy="${f(y + r * 0.06)}" rx="${f(r * 1.14)}" ry="${f(r * 0.33)}" fill="#5f6a3c" opacity=".3"/>` +
    shape(`${arc(r, y, 0)}V${f(up)}H${f(x - r)}Z`, 'url(#earth)') +
    shape(
      `${arc(r, y, 0)}v${f(-r * 0.13)}A${f(r)} ${f(r * k)} 0 0 1 ${P(x - r, y - r * 0.13)}Z`,
      '#a08b70',
      'opacity=".75"',
    ) +
    shape(holes, '#5b3d28') +
    shape(
      `M${P(x - r * 0.085, y + r * k)}v${f(-r * 0.17)}a${f(r * 0.085)} ${f(r * 0.085)} 0 0 1 ${f(r * 0.17)} 0v${f(r * 0.17)}Z`,
      '#3e2a1e',
      `stroke="#ddd0b8" stroke-width="${f(r * 0.03)}"`,
    ) +
    shape(
      `M${P(x - r * 0.17, y + r * k * 0.98)}h${f(r * 0.035)}v${f(-r * 0.16)}h${f(-r * 0.035)}ZM${P(x + r * 0.135, y + r * k * 0.98)}h${f(r * 0.035)}v${f(-r * 0.16)}h${f(-r * 0.035)}Z`,
      '#d2452b',
    ) +
    shape(`${arc(r, up + r * 0.05, 0)}V${f(up)}H${f(x - r)}Z`, '#4a2f1c', 'opacity=".4"') +
    shape(ring(eave, up), 'url(#slate)') +
    flat(spokes, '#4c4643', f(r * 0.008), 'opacity=".5"') +
    flat(arc(eave, up, 0), '#3d3836', f(r * 0.022)) +
    `<clipPath id="${id}"><path d="${ring(crest, up - rise)}"/></clipPath><g clip-path="url(#${id})">` +
    shape(ring(crest, up - rise), '#8d857c') +
    flat(inner, '#5d5650', f(r * 0.008), 'opacity=".5"') +
    shape(ring(eye, court), '#6d4a31') +
    [0.16, 0.32].map(t => flat(arc(eye, court + r * t * 0.7, 1), '#c79a66', f(r * 0.018))).join('') +
    shape(ring(eye * 0.97, court + r * 0.33), '#e0cda4') +
    shape(`M${P(x - r * 0.2, court + r * 0.2)}h${f(r * 0.4)}v${f(-r * 0.1)}h${f(-r * 0.4)}Z`, '#a4573c') +
    shape(
      `M${P(x - r * 0.27, court + r * 0.12)}L${P(x - r * 0.18, court + r * 0.01)}H${f(x + r * 0.18)}L${P(x + r * 0.27, court + r * 0.12)}Z`,
      '#625b56',
    ) +
    '</g>' +
    line(ring(crest, up - rise), '#e4dccd', f(r * 0.016))
  )
}

// ---- Trees ----
/** Leaves in clumps, lit from the upper left. */
function crown(roll, clumps, tone, size = 1) {
  const layers = [[], [], []]
  for (const [cx, cy, rx, ry] of clumps)
    for (let i = 0; i < Math.max(10, rx * 1.15); i++) {
      const a = roll(0, 6.283),
        d = Math.sqrt(roll()),
        lit = (-Math.cos(a) * 0.6 - Math.sin(a) * 0.8) * d
      layers[lit > 0.5 ? 2 : lit > 0.05 ? 1 : 0].push([cx + rx * d * Math.cos(a), cy + ry * d * Math.sin(a)])
    }
  return (
    clumps
      .map(
        ([cx, cy, rx, ry]) => `<ellipse cx="${cx}" cy="${cy + 1}" rx="${rx}" ry="${ry}" fill="${tone[0]}"/>`,
      )
      .join('') +
    layers
      .map((l, i) => dots(l, tone[i + (i ? 1 : 0)], f([7, 6.5, 4][i] * size)))
      .join('')
      .replace(tone[0], tone[1])
  )
}
const greens = ['#3f6d52', '#4d7b5b', '#6f9d68', '#a3c37f']
const banyan = (roll, x, y, s = 1) =>
  `<g transform="translate(${f(x)} ${f(y)}) scale(${s})"><ellipse cx="10" cy="1" rx="50" ry="5" fill="#5f6a3c" opacity=".3"/>` +
  shape(
    'M-10 2c4-14 2-26-9-40l10 4c4 6 6 12 7 18 1-10 0-18-3-28h12c-2 10-3 18-1 27 2-8 7-15 14-20l7 4c-11 9-16 19-14 35Z',
    '#5d4533',
  ) +
  line('M-27-36v24M-21-34v32M25-36v28M32-38v20M17-32v30', '#6f5540', 1.1) +
  crown(
    roll,
    [
      [-30, -44, 25, 12],
      [31, -45, 26, 12],
      [0, -49, 28, 14],
      [-16, -61, 25, 12],
      [20, -62, 23, 11],
      [2, -71, 19, 9],
    ],
    greens,
  ) +
  '</g>'
/** Round fruit trees. */
const orchard = (roll, x, y, s = 1, fruit) =>
  `<g transform="translate(${f(x)} ${f(y)}) scale(${f(s)})">${line('M0 0V-8', '#6b4f3a', 2.4)}${crown(roll, [[0, -13, 9.5, 8.5]], greens, 0.62)}${
    fruit
      ? dots(
          [
            [-4, -10],
            [3, -14],
            [5, -8],
          ],
          fruit,
          2.6,
        )
      : ''
  }</g>`
/** Bananas, as they stand in rows around Zhangzhou. */
const banana = (x, y, s = 1) =>
  `<g transform="translate(${f(x)} ${f(y)}) scale(${f(s)})">` +
  line('M0 0V-11', '#8a9a55', 2.6) +
  shape('M0-10C-5-20-13-20-17-12-12-14-6-12 0-10ZM0-10C5-20 13-21 18-12 12-14 6-13 0-10Z', '#5f9159') +
  shape('M0-10C-7-17-9-25-6-30-1-26 1-18 0-10ZM0-10C2-19 7-26 12-27 12-20 7-14 0-10Z', '#82b068') +
  '</g>'

/** A clump of bamboo, bending over with its own weight. */
function bamboo(roll, x, y, s = 1) {
  let canes = '',
    leaves = [[], []]
  for (let i = 0; i < 9; i++) {
    const lean = (i - 4) * 4.6 + roll(-2, 2),
      h = 42 - Math.abs(i - 4) * 3.5 + roll(-4, 4)
    canes += `M${f(i - 4)} 0Q${f(lean * 0.3)} ${f(-h * 0.7)} ${f(lean)} ${f(-h)}T${f(lean * 1.9)} ${f(-h + 5)}`
    for (let j = 0; j < 15; j++) {
      const t = roll(0.3, 1.15),
        k = t * t
      leaves[j % 3 ? 0 : 1].push([
        lean * (0.25 + k * 0.95) + roll(-4, 4),
        -h * Math.min(1, t + 0.06) + (t > 1 ? 4 : 0) + roll(-3, 3),
      ])
    }
  }
  const blades = (l, c, w) => line(l.map(([a, b]) => `M${P(a, b)}l${a < 0 ? -2.6 : 2.6} 3`).join(''), c, w)
  return `<g transform="translate(${f(x)} ${f(y)}) scale(${f(s)})">${line(canes, '#7f9a54', 1)}${blades(leaves[0], '#5b8f5e', 2.6)}${blades(leaves[1], '#97bd77', 2)}</g>`
}
/** A place's name on a slip, as the maps in old gazetteers have it. */
const slip = (x, y, name) =>
  `<g font-family="Songti SC, Noto Serif CJK SC, serif" font-size="24" font-weight="600" fill="#4a3626" text-anchor="middle">` +
  `<rect x="${x - 16}" y="${y}" width="32" height="${[...name].length * 25 + 10}" rx="3" fill="#fffaec" stroke="#b99a63" stroke-width="1.5"/>` +
  [...name].map((c, i) => `<text x="${x}" y="${y + 26 + i * 25}">${c}</text>`).join('') +
  '</g>'
const egret = (x, y, s) =>
  `<g transform="translate(${x} ${y}) scale(${s})">${shape('M-9-5C-5-5-2-3 0 0 3-4 7-6 12-6 8-3 5 0 3 3 8 3 10 4 14 5 8 6 2 6-2 3-5 2-7-1-9-5Z', '#fffdf6')}</g>`
const smoke = (x, y) =>
  shape(
    `M${x} ${y}C${x - 9} ${y - 14} ${x + 7} ${y - 22} ${x + 1} ${y - 38}S${x + 14} ${y - 58} ${x + 18} ${y - 78}C${x + 20} ${y - 60} ${x + 10} ${y - 52} ${x + 9} ${y - 38}S${x - 1} ${y - 14} ${x + 2} ${y}Z`,
    'url(#smoke)',
    'class="smoke"',
  )

// ---- Land and water ----
/** Fields between two edges, narrower with their distance. */
function fields(roll, x1, x2, y1, y2, tones, rows = 5) {
  let out = '',
    y = y1
  const total = (rows * (rows + 1)) / 2
  for (let r = 1; r <= rows; r++) {
    const h = ((y2 - y1) * r) / total,
      n = Math.max(2, Math.round((x2 - x1) / (34 + r * 22)))
    let x = x1 - 10
    for (let i = 0; i < n; i++) {
      const w = ((x2 - x1 + 20) / n) * roll(0.8, 1.2) + (i === n - 1 ? 80 : 0),
        k = r * 5,
        tone = tones[Math.floor(roll(0, tones.length))]
      out += shape(`M${P(x, y)}h${f(w)}l${P(-k, h)}h${f(-w)}Z`, tone)
      if (roll() > 0.35) {
        let furrows = ''
        for (let j = 1; j < 4; j++) furrows += `M${P(x - (k * j) / 4, y + (h * j) / 4)}h${f(w)}`
        out += flat(
          furrows,
          '#7d9a55',
          0.8,
          `opacity=".35" stroke-dasharray="${f(1 + r * 0.5)} ${f(1 + r * 0.4)}"`,
        )
      }
      x += w
    }
    y += h
  }
  return out
}
/** Terraces towards the reader, planted along their curves. */
function terraces(crop) {
  const rows = [298, 314, 333, 356, 384]
  const curve = (y, sway) =>
    `M-10 ${y}C150 ${y - 16 - sway} 260 ${y + 8} 400 ${y - 2}S640 ${y - 14 + sway} 760 ${y - 4}`
  return rows
    .map((y, i) => {
      const d = curve(y, i * 3),
        bush = crop === 'tea'
      const rowsOf = [0.3, 0.66]
        .map(t => {
          const g = y + (12 + i * 4) * t + 3
          return bush
            ? line(
                curve(g, i * 3),
                i % 2 ? '#6f9d68' : '#5f9159',
                4 + i * 0.9,
                `stroke-dasharray="0 ${f(5.4 + i)}"`,
              )
            : flat(curve(g, i * 3), '#7d9a55', 1, `opacity=".5" stroke-dasharray="${2 + i} ${2 + i}"`)
        })
        .join('')
      return (
        shape(`${d}V432H-10Z`, ['#cfdca0', '#bdd28e', '#d3dea6', '#b6cd88', '#c9d99b'][i]) +
        flat(d, '#eff0cc', 2) +
        flat(curve(y + 1.6, i * 3), '#93ad68', 1) +
        rowsOf
      )
    })
    .join('')
}
const boat = (x, y, s = 1) =>
  `<g transform="translate(${f(x)} ${f(y)}) scale(${s})">` +
  shape('M-30 0q30 5 62-3-6 13-14 13h-34q-9 0-14-10Z', '#6b4630') +
  line('M-30 0q30 5 62-3', '#c89b6a', 1.6) +
  shape('M-10 1c1-13 22-13 24 0Z', '#b58f5c') +
  line('M-5-1c1-9 4-10 4-10M3 0V-10M10-1c-1-8-3-9-3-9', '#8f6c40', 0.8) +
  shape('M-21 1c0-9 1-12 4-12s4 3 4 12Z', '#3f6a86') +
  `<circle cx="-17" cy="-13.5" r="2.6" fill="#e9b48c"/>` +
  shape('M-23-14l6-5 6 5Z', '#e3c88d') +
  line('M-16-6-34 12', '#7a5a3c', 1.2) +
  '</g>'
const junk = (x, y, s = 1) =>
  `<g transform="translate(${f(x)} ${f(y)}) scale(${s})">` +
  line('M-6 0V-44M14-1V-32', '#5b3d2a', 1.8) +
  shape('M-6-43C12-40 14-20 11-4H-6ZM14-31C27-28 28-14 26-5H14Z', '#f6e6c6') +
  line('M-5-33q9 1 15 3M-5-23q10 1 17 2M-5-13q10 0 17 1M15-22q6 0 11 2M15-13q7 0 12 1', '#c79a66', 0.9) +
  shape('M-32-4q30 8 66-3-4 16-12 17h-40q-10-2-14-14Z', '#8a3b2a') +
  line('M-32-4q30 8 66-3', '#f3d9a0', 1.8) +
  '<circle cx="-22" cy="2" r="2.2" fill="#fff"/><circle cx="-22" cy="2" r="1" fill="#222"/></g>'
const walker = (x, y, s, cloth, hair = '#33261f') =>
  `<g transform="translate(${f(x)} ${f(y)}) scale(${s})">${line('M-1.5-5v5M1.5-5v5', '#463a33', 1.6)}${shape('M-3.5-4C-3.5-11-2-13 0-13s3.5 2 3.5 9Z', cloth)}<circle cy="-15.5" r="2.6" fill="#e9b48c"/>${shape('M-2.8-15.500c0-4 5.6-4 5.6 0-1.5-1.6-4-1.6-5.6 0Z', hair)}</g>`

// ---- The whole ----
const colours = {
  far: ['#b0cac6', '#cfddd3', '#fbf3e2', '#93b6b6'],
  mid: ['#7fa99c', '#abc9b3', '#f8f0dc', '#65968f'],
  near: ['#5b8d79', '#8ab08e', '#dfe5bd', '#3f7262', '#6a9c7d'],
  field: ['#c9d99b', '#d8e2ab', '#bcd08c', '#e4e3ab', '#d0dda0'],
}
const paints = [
  fall('brick', [
    [0, '#c96a48'],
    [1, '#b4553a'],
  ]),
  fall('tile', [
    [0, '#dd8256'],
    [1, '#b9573a'],
  ]),
  fall(
    'earth',
    [
      [0, '#efd6a8'],
      [0.45, '#dcb684'],
      [1, '#a87f56'],
    ],
    '',
  ),
  fall('slate', [
    [0, '#7d756e'],
    [1, '#5b5552'],
  ]),
  down('sky', -260, 200, [
    [0, '#fbe6c6'],
    [0.5, '#fdf1dc'],
    [1, '#fffaf0'],
  ]),
  down('water', 298, 424, [
    [0, '#d5e8dc'],
    [0.3, '#b7d5cc'],
    [1, '#8ab8b4'],
  ]),
  down('sea', 168, 228, [
    [0, '#dcebe4'],
    [1, '#a3cac8'],
  ]),
  down('deep', 320, 400, [
    [0, '#9cc5be', 0],
    [1, '#8ab8b4', 0.9],
  ]),
  fall('smoke', [
    [0, '#fffdf6', 0],
    [0.35, '#fffdf6', 0.55],
    [1, '#fffdf6', 0.95],
  ]),
  `<radialGradient id="mist">${stops([
    [0, '#fffaf0', 0.95],
    [0.5, '#fffaf0', 0.6],
    [1, '#fffaf0', 0],
  ])}</radialGradient>`,
  `<radialGradient id="sun">${stops([
    [0, '#fff6d6', 1],
    [0.25, '#fff0cc', 0.75],
    [1, '#ffe9c0', 0],
  ])}</radialGradient>`,
].join('')
/** Where things stand: x, y, width. What is first is built first. */
const plans = {
  brick: [
    {
      hall: [190, 286, 162],
      homes: [
        [566, 283, 104],
        [450, 280, 82],
        [468, 232, 66],
        [566, 236, 76],
        [140, 240, 62],
        [650, 254, 76],
        [376, 228, 58],
        [656, 224, 58],
      ],
      trees: [
        [428, 240],
        [414, 248],
        [546, 240],
        [652, 262],
        [372, 246],
        [150, 262],
      ],
      bamboo: [
        [392, 230],
        [540, 230],
      ],
      banyan: [
        [408, 296, 0.9],
        [708, 294, 0.86],
      ],
    },
    {
      hall: [330, 286, 166],
      homes: [
        [560, 281, 104],
        [212, 283, 90],
        [242, 232, 62],
        [474, 226, 66],
        [572, 236, 78],
        [186, 254, 76],
        [338, 224, 56],
        [646, 258, 78],
        [664, 226, 60],
      ],
      trees: [
        [310, 236],
        [324, 243],
        [538, 238],
        [551, 246],
        [172, 262],
        [640, 240],
        [654, 246],
        [450, 230],
      ],
      bamboo: [
        [300, 228],
        [536, 230],
        [176, 236],
      ],
      banyan: [
        [152, 296, 0.95],
        [706, 294, 0.86],
      ],
    },
    {
      hall: [440, 286, 164],
      homes: [
        [170, 284, 104],
        [300, 281, 84],
        [212, 236, 70],
        [316, 230, 64],
        [650, 256, 74],
        [148, 246, 58],
        [400, 226, 56],
        [648, 226, 58],
      ],
      trees: [
        [296, 240],
        [284, 248],
        [402, 246],
        [650, 262],
        [640, 270],
        [160, 258],
      ],
      bamboo: [
        [284, 230],
        [420, 232],
        [648, 234],
      ],
      banyan: [
        [132, 297, 0.8],
        [700, 295, 0.9],
      ],
    },
  ],
  earth: {
    rings: [
      [350, 262, 104, 4],
      [590, 248, 66, 3],
      [186, 248, 54, 3],
      [490, 216, 42, 3],
    ],
    homes: [
      [458, 288, 70],
      [226, 290, 62],
      [664, 290, 74],
      [94, 262, 60],
    ],
    trees: [
      [130, 278],
      [250, 232],
      [474, 262],
      [520, 284],
      [66, 240],
      [690, 240],
      [704, 250],
    ],
    bamboo: [
      [262, 226],
      [690, 236],
    ],
    banyan: [[706, 294, 0.7]],
  },
}
/** In steps too small to be seen: the whole picture is drawn anew at each. */
const motion = `<style>@media (prefers-reduced-motion:no-preference){
.mist{animation:mist 46s steps(92) infinite alternate}.drift{animation:drift 38s steps(76) infinite alternate}
.smoke{animation:smoke 8s steps(16) infinite alternate}}
@keyframes mist{to{transform:translateX(70px)}}@keyframes drift{to{transform:translateX(46px)}}
@keyframes smoke{to{opacity:.45;transform:translateX(3px)}}</style>`

/** Walls and tiles as they are north of Fujian. */
const greys = {
  '#c96a48': '#dcd7cb',
  '#b4553a': '#c4beb1',
  '#9c4931': '#a39d91',
  '#dd8256': '#8b8985',
  '#b9573a': '#66635f',
  '#8f3c25': '#4b4947',
  '#7c3220': '#454341',
  '#f3b184': '#a9a6a1',
  '#8a3a26': '#4b4947',
  '#5c2115': '#3f3a35',
}

const shore = 'M-10 305C90 296 150 309 240 300S430 293 520 298 700 309 760 295'

/**
 * Facts: `seed` gives each village its own lie of the land; `hills` 0 plain, 1 low, 2 hills, 3 mountains; how many houses of
 * `brick` and rings of `tulou`; `grey` walls and tiles in place of red ones; whether mist, boats and
 * smoke are `moving`, which a phone can bear once on a page; `names` are written on slips.
 *
 * @param {{
 *   seed?: number
 *   hills?: 0 | 1 | 2 | 3
 *   river?: boolean
 *   sea?: boolean
 *   tulou?: number
 *   brick?: number
 *   crop?: 'banana' | 'pomelo' | 'tea' | 'rice'
 *   grey?: boolean
 *   moving?: boolean
 *   names?: [x: number, y: number, name: string][]
 * }} facts
 */
export function landscape({
  seed = 1,
  hills = 2,
  river = false,
  sea = false,
  tulou: round = 0,
  brick: red = 6,
  crop,
  grey = false,
  moving = false,
  names = [],
}) {
  const roll = dice(seed)
  const h = [0, 0.5, 0.9, 1.15][hills]
  const wide = (list, k = 1) =>
    list.map(([x, w, t]) => [x + roll(-26, 26), w * roll(0.9, 1.1), t * k * roll(0.88, 1.1)])
  const mist = (x, y, rx, ry) =>
    `<ellipse class="mist" cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="url(#mist)"/>`

  const back = [
    `<rect width="750" height="422" fill="url(#sky)"/><circle cx="200" cy="70" r="200" fill="url(#sun)"/>`,
    ...(sea
      ? [
          range(
            'far',
            roll,
            172,
            wide([
              [120, 120, 26],
              [250, 70, 14],
              [420, 110, 20],
            ]),
            colours.far,
          ),
          `<rect y="168" width="750" height="60" fill="url(#sea)"/>`,
          line(
            'M20 180h60M130 186h90M260 178h50M330 190h80M60 198h70M420 182h40',
            '#f4faf3',
            1.3,
            'opacity=".8"',
          ),
          junk(300, 188, 0.42) + junk(160, 196, 0.56),
          hills
            ? range(
                'mid',
                roll,
                198,
                wide(
                  [
                    [700, 190, 104],
                    [560, 130, 62],
                  ],
                  h,
                ),
                colours.mid,
              )
            : '',
          hills
            ? range(
                'near',
                roll,
                214,
                wide(
                  [
                    [752, 160, 70],
                    [610, 120, 34],
                  ],
                  h,
                ),
                colours.near,
                170,
              )
            : '',
        ]
      : hills
        ? [
            range(
              'far',
              roll,
              176,
              wide(
                [
                  [110, 175, 92],
                  [330, 165, 80],
                  [735, 150, 96],
                  [548, 205, 126],
                ],
                h,
              ),
              colours.far,
            ),
            mist(360, 166, 460, 22),
            range(
              'mid',
              roll,
              196,
              wide(
                [
                  [250, 150, 60],
                  [20, 165, 84],
                  [690, 180, 106],
                  [470, 155, 80],
                ],
                h,
              ),
              colours.mid,
            ),
            mist(420, 188, 420, 20),
            range(
              'near',
              roll,
              214,
              wide(
                [
                  [400, 150, 26],
                  [150, 140, 40],
                  [-10, 115, 62],
                  [752, 140, 74],
                ],
                h,
              ),
              colours.near,
              170,
            ),
          ]
        : [
            range(
              'far',
              roll,
              204,
              wide([
                [110, 190, 40],
                [340, 180, 30],
                [735, 170, 44],
                [548, 215, 56],
              ]),
              colours.far,
            ),
            mist(380, 200, 460, 16),
          ]),
  ]
  const ground = [
    shape('M-10 208Q180 201 380 206T760 204V430H-10Z', colours.field[1]),
    fields(roll, 0, 750, 210, 308, colours.field),
    shape('M170 222C300 212 520 212 690 226S710 284 620 292 330 300 230 294 120 240 170 222Z', '#eee1c0'),
  ]

  const things = [] // each with the y on which it stands
  const put = (y, body) => things.push([y, body])
  const plan = round ? plans.earth : plans.brick[seed % plans.brick.length]
  const jitter = (list, by) =>
    list.map(([x, y, ...more]) => [x + roll(-by, by), y + roll(-by, by) * 0.4, ...more])
  plan.rings?.slice(0, round).forEach(([x, y, r, n]) => put(y + r * 0.3, tulou(roll, x, y, r, n)))
  if (plan.hall && red) put(plan.hall[1], hall(...plan.hall))
  jitter(plan.homes, 6)
    .slice(0, plan.hall ? red - 1 : red)
    .forEach(([x, y, w], i) => put(y, brick(x, y, w, { tails: !i && !round })))
  jitter(plan.trees, 5).forEach(([x, y]) =>
    put(y, orchard(roll, x, y, roll(0.9, 1.2), crop === 'pomelo' && '#f0b13c')),
  )
  plan.bamboo.forEach(([x, y]) => put(y, bamboo(roll, x, y, roll(0.9, 1.1))))
  plan.banyan.forEach(([x, y, s]) => put(y, banyan(roll, x, y, s)))
  if (crop === 'banana' || crop === 'pomelo')
    for (let i = 0; i < 12; i++) {
      const row = Math.floor(i / 4),
        x = (i % 4) * 27 + roll(0, 12) - 4,
        y = 236 + row * 18 + roll(-2, 2)
      put(
        236 + row * 18,
        crop === 'banana' ? banana(x, y, 0.8 + row * 0.14) : orchard(roll, x, y, 0.9 + row * 0.16, '#f0b13c'),
      )
    }
  const way = river || sea ? 297 : 290
  put(way, walker(474, way, 1.1, '#3e5a80', '#c9c4bc') + walker(484, way, 0.78, '#d2452b'))
  things.sort((a, b) => a[0] - b[0])
  const village = `<g id="village${seed}">${things.map(t => t[1]).join('')}</g>`

  const front =
    river || sea
      ? [
          `<clipPath id="shore"><path d="${shore}V432H-10Z"/></clipPath>`,
          shape(`${shore}V432H-10Z`, 'url(#water)'),
          `<g clip-path="url(#shore)"><use href="#village${seed}" transform="translate(0 600) scale(1 -1)" opacity="${sea ? 0.1 : 0.2}"/><path d="M-10 330H760V432H-10Z" fill="url(#deep)"/>`,
          line(
            'M250 324h56M268 330h90M330 337h60M372 324h70M402 331h76M440 342h34M560 322h50M590 330h60M120 322h44M140 331h58',
            '#eff7ef',
            1.5,
            'opacity=".75"',
          ),
          line(
            'M30 350h70M60 356h26M500 356h84M530 362h30M640 378h70M200 384h70M226 390h30M400 396h60',
            '#f4faf3',
            1.7,
            'opacity=".55"',
          ),
          '</g>',
          flat(shore, '#f5ecd4', sea ? 8 : 3.4),
          flat(shore, '#b9a982', 0.8),
          `<g class="drift">${sea ? junk(560, 356, 1.05) + junk(210, 366, 1.25) : boat(300, 350, 1)}</g>`,
        ]
      : [terraces(crop)]
  const hearths = round
    ? [
        [350, 196],
        [590, 202],
      ].slice(0, round)
    : plan.homes
        .slice(2, 5)
        .filter((_, i) => i !== 1)
        .map(([x, y, w]) => [x + w * 0.4, y - w * 0.36])
  const air =
    hearths.map(at => smoke(...at.map(Math.round))).join('') +
    `<g>${egret(112, 196, 0.9) + egret(136, 184, 0.75) + egret(84, 180, 0.6)}</g>`
  const body = [...back, ...ground, village, ...front, air, ...names.map(n => slip(...n))].join('')
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="422" viewBox="0 0 750 422"><defs>${paints}</defs>${moving ? motion : ''}${body}</svg>`
  return grey ? picture.replace(/#\w{6}/g, colour => greys[colour] ?? colour) : picture
}
