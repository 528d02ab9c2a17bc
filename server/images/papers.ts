import {
  at,
  book,
  circle,
  column,
  dice,
  label,
  lines,
  oval,
  path,
  pick,
  rect,
  spots,
  svg,
  tone,
} from './shapes'

const INK = '#33271e'
const surnames = '陈林黄张李王吴刘蔡杨'
const given = ['文远', '启明', '世昌', '承德', '宗耀', '德馨', '昌林', '永安', '志诚', '建平', '国栋', '晓峰']
const facts = [
  '字思远号耕堂',
  '生乾隆丙午年',
  '配林氏生二子',
  '葬龙溪后山坡',
  '邑庠生勤于学',
  '迁居石码锦江',
  '享年七十有三',
  '修祠置学田',
]

const name = (n: number) => pick(given, n)
/** A name in its box, written downwards. */
const cell = (x: number, y: number, size: number, text: string, mark = '#fffaf0') =>
  rect(
    x - size * 0.8,
    y,
    size * 1.6,
    size * 2.7,
    mark,
    2,
    `stroke="${tone.wood}" stroke-width="${size / 12}"`,
  ) + column(x, y + size * 0.14, size, INK, text)

const sheet = (body: string, w = 360, h = 500) =>
  svg(
    w,
    h,
    rect(0, 0, w, h, '#f3e6c9') +
      rect(14, 14, w - 28, h - 28, 'none', 0, `stroke="${tone.wood}" stroke-width="4"`) +
      rect(20, 20, w - 40, h - 40, 'none', 0, `stroke="${tone.wood}"`) +
      body,
  )

/** Text in columns from right to left, each name larger than what is told of it. */
const text = (n: number) => {
  const roll = dice(n + 50)
  return Array.from({ length: 9 }, (_, i) => {
    const x = 322 - i * 35.5
    const head = i % 3 === 0
    return (
      (i ? lines('#c9a877', 1, `M${x + 17.7} 21v458`) : '') +
      (head
        ? column(x, 34, 26, INK, name(n + i)) +
          column(x, 106, 19, INK, pick(facts, roll(8)) + pick(facts, roll(8)))
        : column(x, 62, 19, '#4a3b2e', pick(facts, roll(8)) + (i % 3 === 1 ? pick(facts, roll(8)) : '')))
    )
  }).join('')
}

/** How a genealogy can be laid out; the numbers are those of the app's book formats. */
const layouts: Record<number, (n: number) => string> = {
  // Generations in rows of their own, read from right to left
  1: n =>
    [0, 1, 2, 3, 4]
      .map(
        row =>
          (row ? lines(tone.wood, 1.5, `M20 ${20 + row * 92}h320`) : '') +
          rect(310, 20 + row * 92, 30, 92, '#e8d3a6') +
          column(325, 34 + row * 92, 17, tone.seal, `${'一二三四五'[row]}世`) +
          Array.from(
            { length: Math.min(row + 1 + (n % 2), 4) },
            (_, i) =>
              column(284 - i * 72, 30 + row * 92, 24, INK, name(n + row * 3 + i)) +
              column(258 - i * 72, 30 + row * 92, 11, '#6d5c48', pick(facts, n + row + i)),
          ).join(''),
      )
      .join(''),
  // Names hang from their fathers like pearls
  9: n =>
    lines(
      '#b5543a',
      2,
      'M180 96v26M70 148v-26h220v26M180 122v26M70 220v26M42 270v-24h60v24M290 220v26M258 270v-24h60v24M180 220v50M42 342v40M180 342v40M258 342v40',
    ) +
    spots(
      '180 32, 70 148, 180 148, 290 148, 42 270, 102 270, 180 270, 258 270, 318 270, 42 382, 180 382, 258 382',
      (x, y, _, i) => cell(x, y, i ? 23 : 22, name(n + i), i ? 'none' : '#f6d9a8'),
    ),
  // Plain text, person after person
  3: text,
  // A pagoda: the first at the top, his line spreading below
  5: n =>
    [1, 2, 3, 4, 5]
      .map((count, row) =>
        Array.from({ length: count }, (_, i) => {
          const x = 180 + (i - (count - 1) / 2) * 62
          const y = 34 + row * 90
          return (
            (row ? lines(tone.wood, 1.6, `M${x} ${y}v-11M${x - 31} ${y - 11}h62`) : '') +
            cell(x, y, 23, name(n + row + i), row ? '#fffaf0' : '#f6d9a8')
          )
        }).join(''),
      )
      .join(''),
  // Lines from left to right, with pictures
  8: n =>
    label(180, 62, 26, INK, `${pick([...surnames], n)}氏第十二世`) +
    [0, 1, 2]
      .map(
        i =>
          rect(38, 90 + i * 128, 86, 106, pick(['#dbe5f1', '#f4dfe2', '#e3ead9'], n + i), 3) +
          circle(81, 130 + i * 128, 17, '#fffaf0') +
          path(`M52 ${196 + i * 128}q0-42 29-42t29 42Z`, '#fffaf0') +
          `<g transform="translate(140 ${112 + i * 128})">${[name(n + i), ...facts.slice(i, i + 3)].map((t, k) => `<text y="${k * 26}" font-size="${k ? 16 : 22}" fill="${k ? '#6d5c48' : INK}" font-family="Songti SC, Noto Serif CJK SC, serif">${t}</text>`).join('')}</g>`,
      )
      .join(''),
}

