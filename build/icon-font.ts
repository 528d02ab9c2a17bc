import { hash } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import subsetFont from 'subset-font'
import type { Plugin, Rolldown } from 'vite'
import { SHARED, START } from './chunks.ts'

type Chunk = Rolldown.RenderedChunk

/** The rule that draws an icon, by the font's sign for it or by the sign's number. */
const ICON = /\.van-icon-([a-z\d-]+):before\{content:"(?:\\([\da-f]+)|(.))"\}/g
const vant = readFileSync(join(import.meta.dirname, '../node_modules/vant/es/icon/index.css'), 'utf8')
const ICONS = [...vant.matchAll(ICON)].map(([, name]) => name!)

/** The icons that these files may show: any short text in their code may name one. */
function iconsOf(chunks: Chunk[]) {
  const codes = chunks.flatMap(({ modules }) => Object.values(modules).map(({ code }) => code ?? ''))
  const words = new Set(
    codes.flatMap(code => [...code.matchAll(/["'`]([a-z\d-]+)["'`]/g)].map(([, word]) => word)),
  )
  return new Set(ICONS.filter(name => words.has(name)))
}

/** The chunks that the app may show before the one that many pages share has come, and its styles with it. */
function beforeShared(chunks: Chunk[]) {
  const late = new Set(chunks.filter(({ name }) => name === SHARED))
  // The loops also come to chunks that they add themselves.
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

/**
 * Vant's icon font lies within its styles, and stays there: until a font of its own file has come, browsers draw boxes. Icons
 * that only pages with the shared file may name move to the styles of that file. What nobody names is left out.
 */
export function iconFont(): Plugin {
  let early = new Set<string>()
  let all = new Set<string>()
  return {
    name: 'icon-font',
    apply: 'build',
    outputOptions: options => ({
      ...options,
      // The hash of styles is taken before their icons are in them, and browsers may keep a file for as long as its name.
      assetFileNames({ names }) {
        const withIcons = [START, SHARED].some(name => names.includes(`${name}.css`))
        const icons = withIcons ? `-${hash('sha256', `${[...early]} ${[...all]}`).slice(0, 8)}` : ''
        return `assets/[name]-[hash]${icons}[extname]`
      },
    }),
    renderStart() {
      all.clear()
    },
    renderChunk(_code, _chunk, _options, meta) {
      if (all.size) return
      const chunks = Object.values(meta.chunks)
      early = iconsOf(beforeShared(chunks))
      all = iconsOf(chunks)
    },
    async generateBundle(_, bundle) {
      const assets = Object.values(bundle).filter(file => file.type === 'asset')
      const styles = assets.filter(({ fileName }) => fileName.endsWith('.css'))
      const shared = styles.find(({ names }) => names.includes(`${SHARED}.css`))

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
        // Browsers read a font when it is first used, and draw boxes meanwhile. Unseen icons make them do so ahead of the pages.
        const one = signs.early.charAt(0) + signs.late.charAt(0)
        const unseen = `body:after{position:absolute;top:0;visibility:hidden;font-family:vant-icon;content:"${one}"}`
        file.source = used.replace(face, await faceOf(signs.early)) + unseen
        shared.source = (await faceOf(signs.late)) + String(shared.source)
      }
    },
  }
}
