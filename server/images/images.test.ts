import { existsSync } from 'node:fs'
import { describe, expect, test } from 'vitest'
import { createLocalServer } from '..'
import { drawPicture, isDrawn } from '.'
import { named } from './named'
import { looks } from './noted'
import { lands } from './village'

const sources = Object.values(
  import.meta.glob<string>(
    ['/src/**/*.{ts,vue}', '/server/**/*.ts', '!/server/images/**', '!/**/*.test.ts'],
    {
      eager: true,
      query: '?raw',
      import: 'default',
    },
  ),
)

/** The files that a source asks for under a folder. What only shows at run time stands there as "*". */
function filesIn(source: string, folder: string) {
  const written = [...source.matchAll(new RegExp(`/${folder}/((?:\\$\\{[^}]*\\}|[\\w./@-])+)`, 'g'))]
  const paths = written.map(([, path]) => path!.replace(/\$\{[^}]*\}/g, '*'))
  // Some files have a function that puts a name into the path. It is the names that count there.
  const [, call, before, after] =
    new RegExp(`const (\\w+) = \\(\\w+[^)]*\\) =>[^\\n]*/${folder}/([\\w/]*)\\$\\{\\w+\\}([\\w.]*)`).exec(
      source,
    ) ?? []
  const names = call ? [...source.matchAll(new RegExp(`\\b${call}\\('([\\w./-]+)'\\)`, 'g'))] : []
  return [...paths, ...names.map(([, name]) => `${before}${name}${after}`)].filter(path =>
    /\.\w+$/.test(path),
  )
}
const allFiles = (folder: string) => [...new Set(sources.flatMap(source => filesIn(source, folder)))]

const SERIES = [
  ...['page', 'cover', 'frame', 'avatar', 'portrait-m', 'portrait-f', 'child-f', 'elder-m'],
  ...['totem', 'genealogy', 'noted-wide-lord', ...looks.map(look => `noted-${look}`)],
  ...Object.keys(lands).map(land => `village-${land}`),
  'village-moving-coast',
]
/** Landscapes are large, and a few tell as much. */
const series = (kind: string) =>
  Array.from({ length: kind.startsWith('village-') ? 3 : 40 }, (_, n) => `sample/${kind}-${n}.png`)

const drawings = [...Object.keys(named).map(name => `${name}.png`), ...SERIES.flatMap(series)]

function isKnown(path: string) {
  const name = path.replace('@2x', '')
  const pattern = new RegExp(`^${name.replaceAll('.', '\\.').replaceAll('*', '.+')}$`)
  return path.includes('*')
    ? drawings.some(drawn => pattern.test(drawn.replace('.png', path.slice(-4))))
    : isDrawn(path)
}

test('every picture that the app names is drawn for it or lies among the fixed ones', () => {
  const drawn = allFiles('images').filter(path => path.includes('/'))
  expect(drawn.length).toBeGreaterThan(40)
  expect(drawn.filter(path => !isKnown(path))).toEqual([])

  const fixed = allFiles('static').filter(path => !path.includes('*'))
  expect(fixed.length).toBeGreaterThan(3)
  expect(fixed.filter(path => !existsSync(`public/static/${path}`))).toEqual([])
})

test('every drawing is a sound picture', () => {
  const broken = [...Object.keys(named).map(name => `${name}.png`), ...SERIES.flatMap(series)].filter(
    path => {
      const drawing = drawPicture(path)
      const root = new DOMParser().parseFromString(drawing, 'image/svg+xml').documentElement
      return root.nodeName !== 'svg' || /NaN|undefined|null|\[object/.test(drawing)
    },
  )
  expect(broken).toEqual([])
})

test.each(SERIES)('the pictures of the series "%s" differ from their neighbours', kind => {
  const drawings = series(kind).map(drawPicture)
  expect(drawings.filter((drawing, i) => drawing === drawings[i + 1])).toEqual([])
})

describe('the image host', () => {
  const { handle } = createLocalServer()
  const get = async (path: string) => {
    const response = await handle(new Request(`http://localhost/images/${path}`))
    return { type: response.headers.get('content-type'), body: await response.text(), response }
  }

  test('answers whatever ending is asked for, and lets it be kept', async () => {
    const png = await get('app2/login_logo.png')
    const double = await get('app2/login_logo@2x.webp')
    expect(png.type).toMatch('image/svg+xml')
    expect(png.response.headers.get('cache-control')).toBe('max-age=86400')
    expect(double.body).toBe(png.body)
    expect(png.body).not.toBe((await get('app2/something-else.png')).body)
  })

  test.each([
    '%3Cscript%3Emarker%3C%2Fscript%3E.png',
    '%22%3E%3Cimg%20onerror%3Dmarker%3E',
    'app2%2F..%2F..%2Fmarker%00%08',
    'sample/constructor-1.png',
    'sample/page-99999999999999.png',
    '__proto__',
    'toString.png',
    '',
  ])('gives a quiet picture for "%s", with nothing of the path in it', async path => {
    const { type, body } = await get(path)
    expect(type).toMatch('image/svg+xml')
    expect(body).toMatch(/^<svg [^]*<\/svg>$/)
    expect(body).not.toMatch(/marker|<script|<img/)
  })
})
