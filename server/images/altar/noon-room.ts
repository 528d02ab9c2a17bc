/*
 * Draws a daylit room as layers in common screen coordinates, which a page stacks from the window
 * at the back to the table in front. `plantain` makes the leaves: blurred far ones within the
 * daylight, clearer near ones on sheets of their own, and two more as reflections in the tabletop.
 * The curtain has no solid ground, so whatever lies behind it shines through. Pleats and tears
 * come from seeded dice, which makes them the same on every start; adding or moving a call of
 * `roll` reshapes all that follows it.
 */
import { blur, n1, rolls, sheet, type Point } from './pen'

/** A quiet room at noon: daylight and plantain leaves behind a linen curtain, a table of dark lacquer before it. */

/** Above it the curtain hangs before the wall and stays dark, below it before the window. */
const LINTEL = 190

/** A plantain leaf from its stalk at 0, 0 upwards. The wind has torn it along its veins into broad ribbons. */
type Leaf = [x: number, y: number, length: number, width: number, turn: number, bend: number, seed: number]
/**
 * Builds the blade as one path of many closed ribbons. Without `vein` the pale midrib is left out,
 * which has its own colour and would not take the tone of the group. Callers wrap this in an arrow
 * function, because `map` would otherwise pass its index as `vein`.
 */
function plantain([x, y, l, w, turn, bend, seed]: Leaf, vein = true) {
  const roll = rolls(seed)
  // The sideways bend grows with the square of t, so the leaf leaves its stalk straight and curves
  // towards the tip: with a bend of 190 and a length of 800, the middle lies at 47.5, -400.
  const spine = (t: number): Point => [bend * t * t, -l * t]
  // Half the width of the blade at t, greatest just before the middle, about 0.32 of `w` at the
  // stalk and 0.12 at the tip. The limits keep the sine from going negative, whose fractional
  // power would be NaN.
  const wide = (t: number) => w * Math.max(0, Math.sin(Math.PI * Math.min(1, t * 0.94 + 0.05))) ** 0.62
  // A point on the edge, on the side `s` of -1 or 1. It sits half a blade width higher than its
  // place on the spine, which slants the veins upwards; `droop` lowers it again. As droop stays
  // below 0.37, the edge never sinks under the spine.
  const at = (t: number, s: number, droop: number): Point => {
    const [px, py] = spine(t)
    return [px + s * wide(t), py - wide(t) * (0.5 - droop)]
  }
  let d = ''
  // Each side is torn on its own, so the ribbons on the left and right do not pair up.
  for (const s of [-1, 1])
    for (let t = 0.03; t < 0.99;) {
      // A ribbon takes 0.07 to 0.24 of the length, so the loop surely ends, and the last one is
      // cut off at the tip. The power of 1.6 keeps most ribbons high and lets a few hang.
      const end = Math.min(1, t + 0.07 + roll() * 0.17),
        droop = roll() ** 1.6 * 0.34
      const edge: Point[] = []
      // Only the first point of the edge hangs 0.03 lower, which sets the corner off from the
      // ribbon before it.
      for (let i = 0; i <= 5; i++) edge.push(at(t + ((end - t) * i) / 5, s, droop + (i === 0 ? 0.03 : 0)))
      // Out from the spine, along the edge and back to the spine. Neighbours share their point on
      // the spine but differ in droop, and this opens the tears towards the edge.
      d += `M${[spine(t), ...edge, spine(end)].map(([a, b]) => `${n1(a)} ${n1(b)}`).join('L')}Z`
      t = end
    }
  const mid = Array.from({ length: 9 }, (_, i) =>
    spine(i / 8)
      .map(n1)
      .join(' '),
  ).join('L')
  // The turn comes first and then the shift, so the leaf swings around its stalk.
  return `<g transform="translate(${x} ${y}) rotate(${turn})"><path d="${d}"/>${vein ? `<path d="M${mid}" fill="none" stroke="#f2eedd" stroke-width="5" opacity=".45"/>` : ''}</g>`
}

/**
 * The leaves right behind the curtain. Their sheets are cut at y = 1010, so the stalks at 1020 and
 * 1030 stay out of sight. `left` and `right` appear again as reflections in the table.
 */
