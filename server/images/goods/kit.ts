import { mix } from '../colour'

/** One stage, one light and the kinds of bodies from which every still life is made. */

export const SUN = '#fff4dc'
export const DUSK = '#2b1a10'
/** One colour gives the lit, the plain and the shaded side. Light is warm, shade is brown, never black. */
export const tones = (c: string) => ({
  lit: mix(c, SUN, 0.2),
  self: c,
  shade: mix(c, DUSK, 0.26),
  deep: mix(c, DUSK, 0.46),
})

export const walls = {
  rice: '#efe5d4',
  apricot: '#f5e2c6',
  lotus: '#efdcd3',
  bamboo: '#dde3d2',
  sky: '#d5dfe0',
  mist: '#e2dfd9',
}
export const cloths = {
  indigo: '#34517c',
  madder: '#8e4032',
  moss: '#55705a',
  tea: '#8a6544',
  plum: '#67566d',
  ochre: '#bb8a45',
  lake: '#4d7880',
}
export const PAPER = '#fbf4e4'
export const ORANGE = '#f58a2e'

export type Tones = ReturnType<typeof tones>

export const r1 = (n: number) => Math.round(n * 10) / 10
export const rect = (x: number, y: number, w: number, h: number, fill: string, r = 0, more = '') =>
  `<rect x="${r1(x)}" y="${r1(y)}" width="${r1(w)}" height="${r1(h)}" rx="${r}" fill="${fill}" ${more}/>`
export const oval = (x: number, y: number, a: number, b: number, fill: string, more = '') =>
  `<ellipse cx="${r1(x)}" cy="${r1(y)}" rx="${r1(a)}" ry="${r1(b)}" fill="${fill}" ${more}/>`
