import { expect, test } from 'vitest'
import { filmNotes } from './filmNotes'
import { withoutNotes } from './withoutNotes'

/** Whatever bears this word is nobody's business. */
const SECRET = '+34.0300+113.8500/'

const number = (value: number, bytes = 4) => {
  const written = Buffer.alloc(bytes)
  written.writeUIntBE(value, bytes > 6 ? bytes - 6 : 0, Math.min(bytes, 6))
  return written
}
const join = (...parts: (Buffer | string | number)[]) =>
  Buffer.concat(
    parts.map(part =>
      typeof part === 'string' ? Buffer.from(part, 'latin1') : typeof part === 'number' ? number(part) : part,
    ),
  )
const box = (kind: string, ...content: (Buffer | string | number)[]) => {
  const bytes = join(...content)
  return join(bytes.length + 8, kind, bytes)
}
/** What is left of a box with notes. */
const room = (length: number) => box('free', Buffer.alloc(length))

const note = box('udta', SECRET)
const free = room(SECRET.length)
const track = (kind: string, lists: Buffer[], ...others: Buffer[]) =>
  box(
    'trak',
    box('tkhd', 'head'),
    box('mdia', box('hdlr', 0, 0, kind, 'name'), box('minf', box('stbl', ...lists))),
    ...others,
  )

async function clean(film: Buffer) {
  const kept = Buffer.from(film)
  const read = async (start: number, end: number) => new Uint8Array(film.subarray(start, end))
  for await (const { at, bytes } of filmNotes(film.length, read)) kept.set(bytes, at)
  return kept
}

const ftyp = box('ftyp', 'isom')
/** The box of a long film's picture has a long length. */
const media = join(1, 'mdat', number(16 + 5, 8), 'media')

test('notes become free room wherever they lie, and all else stays where it is', async () => {
  const film = (udta: Buffer) =>
    join(
      ftyp,
      udta,
      media,
      box('moov', box('mvhd', 'head'), track('vide', [box('stsd', 'codes')], udta), track('soun', []), udta),
      udta,
    )
  expect(await clean(film(note))).toEqual(film(free))
  for (const kind of ['uuid', 'meta', 'free'])
    expect(await clean(film(box(kind, SECRET)))).toEqual(film(free))
  expect(await clean(join(film(free), box('sefd', SECRET)))).toEqual(join(film(free), free))
})

test('a file is cleaned once, and is then the very same', async () => {
  const about = box('moov', track('vide', []))
  const sent = new Blob([join(ftyp, note, media, about, note)], { type: 'video/mp4' })
  const kept = await withoutNotes(sent)
  expect(kept.type).toBe('video/mp4')
  expect(Buffer.from(await kept.arrayBuffer())).toEqual(join(ftyp, free, media, about, free))
  expect(await withoutNotes(kept)).toBe(kept)
})

test.each(['stco', 'co64'])('a track of places is emptied, with its places in the film (%s)', async kind => {
  const samples = (places: string) =>
    join(ftyp, box('mdat', `picture${places}sound${places.slice(0, 2)}more`))
  const start = ftyp.length + 8 + 'picture'.length
  const wide = kind === 'co64' ? 8 : 4
  // Two samples of three and four bytes in the first chunk, one of two in the second.
  const places = track('meta', [
    box('stsz', 0, 0, 3, 3, 4, 2),
    box('stsc', 0, 2, 1, 2, 1, 2, 1, 1),
    box(kind, 0, 2, number(start, wide), number(start + 'placingsound'.length, wide)),
  ])
  const film = join(samples('placing'), box('moov', places))
  expect(await clean(film)).toEqual(join(samples('\0'.repeat(7)), box('moov', room(places.length - 8))))
})

test.each([
  [['GPS (113.2644, 23.1291, 18)'], true],
  [['\0\0', '$GPRMC,2307.7,N,11315.8,E'], true],
  [['latitude: 23.1291 longitude: 113.2644', ''], true],
  [['奶奶八十大寿，1946.3.15，用GPS(导航)找到祖坟，3.14159'], false],
  [['祖坟在', '24.51234, 117.65432', '谢谢大家'], false],
])('subtitles stay unless they tell where the film was taken: %s', async (texts, isGone) => {
  const lines = texts.map(text => Buffer.from(text))
  const places = lines.map((_, i) => ftyp.length + 8 + Buffer.concat(lines.slice(0, i)).length)
  const titles = track('text', [
    box('stsz', 0, 0, lines.length, ...lines.map(({ length }) => length)),
    box('stsc', 0, 1, 1, 1, 1),
    box('stco', 0, lines.length, ...places),
  ])
  const words = join(...lines)
  const film = join(ftyp, box('mdat', words), box('moov', titles))
  const emptied = join(ftyp, box('mdat', Buffer.alloc(words.length)), box('moov', room(titles.length - 8)))
  expect(await clean(film)).toEqual(isGone ? emptied : film)
})

