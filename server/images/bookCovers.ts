import { channels, mix } from './colour'

/** Covers of books, drawn from title, author, colour and number. */

const light = (colour: string) => {
  const [r = 0, g = 0, b = 0] = channels(colour).map(value =>
    value / 255 <= 0.03928 ? value / 255 / 12.92 : ((value / 255 + 0.055) / 1.055) ** 2.4,
  )
  return 0.2126 * r + 0.7152 * g + 0.0722 * b
}
const contrast = (a: string, b: string) => {
  const [more = 0, less = 0] = [light(a), light(b)].sort((x, y) => y - x)
  return (more + 0.05) / (less + 0.05)
}

const PAPER = '#fbf4e4'
const SUN = '#fff4dc'
const DUSK = '#2b1a10'
const INK = '#2b2019'
const GILT = '#f6e7bf'
const W = 300
const H = 420
/** The smallest type: 12 px on a cover 100 px wide. */
const SMALL = 36

const cloths = {
  indigo: '#34517c',
  madder: '#8e4032',
  moss: '#55705a',
  tea: '#8a6544',
  plum: '#67566d',
  ochre: '#a8752f',
  lake: '#41707a',
}

/** One colour gives all others. It is darkened until paper white can be read on it. */
function tones(colour: string) {
  let self = colour
  while (contrast(self, PAPER) < 5.2) self = mix(self, DUSK, 0.06)
  return {
    self,
    lit: mix(self, SUN, 0.2),
    shade: mix(self, DUSK, 0.24),
    deep: mix(self, DUSK, 0.5),
    mist: mix(self, PAPER, 0.72),
    pale: mix(self, PAPER, 0.9),
  }
}

const r1 = (n: number) => Math.round(n * 10) / 10
const rect = (x: number, y: number, w: number, h: number, fill: string, more = '') =>
  `<rect x="${r1(x)}" y="${r1(y)}" width="${r1(w)}" height="${r1(h)}" fill="${fill}" ${more}/>`
const path = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}" ${more}/>`
const line = (d: string, colour: string, width: number, more = '') =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" ${more}/>`
const SERIF = `font-family="Songti SC, Source Han Serif SC, Noto Serif CJK SC, serif" text-anchor="middle"`
const sign = (x: number, y: number, size: number, fill: string, text: string, weight = 700) =>
  `<text x="${r1(x)}" y="${r1(y)}" font-size="${r1(size)}" font-weight="${weight}" fill="${fill}" ${SERIF}>${text}</text>`

const STEP = 1.12
/** Characters one under the other; `top` is the upper edge of the first. */
const column = (x: number, top: number, size: number, fill: string, text: string, weight?: number) =>
  [...text].map((c, i) => sign(x, top + size * (0.88 + i * STEP), size, fill, c, weight)).join('')
const tall = (text: string, size: number) => ([...text].length - 1) * STEP * size + size

/** A title in one column, or from six characters on in two of nearly equal length, the first at the right. */
function split(title: string, most = 5): [string, ...string[]] {
  const all = [...title]
  if (all.length <= most) return [title]
  const half = Math.ceil(all.length / 2)
  return [all.slice(0, half).join(''), all.slice(half).join('')]
}
/** The largest size at which the columns fit into a box. */
const fit = (columns: [string, ...string[]], w: number, h: number, largest: number) =>
  Math.min(largest, w / (columns.length * 1.12), h / (([...columns[0]].length - 1) * STEP + 1))
const block = (cx: number, top: number, size: number, fill: string, columns: string[]) =>
  columns
    .map((text, i) => column(cx + ((columns.length - 1) / 2 - i) * size * 1.14, top, size, fill, text))
    .join('')

const LINEN = `<pattern id="linen" width="6" height="6" patternUnits="userSpaceOnUse"><path d="M0 1.500h6M0 4.500h6" stroke="#fff" stroke-opacity=".06" stroke-width="1.300"/><path d="M1.500 0v6M4.500 0v6" stroke="#000" stroke-opacity=".08" stroke-width="1.300"/></pattern>`
const cloth = (fill: string) => rect(0, 0, W, H, fill) + LINEN + rect(0, 0, W, H, 'url(#linen)')
/** Glued books bend beside the spine, at the left. */
const hinge =
  rect(0, 0, 9, H, '#000', 'opacity=".16"') +
  rect(9, 0, 2.5, H, '#fff', 'opacity=".2"') +
  rect(17, 0, 3, H, '#000', 'opacity=".1"')

type Tones = ReturnType<typeof tones>

