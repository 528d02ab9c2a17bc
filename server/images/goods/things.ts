/*
 * Draws single objects as SVG strings around an origin of their own, so that a caller can set them
 * down with at. Upright things have their foot near y = 0 and grow into negative y; those built on
 * slab start at the lower left corner, round ones at their middle. Nothing is kept between calls,
 * but the strings lean on ids: linen, fall and soft must come from stage in the same picture,
 * while gradients such as cup or bowl travel with their object under a fixed id. Two cups of
 * different glaze in one picture would therefore compete for one gradient.
 */
import { mix } from '../colour'
import {
  DUSK,
  ORANGE,
  PAPER,
  SUN,
  type Tones,
  at,
  back,
  cloths,
  column,
  line,
  oval,
  path,
  r1,
  rect,
  slab,
  slip,
  tones,
  turned,
} from './kit'

/** Room for one written character. */
const grid = (x: number, y: number, a: number) =>
  line(
    `M${r1(x - a / 2)} ${r1(y)}h${r1(a)}v${r1(a)}h${r1(-a)}ZM${r1(x)} ${r1(y)}v${r1(a)}M${r1(x - a / 2)} ${r1(y + a / 2)}h${r1(a)}`,
    '#cf8a74',
    0.7,
    'stroke-dasharray="2.4 2"',
  )

/** A thread-bound cover: cloth, four stitches at the right, the title on a slip at the upper left. */
export function cover(w: number, h: number, c: Tones, title: string, { blank = false } = {}) {
  // Measures run from the upper left corner of the front, because slab moves the face there. The
  // slip's width, place and height are shares of the cover, so it keeps its proportions on any
  // size.
  const s = w * 0.235
  const sx = w * 0.09
  const sy = h * 0.06
  const sh = h * 0.7
  // Height of the writing in units of the character size: 1.14 for each character, the default
  // step of column, and 1.34 for the empty square. Three characters with a square make 4.76.
  const rows = title.length * 1.14 + (blank ? 1.34 : 0)
  // The smaller of two limits, slip width and slip height. On a 164 by 224 cover with rows at 4.76
  // they are 23.1 and 29.2, so width decides; seven characters with a square would bring the
  // second down to 14.9. With no title and no square, rows is 0, the division gives Infinity and
  // the width limit holds.
  const size = Math.min(s * 0.6, (sh - 18) / rows)
  // Centres the writing in the slip; in the same example it starts at about 37.7.
  const top = sy + (sh - rows * size) / 2 + size * 0.04
  const bind = w * 0.885
  // The cloth colour is already there, painted by slab, and linen and fall only veil it. They come
  // before the slip so that the weave doesn't run over the paper.
  return (
    rect(0, 0, w, h, `url(#linen)`) +
    rect(0, 0, w, h, `url(#fall)`) +
    rect(0, 0, w, 1.4, SUN, 0, 'opacity=".35"') +
    rect(0, 0, 1.4, h, SUN, 0, 'opacity=".3"') +
    line(
      `M${bind} 0V${h}` + [0.07, 0.355, 0.645, 0.93].map(p => `M${bind} ${r1(h * p)}H${w}`).join(''),
      mix(c.self, '#ffffff', 0.66),
      1.5,
    ) +
    rect(sx + 1.5, sy + 2, s, sh, c.deep, 0, 'opacity=".45"') +
    rect(sx, sy, s, sh, PAPER) +
    rect(sx + 3, sy + 3, s - 6, sh - 6, 'none', 0, `stroke="#c9a468" stroke-width=".9"`) +
    (blank ? grid(sx + s / 2, top, size * 1.12) : '') +
    column(sx + s / 2, top + (blank ? size * 1.34 : 0), size, '#2b2019', title)
  )
}

