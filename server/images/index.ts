import { head } from './grounds'
import { glyphs } from './glyphs'
import { named } from './named'
import { looks, noted } from './noted'
import { avatar, frame } from './ornaments'
import { cover, page } from './papers'
import { placeholder, portrait, type Age, type Sex } from './people'
import { at, branches, lines, rect, svg } from './shapes'
import { genealogy, totem } from './totem'
import { lands, village, type Land } from './village'

/** Pictures for sample records; each number gives another one. */
const numbered: Record<string, (n: number) => string> = {
  avatar,
  cover,
  frame,
  genealogy,
  page,
  totem,
}
for (const sex of ['m', 'f'] satisfies Sex[]) {
  numbered[`portrait-${sex}`] = n => portrait(sex, n)
  for (const age of ['child', 'adult', 'elder'] satisfies Age[])
    numbered[`${age}-${sex}`] = n => portrait(sex, n, age)
}

for (const look of looks) {
  numbered[`noted-${look}`] = n => noted(look, n)
  numbered[`noted-wide-${look}`] = n => noted(look, n, 345)
}

for (const land of Object.keys(lands) as Land[]) {
  numbered[`village-${land}`] = n => village(land, n)
  numbered[`village-moving-${land}`] = n => village(land, n, { moving: true })
}

function find(path: string): (() => string) | undefined {
  const name = path.replace(/^\/?(images\/)?/, '').replace(/(@2x)?\.\w+$/, '')
  if (Object.hasOwn(named, name)) return named[name]
  const [, kind = '', n] = /^sample\/([a-z-]+)-(\d{1,6})$/.exec(name) ?? []
  const draw = Object.hasOwn(numbered, kind) && numbered[kind]
  return draw ? () => draw(Number(n)) : undefined
}

/** Whether a picture was drawn for this very path, whatever its ending. */
export const isDrawn = (path: string) => find(path) !== undefined

/** What nobody drew: quiet, in the app's own tones, and of the kind that the path's words tell. */
function neutral(path: string) {
  if (/photo|avatar|touxiang|people/.test(path)) return placeholder()
  if (/bg|banner|cover|beijing/.test(path)) return head('#f9e0c0')
  if (/icon/.test(path)) return svg(64, 64, lines('#c9b595', 4, glyphs.leaf))
  return svg(320, 240, rect(0, 0, 320, 240, '#f4ecdf') + at(0, 0, 1, branches(90, 44, 140, '#e2cfae')))
}

/** The picture for a path of the image host, as SVG. Nothing of the path itself gets into it. */
export const drawPicture = (path: string) => find(path)?.() ?? neutral(path)