/** A page in one of the book formats. */
export const format = (id: number, n = 0) => sheet((layouts[id] ?? text)(n))

/** An ancestor's picture, as it stands at the beginning of a genealogy. */
const ancestor = (n: number) =>
  at(
    180,
    250,
    1.5,
    path('M-74 100c0-70 20-92 74-92s74 22 74 92Z', pick(['#7b2a22', '#2f4a73', '#3d5a46'], n)) +
      rect(-22, 30, 44, 44, tone.gold, 3) +
      oval(0, -22, 26, 32, '#efc6a0') +
      path('M-34-34q2-32 34-32t34 32Z', '#2b2422') +
      rect(-62, -38, 124, 6, '#2b2422', 3) +
      path('M-14 0q14-6 28 0-2 42-14 48-12-6-14-48Z', '#d8d2c8') +
      lines('#33261f', 2, 'M-12-20h6M7-20h6M-6-4q6 3 12 0'),
  ) +
  label(180, 76, 30, INK, `始祖${name(n)}公像`) +
  column(52, 120, 17, '#6d5c48', '德泽流芳')

/** A page of an old genealogy, another one for every number. */
export const page = (n: number) => {
  const kinds = [text, layouts[9]!, text, layouts[1]!, ancestor, text, layouts[5]!]
  return sheet(pick(kinds, n)(n))
}

const titles = [
  '诗经',
  '论语',
  '孟子',
  '史记',
  '家训',
  '礼记',
  '楚辞',
  '唐诗',
  '宋词',
  '千字文',
  '百家姓',
  '孝经',
]
const cloths = ['#2f4a73', '#7b2a22', '#3d5a46', '#7a5a2c', '#4b4453', '#2f5f66', '#8a4a2c']

/** The cover of a book for the library. */
export const cover = (n: number) =>
  svg(
    300,
    400,
    rect(0, 0, 300, 400, pick(['#f3e6d0', '#e9e4da', '#efe0cb'], n)) +
      book(32, 30, 236, pick(cloths, n), pick(titles, n)),
  )

/** Cloth without a title: the app writes the name over it. */
export const cloth = (colour: string, slip: string) =>
  svg(
    328,
    424,
    rect(0, 0, 328, 424, colour) +
      lines(
        '#ffffff12',
        2,
        Array.from({ length: 14 }, (_, i) => `M0 ${i * 32}h328M${i * 26} 0v424`).join(''),
      ) +
      slip,
  )