/** The paper between the covers, seen from above and from the side. */
export const book = (
  w: number,
  h: number,
  d: number,
  colour: string,
  title: string,
  more?: { blank?: boolean },
) => {
  const c = tones(colour)
  const [x, y] = back(d)
  // Side and top get paper colours in place of the cloth tones slab would use. The lines at 0.4
  // and 0.7 of the depth suggest leaves, and the last strip, 1.4 wide at the far edge, is the back
  // cover; both lie on the side face and so must follow slab.
  return (
    slab(w, h, d, c, cover(w, h, c, title, more), '#d9c8a6', '#f6ecd6') +
    line(`M${w + x * 0.4} ${y * 0.4}v${-h}M${w + x * 0.7} ${y * 0.7}v${-h}`, '#b7a27c', 0.6, 'opacity=".7"') +
    path(`M${w + x - 1.4} ${y + 1}l1.4-1v${-h}l-1.4 1Z`, c.deep)
  )
}
/**
 * Slightly flattened and resting on y = 0: r = 19 gives a fruit 38 wide and 34.2 high. The leaf
 * begins at 1.72 r, just under the top, so it seems to grow out of the fruit.
 */
export const tangerine = (r: number) =>
  `<radialGradient id="fruit" cx=".36" cy=".3" r=".8"><stop stop-color="#ffc073"/><stop offset=".45" stop-color="${ORANGE}"/><stop offset="1" stop-color="#c95a12"/></radialGradient>` +
  oval(0, -r * 0.9, r, r * 0.9, `url(#fruit)`) +
  path(
    `M0 ${-r * 1.72}q${r * 0.5} ${-r * 0.62} ${r * 1.2} ${-r * 0.3}q${-r * 0.5} ${r * 0.56} ${-r * 1.2} ${r * 0.3}Z`,
    '#5e7d4c',
  ) +
  line(`M0 ${-r * 1.7}q${r * 0.5} ${-r * 0.3} ${r} ${-r * 0.3}`, '#8fa873', 0.9) +
  oval(-1, -r * 1.68, 2, 1.3, '#4c5f38')

export const cup = (w: number, c: string, tea = '#b9743a') => {
  const h = w * 0.62
  // Body, rim, then tea: the tea is narrower than the rim, 0.44 against 0.5 of the width, which
  // leaves a ring of glaze showing.
  return (
    turned(
      `cup`,
      tones(c),
      `M${-w / 2} ${-h}C${-w / 2} ${-h * 0.3} ${-w * 0.3} ${-h * 0.08} ${-w * 0.2} 0H${w * 0.2}C${w * 0.3} ${-h * 0.08} ${w / 2} ${-h * 0.3} ${w / 2} ${-h}Z`,
    ) +
    oval(0, -h, w / 2, w * 0.13, mix(c, '#ffffff', 0.55)) +
    oval(0, -h + 1.4, w * 0.44, w * 0.1, tea) +
    path(
      `M${-w * 0.36} ${-h + 1}a${w * 0.4} ${w * 0.08} 0 0 1 ${w * 0.4} ${-w * 0.06}`,
      'none',
      'stroke="#f0c89a" stroke-width="1.4" opacity=".8"',
    )
  )
}
/** An open book on a stand: red threads lead from father to children, as the family fills them in. */
export const spread = (w: number, h: number) => {
  // flip serves both as direction and as id. With 1 the gradient runs from right to left, with 0
  // from left to right, so both pages darken towards the fold, and the two gradients stay apart as
  // gut1 and gut0.
  const page = (x: number, flip: number) =>
    rect(x, -h, w, h, '#fbf3df') +
    `<linearGradient id="gut${flip}" x1="${flip}" x2="${1 - flip}"><stop stop-color="${DUSK}" stop-opacity=".3"/><stop offset=".16" stop-color="${DUSK}" stop-opacity=".05"/><stop offset="1" stop-color="${DUSK}" stop-opacity="0"/></linearGradient>` +
    rect(x, -h, w, h, `url(#gut${flip})`) +
    rect(x + 9, -h + 10, w - 18, h - 20, 'none', 0, 'stroke="#b9735c" stroke-width="1"')
  // The box grows with the number of characters, 32.8 high for two. The name made of two wide
  // spaces counts as two as well, and so gives an empty box of the same size.
  const name = (x: number, y: number, text: string) =>
    rect(x - 8, y, 16, 8 + text.length * 12.4, '#fffaf0', 1, 'stroke="#b9935c" stroke-width=".8"') +
    column(x, y + 4, 11.4, '#2b2019', text, 1.1)
  // Middle of the right page; its negative is the middle of the left one.
  const c = w / 2
  // Laid from back to front: stand, cover, paper edge, pages, threads, names. The threads end at
  // -h + 90, where the children's boxes begin, and their bars of 68 and 40 match the offsets of 34
  // and 20 given to name; change them together.
  return (
    path(`M${-w - 10} 6h${2 * w + 20}l-8 10h${-2 * w - 4}Z`, '#8d6238') +
    rect(-w - 10, 2, 2 * w + 20, 6, '#b98650', 1) +
    rect(-w - 5, -h - 4, 2 * w + 10, h + 8, cloths.indigo, 2) +
    rect(-w - 2, -h - 1.5, 2 * w + 4, h + 2, '#e2d3b2', 1) +
    page(-w, 1) +
    page(0, 0) +
    line(`M${c} ${-h + 62}v14M${c - 34} ${-h + 90}v-14h68v14M${c} ${-h + 76}v14`, '#c4513a', 1.3) +
    name(c, -h + 18, '世福') +
    name(c + 34, -h + 90, '国源') +
    name(c, -h + 90, '淑华') +
    name(c - 34, -h + 90, '　　') +
    line(`M${-c} ${-h + 62}v14M${-c - 20} ${-h + 90}v-14h40v14`, '#c4513a', 1.3) +
    name(-c, -h + 18, '国源') +
    name(-c + 20, -h + 90, '晓辉') +
    name(-c - 20, -h + 90, '晓岚')
  )
}
/** Six petals, three before three, and the golden cup. */
const petal = 'M0 1C-9-4-10.500-15 0-23C10.500-15 9-4 0 1Z'
/**
 * The turn is applied before the scale, so flat presses the flower together from top to bottom
 * however it is turned. Multiplying by 100 around r1 keeps three decimals: 0.84 * 0.9 stays 0.756
 * and isn't rounded to 0.8.
 */
