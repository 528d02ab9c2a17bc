/*
 * Builds the markup of seven SVG pictures from path data, gradients and filters, with helpers that
 * grow ridges, needles and grass from numeric settings. The large strings are put together once,
 * when the module loads; the exported table holds functions that wrap them into sheets on demand.
 * Stone, pines, slope and burner share one sheet, while the country, the mists, the bough and the
 * foremost grass get their own. Within a string the order of elements is the order of painting, so
 * what stands farther away comes first. Shapes rely on gradients and filters by id, which
 * therefore have to be defined in the same sheet.
 */
import { grass, mist, needles, ridge, type Cushion } from './nature'
import { blur, n1, sheet } from './pen'

/** A grave on a southern hillside at dawn: the country behind it, the pine, the stone and its terrace. */

const hills = [
  ['h1', '#9ab4ba', '#e6e3cf', 370, 540],
  ['h2', '#7c9c9f', '#dfdec9', 430, 620],
  ['h3', '#587d78', '#c4cdb6', 500, 690],
]
/**
 * Each entry of `hills` becomes a gradient in picture units, so its two numbers are the heights
 * between which the colour fades, wherever the ridge runs. The ridges go from far to near with
 * rising opacity. The sun's glow is painted twice, below the hills and again over them at .55,
 * which veils them in light; the disc comes last and stays clear. `peak` adds bell curves: for the
 * first ridge at x = 590 it gives 74 plus about 5 from its neighbour, roughly 79.
 */
const country = `
<defs>
<linearGradient id="sky" x2="0" y2="1"><stop stop-color="#a9bfc6"/><stop offset=".12" stop-color="#c6d4d2"/><stop offset=".26" stop-color="#ebe5d0"/><stop offset=".4" stop-color="#fbe9c6"/></linearGradient>
<radialGradient id="orb"><stop stop-color="#fffffb"/><stop offset=".44" stop-color="#fffef4"/><stop offset=".5" stop-color="#fff6da" stop-opacity=".6"/><stop offset="1" stop-color="#fff0cc" stop-opacity="0"/></radialGradient>
<radialGradient id="sun" gradientUnits="userSpaceOnUse" cx="158" cy="418" r="540"><stop stop-color="#fffef4"/><stop offset=".08" stop-color="#fff9e2" stop-opacity=".98"/><stop offset=".18" stop-color="#ffedc0" stop-opacity=".72"/><stop offset=".45" stop-color="#ffdda0" stop-opacity=".28"/><stop offset="1" stop-color="#ffdda0" stop-opacity="0"/></radialGradient>
${hills.map(([id, a, b, y1, y2]) => `<linearGradient id="${id}" gradientUnits="userSpaceOnUse" x1="0" y1="${y1}" x2="0" y2="${y2}"><stop stop-color="${a}"/><stop offset="1" stop-color="${b}"/></linearGradient>`).join('')}
</defs>
<rect width="750" height="1000" fill="url(#sky)"/>
<rect width="750" height="1000" fill="url(#sun)"/>
<path d="${ridge({ seed: 5, y: 424, rise: 40, foot: 900, scale: 300, peak: (x: number) => 74 * Math.exp(-(((x - 590) / 110) ** 2)) + 30 * Math.exp(-(((x - 470) / 90) ** 2)) })}" fill="url(#h1)" opacity=".62"/>
<path d="${ridge({ seed: 12, y: 500, rise: 40, foot: 900, scale: 220, wood: 3, peak: (x: number) => 56 * Math.exp(-(((x - 730) / 130) ** 2)) })}" fill="url(#h2)" opacity=".8"/>
<path d="${ridge({ seed: 31, y: 562, rise: 30, foot: 900, scale: 240, wood: 15, step: 5 })}" fill="url(#h3)" opacity=".85"/>
<rect width="750" height="1000" fill="url(#sun)" opacity=".55"/><circle cx="160" cy="440" r="60" fill="url(#orb)"/>
`

/**
 * The cushions of needles as x, y, half width and half height, in the same coordinates as the
 * trunk and limbs, whose ends they cover. Moving one means moving the limb beneath it. Some reach
 * past the left edge on purpose of the outline: the last one spans x from -34 to 18.
 */
