/*
 * Draws four coupons that differ in cloth colours and sign. The outline, stitches and definitions
 * are made from shared measures; ticket puts them together and returns a function that draws on
 * demand. The layers are cut to the outline by one clip path.
 */
import type { Pictures } from '.'
import { gradient, lines, path, rect, svg } from '../shapes'

/** The papers of coupons: the amount stands on a cover of cloth, the words on the leaf that is sewn to it. */

const [WIDTH, HEIGHT, FOLD, CORNER, NOTCH] = [351, 104, 104, 10, 5.5]
/**
 * A relative arc of a circle, ending x and y away from its start. Sweep 1 runs clockwise and
 * rounds a corner outwards; sweep 0 bites a notch into the edge.
 */
const arc = (r: number, sweep: 0 | 1, x: number, y: number) => `a${r} ${r} 0 0 ${sweep} ${x} ${y}`
/**
 * Runs clockwise from the top left. The top edge stops at 98.5 and the notch spans 11, to 109.5,
 * so it is centred on the fold at 104.
 */
const leaf =
  `M${CORNER} 0H${FOLD - NOTCH}${arc(NOTCH, 0, 2 * NOTCH, 0)}H${WIDTH - CORNER}${arc(CORNER, 1, CORNER, CORNER)}` +
  `V${HEIGHT - CORNER}${arc(CORNER, 1, -CORNER, CORNER)}H${FOLD + NOTCH}${arc(NOTCH, 0, -2 * NOTCH, 0)}H${CORNER}` +
  `${arc(CORNER, 1, -CORNER, -CORNER)}V${CORNER}${arc(CORNER, 1, CORNER, -CORNER)}Z`
/**
 * About 25.3 apart, with 14 left at top and bottom.
 */
const holes = [14, 39.3, 64.7, 90]
/**
 * A long vertical thread plus a stitch of 9 at each hole. Called with x = 95, the stitches end
 * exactly at the fold; the shifted copy is painted first, as a shadow.
 */
const thread = (x: number, shift: number) =>
  `M${x + shift} 0v${HEIGHT}${holes.map(y => `M${x} ${y + shift}h9`).join('')}`

/**
 * The ids c, l, w and f must agree with the url(#…) references in ticket.
 */
const defs = (light: string, cloth: string) =>
  `<defs><clipPath id="c">${path(leaf)}</clipPath>${gradient('l', light, cloth, true)}
<pattern id="w" width="2.4" height="2.4" patternUnits="userSpaceOnUse">${path('M0 .6h2.4', 'none', 'stroke="#fff" stroke-opacity=".07" stroke-width=".7"')}${path('M.6 0v2.4', 'none', 'stroke="#000" stroke-opacity=".09" stroke-width=".7"')}</pattern>
<linearGradient id="f"><stop stop-color="#4a2f1a" stop-opacity=".2"/><stop offset="1" stop-color="#4a2f1a" stop-opacity="0"/></linearGradient></defs>`

/** `sign`, on a square of 64, tells what the coupon is for. */
const ticket = (light: string, cloth: string, sign: string) => () =>
  svg(
    WIDTH,
    HEIGHT,
    defs(light, cloth) +
      `<g clip-path="url(#c)">${rect(0, 0, WIDTH, HEIGHT, '#fffefb')}${rect(0, 0, FOLD, HEIGHT, 'url(#l)')}` +
      rect(0, 0, FOLD, HEIGHT, 'url(#w)') +
      path('M20-6h26L4 110h-26ZM54-6h26L38 110H12Z', '#fff4dc', 'opacity=".09"') +
      `<g transform="translate(10 9) scale(.34)" opacity=".86">${lines('#fff8e8', 4.6, sign)}</g>` +
      rect(FOLD, 0, 12, HEIGHT, 'url(#f)') +
      path(thread(FOLD - 9, 0.8), 'none', 'stroke="#000" stroke-opacity=".26" stroke-width="1.6"') +
      path(thread(FOLD - 9, 0), 'none', 'stroke="#f4ebd8" stroke-width="1.2"') +
      '</g>',
  )

export default {
  'app2/mine/img_yhq_1': ticket(
    '#445a7f',
    '#2f4a73',
    'M12 7h40v50H12ZM42 7v50M42 20h10M42 32h10M42 44h10M20 16h13v22H20Z',
  ),
  'app2/mine/img_yhq_2': ticket('#984d3e', '#8b3a2b', 'M13 21h38l4 35H9ZM22 28v-9a10 10 0 0 1 20 0v9'),
  'app2/mine/img_yhq_3': ticket(
    '#5c7a64',
    '#4a6b54',
    'M32 12a10 10 0 1 0 .1 0ZM12 54c1-12 8-18 20-18s19 6 20 18Z',
  ),
  'app2/mine/img_yhq_4': ticket(
    '#8d6932',
    '#80591f',
    'M32 32m-23 0a23 23 0 1 0 46 0a23 23 0 1 0-46 0M25 25h14v14H25Z',
  ),
} satisfies Pictures