const flower = (x: number, y: number, s: number, turn = 0, flat = 1) =>
  `<g transform="translate(${x} ${y}) scale(${s} ${r1(s * flat * 100) / 100}) rotate(${turn})">` +
  [60, 180, 300].map(a => path(petal, '#ebe3d0', `transform="rotate(${a})"`)).join('') +
  [0, 120, 240]
    .map(
      a =>
        path(petal, '#fffdf7', `transform="rotate(${a})"`) +
        line('M0-7V-16', '#e6dcc4', 0.9, `transform="rotate(${a})"`),
    )
    .join('') +
  oval(0, 0, 7, 7, '#f4ae3e') +
  oval(0, 0.7, 4.2, 4, '#cf7a1c') +
  '</g>'

/** Narcissus, the flower of Zhangzhou, in a shallow bowl. */
export const narcissus = (glaze = '#a9c2b6') =>
  // Leaves are straps with blunt tips
  [
    ['M-16-28C-26-66-42-94-64-110C-67-112-70-108-67-105C-50-90-36-64-25-28Z', '#5f8459'],
    ['M-9-28C-15-80-20-120-36-153C-38-156-43-154-42-150C-33-114-28-74-18-28Z', '#769768'],
    ['M-4-28C-4-84-1-128 7-167C8-171 13-170 13-166C11-122 8-78 6-28Z', '#86a677'],
    ['M8-28C13-76 23-112 43-141C46-144 50-141 48-137C35-105 26-70 18-28Z', '#678c5e'],
    ['M14-28C25-62 46-85 71-95C75-96 76-91 73-89C52-76 38-56 25-27Z', '#7d9e6f'],
  ]
    .map(([d = '', c]) => path(d, c))
    .join('') +
  line('M-6-28C-8-74-10-100-16-122M10-28C14-70 22-92 30-110', '#9ab784', 3.4) +
  line('M-16-122L-34-134M-16-122L-12-148M-16-122L-4-120M30-110L20-128M30-110L44-120', '#9ab784', 2) +
  flower(-36, -136, 0.84, -14, 0.9) +
  flower(-12, -152, 0.8, 20, 0.84) +
  flower(-8, -121, 0.86, 4, 0.95) +
  flower(20, -134, 0.72, 30, 0.82) +
  flower(46, -122, 0.86, 12, 0.92) +
  oval(-14, -30, 13, 13, '#e0cfa8') +
  oval(15, -30, 14, 13, '#d3be92') +
  oval(0, -27, 12, 11, '#efe2c2') +
  line('M-4-36q4 8 0 16M5-36q-1 8 1 16', '#cdb98f', 0.9) +
  turned(`bowl`, tones(glaze), 'M-54-26C-54-10-34 0-24 0H24C34 0 54-10 54-26Z') +
  path('M-54-26a54 8 0 0 0 108 0a54 5 0 0 1-108 0Z', mix(glaze, '#ffffff', 0.5)) +
  path('M-24-1.500h48l-2 3h-44Z', tones(glaze).shade)

