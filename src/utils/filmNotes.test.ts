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
  const read = async (start: number, end: number) => film.subarray(start, end)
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
  for (const kind of ['uuid', 'meta', 'free', 'sefd'])
    expect(await clean(film(box(kind, SECRET)))).toEqual(film(free))
})

test('a file is cleaned once, and is then the very same', async () => {
  const sent = new Blob([join(ftyp, note, media, note)], { type: 'video/mp4' })
  const kept = await withoutNotes(sent)
  expect(kept.type).toBe('video/mp4')
  expect(Buffer.from(await kept.arrayBuffer())).toEqual(join(ftyp, free, media, free))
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

test('a broken film ends, and gives nothing away', async () => {
  const endless = track('meta', [
    box('stsz', 0, 0xffffffff, 0xffffffff),
    box('stsc', 0, 1, 1, 0xffffffff, 1),
    box('stco', 0, 0xffffffff, ...Array.from({ length: 20 }, () => 8)),
  ])
  const film = join(ftyp, media, box('moov', track('vide', [], note), endless, note), note)
  for (let length = 12; length < film.length; length++)
    expect((await clean(film.subarray(0, length))).includes(SECRET.slice(0, 6))).toBe(false)
  expect((await clean(join(ftyp, 3, 'moov', SECRET))).includes(SECRET)).toBe(false)
})

test.each(['GIF89a, and more', '\0\0\0\x10ftypheic\0\0\0\0', ''])(
  'another file is no film: %j',
  async file => {
    expect(await clean(join(file))).toEqual(join(file))
  },
)
