import { existsSync, readdirSync } from 'node:fs'
import { basename } from 'node:path'
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import pxToViewport from 'postcss-px-to-viewport-8-plugin'
import Components from 'unplugin-vue-components/vite'
import { defineConfig, type Plugin } from 'vite'
import { localServer } from './server/plugin.ts'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** Named at the start, or the first visit of each page would reload while Vite finds them. */
const vantStyles = readdirSync(folder('./node_modules/vant/es'))
  .filter(name => existsSync(folder(`./node_modules/vant/es/${name}/style/index.mjs`)))
  .map(name => `vant/es/${name}/style/index`)

/** Vant's icon font lies inside its styles. As a file of its own it loads when the first such icon is drawn. */
const fontFiles: Plugin = {
  name: 'font-files',
  apply: 'build',
  generateBundle(_, bundle) {
    for (const file of Object.values(bundle)) {
      if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
      file.source = String(file.source).replace(
        /url\((["']?)data:font\/woff2[^,]*;base64,([^)"']+)\1\)/g,
        (_url, _quote, data: string) => {
          const font = this.emitFile({
            type: 'asset',
            name: 'icons.woff2',
            source: Buffer.from(data, 'base64'),
          })
          return `url(./${basename(this.getFileName(font))})`
        },
      )
    }
  },
}

export default defineConfig({
  plugins: [
    vue(),
    Components({ dirs: [], dts: false, resolvers: [VantResolver()] }),
    fontFiles,
    localServer(),
  ],
  resolve: { alias: { '@': folder('./src'), '@server': folder('./server') } },
  css: {
    postcss: {
      plugins: [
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
  build: { target: 'es2022' },
  server: { port: 5173 },
})
