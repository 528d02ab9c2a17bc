/*
 * Draws the sample pictures with which a user chooses a book's cover, title page, layout and
 * binding. The layout samples run an invented family through the same layOut and toSvg functions
 * that the book code exports, so a change there shows up here as well. The table scene is written
 * directly as SVG instead. The loops at the end register the layout and binding names.
 */
import type { BookPlan } from '@/types/book'
import type { Pictures } from '.'
import { cover, titlePage } from '../../book/covers'
import type { Person } from '../../book/contents'
import { toSvg } from '../../book/drawing'
import { layOut } from '../../book/pages'
import { binding } from '../bindings'
import { dice, svg } from '../shapes'

const texts = { title: '传家族谱', volume: '卷一', hall: '敦睦堂' }
const inner = {
  innerTitle: '传家族谱',
  innerHall: '敦睦堂',
  mainEditor: '',
  innerEditDate: '丙午年重修',
}
const shown = { showCover: 1, showInnerPage: 1 } as const

/**
 * Fills in the same sex, age and single life text for everybody, so the tree below has to state
 * only names and descent. TypeScript does not check a spread literal for surplus fields, so a
 * misspelt optional field would pass unnoticed.
 */
const person = (name: string, life: string, children: Person[] = []): Person => ({
  ...{ name, sex: '男', lifeTime: 70, life: [life], children },
})
const life =
  '字仲文，生于清乾隆三十二年三月初八，卒于清道光六年九月十二，寿六十，葬天宝山。耕读传家，乡里称善。'
/** A family of five generations, to show what a layout looks like. */
const family = person('建业', `始迁祖。${life}`, [
  person('国源', life, [
    person('晓辉', life, [person('子轩', life), person('子墨', life)]),
    person('晓岚', life),
  ]),
  person('国梁', life, [person('晓峰', life, [person('子涵', life, [person('一诺', life)])])]),
])

/** Pages as the books themselves have them, so that everybody gets what they chose. */
function format(formatId: number, page: number) {
  // Format 8 alone gets direction 0; all others get 1.
  const isModern = formatId === 8
  // The cast hides fields that BookPlan requires but this object lacks. If layOut begins to read
  // another field, add it here, as the compiler will not ask for it.
  const plan = {
    ...{ header: '传家族谱', volume: '卷一', hall: '敦睦堂' },
    config: { format: { formatId, binding: 1, direction: isModern ? 0 : 1, pageSize: 0 } },
    cover: { showCover: 0, showInnerPage: 0 },
  } as BookPlan
  // Generations 1 to 5 match the depth of family, from 建业 down to 一诺; a deeper tree needs a higher
  // last.
  const chapter = { kind: 'lineage', title: '世系', first: 1, last: 5, root: family } as const
  return toSvg(layOut(plan, [chapter], 'open').page(page))
}

/** The shadow of a twig in a window. */
function twig(x: number, y: number, turn: number, seed: number) {
  const roll = dice(seed)
  // Leaves sit 13 units apart, the eighth at x 104, just before the twig ends at 108. Odd and even
  // ones turn to opposite sides: a roll of 10 gives 50 degrees for the first and, for the second,
  // -50.
  const leaf = (i: number) =>
    `<path transform="translate(${13 * (i + 1)} 2) rotate(${(i % 2 ? -1 : 1) * (40 + roll(24))})" d="M0 0C7-7 20-6 28 0 20 6 7 7 0 0Z"/>`
  const leaves = Array.from({ length: 8 }, (_, i) => leaf(i)).join('')
  return `<g transform="translate(${x} ${y}) rotate(${turn})"><path d="M0 0C40 5 72-3 108 6" fill="none" stroke="#000" stroke-width="1.6"/>${leaves}</g>`
}

