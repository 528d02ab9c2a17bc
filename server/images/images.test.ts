import { expect, test } from 'vitest'
import { drawPicture, isDrawn } from '.'

const sources = import.meta.glob<string>(['/src/**/*.{ts,vue}', '/server/**/*.ts', '!/**/*.test.ts'], {
  eager: true,
  query: '?raw',
  import: 'default',
})

test('every picture that the app names is drawn for it', () => {
  const paths = Object.values(sources).flatMap(
    text => text.match(/(?<=\/images\/)(app2|default|sample)\/[\w/-]+\.\w+/g) ?? [],
  )
  expect(paths.length).toBeGreaterThan(20)
  expect([...new Set(paths)].filter(path => !isDrawn(path))).toEqual([])
})

test('a path from outside cannot put markup into a picture', () => {
  for (const path of [
    '<script>alert(1)</script>',
    '"><img onerror=1>',
    '../../etc/passwd',
    'constructor',
    '__proto__',
  ])
    expect(drawPicture(path)).not.toMatch(/<script|<img|onerror=1>/)
})
