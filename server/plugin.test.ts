// @vitest-environment node
import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { request } from 'node:http'
import type { AddressInfo } from 'node:net'
import { dirname, join, resolve } from 'node:path'
import { pathToFileURL } from 'node:url'
import { createServer, preview, type PreviewServer, type ViteDevServer } from 'vite'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import WebSocket from 'ws'
import { temporaryFolder } from '../tests/disk'

/** Records without a table yet. */
const EMPTY = '{"tables":{},"lastIds":{}}'
/** Stands for the project's folder, with an app in `src`. */
const folder = temporaryFolder('project')
const open = join(folder, 'src/open.db')
const named = join(folder, '.data/records.db')
/** The server itself writes the first ones. The others are copies, as somebody may have called them. */
const records = [
  named,
  `${named}-wal`,
  ...['.data/uploads/photo.jpg', 'records.db.bak', '备份 [1]/family.json'].map(file => join(folder, file)),
]

let vite: ViteDevServer
let built: PreviewServer

beforeAll(async () => {
  for (const file of [open, ...records.slice(2)]) {
    mkdirSync(dirname(file), { recursive: true })
    writeFileSync(file, EMPTY)
  }
  const stub = join(folder, 'server.mjs')
  writeFileSync(stub, 'export const createLocalServer = () => ({ close() {} })')
  const dist = join(folder, 'dist')
  mkdirSync(dist)
  Object.assign(process.env, { TZ: 'UTC', QARVEL_DATA: named, QARVEL_SERVER: stub })
  const options = { port: 0, host: '127.0.0.1' }
  const configFile = resolve('vite.config.ts')
  vite = await createServer({ root: folder, configFile, server: options, logLevel: 'silent' })
  await vite.listen()
  built = await preview({ build: { outDir: dist }, preview: options, logLevel: 'silent' })
  // It is not to be closed while it still starts.
  await get(vite, '/app/api/data/version')
})

afterAll(() => Promise.all([vite.close(), built.close()]))

/** The answer at this very address, which `fetch` would tidy up. */
const get = (server: ViteDevServer | PreviewServer, path: string, method = 'GET') =>
  new Promise<{ status?: number; text: string }>((done, fail) => {
    const { port } = server.httpServer!.address() as AddressInfo
    const sent = request({ host: '127.0.0.1', port, path, method }, async reply => {
      let text = ''
      for await (const part of reply) text += part
      done({ status: reply.statusCode, text })
    })
    sent.on('error', fail).end()
  })

/** The spellings of a file's address that bring it, where nobody keeps it back. */
function spellings(file: string) {
  const [path, root] = [file, folder].map(place => pathToFileURL(place).pathname)
  const [plain, whole] = [path!.slice(root!.length), `/@fs${path}`]
  return [
    ...[plain, whole].flatMap(path =>
      ['', '?raw', '?import', '?import&raw', '?import&raw??', '?url&inline', '?.svg?import&raw'].map(
        query => path + query,
      ),
    ),
    plain.replace(/\./g, '%2e'),
    `/src/%2e%2e${plain}`,
    plain.replace(/\/(?=[^/]+$)/, '//'),
    // No second slash brings a file whose path begins with a drive.
    whole.replace(/^\/@fs(?=\/[^/:]+\/)/, '/@fs/'),
  ]
}

const isOfRecords = (text: string) => /"tables|CREATE TABLE|SQLite format/.test(text.replaceAll('\\', ''))

/** The addresses at which a server tells what the file says, also as packed text. */
async function leaks(server: ViteDevServer | PreviewServer, file: string) {
  const found = []
  for (const path of spellings(file)) {
    const { text } = await get(server, path)
    const [, packed = ''] = /base64,([\w+/=]+)/.exec(text) ?? []
    if (isOfRecords(text) || isOfRecords(atob(packed))) found.push(path)
  }
  return found
}

test('neither server gives away records and uploads, however they are called and their address is written', async () => {
  expect(await leaks(vite, open)).toEqual(spellings(open))
  for (const file of records)
    for (const server of [vite, built]) expect(await leaks(server, file)).toEqual([])
})

test('the day begins with the families’, wherever the server runs', () => {
  expect(new Date('2026-04-04T16:30Z').getDate()).toBe(5)
})

test('a request that makes no sense gets no page about the server’s files', async () => {
  expect(await get(vite, '/app/api/address/get/%')).toMatchObject({
    status: 200,
    text: expect.stringContaining('参数不正确'),
  })
  expect(await get(vite, '/app/api/address/list', 'TRACE')).toEqual({ status: 400, text: '' })
})

test('nobody opens an editor on the machine that runs the server', async () => {
  expect(await get(vite, '/__open-in-editor?file=missing.ts')).toEqual({ status: 403, text: '' })
})

test('an address that nobody can read ends neither server', async () => {
  const upgrade = { Connection: 'Upgrade', Upgrade: 'websocket' }
  for (const server of [vite, built])
    for (const headers of [{}, upgrade]) {
      const { port } = server.httpServer!.address() as AddressInfo
      const sent = request({ host: '127.0.0.1', port, path: 'http://[::1', headers })
      sent.on('error', () => {}).end()
      expect(await get(server, '/app/api/address/get/%')).toMatchObject({ status: expect.any(Number) })
      sent.destroy()
    }
})

test('a file of the app that goes while it is opened ends nothing', async () => {
  const file = join(folder, 'dist/page.js')
  writeFileSync(file, 'export {}')
  built.httpServer.once('request', () => rmSync(file))
  await expect(get(built, '/page.js')).rejects.toThrow('socket hang up')
})

test('the development server’s own socket goes on beside the hub', async () => {
  const { port } = vite.httpServer!.address() as AddressInfo
  const { webSocketToken } = vite.config
  const address = `ws://127.0.0.1:${port}/?token=${webSocketToken}`
  const socket = new WebSocket(address, 'vite-hmr')
  const greeting = await new Promise(resolve => socket.on('message', data => resolve(String(data))))
  expect(greeting).toContain('connected')
  socket.close()
})

test('the built app’s server keeps no socket that nobody takes', async () => {
  const { port } = built.httpServer.address() as AddressInfo
  const socket = new WebSocket(`ws://127.0.0.1:${port}/elsewhere`)
  expect(await new Promise(resolve => socket.on('error', resolve))).toMatchObject({ code: 'ECONNRESET' })
})

test('a restart finds the records free', async () => {
  await vite.restart()
  expect(await get(vite, '/app/api/address/list')).toMatchObject({ status: 200 })
})

test('a server that is closed while it still loads ends nothing else', async () => {
  const exit = vi.spyOn(process, 'exit').mockReturnValue(undefined as never)
  const slow = join(folder, 'slow.mjs')
  writeFileSync(slow, 'await new Promise(done => setTimeout(done, 500))\nexport {}')
  vi.stubEnv('QARVEL_SERVER', slow)
  const { close } = await preview({ build: { outDir: join(folder, 'dist') }, preview: { port: 0 } })
  await close()
  await import(/* @vite-ignore */ pathToFileURL(slow).href)
  await new Promise(done => setImmediate(done))
  expect(exit).not.toHaveBeenCalled()
  vi.unstubAllEnvs()
})
