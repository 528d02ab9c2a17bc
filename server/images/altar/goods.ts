/*
 * Draws altar offerings as SVG and offers two pictures of each, one in the box of its place on the
 * altar and one on a catalogue card. Small helpers return markup for a flower, a leaf, a fruit or
 * a dish; larger constants join them in paint order, so what comes later covers what came before.
 * These strings are built once, at load, and the table of offerings pairs each with its box and
 * its card. The final functions only wrap a body in an svg element together with the shared
 * gradients. Flowers and leaves use plain colours and work without those gradients, as the dusk
 * room's branch needs.
 */
import { n1, rolls } from './pen'

/** Offerings, each drawn in the box of its place on the altar, and once more for the catalogue. */

/** A white chrysanthemum: rings of narrow petals, closing over a heart of pale green. */
export function mum(cx: number, cy: number, r: number, { tilt = 0, dim = 0, seed = 3 } = {}) {
  // One roll serves the whole flower, so the order of calls counts: an extra call in one petal
  // shifts the numbers that the later petals and rings receive.
  const roll = rolls(seed)
  // Five tones from the outer ring to the inner one, in three sets: 0 is the usual one, 1 is
  // darker, for flowers at the back, and 2 is the palest, used on the card. Only these three
  // values of dim work; another would give undefined, and reading tones[0] from it would throw.
  const tones = [
    ['#cabfa5', '#e1d8c1', '#f2ebda', '#fcf8ee', '#fffefa'],
    ['#b0a58b', '#cdc2a8', '#e3dac4', '#f2ebdb', '#fbf6ea'],
    ['#e6d9ba', '#f1e8d2', '#f9f3e4', '#fffbf2', '#ffffff'],
  ][dim]!
  // Draws n petals around the origin; the caller's group sets place, tilt and flattening. Rings
  // must be called from the widest to the narrowest, since each covers the inner ends of the one
  // before.
  const ring = (n: number, len: number, w: number, fill: string | undefined, dy: number) => {
    let s = ''
    // Taken once per ring, outside the loop, so the whole ring turns together and its petals do
    // not line up with those of its neighbours.
    const off = roll() * 40
    for (let i = 0; i < n; i++) {
      // Even steps plus a small jitter. With rolls from 0 to 1 the jitter stays within 5 degrees
      // either way, so two neighbours can close in by 10 at most, less than the narrowest step of
      // 360 / 22 = 16.4, and petals keep their order. With 18 petals, a start of 10 and a roll of
      // .7, petal 3 stands at 10 + 60 + 2 = 72 degrees.
      const a = off + (i * 360) / n + (roll() - 0.5) * 10
      // A petal loses up to 14% of its length, and its tip leans aside by up to .7 of w. In the
      // outer ring of a flower with r = 30, len is 30 and w is 3.6; two rolls of .5 give a length
      // of 27.9 and no lean.
      const l = len * (1 - roll() * 0.14),
        c = w * (roll() - 0.5) * 1.4
      // The petal starts at the centre, runs up to its tip at −l and comes back. The control
      // points lie farther apart near the tip, at 92% of the length, than at 40%, which makes it
      // narrow at the root and full at the end. Only the upper points take the lean, so the root
      // stays in place.
      s += `<path transform="rotate(${n1(a)})" d="M0 0C${n1(-w * 0.7)} ${n1(-l * 0.4)} ${n1(-w + c)} ${n1(-l * 0.92)} ${n1(c)} ${n1(-l)}C${n1(w + c)} ${n1(-l * 0.92)} ${n1(w * 0.7)} ${n1(-l * 0.4)} 0 0Z"/>`
    }
    // A positive dy lowers the ring, a negative one lifts it. Fill and outline sit on the group,
    // so the petals need not repeat them.
    return `<g transform="translate(0 ${n1(dy)})" fill="${fill}" stroke="#8f8062" stroke-opacity=".32" stroke-width=".5">${s}</g>`
  }
  // SVG applies this list from right to left: the flower is flattened, then tilted, then moved to
  // its place. For r = 30 the outer ring has petals of 30 and sinks by 1.8, while the inner one
  // has petals of 11.1 and rises by 2.4, which gives the head its domed look. The heart comes
  // last, over the petal roots.
  return (
    `<g transform="translate(${cx} ${cy}) rotate(${tilt}) scale(1 .88)">` +
    ring(22, r, r * 0.12, tones[0], r * 0.06) +
    ring(21, r * 0.9, r * 0.115, tones[1], r * 0.03) +
    ring(18, r * 0.74, r * 0.11, tones[2], 0) +
    ring(15, r * 0.56, r * 0.1, tones[3], -r * 0.04) +
    ring(11, r * 0.37, r * 0.09, tones[4], -r * 0.08) +
    `<circle cy="${n1(-r * 0.1)}" r="${n1(r * 0.11)}" fill="#dfe0b4"/></g>`
  )
}

/**
 * The point x, y is the foot of the leaf, and the angle a turns it clockwise from upright, so 90
 * points right. With foot 78,120, length 56 and angle −48 the tip lands near 36,83. The width w
 * places the control points, not the edge: the blade reaches only about .64 of w to each side.
 * Passing the same colour for fill and vein, as the branch in the dusk room does, makes the vein
 * disappear into the leaf.
 */
