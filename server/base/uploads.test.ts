import { mkdtempSync } from 'node:fs'
import { expect, test } from 'vitest'
import { temporaryFolder } from '../../tests/disk'
import type { Call } from './operations'
import { openUploads } from './storage'
import { giveFile, sentFile } from './uploads'

const folders = temporaryFolder('uploads')
const HERE = 'https://qarvel.test'
const here = { origin: HERE, uploads: openUploads() }
const ELSEWHERE = 'https://elsewhere.test/1.png'

test.each([
  ['/uploads/1.png', '/uploads/1.png'],
  [`${HERE}/images/app2/1.png`, '/images/app2/1.png'],
  ['', ''],
  [undefined, ''],
  [ELSEWHERE, ELSEWHERE, [ELSEWHERE]],
])('the picture %s is kept as "%s"', (sent, kept, known: string[] = []) => {
  expect(sentFile(here, sent, known)).toBe(kept)
})

test.each([
  ELSEWHERE,
  '//elsewhere.test/uploads/1.png',
  `${HERE}.elsewhere.test/uploads/1.png`,
  'data:image/svg+xml,<svg/>',
  '/app/api/content/del/1',
  '/uploads/../app/api/content/del/1',
  '/uploads/%2e./app/api/content/del/1',
  '/uploads/1.png); position: fixed',
  `/uploads/${'1'.repeat(4000)}.png`,
])('the picture %s is refused', sent => {
  expect(() => sentFile(here, sent, ['/uploads/1.png'])).toThrow('图片地址无效')
})

test('a file is patched as a whole or not at all', async () => {
  const folder = mkdtempSync(`${folders}/`)
  async function* patches(fault?: string) {
    yield { at: 1, bytes: Uint8Array.from([65, 66]) }
    if (fault) throw new Error(fault)
    yield { at: 8, bytes: Uint8Array.from([67]) }
  }
  for (const uploads of [openUploads(), openUploads(folder)]) {
    await uploads.receive('film', [Buffer.from('0123456789')])
    const text = () => Buffer.from(uploads.read('film')!).toString()
    await expect(uploads.patch('film', patches('unreadable'))).rejects.toThrow('unreadable')
    expect([text(), uploads.names()]).toEqual(['0123456789', ['film']])
    await uploads.patch('film', patches())
    expect([text(), uploads.names()]).toEqual(['0AB34567C9', ['film']])
  }
})

test.each<[range: string, status: number, text: string, place?: string]>([
  ['', 200, '0123456789'],
  ['bytes=0-1', 206, '01', '0-1/10'],
  ['bytes=7-', 206, '789', '7-9/10'],
  ['bytes=7-99', 206, '789', '7-9/10'],
  ['bytes=-2', 206, '89', '8-9/10'],
  ['bytes=-99', 206, '0123456789', '0-9/10'],
  ['bytes=10-', 416, '', '*/10'],
  ['bytes=0-1,5-6', 200, '0123456789'],
])('a call for "%s" of a file gets %i, "%s"', async (range, status, text, place) => {
  const folder = mkdtempSync(`${folders}/`)
  const name = `${'0a'.repeat(12)}.mp4`
  for (const uploads of [openUploads(), openUploads(folder)]) {
    await uploads.receive(name, [Buffer.from('0123456789')])
    const reply = giveFile({ uploads, range, text: () => name } as Partial<Call> as Call)
    expect(reply.status).toBe(status)
    expect(reply.headers.get('Content-Range')).toBe(place ? `bytes ${place}` : null)
    expect(await reply.text()).toBe(text)
  }
})
