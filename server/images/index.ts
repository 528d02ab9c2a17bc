import { named, neutral } from './named'
import { portrait } from './people'
import { page, scene } from './scenes'
import { circle, lines, pick, rect, svg } from './shapes'

const metals = ['#c98a4a', '#6f9a6a', '#d8a13c', '#7a86b8', '#c76a6a', '#d2a13c', '#b8301f', '#5b8fa0']

/** A ring to lay around a portrait. */
const frame = (n: number) =>
  svg(
    200,
    200,
    lines(pick(metals, n), 9, '<circle cx="100" cy="100" r="84"/>') +
      Array.from({ length: 4 + (n % 5) }, (_, i, all = 4 + (n % 5)) => {
        const angle = (i / all) * 2 * Math.PI - Math.PI / 2
        return circle(
          100 + 84 * Math.cos(angle),
          100 + 84 * Math.sin(angle),
          9,
          pick(metals, n + 2),
          'stroke="#fff" stroke-width="3"',
        )
      }).join(''),
  )

const signs = [
  'M100 160V50M100 90q-30-6-34-34 30 2 34 34M100 120q30-6 34-34-30 2-34 34',
  'M50 130q50-80 96-60M70 130q20-50 76-60M146 70l20-8-14 18M90 130v26M110 128v28',
  'M100 100c-10-40 20-40 10-4 36-18 40 12 6 14 26 26-2 42-16 10-14 32-42 16-16-10-34-2-30-32 16-10Z',
  'M30 150 80 70l30 44 20-28 44 64Z',
  'M100 160v-50M60 110a40 34 0 1 1 80 0ZM84 110v24M118 110v20',
  'M60 150c0-50 20-50 40-50s40-10 40-40M100 100l-30-20M140 60l22 4M90 150v-34',
  'M50 100c30-40 70-40 100 0-30 40-70 40-100 0ZM50 100 28 76v48ZM120 92h.1',
  'M100 150c-40 0-50-30-30-44-14-26 14-40 30-22 16-18 44-4 30 22 20 14 10 44-30 44ZM100 110v.1',
]

/** A drawn avatar for those who show no photo. */
const avatar = (n: number) =>
  svg(
    200,
    200,
    rect(0, 0, 200, 200, pick(metals, n)) + lines('#fff8ec', 8, `<path d="${pick(signs, n - 1)}"/>`),
  )

const numbered: [RegExp, (n: number, kind: string) => string][] = [
  [/^sample\/portrait-([mf])-(\d+)$/, (n, sex) => portrait(sex === 'f' ? 'f' : 'm', n)],
  [/^sample\/(scene)-(\d+)$/, scene],
  [/^sample\/(page)-(\d+)$/, page],
  [/^sample\/(frame)-(\d+)$/, frame],
  [/^sample\/(avatar)-(\d+)$/, avatar],
]

/** Whether a picture was drawn for this very path, whatever its ending. */
export const isDrawn = (path: string) => find(path) !== undefined

function find(path: string): (() => string) | undefined {
  const name = path.replace(/^\/?(images\/)?/, '').replace(/(@2x)?\.\w+$/, '')
  if (Object.hasOwn(named, name)) return named[name]
  for (const [pattern, draw] of numbered) {
    const [, kind = '', n] = pattern.exec(name) ?? []
    if (n) return () => draw(Number(n) % 10_000, kind)
  }
  return undefined
}

/** The picture for a path of the image host, as SVG. */
export const drawPicture = (path: string) => (find(path) ?? (() => neutral(path)))()