/** A table of light wood by a window, with the shadow of a book that is laid upon it. */
const table = () => {
  // Four columns by six rows of panes. Steps of 55 and 70 against a size of 48 by 63 leave gaps of
  // 7, which read as window bars.
  const panes = [0, 55, 110, 165]
    .flatMap(x => [0, 70, 140, 210, 280, 350].map(y => `M${x} ${y}h48v63h-48Z`))
    .join('')
  // The matrix discards the noise's own colours for a fixed brown and makes opacity from its red
  // channel. With 1.9 and -.74, red below about .39 becomes fully transparent. The low horizontal
  // and high vertical rate draws the noise out into long streaks along the board.
  const grain = (id: string, rate: string, seed: number, strength: string) =>
    `<filter id="${id}" x="0" y="0" width="100%" height="100%"><feTurbulence type="fractalNoise" baseFrequency="${rate}" numOctaves="4" seed="${seed}"/><feColorMatrix values="0 0 0 0 .5  0 0 0 0 .3  0 0 0 0 .1  ${strength}"/></filter>`
  const blur = (id: string, size: number) =>
    `<filter id="${id}" x="-40%" y="-40%" width="180%" height="180%"><feGaussianBlur stdDeviation="${size}"/></filter>`
  // Top edges of the boards; the last one runs to 350, giving heights of 112, 114 and 124. The
  // seams are drawn separately at 112 and 226, so move both together.
  const boards = [0, 112, 226]
  return svg(
    690,
    700,
    `<defs><linearGradient id="w" x2=".5" y2="1"><stop stop-color="#ecd0a3"/><stop offset="1" stop-color="#dcb580"/></linearGradient>` +
      `<radialGradient id="v" cx=".42" cy=".4" r=".8"><stop offset=".55" stop-color="#7a4a18" stop-opacity="0"/><stop offset="1" stop-color="#7a4a18" stop-opacity=".22"/></radialGradient>` +
      blur('near', 2) +
      blur('deep', 9) +
      boards.map((_, i) => grain(`board${i}`, '.0045 .11', 3 + i * 7, '1.9 0 0 0 -.74')).join('') +
      `<mask id="twigs" x="-60" y="-60" width="480" height="470" maskUnits="userSpaceOnUse"><path d="M-60-60h480v470h-480Z" fill="#fff"/><g filter="url(#near)" opacity=".72">${twig(250, -16, 118, 1)}${twig(306, -20, 102, 2)}${twig(204, -26, 96, 3)}</g></mask></defs>` +
      `<g transform="scale(2)"><path d="M0 0h345v350H0Z" fill="url(#w)"/>` +
      boards
        .map(
          (y, i) =>
            `<rect y="${y}" width="345" height="${(boards[i + 1] ?? 350) - y}" filter="url(#board${i})" opacity=".5"/>`,
        )
        .join('') +
      `<path d="M0 112h345M0 226h345" stroke="#8f6230" opacity=".4"/><path d="M0 113h345M0 227h345" stroke="#fff4dc" stroke-width=".8" opacity=".5"/>` +
      `<g mask="url(#twigs)" opacity=".6"><path transform="translate(96 -40) skewX(-26) rotate(5)" d="${panes}" fill="#fff6dc" filter="url(#near)"/></g>` +
      `<path d="M0 0h345v350H0Z" fill="url(#v)"/><rect x="107" y="92" width="152" height="192" rx="6" fill="#4a2a0c" opacity=".42" filter="url(#deep)"/><rect x="101" y="81" width="150" height="192" rx="3" fill="#3d220a" opacity=".5" filter="url(#near)"/></g>`,
  )
}

const pictures: Pictures = {
  'app2/clan/book-table': table,
  'app2/cover/type1-1': () => toSvg(cover({ ...shown, ...texts, type: 1 }, 560)),
  'app2/cover/type101-1': () => toSvg(cover({ ...shown, ...texts, type: 101 }, 560)),
  'app2/cover/inner-list-1': () => toSvg(titlePage({ ...shown, ...inner, innerType: 1 }, 560)),
  'app2/cover/inner-list-2': () => toSvg(titlePage({ ...shown, ...inner, innerType: 2 }, 560)),
}
// The format picture and the first preview are the same page: format-3 and preview-3-01 both draw
// format(3, 1).
for (const id of [1, 3, 5, 8, 9]) {
  pictures[`app2/print/format-${id}`] = () => format(id, 1)
  for (const n of [1, 2]) pictures[`app2/print/preview-${id}-0${n}`] = () => format(id, n)
}
for (const kind of ['thread', 'hard'] as const) {
  pictures[`app2/print/binding-${kind}-1`] = () => binding(kind, '陈氏族谱')
  pictures[`app2/print/binding-${kind}-2`] = () =>
    binding(kind, '颍川世谱', kind === 'thread' ? '#6d4a2c' : '#2f4a3c')
}

export default pictures
