/*
 * Draws a book on a table as one SVG text. binding picks the kind of book, and table supplies the
 * ground together with the filters, patterns and window light that the book refers to by id, so
 * both must be in the same document under the same prefix. threadBound and hardcover describe a
 * book in its own units, and a camera turns these into places on the picture. Parts are painted
 * from the shadow up to the face, since later ones cover earlier ones.
 */
import { mix } from './colour'

const r = (n: number) => Math.round(n * 10) / 10
type Point = [x: number, y: number, z?: number]
const SUN = '#fff4dc'
const DUSK = '#2b1a10'
const PAPER = '#fbf3e0'
const THREAD = '#f2ead8'
const SERIF = 'font-family="Songti SC, Noto Serif CJK SC, serif" font-weight="700" text-anchor="middle"'

type Camera = ReturnType<typeof camera>

/** Looks down on the table: `turn` degrees clockwise, the ground flattened, height kept. */
function camera(turn: number, at: [number, number]) {
  const a = (turn * Math.PI) / 180
  const c = Math.cos(a)
  const s = Math.sin(a)
  const flat = 0.8
  const up = 0.72
  // Turns first, then flattens, then lifts; at is where the book's origin lands. With a turn of 27
  // and at [150, -20], the corner (176, 0, 17) comes to about [306.8, 31.7].
  const point = (x: number, y: number, z = 0): [number, number] => [
    at[0] + x * c - y * s,
    at[1] + (x * s + y * c) * flat - z * up,
  ]
  // The matrices below repeat what point does to one step along each axis. They keep three
  // decimals, because an error of .05 per step would grow to 13 over a length of 262.
  return {
    line: (...points: Point[]) =>
      points
        .map(
          (p, i) =>
            `${i ? 'L' : 'M'}${point(...p)
              .map(r)
              .join(' ')}`,
        )
        .join(''),
    point,
    /** Lays a drawing flat, at the given height. */
    flat: (z: number, body: string) =>
      `<g transform="matrix(${[c, s * flat, -s, c * flat].map(n => r(n * 1000) / 1000).join(' ')} ${point(0, 0, z).map(r).join(' ')})">${body}</g>`,
    /** Stands a drawing on the side that runs along x, or along y. */
    foot: (y: number, z: number, body: string) =>
      `<g transform="matrix(${[c, s * flat].map(n => r(n * 1000) / 1000).join(' ')} 0 ${up} ${point(0, y, z).map(r).join(' ')})">${body}</g>`,
    // The drawing's x follows the book's y, and its y runs down from height z. Passing t as z
    // therefore puts the drawing's top at the upper cover and y = t on the table.
    side: (x: number, z: number, body: string) =>
      `<g transform="matrix(${[-s, c * flat].map(n => r(n * 1000) / 1000).join(' ')} 0 ${up} ${point(x, 0, z).map(r).join(' ')})">${body}</g>`,
  }
}

const rect = (x: number, y: number, w: number, h: number, fill: string, more = '') =>
  `<rect x="${r(x)}" y="${r(y)}" width="${r(w)}" height="${r(h)}" fill="${fill}" ${more}/>`
const path = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`
const stroke = (d: string, colour: string, width: number, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" ${more}/>`
const column = (x: number, top: number, size: number, fill: string, text: string, step = 1.16) =>
  [...text]
    .map(
      (t, i) =>
        `<text x="${r(x)}" y="${r(top + size * (0.88 + i * step))}" font-size="${size}" fill="${fill}" ${SERIF}>${t}</text>`,
    )
    .join('')

/**
 * Lines start at .7 of a step and stay inside the height: 17 with a step of 2.3 gives seven, from
 * 1.6 to 15.4.
 */
const leaves = (w: number, h: number, step: number, colour = '#b79f74') =>
  stroke(
    Array.from({ length: Math.floor(h / step) }, (_, i) => `M0 ${r((i + 0.7) * step)}h${r(w)}`).join(''),
    colour,
    0.55,
    'opacity=".65"',
  )

