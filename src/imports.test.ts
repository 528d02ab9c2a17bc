import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { expect, test } from 'vitest'

const files = ['src', 'server']
  .flatMap(folder =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map(file => join(folder, file)),
  )
  .filter(file => /(?<!\.test)\.(ts|vue)$/.test(file))
const known = new Set(files)

/** The files that one names after `from` and `import`. Those that it loads later, through `import()`, may lead back to it. */
function importsOf(file: string) {
  const names = [...readFileSync(file, 'utf8').matchAll(/\b(?:from|import) '([^']+)'/g)].map(
    ([, name]) => name!,
  )
  return names.flatMap(name => {
    const path = name.startsWith('.')
      ? join(dirname(file), name)
      : join(name.replace(/^@\//, 'src/').replace(/^@server\//, 'server/'))
    return [path, `${path}.ts`, join(path, 'index.ts')].filter(found => known.has(found))
  })
}

// Which of them runs first would depend on who asks, and the other would find it unfinished.
test('no files import each other in a circle', () => {
  const done = new Set<string>()
  const circles: string[] = []
  function follow(file: string, way: string[]) {
    if (way.includes(file)) circles.push([...way.slice(way.indexOf(file)), file].join(' → '))
    if (done.has(file)) return
    done.add(file)
    for (const next of importsOf(file)) follow(next, [...way, file])
  }
  for (const file of files) follow(file, [])
  expect(circles).toEqual([])
})
