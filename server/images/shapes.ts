/** Colours of the app's look. */
export const tone = {
  brand: '#ffaa50',
  strong: '#f86e04',
  seal: '#7e1100',
  ink: '#222222',
  line: '#e2d3b8',
  paper: '#fbf3e0',
  page: '#f7f5f2',
  card: '#ffffff',
  wood: '#8a6a42',
  gold: '#d8b35e',
}

/** A fill from one colour to another, down the shape or, slanting, across it. */
export const gradient = (id: string, from: string, to: string, slant = false) =>
  `<linearGradient id="${id}" x2="${slant ? 1 : 0}" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`

/** A whole picture. "url(#g)" is the app's own orange in every one. */
export const svg = (width: number, height: number, body: string, more = '') =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" ${more}>${gradient('g', tone.brand, tone.strong, true)}${body}</svg>`

/** For grounds that are pulled to the size of a box. */
export const STRETCH = 'preserveAspectRatio="none"'

export const rect = (x: number, y: number, w: number, h: number, fill: string, r = 0, more = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" ${more}/>`

export const circle = (x: number, y: number, r: number, fill: string, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" ${more}/>`

export const oval = (x: number, y: number, rx: number, ry: number, fill: string, more = '') =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}" ${more}/>`

export const path = (d: string, fill = 'none', more = '') => `<path d="${d}" fill="${fill}" ${more}/>`

/** Strokes that share a colour and a width; a body that is no markup is one path. */
export const lines = (colour: string, width: number, body: string) =>
  `<g fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${body.startsWith('<') ? body : path(body)}</g>`

export const at = (x: number, y: number, scale: number, body: string, turn = 0) =>
  `<g transform="translate(${x} ${y}) scale(${scale}) rotate(${turn})">${body}</g>`

/** The same shape at several places, each written as "x y" and perhaps a third number, such as its size. */
export const spots = (places: string, draw: (x: number, y: number, size: number, i: number) => string) =>
  places
    .split(',')
    .map((place, i) => {
      const [x = 0, y = 0, size = 1] = place.trim().split(' ').map(Number)
      return draw(x, y, size, i)
    })
    .join('')

/** The same shape repeated on a circle around the middle of a square of 200. */
export const around = (count: number, body: string, start = 0) =>
  Array.from(
    { length: count },
    (_, i) => `<g transform="rotate(${start + (i * 360) / count} 100 100)">${body}</g>`,
  ).join('')

const SERIF = 'font-family="Songti SC, Noto Serif CJK SC, serif"'

export const label = (x: number, y: number, size: number, fill: string, text: string, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${fill}" text-anchor="middle" ${SERIF} ${more}>${text}</text>`

/** Characters one under the other, from the given top. */
export const column = (x: number, top: number, size: number, fill: string, text: string, more = '') =>
  [...text].map((sign, i) => label(x, top + size * (0.9 + i * 1.16), size, fill, sign, more)).join('')

/** A thread-bound book: bound at the right, its title on a slip at the upper left. */
export function book(x: number, y: number, w: number, cloth = '#2f4a73', title = '族谱') {
  const h = w * 1.4
  return (
    rect(x + w * 0.05, y + h * 0.04, w, h, 'rgb(80 50 20 / 14%)', w * 0.04) +
    rect(x, y, w, h, cloth, w * 0.04) +
    rect(x + w * 0.92, y, w * 0.08, h, 'rgb(0 0 0 / 25%)', w * 0.03) +
    lines(
      'rgb(255 255 255 / 60%)',
      w * 0.012,
      `<path d="M${x + w * 0.87} ${y + h * 0.05}v${h * 0.9}" stroke-dasharray="${w * 0.05} ${w * 0.03}"/>`,
    ) +
    rect(x + w * 0.1, y + h * 0.07, w * 0.25, h * 0.62, tone.paper, 2, 'stroke="#c8a968"') +
    column(x + w * 0.225, y + h * 0.1, Math.min(w * 0.16, (h * 0.48) / title.length), tone.ink, title)
  )
}

/** The app's sign, on a square of 64. */
const sign = (colour: string) =>
  lines(
    colour,
    3.6,
    '<circle cx="32" cy="17" r="6"/><circle cx="16" cy="46" r="6"/><circle cx="32" cy="46" r="6"/><circle cx="48" cy="46" r="6"/><path d="M32 23v17M16 40v-8h32v8"/>',
  )

export const logo = (x: number, y: number, size: number) =>
  rect(x, y, size, size, 'url(#g)', size * 0.24) + at(x, y, size / 64, sign('#fff'))

/** The family as a growing tree, quiet enough to lie behind text. */
export const branches = (x: number, y: number, size: number, colour: string) =>
  at(
    x,
    y,
    size / 200,
    lines(
      colour,
      6,
      'M100 700V50M100 170c0-44-56-38-60-85M100 146c0-40 62-34 66-74M100 106c0-26-32-30-34-58M100 92c0-26 32-28 36-58' +
        spots(
          '100 38, 39 73, 167 60, 65 36, 137 22',
          (cx, cy) => `M${cx - 12} ${cy}a12 12 0 1 0 24 0 12 12 0 1 0-24 0`,
        ),
    ),
  )

/** A cloud as painters of old drew it, 100 wide. */
export const cloud = (x: number, y: number, scale: number, colour: string, width = 3) =>
  at(
    x,
    y,
    scale,
    lines(
      colour,
      width,
      'M4 44h92M16 44c-16-2-14-22 2-20 0-16 22-18 26-4 6-14 30-12 28 6 14-6 24 14 8 18M30 34c-8 0-8-10 0-10 5 0 6 6 2 7M58 34c-10 0-10-12 0-12 6 0 8 7 3 8',
    ),
  )

/** Rows of hills along the bottom of a picture, paler with their distance. */
export const hills = (w: number, h: number, height: number, colour: string, flip = false) =>
  [0.3, 0.55, 0.85]
    .map((depth, i) => {
      const top = h - height * (0.75 - i * 0.28)
      const rise = height * 0.42
      const row = `M0 ${top}q${w * 0.14}-${rise} ${w * 0.3}-${rise * 0.3}t${w * 0.32}-${rise * 0.2}t${w * 0.38} ${rise * 0.3}V${h}H0Z`
      const side = (i % 2 === 1) !== flip ? `transform="translate(${w}) scale(-1 1)"` : ''
      return path(row, '#fff', side) + path(row, colour, `opacity="${depth}" ${side}`)
    })
    .join('')

/** Numbers that look random and are always the same for one seed. */
export function dice(seed: number) {
  let state = (seed * 2654435761 + 12345) >>> 0
  return (sides: number) => {
    state = (Math.imul(state ^ (state >>> 15), 2246822519) + 0x9e3779b9) >>> 0
    return ((state ^ (state >>> 13)) >>> 0) % sides
  }
}

export const pick = <T>(list: readonly T[], n: number) => list[n % list.length]!
