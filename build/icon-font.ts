import { basename } from 'node:path'
import subsetFont from 'subset-font'
import type { Plugin, Rolldown } from 'vite'
import { START } from './chunks.ts'

type Chunk = Rolldown.OutputChunk

/** Every short text in the code, as any of them may name an icon. */
const wordsOf = (chunks: Chunk[]) =>
  new Set(chunks.flatMap(({ code }) => [...code.matchAll(/["'`]([a-z\d-]+)["'`]/g)].map(([, word]) => word)))

/** The rule in Vant's styles that holds its icon font. */
const FACE = /@font-face\{[^}]*url\(["']?(data:font\/woff2[^,]*;base64,([^)"']+))["']?\)[^}]*\}/
/** The rule that draws an icon, by the font's sign for it or by the sign's number. */
const ICON = /\.van-icon-([a-z\d-]+):before\{content:"(?:\\([\da-f]+)|(.))"\}/g

/**
 * Vant's icon font lies inside its styles. It becomes two files, each loaded when the first of its icons is drawn: those
 * that what loads first may name, and those that only other pages do. The rest is left out.
 */
export const iconFont: Plugin = {
  name: 'icon-font',
  apply: 'build',
  async generateBundle(_, bundle) {
    const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
    const first = wordsOf(chunks.filter(({ name }) => name === START))
    const all = wordsOf(chunks)

    for (const file of Object.values(bundle)) {
      if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
      // The font's other address lies on a server of strangers.
      const css = String(file.source).replace(/(?<=format\("woff2"\)),url\([^)]*\) ?format\("woff"\)/, '')
      const [face, url, data] = FACE.exec(css) ?? []
      if (!face || !url || !data) continue

      const signs = { first: '', later: '' }
      const used = css.replace(ICON, (rule, name, code, sign) => {
        if (!all.has(name)) return ''
        signs[first.has(name) ? 'first' : 'later'] += sign ?? String.fromCodePoint(parseInt(code, 16))
        return rule
      })
      const faces = [signs.first, signs.later].map(async text => {
        const source = await subsetFont(Buffer.from(data, 'base64'), text, { targetFormat: 'woff2' })
        const font = this.emitFile({ type: 'asset', name: 'icons.woff2', source })
        const range = [...text].map(sign => `U+${sign.codePointAt(0)!.toString(16)}`).join()
        return face
          .replace(url, `./${basename(this.getFileName(font))}`)
          .replace(/;?\}$/, `;unicode-range:${range}}`)
      })
      file.source = used.replace(face, (await Promise.all(faces)).join(''))
    }
  },
}
