import { at, dot, line, many, oval, own, path, r1, rect } from './kit.js'

export const SERIF = 'font-family="Songti SC,Noto Serif CJK SC,serif" font-weight="700" text-anchor="middle"'
export const word = (x, y, size, fill, text, more = '') =>
  `<text x="${r1(x)}" y="${r1(y)}" font-size="${size}" fill="${fill}" ${SERIF} ${more}>${text}</text>`
export const column = (x, top, size, fill, text, step = 1.12) =>
  [...text].map((t, i) => word(x, top + size * (0.88 + i * step), size, fill, t)).join('')

/** A silk lantern that hangs from (x, y). */
export const lantern = (k, x, y, s, sign = '', glow = 0) =>
  at(
    x,
    y,
    s,
    (glow
      ? dot(
          0,
          42,
          110,
          k.halo('glow', [
            [0, own('#ffb04a'), 0.62],
            [0.35, own('#ff8a34'), 0.24],
            [1, own('#ff7a24'), 0],
          ]),
          `opacity="${glow}"`,
        )
      : '') +
      line('M0-10V14M0 72V92', '#7a2a1c', 2.4) +
      path('M-9 84h18l-3 30H-6Z', '#e8a33c') +
      oval(
        0,
        42,
        34,
        29,
        k.halo(
          'silk',
          [
            [0, own('#ffd58a')],
            [0.4, own('#f4743a')],
            [1, own('#b92c1c')],
          ],
          'cx=".42" cy=".42" r=".62"',
        ),
      ) +
      line('M-14 15q-16 27 0 54M14 15q16 27 0 54M0 13V71', own('#ffc07a'), 1.6, 'opacity=".6"') +
      rect(-15, 10, 30, 7, '#e8a33c', 2) +
      rect(-15, 67, 30, 7, '#e8a33c', 2) +
      (sign && word(0, 52, 26, own('#6d1a10'), sign)),
  )

/** Roof of southern Fujian: tiles in rows, a sagging ridge that ends in swallows' tails. */
export function roof(k, x1, x2, top, eave, over = 26, lift = 26) {
  const m = (x1 + x2) / 2,
    w = x2 - x1
  const up = (x, y, a) => y - a * ((x - m) / (w / 2)) ** 2
  const n = Math.round((w + over) / 15)
  const ridge = Array.from({ length: 13 }, (_, i) => {
    const x = x1 + (w * i) / 12
    return `${r1(x)} ${r1(up(x, top, lift))}`
  })
  const edge = Array.from({ length: 13 }, (_, i) => {
    const x = x1 - over + ((w + 2 * over) * i) / 12
    return `${r1(x)} ${r1(up(x, eave, lift * 0.42))}`
  })
  let ribs = ''
  for (let i = 0; i <= n; i++) {
    const a = x1 + (w * i) / n,
      b = x1 - over + ((w + 2 * over) * i) / n
    ribs += `M${r1(a)} ${r1(up(a, top, lift))}Q${r1(a + (b - a) * 0.3)} ${r1((up(a, top, lift) + up(b, eave, lift * 0.42)) / 2)} ${r1(b)} ${r1(up(b, eave, lift * 0.42))}`
  }
  const tail = side => {
    const x = side < 0 ? x1 : x2,
      y = up(x, top, lift)
    const p = (a, b) => `${r1(x + a * side)} ${r1(y + b)}`
    return `M${p(-14, 8)}C${p(16, 6)} ${p(34, -10)} ${p(44, -36)}C${p(36, -20)} ${p(28, -16)} ${p(22, -16)}C${p(28, -26)} ${p(30, -36)} ${p(28, -48)}C${p(20, -24)} ${p(6, -12)} ${p(-14, -10)}Z`
  }
  return (
    path(
      `M${ridge.join('L')}L${edge.slice().reverse().join('L')}Z`,
      k.fade('tiles', [
        [0, '#d97a4c'],
        [0.5, '#c0603c'],
        [1, '#9c4630'],
      ]),
    ) +
    line(ribs, '#7f3524', 3.4, 'opacity=".62"') +
    `<path d="${ribs}" transform="translate(-3 0)" fill="none" stroke="#f3a878" stroke-width="1.4" opacity=".5"/>` +
    line(`M${edge.join('L')}`, '#5a2318', 7) +
    `<path d="M${edge.join('L')}" fill="none" stroke="#eba273" stroke-width="7.5" stroke-linecap="round" stroke-dasharray="0 ${r1((w + 2 * over) / n)}" transform="translate(0 2)"/>` +
    line(`M${ridge.join('L')}`, '#5f2418', 17) +
    `<path d="M${ridge.join('L')}" fill="none" stroke="#e9b98c" stroke-width="7"/><path d="M${ridge.join('L')}" fill="none" stroke="#4f9a94" stroke-width="6" stroke-linecap="round" stroke-dasharray="0 22"/><path d="M${ridge.join('L')}" fill="none" stroke="#f6e3bc" stroke-width="3" transform="translate(0 -8)"/>` +
    path(tail(-1) + tail(1), '#e0936a')
  )
}