export const leaf = (
  x: number,
  y: number,
  l: number,
  w: number,
  a: number,
  fill = '#5f7a55',
  vein = '#87a178',
) =>
  `<g transform="translate(${x} ${y}) rotate(${a})"><path d="M0 0C${n1(-w)} ${n1(-l * 0.3)} ${n1(-w * 0.7)} ${n1(-l * 0.75)} 0 ${-l}C${n1(w * 0.7)} ${n1(-l * 0.75)} ${w} ${n1(-l * 0.3)} 0 0Z" fill="${fill}"/><path d="M0 -2V${n1(-l * 0.86)}" stroke="${vein}" stroke-width="1" fill="none" opacity=".7"/></g>`

/** A ponkan of Zhangzhou, a little flat, with the shade of its neighbours under it. */
export const ponkan = (x: number, y: number, r: number, turn = 0, shade = 0.34) =>
  `<g transform="translate(${x} ${y})"><ellipse cx="1" cy="${n1(r * 0.2)}" rx="${n1(r * 1.08)}" ry="${n1(r * 0.98)}" fill="#4a1d06" opacity="${shade}" filter="url(#soft)"/><ellipse rx="${r}" ry="${n1(r * 0.9)}" fill="url(#fr)"/><ellipse rx="${r}" ry="${n1(r * 0.9)}" fill="url(#frim)"/>` +
  `<g transform="rotate(${turn}) translate(0 ${n1(-r * 0.6)})"><ellipse rx="${n1(r * 0.24)}" ry="${n1(r * 0.1)}" fill="#a9520f" opacity=".45"/><path d="M-3 0l2-3 2 2 2-2 1 3-3 2Z" fill="#59683a"/></g></g>`

/** The fills that all of them use. */
export const fills = `
<radialGradient id="fr" cx=".34" cy=".28" r=".82"><stop stop-color="#ffca7c"/><stop offset=".22" stop-color="#f3a544"/><stop offset=".6" stop-color="#dd7d24"/><stop offset="1" stop-color="#8c3c0e"/></radialGradient>
<radialGradient id="frim" cx=".4" cy=".36" r=".66"><stop offset=".8" stop-color="#ffb061" stop-opacity="0"/><stop offset="1" stop-color="#ffb061" stop-opacity=".3"/></radialGradient>
<radialGradient id="pom" cx=".36" cy=".3" r=".8"><stop stop-color="#f4e58f"/><stop offset=".5" stop-color="#d9c45a"/><stop offset="1" stop-color="#8d8a2e"/></radialGradient>
<filter id="soft" x="-30%" y="-30%" width="160%" height="160%"><feGaussianBlur stdDeviation="2.4"/></filter>
<linearGradient id="porc" x2="1"><stop stop-color="#cfc6b3"/><stop offset=".3" stop-color="#fbf6ea"/><stop offset=".68" stop-color="#ddd2bd"/><stop offset="1" stop-color="#94846c"/></linearGradient>
<radialGradient id="ricew" cx=".38" cy=".24" r=".9"><stop stop-color="#fffdf6"/><stop offset=".6" stop-color="#ebe1cc"/><stop offset="1" stop-color="#a8987a"/></radialGradient>
<linearGradient id="cel" x2="1"><stop stop-color="#6d8577"/><stop offset=".28" stop-color="#b9ccba"/><stop offset=".6" stop-color="#86a08f"/><stop offset="1" stop-color="#3f5449"/></linearGradient>
<linearGradient id="brass" x2="1"><stop stop-color="#5f4220"/><stop offset=".34" stop-color="#e2b96f"/><stop offset=".6" stop-color="#a67836"/><stop offset="1" stop-color="#4b3216"/></linearGradient>
<linearGradient id="waxx" x2="1"><stop stop-color="#6d1a10"/><stop offset=".35" stop-color="#b8402a"/><stop offset="1" stop-color="#571209"/></linearGradient>
<linearGradient id="waxy" x2="0" y2="1"><stop stop-color="#ffb066" stop-opacity=".95"/><stop offset=".3" stop-color="#f0703a" stop-opacity=".35"/><stop offset=".7" stop-color="#f0703a" stop-opacity="0"/></linearGradient>
<linearGradient id="flame" x2="0" y2="1"><stop stop-color="#ffc25c"/><stop offset=".45" stop-color="#fff0bf"/><stop offset=".8" stop-color="#fffbea"/><stop offset="1" stop-color="#e9a45a"/></linearGradient>
<radialGradient id="ember"><stop stop-color="#ffe0a8"/><stop offset=".3" stop-color="#ff8a3a" stop-opacity=".75"/><stop offset="1" stop-color="#ff6a1a" stop-opacity="0"/></radialGradient>
`

/** 85 × 156: three sticks; their ash bed belongs to the scene. */
const incense = (
  [
    [-15, 10],
    [0, 0],
    [15, 14],
  ] as const
)
  .map(([dx, top]) => {
    // The feet stand closer together than the tips, so the sticks fan out. For dx = −15 the foot
    // is at 35.75 and the tip at 27.5.
    const x0 = 42.5 + dx * 0.45,
      x1 = 42.5 + dx
    // The red part covers the lowest 30% and has to stay on the line of the stick, so x and y both
    // move by .3. For the first stick that is 33.3 across and 152 − 128 × .3 = 113.6 down. The
    // card later swaps the text stroke-width="3.2" for a thicker one, so if that width is written
    // differently here, the card's sticks stay thin without any error.
    return `<path d="M${x0} 152L${n1(x1)} ${14 + top}" stroke="#8b5a35" stroke-width="3.2" stroke-linecap="round"/><path d="M${n1(x0 - 0.8)} 150L${n1(x1 - 0.8)} ${16 + top}" stroke="#d9a26a" stroke-width=".9" opacity=".8"/><path d="M${x0} 152L${n1(x0 + (x1 - x0) * 0.3)} ${n1(152 - (138 - top) * 0.3)}" stroke="#a5301f" stroke-width="3.4"/><path d="M${n1(x1)} ${14 + top}v-5" stroke="#d8cfc2" stroke-width="2.6" stroke-linecap="round"/>`
  })
  .join('')
