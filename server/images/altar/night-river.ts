/*
 * Draws a night scene as separate layers that share one set of screen coordinates: sky and moon,
 * hills and water, three sheets of glints, mist and a paper lotus. `SHORE` is the line where sky
 * and water meet, and `MOON` places both the disc and its path of light. Chance comes from `rolls`
 * with fixed seeds, so each layer looks the same on every start, as long as the order of the dice
 * stays. The moonrise, river, glints and lotus are put together once on import; the mist is drawn
 * on request.
 */
import { mist, ridge } from './nature'
import { n1, rolls, sheet } from './pen'

/** A river mouth at night: the full moon, its path on the water, and lanterns that drift out towards it. */

const SHORE = 930
/**
 * The lower rim lies at 716 + 138 = 854, which is 76 above the shore.
 */
const MOON = { x: 375, y: 716, r: 138 }

/**
 * The sky reaches 10 units below the shore, so no gap can show where the water begins. The stains
 * of the moon come from noise whose red channel becomes opacity, 2.4 × red - 1.15, so they appear
 * only where red exceeds about 0.48; the composite keeps them inside the second circle.
 */
const moonrise = `
<defs>
<linearGradient id="night" x2="0" y2="1"><stop/><stop offset=".3" stop-color="#04080c"/><stop offset=".75" stop-color="#0c1a23"/><stop offset="1" stop-color="#1a2d36"/></linearGradient>
<radialGradient id="aura" gradientUnits="userSpaceOnUse" cx="${MOON.x}" cy="${MOON.y}" r="430"><stop offset=".28" stop-color="#c9dbd8" stop-opacity=".36"/><stop offset=".5" stop-color="#8fb0b6" stop-opacity=".14"/><stop offset="1" stop-color="#8fb0b6" stop-opacity="0"/></radialGradient>
<radialGradient id="disc" cx=".42" cy=".36" r=".72"><stop stop-color="#fffcf0"/><stop offset=".6" stop-color="#fbf1d6"/><stop offset="1" stop-color="#e2d5b4"/></radialGradient>
<filter id="seas" x="0" y="0" width="100%" height="100%"><feTurbulence type="fractalNoise" baseFrequency=".011" numOctaves="4" seed="14"/><feColorMatrix values="0 0 0 0 .5  0 0 0 0 .52  0 0 0 0 .5  2.4 0 0 0 -1.15"/><feComposite in2="SourceGraphic" operator="in"/></filter>
<filter id="m2"><feGaussianBlur stdDeviation="1.2"/></filter>
</defs>
<rect width="750" height="${SHORE + 10}" fill="url(#night)"/><rect width="750" height="${SHORE}" fill="url(#aura)"/>
<circle cx="${MOON.x}" cy="${MOON.y}" r="${MOON.r}" fill="url(#disc)" filter="url(#m2)"/><circle cx="${MOON.x}" cy="${MOON.y}" r="${MOON.r - 2}" filter="url(#seas)" opacity=".62"/>
`

/**
 * Deals the glints out at random to three strings, so that each becomes a layer of its own that
 * can be shown apart from the others.
 */
const light = (() => {
  const roll = rolls(33),
    layers: [string, string, string] = ['', '', '']
  // Four dice less their mean gather around 0 and stay within about ±1.82, which makes the path
  // dense in the middle and thin at its sides.
  const bell = () => (roll() + roll() + roll() + roll() - 2) / 1.1
  for (let y = SHORE + 5; y < 1268;) {
    // Full strength down to y = 1118, then fading to nothing at 1268, before the sheet ends at
    // 1284.
    const fade = Math.min(1, (1268 - y) / 150)
    // Nearness to the viewer: about 0.01 in the first row and 0.64 in the last. It widens the
    // path, the glints and the distance of rows alike.
    const s = (y - SHORE) / 530
    for (let i = 0; i < 11 + s * 9; i++) {
      const off = bell(),
        x = MOON.x + off * (96 + 120 * s),
        w = (6 + 40 * s) * (0.35 + roll()),
        h = 0.7 + 2.3 * s
      // A die is below 1, so the index is 0, 1 or 2. Glints further out than 1 keep an opacity
      // factor of 0.08 instead of going negative.
      layers[Math.floor(roll() * 3) as 0 | 1 | 2] +=
        `<ellipse cx="${n1(x)}" cy="${n1(y + (roll() - 0.5) * 5 * s)}" rx="${n1(w)}" ry="${n1(h)}" opacity="${(Math.max(0.08, 1 - Math.abs(off)) * (0.95 - s * 0.3) * fade).toFixed(2)}"/>`
    }
    // Rows lie about 3.5 apart at the shore and nearly 12 at the bottom.
    y += 3.4 + 13 * s
  }
  return layers
})()

/**
 * The peaks lift the hills near x = 60 and 690 and press them down near 380, which leaves the moon
 * a gap. The hills end 2 units below the shore and the water is painted over that edge.
 */
