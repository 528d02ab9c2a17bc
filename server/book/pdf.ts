import { measure } from '../base/pictures'
import { inTurns, type Work } from '../base/turns'
import {
  cubic,
  legible,
  lengthOf,
  PAPER,
  tenths,
  printedPhoto,
  type Drawing,
  type Letters,
  type Picture,
  type Point,
  type Read,
  type Shape,
} from './drawing'
import { outlineOf } from './glyphs'
import { newPdfFont, show, stream, utf16, type Code, type PdfFont } from './pdfFont'
import { pngData, type PictureData } from './png'

/**
 * A book is text that runs down the page. Libraries for PDF write across only, and cannot do without a Chinese font, which
 * this machine may not have. So this one is written by hand.
 */

/** Small shapes need finer steps. */
const hundredths = (n: number) => Math.round(n * 100) / 100

const channels = (colour: string) => {
  const hex = colour.length === 4 ? colour.replace(/\w/g, '$&$&') : colour
  return [1, 3, 5].map(i => Math.round((parseInt(hex.slice(i, i + 2), 16) / 255) * 1000) / 1000).join(' ')
}

/** A rare character as a shape in its place in a text; nothing when no font of this machine has it. */
function drawn(character: string, x: number, baseline: number, { size, colour, bold }: Letters) {
  const path = outlineOf(character)
    ?.map(
      ({ verb, points }) =>
        verb +
        points
          .map(([px, py]) => `${hundredths(x + px * size)} ${hundredths(baseline - py * size)}`)
          .join(' '),
    )
    .join('')
  return path && { path, fill: colour, ...(bold && { stroke: colour, width: tenths(size * 0.035) || 0.1 }) }
}

function pdfText(letters: Letters, pdfFont: PdfFont): string {
  const { x, y, size, colour, bold, step, centred } = letters
  const text = legible(letters.text)
  const start = centred ? x - lengthOf(text, size) / 2 : x
  const shapes: Shape[] = []
  const code = (character: string) => pdfFont.code(character, step !== undefined)
  let isWhole = true
  const codes = [...text].flatMap((character, i, all): Code | [] => {
    const known = code(character)
    if (known) return known
    isWhole = false
    const shape =
      step === undefined
        ? drawn(character, start + lengthOf(all.slice(0, i).join(''), size), y, letters)
        : drawn(character, x - size / 2, y + size * 0.88 + i * step, letters)
    if (shape) shapes.push(shape)
    return code(shape ? '\u3000' : '〓') ?? []
  })
  const ink = `${channels(colour)} rg${bold ? ` ${channels(colour)} RG ${tenths(size * 0.035) || 0.1} w 2 Tr` : ' 0 Tr'}`
  const apart = step === undefined ? 0 : tenths(size - step)
  const written = `BT ${ink} ${apart} Tc 1 0 0 -1 ${tenths(start)} ${tenths(y)} Tm ${show(codes, tenths(size))} ET`
  // Found and copied as what they are, whatever is drawn in their place.
  return isWhole
    ? written
    : `/Span <</ActualText <feff${utf16(text)}>>> BDC ${[written, ...shapes.map(pdfShape)].join(' ')} EMC`
}

/** The number of coordinates in each step of a path. */
const numbersOf: Record<string, number> = { M: 2, L: 2, H: 1, V: 1, Q: 4, C: 6, Z: 0 }

/** A file knows only moves, lines and curves with two bends, all of them from its own corner. */
function pdfPath(path: string): string {
  let at: Point = [0, 0]
  let begun: Point = at
  const write = (points: Point[], verb: string) => {
    at = points.at(-1)!
    return `${points.flat().map(hundredths).join(' ')} ${verb} `
  }
  const step = (verb: string, values: number[], [x, y]: Point): string => {
    if (verb === 'Z') {
      at = begun
      return 'h '
    }
    if (verb === 'H') return write([[x + values[0]!, at[1]]], 'l')
    if (verb === 'V') return write([[at[0], y + values[0]!]], 'l')
    const points = Array.from({ length: values.length / 2 }, (_, i): Point => [
      x + values[i * 2]!,
      y + values[i * 2 + 1]!,
    ])
    if (verb === 'M') begun = points[0]!
    return verb === 'Q' ? write(cubic(at, points), 'c') : write(points, verb.toLowerCase())
  }
  return path.replace(/([a-z])([^a-z]*)/gi, (_, letter: string, text: string) => {
    const verb = letter.toUpperCase()
    const values = (text.match(/-?(\d+\.?\d*|\.\d+)/g) ?? []).map(Number)
    const count = numbersOf[verb]!
    let steps = ''
    do {
      steps += step(verb, values.splice(0, count), letter === verb ? [0, 0] : at)
    } while (values.length)
    return steps
  })
}