const PADS: Cushion[] = [
  [112, 204, 42, 16],
  [80, 224, 46, 16],
  [144, 230, 44, 15],
  [108, 238, 52, 13],
  [50, 242, 28, 10],
  [178, 290, 38, 14],
  [146, 302, 42, 12],
  [206, 302, 24, 10],
  [30, 288, 48, 16],
  [0, 302, 36, 12],
  [68, 306, 36, 11],
  [104, 350, 24, 9],
  [188, 382, 32, 12],
  [158, 394, 32, 10],
  [14, 396, 44, 15],
  [48, 408, 34, 11],
  [-8, 412, 26, 9],
]
/**
 * Runs from the foot at 50, 650 up to 106, 232. The foot needs no finish because the turf is
 * painted over it: the slope at x = 50 begins near y = 585.
 */
const TRUNK = 'M50 650C70 596 54 548 70 492 82 448 66 414 80 370 90 332 96 292 106 232'
/**
 * Each stroke starts at the trunk and leads to a cushion, such as the first one, which ends at
 * 180, 396 between the two cushions around it.
 */
const LIMBS =
  'M68 512C86 466 128 440 180 396M76 408C60 402 40 418 8 410M82 366C104 346 140 336 176 304M88 330C74 318 46 314 18 306M97 290C112 272 130 262 146 244M101 262L82 240M84 392Q96 376 104 360'

/** A pine in the morning air: the farther it stands, the paler its tones. */
const pine = ([bark, deep, dark, mid, lit]: string[], seed: number, glow = 0.8, room = 7.5) => {
  // The three path strings are strokes for the dark, middle and lit tones, in that order; swapping
  // them would swap the colours below.
  const [d, m, l] = needles(PADS, { seed, l: 14, room })
  // Flat ellipses under the needles keep the sky from showing through the middle of a cushion.
  // They are smaller than the cushion so that only needles form its rim: 42 by 16 shrinks to about
  // 39.5 by 9.
  const mass = PADS.map(
    ([x, y, rx, ry]) => `<ellipse cx="${x}" cy="${y - 1}" rx="${n1(rx * 0.94)}" ry="${n1(ry * 0.56)}"/>`,
  ).join('')
  // Limbs come before the trunk, which hides their joints. The light line on the trunk is shifted
  // by 5 and is 2.6 wide, so it ends at 6.3, just inside the half width of 6.5; a larger shift
  // would push it off the bark. Needles go last, over their dark mass.
  return `<g fill="none" stroke-linecap="round"><path d="${LIMBS}" stroke="${bark}" stroke-width="4.5"/><path d="${TRUNK}" stroke="${bark}" stroke-width="13"/><path d="${TRUNK}" stroke="#f0c98c" stroke-width="2.6" opacity="${glow}" transform="translate(5 0)"/></g><g fill="${deep}">${mass}</g>
<g fill="none" stroke-width="1.7" stroke-linecap="round"><path d="${d}" stroke="${dark}"/><path d="${m}" stroke="${mid}"/><path d="${l}" stroke="${lit}"/></g>`
}

/**
 * Symmetric about x = 375, the middle of the 750 wide picture. It ends at 944, and the terrace
 * painted later from 940 covers the last 4 units, so no gap opens at the foot.
 */
const STELE = 'M213 944V262C213 232 226 222 250 215 330 192 420 192 500 215 524 222 537 232 537 262V944Z'
/**
 * Lies 20 units inside the stele at both sides, which leaves the stele visible as a rim, and stops
 * at 826 to leave a plain base.
 */
const FIELD = 'M233 826V272C233 250 243 241 261 236 334 215 416 215 489 236 507 241 517 250 517 272V826Z'
/**
 * Two mirrored halves: each x on the left has its partner at 750 - x, as 40 and 710. Both meet the
 * stele's sides at 213 and 537, so a change to one half or to the stele has to be carried over.
 */
const WINGS =
  'M40 944V642C40 622 50 612 70 610 130 604 176 592 213 566V944ZM710 944V642C710 622 700 612 680 610 620 604 574 592 537 566V944Z'
/**
 * Mirrored like the wings and set inside them; the lower edge at 926 stays above the terrace.
 */
const PANELS =
  'M56 926V646C56 633 63 628 77 626 123 620 167 611 199 592V926ZM694 926V646C694 633 687 628 673 626 627 620 583 611 551 592V926Z'
/** A groove cut into stone: its upper left edge lies in shade, its lower right one catches the light. */
const groove = (d: string, w = 2) =>
  `<g fill="none" stroke-width="${w}"><path d="${d}" stroke="#fffdf4" opacity=".8" transform="translate(1.6 1.6)"/><path d="${d}" stroke="#6d6859" opacity=".65"/></g>`

