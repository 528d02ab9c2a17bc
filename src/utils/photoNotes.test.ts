import { crc32 } from 'node:zlib'
import { imageSize } from 'image-size'
import { expect, test } from 'vitest'
import { photoWithoutNotes } from './photoNotes'
import { withoutNotes } from './withoutNotes'

/** Whatever bears this word is nobody's business. */
const SECRET = '许昌市魏都区'

const number = (value: number, bytes = 4, little = false) => {
  const written = Buffer.alloc(bytes)
  if (little) written.writeUIntLE(value, 0, bytes)
  else written.writeUIntBE(value, 0, bytes)
  return written
}
const join = (...parts: (Buffer | string)[]) =>
  Buffer.concat(parts.map(part => (typeof part === 'string' ? Buffer.from(part, 'latin1') : part)))
const secret = Buffer.from(SECRET)

/** What a phone notes: an entry before the one that tells how the picture is turned, and a place behind it. */
const notes = (turn: number, little = false) =>
  join(
    little ? 'II' : 'MM',
    number(42, 2, little),
    number(8, 4, little),
    number(2, 2, little),
    number(0x10f, 2, little),
    number(2, 2, little),
    number(secret.length, 4, little),
    number(38, 4, little),
    number(0x112, 2, little),
    number(3, 2, little),
    number(1, 4, little),
    number(turn, 2, little),
    number(0, 2),
    number(0),
    secret,
  )

const segment = (kind: number, ...content: (Buffer | string)[]) => {
  const bytes = join(...content)
  return join(number(0xff00 + kind, 2), number(bytes.length + 2, 2), bytes)
}
const START = '\xff\xd8'
const END = '\xff\xd9'
const colours = [1, 2].map(part => segment(0xe2, `ICC_PROFILE\0${String.fromCharCode(part)}\x02colours`))
const frame = segment(0xc2, '\x08\0\x1e\0\x28\x01\x01\x11\0')
/** With a stuffed byte, a restart, and a stuffed byte behind one that only fills. */
const scan = join(segment(0xda, '\x01\x01\0\0\0\0'), 'ab\xff\0cd\xff\xd3ef\xff\xff\0gh')

const jpeg = (turn: number, little?: boolean) =>
  join(
    START,
    segment(0xe0, 'JFIF\0\x01\x02'),
    segment(0xe1, 'Exif\0\0', notes(turn, little)),
    segment(0xe1, 'http://ns.adobe.com/xap/1.0/\0', secret),
    segment(0xe2, 'MPF\0', secret),
    segment(0xed, 'Photoshop 3.0\0', secret),
    segment(0xfe, secret),
    ...colours,
    'lost bytes',
    segment(0xee, 'Adobe\0\x64\0\0\0\0\x02'),
    '\xff\xff',
    frame,
    scan,
    segment(0xc4, 'codes'),
    scan,
    END,
    // A film that was taken with the photo.
    '\0\0\0\x10ftypmp42',
    secret,
  )

const chunk = (kind: string, content: Buffer | string) => {
  const bytes = join(kind, content)
  return join(number(bytes.length - 4), bytes, number(crc32(bytes)))
}
const png = join(
  '\x89PNG\r\n\x1a\n',
  chunk('IHDR', join(number(40), number(30), '\x08\x02\0\0\0')),
  chunk('iCCP', 'colours'),
  chunk('iTXt', secret),
  chunk('eXIf', notes(6)),
  chunk('IDAT', 'picture'),
  chunk('IEND', ''),
  secret,
)

const riffPart = (kind: string, content: Buffer | string) => {
  const bytes = join(content)
  return join(kind, number(bytes.length, 4, true), bytes, bytes.length % 2 ? '\0' : '')
}
const riff = (...parts: Buffer[]) => riffPart('RIFF', join('WEBP', ...parts))
const webpHead = (flags: number) => riffPart('VP8X', join(number(flags, 1), '\0\0\0\x27\0\0\x1d\0\0'))
const webp = riff(
  webpHead(0x2c),
  riffPart('ICCP', 'colours'),
  riffPart('VP8L', 'odd'),
  riffPart('EXIF', notes(6)),
  riffPart('XMP ', secret),
)

const clean = (photo: Buffer) => Buffer.from(photoWithoutNotes(photo)!)

test.each([1, 2, 3, 4, 5, 6, 7, 8])('a photo that is turned in way %i stays so', turn => {
  for (const little of [true, false]) {
    const kept = clean(jpeg(turn, little))
    expect(imageSize(kept)).toMatchObject({ width: 40, height: 30, ...(turn > 1 && { orientation: turn }) })
    expect(kept.includes(secret)).toBe(false)
  }
})

test('a photo stays upright whose turn is a number that browsers do not heed', () => {
  const long = Buffer.from(jpeg(6).toString('latin1').replace('\x01\x12\0\x03', '\x01\x12\0\x04'), 'latin1')
  expect(clean(long)).toEqual(clean(jpeg(1)))
})

test('a photo stays upright that a program has turned, with its older notes behind the new ones', () => {
  const noted = [1, 6].map(turn => segment(0xe1, 'Exif\0\0', notes(turn)))
  expect(clean(join(START, ...noted, frame, scan, END))).toEqual(join(START, frame, scan, END))
})

test.each(['\xff\x41', '\xff\xe1', '\xff\xfe\xff\xff'])(
  'a photo with wrong bytes keeps what follows them: %j',
  wrong => {
    const photo = join(START, frame, scan, wrong, 'picture', END)
    expect(clean(photo)).toEqual(photo)
  },
)

test('a JPEG keeps its picture and its colours, and nothing else', () => {
  expect(clean(jpeg(1))).toEqual(
    join(
      START,
      segment(0xe0, 'JFIF\0\x01\x02'),
      ...colours,
      segment(0xee, 'Adobe\0\x64\0\0\0\0\x02'),
      frame,
      scan,
      segment(0xc4, 'codes'),
      scan,
      END,
    ),
  )
})

test('a PNG and a WebP keep theirs, and how they are turned', () => {
  const turn = join('MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0\x06', Buffer.alloc(6))
  expect(clean(png)).toEqual(
    join(
      '\x89PNG\r\n\x1a\n',
      chunk('IHDR', join(number(40), number(30), '\x08\x02\0\0\0')),
      chunk('iCCP', 'colours'),
      chunk('eXIf', turn),
      chunk('IDAT', 'picture'),
      chunk('IEND', ''),
    ),
  )
  const parts = [riffPart('ICCP', 'colours'), riffPart('VP8L', 'odd')]
  expect(clean(webp)).toEqual(riff(webpHead(0x28), ...parts, riffPart('EXIF', turn)))
})

test('a photo that broke off gives nothing away either', () => {
  for (const photo of [jpeg(6), png, webp])
    for (let length = 12; length < photo.length; length++)
      expect(clean(photo.subarray(0, length)).includes(secret.subarray(0, 6))).toBe(false)
})

test('another file is none', () => {
  expect(photoWithoutNotes(Buffer.from('GIF89a, and more'))).toBeUndefined()
})

test('a file is cleaned once, and is then the very same', async () => {
  for (const photo of [jpeg(6), png, webp]) {
    const kept = await withoutNotes(new Blob([photo]))
    expect(Buffer.from(await kept.arrayBuffer())).toEqual(clean(photo))
    expect(await withoutNotes(kept)).toBe(kept)
  }
})
