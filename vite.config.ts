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

/**
 * Vant's icon font lies inside its styles. It becomes a file of its own, which loads when the first such icon is
 * drawn, and holds only the icons whose names the app or Vant's controls mention.
 */
const iconFont: Plugin = {
  name: 'icon-font',
  apply: 'build',
  async generateBundle(_, bundle) {
    const files = Object.values(bundle)
    const code = files.map(file => (file.type === 'chunk' ? file.code : '')).join('\n')
    const words = new Set([...code.matchAll(/["'`]([a-z\d-]+)["'`]/g)].map(([, word]) => word))
    for (const file of files) {
      if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
      const css = String(file.source)
      const [url, data] = /url\(["']?data:font\/woff2[^,]*;base64,([^)"']+)["']?\)/.exec(css) ?? []
      if (!url || !data) continue
      const icons = [...css.matchAll(/\.van-icon-([a-z\d-]+):before\{content:"(?:\\([\da-f]+)|(.))"/g)]
      const used = icons.filter(([, name]) => words.has(name))
      const text = used.map(([, , hex, sign]) => sign ?? String.fromCodePoint(parseInt(hex!, 16))).join('')
      const font = this.emitFile({
        type: 'asset',
        name: 'icons.woff2',
        source: await subsetFont(Buffer.from(data, 'base64'), text, { targetFormat: 'woff2' }),
      })
      file.source = css.replace(url, `url(./${basename(this.getFileName(font))})`)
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

export default defineConfig({
  plugins: [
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
        }),
      ],
    },
  },
  optimizeDeps: { include: ['vant/es', ...vantStyles] },
  build: {
    target: 'es2022',
    // The operations of the server load with the pages that use them, though all are imported through one file.
    rolldownOptions: { treeshake: { moduleSideEffects: [{ test: /\/src\/api\//, sideEffects: false }] } },
  },
  server: { port: 5173 },
})
