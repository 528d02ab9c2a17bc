/*
 * Draws one altar scene as four SVG fragments and offers each as a picture that is wrapped by
 * sheet only when it is asked for. The fragments are strings put together once, when the module
 * loads, and they share the coordinates of a wall 750 wide and 1624 high, so a crop can be cut out
 * without moving the drawing. The leaves of the branch come from goods.ts, with lengths of 54 to
 * 69 worked out from their index. Each fragment carries the gradients and filters it refers to, so
 * it can be shown without the others.
 */
import { leaf } from './goods'
import { sheet } from './pen'

/** A quiet room at dusk: window light on plaster, a portrait, and a table of dark wood. */

const pane =
  '<path d="M106.5 223.3L262.7 257.4L276.9 488.7L120.7 454.6Z"/><path d="M52 166L176.9 193.2L179.1 230.5L96.1 212.4L103.4 332.4L61.6 323.3Z"/><path d="M311.6 222.6L186.8 195.4L189 232.6L272.1 250.8L279.4 370.8L321.2 379.9Z"/><path d="M71.8 489.4L196.7 516.6L194.4 479.4L111.3 461.3L104 341.2L62.2 332.1Z"/><path d="M331.4 546L206.6 518.8L204.3 481.6L287.3 499.7L280 379.6L321.8 388.8Z"/>'
/**
 * Repeats the five shapes of the pane at four offsets. The last offset is the sum of the two
 * before it, 21 + 281.6 = 302.6 and 343 + 61.5 = 404.5, so the copies form a slanted grid of two
 * by two; move one of those two and the last must follow. The join with an empty string keeps the
 * commas of the array out of the markup.
 */
const light = [
  [0, 0],
  [21, 343],
  [281.6, 61.5],
  [302.6, 404.5],
]
  .map(([x, y]) => `<g transform="translate(${x} ${y})">${pane}</g>`)
  .join('')

/**
 * Paint order matters here: plaster noise lies under the window light, fine grain over it. Both
 * noise rects have no fill, because their filters make the image themselves and never read the
 * rect. The last matrix row turns noise into opacity: for plaster .9 × red − .36, so red at .5
 * gives .09 and anything below .4 vanishes. The region of b44 is widened by 80% above and below,
 * which is 152 units for a shape 190 high, so that the wide blur is not cut off.
 */
const wall = `<defs>
<linearGradient id="wall" x2="0" y2="1"><stop stop-color="#3f4644"/><stop offset=".14" stop-color="#565d58"/><stop offset=".42" stop-color="#6f736a"/><stop offset=".72" stop-color="#696459"/><stop offset="1" stop-color="#504638"/></linearGradient>
<radialGradient id="pool" gradientUnits="userSpaceOnUse" cx="300" cy="430" r="520"><stop stop-color="#e9bd84" stop-opacity=".55"/><stop offset=".5" stop-color="#d9a56b" stop-opacity=".22"/><stop offset="1" stop-color="#d9a56b" stop-opacity="0"/></radialGradient>
<linearGradient id="beam" gradientUnits="userSpaceOnUse" x1="120" y1="180" x2="600" y2="900"><stop stop-color="#ffe6b8" stop-opacity=".72"/><stop offset=".5" stop-color="#ffd79e" stop-opacity=".44"/><stop offset="1" stop-color="#ffc27c" stop-opacity="0"/></linearGradient>
<filter id="b3"><feGaussianBlur stdDeviation="3"/></filter>
<filter id="b6" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="6"/></filter>
<filter id="plaster" x="0" y="0" width="100%" height="100%"><feTurbulence type="fractalNoise" baseFrequency=".012 .02" numOctaves="5" seed="4"/><feColorMatrix values="0 0 0 0 1  0 0 0 0 .88  0 0 0 0 .7  .9 0 0 0 -.36"/></filter>
<filter id="grain" x="0" y="0" width="100%" height="100%"><feTurbulence type="fractalNoise" baseFrequency=".7" numOctaves="2" seed="9"/><feColorMatrix values="0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0 .5 0 0 -.17"/></filter>
<filter id="b44" x="-50%" y="-80%" width="200%" height="260%"><feGaussianBlur stdDeviation="44"/></filter>
<linearGradient id="join" x2="0" y2="1"><stop stop-color="#2a150c" stop-opacity="0"/><stop offset="1" stop-color="#2a150c" stop-opacity=".5"/></linearGradient></defs>
<rect width="750" height="1624" fill="url(#wall)"/><rect width="750" height="1000" fill="url(#pool)"/>
<rect width="750" height="1000" filter="url(#plaster)" opacity=".13"/>
<g fill="url(#beam)" filter="url(#b3)">${light}</g>
<rect width="750" height="1000" filter="url(#grain)" opacity=".35"/>
<path d="M190 600h370l60 190H130Z" fill="#362e22" opacity=".74" filter="url(#b44)"/>`