/**
 * These points repeat by hand the tips computed above, two units higher: the first stick ends at
 * 27.5,24 and its ember glows at 27.5,22. Change the sticks and these must be changed as well.
 * They are kept apart because the card shows the sticks without them.
 */
const embers = [
  [27.5, 22],
  [42.5, 12],
  [57.5, 26],
]
  .map(
    ([x, y]) =>
      `<circle cx="${x}" cy="${y}" r="10" fill="url(#ember)"/><circle cx="${x}" cy="${y}" r="2.2" fill="#ffb870"/>`,
  )
  .join('')

/** 66 × 223. */
const candle =
  `<ellipse cx="33" cy="213" rx="30" ry="8.5" fill="url(#brass)"/><ellipse cx="33" cy="210" rx="27" ry="7" fill="#c99a52"/><ellipse cx="33" cy="209" rx="19" ry="4.6" fill="#7a5526"/>` +
  `<path d="M28 208q-1-12 1-20 -6-4-6-9t6-7V160h8v12q6 2 6 7t-6 9q2 8 1 20 -5 3-10 0Z" fill="url(#brass)"/>` +
  `<ellipse cx="33" cy="160" rx="25" ry="7" fill="url(#brass)"/><ellipse cx="33" cy="157.5" rx="24" ry="6" fill="#d9ae66"/><ellipse cx="33" cy="157" rx="17" ry="4" fill="#6b4a20"/>` +
  `<path d="M20 62q0-5 13-5t13 5v94q-13 5-26 0Z" fill="url(#waxx)"/><path d="M20 62q0-5 13-5t13 5v94q-13 5-26 0Z" fill="url(#waxy)"/>` +
  `<ellipse cx="33" cy="61" rx="12.6" ry="4" fill="#ffcf92"/><ellipse cx="33" cy="61.6" rx="8" ry="2.4" fill="#e88a48"/><path d="M22 64q2 10 0 20 -2 3-3-1V66ZM43 63q0 8 2 16l1-14Z" fill="#d9603a" opacity=".8"/><path d="M33 61q1-6 0-11" stroke="#3a2014" stroke-width="2" fill="none"/>`
/**
 * Drawn in the coordinates of the candle, so both must be moved and scaled together. It ends at 55
 * while the wick rises from 61 to 50, and therefore has to be painted after the candle to wrap the
 * wick's upper end.
 */
const flame = `<path d="M33 2C42 22 45 32 43 42 41 51 37 55 33 55S25 51 23 42C21 32 27 24 33 2Z" fill="url(#flame)"/><path d="M33 24c5 10 6 16 4.5 22S35 53 33 53s-3-1-4.5-7S29 34 33 24Z" fill="#fffdf2" opacity=".85"/><path d="M27 46q6 12 12 0 0 9-6 9t-6-9Z" fill="#7fa0c4" opacity=".4"/>`

/** 121 × 215: its inner half stands in the picture, the outer half leaves it, as the altar places it. */
const flowers =
  `<path d="M80 122C74 96 60 80 40 66M84 122C84 90 88 64 92 30M84 122C80 90 66 60 54 34M88 122c4-22 10-34 16-44" stroke="#566c49" stroke-width="3.2" fill="none"/>` +
  leaf(78, 120, 56, 12, -48, '#42593d') +
  leaf(90, 118, 44, 11, 52, '#4d6745') +
  leaf(84, 112, 62, 11, 14, '#55704c') +
  leaf(74, 116, 60, 12, -80, '#3d5339') +
  leaf(96, 96, 34, 8, 78, '#55704c') +
  mum(34, 76, 31, { seed: 5, tilt: -20, dim: 1 }) +
  mum(54, 36, 29, { seed: 8, tilt: -8, dim: 1 }) +
  mum(101, 82, 19, { seed: 12, tilt: 24, dim: 1 }) +
  mum(90, 34, 29, { seed: 21, tilt: 10 }) +
  mum(72, 80, 31, { seed: 33, tilt: -6 }) +
  `<path d="M74 114h20q-2 13 5 24 12 14 12 34 0 26-15 36-12 4-24 0-15-10-15-36 0-20 12-34 7-11 5-24Z" fill="url(#cel)"/><ellipse cx="84" cy="114" rx="10" ry="2.6" fill="#3f5449"/><path d="M67 152q-4 11-2 24" stroke="#eef6ea" stroke-width="2.6" stroke-linecap="round" fill="none" opacity=".7"/><path d="M72 208q12 4 24 0v4q-12 4-24 0Z" fill="#4a3a2a"/>`