/** Each takes the tones, the title and the author, which is empty when it is too long for a cover. */
const designs = {
  /** 线装: cloth sewn at the right, the title on a slip. */
  thread(c: Tones, title: string, author: string) {
    const columns = split(title, 8)
    const size = fit(columns, 120, 326, 54)
    const w = columns.length * size * 1.14 + size * 0.36
    const h = Math.max(tall(columns[0], size) + 44, 250)
    const seam = 'M260 0V420M260 36h40M260 152h40M260 268h40M260 384h40'
    return (
      cloth(c.self) +
      path('M260 0h40v36h-40ZM260 384h40v36h-40Z', mix(c.self, '#c2a06a', 0.62)) +
      rect(246, 0, 14, H, DUSK, 'opacity=".12"') +
      line(seam, DUSK, 5, 'opacity=".3" transform="translate(1.500 2)"') +
      line(seam, '#efe4cd', 3.2) +
      rect(28, 30, w, h, DUSK, 'opacity=".3"') +
      rect(24, 25, w, h, PAPER) +
      rect(30, 31, w - 12, h - 12, 'none', 'stroke="#c5a05f" stroke-width="2"') +
      block(24 + w / 2, 25 + (h - tall(columns[0], size)) / 2, size, INK, columns) +
      column(24 + w + 44, 25 + h - tall(author, SMALL) - 2, SMALL, GILT, author, 400)
    )
  },

  /** 远山: hills that fade with their distance, the sun behind them. */
  hills(c: Tones, title: string, author: string) {
    const columns = split(title)
    const size = fit(columns, 124, 236, 58)
    const x = 250 - (columns.length - 1) * size * 0.57
    const fade = (i: number, to: number, from: number) =>
      `<linearGradient id="h${i}" x2="0" y2="1"><stop stop-color="${mix(c.self, PAPER, to)}"/><stop offset="1" stop-color="${mix(c.self, PAPER, from)}"/></linearGradient>`
    return (
      `<linearGradient id="sky" x2="0" y2="1"><stop stop-color="${mix(c.self, PAPER, 0.82)}"/><stop offset=".62" stop-color="${mix('#f6d9b4', PAPER, 0.4)}"/></linearGradient>` +
      rect(0, 0, W, H, 'url(#sky)') +
      `<circle cx="92" cy="246" r="38" fill="#d8704c"/>` +
      fade(0, 0.56, 0.9) +
      path('M0 300C26 296 44 262 76 256s46 32 80 30 48-38 78-34 44 26 66 30V420H0Z', 'url(#h0)') +
      fade(1, 0.28, 0.66) +
      path('M0 330c40-2 62-34 100-32s54 38 94 32 66-36 106-26V420H0Z', 'url(#h1)') +
      fade(2, 0, 0.16) +
      path('M0 386c52-30 92-34 142-18s104 14 158-16V420H0Z', 'url(#h2)') +
      block(x, 28, size, c.deep, columns) +
      column(x - columns.length * size * 0.57 - 24, 32, SMALL, c.deep, author, 400) +
      hinge
    )
  },

  /** 月门: the title stands in a round gate, bamboo before it. */
  moon(c: Tones, title: string, author: string) {
    const columns = split(title, 4)
    const size = fit(columns, 116, columns.length > 1 ? 146 : 176, 56)
    const leaf = (x: number, y: number, a: number, s: number) =>
      `<path transform="translate(${x} ${y}) rotate(${a}) scale(${s})" d="M0 0C8-9 30-10 64 0 30 8 8 8 0 0Z"/>`
    return (
      cloth(c.self) +
      `<circle cx="146" cy="162" r="118" fill="none" stroke="${mix(c.self, SUN, 0.36)}" stroke-width="2.400"/><circle cx="146" cy="162" r="108" fill="${PAPER}"/>` +
      `<g fill="${c.deep}">${path('M258-4h9v88h-9ZM257 88h11v118h-11ZM257 210h11v126h-11ZM256 340h12v84h-12Z', c.deep)}${leaf(258, 86, 168, 1)}${leaf(258, 86, 134, 0.86)}${leaf(258, 88, 206, 0.74)}${leaf(266, 208, 40, 0.7)}${leaf(258, 208, 142, 0.7)}${leaf(266, 86, 20, 0.6)}</g>` +
      block(columns.length > 1 ? 138 : 146, 162 - tall(columns[0], size) / 2, size, INK, columns) +
      sign(146, 352, SMALL, GILT, author, 400) +
      hinge
    )
  },

  /** 牌记: the printed title page, three columns in a frame, everything in one ink. */
  print(c: Tones, title: string, author: string) {
    const columns = split(title, 7)
    const size = fit(columns, 124, 306, 88)
    const ink = c.shade
    return (
      rect(0, 0, W, H, mix(PAPER, c.self, 0.05)) +
      rect(22, 22, 256, 376, 'none', `stroke="${ink}" stroke-width="7"`) +
      rect(31, 31, 238, 358, 'none', `stroke="${ink}" stroke-width="1.800"`) +
      line('M84 31V389M216 31V389', ink, 1.8) +
      block(150, 31 + (358 - tall(columns[0], size)) / 2, size, ink, columns) +
      column(242.5, 48, SMALL, ink, author, 400) +
      column(57.5, 372 - tall('典籍馆藏', SMALL), SMALL, ink, '典籍馆藏', 400)
    )
  },

  /** 大字: the first character as large as the book, tone on tone. */
  great(c: Tones, title: string, author: string) {
    const columns = split(title, 6)
    const size = fit(columns, 110, author ? 290 : 350, 56)
    const x = 250 - (columns.length - 1) * size * 0.57
    return (
      cloth(c.shade) +
      sign(112, 350, 380, mix(c.shade, SUN, 0.12), [...title][0]!) +
      block(x, 30, size, PAPER, columns) +
      `<text x="${r1(250 + size / 2)}" y="388" font-size="${SMALL}" fill="${GILT}" ${SERIF.replace('middle', 'end')}>${author}</text>` +
      hinge
    )
  },

  /** 花窗: a lattice, and the title on a plate in its middle. */
  lattice(c: Tones, title: string, author: string) {
    const columns = split(title)
    const w = Math.max(columns.length > 1 ? 158 : 130, author.length * SMALL + 40)
    const size = fit(columns, w - 34, 210, 58)
    const h = tall(columns[0], size) + (author ? 108 : 56)
    const plate = (w: number, h: number, n = 13) => {
      const x = (W - w) / 2
      const y = (H - h) / 2
      return `M${r1(x + n)} ${r1(y)}h${r1(w - 2 * n)}a${n} ${n} 0 0 0 ${n} ${n}v${r1(h - 2 * n)}a${n} ${n} 0 0 0 ${-n} ${n}h${r1(2 * n - w)}a${n} ${n} 0 0 0 ${-n} ${-n}v${r1(2 * n - h)}a${n} ${n} 0 0 0 ${n} ${-n}Z`
    }
    return (
      rect(0, 0, W, H, c.self) +
      `<pattern id="w" width="60" height="60" patternUnits="userSpaceOnUse"><path d="M0 30h15M45 30h15M30 0v15M30 45v15M15 15h30v30h-30ZM0 0l15 15M60 0 45 15M0 60l15-15M60 60 45 45" fill="none" stroke="${mix(c.self, SUN, 0.3)}" stroke-width="3"/></pattern>` +
      rect(0, 0, W, H, 'url(#w)') +
      path(plate(w, h), DUSK, 'opacity=".3" transform="translate(3 5)"') +
      path(plate(w, h), PAPER) +
      line(plate(w - 14, h - 14), c.self, 2) +
      block(150, (H - h) / 2 + 27, size, INK, columns) +
      sign(150, (H + h) / 2 - 29, SMALL, c.shade, author, 400) +
      hinge
    )
  },

  /** 红条封: an envelope, the title on its coloured band. */
  letter(c: Tones, title: string, author: string) {
    const columns = split(title, 6)
    const size = fit(columns, 110, 290, 66)
    const w = Math.max(104, columns.length * size * 1.14 + 24)
    const x = 168 - w / 2
    return (
      rect(0, 0, W, H, mix(PAPER, c.self, 0.05)) +
      rect(x, 0, w, H, c.self) +
      rect(x - 9, 0, 2.4, H, c.self) +
      rect(x + w + 6.6, 0, 2.4, H, c.self) +
      block(168, 38, size, PAPER, columns) +
      column((x - 9) / 2 + 8, 388 - tall(author, SMALL), SMALL, c.shade, author, 400) +
      hinge
    )
  },

  /** 腰封: cloth with two lozenges pressed into it, and a belt of paper around it. */
  belt(c: Tones, title: string, author: string) {
    const rows = split(title, 6)
    const size = Math.min(60, 252 / [...rows[0]].length, rows.length > 1 ? 48 : 60)
    const h = 96 + rows.length * size * 1.16
    const y = 392 - h
    const gilt = mix(c.self, '#f2d79c', 0.62)
    const knot = (r: number) =>
      [-24, 24].map(d => `M${150 + d} ${y / 2 - r}l${r} ${r}-${r} ${r}-${r}-${r}Z`).join('')
    return (
      cloth(c.self) +
      line(knot(46) + knot(36), gilt, 2.6) +
      rect(0, y + 4, W, h, DUSK, 'opacity=".24"') +
      rect(0, y, W, h, PAPER) +
      rect(0, y + 8, W, 2.4, c.self) +
      rect(0, y + h - 10.4, W, 2.4, c.self) +
      rows.map((text, i) => sign(150, y + 26 + size * (0.88 + i * 1.16), size, INK, text)).join('') +
      sign(150, y + h - 30, SMALL, c.shade, author, 400) +
      hinge
    )
  },
}

/** What stands behind a colon, a point or in brackets is left out. */
const short = (title: string) => title.replace(/[：:·（(].*$/, '')

/** `number` is any that belongs to the book, such as its id: neighbours then differ. */
export function bookCover(title: string, author: string, number: number) {
  const colours = Object.values(cloths)
  const all = Object.values(designs)
  const colour = tones(colours[number % colours.length]!)
  const design = all[number % all.length]!
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${W} ${H}" width="${W}" height="${H}">` +
    design(colour, short(title), [...author].length > 4 ? '' : author) +
    `<linearGradient id="fall" x2="1" y2="1"><stop stop-color="${SUN}" stop-opacity=".2"/><stop offset=".45" stop-color="${SUN}" stop-opacity="0"/><stop offset="1" stop-color="${DUSK}" stop-opacity=".16"/></linearGradient>` +
    rect(0, 0, W, H, 'url(#fall)') +
    rect(0, 0, W, 2, SUN, 'opacity=".4"') +
    '</svg>'
  )
}
