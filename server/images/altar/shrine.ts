/*
 * Writes the pictures as SVG text. Small helpers return gradients, filters and rectangles,
 * constants join these with fixed paths into bodies, and the exported table hands a body to sheet
 * or stretched when its function is called. The bodies are joined while the module loads, so a
 * constant must stand below those it uses. Some ids recur with other values, such as glow in hall
 * and altar, so those two bodies cannot share one document.
 */
import { n1, sheet } from './pen'

/** An ancestral hall of dark wood: its shrine, the altar, lacquered tablets and the board over them. */

const stops = (list: [offset: number, colour: string, opacity?: number][]) =>
  list
    .map(
      ([at, colour, opacity = 1]) =>
        `<stop offset="${at}" stop-color="${colour}" stop-opacity="${opacity}"/>`,
    )
    .join('')
const down = (id: string, ...list: [number, string, number?][]) =>
  `<linearGradient id="${id}" x2="0" y2="1">${stops(list)}</linearGradient>`
const across = (id: string, ...list: [number, string, number?][]) =>
  `<linearGradient id="${id}">${stops(list)}</linearGradient>`
/**
 * With no centre or radius given, the gradient fills the box of its shape, so on an ellipse offset
 * 1 falls on the rim; an opacity of 0 there leaves no visible edge.
 */
const glow = (id: string, ...list: [number, string, number?][]) =>
  `<radialGradient id="${id}">${stops(list)}</radialGradient>`
/**
 * The matrix fixes a dark colour and makes opacity 1.3 times the noise's alpha minus .6: .8 gives
 * .44, and below about .46 nothing shows. The composite cuts the streaks to the shape, whose own
 * fill colour is lost. Frequency is x, then y: .003 .14 stretches them sideways, .15 .003 upright.
 */
const grain = (id: string, frequency: string) =>
  `<filter id="${id}" x="0" y="0" width="1" height="1"><feTurbulence type="fractalNoise" baseFrequency="${frequency}" numOctaves="3" seed="8"/><feColorMatrix values="0 0 0 0 .16 0 0 0 0 .06 0 0 0 0 .02 0 0 0 1.3 -.6"/><feComposite in2="SourceGraphic" operator="in"/></filter>`
const rect = (x: number, y: number, w: number, h: number, fill: string, more = '') =>
  `<rect x="${n1(x)}" y="${n1(y)}" width="${n1(w)}" height="${n1(h)}" fill="${fill}" ${more}/>`

/**
 * Width of a pillar. The back wall takes what two of them leave of a bay, 750 - 2 * 84 = 582; bay
 * writes that number out, so both change together.
 */
const SIDE = 84
/**
 * small, great and plaque each begin with this set, since a fill such as url(#gold) needs its id
 * in the same document.
 */
const lacquer =
  down('lac', [0, '#5c1c10'], [1, '#43120a']) +
  down('lacM', [0, '#7e1f10'], [1, '#56140a']) +
  down('gold', [0, '#f0d08a'], [1, '#c08a3a']) +
  down('carved', [0, '#e3b562'], [1, '#a8672a'])

/** One bay of the hall; three of them stand side by side. */
const bay = (x: number) =>
  `<g transform="translate(${x})">` +
  rect(0, 0, 750, 1624, 'url(#ceil)') +
  rect(0, 0, 750, 210, '#000', 'filter="url(#along)" opacity=".5"') +
  rect(SIDE, 200, 582, 1424, 'url(#back)') +
  rect(SIDE, 200, 582, 1424, '#000', 'filter="url(#along)" opacity=".38"') +
  `<ellipse cx="375" cy="1070" rx="360" ry="480" fill="url(#glow)" opacity=".75"/>` +
  [0, 750 - SIDE]
    .map(
      at =>
        rect(at, 200, SIDE, 1424, 'url(#pillar)') +
        rect(at, 200, SIDE, 1424, '#000', 'filter="url(#up)" opacity=".6"'),
    )
    .join('') +
  '</g>'

/**
 * Three bays of 750 make the width of 2250 set in the exported table. The wall's last stop is at
 * .65, so its lightest colour continues from there to the floor.
 */
const hall =
  down('ceil', [0, '#9a5832'], [0.2, '#6b3318'], [1, '#4f2210']) +
  down('back', [0, '#8f5229'], [0.35, '#b97a41'], [0.65, '#dba25f']) +
  across('pillar', [0, '#4f2210'], [0.34, '#8a4a28'], [0.5, '#965430'], [0.8, '#6b3318'], [1, '#431b0c']) +
  glow('glow', [0, '#ffdd9a', 0.95], [0.35, '#ffc06a', 0.5], [1, '#ffaa50', 0]) +
  grain('along', '.003 .14') +
  grain('up', '.15 .003') +
  [0, 750, 1500].map(bay).join('')

