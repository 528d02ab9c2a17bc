import { own, Sheet } from './kit.js'

/**
 * The hour and the weather of a photo. White is multiplied by `light`, black by `dark`, then `lift` is added to what is
 * dark; `colour` keeps more or less of the hues; `sky` runs from the top to the horizon.
 */
export const moods = {
  day: {
    sky: ['#8fbfd6', '#c4dfe2', '#f3f1dd'],
    sun: '#fff6d8',
    haze: '#e6eee2',
    light: [1.02, 1, 0.95],
    dark: [0.96, 0.96, 1],
    colour: 1.02,
    lift: [0, 0, 0],
  },
  gold: {
    sky: ['#d79a78', '#f6c58f', '#ffedc4'],
    sun: '#fff0be',
    haze: '#f8dcb0',
    light: [1.08, 0.95, 0.74],
    dark: [0.92, 0.74, 0.74],
    colour: 1,
    lift: [10, 0, 4],
  },
  mist: {
    sky: ['#a9bdbb', '#cbd6cf', '#e9ebe0'],
    sun: '#f7f6ea',
    haze: '#dfe6dd',
    light: [0.97, 1, 0.97],
    dark: [0.92, 1, 1.04],
    colour: 0.78,
    lift: [14, 20, 22],
  },
  dusk: {
    sky: ['#5c5f8c', '#b98a9c', '#ffc79a'],
    sun: '#ffd9a0',
    haze: '#d3a3a0',
    light: [0.98, 0.8, 0.74],
    dark: [0.66, 0.58, 0.8],
    colour: 0.98,
    lift: [10, 4, 18],
  },
  night: {
    sky: ['#131c38', '#26355c', '#4d5f86'],
    sun: '#dfe6f4',
    haze: '#3c4c72',
    light: [0.6, 0.58, 0.68],
    dark: [0.44, 0.46, 0.72],
    colour: 0.9,
    lift: [4, 6, 18],
  },
  lamp: {
    sky: ['#3a2a3c', '#6d4740', '#c98a5a'],
    sun: '#ffd890',
    haze: '#a8704e',
    light: [1.06, 0.86, 0.6],
    dark: [0.74, 0.46, 0.44],
    colour: 0.96,
    lift: [14, 4, 8],
  },
  old: {
    sky: ['#b7a583', '#d3c3a0', '#ebdfc2'],
    sun: '#f4ead0',
    haze: '#dccdac',
    light: [1, 0.93, 0.78],
    dark: [0.84, 0.72, 0.56],
    colour: 0,
    lift: [34, 26, 16],
  },
}

/** Turns every colour of a drawing into the mood's. What gives light itself is not written as a hex value and stays. */
export function toned(svg, mood) {
  const m = moods[mood]
  const seen = new Map()
  // A print has no lamps.
  if (!m.colour)
    svg = svg.replace(
      /rgb\((\d+),(\d+),(\d+)\)/g,
      (_, ...v) =>
        `#${v
          .slice(0, 3)
          .map(n => (+n).toString(16).padStart(2, '0'))
          .join('')}`,
    )
  return svg.replace(/#[0-9a-f]{6}\b/gi, c => {
    if (!seen.has(c)) {
      const v = [1, 3, 5].map(i => parseInt(c.slice(i, i + 2), 16))
      const grey = v[0] * 0.3 + v[1] * 0.59 + v[2] * 0.11
      const t = grey / 255
      const out = v.map(
        (a, i) =>
          (grey + (a - grey) * m.colour) * (m.dark[i] + (m.light[i] - m.dark[i]) * t) + m.lift[i] * (1 - t),
      )
      seen.set(
        c,
        '#' +
          out
            .map(a =>
              Math.round(Math.min(255, Math.max(0, a)))
                .toString(16)
                .padStart(2, '0'),
            )
            .join(''),
      )
    }
    return seen.get(c)
  })
}

/** Draws a part in a mood of its own, such as faces near a lantern at night. */
export function under(k, mood, draw) {
  const sheet = new Sheet(`${k.key}${mood}`)
  const keep = text => toned(text, mood).replace(/#[0-9a-f]{6}\b/gi, own)
  const body = keep(draw(sheet))
  for (const [id, def] of sheet.defs) k.defs.set(id, keep(def))
  return body
}
