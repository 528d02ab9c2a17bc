// @vitest-environment node
import { copyFileSync, existsSync, mkdirSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { DAY, MINUTE } from '@/utils/time'
import { temporaryFolder } from '../../tests/disk'
import { callOperation } from '../../tests/local'
import { createLocalServer, type LocalServer } from '../index'
import { people } from '../sample/people'
import { contents } from '../areas/content/records'
import { accounts, signIn } from './accounts'
import { dropNotes } from './notes'
import { notices } from './notify'
import type { Database, Row, Table } from './records'

vi.mock('./notes', { spy: true })

const folder = temporaryFolder('keeping')

let server: LocalServer
let count = 0
let file: string
const begin = (place = join(folder, String(++count), 'records.db')) => {
  file = place
  server = createLocalServer({ file, log: line => console.error(line) })
}
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
  begin()
})
afterEach(() => {
  server.close()
  vi.useRealTimers()
})

async function call(operation: string, input: object = {}) {
  const { token } = signIn(server.db, server.db(accounts).get(people.chenXiaolan.id)!)
  const answer = await (await callOperation(server.handle, token, operation, input)).json()
  expect(answer.msg ?? 1, answer.msbox).toBe(1)
  return answer
}

async function upload(name = 'photo.png'): Promise<string> {
  const form = new FormData()
  form.append('file', new File(['picture'], name))
  return (await call('POST /upload', form)).path
}

const isThere = async (path: string) =>
  (await server.handle(new Request(`http://localhost${path}`))).status === 200

/** Lets time pass as the server sees it. */
function pass(time: number) {
  const end = Date.now() + time
  for (const moment of [Date.now(), end - 5 * MINUTE, end]) {
    vi.setSystemTime(Math.max(moment, Date.now()))
    server.tidy()
  }
}

/** A record that says something, where no operation checks it. */
const note = (db: Database, content: string) =>
  db(notices).add({ type: 1, userId: 2, title: '', content, createTime: '', isRead: false })

test('a picture that was picked and never sent goes after some days', async () => {
  const path = await upload()
  pass(6 * DAY)
  expect(await isThere(path)).toBe(true)
  pass(2 * DAY)
  expect(await isThere(path)).toBe(false)
})

test.each<[where: string, content: (path: string) => string]>([
  ['as it is', path => path],
  ['with its origin', path => `https://qarvel.test${path}?w=300`],
  ['encoded', path => encodeURIComponent(`https://qarvel.test${path}`)],
  ['in markup', path => `<p>祖屋<img src="${path}"/>门前</p>`],
  ['in JSON within JSON', path => JSON.stringify(JSON.stringify([{ src: path }]))],
  ['by its name alone', path => path.split('/').at(-1)!],
])('a picture that a record names %s stays until that goes', async (_, content) => {
  const path = await upload()
  const { id } = note(server.db, content(path))
  pass(100 * DAY)
  expect(await isThere(path)).toBe(true)
  server.db(notices).remove(row => row.id === id)
  pass(10 * MINUTE)
  expect(await isThere(path)).toBe(false)
})

const post = { contentType: 0, content: '祖屋', status: 3 }
const publish = (path: string) => call('POST /content/add?formKey=1', { ...post, media: [{ path }] })
const isPost = ({ content }: { content: string }) => content === post.content

test('a deleted post takes its picture along within minutes, also one that stood for a moment only', async () => {
  const path = await upload()
  await publish(path)
  const { id } = server.db(contents).find(isPost)!
  await call('GET /content/del/:id', { id })
  expect(await isThere(path)).toBe(true)
  pass(10 * MINUTE)
  expect(await isThere(path)).toBe(false)
})

test('a picture stays while its form is sent at the last moment, and is told to be gone after that', async () => {
  const [path, other] = [await upload(), await upload()]
  vi.setSystemTime(Date.now() + 7 * DAY - MINUTE)
  const form = { firstName: '陈', province2: '福建省', images: [{ path }] }
  await expect(call('POST /seek-root/add', form)).rejects.toThrow('请输入手机号')
  vi.setSystemTime(Date.now() + 1.5 * MINUTE)
  server.tidy()
  await call('POST /seek-root/add', { ...form, phone: '13800000001' })
  pass(DAY)
  expect(await isThere(path)).toBe(true)
  await expect(publish(other)).rejects.toThrow('已过期，请重新上传')
})

