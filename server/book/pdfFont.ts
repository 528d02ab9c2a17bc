import { promisify } from 'node:util'
import { deflate } from 'node:zlib'
import { RARE } from './drawing'
import { findBookFont, type BookFont, type Glyph } from './glyphs'

const hex = (code: number) => code.toString(16).padStart(4, '0')
export const utf16 = (text: string) =>
  Array.from({ length: text.length }, (_, i) => hex(text.charCodeAt(i))).join('')

const pack = promisify(deflate)

/** The body of an object that holds data. It is packed beside the server's other work, which goes on meanwhile. */
export async function stream(data: string | Uint8Array, entries = ''): Promise<Buffer> {
  const packed = await pack(typeof data === 'string' ? Buffer.from(data, 'latin1') : data)
  return Buffer.concat([
    Buffer.from(`<</Length ${packed.length} /Filter /FlateDecode ${entries}>>\nstream\n`),
    packed,
    Buffer.from('\nendstream'),
  ])
}

/** A character's code in a file's texts, and the font that it belongs to: across, down, or Latin letters. */
export interface Code {
  font: 'H' | 'V' | 'L'
  code: string
}

/** The fonts of a file. */
export interface PdfFont {
  /** Nothing where the font lacks the character. */
  code(character: string, upright: boolean): Code | undefined
  /** The names by which pages call the fonts, and the bodies of their objects, once all text is written. */
  objects(first: number): Promise<{ names: string; bodies: (string | Buffer)[] }>
}

const fontOf = (upright: boolean) => (upright ? 'V' : 'H')

/** Writes codes in a line or a column. */
export const show = (codes: Code[], size: number) =>
  codes
    .map(({ font, code }, i) =>
      font === codes[i - 1]?.font ? code : `${i ? '> Tj ' : ''}/${font} ${size} Tf <${code}`,
    )
    .join('') + (codes.length ? '> Tj' : '')

const DESCRIPTOR =
  '/Type /FontDescriptor /Flags 6 /FontBBox [-25 -254 1000 880] /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93'

const LATIN = /[!-~]/
/** From a Latin sign to the same one as wide as an ideograph. */
const WIDE = 0xfee0

/**
 * The Song font that viewers of Chinese files bring along. Printers put their own in its place, which may have ideographs
 * alone: numbers and Latin letters take a font that all have, or stand in columns as wide signs.
 */
const standardFont = (): PdfFont => ({
  code(character, upright) {
    if (RARE.test(character)) return
    if (!LATIN.test(character)) return { font: fontOf(upright), code: utf16(character) }
    const code = character.charCodeAt(0)
    return upright ? { font: 'V', code: hex(code + WIDE) } : { font: 'L', code: code.toString(16) }
  },
  objects: async first => ({
    names: `<</H ${first} 0 R /V ${first + 1} 0 R /L ${first + 2} 0 R>>`,
    bodies: [
      ...['H', 'V'].map(
        way =>
          `<</Type /Font /Subtype /Type0 /BaseFont /STSong-Light-UniGB-UTF16-${way} /Encoding /UniGB-UTF16-${way} /DescendantFonts [${first + 3} 0 R]>>`,
      ),
      `<</Type /Font /Subtype /Type1 /BaseFont /Times-Roman /Encoding /WinAnsiEncoding /FirstChar 33 /LastChar 126 /Widths [${'500 '.repeat(94)}]>>`,
      `<</Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /CIDSystemInfo <</Registry (Adobe) /Ordering (GB1) /Supplement 5>> /DW 1000 /W [1 95 500] /FontDescriptor ${first + 4} 0 R>>`,
      `<<${DESCRIPTOR} /FontName /STSong-Light>>`,
    ],
  }),
})

/** Tells programs that search and copy which character each code stands for. */
function characterMap(codes: [code: number, character: string][]) {
  const parts = Array.from({ length: Math.ceil(codes.length / 100) }, (_, i) =>
    codes.slice(i * 100, i * 100 + 100),
  )
  return `/CIDInit /ProcSet findresource begin 12 dict begin begincmap
/CIDSystemInfo <</Registry (Adobe) /Ordering (UCS) /Supplement 0>> def /CMapName /Adobe-Identity-UCS def /CMapType 2 def
1 begincodespacerange <0000> <ffff> endcodespacerange
${parts
  .map(part => {
    const rows = part.map(([code, character]) => `<${hex(code)}> <${utf16(character)}>`)
    return `${part.length} beginbfchar\n${rows.join('\n')}\nendbfchar`
  })
  .join('\n')}
endcmap CMapName currentdict /CMap defineresource pop end end`
}

/** A font of this machine, of which the file gets the characters that it shows. */
function ownFont(font: BookFont): PdfFont {
  const used = new Map<number, Glyph & { character: string }>()
  const codes = new Map<string, Code | undefined>()
  function use(character: string, upright: boolean): Code | undefined {
    const glyph = font.glyph(character, upright)
    if (!glyph) return
    used.set(glyph.id, { ...glyph, character })
    return { font: fontOf(upright), code: hex(glyph.id) }
  }
  return {
    code(character, upright) {
      const key = character + Number(upright)
      if (!codes.has(key)) codes.set(key, use(character, upright))
      return codes.get(key)
    },
    async objects(first) {
      const name = `QARVEL+${font.name}`
      const glyphs = [...used.values()].sort((a, b) => a.id - b.id)
      const widths = glyphs.filter(({ width }) => width !== 1000).map(({ id, width }) => `${id} [${width}]`)
      const bodies = [
        ...['H', 'V'].map(
          way =>
            `<</Type /Font /Subtype /Type0 /BaseFont /${name}-Identity-${way} /Encoding /Identity-${way} /DescendantFonts [${first + 2} 0 R] /ToUnicode ${first + 4} 0 R>>`,
        ),
        `<</Type /Font /Subtype /CIDFontType0 /BaseFont /${name} /CIDSystemInfo <</Registry (Adobe) /Ordering (Identity) /Supplement 0>> /DW 1000 /W [${widths.join(' ')}] /FontDescriptor ${first + 3} 0 R>>`,
        `<<${DESCRIPTOR} /FontName /${name} /FontFile3 ${first + 5} 0 R>>`,
        await stream(characterMap(glyphs.map(({ id, character }) => [id, character]))),
        await stream(font.subset(used.keys()), '/Subtype /CIDFontType0C'),
      ]
      return { names: `<</H ${first} 0 R /V ${first + 1} 0 R>>`, bodies }
    },
  }
}

export function newPdfFont(): PdfFont {
  const font = findBookFont()
  return font ? ownFont(font) : standardFont()
}