const [left, low, right]: Leaf[] = [
  [6, 1030, 800, 86, -2, 190, 23],
  [-60, 900, 430, 70, 34, 120, 12],
  [792, 1020, 620, 80, -10, -150, 15],
]
/**
 * These stand further off, under a blur of 9 instead of 3. Their stalks lie at 1040 and lower,
 * behind the table that begins at 984.
 */
const far: Leaf[] = [
  [150, 1040, 480, 74, 10, 60, 3],
  [640, 1040, 560, 80, 6, 50, 5],
  [470, 1080, 430, 70, -16, -70, 6],
]

/**
 * The background fills the whole screen, while the halo ends at 1010. Its centre at 375, 430 lies
 * behind the picture frame and brightens the wall of light around it.
 */
const daylight = `<defs><linearGradient id="noon" x2="0" y2="1"><stop stop-color="#fffaea"/><stop offset=".45" stop-color="#f8f1dc"/><stop offset="1" stop-color="#ddddc3"/></linearGradient></defs>
<rect width="750" height="1624" fill="url(#noon)"/>
${blur('far', 9, 20)}<g fill="#a3ad93" opacity=".5" filter="url(#far)">${far.map(leaf => plantain(leaf)).join('')}</g>
<radialGradient id="halo" gradientUnits="userSpaceOnUse" cx="375" cy="430" r="400"><stop stop-color="#fffdf2"/><stop offset=".5" stop-color="#fffaea" stop-opacity=".62"/><stop offset="1" stop-color="#fff6dd" stop-opacity="0"/></radialGradient><rect width="750" height="1010" fill="url(#halo)"/>`
/** Leaves that nod before the window. */
const near = (tone: string, ...leaves: Leaf[]) =>
  `${blur('near', 3, 20)}<g fill="${tone}" opacity=".6" filter="url(#near)">${leaves.map(leaf => plantain(leaf)).join('')}</g>`

/**
 * Folds of the curtain, laid side by side from beyond the left edge to beyond the right.
 */
const pleats = (() => {
  const roll = rolls(19)
  let x = -30,
    s = ''
  // Ending only at 780 makes the last fold cover the right edge, even where its lower corner leans
  // inwards.
  while (x < 780) {
    // Folds are 22 to 56 wide. Their lower corners stray by up to 4 either way, each by its own
    // die, so neighbours may overlap or part a little at the bottom.
    const w = 22 + roll() * 34,
      a = (roll() - 0.5) * 8,
      b = (roll() - 0.5) * 8
    // Picks one of the gradients p0, p1 and p2, which `curtain` has to define.
    s += `<path d="M${n1(x)} 0H${n1(x + w)}L${n1(x + w + b)} 1010H${n1(x + a)}Z" fill="url(#p${Math.floor(roll() * 3)})" opacity="${n1(0.5 + roll() * 0.5)}"/>`
    // Steps by the upper width without the lean, so the folds meet exactly at the top.
    x += w
  }
  return s
})()

/**
 * The dark wall is 214 high and dissolves over its last tenth, from about 193. The weave joins two
 * noises, one stretched downwards and one across, like warp and weft; its rectangle only marks out
 * the area, since the filter never uses the fill.
 */