/** 180 × 180: five ponkans on a footed dish. */
const fruit =
  `<path d="M68 150h44l9 20q-31 9-62 0Z" fill="url(#porc)"/><path d="M59 170q31 9 62 0v3q-31 9-62 0Z" fill="#7d6c55"/>` +
  `<path d="M8 124h164q-11 27-52 33H60Q19 151 8 124Z" fill="url(#porc)"/><path d="M17 136q73 22 146 0" stroke="#6f8fa8" stroke-width="2" fill="none" opacity=".6"/>` +
  `<ellipse cx="90" cy="124" rx="82" ry="17" fill="#f6efe0"/><ellipse cx="90" cy="125" rx="74" ry="13" fill="#9a7f5a"/>` +
  ponkan(42, 104, 31, -14) +
  ponkan(139, 103, 30, 12) +
  leaf(112, 54, 44, 12, 66, '#4c6743', '#86a075') +
  ponkan(91, 108, 34, 4) +
  leaf(62, 44, 40, 11, -54, '#587448', '#8fa97c') +
  leaf(62, 44, 30, 9, 10, '#45603c', '#86a075') +
  ponkan(64, 67, 30, -6) +
  ponkan(118, 68, 29, 14)

/** 216 × 138: a bowl of rice. */
const rice =
  `<path d="M52 116h44l5 12q-27 8-54 0Z" fill="url(#porc)"/><path d="M47 128q27 8 54 0v2.500q-27 8-54 0Z" fill="#7d6c55"/>` +
  `<path d="M10 60h128c0 34-22 54-42 60H52C32 114 10 94 10 60Z" fill="url(#porc)"/><path d="M13 74q61 24 122 0M15 79q59 24 118 0" stroke="#6f8fa8" stroke-width="1.8" fill="none" opacity=".6"/>` +
  `<ellipse cx="74" cy="60" rx="64" ry="15" fill="#fbf6ea"/><ellipse cx="74" cy="61" rx="58" ry="11.5" fill="#a99a80"/>` +
  `<path d="M18 60C22 36 46 22 74 22s52 14 56 38q-24 13-56 13T18 60Z" fill="url(#ricew)"/>` +
  (() => {
    // The grains are scattered once, at load, and each takes three rolls in a fixed order:
    // direction, distance, turn.
    const roll = rolls(7)
    let s = ''
    for (let i = 0; i < 90; i++) {
      // Half a circle of directions is enough for a mound. The square root spreads the grains
      // evenly over the area; a plain roll would crowd them near the middle. A roll of .25 gives a
      // distance of .5.
      const a = roll() * Math.PI,
        d = roll() ** 0.5
      // The half circle is stretched to 50 across and 36 up around 74,64. The sine is not negative
      // here, so no grain falls below 64, and x stays between 24 and 124, inside the mound.
      // Straight up at distance .5 gives 74,46.
      const x = 74 + Math.cos(a) * 50 * d,
        y = 64 - Math.sin(a) * 36 * d
      // The rotation repeats the same rounded centre as the ellipse, so that a grain turns on the
      // spot instead of swinging around the corner of the drawing. Half a turn covers each
      // position, since an ellipse looks the same after 180 degrees.
      s += `<ellipse cx="${n1(x)}" cy="${n1(y)}" rx="3.4" ry="1.5" transform="rotate(${Math.round(roll() * 180)} ${n1(x)} ${n1(y)})"/>`
    }
    return `<g fill="#fffdf6" stroke="#c9bb9c" stroke-opacity=".5" stroke-width=".5">${s}</g>`
  })()

// Offerings for the places of an altar, each in the box of its line, and a burner of white porcelain. They use the gradients of art.mjs.

const bloom = (x: number, y: number, s: number, turn = 0, squash = 0.9) => {
  // Six petals, 60 degrees apart, in two alternating tones so that neighbours stay distinct where
  // they overlap. An odd count would put two petals of one tone side by side.
  let p = ''
  for (let i = 0; i < 6; i++)
    p += `<path transform="rotate(${i * 60 + turn})" d="M0 0C-7-5-8-15 0-21 8-15 7-5 0 0Z" fill="${i % 2 ? '#fffef9' : '#efe9db'}" stroke="#b9ab8b" stroke-width=".7"/>`
  // The squash acts on the finished flower, after its petals have been turned, so the head looks
  // tipped back whatever its turn. A size of .95 with the usual .9 gives a vertical scale of .855.
  return `<g transform="translate(${x} ${y}) scale(${s} ${s * squash})">${p}<circle r="6.4" fill="#eea92c"/><circle r="6.4" fill="none" stroke="#c57d17" stroke-width="1.2"/><circle r="2.8" fill="#b96f16"/></g>`
}
/**
 * Here x is the middle of the foot, tip the x of the point and top its y. The upper control points
 * lie around the halfway mark between foot and tip, which bends the blade. For 40, 12, 60 and
 * width 6 the foot spans 34 to 46 and the point is at 12,60. The feet end flat at 176, where the
 * bowl, painted later, hides them.
 */
const blade = (x: number, tip: number, top: number, w: number, tone: string) =>
  `<path d="M${x - w} 176C${x - w * 1.2} 120 ${(x + tip) / 2 - w} ${top + 50} ${tip} ${top}C${(x + tip) / 2 + w * 1.4} ${top + 54} ${x + w * 1.2} 124 ${x + w} 176Z" fill="${tone}"/>`

