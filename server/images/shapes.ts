export const svg = (width: number, height: number, body: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${body}</svg>`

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

/** Characters one under the other, from the given top. */
const column = (x: number, top: number, size: number, text: string) =>
  [...text]
    .map(
      (sign, i) =>
        `<text x="${x}" y="${top + size * (0.9 + i * 1.16)}" font-size="${size}" fill="#222222" text-anchor="middle" font-family="Songti SC, Noto Serif CJK SC, serif">${sign}</text>`,
    )
    .join('')

/** A thread-bound book: bound at the right, its title on a slip at the upper left. */
export function book(x: number, y: number, w: number, cloth: string, title: string) {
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
    rect(x + w * 0.1, y + h * 0.07, w * 0.25, h * 0.62, '#fbf3e0', 2, 'stroke="#c8a968"') +
    column(x + w * 0.225, y + h * 0.1, Math.min(w * 0.16, (h * 0.48) / title.length), title)
  )
}

/** A cloud as painters of old drew it, 100 wide. */
export const cloud = (x: number, y: number, scale: number, colour: string) =>
  at(
    x,
    y,
    scale,
    lines(
      colour,
      4,
      'M4 44h92M16 44c-16-2-14-22 2-20 0-16 22-18 26-4 6-14 30-12 28 6 14-6 24 14 8 18M30 34c-8 0-8-10 0-10 5 0 6 6 2 7M58 34c-10 0-10-12 0-12 6 0 8 7 3 8',
    ),
  )

export const pick = <T>(list: readonly T[], n: number) => list[n % list.length]!
