import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { basename } from 'node:path'
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import type { Plugin as PostcssPlugin } from 'postcss'
import pxToViewport from 'postcss-px-to-viewport-8-plugin'
import subsetFont from 'subset-font'
import type { ComponentResolverObject } from 'unplugin-vue-components/types'
import Components from 'unplugin-vue-components/vite'
import { defineConfig, type Plugin } from 'vite'
import { localServer } from './server/plugin.ts'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** Named at the start, or the first visit of each page would reload while Vite finds them. */
const vantStyles = readdirSync(folder('./node_modules/vant/es'))
  .filter(name => existsSync(folder(`./node_modules/vant/es/${name}/style/index.mjs`)))
  .map(name => `vant/es/${name}/style/index`)

/** Finds Vant's controls, and has those with a popup bring what makes it a layer of the page. */
function vantControls(): ComponentResolverObject {
  const { resolve } = VantResolver()
  return {
    type: 'component',
    async resolve(name) {
      const found = await resolve(name)
      if (!found || typeof found !== 'object' || typeof found.sideEffects !== 'string') return found
      const style = folder(`./node_modules/${found.sideEffects}.mjs`)
      const popup = style.includes('/popup/') || readFileSync(style, 'utf8').includes('/popup/')
      return popup ? { ...found, sideEffects: [found.sideEffects, '@/platform/popups'] } : found
    },
  }
}

const isHome = (file: string | null) => /\/views\/pages\/(index|mobrin)\/index\.vue$/.test(file ?? '')
const wordsOf = (chunks: Iterable<{ code: string }>) =>
  new Set(
    [...chunks].flatMap(({ code }) => [...code.matchAll(/["'`]([a-z\d-]+)["'`]/g)].map(([, word]) => word!)),
  )

/**
 * Vant's icon font lies inside its styles. It becomes two files, each loaded when the first of its icons is drawn: those
 * that the home page or what loads with it may name, and those that only other pages do. The rest is left out.
 */
const iconFont: Plugin = {
  name: 'icon-font',
  apply: 'build',
  async generateBundle(_, bundle) {
    const chunks = Object.values(bundle).filter(file => file.type === 'chunk')
    const atStart = new Set(chunks.filter(({ isEntry, facadeModuleId }) => isEntry || isHome(facadeModuleId)))
    // What is added while the loop runs is looked at, too.
    for (const { imports } of atStart)
      for (const chunk of chunks) if (imports.includes(chunk.fileName)) atStart.add(chunk)
    const first = wordsOf(atStart)
    const all = wordsOf(chunks)

    for (const file of Object.values(bundle)) {
      if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
      let css = String(file.source)
      // Its other address lies on a server of strangers.
      css = css.replace(/(?<=format\("woff2"\)),url\([^)]*\) ?format\("woff"\)/, '')
      const [rule, url, data] =
        /@font-face\{[^}]*url\(["']?(data:font\/woff2[^,]*;base64,([^)"']+))["']?\)[^}]*\}/.exec(css) ?? []
      if (!rule || !url || !data) continue
      const icons: { name: string; sign: string }[] = []
      css = css.replace(
        /\.van-icon-([a-z\d-]+):before\{content:"(?:\\([\da-f]+)|(.))"\}/g,
        (whole, name, hex, sign) => {
          if (!all.has(name)) return ''
          icons.push({ name, sign: sign ?? String.fromCodePoint(parseInt(hex, 16)) })
          return whole
        },
      )
      const faces = [
        icons.filter(({ name }) => first.has(name)),
        icons.filter(({ name }) => !first.has(name)),
      ].map(async part => {
        const text = part.map(({ sign }) => sign).join('')
        const source = await subsetFont(Buffer.from(data, 'base64'), text, { targetFormat: 'woff2' })
        const font = this.emitFile({ type: 'asset', name: 'icons.woff2', source })
        const range = [...text].map(sign => `U+${sign.codePointAt(0)!.toString(16)}`).join()
        return rule
          .replace(url, `./${basename(this.getFileName(font))}`)
          .replace(/;?\}$/, `;unicode-range:${range}}`)
      })
      file.source = css.replace(rule, (await Promise.all(faces)).join(''))
    }
  },
}

/**
 * Vant's lengths grow with the app's column as the app's own do, all but hairlines, and no text becomes smaller than
 * 12 px, and no button lower than 44 px, however narrow the screen is.
 */
const legibleSizes: PostcssPlugin = {
  postcssPlugin: 'legible-sizes',
  Once(root) {
    const isVant = root.source?.input.file?.includes('/node_modules/vant/')
    root.walkDecls(decl => {
      if (isVant)
        decl.value = decl.value.replace(/(?<![\w.#-])(\d*\.?\d+)px/g, (length, px) =>
          px > 1 ? `${px * 2}rpx` : length,
        )
      if (/font-size/.test(decl.prop)) decl.value = decl.value.replace(/^([\d.]+rpx)$/, 'max(12px, $1)')
      // What is just high enough for a finger on a usual phone.
      if (/^(min-)?(height|width)$/.test(decl.prop))
        decl.value = decl.value.replace(/^((?:8[89]|9\d|10[0-4])rpx)$/, 'max(44px, $1)')
    })
  },
}

/** Every component has a `setup`, so Vue's older way to write them is left out. Only the tools of the tests need it. */
const setupOnly: Plugin = {
  name: 'setup-only',
  apply: 'build',
  config: () => ({ define: { __VUE_OPTIONS_API__: 'false' } }),
}

export default defineConfig({
  plugins: [
    setupOnly,
    vue(),
    Components({ dirs: [], dts: false, resolvers: [vantControls()] }),
    iconFont,
    localServer(),
  ],
  resolve: { alias: { '@': folder('./src'), '@server': folder('./server') } },
  css: {
    postcss: {
      plugins: [
        legibleSizes,
        // Layout lengths are written in rpx: 750 of them span the app's column, however wide the window is.
        pxToViewport({
          unitToConvert: 'rpx',
          viewportWidth: 750,
          viewportUnit: 'cqw',
          fontViewportUnit: 'cqw',
          unitPrecision: 4,
          // Also those in keyframes and container queries.
          mediaQuery: true,
        }),
      ],
    },
  },
  optimizeDeps: { include: ['vant/es', ...vantStyles] },
  build: {
    target: 'es2022',
    // The server's operations and the services load with the pages that use them, though one file imports all of a kind.
    rolldownOptions: {
      treeshake: { moduleSideEffects: [{ test: /\/src\/(api|utils)\//, sideEffects: false }] },
    },
  },
  server: { port: 5173 },
})