/** 121 × 215: narcissus in a shallow celadon bowl; its right half stands in the picture. */
const narcissus =
  blade(40, 12, 60, 6, '#48673f') +
  blade(58, 44, 22, 6, '#5b7c4c') +
  blade(92, 112, 54, 6, '#48673f') +
  blade(78, 84, 14, 6.5, '#678a56') +
  blade(68, 66, 44, 5, '#48673f') +
  blade(100, 119, 96, 5, '#5b7c4c') +
  '<path d="M60 172Q58 110 40 66M74 172Q76 100 72 46M86 172Q92 110 104 78" stroke="#86a56f" stroke-width="4" fill="none"/>' +
  bloom(30, 70, 0.95, 12) +
  bloom(50, 46, 1, 28) +
  bloom(64, 72, 0.95, 4) +
  bloom(74, 34, 1, 16) +
  bloom(92, 54, 1.02, 40) +
  bloom(104, 82, 1, 10) +
  bloom(82, 92, 0.9, 30) +
  bloom(46, 96, 0.85, 20) +
  '<path d="M30 180q2-22 18-24 16 2 18 24ZM56 182q2-24 18-27 17 3 18 27ZM84 180q2-19 14-22 14 3 14 22Z" fill="#a8794c"/><path d="M42 160q-5 7-5 16M70 158q-5 8-5 20M96 162q-4 6-4 14" stroke="#e3bd90" stroke-width="2.4" fill="none" opacity=".75"/>' +
  '<path d="M-8 176h158q-5 30-30 36H24Q-3 206-8 176Z" fill="url(#cel)"/><ellipse cx="71" cy="176" rx="79" ry="8" fill="#a9bfae"/><path d="M0 177q71-12 142 0-71 9-142 0Z" fill="#d6d0c0"/><path d="M24 212h96v3H24Z" fill="#33443a"/><path d="M96 200q24-4 34-14" stroke="#eef6ea" stroke-width="3" stroke-linecap="round" fill="none" opacity=".6"/>'

/**
 * Drawn around its own middle, so turn and scale leave x, y in place. The shade is inside the same
 * group and turns along with the fruit. The red band comes after the body and bulges downwards,
 * which makes it seem to run around the front.
 */
const pomelo = (x: number, y: number, s: number, turn = 0) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${s})"><ellipse cy="10" rx="46" ry="38" fill="#3a3a12" opacity=".35" filter="url(#soft)"/><path d="M0-50C10-50 15-42 25-32 41-17 46 4 40 21 32 41 16 45 0 45S-32 41-40 21C-46 4-41-17-25-32-15-42-10-50 0-50Z" fill="url(#pom)"/><path d="M-43 4q43 15 86 0l-2 13q-41 14-82 0Z" fill="#b23a24"/><path d="M-43 5q43 15 86 0" stroke="#eab774" stroke-width="1.6" fill="none"/><path d="M-24-20q-9 10-10 20" stroke="#fff7c0" stroke-width="5" stroke-linecap="round" fill="none" opacity=".5"/><path d="M-2-49l2-7 4 7Z" fill="#4f5f2f"/></g>`

/** 180 × 180: three pomelos on a white dish. */
const pomelos =
  pomelo(92, 70, 0.98) +
  leaf(96, 24, 42, 13, 62, '#4c6743', '#86a075') +
  pomelo(50, 104, 0.98, -6) +
  pomelo(130, 106, 0.98, 7) +
  '<path d="M66 158h48l7 14q-31 7-62 0Z" fill="url(#porc)"/><path d="M59 171q31 7 62 0v3q-31 7-62 0Z" fill="#6d6250"/><path d="M6 136q84 20 168 0-8 24-50 28H56Q14 160 6 136Z" fill="url(#porc)"/><path d="M8 138q82 20 164 0" stroke="#fffdf6" stroke-width="2" fill="none"/>'

/** 216 × 138: a small red clay pot and two cups of tea. */
const tea =
  '<defs><linearGradient id="clay" x2="1"><stop stop-color="#7c3a28"/><stop offset=".3" stop-color="#b8664a"/><stop offset=".62" stop-color="#8a4230"/><stop offset="1" stop-color="#4b2018"/></linearGradient></defs>' +
  '<ellipse cx="104" cy="124" rx="104" ry="13" fill="#0b0907" opacity=".5" filter="url(#soft)"/><path d="M0 116q104 20 208 0l-5 10q-99 18-198 0Z" fill="#6a4a30"/><ellipse cx="104" cy="115" rx="104" ry="13" fill="#a57a50"/><ellipse cx="104" cy="114" rx="97" ry="10.5" fill="#8c6340"/>' +
  '<path d="M114 62C138 44 154 62 148 80 144 92 130 98 118 98" stroke="url(#clay)" stroke-width="7.5" fill="none" stroke-linecap="round"/><path d="M36 76C20 70 14 56 6 48l10-4c10 8 18 14 32 18Z" fill="#94492f"/>' +
  '<path d="M30 84C30 60 50 50 78 50s48 10 48 34c0 18-14 30-26 32H56c-12-2-26-14-26-32Z" fill="url(#clay)"/><path d="M50 54q28-10 56 0-28 9-56 0Z" fill="#6a3022"/><path d="M52 51C54 40 66 36 78 36s24 4 26 15q-26 8-52 0Z" fill="url(#clay)"/><circle cx="78" cy="33" r="6.5" fill="url(#clay)"/><path d="M42 74q-4 10 0 20" stroke="#f0b596" stroke-width="4" stroke-linecap="round" fill="none" opacity=".65"/>' +
  (
    [
      [148, 88],
      [184, 92],
    ] as const
  )
    .map(
      ([x, y]) =>
        `<path d="M${x - 17} ${y}q1 24 11 26h12q10-2 11-26Z" fill="url(#porc)"/><ellipse cx="${x}" cy="${y}" rx="17" ry="5" fill="#fffdf6"/><ellipse cx="${x}" cy="${y + 0.6}" rx="14" ry="3.6" fill="#c07a32"/><ellipse cx="${x - 3}" cy="${y}" rx="6" ry="1.4" fill="#f0bd7c" opacity=".8"/>`,
    )
    .join('')

