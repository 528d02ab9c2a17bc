import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { Blob, Face, Font } from 'harfbuzzjs'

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
const fonts = new Map<string, Font | undefined>()

function fontIn(file: string) {
  if (!fonts.has(file)) {
    try {
      fonts.set(file, new Font(new Face(new Blob(readFileSync(file)))))
    } catch {
      fonts.set(file, undefined)
    }
  }
  return fonts.get(file)
}

/** A character's outline in steps of a path, on a square of 1 whose line of writing lies at 0, upwards. */
export type Outline = { verb: string; points: [x: number, y: number][] }[]

const outlines = new Map<string, Outline | undefined>()

function read(character: string): Outline | undefined {
  files ??= FOLDERS.flatMap(filesIn).filter(file => /\.(ttf|otf|ttc)$/i.test(file))
  for (const known of KNOWN)
    for (const file of files.filter(name => known.test(name.split(/[\\/]/).at(-1)!))) {
      const font = fontIn(file)
      const glyph = font?.nominalGlyph(character.codePointAt(0)!)
      if (!font || !glyph) continue
      let last: [number, number] = [0, 0]
      return font.glyphToJson(glyph).map(({ type, values }) => {
        const { upem } = font.face
        let points = Array.from({ length: values.length / 2 }, (_, i): [number, number] => [
          values[i * 2]! / upem,
          values[i * 2 + 1]! / upem,
        ])
        if (type === 'Q') {
          const [bend, end] = points as [[number, number], [number, number]]
          const towards = ([x, y]: [number, number]): [number, number] => [
            x + ((bend[0] - x) * 2) / 3,
            y + ((bend[1] - y) * 2) / 3,
          ]
          points = [towards(last), towards(end), end]
        }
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