const curtain = `
<defs>
<linearGradient id="p0"><stop stop-color="#fffef6" stop-opacity=".5"/><stop offset=".3" stop-color="#fffef6" stop-opacity="0"/><stop offset=".62" stop-color="#6b6a55" stop-opacity=".06"/><stop offset=".96" stop-color="#5c5c48" stop-opacity=".34"/><stop offset="1" stop-color="#5c5c48" stop-opacity=".1"/></linearGradient>
<linearGradient id="p1"><stop stop-color="#5c5c48" stop-opacity=".2"/><stop offset=".2" stop-color="#fffef6" stop-opacity=".34"/><stop offset=".5" stop-color="#fffef6" stop-opacity="0"/><stop offset="1" stop-color="#5c5c48" stop-opacity=".22"/></linearGradient>
<linearGradient id="p2"><stop stop-color="#fffef6" stop-opacity=".3"/><stop offset=".5" stop-color="#6b6a55" stop-opacity=".1"/><stop offset="1" stop-color="#fffef6" stop-opacity=".1"/></linearGradient>
<linearGradient id="wall" x2="0" y2="1"><stop stop-color="#313b38"/><stop offset=".7" stop-color="#3e4945"/><stop offset=".9" stop-color="#56605a"/><stop offset="1" stop-color="#7b8278" stop-opacity=".0"/></linearGradient>
<filter id="weave" x="0" y="0" width="100%" height="100%"><feTurbulence type="fractalNoise" baseFrequency=".6 .012" numOctaves="2" seed="2"/><feColorMatrix values="0 0 0 0 .3  0 0 0 0 .3  0 0 0 0 .2  0 1 0 0 -.44" result="a"/><feTurbulence type="fractalNoise" baseFrequency=".012 .6" numOctaves="2" seed="6"/><feColorMatrix values="0 0 0 0 .3  0 0 0 0 .3  0 0 0 0 .2  0 1 0 0 -.44" result="b"/><feMerge><feMergeNode in="a"/><feMergeNode in="b"/></feMerge></filter>
</defs>
<rect width="750" height="${LINTEL + 24}" fill="url(#wall)"/>
<g>${pleats}</g>
<rect width="750" height="1010" filter="url(#weave)" opacity=".5"/>
`

/**
 * The cords run to 214 and the frame, painted after them, covers their ends. The portrait belongs
 * on the beige field, 214 × 306 at 268, 256. The blur `s12` is defined again in `table`, because
 * each picture must also work alone; keep both the same, since looks.ts brings them into one
 * document, where an id may find either.
 */
const frame = `<defs><linearGradient id="ebony" x2="1" y2="1"><stop stop-color="#6a5a4c"/><stop offset=".4" stop-color="#3a3029"/><stop offset="1" stop-color="#221b17"/></linearGradient>
<filter id="s12" x="-40%" y="-40%" width="180%" height="180%"><feGaussianBlur stdDeviation="13"/></filter></defs>
<path d="M262 -200V214M488 -200V214" stroke="#171a18" stroke-width="1.6"/>
<path d="M216 226h326v410H216Z" fill="#55553f" opacity=".4" filter="url(#s12)"/>
<rect x="212" y="212" width="326" height="400" rx="2" fill="url(#ebony)"/><path d="M212 212h326l-10 10H222v380l-10 10Z" fill="#b39a7c" opacity=".3"/><rect x="222" y="222" width="306" height="380" fill="#f8f3e7"/><path d="M222 222h306v5H227v375h-5Z" fill="#5a4a38" opacity=".28"/>
<rect x="268" y="256" width="214" height="306" fill="#cdbb9b"/><path d="M266 254h218v310H266Z" fill="none" stroke="#cfc4ac" stroke-width="2"/>`

/** Incense stands in the ash of a white bowl. */
const bowl = `<linearGradient id="porc" x2="1"><stop stop-color="#cfc6b3"/><stop offset=".3" stop-color="#fbf6ea"/><stop offset=".68" stop-color="#ddd2bd"/><stop offset="1" stop-color="#94846c"/></linearGradient>
<g transform="translate(375 1100) scale(1 -.7) translate(0 -66)" opacity=".2"><path d="M-66 0q0 22 8 34 12 22 34 26v8h48v-8q22-4 34-26 8-12 8-34Z" fill="url(#porc)"/><path d="M-24 66q24 5 48 0v4q-24 5-48 0Z" fill="#80745e"/></g>
<g transform="translate(375 1026)"><path d="M-66 0q0 22 8 34 12 22 34 26v8h48v-8q22-4 34-26 8-12 8-34Z" fill="url(#porc)"/><path d="M-24 66q24 5 48 0v4q-24 5-48 0Z" fill="#80745e"/>
<ellipse rx="66" ry="14" fill="#fffdf5"/><ellipse cy="1.5" rx="59" ry="11" fill="#8f8674"/><ellipse cy="3" rx="56" ry="9" fill="#d2c9b8"/><ellipse cx="-12" cy="1.5" rx="28" ry="4" fill="#e5decf"/>
<path d="M-54 14q2 18 14 28" stroke="#fff" stroke-width="5" stroke-linecap="round" fill="none" opacity=".8"/></g>`