/**
 * The prefix keeps the ids of a thread drawing apart from those of a hard one on the same page,
 * and its length varies the grain's seed. The noise becomes opacity, 1.8 times its red minus .72,
 * so values below .4 stay clear.
 */
function table(id: string) {
  const pane = (x: number, y: number) => `M${x} ${y}h74v96h-74Z`
  return (
    `<defs><linearGradient id="${id}wood" x2=".4" y2="1"><stop stop-color="#eed6ae"/><stop offset="1" stop-color="#d8b07b"/></linearGradient>` +
    `<filter id="${id}grain" x="0" y="0" width="100%" height="100%"><feTurbulence type="fractalNoise" baseFrequency=".006 .13" numOctaves="4" seed="${id.length + 4}"/><feColorMatrix values="0 0 0 0 .5  0 0 0 0 .3  0 0 0 0 .1  1.8 0 0 0 -.72"/></filter>` +
    `<filter id="${id}soft" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="2.4"/></filter>` +
    `<filter id="${id}far" x="-40%" y="-40%" width="180%" height="180%"><feGaussianBlur stdDeviation="8"/></filter>` +
    `<pattern id="${id}linen" width="3.2" height="3.2" patternUnits="userSpaceOnUse"><path d="M0 .8h3.2" stroke="#fff" stroke-opacity=".09" stroke-width=".9"/><path d="M.8 0v3.2" stroke="#000" stroke-opacity=".1" stroke-width=".9"/></pattern>` +
    `<linearGradient id="${id}fall" x2="1" y2="1"><stop stop-color="${SUN}" stop-opacity=".3"/><stop offset=".5" stop-color="${SUN}" stop-opacity="0"/><stop offset="1" stop-color="${DUSK}" stop-opacity=".22"/></linearGradient></defs>` +
    rect(0, 0, 320, 260, `url(#${id}wood)`) +
    rect(0, 0, 320, 260, '#fff', `filter="url(#${id}grain)" opacity=".42"`) +
    stroke('M0 196h320', '#8f6230', 1, 'opacity=".35"') +
    stroke('M0 197.200h320', SUN, 0.9, 'opacity=".5"') +
    `<path id="${id}light" transform="translate(30 -46) skewX(-27) rotate(4)" d="${[0, 84, 168].map(x => [0, 106, 212].map(y => pane(x, y)).join('')).join('')}" fill="#fff6dc" opacity=".62" filter="url(#${id}soft)"/>`
  )
}

/** What the book takes from the light, and gives back as a soft edge below it. */
const shadow = (id: string, view: Camera, w: number, h: number) =>
  path(
    view.line([6, 14], [w + 16, 12], [w + 14, h + 16], [4, h + 16]) + 'Z',
    '#4a2a0c',
    `opacity=".42" filter="url(#${id}far)"`,
  ) +
  path(
    view.line([0, 0], [w + 4, 0], [w + 4, h + 4], [0, h + 4]) + 'Z',
    '#3d220a',
    `opacity=".5" filter="url(#${id}soft)"`,
  )

/**
 * Outline of the upper face at height t. It paints nothing itself; binding uses it to keep the
 * window light on the cover.
 */
const lit = (id: string, view: Camera, w: number, h: number, t: number) =>
  `<clipPath id="${id}face">${path(view.line([0, 0, t], [w, 0, t], [w, h, t], [0, h, t]) + 'Z', '#000')}</clipPath>`

/**
 * The turn of 27 brings the edge at x = w to the front, so the binding lies at the right. The
 * title's size is fixed: four characters end near y = 173 on a slip that ends at 193, five would
 * overrun it.
 */
