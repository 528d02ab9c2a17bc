// Lists the routes that have no page file yet; they open the not-found page.
import { missing, pages } from './pages.js'

for (const { path, title } of missing) console.log(`${path}  ${title}`)
console.log(`\n${pages.length - missing.length} of ${pages.length} pages are built.`)