/**
 * A hook takes 16 of each step of 22, and the row reaches the right edge at 750. At y = 220 its
 * height of 14 stays on the beam, which covers 212 to 246.
 */
const fret = (y: number) =>
  `<path d="${Array.from({ length: 35 }, (_, i) => `M${i * 22 + 2} ${y + 14}v-14h16v10h-9v-4`).join('')}" fill="none" stroke="#3a1608" stroke-width="2" opacity=".4"/>`

/** A burner of gilt bronze; incense stands in its ash. */
const burner =
  across('gilt', [0, '#7a4a18'], [0.35, '#f0d08a'], [0.6, '#c08a3a'], [1, '#6a3c12']) +
  '<ellipse cx="375" cy="160" rx="66" ry="9" fill="#3a1608" opacity=".4"/><path d="M344 142l-6 20h12l8-16ZM406 142l6 20h-12l-8-16Z" fill="#a8742a"/><path d="M322 104q2 12 8 16-6 26 24 32h42q30-6 24-32 6-4 8-16Z" fill="url(#gilt)"/><path d="M330 124q45 10 90 0" fill="none" stroke="#7a4a18" stroke-width="2"/><ellipse cx="375" cy="104" rx="54" ry="11" fill="url(#gilt)"/><ellipse cx="375" cy="105" rx="45" ry="8" fill="#8a7a62"/><ellipse cx="375" cy="106" rx="42" ry="6" fill="#cdc0a6"/>'

/** The altar's top, seen from before it, and the carved edge below. */
const altar =
  down('top', [0, '#a8623a'], [1, '#d0905a']) +
  down('beam', [0, '#9a5730'], [0.9, '#743a1d'], [1, '#4f2210']) +
  glow('glow', [0, '#ffdd9a', 0.9], [0.35, '#ffc06a', 0.4], [1, '#ffaa50', 0]) +
  grain('along', '.003 .14') +
  '<path d="M46 0H704L750 214H0Z" fill="url(#top)"/><path d="M46 0H704L750 214H0Z" filter="url(#along)" opacity=".5"/><ellipse cx="375" cy="40" rx="280" ry="70" fill="url(#glow)" opacity=".6"/>' +
  rect(0, 212, 750, 34, 'url(#beam)') +
  rect(0, 212, 750, 3, '#f0b870') +
  fret(220) +
  burner

/** The cloth before the altar. */
const cloth =
  down('cloth', [0, '#94301a'], [1, '#6f1a0c']) +
  across('fold', [0, '#3a0a04', 0.32], [0.5, '#3a0a04', 0], [1, '#3a0a04', 0.32]) +
  down('drop', [0, '#3a1608', 0.6], [1, '#3a1608', 0]) +
  rect(0, 0, 750, 400, 'url(#cloth)') +
  Array.from({ length: 9 }, (_, i) => rect(i * 94 - 47, 0, 94, 400, 'url(#fold)')).join('') +
  rect(0, 0, 750, 22, 'url(#drop)')

/** A board with corners drawn in, the outline of all tablets. */
const board = (x: number, y: number, w: number, h: number, r: number) =>
  `M${n1(x)} ${n1(y + h)}V${n1(y + r)}A${r} ${r} 0 0 0 ${n1(x + r)} ${n1(y)}H${n1(x + w - r)}A${r} ${r} 0 0 0 ${n1(x + w)} ${n1(y + r)}V${n1(y + h)}Z`

const small =
  lacquer +
  `<path d="${board(4, 1, 72, 145, 10)}" fill="url(#lac)"/><path d="${board(8, 5, 64, 141, 10)}" fill="none" stroke="#d2a04e" stroke-width="1.8"/>` +
  rect(0, 146, 80, 8, '#43120a', 'rx="2"') +
  rect(0, 146, 80, 2, '#d2a04e')

/**
 * Eleven hooks, 9 apart, in the left margin between the edges at 12 and 25. great repeats them
 * mirrored: x becomes 100 - x, so 16 lands on 84.
 */
