/*
 * Draws things for a shop scene as pieces of SVG, without the surrounding document. An entry of
 * `goods` gives a size and a function that takes a colour and a text; the function derives lighter
 * and darker tones from the colour and paints from back to front. Some things ignore one or both
 * arguments. The pieces refer to `linen`, `fall`, `blur` and `soft` by id, so the document they
 * end up in has to contain those. Colours must be written "#rrggbb", because `mix` reads the
 * digits by position.
 */
import { mix } from '../colour'
import {
  DUSK,
  ORANGE,
  PAPER,
  SERIF,
  SUN,
  at,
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
import { book, casing, censer, narcissus, spread, stick, tangerine, tube } from './things'

const GOLD = '#d9b068'
const words = (x: number, y: number, size: number, fill: string, text: string) =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${fill}" ${SERIF}>${text}</text>`
/**
 * The origin is the middle of the face, with the shoulders from 8 to 40 below it. Cloth, face and
 * hair go in that order, so the hair overlaps the forehead.
 */
const person = (x: number, y: number, s: number, cloth: string, hair = '#33281f') =>
  at(
    x,
    y,
    path('M-19 40c0-24 5-32 19-32s19 8 19 32Z', cloth) +
      oval(0, 0, 11.5, 12.5, '#efc7a2') +
      path('M-12.500 0C-14-16 14-16 12.500 0C9-6-4-5-12.500 0Z', hair),
    s,
  )
/**
 * (x, y) is the foot of the flame. The blurred halo lies beneath, then the orange flame 20 high
 * and its pale core 11 high.
 */
const flame = (x: number, y: number) =>
  oval(x, y - 9, 26, 26, '#ffb765', `opacity=".3" filter="url(#blur)"`) +
  path(`M${x} ${y}c-7-4-5-11 0-20 5 9 7 16 0 20Z`, ORANGE) +
  path(`M${x} ${y}c-4-2-3-6 0-11 3 5 4 9 0 11Z`, '#ffe2a6')
/** Width, height and drawing of a thing that stands on (0, 0), its middle at x = 0. Without a height it leaves no shadow on the wall. */
type Good = [width: number, height: number, draw: (colour: string, text: string) => string]

/**
 * `satisfies` checks each entry as a `Good` and still keeps the exact keys for the types of
 * callers. Some rules lie in the entries. `couplet` expects ten characters: the first five go on
 * the right strip, the next five on the left, as such pairs are read. `volumes` steps by 70 across
 * and 8 down, so its cases are 206, 198 and 190 high. A `scroll` without text shows a family tree
 * of seven name slips instead.
 */
export const goods = {
  book: [156, 214, (c, t) => at(-78, 0, book(156, 214, 16, c, t, { blank: t[0] === '氏' }))],
  casing: [78, 214, (c, t) => at(-39, 0, casing(78, 214, 40, c, t))],
  volumes: [
    210,
    206,
    (c, t) =>
      [c, mix(c, SUN, 0.22), mix(c, DUSK, 0.2)]
        .map((x, i) => at(-110 + i * 70, 0, casing(58, 206 - i * 8, 22, x, t)))
        .join(''),
  ],
  spread: [250, 190, () => at(0, -4, spread(118, 186))],
  box: [
    190,
    104,
    (colour, t) => {
      // The dark line at 33 with a light one under it reads as the gap below the lid. The clasp
      // spans it, from 26 to 46, and is centred: 91 + 14 / 2 is half of 196.
      const c = tones(colour)
      return at(
        -104,
        0,
        slab(
          196,
          108,
          64,
          c,
          rect(0, 0, 196, 108, `url(#linen)`) +
            rect(0, 0, 196, 108, `url(#fall)`) +
            rect(0, 33, 196, 2, c.deep, 0, 'opacity=".6"') +
            rect(0, 35, 196, 1.2, SUN, 0, 'opacity=".3"') +
            rect(91, 26, 14, 20, GOLD, 2) +
            rect(94, 29, 8, 8, mix(GOLD, DUSK, 0.4), 1) +
            slip(38, 44, 17, t),
        ),
      )
    },
  ],
  frame: [
    170,
    210,
    (colour, t) => {
      const c = tones(colour)
      // A text becomes one large character with a seal; an empty one gives a group photograph.
      // Both fill the same opening, 16 in from each edge: 176 - 32 = 144 and 214 - 32 = 182. In
      // the photograph the back row comes first so that the front row covers its shoulders.
      const inside = t
        ? rect(16, 16, 144, 182, '#fbf4e4') +
          words(88, 146, 104, '#2b2019', t) +
          rect(128, 170, 16, 16, '#b5432c', 2)
        : rect(16, 16, 144, 182, '#fbf7ee') +
          rect(26, 26, 124, 140, '#dfd6c4') +
          person(56, 76, 1.05, '#5d7360', '#b7b1a8') +
          person(118, 78, 1.05, '#8e4f3e', '#c4beb4') +
          person(40, 118, 1, '#46627f') +
          person(88, 112, 1.05, '#8a6a46') +
          person(134, 120, 0.92, '#b98a4c') +
          rect(26, 158, 124, 9, '#fbf7ee') +
          words(88, 186, 13, '#7a6248', '一九八六年春')
      // The dark strip is added after `inside`, so the frame throws its shadow on the writing and
      // the photograph alike.
      return at(
        -88,
        0,
        slab(
          176,
          214,
          10,
          c,
          inside + rect(16, 16, 144, 3, DUSK, 0, 'opacity=".2"') + rect(0, 0, 176, 2, SUN, 0, 'opacity=".4"'),
        ),
      )
    },
  ],
  plaque: [
    260,
    92,
    (colour, t) => {
      const c = tones(colour)
      // The feet come first and the board stands in front of them. Characters are reversed because
      // a plaque is read from the right. Four of them are centred at 47, 105, 163 and 221, and at
      // 46 wide they stay inside the gold border; a fifth would cross it.
      return (
        path('M-96-8h14l6 10h-26ZM82-8h14l6 10H76Z', c.deep) +
        at(
          -134,
          -6,
          slab(
            268,
            96,
            14,
            c,
            rect(0, 0, 268, 96, `url(#fall)`) +
              rect(8, 8, 252, 80, 'none', 2, `stroke="${GOLD}" stroke-width="2"`) +
              [...t]
                .reverse()
                .map((x, i) => words(r1(134 + (i - (t.length - 1) / 2) * 58), 66, 46, '#e6c485', x))
                .join(''),
          ),
        )
      )
    },
  ],
  tablet: [
    86,
    190,
    (colour, t) => {
      const c = tones(colour)
      // Built from the ground up, so each step overlaps the one below it. The board's top comes to
      // -33 - 150 = -183, where the crown begins. The crown's second path repeats the outer curve
      // and returns a little lower, leaving just a lit rim.
      return (
        at(-62, 0, slab(124, 18, 30, c)) +
        at(-48, -20, slab(100, 12, 22, c)) +
        at(
          -36,
          -33,
          slab(
            76,
            150,
            12,
            c,
            rect(0, 0, 76, 150, `url(#fall)`) +
              rect(9, 8, 58, 134, 'none', 1, `stroke="${GOLD}" stroke-width="1.500"`) +
              column(38, 16, 25, '#e6c485', t, 1.16),
          ),
        ) +
        path('M-44-184q8-22 44-26 36 4 50 26l-6 5h-82Z', c.self) +
        path('M-44-184q8-22 44-26 36 4 50 26q-20-14-48-15t-46 15Z', c.lit) +
        oval(3, -194, 7, 7, GOLD)
      )
    },
  ],
  scroll: [
    120,
    250,
    (colour, t) =>
      line('M-30-262L0-282L30-262', '#8a6a46', 1.4) +
      rect(-66, -264, 132, 5, '#8d6238', 2) +
      rect(-62, -260, 124, 246, colour) +
      rect(-62, -260, 124, 246, `url(#linen)`) +
      rect(-48, -226, 96, 182, '#faf2df') +
      (t
        ? column(0, -216, 38, '#2b2019', t, 1.12)
        : line(
            'M0-186v16M-28-152v-18h56v18M-28-120v14M28-120v14M-40-86v-20h24v20M16-86v-20h24v20',
            '#c4513a',
            1.3,
          ) +
          [
            [0, -212],
            [-28, -150],
            [28, -150],
            [-40, -84],
            [-16, -84],
            [16, -84],
            [40, -84],
          ]
            .map(
              ([x = 0, y = 0]) =>
                rect(x - 7, y, 14, 28, '#fffaf0', 1, 'stroke="#a9774a" stroke-width=".9"') +
                line(`M${x} ${y + 6}v16`, '#4a3828', 3, 'stroke-dasharray="4 5"'),
            )
            .join('')) +
      turned(`rod`, tones('#7d5330'), 'M-62-16h124v9h-124Z') +
      rect(-72, -15.5, 10, 8, '#efe2c4', 2) +
      rect(62, -15.5, 10, 8, '#efe2c4', 2) +
      rect(-62, -260, 124, 246, `url(#fall)`, 0, 'opacity=".6"'),
  ],
  couplet: [
    150,
    236,
    (colour, t) =>
      [0, 1]
        .map(i =>
          at(
            i ? -56 : 56,
            -16,
            rect(-25, -240, 50, 240, colour) +
              rect(-25, -240, 50, 240, `url(#fall)`) +
              rect(-21, -236, 42, 232, 'none', 0, `stroke="${GOLD}" stroke-width="1"`) +
              column(0, -230, 35, '#2b1a12', t.slice(i * 5, i * 5 + 5), 1.26),
          ),
        )
        .join(''),
  ],
  tube: [46, 130, (_, t) => tube(132, t)],
  censer: [76, 0, c => at(0, -2, censer(c)) + at(0, -60, stick(56))],
  pot: [
    110,
    60,
    colour => {
      const c = tones(colour)
      // Handle and spout precede the body, which hides where they join. The handle is a wide dark
      // line with a narrow lighter one on top, so it looks round. The dark oval at -80 is the
      // opening, and the lid has to follow it. The blurred white stroke comes last, as a gleam on
      // the glaze.
      return (
        line('M50-62C92-74 96-20 52-22', c.shade, 9) +
        line('M50-63C88-74 92-24 54-24', c.self, 4) +
        path('M-48-30C-72-34-76-60-92-72L-80-78C-66-66-62-56-44-56Z', c.self) +
        oval(-86, -75, 7, 3, c.deep, 'transform="rotate(-26 -86 -75)"') +
        turned(`pot`, c, 'M-34-80C-66-70-66-14-36-2Q0 4 36-2C66-14 66-70 34-80Z') +
        oval(0, -80, 34, 6, c.shade) +
        turned(`lid`, c, 'M-32-81C-28-96 28-96 32-81Q0-74-32-81Z') +
        oval(0, -98, 7, 6.5, c.self) +
        oval(-2, -100, 2.5, 2, c.lit) +
        `<path d="M-44-58C-52-44-48-26-38-16" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".28" filter="url(#soft)"/>`
      )
    },
  ],
  jar: [
    100,
    140,
    (colour, t) => {
      const c = tones(colour)
      // The cap reaches down over the neck, and the orange cord at -127 covers the seam between
      // them. The oval at -150 closes the cap with a visible top.
      return (
        turned(`jar`, c, 'M-36-128C-62-118-58-40-42-3Q0 5 42-3C58-40 62-118 36-128Z') +
        turned(`cap`, tones('#a8794b'), 'M-34-128V-150Q0-158 34-150V-128Q0-120-34-128Z') +
        oval(0, -150, 34, 5, '#d2a774') +
        line('M-36-127Q0-118 36-127', ORANGE, 4) +
        slip(0, -104, 21, t) +
        `<path d="M-44-100C-48-70-44-40-38-20" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".34" filter="url(#soft)"/>`
      )
    },
  ],
  lantern: [
    120,
    120,
    (colour, t) => {
      const c = tones(colour)
      // This one hangs: its cord runs up to -300 and the tassel ends at -5, just above the ground.
      // The gradient is written here because its stops follow the given colour, from a bright
      // middle through a half mix with the glow to the plain colour at the edge. The ribs are
      // drawn over it and the text over the ribs.
      return (
        line('M0-300V-176', '#7a5636', 1.6) +
        oval(0, -112, 92, 86, '#ffb765', `opacity=".34" filter="url(#blur)"`) +
        rect(-26, -178, 52, 9, '#8d6238', 2) +
        `<radialGradient id="glow" cx=".46" cy=".56" r=".62"><stop stop-color="#ffdf9f"/><stop offset=".5" stop-color="${mix(c.self, '#ffb765', 0.5)}"/><stop offset="1" stop-color="${c.self}"/></radialGradient>` +
        path('M-26-170C-92-158-92-68-26-56H26C92-68 92-158 26-170Z', `url(#glow)`) +
        line(
          'M-26-170C-70-150-70-76-26-56M26-170C70-150 70-76 26-56M-9-170C-26-140-26-86-9-56M9-170C26-140 26-86 9-56',
          c.shade,
          1,
          'opacity=".55"',
        ) +
        words(0, -96, 46, '#5d2414', t) +
        rect(-26, -58, 52, 9, '#8d6238', 2) +
        line('M0-49v14M-5-35v26M0-35v30M5-35v26', ORANGE, 2.4)
      )
    },
  ],
  candles: [
    120,
    100,
    colour =>
      [-42, 42]
        .map((x, i) =>
          at(
            x,
            0,
            oval(3, 1, 27, 3, '#3a2211', `opacity=".5" filter="url(#soft)"`) +
              turned(`foot${i}`, tones(GOLD), 'M-8-44C-6-20-26-8-26 0Q0 5 26 0C26-8 6-20 8-44Z') +
              oval(0, -44, 20, 4.5, mix(GOLD, SUN, 0.4)) +
              turned(`wax${i}`, tones(colour), 'M-9-134V-46Q0-42 9-46V-134Q0-138-9-134Z') +
              oval(0, -134, 9, 2.6, tones(colour).lit) +
              line('M0-134v-6', '#3a2a20', 1.6) +
              flame(0, -138),
          ),
        )
        .join(''),
  ],
  seal: [
    130,
    70,
    (colour, t) => {
      const c = tones(colour)
      // The given colour reaches the stone and its carved top only; the dish and the red paste
      // keep colours of their own. The paste is an oval of 35 inside a rim of 42, which leaves a
      // pale edge around it.
      return (
        at(-70, 0, slab(50, 92, 30, c, rect(0, 0, 50, 92, `url(#fall)`) + column(25, 22, 15, c.deep, t))) +
        path('M-66-106q2-26 32-24 28 0 26 22Z', c.lit) +
        path('M-30-130q24 2 22 24l-12 0Z', c.shade) +
        at(
          46,
          0,
          turned(`dish`, tones('#dfe2d6'), 'M-42-22V-6Q0 8 42-6V-22Z') +
            oval(0, -22, 42, 8, '#f3f2e8') +
            oval(0, -22, 35, 6, '#b5432c') +
            oval(-8, -23, 16, 2.4, '#d46a4c'),
        )
      )
    },
  ],
  brushes: [
    80,
    110,
    (colour, t) => {
      const c = tones(colour)
      // A brush turns around a point 80 above the ground, inside the mug, so that all of them fan
      // out from there. h is the length of the handle, and the hair reaches 40 beyond it. Without
      // `tip` the hair is dark and the handle brown; with it the hair takes that colour and the
      // handle is lighter.
      const one = (x: number, turn: number, h: number, tip = '') =>
        `<g transform="translate(${x} -80) rotate(${turn})">${rect(-3.5, -h, 7, h, tip ? '#a9774a' : '#8a5c36', 1) + rect(-3.5, -h, 2.4, h, '#cfa06c', 1) + rect(-4, -h - 9, 8, 10, '#efe2c4', 1) + path(`M-4 ${-h - 8}C-8 ${-h - 22}-2 ${-h - 30} 0 ${-h - 40}C2 ${-h - 30} 8 ${-h - 22} 4 ${-h - 8}Z`, tip || '#3a2c25')}</g>`
      // The far rim and the dark opening come first, then the brushes, then the front of the mug.
      // Its front edge dips to -88 in the middle, which is above the lower ends of the handles at
      // -80 and so hides them.
      return (
        oval(0, -96, 42, 8, c.lit) +
        oval(0, -95, 36, 6, c.deep) +
        one(-18, -13, 70) +
        one(-4, -3, 92, '#e9dcc0') +
        one(12, 6, 78) +
        one(22, 15, 58, '#8f6a4a') +
        turned(`mug`, c, 'M-42-96Q0-80 42-96V-4Q0 6-42-4Z') +
        slip(0, -74, 18, t)
      )
    },
  ],
  inkstone: [
    190,
    0,
    colour => {
      const c = tones(colour)
      // The hollow, the ink and its gleam are laid on the slab in that order. The ink stick has
      // fixed colours and a fixed inscription, so the given colour changes the stone alone.
      return (
        at(-96, 0, slab(172, 24, 78, c)) +
        path('M-66-30l26-20h112l-26 20Z', c.deep) +
        oval(4, -40, 42, 7, '#17130f') +
        path('M-26-43q24-5 50-1', 'none', 'stroke="#9a9186" stroke-width="1.600"') +
        at(52, -28, slab(24, 62, 12, tones('#3a312a'), column(12, 9, 12, GOLD, '松烟')))
      )
    },
  ],
  narcissus: [96, 0, () => at(0, 0, narcissus(), 1.22)],
  cushion: [
    190,
    0,
    colour => {
      const c = tones(colour)
      // The rings are flattened to 0.21 of their width, close to the 22 by 100 of the top, so they
      // seem to lie on it. The 23 stitches follow the bulge of the front: the sine puts them at
      // -30 at both ends and at -19 in the middle.
      return (
        turned(`pad`, c, 'M-100-46C-108-30-104-10-92-4Q0 16 92-4C104-10 108-30 100-46Z') +
        oval(0, -46, 100, 22, c.lit) +
        [84, 66, 48, 30, 13]
          .map(r =>
            oval(0, -46, r, r * 0.21, 'none', `stroke="${c.shade}" stroke-width="1.600" opacity=".6"`),
          )
          .join('') +
        Array.from({ length: 23 }, (_, i) =>
          line(
            `M${-92 + i * 8.3} ${r1(-30 + Math.sin((i / 22) * Math.PI) * 11)}l5 16`,
            c.shade,
            1.6,
            'opacity=".5"',
          ),
        ).join('')
      )
    },
  ],
  fan: [
    60,
    150,
    (_, t) => {
      // Nine ribs, 16 degrees apart, from -64 to 64. The straight ends of the paper lie at the
      // same 64 degrees, so a change here needs a new outline for the paper.
      const rib = (i: number) => `rotate(${-64 + i * 16})`
      // The ribs are 96 long and the paper starts 89 from the pivot, so it covers their tips. The
      // eight faint folds fall halfway between ribs, from -56 to 56. Characters are 22 degrees
      // apart and reversed to read from the right: of four, the first stands at 33 degrees and the
      // last at -33.
      return (
        `<g transform="translate(0 -14)">` +
        Array.from(
          { length: 9 },
          (_, i) =>
            `<g transform="${rib(i)}">${rect(-2.6, -96, 5.2, 98, i % 2 ? '#a9774a' : '#8d6238', 1)}</g>`,
        ).join('') +
        path('M-158-77A176 176 0 0 1 158-77L80-39A89 89 0 0 0-80-39Z', '#f8eed8') +
        Array.from(
          { length: 8 },
          (_, i) =>
            `<path transform="rotate(${-56 + i * 16})" d="M-12.200-175.400L-6.200-88.800 0-89 0-176Z" fill="${DUSK}" opacity=".06"/>`,
        ).join('') +
        [...t]
          .reverse()
          .map(
            (x, i) =>
              `<g transform="rotate(${(i - (t.length - 1) / 2) * 22})">${words(0, -118, 32, '#2b2019', x)}</g>`,
          )
          .join('') +
        oval(0, 0, 5, 5, GOLD) +
        line('M0 4q-10 10-4 16', ORANGE, 2.4) +
        '</g>'
      )
    },
  ],
  letters: [
    152,
    190,
    (colour, t) =>
      at(
        -74,
        0,
        slab(
          150,
          190,
          6,
          tones('#eadcbf'),
          [0, 1, 2, 3, 4, 5, 6]
            .map(i => rect(18 + i * 19, 14, 0.9, 162, '#c4513a', 0, 'opacity=".6"'))
            .join('') +
            rect(12, 12, 126, 166, 'none', 0, 'stroke="#c4513a" stroke-width="1.200" opacity=".7"'),
        ),
      ) +
      at(
        -106,
        12,
        slab(
          92,
          170,
          5,
          tones(colour),
          rect(0, 0, 92, 170, `url(#fall)`) +
            rect(30, 26, 32, 120, PAPER, 1) +
            column(46, 40, 25, '#2b2019', t, 1.3),
        ),
      ),
  ],
  plate: [
    150,
    0,
    colour => {
      const c = tones(colour)
      // Fruit is piled three, two and one, each layer over the one below. The plate follows, and
      // its front edge, at -31 in the middle, hides the bottoms of the lowest layer, which reach
      // -12 and -9. The lip is a crescent halfway to white: "#8090a0" would give "#c0c8d0".
      return (
        [
          [-40, -36, 24],
          [40, -36, 24],
          [0, -34, 25],
          [-20, -70, 23],
          [20, -70, 23],
          [0, -102, 22],
        ]
          .map(([x = 0, y = 0, r = 0]) => at(x, y, tangerine(r)))
          .join('') +
        turned(`plate`, c, 'M-84-40Q0-22 84-40C80-26 30-22 22-18L30 0H-30L-22-18C-30-22-80-26-84-40Z') +
        path('M-84-40Q0-22 84-40Q0-27-84-40Z', mix(colour, '#ffffff', 0.5))
      )
    },
  ],
} satisfies Record<string, Good>
