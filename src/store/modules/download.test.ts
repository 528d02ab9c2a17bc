// @vitest-environment node
import { createServer, type Server, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { downloads, FOLDER } from '@/platform/downloads'
import { pages, type Page } from '@/platform/pages'
import { $prompt } from '@/utils/prompt'
import { useDownloadStore } from './download'

const FILE = 'a'.repeat(1024) + 'b'.repeat(1024)

/** Sends half of what is left of "slow.pdf" and keeps the rest until it is asked again. */
let server: Server
let base: string
let ranges: (string | undefined)[]
let open: ServerResponse[]
/** The answer for every file: a status and a type. */
let instead: [status: number, type: string] | null

beforeEach(async () => {
  setActivePinia(createPinia())
  ranges = []
  open = []
  instead = null
  server = createServer(({ url = '', headers }, reply) => {
    if (instead) return reply.writeHead(instead[0], { 'Content-Type': instead[1] }).end('no file')
    const start = Number(/^bytes=(\d+)-$/.exec(headers.range ?? '')?.[1] ?? 0)
    const first = !ranges.length
    ranges.push(headers.range)
    reply.writeHead(start ? 206 : 200, { 'Content-Length': FILE.length - start, ETag: '"1"' })
    if (!url.includes('slow') || !first) return reply.end(FILE.slice(start))
    reply.write(FILE.slice(0, 512))
    open.push(reply)
  })
  await new Promise<void>(ready => server.listen(0, '127.0.0.1', ready))
  base = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
})

afterEach(async () => {
  vi.useRealTimers()
  for (const file of await downloads.list()) await downloads.remove(file.url)
  server.closeAllConnections()
  server.close()
})

const answer = (confirm: boolean) =>
  vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm, cancel: !confirm, errMsg: '' })
const names = () => useDownloadStore().fileList.map(file => file.name)

test('one runs, the next waits; each ends as a file of its own', async () => {
  const store = useDownloadStore()
  await store.createDownload({ link: `${base}/slow/%E9%99%88%E6%B0%8F.pdf?key=1#2` })
  await store.createDownload({ name: '陈氏.pdf', link: `${base}/x` })
  await store.createDownload({ name: '../../..\\陈氏.pdf', link: `${base}/x` })
  await vi.waitFor(() => expect(store.data).toMatchObject({ fileName: '陈氏.pdf', proress: 25 }))
  expect(store.downloadCount).toBe(3)
  expect(store.downloadList[0]).toMatchObject({ fileName: '陈氏(1).pdf', url: '_downloads/陈氏(1).pdf' })

  open[0]!.end(FILE.slice(512))
  await vi.waitFor(() => expect(names()).toHaveLength(3))
  expect(names()[0]).toBe('陈氏.pdf')
  expect(store.downloadCount).toBe(0)
  expect(store.fileList[0]).toMatchObject({ size: FILE.length, url: `${FOLDER}陈氏.pdf` })

  await store.delete(1)
  expect(names()).not.toContain('陈氏(1).pdf')
  expect(await downloads.list()).toHaveLength(2)
})

const moment = () => new Promise(resolve => setTimeout(resolve, 20))

test.each([
  [
    'paused',
    async (store: ReturnType<typeof useDownloadStore>) => {
      store.pause()
      expect(store.data?.pause).toBe(true)
      await moment()
      store.pause()
    },
  ],
  [
    'nearly deleted',
    async (store: ReturnType<typeof useDownloadStore>) => {
      vi.spyOn($prompt, 'modal').mockImplementation(async () => {
        open[0]!.write(FILE.slice(512, 1024))
        await moment()
        expect(store.data).toMatchObject({ pause: false, dtask: { downloadedSize: 512 } })
        return { confirm: false, cancel: true, errMsg: '' }
      })
      await store.abort()
    },
  ],
  [
    'left with the question open',
    async (store: ReturnType<typeof useDownloadStore>) => {
      vi.spyOn($prompt, 'modal').mockReturnValue(new Promise(() => {}))
      pages.push({} as Page)
      const asked = store.abort()
      await moment()
      pages.pop()
      await asked
    },
  ],
])('a download that was %s goes on where it stopped', async (_, interrupt) => {
  const store = useDownloadStore()
  await store.createDownload({ link: `${base}/slow.pdf` })
  await vi.waitFor(() => expect(store.data?.dtask.downloadedSize).toBe(512))
  await interrupt(store)
  await vi.waitFor(() => expect(names()).toEqual(['slow.pdf']))
  expect(ranges).toEqual([undefined, 'bytes=512-'])
  expect(store.fileList[0]!.size).toBe(FILE.length)
})

test.each([
  ['a broken server', 500, 'text/plain'],
  ['the sign-in page of a network', 200, 'text/html; charset=utf-8'],
  ['a refusal', 200, 'application/json'],
])('a download that meets %s stays, says so and can be tried again', async (_, ...answer) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const store = useDownloadStore()
  instead = answer
  await store.createDownload({ link: `${base}/a.pdf` })
  await store.createDownload({ link: `${base}/b.pdf` })
  await vi.waitFor(() => expect(store.data).toMatchObject({ fileName: 'a.pdf', failed: true }))
  instead = null
  store.retry()
  await vi.waitFor(() => expect(names()).toEqual(['a.pdf', 'b.pdf']))
})

test('a download that has gone silent fails after its time limit and goes on where it stopped', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const store = useDownloadStore()
  await store.createDownload({ link: `${base}/slow.pdf` })
  await vi.waitFor(() => expect(store.data?.dtask.downloadedSize).toBe(512))
  await vi.advanceTimersByTimeAsync(50_000)
  expect(store.data?.failed).toBe(false)
  await vi.advanceTimersByTimeAsync(10_000)
  await vi.waitFor(() => expect(store.data?.failed).toBe(true))
  store.retry()
  await vi.waitFor(() => expect(names()).toEqual(['slow.pdf']))
  expect(ranges).toEqual([undefined, 'bytes=512-'])
})

test('deleting asks first, leaves nothing of the file, and lets the next one start', async () => {
  const store = useDownloadStore()
  await store.createDownload({ link: `${base}/slow.pdf` })
  for (const name of ['b.pdf', 'c.pdf']) await store.createDownload({ link: `${base}/${name}` })
  await vi.waitFor(() => expect(store.data?.dtask.downloadedSize).toBe(512))
  const waiting = store.downloadList[0]!.dtask.id

  answer(false)
  await store.deleteWait(waiting)
  expect(store.downloadCount).toBe(3)

  answer(true)
  await store.deleteWait(waiting)
  expect(store.data?.fileName).toBe('slow.pdf')
  await store.abort()
  await vi.waitFor(() => expect(names()).toEqual(['c.pdf']))
  expect(store.data).toBeNull()
})