const key = `<path d="${Array.from({ length: 11 }, (_, i) => `M16 ${37 + i * 9}h6.5v6h-4.2v-3h2`).join('')}" fill="none" stroke="#7a3f16" stroke-width=".9"/>`
/**
 * Painted from back to front: the board covers the lower edge of the crest, the petals cover the
 * lower ends of the inner fields, and the foot covers the bases of the petals.
 */
const great =
  lacquer +
  '<path d="M24 21C19 11 28 4 37 10 38 3 44 0 50 0s12 3 13 10c9-6 18 1 13 11Z" fill="url(#carved)" stroke="#7a3f16" stroke-width=".8"/><path d="M28 17q0-7 6-5 4 3 0 5M72 17q0-7-6-5-4 3 0 5M43 12q0-8 7-8t7 8" fill="none" stroke="#7a3f16"/><circle cx="50" cy="11.5" r="3.4" fill="#fff0c4" stroke="#7a3f16" stroke-width=".8"/>' +
  `<path d="${board(12, 18, 76, 126, 8)}" fill="url(#carved)" stroke="#7a3f16" stroke-width=".8"/><path d="${board(13.6, 19.6, 72.8, 124, 8)}" fill="none" stroke="#ffe2a0" stroke-width=".7"/>` +
  `${key}<g transform="translate(100) scale(-1 1)">${key}</g>` +
  `<path d="${board(25, 23, 50, 122, 6)}" fill="url(#lacM)" stroke="#7a3f16"/><path d="${board(27.2, 25.2, 45.6, 122, 6)}" fill="none" stroke="#f0cf85" stroke-width=".9"/>` +
  Array.from(
    { length: 10 },
    (_, i) =>
      `<path d="M${10 + i * 8} 150q-1-7 4-10 5 3 4 10Z" fill="#e8bd6c" stroke="#7a3f16" stroke-width=".7"/>`,
  ).join('') +
  rect(8, 148.5, 84, 4.5, '#5c1c10') +
  rect(4, 152.5, 92, 8, '#7a2a14', 'rx="1.5"') +
  rect(4, 152.5, 92, 1.2, '#f0cf85')

/**
 * Without a kept aspect ratio the drawing fills whatever box it is given, even if that distorts
 * it; width and height set its natural size.
 */
const stretched = (width: number, height: number, body: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}" preserveAspectRatio="none">${body}</svg>`

const plaque = (width: number) =>
  stretched(
    width,
    108,
    lacquer +
      rect(0, 0, width, 108, 'url(#gold)', 'rx="10"') +
      rect(6, 6, width - 12, 96, '#2b0f08', 'rx="6"') +
      rect(11, 11, width - 22, 86, 'none', 'rx="4" stroke="#b98232" stroke-width="1.6"'),
  )

const free =
  rect(4, 4, 72, 146, '#fbf5e9', 'rx="10" stroke="#cbb48a" stroke-width="2" stroke-dasharray="7 6"') +
  '<path d="M40 62v30M25 77h30" stroke="#a98d5c" stroke-width="4" stroke-linecap="round"/>'

/**
 * The halo's ellipse, centred on 50, 80 with radii 150 and 140, exactly fills the sheet that
 * starts at -100, -60, so great keeps its own coordinates and stands in the middle. The last
 * entries are made from a number and a width: 3 gives app2/zi_game_title_3, 330 wide.
 */
export const shrinePictures = {
  'app2/zi_game_bg': () => sheet(hall, { width: 2250, keep: 'xMidYMax' }),
  'app2/zi_game_zhuozi': () => sheet(altar, { height: 248 }),
  'app2/jiaju': () => sheet(cloth, { height: 400 }),
  'app2/lingwei-min': () => stretched(80, 154, small),
  'app2/lingwei-max': () => sheet(great, { width: 100, height: 161 }),
  'app2/zi_gl_lingwei_1': () => stretched(80, 154, free),
  'app2/zi_gl_lingwei_2': () => stretched(80, 154, small),
  'app2/zi_gl_lingwei_3': () => sheet(great, { width: 100, height: 161 }),
  'app2/zi_game_guang': () =>
    sheet(
      `${glow('halo', [0, '#fff3d0'], [0.45, '#ffe0a0', 0.6], [1, '#ffc878', 0])}<ellipse cx="50" cy="80" rx="150" ry="140" fill="url(#halo)"/>${great}`,
      { left: -100, top: -60, width: 300, height: 280 },
    ),
  ...Object.fromEntries(
    Object.entries({ 3: 330, 4: 399, 5: 466 }).map(([length, width]) => [
      `app2/zi_game_title_${length}`,
      () => plaque(width),
    ]),
  ),
}