/**
 * Gives the y of the slope's edge, where smaller means higher: about 504 at x = 375, behind the
 * stele, and about 589 at x = 0. The turf and the grass on the slope all follow it, so they move
 * together.
 */
const mound = (x: number) => 612 - 108 * Math.exp(-(((x - 375) / 300) ** 2)) + 8 * Math.sin(x / 60)
/**
 * Offset below the slope's edge, then `h`, `n` and colour for the grass. Later rows sit lower, are
 * darker and are painted over the earlier ones; at x = 0 they start near 597, 623 and 655.
 */
const rows = [
  [8, 26, 460, '#a5ad6d'],
  [34, 28, 360, '#83945a'],
  [66, 30, 280, '#6c824e'],
] as const
/** Beside the stone, where a strip of the slope shows. */
const sides = [
  [110, '#5c7446'],
  [160, '#526a40'],
  [210, '#4a613b'],
  [260, '#435937'],
  [310, '#3c5133'],
] as const

/**
 * `hewn` multiplies the stone by lit noise: 1.18 times the sine of 58° is about 1, so flat spots
 * keep their colour and only bumps change it. `honed` lays clouds and specks over the stone,
 * clipped to its shape. `bloom` shares its centre with the sun in `country`; move both together.
 * The side grass reaches x = 48 and 702, slightly under the wings. Terrace, edge, front and lawn
 * overlap to leave no seams, and the lower grass paths include a solid strip that fills the ground
 * beneath their blades.
 */
