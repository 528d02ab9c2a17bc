// Lists the routes that have no page file yet; they open the not-found page.
import { existsSync, readFileSync } from 'node:fs'

const table = readFileSync(new URL('../src/router/routes.ts', import.meta.url), 'utf8')
const routes = [...table.matchAll(/^ {2}\['(\/[^']+)', '([^']*)'/gm)].map(([, path, title]) => ({
  path,
  title,
}))
const missing = routes.filter(({ path }) => !existsSync(new URL(`../src/views${path}.vue`, import.meta.url)))

for (const { path, title } of missing) console.log(`${path}  ${title}`)
console.log(`\n${routes.length - missing.length} of ${routes.length} pages are built.`)
