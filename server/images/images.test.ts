import { existsSync } from 'node:fs'
import { describe, expect, test } from 'vitest'
import { createLocalServer } from '..'
import type { Row, Table } from '../base/records'
import { isPerson, items } from '../sample/surnames'
import { hasPicture, pictureAt, pictureNames, seriesNames } from '.'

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

/** The files that stand in the sources after `before`. What only shows at run time is a "*" there. */
function filesAfter(before: RegExp) {
  const names = new RegExp(before.source + /((?:\$\{[^}]*\}|[\w./@-])+)/.source, 'g')
  const found = sources.flatMap(source => [...source.matchAll(names)].map(([, name]) => name!))
  return [...new Set(found.map(name => name.replace(/\$\{[^}]*\}/g, '*')))].filter(name =>
    /\.\w+$/.test(name),
  )
}

function isKnown(path: string) {
  const pattern = new RegExp(`^${path.replace(/(@2x)?\.\w+$/, '').replaceAll('*', '.+')}$`)
  return hasPicture(path) || pictureNames.some(name => pattern.test(name))
}

test('every picture that the app names is there', () => {
  const own = filesAfter(/\bappImage\(\s*['`]/).map(name => `app2/${name}`)
  expect(own.length).toBeGreaterThan(100)
  const named = [...own, ...filesAfter(/\/images\//).filter(path => path.includes('/'))]
  expect(named.filter(path => !isKnown(path))).toEqual([])

  const fixed = filesAfter(/\/static\//).filter(path => !path.includes('*'))
  expect(fixed.length).toBeGreaterThan(3)
  expect(fixed.filter(path => !existsSync(`public/static/${path}`))).toEqual([])
})

const areas = import.meta.glob<object>(['../areas/**/*.ts', '!../areas/**/*.test.ts'], { eager: true })
const isTable = (value: unknown): value is Table<Row> =>
  typeof value === 'object' && value !== null && 'seed' in value && 'name' in value

test('every picture that the sample records name is there', () => {
  const { db } = createLocalServer()
  const tables = Object.values(areas)
    .flatMap(module => Object.values(module))
    .filter(isTable)
  const records = JSON.stringify(tables.map(table => db(table).all))
  const named = new Set([...records.matchAll(/\/images\/([\w./@-]+)/g)].map(([, path]) => path!))
  expect(named.size).toBeGreaterThan(100)
  expect([...named].filter(path => !hasPicture(path))).toEqual([])
})

test.each(seriesNames)('the pictures of the series "%s" are sound and differ from their neighbours', kind => {
  const drawings = Array.from({ length: 40 }, (_, n) => String(pictureAt(`sample/${kind}-${n}.png`).content))
  expect(drawings.filter((drawing, i) => drawing === drawings[i + 1])).toEqual([])
  expect(drawings.filter(drawing => /NaN|undefined|null|\[object/.test(drawing))).toEqual([])
})

test('every picture beside an article of a surname can be drawn from its words', () => {
  const names = pictureNames.filter(name => name.startsWith('surname/'))
  expect(names.length).toBeGreaterThan(50)
  const drawings = names.map(name => [name, String(pictureAt(`${name}.png`).content)] as const)
  expect(drawings.filter(([, drawing]) => /NaN|undefined|null|\[object/.test(drawing))).toEqual([])
})

test('nobody famous looks like another', () => {
  const names = new Map(items.filter(isPerson).map(({ title, cover }) => [title.split(/[：与]/)[0]!, cover]))
  expect(names.size).toBeGreaterThan(50)
  const drawings = [...names.values()].map(cover => String(pictureAt(cover.slice('/images/'.length)).content))
  expect(new Set(drawings).size).toBe(names.size)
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
    expect((await get('sample/photo-climb-wide.png')).type).toBe('image/webp')
  })

  test.each([
    '%3Cscript%3Emarker%3C%2Fscript%3E.png',
    '%22%3E%3Cimg%20onerror%3Dmarker%3E',
    'app2%2F..%2F..%2Fmarker%00%08',
    'sample/constructor-1.png',
    'sample/avatar-99999999999999.png',
    '..%2F..%2Fpackage.json',
    'index.ts',
    '__proto__',
    'toString.png',
    '',
  ])('gives a quiet picture for "%s", with nothing of the path in it', async path => {
    const { type, body } = await get(path)
    expect(type).toMatch('image/svg+xml')
    expect(body).toMatch(/^<svg [^]*<\/svg>\s*$/)
    expect(body).not.toMatch(/marker|<script|<img/)
  })
})