test('two hours of film lose the place that each of its pictures notes, block by block', async () => {
  const count = 2 * 60 * 60 * 30
  const places = Array.from({ length: count }, (_, i) => ftyp.length + 8 + i * SECRET.length)
  const lists = [box('stsz', 0, 4, count), box('stsc', 0, 1, 1, 1, 1), box('stco', 0, count, ...places)]
  const film = join(ftyp, box('mdat', SECRET.repeat(count)), box('moov', track('meta', lists)))
  const kept = await clean(film)
  expect(kept.includes(SECRET.slice(0, 4))).toBe(false)
  const left = `\0\0\0\0${SECRET.slice(4)}`.repeat(count)
  expect(kept.subarray(ftyp.length + 8).toString('latin1', 0, left.length)).toBe(left)
})

/** What a track of one sample lists. */
const sampleAt = (start: number, length: number) => [
  box('stsz', 0, length, 1),
  box('stsc', 0, 1, 1, 1, 1),
  box('stco', 0, 1, start),
]

test.each([8, 100])('pictures stay whose recorder has noted a wrong length: %i', async length => {
  const pictures = box('mdat', '\0\0\x01\0\x06\x05\xff\xff', 'x264 - '.repeat(40))
  const about = (start: number) => box('moov', track('vide', sampleAt(start, pictures.length - 8)))
  const start = ftyp.length + about(0).length + note.length + 8
  const film = (notes: Buffer) => join(ftyp, about(start), notes, length, pictures.subarray(4))
  expect(await clean(film(note))).toEqual(film(free))
})

test('pictures stay in fragments, which no list names, also where they hold words', async () => {
  const about = box('moov', track('vide', []), box('mvex', 'fragments'))
  const film = (notes: Buffer) => join(ftyp, about, notes, box('moof', 'list'), 12, 'mdat', 'x264 - core 164')
  expect(await clean(film(note))).toEqual(film(free))
})

test('a track of places stays in fragments, where the pictures may begin at its end, but without notes', async () => {
  const film = (notes: Buffer) =>
    join(ftyp, box('moov', track('meta', [], notes), track('vide', [], notes), box('mvex', 'fragments')))
  expect(await clean(film(note))).toEqual(film(free))
})

test('pictures stay where a program has dropped the places, but not the lists of them', async () => {
  const start = ftyp.length + 8
  const pictures = track('vide', sampleAt(start, 'pictures'.length))
  const places = track('meta', sampleAt(start + 2, 4))
  const film = (track: Buffer) => join(ftyp, box('mdat', 'pictures'), box('moov', pictures, track))
  expect(await clean(film(places))).toEqual(film(room(places.length - 8)))
})

test.each([
  ['all about it is packed', join(box('moov', box('cmov', 'packed')), media, box('wide', 'more'))],
  ['its recorder broke off', join(ftyp, 8, 'mdat', box('pict', 'ures'))],
])('a film stays of which nobody knows what it shows: %s', async (_, film) => {
  expect(await clean(film)).toEqual(film)
})

test('a broken film ends, and gives nothing away', async () => {
  const endless = track('meta', [
    box('stsz', 0, 0xffffffff, 0xffffffff),
    box('stsc', 0, 1, 1, 0xffffffff, 1),
    box('stco', 0, 0xffffffff, ...Array.from({ length: 20 }, () => 8)),
  ])
  const film = join(ftyp, media, box('moov', track('vide', [], note), endless, note), note)
  for (let length = 12; length < film.length; length++)
    expect((await clean(film.subarray(0, length))).includes(SECRET.slice(0, 6))).toBe(false)
  expect((await clean(join(ftyp, 3, 'moov', track('vide', []), note))).includes(SECRET)).toBe(false)
})

test.each(['GIF89a, and more', '\0\0\0\x10ftypheic\0\0\0\0', ''])(
  'another file is no film: %j',
  async file => {
    expect(await clean(join(file))).toEqual(join(file))
  },
)
