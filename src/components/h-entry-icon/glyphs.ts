/** The tiles' colours, by what an entry is about. */
export const tiles = {
  /** Books and texts. */
  book: ['#98765a', '#876549'],
  /** Ancestors and their hall. */
  root: ['#dd7253', '#cf6447'],
  people: ['#6e9b68', '#608b5b'],
  /** Places, ways and help. */
  place: ['#5f90c3', '#5080b4'],
  /** Events and merits. */
  deed: ['#cb8426', '#bb781c'],
  /** Settings and records. */
  rule: ['#9388ae', '#82779e'],
  /** Leads out of the family. */
  exit: ['#998e82', '#897e72'],
} as const

export interface Glyph {
  tile: keyof typeof tiles
  /** Strokes on a square of 64. */
  line: string
  /** The one part that is also filled. */
  soft?: string
  /** Turns both, in degrees. */
  turn?: number
  /** Strokes that stay upright then. */
  still?: string
  /** Filled whole. */
  mark?: string
}

const ring = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0-${2 * r} 0Z`
const box = (x: number, y: number, w: number, h: number, r = 5) =>
  `M${x + r} ${y}h${w - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${h - 2 * r}a${r} ${r} 0 0 1-${r} ${r}h-${w - 2 * r}` +
  `a${r} ${r} 0 0 1-${r}-${r}v-${h - 2 * r}a${r} ${r} 0 0 1 ${r}-${r}Z`

function teeth() {
  const points = Array.from({ length: 8 }, (_, i) =>
    [
      [-0.27, 17.5],
      [-0.17, 23.5],
      [0.17, 23.5],
      [0.27, 17.5],
    ].map(([turn = 0, r = 0]) => {
      const angle = (i * Math.PI) / 4 + turn
      return `${(32 + r * Math.sin(angle)).toFixed(1)} ${(32 - r * Math.cos(angle)).toFixed(1)}`
    }),
  )
  return `M${points.flat().join('L')}Z`
}

const head = ring(25, 20, 9.5)
const shoulders = 'M8 53c1-12 7-17.5 17-17.5 2.5 0 4.7.3 6.7 1'
const bubble = 'M15 11h34a6 6 0 0 1 6 6v21a6 6 0 0 1-6 6H31L19 55V44h-4a6 6 0 0 1-6-6V17a6 6 0 0 1 6-6Z'

/** A glyph whose filled part is drawn as strokes, too. */
const filled = (tile: Glyph['tile'], soft: string, rest = ''): Glyph => ({ tile, soft, line: soft + rest })

const drawings = {
  tree: filled(
    'people',
    ring(32, 14, 7),
    `${ring(13, 48, 6.5)}${ring(32, 48, 6.5)}${ring(51, 48, 6.5)}M32 21v20M13 41v-4a5 5 0 0 1 5-5h28a5 5 0 0 1 5 5v4`,
  ),
  family: filled(
    'people',
    'M20 56c0-9 4-13 12-13s12 4 12 13Z',
    `${ring(17, 17, 7.5)}${ring(47, 17, 7.5)}${ring(32, 34, 6.5)}M5 50c0-12 4-18 12-18M59 50c0-12-4-18-12-18`,
  ),
  enter: filled('people', head, `${shoulders}M45 36v18M36 45h18`),
  manager: filled(
    'people',
    'M45 32l11 4v8c0 7-4 10-11 13-7-3-11-6-11-13v-8Z',
    `${head}M8 53c1-11 6-16.5 15-17.5`,
  ),
  helper: filled('people', 'M33 56l2-9 14-14 7 7-14 14Z', `${head}M8 53c1-12 7-17.5 17-17.5 2 0 4 .2 5.5.7`),
  follow: filled(
    'people',
    'M45 56c-8-5.5-11.5-9.5-11.5-14a6 6 0 0 1 11.5-2.5 6 6 0 0 1 11.5 2.5c0 4.5-3.5 8.5-11.5 14Z',
    'M15.5 20a9.5 9.5 0 1 0 19 0a9.5 9.5 0 1 0-19 0ZM8 53c1-12 7-17.5 17-17.5',
  ),
  letter: {
    tile: 'people',
    soft: 'M9 17l23 18 23-18-3-4H12Z',
    line: `${box(7, 12, 50, 40, 6)}M9 16l23 19 23-19`,
  },
  service: filled(
    'people',
    box(7, 33, 11, 16, 4) + box(46, 33, 11, 16, 4),
    'M11 33v-3a21 21 0 0 1 42 0v3M52 49c0 6-6 8-15 8',
  ),

  read: {
    tile: 'book',
    soft: 'M32 18c5-5 13-6 22-5v35c-9-1-17 0-22 5Z',
    line: 'M32 18c-5-5-13-6-22-5v35c9-1 17 0 22 5 5-5 13-6 22-5V13c-9-1-17 0-22 5v35',
  },
  book: filled('book', box(20, 16, 12, 22, 1), `${box(12, 8, 40, 48, 4)}M42 8v48M42 20h10M42 32h10M42 44h10`),
  write: {
    ...filled('book', 'M24 33h14c2 8-3 13-7 24-4-11-9-16-7-24Z', 'M31 2v24M26 26h10v7H26Z'),
    turn: 36,
    still: 'M36 56h19',
  },
  record: filled('book', box(33, 35, 11, 11, 2), `${box(11, 8, 42, 48, 6)}M21 20h22M21 29h14`),
  correct: filled(
    'book',
    'M33 57l2-9 15-15 7 7-15 15Z',
    'M50 24V14a6 6 0 0 0-6-6H17a6 6 0 0 0-6 6v36a6 6 0 0 0 6 6h8M21 21h19M21 32h11',
  ),

  hall: {
    tile: 'root',
    soft: 'M18 15c9 3 19 3 28 0 2 7 6 11 12 12.5H6C12 26 16 22 18 15Z',
    line: 'M13 9c1 4 3 6 5 6 9 3 19 3 28 0 2 0 4-2 5-6M18 15c-2 7-6 11-12 12.5h52C52 26 48 22 46 15M15 28v26M49 28v26M8 54h48M26 54V39h12v15',
  },
  incense: filled(
    'root',
    'M13 33h38c0 12-7 18-19 18s-19-6-19-18Z',
    'M9 33h46M22 50l-3 7M42 50l3 7M23 33V19M32 33V10M41 33V19',
  ),
  goods: filled('root', 'M14 21h36l4 35H10Z', 'M22 28v-9a10 10 0 0 1 20 0v9'),
  like: {
    tile: 'deed',
    soft: 'M9 28h12v25H9Z',
    line: 'M21 28l11-19c5 0 7.5 4 6.5 8.5L37 25h13a5 5 0 0 1 5 6l-3.5 17a6 6 0 0 1-6 5H21ZM21 28H9v25h12',
  },

  village: filled(
    'place',
    ring(46, 21, 11),
    'M46 32v22M6 54h52M11 54V37M35 54V37M6 40l17-15 17 15M19 54V44h8v10',
  ),
  library: filled('place', 'M7 24 32 8l25 16Z', 'M14 24v30M26 24v30M38 24v30M50 24v30M7 54h50'),
  lesson: filled('place', 'M27 21v17l14-8.5Z', `${box(7, 11, 50, 37, 6)}M21 57h22`),
  download: filled('place', box(9, 42, 46, 13, 5), 'M32 8v25M21 23l11 11 11-11'),
  link: {
    tile: 'place',
    soft: box(5, 23, 31, 18, 9),
    line: box(5, 23, 31, 18, 9) + box(28, 23, 31, 18, 9),
    turn: -45,
  },
  comment: filled('book', bubble, 'M22 28h.1M32 28h.1M42 28h.1'),

  medal: {
    ...filled('deed', ring(32, 39, 16), 'M22 26 13 8h12l7 15 7-15h12l-9 18'),
    mark: 'M32 30.5l2.7 5.6 6.1.8-4.5 4.2 1.1 6.1-5.4-3-5.4 3 1.1-6.1-4.5-4.2 6.1-.8Z',
  },
  collect: filled(
    'deed',
    box(23, 7, 18, 11, 4),
    'M23 13h-6a5 5 0 0 0-5 5v33a5 5 0 0 0 5 5h30a5 5 0 0 0 5-5V18a5 5 0 0 0-5-5h-6' +
      'M20 30l3.5 3.5 6-6.5M37 31h6M20 44l3.5 3.5 6-6.5M37 45h6',
  ),
  donation: filled(
    'deed',
    'M32 54C16 43 9 34 9 25a11.500 11.500 0 0 1 23-3.500A11.500 11.500 0 0 1 55 25c0 9-7 18-23 29Z',
    'M24 30h16M32 22v16',
  ),
  order: filled('deed', 'M14 8h36v48l-6-4-6 4-6-4-6 4-6-4-6 4Z', 'M23 21h18M23 32h18'),
  post: filled('deed', bubble, 'M20 23h24M20 32h14'),
  lantern: filled(
    'deed',
    'M9 30a23 17 0 1 0 46 0a23 17 0 1 0-46 0Z',
    'M22 30a10 17 0 1 0 20 0a10 17 0 1 0-20 0ZM32 5v8M25 47h14M27 47v9M37 47v9',
  ),

  settings: filled('rule', teeth(), ring(32, 32, 7)),
  privacy: filled('rule', box(12, 27, 40, 29, 6), 'M20 27v-7a12 12 0 0 1 24 0v7M32 38v7'),
  log: {
    tile: 'rule',
    soft: ring(33, 32, 22),
    line: 'M12 22a22.5 22.5 0 1 1-1.5 12M9 10l3 12.5 12-3M33 19v14l9 6',
  },
  notice: filled(
    'rule',
    'M13 44c5-4 5-9 5-17a14 14 0 0 1 28 0c0 8 0 13 5 17Z',
    'M26.5 52a6 6 0 0 0 11 0M32 8v5',
  ),

  leave: {
    tile: 'exit',
    soft: 'M29 9h18a6 6 0 0 1 6 6v34a6 6 0 0 1-6 6H29Z',
    line: 'M29 9h18a6 6 0 0 1 6 6v34a6 6 0 0 1-6 6H29M38 32H9M20 21 9 32l11 11',
  },
} satisfies Record<string, Glyph>

export type EntryName = keyof typeof drawings
export const glyphs: Record<EntryName, Glyph> = drawings
