import { readdirSync, readFileSync } from 'node:fs'
import { extname, join, sep } from 'node:path'
import encodeQR from 'qr'
import { BuildConfig } from '@/config'
import { articles } from './articles'
import { books } from './books'
import { looks, noted } from './noted'
import { avatar, frame } from './ornaments'
import { ages, portrait, type Sex } from './people'
import { at, path, rect, svg } from './shapes'
import { genealogy, totem } from './totem'

/** Every picture is a file of this folder, but for those that data decide: they are drawn here. README.md tells more. */

/** The server runs in the project's folder, wherever its own code was built to. */
const FOLDER = 'server/images'

const types: Record<string, string> = {
  '.svg': 'image/svg+xml; charset=utf-8',
  '.webp': 'image/webp',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
}

/** By the path without its ending. What a request names is only looked up here, so no other file can be reached. */
const files = new Map(
  readdirSync(FOLDER, { recursive: true, encoding: 'utf8' })
    .filter(file => extname(file) in types)
    .map(file => [file.slice(0, -extname(file).length).replaceAll(sep, '/'), file]),
)

/** Scanned with a phone, it calls the customer service. */
function qrcode() {
  const cells = encodeQR(`tel:${BuildConfig.servicePhone}`, 'raw')
  const dots = cells.flatMap((row, y) => row.flatMap((on, x) => (on ? `M${x} ${y}h1v1h-1Z` : [])))
  return svg(
    220,
    220,
    rect(0, 0, 220, 220, '#fff') +
      at(0, 0, 220 / cells.length, path(dots.join(''), '#222222', 'shape-rendering="crispEdges"')),
  )
}

const drawn = new Map(Object.entries({ ...books, ...articles, 'app2/qrcode': qrcode }))

/** Pictures for sample records, such as "sample/totem-7"; each number gives another one. */
const series = new Map<string, (n: number) => string>(Object.entries({ avatar, frame, genealogy, totem }))
for (const sex of ['m', 'f'] satisfies Sex[]) {
  series.set(`portrait-${sex}`, n => portrait(sex, n))
  for (const age of ages) series.set(`${age}-${sex}`, n => portrait(sex, n, age))
}
for (const look of looks) {
  series.set(`noted-${look}`, n => noted(look, n))
  series.set(`noted-wide-${look}`, n => noted(look, n, 345))
}

export const seriesNames = [...series.keys()]
/** The names of all pictures; a series stands there with its first. */
export const pictureNames = [...files.keys(), ...drawn.keys(), ...seriesNames.map(kind => `sample/${kind}-1`)]

const nameOf = (path: string) => path.replace(/(@2x)?\.\w+$/, '')

function find(name: string) {
  const file = files.get(name)
  if (file) return () => ({ type: types[extname(file)]!, content: readFileSync(join(FOLDER, file)) })
  const [, kind = '', n] = /^sample\/([a-z-]+)-(\d{1,6})$/.exec(name) ?? []
  const draw = drawn.get(name) ?? series.get(kind)
  return draw && (() => ({ type: types['.svg']!, content: draw(Number(n)) }))
}

/** Whether there is a picture for this very path, whatever its ending. */
export const hasPicture = (path: string) => find(nameOf(path)) !== undefined

/** A quiet picture in place of one that nobody drew, of the kind that the path's words tell. */
function quiet(name: string) {
  if (/photo|avatar|touxiang|people/.test(name)) return 'default/photo-round'
  if (/bg|banner|cover|beijing/.test(name)) return 'default/ground'
  return /icon/.test(name) ? 'default/icon' : 'default/picture'
}

/** The picture for a path of the image host. Nothing of the path itself gets into it. */
export function pictureAt(path: string) {
  const name = nameOf(path)
  return (find(name) ?? find(quiet(name))!)()
}