function threadBound(id: string, title: string, cloth: string) {
  const [w, h, t] = [176, 262, 17] as const
  const view = camera(27, [150, -20])
  const bind = w - 20
  // Face and back share these places, so each thread runs on over the edge; the middle two lie at
  // 93 and 169.
  const holes = [0.075, 0.355, 0.645, 0.925].map(p => r(h * p)) as [number, number, number, number]
  const slip = { x: 15, y: 17, w: 44, h: 176 }
  const wrap = '#b5986a'
  // The weave lies over cloth and corner pieces alike; the paper slip comes after it and so stays
  // smooth, and the thread comes last.
  const face =
    rect(0, 0, w, h, cloth) +
    path(`M${bind} 0h20v${holes[0]}h-20ZM${bind} ${holes[3]}h20V${h}h-20Z`, wrap) +
    rect(0, 0, w, h, `url(#${id}linen)`) +
    rect(bind - 12, 0, 12, h, DUSK, 'opacity=".1"') +
    rect(0, 0, w, h, `url(#${id}fall)`) +
    rect(slip.x + 1.5, slip.y + 2, slip.w, slip.h, DUSK, 'opacity=".35"') +
    rect(slip.x, slip.y, slip.w, slip.h, PAPER) +
    `<rect x="${slip.x + 3.5}" y="${slip.y + 3.5}" width="${slip.w - 7}" height="${slip.h - 7}" fill="none" stroke="#c0a062" stroke-width="1.2"/>` +
    column(slip.x + slip.w / 2, slip.y + 16, 29, '#2a211b', title, 1.28) +
    stroke(
      `M${bind + 1} 0V${h}` + holes.map(y => `M${bind + 1} ${y + 1.2}H${w}`).join(''),
      '#101d33',
      2.8,
      'opacity=".4"',
    ) +
    stroke(`M${bind} 0V${h}` + holes.map(y => `M${bind} ${y}H${w}`).join(''), THREAD, 2)
  return (
    shadow(id, view, w, h) +
    // The back: folded leaves between two covers, the thread around them
    view.side(
      w,
      t,
      rect(0, 0, h, t, '#dcc9a2') +
        leaves(h, t, 2.3) +
        rect(0, 0, h, 1.8, mix(cloth, DUSK, 0.3)) +
        rect(0, t - 1.8, h, 1.8, mix(cloth, DUSK, 0.5)) +
        rect(0, 0, holes[0], t, mix(wrap, DUSK, 0.16)) +
        rect(holes[3], 0, h - holes[3], t, mix(wrap, DUSK, 0.16)) +
        rect(0, 0, h, t, DUSK, 'opacity=".12"') +
        stroke(holes.map(x => `M${x} 0V${t}`).join(''), '#e2d7bf', 2),
    ) +
    view.foot(
      h,
      t,
      rect(0, 0, w, t, '#f0e2c2') +
        leaves(w, t, 2.3) +
        rect(0, 0, w, 1.8, cloth) +
        rect(0, t - 1.8, w, 1.8, mix(cloth, DUSK, 0.4)) +
        rect(bind, 0, 20, t, wrap) +
        stroke(`M${bind} 0V${t}`, THREAD, 2),
    ) +
    view.flat(t, face) +
    lit(id, view, w, h, t)
  )
}

