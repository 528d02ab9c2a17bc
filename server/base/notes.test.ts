// @vitest-environment node
import { mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test, vi } from 'vitest'
import { temporaryFolder } from '../../tests/disk'
import { callOperation } from '../../tests/local'
import { createLocalServer } from '../index'
import { people } from '../sample/people'
import { accounts, signIn } from './accounts'
import { dropNotes } from './notes'
import { pictureSize } from './pictures'
import { openUploads } from './storage'

const folder = temporaryFolder('notes')
const begin = (name: string) =>
  createLocalServer({ file: join(folder, name, 'records.db'), log: line => console.error(line) })

const PLACE = '+23.1291+113.2644/'
const hex = (digits: string) => Buffer.from(digits.replace(/\s/g, ''), 'hex')
const part = (kind: number, content: Buffer) =>
  Buffer.concat([Buffer.of(0xff, kind, (content.length + 2) >> 8, (content.length + 2) & 255), content])

/** A photo of 640 × 480 px that was taken upright. Its notes begin with where they list that. */
const photoOf = (list: string) =>
  Buffer.concat([
    hex('ffd8'),
    part(
      0xe1,
      Buffer.concat([
        Buffer.from('Exif\0\0MM'),
        hex(`002a ${list} 0001 0112 0003 00000001 00060000 00000000`),
        Buffer.from(PLACE),
      ]),
    ),
    part(0xc0, hex('08 01e0 0280 01 011100')),
    part(0xda, hex('01 0100 003f00')),
    hex('1234 ff00 5678 ffd9'),
  ])
const photo = photoOf('00000008')
const box = (kind: string, content: Buffer) => {
  const head = Buffer.alloc(8)
  head.writeUInt32BE(content.length + 8)
  head.write(kind, 4, 'latin1')
  return Buffer.concat([head, content])
}
const film = Buffer.concat([
  box('ftyp', Buffer.from('isom0000')),
  box('mdat', Buffer.from('frames')),
  box('moov', Buffer.concat([box('trak', Buffer.alloc(8)), box('udta', Buffer.from(PLACE))])),
])
const broken = Buffer.concat([hex('ffd8'), Buffer.from(PLACE)])
const files = {
  'photo.jpg': photo,
  'film.mp4': film,
  'broken.jpg': broken,
  'book.pdf': Buffer.from(`%PDF ${PLACE}`),
}

/** What is left of the files. */
function expectClean([shown, played, ...others]: Buffer[]) {
  expect(pictureSize(shown!)).toEqual({ width: 480, height: 640 })
  expect(shown!.subarray(-8)).toEqual(photo.subarray(-8))
  expect(played!.length).toBe(film.length)
  expect(played!.includes('frames')).toBe(true)
  expect([shown, played].map(file => file!.includes(PLACE))).toEqual([false, false])
  expect(others).toEqual([broken, files['book.pdf']])
}

test('a photo is measured that begins with its size', () => {
  const size = photo.indexOf(hex('ffc0'))
  expect(pictureSize(Buffer.concat([hex('ffd8'), photo.subarray(size)]))).toEqual({ width: 640, height: 480 })
})

test('a photo loses its place also where not every program finds how it is turned', async () => {
  const uploads = openUploads()
  await uploads.receive('photo', [photoOf('0000000a 0000')])
  await dropNotes(uploads, 'photo')
  const kept = Buffer.from(uploads.read('photo')!)
  expect(pictureSize(kept)).toEqual({ width: 480, height: 640 })
  expect(kept.includes(PLACE)).toBe(false)
})

test('a broken photo of millions of parts keeps nobody waiting', () => {
  const parts = Buffer.alloc(20 * 2 ** 20, hex('ffc40002'))
  const start = performance.now()
  expect(pictureSize(Buffer.concat([hex('ffd8'), parts]))).toBeUndefined()
  expect(performance.now() - start).toBeLessThan(3000)
})

test('what older apps send loses its notes of place as it arrives', async () => {
  const { db, handle, close } = begin('new')
  const { token } = signIn(db, db(accounts).get(people.chenXiaolan.id)!)
  const stored: Buffer[] = []
  for (const [name, content] of Object.entries(files)) {
    const form = new FormData()
    form.append('file', new File([content], name))
    const { path } = await (await callOperation(handle, token, 'POST /upload', form)).json()
    stored.push(Buffer.from(await (await handle(new Request(`http://localhost${path}`))).arrayBuffer()))
  }
  expectClean(stored)
  close()
})

test.each([film, photo])('nothing more is done for a sender who has hung up', async file => {
  const uploads = openUploads()
  await uploads.receive('file', [file])
  await expect(dropNotes(uploads, 'file', AbortSignal.abort())).rejects.toThrow()
  expect(uploads.read('file')).toEqual(file)
})

test.each([undefined, folder])('a change that breaks off leaves a file as it was', async place => {
  const uploads = openUploads(place && join(place, 'changed'))
  await uploads.receive('film', [film])
  async function* patches() {
    yield { at: 0, bytes: Uint8Array.of(1, 2, 3) }
    throw new Error('the disk is full')
  }
  await expect(uploads.patch('film', patches())).rejects.toThrow()
  expect(Buffer.from(uploads.read('film')!)).toEqual(film)
  expect(uploads.names()).toEqual(['film'])
})

test('photos that come at once are cleaned one after the other, also after one that fails', async () => {
  const uploads = openUploads()
  const names = ['first', 'second', 'third']
  for (const name of names) await uploads.receive(name, [photo])
  const { receive } = uploads
  let begun = 0
  uploads.receive = async (name, content) => {
    expect(++begun).toBe(1)
    await receive(name, content)
    begun--
    if (name === 'second') throw new Error('the disk is full')
  }
  const ends = await Promise.allSettled(names.map(name => dropNotes(uploads, name)))
  expect(ends.map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'fulfilled'])
})

test('files of earlier versions lose theirs once, and never in part', async () => {
  begin('old').close()
  const uploads = join(folder, 'old/uploads')
  mkdirSync(uploads)
  const paths = Object.keys(files).map((name, i) =>
    join(uploads, `${i}`.repeat(24) + name.slice(name.indexOf('.'))),
  )
  const place = () => Object.values(files).forEach((content, i) => writeFileSync(paths[i]!, content))
  const read = () => paths.map(path => readFileSync(path))
  place()
  writeFileSync(join(uploads, `${'0'.repeat(24)}.jpg.part`), 'half')
  const server = begin('old')
  await vi.waitFor(() => expectClean(read()))
  await vi.waitFor(() => expect(server.db({ name: 'uploads', seed: () => [] }).all).toHaveLength(4))
  server.close()
  expect(readdirSync(uploads)).toHaveLength(4)

  place()
  const next = begin('old')
  await new Promise(resolve => setTimeout(resolve, 200))
  expect(read()).toEqual(Object.values(files))
  next.close()
})