/**
 * Scales first and moves afterwards, so x and y are in units of the target box. The narcissus is
 * drawn down to 215 and as wide as 150; with 0, 43 and .8 its foot lands at 172 + 43 = 215 and its
 * right edge at 120, just inside the box of 121 × 215.
 */
const at = (x: number, y: number, s: number, body: string) =>
  `<g transform="translate(${x} ${y}) scale(${s})">${body}</g>`
/**
 * A flat ground shadow for the cards, its height 14% of its width: rx = 56 gives ry = 7.84. It
 * must come before the object that stands on it.
 */
const under = (cx: number, cy: number, rx: number) =>
  `<ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${n1(rx * 0.14)}" fill="#6b4a28" opacity=".32" filter="url(#soft)"/>`

/** 147 × 157: a jar of rice wine and a cup. */
const wine =
  '<path d="M36 26h34v14q30 14 30 50v46q0 14-12 14H18q-12 0-12-14V90q0-36 30-50Z" fill="url(#brass)"/><path d="M32 10h42v20q-21 7-42 0Z" fill="#b5341f"/><path d="M32 30q21 7 42 0" stroke="#e6b26a" stroke-width="2" fill="none"/><path d="M30 78h46v46H30Z" fill="#f6efe0"/><path d="M38 92h30M38 102h30M38 112h20" stroke="#a5301f" stroke-width="3"/><path d="M16 92q-3 20 0 40" stroke="#ffe9c0" stroke-width="4" stroke-linecap="round" fill="none" opacity=".6"/>' +
  '<path d="M106 120h38q0 22-12 26v4h6v5h-26v-5h6v-4q-12-4-12-26Z" fill="url(#porc)"/><ellipse cx="125" cy="120" rx="19" ry="5" fill="#fffdf6"/><ellipse cx="125" cy="121" rx="15" ry="3.4" fill="#d9a95c"/>'

/**
 * The centre given is that of the rim. The front edge uses a control point at .34 of rx, and since
 * such a curve goes only halfway to it, it dips by .17, just the height of the rim ellipse, and
 * the two meet. For rx = 116 both are 19.72. The two figures must therefore be changed together.
 * The underside ends .26 of rx below the rim.
 */
const dish = (cx: number, cy: number, rx: number) =>
  `<path d="M${cx - rx} ${cy}q${rx} ${rx * 0.34} ${rx * 2} 0-${n1(rx * 0.1)} ${n1(rx * 0.26)}-${n1(rx * 0.5)} ${n1(rx * 0.26)}H${n1(cx - rx * 0.5)}q-${n1(rx * 0.4)} 0-${n1(rx * 0.5)}-${n1(rx * 0.26)}Z" fill="url(#porc)"/><ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${n1(rx * 0.17)}" fill="#fbf6ea"/><ellipse cx="${cx}" cy="${cy + 1}" rx="${rx * 0.9}" ry="${n1(rx * 0.12)}" fill="#cdbfa2"/>`

/** 255 × 148: a poached chicken, its head raised. */
const chicken =
  '<defs><radialGradient id="hen" cx=".4" cy=".26" r=".85"><stop stop-color="#fbe3a4"/><stop offset=".5" stop-color="#e9be6a"/><stop offset="1" stop-color="#9c6a2c"/></radialGradient></defs>' +
  dish(128, 112, 116) +
  '<path d="M42 104C34 66 66 44 104 46c22-4 42 2 58 14 20 2 36 18 38 40q-30 20-82 20-56 0-76-16Z" fill="url(#hen)"/><path d="M166 62C176 52 178 36 190 26q12-6 20 4 2 10-6 16-8 22-16 36Z" fill="url(#hen)"/><path d="M190 26q-2-14 8-16 2 6 6 5 5-2 9 4 1 7-4 11Z" fill="#b5341f"/><path d="M209 33l15 4-14 5Z" fill="#c98a2e"/><circle cx="202" cy="31" r="2.2" fill="#38261c"/><path d="M78 66q40-10 62 22-28 24-62 4-14-12 0-26Z" fill="#f3d088"/><path d="M84 72q28-4 46 16M82 82q20 0 36 12" stroke="#b07a34" stroke-width="2.4" fill="none" opacity=".6"/><path d="M64 60q14-9 32-8" stroke="#fff6d6" stroke-width="5" stroke-linecap="round" fill="none" opacity=".7"/>' +
  leaf(60, 118, 30, 9, -70, '#5d8a45') +
  leaf(196, 116, 30, 9, 66, '#5d8a45')