function hardcover(id: string, title: string, cloth: string) {
  const [w, h, t] = [176, 262, 27] as const
  // Turned the other way, the book shows its edge at x = 0, which is why the round back lies
  // there.
  const view = camera(-27, [22, 76])
  const gold = '#e3bd76'
  const bow = 9
  // The round back: a bow from the upper board to the lower one, drawn along the whole height
  const arc = Array.from({ length: 13 }, (_, i) => {
    // The angle runs from 0 to pi, so the bow leaves the upper board at [0, 27], stands out
    // farthest at [-9, 13.5] and returns to [0, 0].
    const a = (i / 12) * Math.PI
    return [-bow * Math.sin(a), t / 2 + (t / 2) * Math.cos(a)] as const
  })
  const upper = arc.map(([x, z]) => view.point(x, 0, z))
  const lower = arc.map(([x, z]) => view.point(x, h, z))
  const strips = arc
    .slice(1)
    .map((_, i) => {
      const quad = [upper[i]!, upper[i + 1]!, lower[i + 1]!, lower[i]!]
      // The upper four strips grow lighter, with .1 to .25 of SUN; the other eight darken from
      // .085 to .68 of DUSK. The stroke in the same tone closes the seams between neighbours.
      const tone = i < 4 ? mix(cloth, SUN, 0.1 + i * 0.05) : mix(mix(cloth, SUN, 0.22), DUSK, (i - 3) * 0.085)
      return path(
        `M${quad.map(p => p.map(r).join(' ')).join('L')}Z`,
        tone,
        `stroke="${tone}" stroke-width=".6"`,
      )
    })
    .join('')
  const cap = `M${lower.map(p => p.map(r).join(' ')).join('L')}Z`
  // Shrinks the bow around its middle height, so a rim of the cap stays visible: heights 27 and 0
  // become about 23.5 and 3.5.
  const inner = arc.map(([x, z]) => view.point(x * 0.62 + 2, h, (z - t / 2) * 0.74 + t / 2))
  const band = `M${inner.map(p => p.map(r).join(' ')).join('L')}Z`
  const ribbed = inner
    .slice(1, -1)
    .map(([x, y], i) => (i % 2 ? '' : `M${r(x)} ${r(y)}l3.6 -1.4`))
    .join('')
  const face =
    rect(0, 0, w, h, cloth) +
    rect(0, 0, w, h, `url(#${id}linen)`) +
    rect(11, 0, 5, h, DUSK, 'opacity=".28"') +
    rect(16, 0, 1.6, h, SUN, 'opacity=".22"') +
    rect(0, 0, w, h, `url(#${id}fall)`) +
    `<g fill="none" stroke="${gold}"><rect x="30" y="14" width="${w - 44}" height="${h - 28}" stroke-width="1.6"/><rect x="35" y="19" width="${w - 54}" height="${h - 38}" stroke-width=".8"/></g>` +
    column(30 + (w - 44) / 2, 42, 37, gold, title, 1.3)
  return (
    shadow(id, view, w, h) +
    // Boards that stand out over the paper
    view.foot(
      h,
      t,
      rect(0, 0, w, t, mix(cloth, DUSK, 0.55)) +
        rect(2, 3.4, w - 7, t - 6.8, '#f3e6c8') +
        `<g transform="translate(2 3.4)">${leaves(w - 7, t - 6.8, 2.1)}</g>` +
        rect(2, 3.4, w - 7, 2.6, DUSK, 'opacity=".22"') +
        rect(0, 0, w, 3.4, mix(cloth, SUN, 0.08)) +
        rect(0, t - 3.4, w, 3.4, mix(cloth, DUSK, 0.3)),
    ) +
    strips +
    path(cap, mix(cloth, DUSK, 0.5)) +
    path(band, '#efdcb4') +
    stroke(ribbed, '#b5452c', 1.1) +
    view.flat(t, face) +
    lit(id, view, w, h, t)
  )
}

const SCALE = 0.8

/** A book that lies on a table in window light, so that its binding faces the reader. */
export function binding(kind: 'thread' | 'hard', title: string, cloth?: string) {
  const isThread = kind === 'thread'
  const [x, y] = isThread ? [4, 28] : [22, 14]
  const book = isThread
    ? threadBound(kind, title, cloth ?? '#2f4a73')
    : hardcover(kind, title, cloth ?? '#7c3026')
  // The light is reused inside a group that is moved and scaled, so scaling by 1 / .8 = 1.25 and
  // moving back by x and y cancel the group's transform. What remains is a shift of 8 to the left
  // and up, which sets the light on the raised cover off from that on the table.
  const light = `<g clip-path="url(#${kind}face)" style="mix-blend-mode:soft-light"><use href="#${kind}light" transform="scale(${1 / SCALE}) translate(${-x! - 8} ${-y! - 8})" opacity=".9"/></g>`
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 260" width="640" height="520" preserveAspectRatio="xMidYMid slice">${table(kind)}<g transform="translate(${x} ${y}) scale(${SCALE})">${book}${light}</g></svg>`
}
