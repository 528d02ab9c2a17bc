// The app's pages as the route table names them, and those that have no file yet.
import { existsSync, readFileSync } from 'node:fs'

const table = readFileSync(new URL('../src/router/routes.ts', import.meta.url), 'utf8')
export const pages = [...table.matchAll(/^ {2}\['(\/[^']+)', '([^']*)'/gm)].map(([, path, title]) => ({
  path,
  title,
}))
export const missing = pages.filter(
  ({ path }) => !existsSync(new URL(`../src/views${path}.vue`, import.meta.url)),
)
