import { lines, path, rect, svg } from './shapes'

const signs = (places: [sign: string, x: number, y: number][], size: number, fill: string) =>
  `<g font-family="Songti SC, Noto Serif CJK SC, serif" font-weight="700" text-anchor="middle" font-size="${size}" fill="${fill}">${places
    .map(([sign, x, y]) => `<text x="${x}" y="${y + size * 0.36}">${sign}</text>`)
    .join('')}</g>`

/** The lacquered board over a hall's door. It is read from right to left. */
export const plaque = (name: string) =>
  svg(
    200,
    150,
    `<linearGradient id="lacquer" x2="0" y2="1"><stop stop-color="#3b1d16"/><stop offset="1" stop-color="#24110d"/></linearGradient>` +
      rect(0, 0, 200, 150, '#965430') +
      lines('#7c4023', 3, 'M0 24h200M0 126h200') +
      rect(0, 0, 200, 16, '#7a3c22') +
      rect(0, 134, 200, 16, '#7a3c22') +
      rect(14, 39, 176, 80, 'rgb(40 15 5 / 35%)', 4) +
      rect(12, 34, 176, 80, '#d2a04e', 4) +
      rect(18, 40, 164, 68, 'url(#lacquer)', 2) +
      signs(
        [...name].reverse().map((sign, i, { length }) => [sign, 100 + (i - (length - 1) / 2) * 52, 74]),
        44,
        '#ffdf8c',
      ),
  )

/** A saying, cut into a seal: four words in a square, read down from the upper right. */
export function seal(saying: string) {
  const isShort = saying.length < 4
  const [width, size] = isShort ? [62, 46] : [112, 48]
  const places = [...saying].map((sign, i): [string, number, number] => [
    sign,
    isShort ? 100 : i < 2 ? 125 : 75,
    i % 2 ? 100 : 50,
  ])
  return svg(
    200,
    150,
    rect(0, 0, 200, 150, '#f5ecd9') +
      lines('#e6d8bd', 2, 'M22 0v150M178 0v150') +
      path(
        `M${100 - width / 2} 21q${width / 2}-4 ${width} 1 3 53 0 107-${width / 2} 3-${width} 0-4-52 0-108Z`,
        '#b0331f',
      ) +
      signs(places, size, '#fdf4e4'),
  )
}

/** The names of generations as a genealogy prints them, in columns of four from right to left. */
export const verse = (words: string) =>
  svg(
    200,
    150,
    rect(0, 0, 200, 150, '#efe3c6') +
      lines('#3a2c20', 5, 'M16 8h168v134H16Z') +
      lines('#8a765a', 1.5, 'M58 11v128M100 11v128M142 11v128') +
      signs(
        [...words].map((word, i) => [word, 163 - Math.floor(i / 4) * 42, 28 + (i % 4) * 31.5]),
        28,
        '#2a1f17',
      ),
  )
