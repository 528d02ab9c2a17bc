/*
 * Draws smoke as 34 thin lines, each through 47 points that rise from y = 680 to about 20; side
 * places a line across the band, turn rotates the band, and faint strokes grow brighter where they
 * overlap.
 */
import { sheet, smooth, type Point } from './pen'

/** Smoke: hairlines between two edges of a turning band. Where the band stands edge-on they gather and it shines. */
function wisp(phase: number, drift: number, tone: string) {
  const LINES = 34
  const lines = Array.from({ length: LINES }, (_, k) => {
    const side = (k / (LINES - 1)) * 2 - 1
    const points = Array.from({ length: 47 }, (_, i): Point => {
      const s = i / 46
      const width = 3 + 46 * s ** 1.4
      const turn = phase + 1.5 * s * Math.PI * 2
      // Drift sets in after 12% of the height; max keeps the power off negative numbers, which
      // would give NaN. At the top, drift 230 and phase .6 lean about 255.
      const lean = drift * Math.max(0, (s - 0.12) / 0.88) ** 1.5 + 26 * Math.sin(s * 7 + phase) * s
      return [
        150 + lean + side * width * Math.cos(turn + side * 0.35),
        680 - 660 * s + side * width * 0.42 * Math.sin(turn) * s,
      ]
    })
    return `<path d="${smooth(points)}"/>`
  })
  return sheet(
    `<linearGradient id="s" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="680"><stop stop-color="${tone}" stop-opacity="0"/><stop offset=".3" stop-color="${tone}" stop-opacity=".7"/><stop offset="1" stop-color="${tone}"/></linearGradient><g fill="none" stroke="url(#s)" stroke-width="1.3" stroke-opacity=".09" stroke-linecap="round">${lines.join('')}</g>`,
    { width: 480, height: 680 },
  )
}

export const smokePictures = {
  'app2/sacrifice/smoke-1': () => wisp(0.6, 230, '#fff6e6'),
  'app2/sacrifice/smoke-2': () => wisp(2.2, 170, '#fff6e6'),
}