test('a deleted picture goes also when the server was ended in between', async () => {
  const [sent, deleted] = [await upload(), await upload()]
  await publish(sent)
  const { id } = note(server.db, deleted)
  pass(MINUTE)
  server.db(notices).remove(row => row.id === id)
  server.close()
  begin(file)
  pass(10 * MINUTE)
  expect([await isThere(sent), await isThere(deleted)]).toEqual([true, false])
})

test('a picture stays that only a table of another version names', async () => {
  const path = await upload()
  const later: Table<Row & { picture: string }> = { name: 'later', seed: () => [] }
  server.db(later).add({ picture: path })
  server.close()
  begin(file)
  pass(100 * DAY)
  expect(await isThere(path)).toBe(true)
})

/** Puts a file among the uploads, as versions did that kept no list of them. */
function place(name: string, content: string | Uint8Array = 'picture') {
  const path = join(dirname(file), 'uploads', name)
  mkdirSync(dirname(path), { recursive: true })
  writeFileSync(path, content)
  return path
}
const [known, lost] = ['a', 'b'].map(sign => `${sign.repeat(24)}.jpg`) as [string, string]

test.each<[records: string, prepare: () => void, isLost: boolean]>([
  ['records that lie alone', () => {}, true],
  ['records with a copy beside them', () => copyFileSync(file, join(dirname(file), 'copy.db')), false],
  ['records that began anew', () => writeFileSync(file, ''), false],
])('of the files of earlier versions, those go that %s do not name', async (_, prepare, isLost) => {
  note(server.db, `/uploads/${known}`)
  server.close()
  const paths = [place(known), place(lost)]
  prepare()
  begin(file)
  await vi.waitFor(() => expect(server.db({ name: 'uploads' } as Table<Row>).all).toHaveLength(2))
  pass(6 * DAY)
  expect(paths.map(existsSync)).toEqual([true, true])
  pass(2 * DAY)
  expect(paths.map(existsSync)).toEqual([true, !isLost])
})

test('a film of an earlier version for whose copy the disk has no room is cleaned by the next server', async () => {
  server.close()
  place(known)
  const logged = vi.spyOn(console, 'error').mockReturnValue()
  vi.mocked(dropNotes).mockRejectedValueOnce(Object.assign(new Error('no space'), { code: 'ENOSPC' }))
  begin(file)
  await vi.waitFor(() => expect(logged).toHaveBeenCalledWith(expect.stringContaining('no space')))
  logged.mockRestore()
  server.close()
  vi.mocked(dropNotes).mockClear()
  begin(file)
  await vi.waitFor(() => expect(dropNotes).toHaveBeenCalledWith(expect.anything(), known))
})

test('a deleted picture comes back with a copy of the records that names it, for a month', async () => {
  const path = await upload()
  const { id } = note(server.db, path)
  pass(MINUTE)
  server.close()
  const copy = join(folder, 'copy.db')
  copyFileSync(file, copy)
  const goOn = (days: number) => {
    begin(file)
    server.db(notices).remove(row => row.id === id)
    pass(10 * MINUTE)
    pass(days * DAY)
  }
  const goBack = () => {
    server.close()
    copyFileSync(copy, file)
    begin(file)
  }
  goOn(29)
  expect(await isThere(path)).toBe(false)
  goBack()
  expect(await isThere(path)).toBe(true)
  server.close()
  goOn(31)
  goBack()
  expect(await isThere(path)).toBe(false)
})

test('a picture that was laid aside is not deleted while a copy of the records lies beside them', async () => {
  const path = await upload()
  const place = join(dirname(file), path)
  copyFileSync(file, join(dirname(file), 'copy.db'))
  pass(8 * DAY)
  pass(50 * DAY)
  expect([place, `${place}.deleted`].map(existsSync)).toEqual([false, true])
})
