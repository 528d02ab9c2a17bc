/** Shapes, colours and light that every photo shares. */

export const r1 = n => Math.round(n * 10) / 10
const rgb = c => [1, 3, 5].map(i => parseInt(c.slice(i, i + 2), 16))
const hex = v =>
  '#' +
  v
    .map(n =>
      Math.round(Math.min(255, Math.max(0, n)))
        .toString(16)
        .padStart(2, '0'),
    )
    .join('')
export const mix = (a, b, t) => hex(rgb(a).map((v, i) => v + (rgb(b)[i] - v) * t))

/** A colour that gives light itself, or comes from the mood: it is not toned again. */
export const own = c => `rgb(${rgb(c).join(',')})`

/** Numbers that look random and are always the same for one seed. */
export const dice = seed => {
  let state = (seed * 2654435761 + 12345) >>> 0
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0
    return state / 4294967296
  }
}

export const path = (d, fill = 'none', more = '') => `<path d="${d}" fill="${fill}"${more && ' ' + more}/>`
export const line = (d, colour, width = 2, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"${more && ' ' + more}/>`
export const rect = (x, y, w, h, fill, r = 0, more = '') =>
  `<rect x="${r1(x)}" y="${r1(y)}" width="${r1(w)}" height="${r1(h)}"${r ? ` rx="${r}"` : ''} fill="${fill}"${more && ' ' + more}/>`
export const oval = (x, y, a, b, fill, more = '') =>
  `<ellipse cx="${r1(x)}" cy="${r1(y)}" rx="${r1(a)}" ry="${r1(b)}" fill="${fill}"${more && ' ' + more}/>`
export const dot = (x, y, r, fill, more = '') =>
  `<circle cx="${r1(x)}" cy="${r1(y)}" r="${r1(r)}" fill="${fill}"${more && ' ' + more}/>`
export const at = (x, y, s, body, turn = 0) =>
  `<g transform="translate(${r1(x)} ${r1(y)})${turn ? ` rotate(${turn})` : ''}${s === 1 ? '' : ` scale(${s})`}">${body}</g>`
export const flip = (x, body) => `<g transform="matrix(-1 0 0 1 ${2 * x} 0)">${body}</g>`
export const group = (more, body) => `<g ${more}>${body}</g>`
export const many = (n, draw) => Array.from({ length: n }, (_, i) => draw(i)).join('')

/** Room for what a drawing defines once and names often. */
export class Sheet {
  defs = new Map()
  constructor(key) {
    this.key = key
  }
  /** Defines something under a name, once; gives its reference. */
  def(name, body) {
    const id = `${this.key}-${name}`
    if (!this.defs.has(id)) this.defs.set(id, body(id))
    return `url(#${id})`
  }
  /** A fill that changes from top to bottom, or along another way. */
  fade(name, stops, way = 'x2="0" y2="1"') {
    return this.def(
      name,
      id => `<linearGradient id="${id}" ${way}>${stops.map(stop).join('')}</linearGradient>`,
    )
  }
  halo(name, stops, way = '') {
    return this.def(
      name,
      id => `<radialGradient id="${id}" ${way}>${stops.map(stop).join('')}</radialGradient>`,
    )
  }
  blur(size) {
    return `filter="${this.def(`b${size}`.replace('.', '_'), id => `<filter id="${id}" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="${size}"/></filter>`)}"`
  }
  /** One colour, turned to the light: it comes from the upper left. */
  lit(c, strength = 1) {
    return this.fade(
      `l${strength === 1 ? '' : strength * 10}${c.slice(1)}`,
      [
        [0, mix(c, '#fff0cf', 0.3 * strength)],
        [0.22, mix(c, '#fff0cf', 0.06 * strength)],
        [0.55, c],
        [1, mix(c, '#3a2033', 0.3 * strength)],
      ],
      'x2="1" y2=".35"',
    )
  }
}
const stop = ([o, c, a]) =>
  `<stop offset="${o}" stop-color="${c}"${a === undefined ? '' : ` stop-opacity="${a}"`}/>`
