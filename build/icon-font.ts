import subsetFont from 'subset-font'
import type { Plugin, Rolldown } from 'vite'
import { SHARED } from './chunks.ts'

type Chunk = Rolldown.OutputChunk

/** Every short text in the code, as any of them may name an icon. */
const wordsOf = (chunks: Chunk[]) =>
  new Set(chunks.flatMap(({ code }) => [...code.matchAll(/["'`]([a-z\d-]+)["'`]/g)].map(([, word]) => word)))

/** What the app may show before the file that many pages share has come, and its styles with it. */
function beforeShared(chunks: Chunk[]) {
  const late = new Set(chunks.filter(({ name }) => name === SHARED))
  // What is added while a loop runs is looked at, too.
  for (const { fileName } of late)
    for (const chunk of chunks) if (chunk.imports.includes(fileName)) late.add(chunk)
  const early = new Set(chunks.filter(({ isEntry }) => isEntry))
  for (const { imports, dynamicImports } of early)
    for (const chunk of chunks)
      if (!late.has(chunk) && [...imports, ...dynamicImports].includes(chunk.fileName)) early.add(chunk)
  return [...early]
}

/** The rule in Vant's styles that holds its icon font. */
const FACE = /@font-face\{[^}]*url\(["']?(data:font\/woff2[^,]*;base64,([^)"']+))["']?\)[^}]*\}/
/** The rule that draws an icon, by the font's sign for it or by the sign's number. */
const ICON = /\.van-icon-([a-z\d-]+):before\{content:"(?:\\([\da-f]+)|(.))"\}/g

/**
 * Vant's icon font lies within its styles, and stays there: until a font of its own file has come, browsers draw boxes. Icons
 * that only pages with the shared file may name move to the styles of that file. What nobody names is left out.
 */
export const iconFont: Plugin = {
  name: 'icon-font',
  apply: 'build',
  async generateBundle(_, bundle) {
    const files = Object.values(bundle)
    const chunks = files.filter(file => file.type === 'chunk')
    const assets = files.filter(file => file.type === 'asset')
    const styles = assets.filter(({ fileName }) => fileName.endsWith('.css'))
    const shared = styles.find(({ names }) => names.includes(`${SHARED}.css`))
    const early = wordsOf(beforeShared(chunks))
    const all = wordsOf(chunks)

    for (const file of styles) {
      // The font's other address lies on a server of strangers.
      const css = String(file.source).replace(/(?<=format\("woff2"\)),url\([^)]*\) ?format\("woff"\)/, '')
      const [face, url, data] = FACE.exec(css) ?? []
      if (!face || !url || !data || !shared) continue

      const signs = { early: '', late: '' }
      const used = css.replace(ICON, (rule, name, code, sign) => {
        if (!all.has(name)) return ''
        signs[early.has(name) ? 'early' : 'late'] += sign ?? String.fromCodePoint(parseInt(code, 16))
        return rule
      })
      const faceOf = async (text: string) => {
        const font = await subsetFont(Buffer.from(data, 'base64'), text, { targetFormat: 'woff2' })
        const range = [...text].map(sign => `U+${sign.codePointAt(0)!.toString(16)}`).join()
        return face
          .replace(url, `data:font/woff2;base64,${font.toString('base64')}`)
          .replace(/;?\}$/, `;unicode-range:${range}}`)
      }
      file.source = used.replace(face, await faceOf(signs.early))
      shared.source = (await faceOf(signs.late)) + String(shared.source)
    }
  },
}