/** Where the leaves of the branch grow, and how they are turned. */
const twigs = [
  [40, 312, 30],
  [70, 330, 150],
  [96, 306, 20],
  [120, 298, 100],
  [150, 298, 30],
  [176, 304, 120],
  [190, 306, 70],
  [110, 366, 10],
  [134, 392, 160],
  [126, 420, 100],
  [140, 456, 200],
  [168, 484, 60],
  [190, 500, 130],
  [176, 420, 20],
  [204, 430, 150],
  [226, 436, 40],
  [250, 440, 100],
  [240, 438, 160],
] as const

/** The shadow of a branch before the window; it moves a little. */
const branch = `<filter id="b" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="6"/></filter>
<g filter="url(#b)" opacity=".42"><path d="M-20 300C90 330 150 420 250 440M60 322C100 300 140 296 190 306M120 372C120 420 150 470 190 500" stroke-width="7" fill="none" stroke="#3b2a1e"/>
${twigs.map(([x, y, turn], i) => leaf(x, y, 54 + ((i * 7) % 16), 14, turn, '#3b2a1e', '#3b2a1e')).join('')}</g>`

/**
 * The parts nest by hand-set numbers. The wood runs from 205,200 to 545,646, its bevels are 22
 * wide, and the pale mat starts at 228,223, leaving 26 at the sides and 27 above and below the
 * inner field at 254,250. Change one size and the others must follow. The large shadow is moved by
 * 14 and 24, so it shows to the right and below. The id b6 is also used in the wall and the table,
 * with the same blur each time.
 */
const frame = `<defs><linearGradient id="frame" x2="1" y2="1"><stop stop-color="#8a5c3a"/><stop offset=".4" stop-color="#5a3723"/><stop offset="1" stop-color="#34200f"/></linearGradient>
<filter id="b6" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="6"/></filter>
<filter id="b20" x="-40%" y="-80%" width="180%" height="260%"><feGaussianBlur stdDeviation="26"/></filter></defs>
<g>
<path d="M222 226h350v452H222Z" fill="#1d140c" opacity=".42" filter="url(#b20)" transform="translate(14 24)"/><path d="M214 214h338v442H214Z" fill="#1d110a" opacity=".5" filter="url(#b6)"/>
<rect x="205" y="200" width="340" height="446" rx="3" fill="url(#frame)"/>
<path d="M205 200h340l-22 22H227v402l-22 22Z" fill="#c08a58" opacity=".3"/><path d="M545 200v446H205l22-22h296V222Z" fill="#1a0d06" opacity=".34"/>
<rect x="226" y="221" width="298" height="404" fill="none" stroke="#d8b35e" stroke-opacity=".75" stroke-width="2"/>
<rect x="228" y="223" width="294" height="400" fill="#efe4cf"/><path d="M228 223h294v5H233v395h-5Z" fill="#6a4a30" opacity=".3"/>
<rect x="254" y="250" width="242" height="346" fill="#cdbb9b"/>
</g>`

/**
 * Top, front edge and apron are stacked from 988 to 1624; the edge strip starts at 1244, six units
 * before the top ends at 1250, so no gap can open. The wood noise changes slowly along x (.004)
 * and fast along y (.09), which gives streaks running along the table. The bowl is centred on 375,
 * and the two warm reflections sit 119 to either side, at 256 and 494. The bowl is painted last,
 * since it stands on everything before it.
 */
