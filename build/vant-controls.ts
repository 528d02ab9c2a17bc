import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { VantResolver } from '@vant/auto-import-resolver'
import type { ComponentResolverObject } from 'unplugin-vue-components/types'
import Components from 'unplugin-vue-components/vite'
import type { Plugin } from 'vite'

const libraries = join(import.meta.dirname, '../node_modules')
const fileOf = (module: string) => join(libraries, `${module}.mjs`)

/** Finds Vant's controls, and has those with a popup bring what makes it a layer of the page. */
export function vantResolver(): ComponentResolverObject {
  const { resolve } = VantResolver()
  return {
    type: 'component',
    async resolve(name) {
      const found = await resolve(name)
      if (!found || typeof found !== 'object' || typeof found.sideEffects !== 'string') return found
      const style = found.sideEffects
      const popup = style.includes('/popup/') || readFileSync(fileOf(style), 'utf8').includes('/popup/')
      return popup ? { ...found, sideEffects: [found.sideEffects, '@/platform/popups'] } : found
    },
  }
}

/** Lets pages use `<van-…>` without an import. */
export function vantControls(): Plugin[] {
  const styles = readdirSync(join(libraries, 'vant/es'))
    .map(control => `vant/es/${control}/style/index`)
    .filter(style => existsSync(fileOf(style)))
  return [
    Components({ dirs: [], dts: false, resolvers: [vantResolver()] }),
    {
      name: 'vant-ahead',
      // Named at the start, or the first visit of each page would reload while Vite finds them.
      config: () => ({ optimizeDeps: { include: ['vant/es', ...styles] } }),
    },
  ]
}