const grave = `
<defs>
<radialGradient id="bloom" gradientUnits="userSpaceOnUse" cx="158" cy="418" r="330"><stop stop-color="#fff3cf" stop-opacity=".9"/><stop offset=".3" stop-color="#ffe9ba" stop-opacity=".42"/><stop offset="1" stop-color="#ffe0a8" stop-opacity="0"/></radialGradient>
<linearGradient id="turf" x2="0" y2="1"><stop stop-color="#a3ab6c"/><stop offset=".3" stop-color="#76894f"/><stop offset="1" stop-color="#40563a"/></linearGradient>
<linearGradient id="face" gradientUnits="userSpaceOnUse" x1="200" y1="260" x2="580" y2="760"><stop stop-color="#fbf1dc"/><stop offset=".4" stop-color="#e6dfd0"/><stop offset="1" stop-color="#c3c1b8"/></linearGradient>
<linearGradient id="rim" gradientUnits="userSpaceOnUse" x1="200" y1="200" x2="560" y2="800"><stop stop-color="#efe3cb"/><stop offset=".5" stop-color="#cdc6b7"/><stop offset="1" stop-color="#a9a79d"/></linearGradient>
<linearGradient id="wing" gradientUnits="userSpaceOnUse" x1="40" y1="580" x2="710" y2="900"><stop stop-color="#f4e8cf"/><stop offset=".45" stop-color="#d2ccbd"/><stop offset="1" stop-color="#bbbab1"/></linearGradient>
<linearGradient id="terrace" x2="0" y2="1"><stop stop-color="#707c7b"/><stop offset=".25" stop-color="#8a9592"/><stop offset="1" stop-color="#a9afa7"/></linearGradient>
<linearGradient id="beam" gradientUnits="userSpaceOnUse" x1="0" y1="1130" x2="700" y2="1010"><stop stop-color="#ffedc6" stop-opacity=".74"/><stop offset=".5" stop-color="#ffe9c0" stop-opacity=".34"/><stop offset="1" stop-color="#ffe9c0" stop-opacity="0"/></linearGradient>
<linearGradient id="front" x2="0" y2="1"><stop stop-color="#4e4d42"/><stop offset=".2" stop-color="#6b695c"/><stop offset="1" stop-color="#4d5040"/></linearGradient>
<linearGradient id="lawn" x2="0" y2="1"><stop stop-color="#465a35"/><stop offset="1" stop-color="#2e3f26"/></linearGradient>
<filter id="s4" x="-30%" y="-60%" width="160%" height="220%"><feGaussianBlur stdDeviation="5"/></filter><filter id="s10" x="-40%" y="-80%" width="180%" height="260%"><feGaussianBlur stdDeviation="11"/></filter>
<filter id="hewn" x="0" y="0" width="100%" height="100%" color-interpolation-filters="sRGB"><feTurbulence type="fractalNoise" baseFrequency=".62" numOctaves="2" seed="8" result="n"/><feDiffuseLighting in="n" surfaceScale=".9" diffuseConstant="1.18" lighting-color="#fff" result="l"><feDistantLight azimuth="225" elevation="58"/></feDiffuseLighting><feComposite in="SourceGraphic" in2="l" operator="arithmetic" k1="1" result="m"/><feComposite in="m" in2="SourceGraphic" operator="in"/></filter>
<filter id="honed" x="0" y="0" width="100%" height="100%" color-interpolation-filters="sRGB"><feTurbulence type="fractalNoise" baseFrequency=".8" numOctaves="2" seed="17"/><feColorMatrix values="0 0 0 0 .34  0 0 0 0 .32  0 0 0 0 .28  1.4 .9 0 0 -1.2" result="d"/><feComposite in="d" in2="SourceGraphic" operator="in" result="d"/><feTurbulence type="fractalNoise" baseFrequency=".014 .02" numOctaves="4" seed="5"/><feColorMatrix values="0 0 0 0 .45  0 0 0 0 .44  0 0 0 0 .4  .6 0 0 0 -.28" result="c"/><feComposite in="c" in2="SourceGraphic" operator="in" result="c"/><feMerge><feMergeNode in="SourceGraphic"/><feMergeNode in="c"/><feMergeNode in="d"/></feMerge></filter>
</defs>
<g transform="translate(566 424) scale(.3)" opacity=".8">${pine(['#8ea69f', '#9db3a8', '#93aba1', '#a4b8aa', '#bcc7b2'], 5, 0.2, 20)}</g>
${pine(['#6b6a59', '#6f8a79', '#5b7a6a', '#7b977e', '#c9c592'], 8)}
<rect width="480" height="640" fill="url(#bloom)" opacity=".6"/>
<path d="M-10 ${n1(mound(-10))}${Array.from({ length: 78 }, (_, i) => `L${i * 10} ${n1(mound(i * 10))}`).join('')}V1000H-10Z" fill="url(#turf)"/>
${rows.map(([dy, h, n, c], i) => `<path d="${grass({ seed: 4 + i * 5, from: -10, to: 760, line: (x: number) => mound(x) + dy, h, n, lean: 0.24, w: 2 })}" fill="${c}"/>`).join('')}
${sides.map(([dy, c], i) => `<path d="${grass({ seed: 40 + i, from: -10, to: 48, line: (x: number) => mound(x) + dy, h: 60, n: 34, lean: 0.2 })}${grass({ seed: 50 + i, from: 702, to: 760, line: (x: number) => mound(x) + dy, h: 60, n: 34, lean: 0.2 })}" fill="${c}"/>`).join('')}
<path d="M20 650q160-8 196-84h318q40 76 200 84v330H20Z" fill="#26331f" opacity=".45" filter="url(#s10)"/>
<g filter="url(#hewn)"><path d="${WINGS}" fill="url(#wing)"/></g>
<g filter="url(#honed)"><path d="${PANELS}" fill="url(#wing)"/></g>${groove(PANELS, 1.6)}
<path d="M41.5 800V642C41.5 624 51 614 70 612 130 606 176 594 213 568M537 568C574 594 620 606 680 612" fill="none" stroke="#fffaf0" stroke-width="3" opacity=".9"/>
<path d="M240 586L566 590 640 640V950H240Z" fill="#3f4440" opacity=".2" filter="url(#s10)"/>
<g filter="url(#hewn)"><path d="${STELE}" fill="url(#rim)"/></g>
<g filter="url(#honed)"><path d="${FIELD}" fill="url(#face)"/></g>${groove(FIELD)}
<path d="M214.5 944V262C214.5 233 227 224 250 217 330 194 420 194 500 217" fill="none" stroke="#fffdf5" stroke-width="3" opacity=".95"/>
<path d="M500 216C523 223 535 233 535 262V944" fill="none" stroke="#77766b" stroke-width="3" opacity=".6"/>
<g><rect y="940" width="750" height="302" fill="url(#terrace)" filter="url(#honed)"/>
<rect y="940" width="750" height="302" fill="url(#beam)"/>
<path d="M232 944h300l14 110H214Z" fill="#fff6e0" opacity=".22" filter="url(#s10)"/></g>
<path d="M0 930h750v26H0Z" fill="#33342c" opacity=".55" filter="url(#s4)"/>
<path d="M0 900h213v44H0ZM537 900h213v44H537Z" fill="#4b5040" opacity=".25" filter="url(#s10)"/>
<rect y="1240" width="750" height="24" fill="#8f9690" filter="url(#honed)"/><rect y="1238" width="750" height="4" fill="#fffaea"/>
<rect y="1264" width="750" height="140" fill="url(#front)" filter="url(#honed)"/>
<path d="M0 1260h750v18H0Z" fill="#1f1f18" opacity=".6" filter="url(#s4)"/>
<rect y="1390" width="750" height="234" fill="url(#lawn)"/><path d="M0 1376h750v26H0Z" fill="#23301c" opacity=".6" filter="url(#s4)"/>
<path d="${grass({ seed: 21, from: -10, to: 760, line: () => 1412, h: 38, n: 520, lean: 0.15, w: 2.4 })}M-10 1411h770v40h-770Z" fill="#4f6639"/>
<path d="${grass({ seed: 23, from: -10, to: 760, line: () => 1440, h: 44, n: 420, lean: 0.15, w: 2.8 })}M-10 1439h770v60h-770Z" fill="#5e7542"/>
`