/** 336 × 128: a roast pig with a red ribbon. */
const pig =
  '<defs><linearGradient id="crisp" x2="0" y2="1"><stop stop-color="#e08a4a"/><stop offset=".45" stop-color="#b9522a"/><stop offset="1" stop-color="#6a2412"/></linearGradient></defs>' +
  dish(168, 92, 158) +
  '<path d="M34 92C24 48 70 26 140 26c74-6 116 8 132 30 20 4 34 14 36 26l-10 12q-60 16-140 14-96 2-124-16Z" fill="url(#crisp)"/><path d="M246 38l8-22q16 6 18 30Z" fill="#8e3519"/><path d="M304 74q12 2 10 14-8 5-16 2Z" fill="#d98a58"/><circle cx="308" cy="81" r="1.8" fill="#5a1c0c"/><circle cx="282" cy="66" r="3" fill="#33140a"/><path d="M288 92q10 0 16-3" stroke="#5a1c0c" stroke-width="2" fill="none"/><path d="M36 66q-18-4-14-18 9-2 8 7" stroke="#8e3519" stroke-width="5" fill="none" stroke-linecap="round"/><path d="M70 44q60-18 150-8" stroke="#ffc890" stroke-width="5" stroke-linecap="round" fill="none" opacity=".5"/><path d="M92 40l22 28M122 34l22 32M152 32l22 32M182 32l20 30" stroke="#7a2c14" stroke-width="2.6" opacity=".6"/><path d="M214 32q14 34 8 72l-16 1q6-38-8-72Z" fill="#c8301c"/><circle cx="213" cy="62" r="11" fill="#d8402a"/><path d="M213 62l-20 14 4-20ZM213 62l22 10-2-19Z" fill="#b5241a"/>'

/**
 * Used on the incense card, under the sticks. At scale .73 its ash lies at 56 + 15 × .73 = 67, and
 * the feet of the sticks, scaled by .54, come down to 68, so they seem to stand in it. Moving
 * either one on the card breaks this.
 */
const burner = `<path d="M22 58l-6 20q5 5 11 0l9-15ZM106 58l6 20q-5 5-11 0l-9-15Z" fill="url(#cel)"/><path d="M6 14q2 9 9 14-13 13-9 24 6 18 58 18t58-18q4-11-9-24 7-5 9-14Z" fill="url(#cel)"/><path d="M12 40q-4 10 4 17" stroke="#f2f8ee" stroke-width="3.5" stroke-linecap="round" fill="none" opacity=".7"/><ellipse cx="64" cy="14" rx="58" ry="12" fill="url(#cel)"/><ellipse cx="64" cy="15" rx="50" ry="9" fill="#c4b8a4"/>`

/**
 * The card has its own, more compact plant. The two helpers inside hide the outer ones of the same
 * names, and calls cannot be copied from one to the other: this blade takes the top before a lean
 * measured from the foot, where the outer one takes the position of the tip.
 */
const narcissusCard = (() => {
  // The petals reach 18 units instead of 21, and the flattening is fixed rather than passed in.
  const bloom = (x: number, y: number, s: number, turn = 0) => {
    let p = ''
    for (let i = 0; i < 6; i++)
      p += `<path transform="rotate(${i * 60 + turn})" d="M0 0C-6-4-7-13 0-18 7-13 6-4 0 0Z" fill="${i % 2 ? '#fffdf7' : '#f1eadb'}" stroke="#c9bb9c" stroke-width=".7"/>`
    return `<g transform="translate(${x} ${y}) scale(${s} ${s * 0.92})">${p}<circle r="5.6" fill="#eda92f"/><circle r="3" fill="#c9801c"/></g>`
  }
  // The lean is added to x to find the point: 62 with a lean of −24 ends at 38. The feet lie at
  // 112, level with the bowl.
  const blade = (x: number, top: number, lean: number, w: number, c: string) =>
    `<path d="M${x - w} 112C${x - w} 80 ${x + lean - w} 60 ${x + lean} ${top}C${x + lean + w} 62 ${x + w} 82 ${x + w} 112Z" fill="${c}"/>`
  // Leaves, stems, flowers, bulbs and bowl follow each other from back to front. The bowl has to
  // be last, for its rim at 108 covers the cut ends of the leaves at 112 and of the stems at 110.
  return (
    blade(62, 18, -24, 5, '#5c7d4d') +
    blade(76, 8, -10, 5, '#4d6c41') +
    blade(96, 14, 20, 5, '#5c7d4d') +
    blade(108, 26, 32, 5, '#4d6c41') +
    blade(86, 4, 6, 5, '#6a8c59') +
    `<path d="M74 110Q70 70 58 40M88 110Q90 64 88 30M100 110q2-44 18-66" stroke="#7c9a68" stroke-width="3" fill="none"/>` +
    bloom(46, 44, 0.9, 10) +
    bloom(66, 32, 1, 24) +
    bloom(88, 46, 0.95, 0) +
    bloom(92, 20, 0.95, 16) +
    bloom(118, 36, 1, 8) +
    bloom(70, 58, 0.8, 40) +
    bloom(112, 60, 0.8, 20) +
    `<path d="M56 112q2-16 14-18 12 2 14 18ZM78 112q2-18 14-20 12 2 14 20ZM98 112q2-14 12-16 10 2 12 16Z" fill="#a9794a"/><path d="M66 98q-4 6-4 12M90 96q-4 7-4 14M108 100q-3 5-3 10" stroke="#e0b888" stroke-width="2" fill="none" opacity=".7"/>` +
    `<path d="M26 108h126q-6 30-28 32H54q-22-2-28-32Z" fill="url(#cel)"/><ellipse cx="89" cy="108" rx="63" ry="7" fill="#9fb5a4"/><path d="M34 108q55-10 110 0-55 8-110 0Z" fill="#b9aa92"/><path d="M38 118q2 10 10 15" stroke="#f2f8ee" stroke-width="3" stroke-linecap="round" fill="none" opacity=".7"/>`
  )
})()

