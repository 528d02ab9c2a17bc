import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig, type Plugin } from 'vite'
import { chunks } from './build/chunks.ts'
import { iconFont } from './build/icon-font.ts'
import { lengths } from './build/lengths.ts'
import { longWords } from './build/long-words.ts'
import { vantControls } from './build/vant-controls.ts'
import { localServer } from './server/plugin.ts'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/** Every component has a `setup`, so Vue's older way to write them is left out. Only the tools of the tests need it. */
const setupOnly: Plugin = {
  name: 'setup-only',
  apply: 'build',
  config: () => ({ define: { __VUE_OPTIONS_API__: 'false' } }),
}

export default defineConfig({
  plugins: [setupOnly, vue(), vantControls(), iconFont(), localServer()],
  resolve: { alias: { '@': folder('./src'), '@server': folder('./server') } },
  css: { postcss: { plugins: [lengths, longWords] } },
  build: {
    // Android's web view of the end of 2020, and the iPhone's of spring 2021: it also wants its prefixes in the styles.
    target: ['chrome87', 'safari14.1'],
    // iPhones take a file that failed to load ahead for missing ever after, even when the app starts again.
    modulePreload: false,
    license: { fileName: 'licenses.md' },
    rolldownOptions: {
      output: { codeSplitting: { groups: chunks } },
      treeshake: {
        // These only pass on what others hold, which loads with the pages that use it.
        moduleSideEffects: [{ test: /\/src\/(api\/(index|modules)|utils\/index)\.ts$/, sideEffects: false }],
      },
    },
  },
  server: { port: 5173 },
})
