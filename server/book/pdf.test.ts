import { deflateSync, inflateSync } from 'node:zlib'
import { beforeEach, expect, test, vi } from 'vitest'
import { toSvg, type Drawing } from './drawing'
import type { BookFont } from './glyphs'
import { toPdf } from './pdf'

const machine = vi.hoisted(() => ({ font: undefined as BookFont | undefined }))
beforeEach(() => void (machine.font = undefined))

// A square that stands on the line of writing, for the one character that this machine's fonts have.
vi.mock('./glyphs', () => ({
  findBookFont: () => machine.font,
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

/** Prints one page. Gives its drawing, and the file that it lies in. */
async function print(
  marks: Drawing['marks'],
  read: (name: string) => Uint8Array | undefined = () => undefined,
) {
  const [content] = await toPdf([{ width: 400, height: 600, ground: '#fff', marks }], 185, '谱', read)
  const file = Buffer.from(content!)
  const start = file.indexOf('stream\n', file.indexOf('/Type /Page ')) + 7
  return { file: file.toString('latin1'), page: inflateSync(file.subarray(start)).toString('latin1') }
}

test('characters that the standard font lacks are drawn in their places, and found as what they are', async () => {
  const name = { text: '陈𬭎𠮷', x: 100, y: 50, size: 20, step: 22, colour: '#000' }
  const { page } = await print([name])

  expect(page).toContain('<964830003013> Tj')
  expect(page).toContain('/ActualText <feff9648d872df4ed842dfb7>')
  expect(page).toContain('90 89.6 m 110 89.6 l 110 69.6 l h f')
})

test('what nobody can see is left out', async () => {
  const { page } = await print([{ text: '陈\u0002\u200b氏', x: 100, y: 50, size: 20, colour: '#000' }])
  expect(page).toContain('<96486c0f> Tj')
  expect(page).not.toContain('ActualText')
})

test('all steps of a path become those that a file knows', async () => {
  const { page } = await print([{ path: 'M10 20h30v-5q3 3 6 0L50 60H20V70C1 2 3 4 5 6z m1 1', fill: '#000' }])
  expect(page).toContain(
    '10 20 m 40 20 l 40 15 l 42 17 44 17 46 15 c 50 60 l 20 60 l 20 70 l 1 2 3 4 5 6 c h 11 21 m',
  )
})

test('numbers and Latin letters need no Song font that has them', async () => {
  const look = { x: 100, y: 50, size: 20, colour: '#000' }
  const { file, page } = await print([
    { text: '年82岁', ...look },
    { text: '卷2', step: 22, ...look },
  ])
  expect(page).toContain('/H 20 Tf <5e74> Tj /L 20 Tf <3832> Tj /H 20 Tf <5c81> Tj')
  expect(page).toContain('/V 20 Tf <5377ff12> Tj')
  const latin = /\/L (\d+) 0 R/.exec(file)![1]
  expect(file).toContain(`\n${latin} 0 obj\n<</Type /Font /Subtype /Type1 /BaseFont /Times-Roman`)
})

test('the font of this machine goes into the file with the characters that are shown, and what they stand for', async () => {
  machine.font = {
    name: 'Song',
    // Some signs have another form in columns.
    glyph: (character, upright) =>
      ({
        陈: { id: 7, width: 1000 },
        '（': { id: upright ? 9 : 8, width: 1000 },
        a: { id: 300, width: 500 },
      })[character],
    subset: ids => Buffer.from([...ids].join()),
  }
  const look = { x: 100, y: 50, size: 20, colour: '#000' }
  const { file, page } = await print([
    { text: '陈（a', ...look },
    { text: '（', step: 22, ...look },
  ])
  expect(page.match(/<\w+> Tj/g)).toEqual(['<00070008012c> Tj', '<0009> Tj'])
  expect(file).toContain('/W [300 [500]]')
  const data = [...file.matchAll(/\/FlateDecode.*\nstream\n([^]*?)\nendstream/g)].map(([, packed]) =>
    inflateSync(Buffer.from(packed!, 'latin1')).toString('latin1'),
  )
  expect(data.at(-2)).toContain('<0007> <9648>\n<0008> <ff08>\n<0009> <ff08>\n<012c> <0061>')
  expect(data.at(-1)).toBe('7,8,300,9')
})

test('a picture fits into its box, which stays empty where the file is gone or no picture', async () => {
  // Nothing but the header of a grey picture, 40 wide and 20 high.
  const head = 'ffd8ffe000104a46494600010100000100010000ffc0000b080014002801011100ffd9'
  const box = { x: 50, y: 100, w: 200, h: 200 }
  const { file, page } = await print(
    [
      { picture: 'here', ...box },
      { picture: 'gone', ...box },
      { picture: 'text', ...box },
    ],
    name => ({ here: Buffer.from(head, 'hex'), text: Buffer.from('x') })[name],
  )
  expect(page.match(/q .* Do Q/g)).toEqual(['q 200 0 0 -100 50 250 cm /P0 Do Q'])
  expect(file).toContain('/Width 40 /Height 20 /ColorSpace /DeviceGray')
})

test('a PNG by the name of a JPEG is printed, and lets the paper through where it is clear', async () => {
  const part = (name: string, data: Uint8Array) => {
    const length = Buffer.alloc(4)
    length.writeUInt32BE(data.length)
    return Buffer.concat([length, Buffer.from(name), data, Buffer.alloc(4)])
  }
  const photo = (...pixels: number[]) =>
    Buffer.concat([
      Buffer.from('89504e470d0a1a0a', 'hex'),
      part('IHDR', Buffer.from('00000002000000010806000000', 'hex')),
      part('IDAT', deflateSync(Buffer.from([1, ...pixels]))),
    ])
  const files: Record<string, Buffer> = { whole: photo(10, 20, 30, 255, 1, 2, 3, 128), torn: photo(10) }
  const box = { x: 0, y: 0, w: 200, h: 200 }
  const marks = Object.keys(files).map(picture => ({ picture, ...box }))
  const { file, page } = await print(marks, name => files[name])
  expect(page.match(/q .* Do Q/g)).toEqual(['q 200 0 0 -100 0 150 cm /P0 Do Q'])
  const streams = [...file.matchAll(/\/Width 2 .*(Gray|RGB) .*\nstream\n([^]*?)\nendstream/g)]
  expect(streams.map(([, space, data]) => [space, ...inflateSync(Buffer.from(data!, 'latin1'))])).toEqual([
    ['Gray', 1, 255, 128],
    ['RGB', 1, 10, 20, 30, 1, 2, 3],
  ])
  expect(file).toMatch(/\/SMask \d+ 0 R/)
})

test.each([
  [1, 'left top', 'right top'],
  [2, 'right top', 'left top'],
  [3, 'right bottom', 'left bottom'],
  [4, 'left bottom', 'right bottom'],
  [5, 'left top', 'left bottom'],
  [6, 'right top', 'right bottom'],
  [7, 'right bottom', 'right top'],
  [8, 'left bottom', 'left top'],
])('a photo with mark %i is turned: its upper corners lie %s and %s', async (mark, first, second) => {
  const notes = `ffe1002245786966000049492a0008000000010012010300010000000${mark}00000000000000`
  const photo = Buffer.from(`ffd8${notes}ffc0000b080014002801011100ffd9`, 'hex')
  const { page } = await print([{ picture: 'photo', x: 0, y: 0, w: 200, h: 200 }], () => photo)
  const [a, b, c, d, x, y] = /q (.*) cm \/P0 Do Q/.exec(page)![1]!.split(' ').map(Number) as number[]
  const corner = (x: number, y: number) => `${x < 100 ? 'left' : 'right'} ${y < 100 ? 'top' : 'bottom'}`
  expect([corner(c! + x!, d! + y!), corner(a! + c! + x!, b! + d! + y!)]).toEqual([first, second])
})

test('neither the file nor a page for readers tells what a camera has noted in a photo', async () => {
  const photo = Buffer.from('ffd8fffe0006686f6d65ffc0000b080014002801011100ffd9', 'hex')
  expect(photo.toString('latin1')).toContain('home')
  const marks = [{ picture: 'photo', x: 0, y: 0, w: 200, h: 200 }]
  const { file } = await print(marks, () => photo)
  const [, shown] = /base64,([^"]+)/.exec(
    toSvg({ width: 400, height: 600, ground: '#fff', marks }, () => photo),
  )!
  const page = Buffer.from(shown!, 'base64').toString('latin1')
  for (const text of [file, page]) {
    expect(text).toContain('\xff\xc0')
    expect(text).not.toContain('home')
  }
})

test('only the proof bears the mark that tells it from the book', async () => {
  const page = { width: 400, height: 600, ground: '#fff', marks: [] }
  const files = await toPdf([page, page], 185, '谱', () => undefined, ['校对稿', ''])
  const marked = files.map(file =>
    Buffer.from(file)
      .toString('latin1')
      .match(/\/Contents \[\d+ 0 R \d+ 0 R\]/g),
  )
  expect(marked).toEqual([[expect.anything(), expect.anything()], null])
})
