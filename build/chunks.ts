import { join } from 'node:path'
import { normalizePath, type Rolldown } from 'vite'

/** The name of the file that loads first. */
export const START = 'start'
/** The name of the file with what many pages share. */
export const SHARED = 'shared'

/** The app's entry, and its two home pages. */
const STARTS = ['main.ts', 'views/pages/index/index.vue', 'views/pages/mobrin/index.vue'].map(file =>
  normalizePath(join(import.meta.dirname, '../src', file)),
)
/** These pass on all files of a kind, of which each page uses a few. */
const PASSING_ON = /\/vant\/es\/index\.mjs$|\/src\/api\/(index|modules)\.ts$/
const API = /\/src\/api\//

let start: Set<string> | undefined

/** All modules that the beginning of the app imports. */
function findStart(modules: Rolldown.ChunkingContext) {
  const found = new Set(STARTS)
  // The loop also comes to modules that it adds itself.
  for (const id of found) {
    if (PASSING_ON.test(id)) continue
    for (const imported of modules.getModuleInfo(id)?.importedIds ?? []) found.add(imported)
    // The styles of Vant's controls tell which of them are used.
    if (/\/vant\/es\/[^/]+\/style\/index\.mjs$/.test(id)) found.add(id.replace('/style/', '/'))
  }
  return found
}

/**
 * A phone far from the server waits for each file, however small it is. So one file has what the app begins with, and another
 * what ten pages or more share. Everything else, such as the operations of each area, loads with the pages that use it.
 */
export const chunks = [
  {
    name: (id, modules) => ((start ??= findStart(modules)).has(id) && !API.test(id) ? START : null),
    debugName: START,
    priority: 2,
  },
  { name: SHARED, test: id => !API.test(id), minShareCount: 10, priority: 1 },
] satisfies Rolldown.CodeSplittingGroup[]