/** A writing brush, its tip to the left, on a small rest. */
export const brush = (len = 170) =>
  `<g>` +
  path(`M-2-8C-20-10-30-4-40 1C-28 5-16 4-2 2Z`, '#3a2c25') +
  path(`M-2-8C-14-9-20-7-26-4L-2-2Z`, '#8f7a64') +
  rect(-3, -9, 12, 12, '#e8d7b0', 1) +
  rect(8, -8.4, len, 10.8, '#9a6b3f', 1) +
  rect(8, -7.6, len, 2.6, '#c79a66', 1) +
  rect(8, -1, len, 3.2, '#7a5130', 1) +
  rect(len - 2, -8.8, 12, 11.6, '#efe2c4', 2) +
  line(`M${len + 10}-3q10-8 14 2t-8 6`, ORANGE, 1.8) +
  '</g>'

/** A thread of smoke that opens into a veil: strands of one wave, each a little later, so that they gather in folds. */
const smoke = (h = 190, strands = 22, ink = '#fff') => {
  const steps = 26
  // phase moves only the wide wave. While open is 0 the strands lie exactly on one another, and
  // their faint strokes add up to one dense thread.
  const strand = (phase: number) => {
    const points = Array.from({ length: steps + 1 }, (_, i) => {
      const t = i / steps
      // Stays 0 for the lowest fifth, then rises to 1 at the top, gently at first: t = 0.6 gives
      // 0.5 ** 1.35, about 0.39. Without Math.max a negative base under a broken exponent would
      // give NaN.
      const open = Math.max(0, (t - 0.2) / 0.8) ** 1.35
      // Wide wave, drift to the right and a small sway shared by all strands. For phase 3.5 at t =
      // 0.6 these are about 10.2, 3.8 and -0.6, so x is near 13.5.
      return [
        Math.sin(6.4 * t + phase) * 30 * open + 16 * open * t + Math.sin(9 * t) * 1.2 * t,
        -h * t,
      ] as const
    })
    return points
      .map(([x, y], i) => {
        if (!i) return `M${r1(x)} ${r1(y)}`
        const [px, py] = points[i - 1]!
        // Curves run from midpoint to midpoint. T mirrors the last control point about the last
        // end, and since that end is halfway between two points, the mirror image is the next
        // point itself; the joints stay smooth without any control being written out.
        return i === 1
          ? `Q${r1(px)} ${r1(py)} ${r1((px + x) / 2)} ${r1((py + y) / 2)}`
          : `T${r1((px + x) / 2)} ${r1((py + y) / 2)}`
      })
      .join('')
  }
  // User space ties the fading to height above the origin, the same for each strand, where the
  // default would fit it to each strand's own box. It reaches 0 at 0.94 of the height, before the
  // strands break off near 0.98, so no cut ends show.
  return (
    `<linearGradient id="smoke" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="${-h}">${[
      [0, 0.2],
      [0.3, 0.24],
      [0.66, 0.2],
      [0.94, 0],
    ]
      .map(([o, a]) => `<stop offset="${o}" stop-color="${ink}" stop-opacity="${a}"/>`)
      .join('')}</linearGradient>` +
    `<g fill="none" stroke="url(#smoke)" stroke-width="1.5">` +
    Array.from({ length: strands }, (_, i) => `<path d="${strand(3.5 + (i / strands) * 1.9)}"/>`).join('') +
    '</g>'
  )
}

/** One stick of incense, burning. */
export const stick = (h: number) =>
  line(`M0 0V${-h}`, '#7d5a3a', 2.4) +
  line(`M0 ${-h}v-6`, '#d9d4cb', 2.4) +
  oval(0, -h, 7, 7, '#ff8a2a', `opacity=".45" filter="url(#soft)"`) +
  oval(0, -h, 1.9, 2.6, '#ff7a1a') +
  at(0, -h - 7, smoke(176))