/**
 * Two of these share a card and overlap: the band of the left one ends at 50 + 44 × .92 = 90.5,
 * and that of the right one begins at 112 − 44 × .96 = 69.8. The one written second stands in
 * front. It has no shade of its own, so the card adds one below.
 */
const pomeloCard = (x: number, y: number, s: number) =>
  at(
    x,
    y,
    s,
    `<path d="M0-48C12-48 16-40 26-30 42-16 46 4 40 20 32 40 16 44 0 44S-32 40-40 20C-46 4-42-16-26-30-16-40-12-48 0-48Z" fill="url(#pom)"/><path d="M-3-47l3-8 4 8Z" fill="#5c6d3a"/><path d="M-44-2q44 16 88 0v14q-44 16-88 0Z" fill="#b5341f"/><path d="M-44 0q44 16 88 0" stroke="#e6b26a" stroke-width="1.5" fill="none" opacity=".8"/>`,
  )

/**
 * The shadow stays outside the shifted group and is placed in card units, while the flowers are
 * written 10 too far to the right: the one at 100 appears at 90. The paper wrap is painted last,
 * over the stems it holds together.
 */
const bouquet =
  under(74, 116, 54) +
  `<g transform="translate(-10 0)"><path d="M26 108Q70 96 132 34M30 114Q78 92 140 56M28 110Q60 80 104 24" stroke="#66804f" stroke-width="3.4" fill="none"/>` +
  leaf(112, 46, 44, 13, -62, '#4c6743') +
  leaf(122, 44, 46, 13, 4, '#587448') +
  leaf(124, 52, 44, 13, 100, '#4c6743') +
  leaf(70, 92, 44, 11, 20, '#55704c') +
  leaf(84, 88, 44, 11, 96, '#4c6743') +
  leaf(60, 96, 36, 9, 110, '#587448') +
  mum(100, 28, 26, { seed: 5, dim: 2 }) +
  mum(134, 62, 24, { seed: 9, dim: 2 }) +
  mum(130, 26, 23, { seed: 17, dim: 2 }) +
  mum(104, 62, 27, { seed: 33, dim: 2 }) +
  `<path d="M38 92q10 4 16 18l-8 6q-6-12-16-16Z" fill="#f6efe0"/><path d="M40 94q9 5 13 16" stroke="#b5341f" stroke-width="2.4" fill="none"/></g>`

/** Box and drawing by name; the second drawing fills a card of 160 × 124. */
const offerings: Record<string, [size: [number, number], altar: string, card: string]> = {
  incense: [
    [85, 156],
    incense + embers,
    under(80, 116, 56) +
      at(33, 56, 0.73, burner) +
      at(57, -14, 0.54, incense.replaceAll('stroke-width="3.2"', 'stroke-width="5"')),
  ],
  candle: [
    [66, 223],
    candle + flame,
    under(40, 116, 24) +
      under(120, 116, 24) +
      at(22, -2, 0.54, candle + flame) +
      at(102, -2, 0.54, candle + flame),
  ],
  wine: [[147, 157], wine, under(84, 117, 56) + at(12, 0, 0.76, wine)],
  chrysanthemum: [[121, 215], flowers, bouquet],
  narcissus: [[121, 215], at(0, 43, 0.8, narcissus), under(82, 117, 60) + at(6, 2, 0.82, narcissusCard)],
  chicken: [[255, 148], chicken, under(80, 112, 62) + at(4, 22, 0.6, chicken)],
  pig: [[336, 128], pig, under(80, 106, 70) + at(2, 46, 0.465, pig)],
  rice: [[216, 138], at(34, 2, 1, rice), under(80, 116, 50) + at(12, 0, 0.9, rice)],
  tea: [[216, 138], tea, under(80, 112, 66) + at(4, 30, 0.72, tea)],
  ponkan: [[180, 180], fruit, under(80, 116, 60) + at(17, -5, 0.7, fruit)],
  pomelo: [[180, 180], pomelos, under(80, 114, 64) + pomeloCard(50, 74, 0.92) + pomeloCard(112, 72, 0.96)],
}

/**
 * The shared fills go into each picture, so ids such as cel or porc resolve inside it without help
 * from a page. A body that needs a further gradient, like the tea or the pig, brings its own defs
 * and must not reuse one of the shared ids. Overflow is left visible because some drawings pass
 * their box, such as the narcissus bowl, which begins at −6.4.
 */
const picture = ([width, height]: [number, number], body: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" overflow="visible"><defs>${fills}</defs>${body}</svg>`

/**
 * Each entry yields two names, so the 11 offerings give 22 pictures. The key of the table becomes
 * part of both names, and renaming it changes what callers must ask for. The altar picture keeps
 * the size of its entry, while a card is 160 × 124 whatever it shows. The svg text is put together
 * anew at each call from bodies that are already built.
 */
export const offeringPictures = Object.fromEntries(
  Object.entries(offerings).flatMap(([name, [size, altar, card]]) => [
    [`app2/offering/altar-${name}`, () => picture(size, altar)],
    [`app2/offering/card-${name}`, () => picture([160, 124], card)],
  ]),
)