/**
 * The reflection maps y to 1482 - y / 2: a height of 996 falls on the back edge at 984, and 484 on
 * the front edge at 1240. What lies outside those two, such as the stalks and tips of the leaves,
 * is removed by the clip. The bowl comes last and carries its own mirror image, pressed to 0.7 and
 * starting at its foot.
 */
const table = `<defs><linearGradient id="lacquer" x2="0" y2="1"><stop stop-color="#322d26"/><stop offset="1" stop-color="#241f1b"/></linearGradient>
<linearGradient id="mirror" x2="0" y2="1"><stop stop-color="#f6efd9" stop-opacity=".86"/><stop offset=".12" stop-color="#ece5cd" stop-opacity=".6"/><stop offset=".5" stop-color="#dcd5bb" stop-opacity=".27"/><stop offset="1" stop-color="#d8d0b4" stop-opacity=".06"/></linearGradient>
<linearGradient id="panel" x2="0" y2="1"><stop stop-color="#191613"/><stop offset=".25" stop-color="#2c2722"/><stop offset="1" stop-color="#1d1a17"/></linearGradient>
<linearGradient id="flute"><stop stop-color="#fff0d8" stop-opacity=".09"/><stop offset=".4" stop-color="#fff0d8" stop-opacity="0"/><stop offset="1" stop-color="#000" stop-opacity=".34"/></linearGradient>
<pattern id="flutes" width="26" height="10" patternUnits="userSpaceOnUse"><rect width="26" height="10" fill="url(#flute)"/></pattern>
<filter id="s3" x="-20%" y="-40%" width="140%" height="180%"><feGaussianBlur stdDeviation="3"/></filter>
<filter id="s12" x="-40%" y="-40%" width="180%" height="180%"><feGaussianBlur stdDeviation="13"/></filter>
<clipPath id="desk"><rect y="984" width="750" height="256"/></clipPath></defs>
<g clip-path="url(#desk)"><rect y="984" width="750" height="256" fill="url(#lacquer)"/><rect y="984" width="750" height="256" fill="url(#mirror)"/>
<g transform="matrix(1 0 0 -.5 0 1482)" fill="#26291f" opacity=".4" filter="url(#s12)">${plantain(left!, false)}${plantain(right!, false)}</g></g>
<path d="M0 984h750" stroke="#fffdf0" stroke-width="2" opacity=".5"/>
<rect y="1240" width="750" height="22" fill="#40372e"/><rect y="1239" width="750" height="3" fill="#e0d5b6" opacity=".85"/>
<rect y="1262" width="750" height="362" fill="url(#panel)"/><rect y="1262" width="750" height="362" fill="url(#flutes)"/><path d="M0 1258h750v22H0Z" fill="#0c0a08" opacity=".7" filter="url(#s3)"/>
${bowl}`

/**
 * Sheets with a `top` or `left` show a part of the screen and must be placed at those same values
 * to line up with the rest. Leaves and curtain reach 26 units below the table's edge at 984, so no
 * gap opens there. The plate `xd_paibian` may be stretched to any proportion: its viewBox does not
 * hold the ratio, and its border keeps its thickness.
 */
export const noonPictures = {
  'app2/sacrifice/xd_diban': () => sheet(daylight),
  'app2/sacrifice/xd_leaf_left': () => sheet(near('#7b8d72', left!, low!), { height: 1010 }),
  'app2/sacrifice/xd_leaf_right': () => sheet(near('#82937a', right!), { height: 1010 }),
  'app2/sacrifice/xd_lianzi': () => sheet(curtain, { height: 1010 }),
  'app2/sacrifice/xd_xiangkuang': () => sheet(frame, { left: 162, top: -200, width: 426, height: 880 }),
  'app2/sacrifice/xd_paibian': () =>
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 420 68" width="420" height="68" preserveAspectRatio="none"><linearGradient id="p" x2="0" y2="1"><stop stop-color="#3a322b"/><stop offset="1" stop-color="#241e1a"/></linearGradient><rect x="1" y="1" width="418" height="66" rx="4" fill="url(#p)" stroke="#8d775a" stroke-width="1.4" vector-effect="non-scaling-stroke"/></svg>`,
  'app2/sacrifice/xd_zhuomian': () => sheet(table, { top: 984, height: 640 }),
}
