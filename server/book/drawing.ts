import { photoWithoutNotes } from '@/utils/photoNotes'

/** Text on a page. With a `step` it runs down from the upper edge `y`, centred on `x`; else across, from `x` on the line `y`. */
export interface Letters {
  text: string
  x: number
  y: number
  size: number
  colour: string
  bold?: boolean
  /** The distance from one character to the next. */
  step?: number
  /** Centres text that runs across on `x`. */
  centred?: boolean
}

/** A path, without arcs. */
export interface Shape {
  path: string
  fill?: string
  stroke?: string
  width?: number
}

/** An uploaded JPEG, as large as it fits into a box, in its middle. */
export interface Picture {
  picture: string
  x: number
  y: number
  w: number
  h: number
}

/** Finds an uploaded file. */
export type Read = (name: string) => Uint8Array | undefined

/** An uploaded photo as books hold it: whoever has one need not know where and by whom it was taken. */
export const printedPhoto = (file: Uint8Array) => photoWithoutNotes(file) ?? file

/** A page as it is drawn, in px. From it come the picture that is read on a phone, and the page that is printed. */
export interface Drawing {
  width: number
  height: number
  ground: string
  marks: (Letters | Shape | Picture)[]
}

export const tenths = (n: number) => Math.round(n * 10) / 10

/** A text without what nobody can see in it, such as the marks that come along from a PDF. Some would end the whole page. */
export const legible = (text: string) =>
  text.replace(/[\p{Cc}\p{Cf}\p{Cs}\p{Default_Ignorable_Code_Point}\p{Noncharacter_Code_Point}]/gu, '')

const escaped: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }
const escape = (text: string) => text.replace(/[&<>"]/g, sign => escaped[sign]!)
const isWide = (character: string) => character > '\u00ff'
/** Ideographs that the printers' standard fonts lack; they are two units long. */
export const RARE = /[\u{10000}-\u{10ffff}]/u

export const lengthOf = (text: string, size: number) =>
  [...text].reduce((sum, character) => sum + (isWide(character) ? size : size / 2), 0)

/** Signs that lie down when text runs down. Printers' fonts turn them by themselves. */
const turned: Record<string, string> = {
  '（': '︵',
  '）': '︶',
  '〈': '︿',
  '〉': '﹀',
  '《': '︽',
  '》': '︾',
  '「': '﹁',
  '」': '﹂',
  '『': '﹃',
  '』': '﹄',
  '【': '︻',
  '】': '︼',
  '〔': '︹',
  '〕': '︺',
  '—': '︱',
  '…': '︙',
}

/** Browsers' Latin letters are wider or narrower than those that are printed, and lines would run out of their frame. */
const asMeasured = (text: string, size: number) =>
  /[!-\u00ff]/.test(text)
    ? ` textLength="${tenths(lengthOf(text, size))}" lengthAdjust="spacingAndGlyphs"`
    : ''

function svgLetters({ text: written, x, y, size, colour, bold, step, centred }: Letters): string {
  const text = legible(written)
  const look = `font-size="${tenths(size)}" fill="${colour}"${bold ? ' font-weight="700"' : ''}`
  if (step === undefined)
    return `<text x="${tenths(x)}" y="${tenths(y)}" ${look}${centred ? '' : ' text-anchor="start"'}${asMeasured(text, size)}>${escape(text)}</text>`
  const top = y + size * 0.88
  const all = [...text].map(sign => turned[sign] ?? sign)
  // Browsers do not agree on how many places a character of two units takes.
  if (RARE.test(text))
    return all
      .map((one, i) => `<text x="${tenths(x)}" y="${tenths(top + i * step)}" ${look}>${escape(one)}</text>`)
      .join('')
  const xs = all.map(() => tenths(x)).join(' ')
  const ys = all.map((_, i) => tenths(top + i * step)).join(' ')
  return `<text x="${xs}" y="${ys}" ${look}>${escape(all.join(''))}</text>`
}

export const svgShape = ({ path, fill = 'none', stroke, width = 1 }: Shape) =>
  `<path d="${path}" fill="${fill}"${stroke ? ` stroke="${stroke}" stroke-width="${width}"` : ''}/>`

/** Pictures within a picture must lie in its file. */
function svgPicture({ picture, x, y, w, h }: Picture, read: Read) {
  const file = read(picture)
  return file
    ? `<image x="${tenths(x)}" y="${tenths(y)}" width="${tenths(w)}" height="${tenths(h)}" href="data:image/jpeg;base64,${Buffer.from(printedPhoto(file)).toString('base64')}"/>`
    : ''
}

/** The page as a picture, twice as sharp as it is large. */
export const toSvg = ({ width, height, ground, marks }: Drawing, read: Read = () => undefined) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * 2}" height="${height * 2}" ` +
  `font-family="Songti SC, Source Han Serif SC, Noto Serif CJK SC, STSong, SimSun, serif" text-anchor="middle">` +
  `<path d="M0 0H${width}V${height}H0Z" fill="${ground}"/>` +
  marks
    .map(mark =>
      'text' in mark ? svgLetters(mark) : 'picture' in mark ? svgPicture(mark, read) : svgShape(mark),
    )
    .join('') +
  '</svg>'

export const PAPER = '#fbf3e0'

export type Point = [x: number, y: number]

/** A curve with one bend, as one with two. */
export function cubic(from: Point, [bend, end]: Point[]): Point[] {
  const towards = ([x, y]: Point): Point => [x + ((bend![0] - x) * 2) / 3, y + ((bend![1] - y) * 2) / 3]
  return [towards(from), towards(end!), end!]
}