function pdfShape({ path, fill, stroke, width = 1 }: Shape) {
  const how = fill && stroke ? 'B' : fill ? 'f' : 'S'
  return `${fill ? `${channels(fill)} rg ` : ''}${stroke ? `${channels(stroke)} RG ${width} w ` : ''}${pdfPath(path)}${how}`
}

/** The number of colours that a JPEG mixes, as its frame header says. */
function channelsOf(file: Uint8Array): number {
  let at = 2
  while (at + 9 < file.length) {
    const kind = file[at + 1]!
    // Tables have numbers among those of the frames.
    if (kind >= 0xc0 && kind <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(kind)) return file[at + 9]!
    at += 2 + file[at + 2]! * 256 + file[at + 3]!
  }
  return 3
}

/** A picture that can be printed; nothing for a file that only bears the name of one. Some JPEGs are PNGs by another name. */
async function printable(file: Uint8Array) {
  try {
    const size = measure(file)
    const photo = printedPhoto(file)
    if (size.type === 'jpg') return { size, data: jpegData(photo) }
    const data = size.type === 'png' && (await pngData(photo))
    return data ? { size, data } : undefined
  } catch {
    return undefined
  }
}

function jpegData(data: Uint8Array): PictureData {
  // Programs store printers' colours the wrong way round, and every other one knows it.
  const colours = { 1: 'Gray', 4: 'CMYK /Decode [1 0 1 0 1 0 1 0]' }[channelsOf(data)] ?? 'RGB'
  return { look: `/ColorSpace /Device${colours} /BitsPerComponent 8 /Filter /DCTDecode`, data }
}

/** Places a picture in its box, turned as the phone held it. */
function pdfPicture(
  { x, y, w, h }: Picture,
  { width, height, orientation = 1 }: ReturnType<typeof measure>,
  name: string,
) {
  const isTurned = orientation > 4
  const [wide, high] = isTurned ? [height, width] : [width, height]
  const scale = Math.min(w / wide, h / high)
  const pw = wide * scale
  const ph = high * scale
  const px = x + (w - pw) / 2
  const py = y + (h - ph) / 2
  const places: Record<number, number[]> = {
    2: [-pw, 0, 0, -ph, px + pw, py + ph],
    3: [-pw, 0, 0, ph, px + pw, py],
    4: [pw, 0, 0, ph, px, py],
    5: [0, ph, -pw, 0, px + pw, py],
    6: [0, ph, pw, 0, px, py],
    7: [0, -ph, pw, 0, px, py + ph],
    8: [0, -ph, -pw, 0, px + pw, py + ph],
  }
  const place = places[orientation] ?? [pw, 0, 0, -ph, px, py + ph]
  return `q ${place.map(hundredths).join(' ')} cm /${name} Do Q`
}

/** The body of a numbered object in a file. Where files differ, it depends on the watermark. */
type Body = string | Buffer | ((watermark: string) => string | Buffer)

/**
 * Pages as files for viewers and printers, `widthMm` wide: one for each watermark, '' for none. They are drawn one after the
 * other, so a long book keeps nobody waiting.
 */
