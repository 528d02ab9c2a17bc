/*
 * Builds head-and-shoulders portraits as SVG from a sex, a number and an optional age group. The
 * number seeds a dice, whose rolls settle skin, hair, clothes, style and glasses, so the order of
 * the rolls is part of each picture. Body, face and hair are drawn separately around a head at
 * about (100, 90) and then stacked from back to front. Hair comes as a pair, one part for behind
 * the head and one for over the forehead.
 */
import { dice } from '../base/random'
import { at, circle, lines, oval, path, pick, rect, svg } from './shapes'

export type Sex = 'm' | 'f'
/**
 * Without "as const" the Age type would widen to any string.
 */
export const ages = ['child', 'adult', 'greying', 'elder'] as const
export type Age = (typeof ages)[number]

/** How somebody of so many years is drawn. */
export function ageOf(years: number): Age {
  // Each limit belongs to the older group: 15 is a child, 16 and 49 are adults, 50 and 65 are
  // greying, 66 is an elder.
  if (years < 16) return 'child'
  if (years < 50) return 'adult'
  return years < 66 ? 'greying' : 'elder'
}

const grounds = ['#e3ebf5', '#f8eadb', '#e6efe2', '#f4e6ea', '#efe9da', '#e0edee', '#ece6f2']
/**
 * The rolls in portrait match the lengths of these lists: 4 for skins and hairs, 3 for greys. A
 * colour added here is not reached until its roll is raised too.
 */
const skins = ['#f5d3b3', '#efc6a0', '#f8dcc2', '#e8b98f']
const hairs = ['#2b2422', '#3a2c25', '#1f1c1c', '#4a382e']
/**
 * Places matter: the first grey also colours the temples of greying heads, the third the brows of
 * elders.
 */
const greys = ['#b9b5b0', '#dad6d0', '#9f9a95']
const cloths = ['#3e5a80', '#8a3b32', '#4e6b53', '#a07a3c', '#5b5468', '#b5573f', '#46717f']
const bright = ['#f0a13c', '#e2674a', '#5b9bc4', '#7cab5c', '#e58ba0']

/** Hair that lies over the forehead, above a face around (100, 90). */
const fronts: Record<Sex, string[]> = {
  m: [
    'M65 90C58 50 82 39 103 39c24 0 39 17 33 51-3-10-5-17-9-23-14 4-33 2-46-8-4 9-11 16-16 31Z',
    'M66 86C60 52 80 40 100 40s40 12 34 46c-2-12-6-20-12-25-12-5-32-5-44 0-6 5-10 13-12 25Z',
    'M65 88C56 48 86 34 109 39c20 2 33 20 27 49-3-10-7-17-12-23-7 9-30 13-52 8-3 4-5 9-7 15Z',
    'M66 84c-6-22 0-34 10-38 6-9 18-8 24-5 8-5 20-2 24 5 10 4 16 16 10 38-3-12-6-16-12-18-6 3-12-2-18 0-8 3-14-2-22 0-8 2-13 8-16 18Z',
  ],
  f: [
    'M65 92c-5-34 13-48 35-46 22-2 40 12 35 46-4-20-17-32-33-40-16 10-33 20-37 40Z',
    'M65 86c-2-32 15-44 35-44s37 12 35 44c-22-9-48-9-70 0Z',
    'M65 90c-5-34 13-48 37-48s38 14 33 48c-4-16-14-27-26-36-10 14-30 20-44 36Z',
  ],
}

/** Hair behind the head. */
const backs = [
  'M58 150c-6-70 2-112 42-112s48 42 42 112Z',
  'M60 114c-8-52 8-78 40-78s48 26 40 78c-1 12-16 12-18 0H78c-2 12-17 12-18 0Z',
  'M66 100C58 60 74 38 100 38s42 22 34 62Z',
]

/** Clothes: tang jacket, jersey over a shirt, suit, plain collar. */
const dresses = [
  (cloth: string) =>
    path('M84 146h32l4 14q-20 12-40 0Z', cloth, 'stroke="#ffffff55" stroke-width="2"') +
    lines('#ffffff99', 3, 'M100 164v36M92 174h16M92 190h16'),
  () => path('M82 148l18 24 18-24 8 8-26 34-26-34Z', '#fbf4ea'),
  () => path('M84 148h32l-16 52Z', '#fbf7f0') + path('M96 160h8l4 40H92Z', '#8a3b32'),
  () => path('M78 150q22 26 44 0l4 6q-26 30-52 0Z', '#ffffff66'),
]

