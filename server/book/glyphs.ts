import { readdirSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import { Blob, Buffer as Run, Direction, Face, Feature, Font, shape } from 'harfbuzzjs'
import { cubic, type Point } from './drawing'

/** Where systems keep their fonts. */
const FOLDERS = ['/usr/share/fonts', '/System/Library/Fonts', '/Library/Fonts', 'C:/Windows/Fonts']
/** Fonts with ideographs that few people write, the most book-like first. */
const KNOWN = [
  /^(NotoSerifCJK|SourceHanSerif).*Regular/i,
  /^(Songti|simsunb|HanaMin|Jigmo)/i,
  /^(NotoSansCJK|SourceHanSans).*Regular/i,
  /^(PingFang|msyh|Plangothic|BabelStoneHan)/i,
]

const filesIn = (folder: string): string[] => {
  try {
    return readdirSync(folder, { recursive: true, encoding: 'utf8' }).map(name => join(folder, name))
  } catch {
    return []
  }
}

let files: string[] | undefined
const filesLike = (name: RegExp) => {
  files ??= FOLDERS.flatMap(filesIn).filter(file => /\.(ttf|otf|ttc)$/i.test(file))
  return files.filter(file => name.test(file.split(/[\\/]/).at(-1)!))
}

interface OpenFont {
  font: Font
  name: string
  file: string
  /** Its place in a collection. */
  index: number
}
const fonts = new Map<string, OpenFont | undefined>()

/** Opens a font. Of a collection it is the one for the mainland, whose characters have other forms than the Japanese. */
function fontIn(file: string): OpenFont | undefined {
  if (!fonts.has(file)) {
    try {
      const blob = new Blob(readFileSync(file))
      const names = Array.from({ length: 8 }, (_, i) => new Face(blob, i).getName(6, 'en'))
      const index = Math.max(
        names.findIndex(name => /(SC|CN)-Regular/i.test(name)),
        0,
      )
      fonts.set(file, { font: new Font(new Face(blob, index)), name: names[index]!, file, index })
    } catch {
      fonts.set(file, undefined)
    }
  }
  return fonts.get(file)
}

/** A character's outline in steps of a path, on a square of 1 whose line of writing lies at 0, upwards. */
export type Outline = { verb: string; points: Point[] }[]

const outlines = new Map<string, Outline | undefined>()

function read(character: string): Outline | undefined {
  for (const file of KNOWN.flatMap(filesLike)) {
    const font = fontIn(file)?.font
    const glyph = font?.nominalGlyph(character.codePointAt(0)!)
    if (!font || !glyph) continue
    let last: Point = [0, 0]
    return font.glyphToJson(glyph).map(({ type, values }) => {
      const { upem } = font.face
      let points = Array.from({ length: values.length / 2 }, (_, i): Point => [
        values[i * 2]! / upem,
        values[i * 2 + 1]! / upem,
      ])
      if (type === 'Q') points = cubic(last, points)
      last = points.at(-1) ?? last
      return { verb: type === 'Q' ? 'C' : type, points }
    })
  }
  return undefined
}

/** The outline of a character in this machine's fonts, if one has it. */
export function outlineOf(character: string): Outline | undefined {
  if (!outlines.has(character)) outlines.set(character, read(character))
  return outlines.get(character)
}

export interface Glyph {
  id: number
  /** In thousandths of the size. */
  width: number
}

/** A book font of this machine that can be laid into a file. */
export interface BookFont {
  name: string
  /** The glyph of a character in text that runs across, or down; nothing where the font lacks it. */
  glyph(character: string, upright: boolean): Glyph | undefined
  /** The font with these glyphs alone, in the compact format. They keep their ids. */
  subset(ids: Iterable<number>): Uint8Array
}

/** A font with so many glyphs has them all, and then their places are the ids by which files ask for them. */
const ALL_GLYPHS = 65535

const hasAll = ({ font: { face } }: OpenFont) => {
  const [, , , , high = 0, low = 0] = face.referenceTable('maxp') ?? []
  return high * 256 + low === ALL_GLYPHS && !!face.referenceTable('CFF ')
}

function openBookFont(): BookFont | undefined {
  const opened = filesLike(KNOWN[0]!)
    .map(fontIn)
    .find(one => one && hasAll(one))
  if (!opened) return
  const { font, name, file, index } = opened
  const known = new Map<string, Glyph | undefined>()
  const find = (character: string, upright: boolean) => {
    const run = new Run()
    run.addText(character)
    run.setDirection(upright ? Direction.TTB : Direction.LTR)
    run.setScript('Hani')
    run.setLanguage('zh-Hans')
    // Numbers and Latin letters take half the room of an ideograph.
    shape(font, run, character <= '\u00ff' ? [new Feature('hwid')] : [])
    const [{ codepoint: id } = { codepoint: 0 }] = run.getGlyphInfos()
    return id ? { id, width: font.glyphHAdvance(id) } : undefined
  }
  return {
    name,
    glyph(character, upright) {
      const key = character + Number(upright)
      if (!known.has(key)) known.set(key, find(character, upright))
      return known.get(key)
    },
    // Where they are too many for the subsetter, the file gets the whole font.
    subset: ids => subsetOf(readFileSync(file), index, ids) ?? font.face.referenceTable('CFF ')!.slice(),
  }
}

let bookFont: { found: BookFont | undefined } | undefined
export const findBookFont = () => (bookFont ??= { found: openBookFont() }).found

/** The functions that are used of the subsetter, which comes without a wrapper. */
type Subsetter = Record<
  | `hb_${'blob_create' | 'face_create' | 'subset_or_fail' | 'face_reference_blob' | 'blob_get_data' | 'blob_get_length'}`
  | `hb_${'subset_input_create_or_fail' | 'subset_input_glyph_set' | 'set_add' | 'subset_input_set_flags'}`
  | 'malloc'
  | '_initialize',
  (...values: number[]) => number
> & { memory: WebAssembly.Memory }

/** Its memory never grows, and has no room for a copy of the font. */
const WITHOUT_COPY = 2
const NO_HINTS = 1
const NO_MORE_GLYPHS = 0x200

function subsetOf(file: Uint8Array, index: number, ids: Iterable<number>): Uint8Array | undefined {
  const code = readFileSync(createRequire(import.meta.url).resolve('harfbuzzjs/dist/harfbuzz-subset.wasm'))
  // Everything that it takes goes with it.
  const hb = new WebAssembly.Instance(new WebAssembly.Module(code)).exports as unknown as Subsetter
  hb._initialize()
  const place = hb.malloc(file.length)
  new Uint8Array(hb.memory.buffer).set(file, place)
  const face = hb.hb_face_create(hb.hb_blob_create(place, file.length, WITHOUT_COPY, 0, 0), index)
  const input = hb.hb_subset_input_create_or_fail()
  const wanted = hb.hb_subset_input_glyph_set(input)
  for (const id of ids) hb.hb_set_add(wanted, id)
  hb.hb_subset_input_set_flags(input, NO_HINTS | NO_MORE_GLYPHS)
  const subset = hb.hb_subset_or_fail(face, input)
  if (!subset) return undefined
  const made = hb.hb_face_reference_blob(subset)
  const start = hb.hb_blob_get_data(made, 0)
  const font = new Uint8Array(hb.memory.buffer, start, hb.hb_blob_get_length(made)).slice()
  return new Face(new Blob(font)).referenceTable('CFF ')!.slice()
}
