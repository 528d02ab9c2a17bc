/** Colours of the app's look. */
export const tone = {
  brand: '#ffaa50',
  strong: '#f86e04',
  seal: '#7e1100',
  ink: '#222222',
  quiet: '#b9ab95',
  line: '#e2d3b8',
  paper: '#fbf3e0',
  cream: '#fdf6ea',
  card: '#ffffff',
}

const GRADIENT = `<linearGradient id="g" x2="1" y2="1"><stop stop-color="${tone.brand}"/><stop offset="1" stop-color="${tone.strong}"/></linearGradient>`

export const escapeText = (text: string) => text.replace(/[&<>"']/g, sign => `&#${sign.charCodeAt(0)};`)

export const svg = (width: number, height: number, body: string, extra = '') =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}"${extra}><defs>${GRADIENT}</defs>${body}</svg>`

export const rect = (x: number, y: number, w: number, h: number, fill: string, r = 0, more = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" ${more}/>`

export const circle = (x: number, y: number, r: number, fill: string, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" ${more}/>`

export const path = (d: string, fill = 'none', more = '') => `<path d="${d}" fill="${fill}" ${more}/>`

/** Strokes that share a colour and a width. */
export const lines = (colour: string, width: number, body: string) =>
  `<g fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${body}</g>`

export const label = (x: number, y: number, size: number, fill: string, text: string, more = '') =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${fill}" text-anchor="middle" font-family="Songti SC, Noto Serif CJK SC, serif" ${more}>${escapeText(text)}</text>`

/** A thread-bound book: bound at the right, its title on a slip at the upper left. */
export function book(x: number, y: number, w: number, cloth = '#2f4a73', title = '族谱') {
  const h = w * 1.4
  const slip = [...title]
    .map((sign, i) => label(x + w * 0.26, y + h * (0.2 + i * 0.1), w * 0.13, tone.ink, sign))
    .join('')
  return (
    rect(x + w * 0.05, y + h * 0.04, w, h, 'rgb(80 50 20 / 12%)', w * 0.04) +
    rect(x, y, w, h, cloth, w * 0.04) +
    rect(x + w * 0.9, y, w * 0.1, h, 'rgb(0 0 0 / 25%)', w * 0.03) +
    lines(
      'rgb(255 255 255 / 60%)',
      w * 0.012,
      `<path d="M${x + w * 0.85} ${y + h * 0.05}v${h * 0.9}" stroke-dasharray="${w * 0.05} ${w * 0.03}"/>`,
    ) +
    rect(x + w * 0.12, y + h * 0.08, w * 0.28, h * 0.62, tone.paper, 2, `stroke="#c8a968"`) +
    slip
  )
}

/** The app's sign: a small family tree. */
export const tree = (x: number, y: number, size: number, colour: string) => {
  const s = size / 64
  return `<g transform="translate(${x} ${y}) scale(${s})">${lines(
    colour,
    3.6,
    '<circle cx="32" cy="17" r="6"/><circle cx="16" cy="46" r="6"/><circle cx="32" cy="46" r="6"/><circle cx="48" cy="46" r="6"/><path d="M32 23v17M16 40v-8h32v8"/>',
  )}</g>`
}

export const logo = (x: number, y: number, size: number) =>
  rect(x, y, size, size, 'url(#g)', size * 0.24) + tree(x, y, size, '#fff')

/** Numbers that look random and are always the same for one seed. */
export function dice(seed: number) {
  let state = (seed * 2654435761 + 12345) >>> 0
  return (sides: number) => {
    state = (Math.imul(state ^ (state >>> 15), 2246822519) + 0x9e3779b9) >>> 0
    return ((state ^ (state >>> 13)) >>> 0) % sides
  }
}

export const pick = <T>(list: readonly T[], n: number) => list[n % list.length]!