const river = `
<defs><linearGradient id="far1" gradientUnits="userSpaceOnUse" x1="0" y1="860" x2="0" y2="932"><stop stop-color="#0d1a22"/><stop offset="1" stop-color="#1b2e37"/></linearGradient><linearGradient id="deep" x2="0" y2="1"><stop stop-color="#20353e"/><stop offset=".12" stop-color="#11212a"/><stop offset=".5" stop-color="#070e13"/><stop offset="1" stop-color="#04070a"/></linearGradient></defs>
<path d="${ridge({ seed: 8, y: 902, rise: 12, foot: SHORE + 2, scale: 120, peak: (x: number) => 34 * Math.exp(-(((x - 60) / 110) ** 2)) + 26 * Math.exp(-(((x - 690) / 120) ** 2)) - 20 * Math.exp(-(((x - 380) / 130) ** 2)) })}" fill="url(#far1)"/>
<rect y="${SHORE}" width="750" height="694" fill="url(#deep)"/>
`

const ripples = (() => {
  const roll = rolls(6)
  let s = ''
  for (let i = 0; i < 17; i++) {
    // Runs from 0 to 1 inclusive, since 17 ellipses have 16 steps between them.
    const t = i / 16
    s += `<ellipse cx="${n1(50 + (roll() - 0.5) * 16)}" cy="${n1(106 + t * 78)}" rx="${n1((32 - t * 22) * (0.55 + roll() * 0.6))}" ry="${n1(2.3 - t)}" opacity="${((1 - t) * 0.72 + 0.06).toFixed(2)}"/>`
  }
  return `<g fill="#ffb565">${s}</g>`
})()
/**
 * Each petal grows from its root at 0, 0 up to 0, -l and is turned before `flat` presses the whole
 * fan down. The minus signs in the path are literal text, so `l` and `w` must be positive. Later
 * turns cover earlier ones.
 */
const petals = (turns: number[], l: number, w: number, fill: string, x: number, y: number, flat = 1) =>
  turns
    .map(
      a =>
        `<path transform="translate(${x} ${y}) scale(1 ${flat}) rotate(${a})" d="M0 0C${-w}-${n1(l * 0.26)} ${-w}-${n1(l * 0.66)} 0-${l} ${w}-${n1(l * 0.66)} ${w}-${n1(l * 0.26)} 0 0Z" fill="url(#${fill})"/>`,
    )
    .join('')

/** A paper lotus with its light, and what the water gives back of it. 100 × 190; it floats at 50, 96. */
const lotus = `${ripples}<ellipse cx="50" cy="96" rx="47" ry="8" fill="#0c1713"/><ellipse cx="50" cy="94" rx="46" ry="7.5" fill="#2f4a38"/>
<g stroke="#b5652c" stroke-opacity=".55" stroke-width=".8">${petals([-62, 62, -36, 36, -12, 12], 52, 14, 'lb', 50, 90)}</g>
<ellipse cx="50" cy="64" rx="17" ry="21" fill="url(#lg)"/><path d="M50 45C57 57 57 64 50 69 43 64 43 57 50 45Z" fill="#fffdf0"/>
<g stroke="#c9793a" stroke-opacity=".6" stroke-width=".8">${petals([-84, 84, -58, 58], 50, 13, 'lf', 50, 95, 0.9)}${petals([-30, 30, 0], 40, 14, 'lf', 50, 97, 0.86)}</g>`
/**
 * Whoever draws `lotus` has to put these into the same picture, as its petals and glow refer to
 * them by id.
 */
const lotusFills = `<linearGradient id="lb" x2="0" y2="1"><stop stop-color="#e79a5e"/><stop offset=".5" stop-color="#ffd39a"/><stop offset="1" stop-color="#fff0cc"/></linearGradient><linearGradient id="lf" x2="0" y2="1"><stop stop-color="#fff6df"/><stop offset=".45" stop-color="#ffd9a0"/><stop offset="1" stop-color="#f0a259"/></linearGradient><radialGradient id="lg"><stop stop-color="#fffbe4"/><stop offset=".5" stop-color="#ffe3a0" stop-opacity=".7"/><stop offset="1" stop-color="#ffd07a" stop-opacity="0"/></radialGradient>`

/**
 * In a box of another shape the bottom edge stays and the top is cut, the reverse of the default
 * in `sheet`. Sky and river need the same value to stay aligned at the shore.
 */
const keep = 'xMidYMax'

export const nightPictures: Record<string, () => string> = {
  'app2/sacrifice-b': () => sheet(moonrise, { keep }),
  'app2/sacrifice/b-cloud-1': () => mist('#14242d', 4, 0.4),
  'app2/sacrifice/b-cloud-2': () => mist('#1c313b', 11, 0.5),
  'app2/sacrifice/b-cloud-3': () => mist('#24404a', 5, 0.7),
  'app2/sacrifice/b-river': () => sheet(river, { keep }),
  ...Object.fromEntries(
    light.map((glints, i) => [
      `app2/sacrifice/b-light-${i + 1}`,
      () => sheet(`<g fill="#f6ecd0">${glints}</g>`, { top: 924, height: 360 }),
    ]),
  ),
  'app2/sacrifice/b-lotus': () => sheet(`<defs>${lotusFills}</defs>${lotus}`, { width: 100, height: 190 }),
}