/** A calm head-and-shoulders picture, another one for every number. */
export function portrait(sex: Sex, n: number, age?: Age) {
  // Men get even seeds and women odd ones, so n = 5 gives 10 or 11 and the two never share a
  // sequence.
  const roll = dice(n * 2 + (sex === 'f' ? 1 : 0))
  // This roll happens only when no age is given, so naming an age shifts all later rolls. Any
  // result but 0 means adult; children and greying heads come only from the caller.
  age ??= roll(3) ? 'adult' : 'elder'
  const old = age === 'elder'
  const skin = pick(skins, roll(4))
  // Either branch rolls once, which keeps the later rolls in step.
  const hair = old ? pick(greys, roll(3)) : pick(hairs, roll(4))
  const cloth = pick(age === 'child' ? bright : cloths, n * 3 + roll(2))
  const greying = age === 'greying'
  // Women of that age no longer wear their hair long and loose.
  const style = greying && sex === 'f' ? 1 + roll(2) : roll(4)

  // The last index chooses the collar: children get the plain one, elders only the first two
  // (style 3 gives 1), and a woman with style 2 the plain one instead of the suit.
  const body =
    rect(87, 118, 26, 40, skin, 12) +
    path('M87 128q13 10 26 0v8q-13 8-26 0Z', 'rgb(120 60 30 / 16%)') +
    path('M30 200c0-38 28-52 56-53 9 9 19 9 28 0 28 1 56 15 56 53Z', cloth) +
    dresses[age === 'child' ? 3 : old ? style % 2 : sex === 'f' && style === 2 ? 3 : style]!(cloth)

  // The ears come first so that the face covers their inner halves. Elders with style 2 or 3 have
  // eyes drawn as arcs. Old is tested before sex, so elderly women get wrinkles and no blush.
  const face =
    circle(67, 94, 7, skin) +
    circle(133, 94, 7, skin) +
    path('M67 84c0-26 14-36 33-36s33 10 33 36c0 30-16 46-33 46S67 114 67 84Z', skin) +
    lines(old ? greys[2]! : hair, 2.6, 'M80 82q6-4 12-1M108 81q6-3 12 1') +
    (old && style > 1
      ? lines('#3a2c25', 2.6, 'M82 93q5-4 10 0M108 93q5-4 10 0')
      : circle(87, 93, 3, '#33261f') + circle(113, 93, 3, '#33261f')) +
    lines('#a85f48', 2.6, 'M91 111q9 8 18 0') +
    lines('rgb(150 80 50 / 45%)', 2, 'M100 96q3 5-1 7') +
    (old
      ? lines('rgb(150 90 60 / 40%)', 1.6, 'M78 102q-3 4-2 9M122 102q3 4 2 9M90 66h20')
      : sex === 'f' || age === 'child'
        ? oval(78, 104, 6, 4, 'rgb(240 120 100 / 28%)') + oval(122, 104, 6, 4, 'rgb(240 120 100 / 28%)')
        : '')

  // The lenses are centred on the eyes at (87, 93) and (113, 93).
  const glasses =
    age !== 'child' && roll(4) === 0
      ? lines(
          '#5b4a3c',
          2,
          '<circle cx="87" cy="93" r="10"/><circle cx="113" cy="93" r="10"/><path d="M97 92h6"/>',
        )
      : ''

  // For greying heads a reference to the gradient takes the place of the colour, while
  // greyAtTemples below still needs the real one.
  const [behind, front] = hairOf(sex, age, style, greying ? 'url(#greying)' : hair, n)
  const drawn = (greying ? greyAtTemples(hair) : '') + behind + body + face + front + glasses
  return svg(
    200,
    200,
    rect(0, 0, 200, 200, pick(grounds, n + (sex === 'f' ? 3 : 0))) +
      (age === 'child' ? at(-10, 16, 1.1, drawn) : at(0, 8, 1, drawn)),
  )
}

/** Colours the hair of a head around (100, 90), which is grey at both sides. */
const greyAtTemples = (hair: string) =>
  '<linearGradient id="greying" gradientUnits="userSpaceOnUse" x1="62" x2="138">' +
  [greys[0], greys[0], hair, hair, greys[0], greys[0]]
    .map((colour, i) => `<stop offset="${[0, 0.1, 0.24, 0.76, 0.9, 1][i]}" stop-color="${colour}"/>`)
    .join('') +
  '</linearGradient>'

/** The hair behind the head, and that before it. */
function hairOf(sex: Sex, age: Age, style: number, hair: string, n: number): [string, string] {
  if (sex === 'm') {
    const bald = 'M66 96c-5-16-4-30 6-38 0 10-2 22-2 36ZM134 96c5-16 4-30-6-38 0 10 2 22 2 36Z'
    const beard = path(
      'M84 112q16-8 32 0-2 26-16 30-14-4-16-30Zm8 0q8 6 16 0-8-3-16 0Z',
      hair,
      'opacity=".9"',
    )
    // Beards depend on n, not on a roll: every third number has one.
    if (age === 'elder') return ['', path(style === 0 ? bald : fronts.m[style]!, hair) + (n % 3 ? '' : beard)]
    // Children skip the first cut: styles 0 to 3 become 1, 2, 3 and 1.
    return ['', path(fronts.m[age === 'child' ? 1 + (style % 3) : style]!, hair)]
  }
  const bow = pick(bright, n + 2)
  if (age === 'child')
    return [
      style % 2
        ? circle(62, 48, 14, hair) +
          circle(138, 48, 14, hair) +
          circle(71, 56, 4, bow) +
          circle(129, 56, 4, bow)
        : path('M64 88c-26 4-28 34-18 50 12-8 16-22 18-40ZM136 88c26 4 28 34 18 50-12-8-16-22-18-40Z', hair) +
          circle(60, 94, 5, bow) +
          circle(140, 94, 5, bow),
      path(fronts.f[1]!, hair),
    ]
  const bun = circle(100, 34, 17, hair) + path(backs[2]!, hair)
  // The two lists are matched by place and must stay equally long.
  const curls = [64, 70, 84, 100, 116, 130, 136]
    .map((x, i) => circle(x, [78, 60, 47, 43, 47, 60, 78][i]!, 14, hair))
    .join('')
  if (age === 'elder') return style % 2 ? [bun, path(fronts.f[2]!, hair)] : [curls, path(fronts.f[1]!, hair)]
  // Styles 0 and 3 give the same long hair, since 3 % 3 is 0; greying women arrive only with 1 or
  // 2.
  return [
    [path(backs[0]!, hair), path(backs[1]!, hair), bun, path(backs[0]!, hair)][style]!,
    path(fronts.f[style % 3]!, hair),
  ]
}