/** Grass before the terrace; it bends in the wind. */
const verge = `<path d="${grass({ seed: 26, from: -20, to: 770, line: () => 1490, h: 84, n: 280, lean: 0.2, w: 3.4 })}" fill="#788b4f"/><path d="${grass({ seed: 29, from: -20, to: 770, line: () => 1500, h: 72, n: 300, lean: 0.16, w: 4 })}" fill="#3d522e"/>`

/** The shadow of a pine bough that hangs outside the picture; it moves a little. */
const shadows: Cushion[] = [
  [250, 300, 50, 15],
  [296, 318, 44, 13],
  [226, 330, 40, 12],
  [262, 430, 56, 15],
  [222, 450, 40, 13],
  [246, 590, 60, 16],
  [300, 604, 36, 11],
  [216, 610, 40, 13],
]
/**
 * All three needle strings are joined into one path because a shadow needs a single tone. The
 * cushions span x from 176 to 340, within the frame of 170 to 360 that the export sets; anything
 * moved beyond it needs a wider frame.
 */
const bough = `${blur('d', 2.6, 10)}<g filter="url(#d)" fill="none" stroke="#5c5a4c" stroke-linecap="round"><path d="M180 380C210 350 260 330 322 316M180 500C210 470 250 450 312 432M180 660C220 630 260 616 330 604" stroke-width="6"/><path d="${needles(shadows, { seed: 12, l: 26 }).join('')}" stroke-width="2.4"/></g>`

/** The burner of the same stone; incense stands in its ash at 375, 965. */
const burner = `<g>
<linearGradient id="bs" x2="1"><stop stop-color="#ece4d2"/><stop offset=".4" stop-color="#c9c2b1"/><stop offset="1" stop-color="#8a8474"/></linearGradient>
<ellipse cx="400" cy="1046" rx="110" ry="13" fill="#26261c" opacity=".5" filter="url(#s4)"/>
<path d="M306 974q0 18 12 26 -12 26 4 44 53 14 106 0 16-18 4-44 12-8 12-26Z" fill="url(#bs)"/>
<path d="M322 1044q53 14 106 0l4 8q-57 14-114 0Z" fill="#77746a"/>
<path d="M318 1001q57 12 114 0" stroke="#fffdf4" stroke-width="1.6" fill="none" opacity=".8"/><path d="M318 999q57 12 114 0" stroke="#5f5b4c" stroke-width="1.6" fill="none" opacity=".6"/>
<ellipse cx="375" cy="972" rx="70" ry="15" fill="url(#bs)"/><ellipse cx="375" cy="972" rx="70" ry="15" fill="none" stroke="#fffdf2" stroke-width="2" opacity=".8"/><ellipse cx="375" cy="974" rx="58" ry="10.5" fill="#5c584a"/><ellipse cx="375" cy="976" rx="55" ry="8.5" fill="#cfc6b4"/>
</g>`

/**
 * The burner has to follow the grave in the same sheet: it stands in front of the stone and
 * borrows the filter `s4` defined there. The frame of the grass ends at 1384 + 240 = 1624, exactly
 * where the lawn of the grave ends (1390 + 234), so the two line up when laid over each other.
 */
export const dawnPictures = {
  'app2/sacrifice/tomb_bg': () => sheet(country),
  'app2/sacrifice/tomb_mist-1': () => mist('#fdf6e4', 4),
  'app2/sacrifice/tomb_mist-2': () => mist('#f4efdd', 11),
  'app2/sacrifice/tomb_mubei': () => sheet(grave + burner),
  'app2/sacrifice/tomb_bough': () => sheet(bough, { left: 170, top: 230, width: 190, height: 440 }),
  'app2/sacrifice/tomb_grass': () => sheet(verge, { top: 1384, height: 240 }),
}