const table = `<defs><linearGradient id="top" x2="0" y2="1"><stop stop-color="#744833"/><stop offset=".45" stop-color="#5e3827"/><stop offset="1" stop-color="#4b2b1d"/></linearGradient>
<linearGradient id="apron" x2="0" y2="1"><stop stop-color="#5a3524"/><stop offset=".55" stop-color="#40251a"/><stop offset="1" stop-color="#2f1a12"/></linearGradient>
<radialGradient id="sheen"><stop stop-color="#f0b070" stop-opacity=".5"/><stop offset="1" stop-color="#f0b070" stop-opacity="0"/></radialGradient>
<filter id="b6" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="6"/></filter>
<filter id="wood" x="0" y="0" width="100%" height="100%"><feTurbulence type="fractalNoise" baseFrequency=".004 .09" numOctaves="4" seed="21"/><feColorMatrix values="0 0 0 0 .86  0 0 0 0 .5  0 0 0 0 .3  .9 0 0 0 -.38"/></filter>
<linearGradient id="lip" x2="0" y2="1"><stop stop-color="#160b06" stop-opacity=".75"/><stop offset="1" stop-color="#160b06" stop-opacity="0"/></linearGradient>
<linearGradient id="cel" x2="1"><stop stop-color="#6d8577"/><stop offset=".28" stop-color="#b9ccba"/><stop offset=".6" stop-color="#86a08f"/><stop offset="1" stop-color="#3f5449"/></linearGradient></defs>
<rect y="988" width="750" height="262" fill="url(#top)"/><rect y="988" width="750" height="262" filter="url(#wood)" opacity=".2"/>
<path d="M0 988h750" stroke="#1c0f09" stroke-width="6" opacity=".6"/>
<ellipse cx="256" cy="1070" rx="120" ry="56" fill="url(#sheen)"/><ellipse cx="494" cy="1070" rx="120" ry="56" fill="url(#sheen)"/>
<g opacity=".5" filter="url(#b6)"><path d="M246 1036h20l6 120h-32ZM484 1036h20l6 120h-32Z" fill="#ffc98a" opacity=".5"/></g>
<rect y="1244" width="750" height="18" fill="#8a583c"/><rect y="1244" width="750" height="3" fill="#e0ad7c" opacity=".75"/>
<rect y="1262" width="750" height="362" fill="url(#apron)"/><rect y="1262" width="750" height="200" filter="url(#wood)" opacity=".14"/>
<rect y="1262" width="750" height="34" fill="url(#lip)"/>
<g>
<ellipse cx="375" cy="1112" rx="92" ry="17" fill="#140a06" opacity=".65" filter="url(#b6)"/>
<path d="M322 1086l-8 26q6 6 14 0l14-20ZM428 1086l8 26q-6 6-14 0l-14-20ZM366 1096l2 24q7 5 14 0l2-24Z" fill="url(#cel)"/>
<path d="M304 1028q2 12 10 18-18 14-14 32 8 26 75 26t75-26q4-18-14-32 8-6 10-18Z" fill="url(#cel)"/>
<path d="M312 1062q-6 16 6 26" stroke="#eef7ea" stroke-width="4" stroke-linecap="round" fill="none" opacity=".6"/>
<path d="M314 1046q61 18 122 0" stroke="#3f5449" stroke-width="2" fill="none" opacity=".6"/><path d="M314 1049q61 18 122 0" stroke="#dbe8d6" stroke-width="1.4" fill="none" opacity=".5"/>
<ellipse cx="375" cy="1028" rx="72" ry="17" fill="url(#cel)"/><ellipse cx="375" cy="1028" rx="72" ry="17" fill="none" stroke="#dfeada" stroke-width="1.6" opacity=".7"/>
<ellipse cx="375" cy="1030" rx="61" ry="12.5" fill="#57483a"/><ellipse cx="375" cy="1032" rx="58" ry="10" fill="#c4b8a4"/><ellipse cx="364" cy="1030" rx="30" ry="4.5" fill="#ddd3c1"/>
</g>`

/**
 * Each crop is in scene units and has to hold its drawing with blur and shadow. The table starts
 * at 984 because its dark back line, 6 wide around 988, reaches up to 985, and 984 + 640 ends at
 * 1624, the foot of the wall. The frame gets 50 above but 104 below, where its shadow falls. Move
 * a drawing and its crop must move too.
 */
export const duskPictures = {
  'app2/sacrifice-a': () => sheet(wall),
  'app2/sacrifice/a-branch': () => sheet(branch, { top: 230, height: 340, width: 340 }),
  'app2/sacrifice/a-frame': () => sheet(frame, { left: 125, top: 150, width: 500, height: 600 }),
  'app2/sacrifice/a-table': () => sheet(table, { top: 984, height: 640 }),
}
