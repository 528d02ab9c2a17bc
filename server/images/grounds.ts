import { glyphs, type Glyph } from './glyphs'
import {
  at,
  book,
  branches,
  circle,
  cloud,
  gradient,
  hills,
  label,
  lines,
  oval,
  path,
  rect,
  STRETCH,
  spots,
  svg,
  tone,
} from './shapes'

const TOP = 'preserveAspectRatio="xMidYMin slice"'

/** The head of a page: colour that ends in what lies below it, with the family growing in it. Dark text stands on it. */
export const head = (from: string, to: string = tone.page, h = 420, tree = '#ffffff80') =>
  svg(
    750,
    h,
    gradient('b', from, to, true) +
      `<linearGradient id="f" x2="0" y2="1"><stop offset=".35" stop-color="${to}" stop-opacity="0"/><stop offset="1" stop-color="${to}"/></linearGradient>` +
      rect(0, 0, 750, h, 'url(#b)') +
      branches(420, h * 0.04, Math.min(h * 0.85, 360), tree) +
      rect(0, 0, 750, h, 'url(#f)'),
    TOP,
  )

/** A landscape in deep colours, for white text. */
export const vista = (from: string, to: string, h = 420, hill = '#fff') =>
  svg(
    750,
    h,
    gradient('b', from, to) +
      rect(0, 0, 750, h, 'url(#b)') +
      cloud(500, h * 0.2, 1.6, '#ffffff26', 3) +
      cloud(80, h * 0.36, 1.1, '#ffffff1c', 3) +
      `<g opacity=".16">${hills(750, h, h * 0.5, hill)}</g>`,
    TOP,
  )

/** The ground of a whole screen: quiet paper with clouds. */
export const wall = (from: string, to: string, mark = '#c9a87733') =>
  svg(
    750,
    1624,
    gradient('b', from, to) +
      rect(0, 0, 750, 1624, 'url(#b)') +
      spots('40 180 2, 470 420 2.4, 90 900 2.2, 440 1260 2', (x, y, s) => cloud(x, y, s, mark, 2.4)),
    TOP,
  )

/** A framed box that is pulled to the size of what it holds. */
export const panel = (w: number, h: number, fill: string = tone.paper, edge: string = tone.line, r = 16) =>
  svg(
    w,
    h,
    rect(2, 2, w - 4, h - 4, fill, r, `stroke="${edge}" stroke-width="3"`) +
      rect(10, 10, w - 20, h - 20, 'none', r * 0.6, `stroke="${edge}" stroke-width="1.5"`),
    STRETCH,
  )

/** Words as a picture. */
export const words = (w: number, h: number, colour: string, text: string, ground = '') =>
  svg(
    w,
    h,
    ground +
      label(w / 2, h * 0.74, Math.min(h * 0.72, (w * 0.9) / text.length), colour, text, 'font-weight="700"'),
  )

/** A small thing standing on the ground, for screens that have nothing else to show. */
export const still = (body: string, w = 320, h = 220) =>
  svg(w, h, oval(w / 2, h * 0.86, w * 0.36, h * 0.06, '#ece2d2') + body)

/** A strip with pointed ends. */
export const ribbon = (w: number, h: number, fill: string) =>
  path(`M0 0h${w}l-${h * 0.3} ${h / 2} ${h * 0.3} ${h / 2}H0l${h * 0.3}-${h / 2}Z`, fill)

/** A closed book with a sign at its corner: what became of it, or what it needs. */
export const notice = (name: Glyph, colour: string = tone.strong, cloth = '#2f4a73') =>
  still(
    book(112, 30, 104, cloth) +
      circle(216, 150, 36, '#fff') +
      circle(216, 150, 31, colour) +
      at(198, 132, 0.56, lines('#fff', 6, glyphs[name])),
  )

/** A seal pressed on the page. */
export const stamp = (text: string, colour: string) =>
  svg(
    120,
    120,
    `<g transform="rotate(-16 60 60)">${
      circle(60, 60, 54, 'none', `stroke="${colour}" stroke-width="4"`) +
      circle(60, 60, 46, 'none', `stroke="${colour}" stroke-width="1.5"`) +
      rect(4, 40, 112, 40, '#fffdf8', 4, `stroke="${colour}" stroke-width="3"`) +
      label(60, 70, 30, colour, text, 'font-weight="700"')
    }</g>`,
  )