export const path = (d: string, fill = 'none', more = '') => `<path d="${d}" fill="${fill}" ${more}/>`
export const line = (d: string, colour: string, width = 1, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`
export const at = (x: number, y: number, body: string, s = 1, turn = 0) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${s})">${body}</g>`
export const SERIF = `font-family="Songti SC, Noto Serif CJK SC, serif" font-weight="700" text-anchor="middle"`
export const column = (x: number, top: number, size: number, fill: string, text: string, step = 1.14) =>
  [...text]
    .map(
      (t, i) =>
        `<text x="${x}" y="${r1(top + size * (0.88 + i * step))}" font-size="${size}" fill="${fill}" ${SERIF}>${t}</text>`,
    )
    .join('')

/** How far a body goes back, for one unit of depth. */
export const back = (d: number) => [d * 0.5, d * -0.42] as const

/** Stands on its lower left corner. `face` draws on the front. */
export function slab(w: number, h: number, d: number, c: Tones, face = '', side = c.shade, top = c.lit) {
  const [x, y] = back(d)
  return (
    path(`M0 ${-h}l${x} ${y}h${w}l${-x} ${-y}Z`, top) +
    path(`M${w} 0l${x} ${y}v${-h}l${-x} ${-y}Z`, side) +
    `<g transform="translate(0 ${-h})">${rect(0, 0, w, h, c.self)}${face}</g>`
  )
}

/** A body that was turned on a wheel: light runs down its left side. */
export const turned = (id: string, c: Tones, d: string) =>
  `<linearGradient id="${id}"><stop stop-color="${c.self}"/><stop offset=".26" stop-color="${c.lit}"/><stop offset=".62" stop-color="${c.self}"/><stop offset=".9" stop-color="${c.shade}"/><stop offset="1" stop-color="${mix(c.shade, c.lit, 0.25)}"/></linearGradient>` +
  path(d, `url(#${id})`)

/** Words on paper, one under the other: the only writing in a picture. */
export const slip = (x: number, y: number, size: number, title: string) => {
  const [a, h] = [size * 1.56, title.length * size * 1.18 + size * 0.86]
  return (
    rect(x - a / 2 + 1, y + 1.4, a, h, DUSK, 0, 'opacity=".3"') +
    rect(x - a / 2, y, a, h, PAPER) +
    rect(x - a / 2 + 2, y + 2, a - 4, h - 4, 'none', 0, 'stroke="#c9a468" stroke-width=".8"') +
    column(x, y + size * 0.42, size, '#2b2019', title, 1.18)
  )
}

export const TABLE = 284

/** Everything of a picture that never changes but for its hue. */
export function stage(wall: string, wood: string) {
  const t = tones(wood)
  return (
    `<defs>` +
    `<linearGradient id="wall" x2=".9" y2="1"><stop stop-color="${mix(wall, '#ffffff', 0.45)}"/><stop offset="1" stop-color="${mix(wall, '#6b4a2c', 0.14)}"/></linearGradient>` +
    `<linearGradient id="table" x2="0" y2="1"><stop stop-color="${t.lit}"/><stop offset="1" stop-color="${t.self}"/></linearGradient>` +
    `<linearGradient id="fall" x2="1" y2="1"><stop stop-color="${SUN}" stop-opacity=".26"/><stop offset=".5" stop-color="${SUN}" stop-opacity="0"/><stop offset="1" stop-color="${DUSK}" stop-opacity=".2"/></linearGradient>` +
    `<pattern id="linen" width="5" height="5" patternUnits="userSpaceOnUse"><path d="M0 1.2h5M0 3.7h5" stroke="#fff" stroke-opacity=".055" stroke-width="1.1"/><path d="M1.2 0v5M3.7 0v5" stroke="#000" stroke-opacity=".07" stroke-width="1.1"/></pattern>` +
    `<filter id="soft" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="1.6"/></filter>` +
    `<filter id="blur" x="-40%" y="-40%" width="180%" height="180%"><feGaussianBlur stdDeviation="7"/></filter>` +
    `</defs>` +
    rect(0, 0, 600, 400, 'url(#wall)') +
    `<g fill="#fffaf0" opacity=".46" filter="url(#soft)"><path d="M70 0h92l118 ${TABLE}h-92ZM176 0h92l118 ${TABLE}h-92Z"/></g>` +
    rect(0, TABLE, 600, 400 - TABLE, 'url(#table)') +
    `<g fill="#fff6e2" opacity=".34" filter="url(#soft)"><path d="M188 ${TABLE}h92l70 116h-96ZM294 ${TABLE}h92l78 116h-96Z"/></g>` +
    line(
      `M0 ${TABLE + 34}q150-5 300 0t300-2M0 ${TABLE + 74}q200 6 380 0t220 3`,
      t.shade,
      0.8,
      'opacity=".22"',
    ) +
    rect(0, TABLE, 600, 1.6, SUN, 0, 'opacity=".6"') +
    `<linearGradient id="edge" x2="0" y2="1"><stop stop-color="${DUSK}" stop-opacity=".0"/><stop offset="1" stop-color="${DUSK}" stop-opacity=".12"/></linearGradient>` +
    rect(0, TABLE - 26, 600, 26, 'url(#edge)')
  )
}

/** What a thing of this width and height leaves on the wall and on the table. `foot` is where it touches the table. */
export const shadow = (
  x: number,
  y: number,
  w: number,
  h: number,
  d = 14,
  foot: 'flat' | 'round' | 'own' = h ? 'flat' : 'round',
) =>
  `<g fill="#4a2f1a" filter="url(#blur)">` +
  (h
    ? `<path opacity=".26" d="M${x + 10} ${TABLE}L${x + d + 24} ${y - h + 22}H${x + w + d + 26}L${x + w + d + 30} ${TABLE}Z"/>`
    : '') +
  `<path opacity=".34" d="M${x - 2} ${y + 2}H${x + w}L${x + w + 54} ${y - 12}L${x + w + 20} ${y - 20}H${x + 10}Z"/></g>` +
  (foot === 'flat' ? rect(x, y - 1.2, w + 4, 3, '#3a2211', 1.5, 'opacity=".55" filter="url(#soft)"') : '') +
  (foot === 'round'
    ? oval(x + w / 2 + 2, y - 1, w / 2, 3, '#3a2211', 'opacity=".5" filter="url(#soft)"')
    : '')
