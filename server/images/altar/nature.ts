import { n1, rolls, sheet, smooth, type Point } from './pen'

/** Landscape pieces. Each takes a seed and always draws the same. */

/** Smooth noise along a line: a few octaves of interpolated dice. */
export function noise(seed: number, octaves = 4, fall = 0.5) {
  const roll = rolls(seed)
  const rows = Array.from({ length: octaves }, () => Array.from({ length: 64 }, () => roll() * 2 - 1))
  return (x: number) => {
    let sum = 0,
      amp = 1,
      f = 1,
      all = 0
    for (const row of rows) {
      const p = x * f,
        i = Math.floor(p),
        t = p - i,
        s = t * t * (3 - 2 * t)
      sum += amp * (row[((i % 64) + 64) % 64]! * (1 - s) + row[(((i + 1) % 64) + 64) % 64]! * s)
      all += amp
      amp *= fall
      f *= 2
    }
    return sum / all
  }
}

/** The outline of a hill range, closed at `foot`. `wood` is the height of the trees that roughen it. */
interface Range {
  seed: number
  y: number
  rise: number
  foot: number
  scale?: number
  wood?: number
  peak?: (x: number) => number
  step?: number
}
export function ridge({ seed, y, rise, foot, scale = 260, wood = 0, peak = () => 0, step = 10 }: Range) {
  const [from, to] = [-20, 770]
  const big = noise(seed, 3, 0.42),
    small = noise(seed + 7, 2)
  const pts: Point[] = []
  const roll = rolls(seed + 3)
  for (let x = from; x <= to; x += step)
    pts.push([x, y - rise * big(x / scale) - peak(x) - wood * (0.5 + small(x / 14)) * (0.6 + roll() * 0.6)])
  return `${smooth(pts)}V${foot}H${from}Z`
}

/**
 * Needles of a pine, as three paths from dark to lit. Every cushion [x, y, rx, ry] is flat below and rounded above;
 * `sun` is the direction in which needles catch the light.
 */
export type Cushion = [x: number, y: number, rx: number, ry: number]
export function needles(cushions: Cushion[], { seed = 3, l = 15, room = 7.5 } = {}) {
  const roll = rolls(seed)
  const sun: Point = [0.35, -0.9]
  const tones: [string, string, string] = ['', '', '']
  for (const [cx, cy, rx, ry] of cushions)
    for (let i = 0, n = Math.round((rx * ry) / room); i < n; i++) {
      const a = roll() * Math.PI * 2,
        d = roll() ** 0.55
      const x = Math.cos(a) * rx * d,
        y = Math.sin(a) * ry * d * (Math.sin(a) > 0 ? 0.45 : 1)
      const out = (x / rx) * 1.15 + (roll() - 0.5) * 1.3,
        r = l * (0.55 + roll() * 0.5)
      const dx = Math.sin(out) * r,
        dy = -Math.cos(out) * r * 0.8
      const lit = (x / rx) * sun[0] + (y / ry) * sun[1] + (roll() - 0.5) * 0.7
      tones[lit > 0.62 ? 2 : lit > 0.12 ? 1 : 0] += `M${n1(cx + x)} ${n1(cy + y)}l${n1(dx)} ${n1(dy)}`
    }
  return tones
}

/** Grass along a line: each blade bends its own way. `line` gives the ground at x. */
interface Blades {
  seed: number
  from: number
  to: number
  line: (x: number) => number
  h?: number
  n?: number
  lean?: number
  w?: number
}
export function grass({ seed, from, to, line, h = 30, n = 200, lean = 0.2, w = 2.4 }: Blades) {
  const roll = rolls(seed)
  let d = ''
  for (let i = 0; i < n; i++) {
    const x = from + (to - from) * roll(),
      y = line(x),
      l = h * (0.45 + roll() * 0.65)
    const b = (lean + (roll() - 0.5) * 1.1) * l
    d += `M${n1(x)} ${Math.round(y)}q${n1(b * 0.2)} ${n1(-l * 0.6)} ${n1(b)} ${n1(-l)}q${n1(w - b * 0.7)} ${n1(l * 0.5)} ${n1(w - b)} ${n1(l)}`
  }
  return d
}

/** A bank of mist, wider than the screen so that it can travel; `thin` draws it out into streaks of cloud. */
export function mist(tone: string, seed: number, thin = 1) {
  const roll = rolls(seed)
  const puffs = Array.from({ length: 13 }, (_, i) => {
    const [x, y] = [i * 92 - 60 + roll() * 50, 60 + (roll() - 0.5) * 44]
    const [rx, ry] = [(90 + roll() * 110) / thin ** 0.3, (12 + roll() * 20) * thin]
    return `<ellipse cx="${n1(x)}" cy="${n1(y)}" rx="${n1(rx)}" ry="${n1(ry)}" opacity="${n1(0.4 + roll() * 0.5)}"/>`
  }).join('')
  const soft = `<filter id="m" x="-10%" y="-100%" width="120%" height="300%" color-interpolation-filters="sRGB"><feGaussianBlur stdDeviation="${n1(17 / thin ** 0.4)} ${n1(11 * thin)}"/></filter>`
  return sheet(`${soft}<g fill="${tone}" filter="url(#m)">${puffs}</g>`, { width: 1050, height: 120 })
}
