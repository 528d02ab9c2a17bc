import { inflateSync } from 'node:zlib'
import { expect, test, vi } from 'vitest'
import { toPdf } from './drawing'

// A square that stands on the line of writing, for the one character that this machine's fonts have.
vi.mock('./glyphs', () => ({
  outlineOf: (character: string) =>
    character === '𬭎'
      ? [
          { verb: 'M', points: [[0, 0]] },
          { verb: 'L', points: [[1, 0]] },
          { verb: 'L', points: [[1, 1]] },
          { verb: 'Z', points: [] },
        ]
      : undefined,
}))

test('characters that the standard font lacks are drawn in their places, and found as what they are', () => {
  const name = { text: '陈𬭎𠮷', x: 100, y: 50, size: 20, step: 22, colour: '#000' }
  const file = Buffer.from(toPdf([{ width: 400, height: 600, ground: '#fff', marks: [name] }], 185, '谱'))
  const start = file.lastIndexOf('stream\n', file.lastIndexOf('endstream') - 1) + 7
  const page = inflateSync(file.subarray(start)).toString('latin1')

  expect(page).toContain('<964830003013> Tj')
  expect(page).toContain('/ActualText <feff9648d872df4ed842dfb7>')
  expect(page).toContain('90 89.6 m 110 89.6 l 110 69.6 l h f')
})