export async function toPdf(
  pages: Iterable<Drawing>,
  widthMm: number,
  title: string,
  read: Read,
  watermarks = [''],
): Promise<Uint8Array[]> {
  const objects: Body[] = []
  /** Gives the number by which others refer to the object. */
  const add = (body: Body = '') => objects.push(body)
  const set = (number: number, body: Body) => void (objects[number - 1] = body)
  const font = newPdfFont()
  const [catalog, list, info, fonts] = [add(), add(), add(), add()]
  set(catalog, `<</Type /Catalog /Pages ${list} 0 R>>`)
  set(info, `<</Title <feff${utf16(title)}> /Producer (Qarvel)>>`)

  const addPicture = (size: ReturnType<typeof measure>, { look, data, cover }: PictureData): number => {
    const mask = cover ? ` /SMask ${addPicture(size, cover)} 0 R` : ''
    return add(
      Buffer.concat([
        Buffer.from(
          `<</Type /XObject /Subtype /Image /Width ${size.width} /Height ${size.height} ${look}${mask} /Length ${data.length}>>\nstream\n`,
        ),
        data,
        Buffer.from('\nendstream'),
      ]),
    )
  }

  /** Watermarks by the size of the pages that share them. */
  const waters = new Map<string, number>()
  async function addWater(text: string, width: number, height: number) {
    const key = `${text} ${width} ${height}`
    if (!waters.has(key)) {
      const written = await stream(waterMark(text, width, height, font))
      waters.set(
        key,
        add(watermark => (watermark === text ? written : 'null')),
      )
    }
    return waters.get(key)!
  }

  const kids: number[] = []
  for (const { width, height, ground, marks } of pages) {
    const scale = (widthMm * 72) / 25.4 / width
    const w = hundredths(width * scale)
    const h = hundredths(height * scale)
    const k = Math.round(scale * 1e5) / 1e5
    // Paper brings its own colour; only covers are printed to the edge.
    const cloth =
      ground === PAPER
        ? ''
        : pdfShape({ path: `M0 0L${width} 0L${width} ${height}L0 ${height}Z`, fill: ground })
    const pictures: string[] = []
    const drawn: string[] = []
    for (const mark of marks) {
      if ('text' in mark) drawn.push(pdfText(mark, font))
      else if (!('picture' in mark)) drawn.push(pdfShape(mark))
      else {
        const file = read(mark.picture)
        const picture = file && (await printable(file))
        if (!picture) continue
        const name = `P${pictures.length}`
        pictures.push(`/${name} ${addPicture(picture.size, picture.data)} 0 R`)
        drawn.push(pdfPicture(mark, picture.size, name))
      }
    }
    const page = add()
    const content = add(await stream([`${k} 0 0 ${-k} 0 ${h} cm`, cloth, ...drawn].join('\n')))
    const water: Record<string, number> = {}
    for (const text of watermarks) if (text) water[text] = await addWater(text, width, height)
    kids.push(page)
    set(page, watermark => {
      const contents = [content, water[watermark]].flatMap(number => (number ? `${number} 0 R` : []))
      return `<</Type /Page /Parent ${list} 0 R /MediaBox [0 0 ${w} ${h}] /Resources <</Font ${fonts} 0 R /ExtGState <</Faint <</ca .16>>>> /XObject <<${pictures.join(' ')}>>>> /Contents [${contents.join(' ')}]>>`
    })
  }
  set(list, `<</Type /Pages /Count ${kids.length} /Kids [${kids.map(kid => `${kid} 0 R`).join(' ')}]>>`)
  // The font comes last, when it is known what is written with it.
  const { names, bodies } = await font.objects(objects.length + 1)
  set(fonts, names)
  for (const body of bodies) add(body)
  const files: Uint8Array[] = []
  for (const watermark of watermarks) files.push(await inTurns(fileOf(objects, watermark)))
  return files
}

/** Across the whole page, so that nobody prints a proof as the book. */
function waterMark(text: string, width: number, height: number, font: PdfFont) {
  const size = width / [...text].length
  const [c, s] = [Math.cos(0.9), Math.sin(0.9)].map(n => Math.round(n * 1000) / 1000) as [number, number]
  const half = lengthOf(text, size) / 2
  const codes = [...text].flatMap(character => font.code(character, false) ?? [])
  const x = width / 2 - c * half
  const y = height / 2 + s * half
  return `q /Faint gs BT 0.65 0.24 0.15 rg 0 Tr 0 Tc ${c} ${-s} ${-s} ${-c} ${tenths(x)} ${tenths(y)} Tm ${show(codes, tenths(size))} ET Q`
}

/** Numbers the objects and tells where each begins. */
function* fileOf(objects: Body[], watermark: string): Work<Uint8Array> {
  const parts: Buffer[] = []
  let length = 0
  function write(part: string | Buffer) {
    const bytes = typeof part === 'string' ? Buffer.from(part) : part
    parts.push(bytes)
    length += bytes.length
  }
  write(Buffer.from('%PDF-1.6\n%\xe2\xe3\xcf\xd3\n', 'latin1'))
  const starts: number[] = []
  for (const body of objects) {
    starts.push(length)
    write(`${starts.length} 0 obj\n`)
    write(typeof body === 'function' ? body(watermark) : body)
    write('\nendobj\n')
    yield
  }
  const rows = starts.map(start => `${String(start).padStart(10, '0')} 00000 n \n`).join('')
  const size = objects.length + 1
  write(
    `xref\n0 ${size}\n0000000000 65535 f \n${rows}trailer\n<</Size ${size} /Root 1 0 R /Info 3 0 R>>\nstartxref\n${length}\n%%EOF\n`,
  )
  return Buffer.concat(parts)
}