export const censer = (glaze: string) => {
  const c = tones(glaze)
  // The feet go first so that the body covers their upper ends. The oval at -59.4 is the opening,
  // the level at which a stick has to be placed.
  return (
    path('M-40-8l4 12q4 3 8 0l3-10ZM40-8l-4 12q-4 3-8 0l-3-10ZM-7-4l2 9q5 3 10 0l2-9Z', c.shade) +
    turned(
      `censer`,
      c,
      'M-55-60Q-56-54-48-51Q-51-47-50-44C-68-36-66-6-30-2Q0 2 30-2C66-6 68-36 50-44Q51-47 48-51Q56-54 55-60Z',
    ) +
    oval(0, -60, 55, 8.6, c.lit) +
    oval(0, -59.4, 48, 6.4, '#c9c1b4') +
    path('M-48-59.4a48 6.4 0 0 1 96 0a48 4.4 0 0 0-96 0Z', c.deep, 'opacity=".6"') +
    line('M-48-50q48 8 96 0', c.shade, 1.2, 'opacity=".7"') +
    line('M-50-44q50 9 100 0', c.lit, 1.2, 'opacity=".9"') +
    `<path d="M-47-33C-52-24-48-13-38-9" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".5" filter="url(#soft)"/>`
  )
}

/** A length of bamboo as a box, its sticks inside, its name on a slip. */
export const tube = (h: number, title: string) => {
  const c = tones('#c2a566')
  const w = 46
  // The dark opening comes first, then the sticks, then the front wall, whose curved upper edge
  // covers the near side of the opening. The remainder of i * 7 by 5 makes the sticks uneven, 30,
  // 34, 38, 32, 36 and so on, yet identical on each call.
  return (
    oval(0, -h, w / 2, 5.4, c.lit) +
    oval(0, -h + 0.6, w / 2 - 3, 4.2, c.deep) +
    Array.from({ length: 9 }, (_, i) =>
      line(`M${r1(-15 + i * 3.8)} ${-h}v${-30 - ((i * 7) % 5) * 2}`, i % 2 ? '#8a6440' : '#a47c52', 2.2),
    ).join('') +
    turned(`tube`, c, `M${-w / 2} ${-h}V-3Q0 5 ${w / 2}-3V${-h}Q0 ${-h + 8} ${-w / 2} ${-h}Z`) +
    line(`M${-w / 2} ${-h * 0.52}q${w / 2} 7 ${w} 0`, c.shade, 2, 'opacity=".8"') +
    line(`M${-w / 2} ${-h * 0.52 + 2.4}q${w / 2} 7 ${w} 0`, c.lit, 1.4) +
    line(`M${-w / 2} ${-h}q${w / 2} 8 ${w} 0`, c.lit, 2) +
    slip(0, -h + 18, 16, title)
  )
}
/** Folded, standing on the table. */
export const glasses =
  line('M-38-12L34-9M38-12L-30-7', '#6d5543', 1.6) +
  `<g fill="rgb(255 255 255/.34)" stroke="#4a382c" stroke-width="2.4"><path d="M-38-13q0-3 4-3h22q5 0 5 5 0 11-15 11-16 0-16-13ZM38-13q0-3-4-3H12q-5 0-5 5 0 11 15 11 16 0 16-13Z"/><path fill="none" d="M-7-11q7-5 14 0"/></g>` +
  line('M-32-12l8 8M14-12l8 8', '#ffffff', 1.2, 'opacity=".8"')
/** A case of cloth that holds a book's volumes; two pegs of bone keep it shut. */
export const casing = (w: number, h: number, d: number, colour: string, title: string) => {
  const c = tones(colour)
  // Side and top are left to slab, so the case is cloth all round, unlike a book. The slip doesn't
  // shrink to fit as on a cover: four characters at size 17 take about 95 below the margin of 16,
  // and h must have room for that.
  return slab(
    w,
    h,
    d,
    c,
    rect(0, 0, w, h, `url(#linen)`) + rect(0, 0, w, h, `url(#fall)`) + slip(w / 2, 16, 17, title),
  )
}