/** The family's hall, its door open; plaques and couplets are read from the right; (x, y) is the middle of its threshold. 560 wide. */
export function hall(k, x, y, { name = '庙家氏陈', right = '颍水家声远', left = '漳江世泽长' } = {}) {
  const brick = '#bd5f42'
  const wall = (a, w) =>
    rect(a, -196, w, 150, k.lit(brick, 0.7)) +
    line(
      many(9, i => `M${a} ${-180 + i * 15}h${w}`),
      '#e7a07c',
      1.4,
      'opacity=".4"',
    ) +
    rect(a, -46, w, 46, '#d9cdb8') +
    line(`M${a} -46h${w}M${a} -22h${w}`, '#b3a48c', 2)
  const round = a =>
    dot(a, -124, 40, '#e6d3b2') +
    dot(a, -124, 32, '#8f4632') +
    line(
      many(
        6,
        i =>
          `M${r1(a - 32 * Math.cos(i * 0.5236))} ${r1(-124 - 32 * Math.sin(i * 0.5236))}L${r1(a + 32 * Math.cos(i * 0.5236))} ${r1(-124 + 32 * Math.sin(i * 0.5236))}`,
      ),
      '#e6d3b2',
      4,
    ) +
    dot(a, -124, 11, '#e6d3b2')
  const post = (a, text) =>
    rect(a - 11, -196, 22, 196, k.lit('#9c3a28')) +
    rect(a - 15, -10, 30, 12, '#d9cdb8', 3) +
    rect(a - 9, -172, 18, 118, '#2a1c1a') +
    column(a, -168, 17, '#f0c97a', text, 1.28)
  return at(
    x,
    y,
    1,
    wall(-262, 160) +
      wall(102, 160) +
      round(-182) +
      round(182) +
      rect(
        -104,
        -196,
        208,
        196,
        k.fade('porch', [
          [0, '#3a1a16'],
          [1, '#6d2c20'],
        ]),
      ) +
      rect(
        -48,
        -150,
        96,
        150,
        k.fade('within', [
          [0, own('#ffcf7e')],
          [0.6, own('#ffb456')],
          [1, own('#e88a3a')],
        ]),
      ) +
      path('M-22-30h44v-12h-44ZM-26-30h6V0h-6ZM20-30h6V0h-6Z', '#7a3020') +
      line('M-8-42v-16M0-42v-20M8-42v-16', '#a34a20', 2.4) +
      path('M-48-150h-24V0h24ZM48-150h24V0H48Z', k.lit('#a33a28')) +
      dot(-54, -76, 4, '#e8b860') +
      dot(54, -76, 4, '#e8b860') +
      rect(-58, -192, 116, 34, '#231512', 3, 'stroke="#dba850" stroke-width="3"') +
      word(0, -167, 24, '#f7d68c', name, 'letter-spacing="3"') +
      post(-92, left) +
      post(92, right) +
      rect(-268, -204, 536, 14, '#4a1d16') +
      roof(k, -262, -86, -262, -200, 20, 20) +
      roof(k, 86, 262, -262, -200, 20, 20) +
      roof(k, -128, 128, -300, -206, 24, 28) +
      lantern(k, -126, -194, 0.6, '陈', 0.5) +
      lantern(k, 126, -194, 0.6, '陈', 0.5) +
      rect(-292, 0, 584, 14, '#e2d8c4') +
      rect(-304, 14, 608, 15, '#cdc1aa') +
      line('M-292 1H292M-304 15H304', '#fbf3e2', 2),
  )
}

export const orange = (k, x, y, r) =>
  dot(
    x,
    y,
    r,
    k.halo(
      'ponkan',
      [
        [0, '#ffc672'],
        [0.5, '#f0913a'],
        [1, '#b9531c'],
      ],
      'cx=".36" cy=".32" r=".8"',
    ),
  ) + oval(x, y - r * 0.78, r * 0.26, r * 0.12, '#5f7a3c')

/** Sticks of incense with thin smoke. */
export const incense = (x, y, s = 1, smoke = true) =>
  at(
    x,
    y,
    s,
    line('M-6 0-10-56M0 0V-62M6 0 10-56', '#a4432c', 3) +
      [
        [-10, -56],
        [0, -62],
        [10, -56],
      ]
        .map(([a, b]) => dot(a, b, 2.6, own('#ffb25a')))
        .join('') +
      (smoke
        ? line(
            'M-10-62c-14-30 12-46 0-80s8-44 2-70M2-68c14-30-10-50 4-84s-8-50 4-78',
            '#ffffff',
            3.4,
            'opacity=".5"',
          )
        : ''),
  )

export const bowl = (k, x, y, s, c, food = '') =>
  at(
    x,
    y,
    s,
    oval(6, 32, 36, 8, '#2c1a14', 'opacity=".28"') +
      path('M-40 0c0 20 14 34 24 36h32C26 34 40 20 40 0Z', k.lit(c)) +
      oval(0, 0, 40, 12, '#fffaf0') +
      oval(0, 1, 34, 9, '#e9d2a8') +
      food,
  )
