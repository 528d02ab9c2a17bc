import { copyFileSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { DatabaseSync } from '@photostructure/sqlite'
import { afterEach, expect, test, vi } from 'vitest'
import { setRoom, smallDisk, temporaryFolder } from '../../tests/disk'
import type { Table } from './records'

const folder = temporaryFolder('records')
afterEach(() => void vi.useRealTimers())

interface Note {
  id: number
  text: string
  book?: number
}

/** Opens the records as a program would that declares these samples. */
async function start(file: string, samples: { notes?: Note[]; pages?: Note[]; once?: string[] } = {}) {
  vi.resetModules()
  const { openDatabase, seedOnce, table } = await import('./records')
  const notes = table<Note>('notes', () => structuredClone(samples.notes ?? []))
  const pages = table<Note>(
    'pages',
    () => structuredClone(samples.pages ?? []),
    ({ book = 0 }) => book,
  )
  for (const text of samples.once ?? []) seedOnce(text, db => db(notes).add({ text }))
  const { db, during, close } = openDatabase(join(folder, file))
  const both = [db(notes), db(pages)]
  const texts = () => both.map(({ all }) => all.map(({ text }) => text).join(' '))
  return { notes: db(notes), read: () => db(notes), texts, during, close }
}

/** The text that is left after a power loss at this moment. */
async function afterCrash(file: string) {
  for (const end of ['', '-wal']) copyFileSync(join(folder, file + end), join(folder, `${file}.copy${end}`))
  const { texts, close } = await start(`${file}.copy`)
  close()
  return texts()[0]
}

test('records outlast a restart, and the id of a deleted one is never given out again', async () => {
  const first = await start('ids', { notes: [{ id: 1, text: 'sample' }] })
  first.notes.get(1)!.text = 'edited'
  const { id } = first.notes.add({ text: 'deleted' })
  first.notes.remove(row => row.id === id)
  first.close()

  const { notes } = await start('ids', { notes: [{ id: 1, text: 'sample' }] })
  expect(notes.all).toEqual([{ id: 1, text: 'edited' }])
  expect(notes.add({ text: 'new' }).id).toBe(id + 1)
})

test('older records get later samples, and keep what was changed and deleted', async () => {
  const notes = ['a', 'b', 'c'].map((text, i) => ({ id: i + 1, text }))
  const pages = [1, 1, 2].map((book, i) => ({ id: i + 1, text: `p${i}`, book }))
  const first = await start('later', { notes, pages, once: ['told'] })
  first.notes.get(1)!.text = 'own'
  first.notes.remove(({ id }) => id === 2 || id === 3)
  first.notes.add({ text: 'added' })
  first.close()

  const later = {
    notes: [...notes, { id: 4, text: 'd' }],
    // The second book has grown, and a third came.
    pages: [...pages, { id: 4, text: 'more', book: 2 }, { id: 5, text: 'p3', book: 3 }],
    once: ['told', 'news'],
  }
  const second = await start('later', later)
  expect(second.texts()).toEqual(['own d told added news', 'p0 p1 p2 p3'])
  second.notes.remove(({ text }) => text === 'd' || text === 'news')
  second.close()
  expect((await start('later', later)).texts()).toEqual(['own told added', 'p0 p1 p2 p3'])
})

test('samples that speak of a deleted record are left out', async () => {
  const open = async (file: string) => {
    vi.resetModules()
    const { openDatabase, seedOnce, table } = await import('./records')
    const notes = table<Note>('notes', () => [{ id: 1, text: 'a' }])
    const answers = table<Note>('answers', db => [{ id: 1, text: `re: ${db(notes).get(1)!.text}` }])
    seedOnce('praise', db => void (db(notes).get(1)!.text += '!'))
    const { db, close } = openDatabase(join(folder, file))
    return { notes: db(notes), answers: () => db(answers).all, close }
  }
  const { notes, close } = await start('gone', { notes: [{ id: 1, text: 'a' }] })
  notes.remove(() => true)
  close()
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  expect((await open('gone')).answers()).toEqual([])
  expect(logged.mock.calls.map(([line]) => line)).toEqual([
    expect.stringContaining('"praise"'),
    expect.stringContaining('"answers"'),
  ])
  expect((await open('new')).answers()).toEqual([{ id: 1, text: 're: a!' }])
})

test('samples may read other tables in any order, but not each other', async () => {
  vi.resetModules()
  const { openDatabase, table, seedOnce } = await import('./records')
  const child = table<Note>('child', db => [{ id: 1, text: `of ${db(parent).get(7)!.text}` }])
  const parent = table<Note>('parent', () => [{ id: 7, text: 'Chen' }])
  const hen: Table<Note> = table('hen', db => db(egg).all)
  const egg: Table<Note> = table('egg', db => db(hen).all)
  const { db } = openDatabase()
  expect(db(child).all).toEqual([{ id: 1, text: 'of Chen' }])
  expect(() => db(hen)).toThrow('hen, egg')
  expect(() => table('child')).toThrow('child')
  seedOnce('feast', () => {})
  expect(() => seedOnce('feast', () => {})).toThrow('feast')
})

test('a change is on the disk a moment later, also one that a call makes after a save in between', async () => {
  vi.useFakeTimers()
  const { read, during, close } = await start('soon')
  read().add({ text: 'a' })
  vi.advanceTimersByTime(200)
  expect(await afterCrash('soon')).toBe('a')

  let go = () => {}
  const call = during(async () => {
    const [note] = read().all
    await new Promise<void>(resolve => (go = resolve))
    note!.text = 'b'
  })
  vi.advanceTimersByTime(200)
  go()
  await call
  vi.advanceTimersByTime(200)
  expect(await afterCrash('soon')).toBe('b')
  close()
})

test('new samples are saved also when their table is first opened to be read', async () => {
  vi.useFakeTimers()
  vi.resetModules()
  const { openDatabase, table } = await import('./records')
  const notes = table<Note>('notes', () => [{ id: 1, text: 'a' }])
  const { db, close } = openDatabase(join(folder, 'read'))
  expect(db(notes, 'read').all).toHaveLength(1)
  vi.advanceTimersByTime(200)
  expect(await afterCrash('read')).toBe('a')
  close()
})

/** Opens records on a disk that can be full. */
async function startOnDisk(file: string) {
  vi.doMock('@photostructure/sqlite', () => smallDisk({ DatabaseSync }))
  const opened = await start(file)
  vi.doUnmock('@photostructure/sqlite')
  return opened
}

const LONG = 'c'.repeat(100_000)

test('after a save that failed, records can only be read until everything is stored', async () => {
  vi.useFakeTimers()
  const { read, during, close } = await startOnDisk('full')
  const { id } = read().add({ text: 'a' })
  vi.advanceTimersByTime(200)

  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  setRoom(false)
  read().get(id)!.text = 'b'
  read().add({ text: LONG })
  vi.advanceTimersByTime(200)
  expect(String(told.mock.calls)).toContain('disk is full')
  expect(await afterCrash('full')).toBe('a')

  for (const change of [
    () => read().add({ text: 'lost' }),
    () => read().remove(row => row.id === id),
    () => Object.assign(read().get(id)!, { text: 'lost' }),
  ])
    await expect(during(async () => change())).rejects.toThrow('暂时无法保存，请稍后再试')
  read().remove(({ text }) => text === 'unknown')
  expect(read().all.map(({ text }) => text)).toEqual(['b', LONG])
  const fault = new TypeError('no frozen row')
  await expect(during(() => Promise.reject(fault))).rejects.toThrow('暂时无法保存')
  expect(told).toHaveBeenLastCalledWith(expect.any(String), fault)
  told.mockClear()

  setRoom(true)
  vi.advanceTimersByTime(5000)
  expect(await afterCrash('full')).toBe(`b ${LONG}`)
  expect(told).not.toHaveBeenCalled()
  read().get(id)!.text = 'd'
  vi.advanceTimersByTime(200)
  expect(await afterCrash('full')).toBe(`d ${LONG}`)
  close()
})

test('a call under way while a save fails is carried out whole', async () => {
  vi.useFakeTimers()
  const told = vi.spyOn(console, 'error').mockImplementation(() => {})
  const { read, during, close } = await startOnDisk('halves')
  let go = () => {}
  const call = during(async () => {
    read().add({ text: LONG })
    await new Promise<void>(resolve => (go = resolve))
    read().add({ text: 'b' })
  })
  setRoom(false)
  vi.advanceTimersByTime(200)
  expect(told).toHaveBeenCalledOnce()
  go()
  await call
  setRoom(true)
  vi.advanceTimersByTime(5000)
  expect(await afterCrash('halves')).toBe(`${LONG} b`)
  close()
})

test('a copy of the file has all records some seconds after the last change', async () => {
  vi.useFakeTimers()
  const { read, close } = await start('live')
  read().add({ text: 'a' })
  vi.advanceTimersByTime(5000)
  copyFileSync(join(folder, 'live'), join(folder, 'copied'))
  const copy = await start('copied')
  expect(copy.texts()[0]).toBe('a')
  copy.close()
  close()
})

test.each([
  ['broken.db', 'no database, but somebody’s work', 'not a database'],
  ['torn.json', '{"tables":{"notes":[{"id":1,', 'JSON'],
  ['other.json', '{"name":"qarvel"}', 'no tables'],
])('%s stops the start, is named, and stays as it is', async (file, content, reason) => {
  const path = join(folder, file)
  writeFileSync(path, content)
  for (let i = 0; i < 2; i++) {
    const failure = await start(file).catch(String)
    expect(failure).toContain(path)
    expect(failure).toContain(reason)
    expect(readFileSync(path, 'utf8')).toBe(content)
  }
})

test('a database of another program stops the start, and stays as it is', async () => {
  const path = join(folder, 'photos.db')
  const photos = new DatabaseSync(path)
  photos.exec('PRAGMA journal_mode = WAL; CREATE TABLE photos (id INTEGER PRIMARY KEY)')
  photos.close()
  const before = readFileSync(path)
  for (let i = 0; i < 2; i++) await expect(start('photos.db')).rejects.toThrow('another program')
  expect(readFileSync(path).equals(before)).toBe(true)
})

test('an empty file is begun anew, with what an older version kept, but not beside a log', async () => {
  const notes = [{ id: 1, text: 'a' }]
  const begin = (name: string) => writeFileSync(join(folder, name), '')
  begin('begun.db')
  begin('begun.db-journal')
  const begun = await start('begun.db', { notes })
  expect(begun.texts()[0]).toBe('a')
  begun.close()

  begin('kept.db')
  writeFileSync(join(folder, 'kept.json'), JSON.stringify({ tables: { notes }, lastIds: {} }))
  const kept = await start('kept.db')
  expect(kept.texts()[0]).toBe('a')
  kept.close()

  begin('torn.db')
  writeFileSync(join(folder, 'torn.db-wal'), 'all records')
  await expect(start('torn.db')).rejects.toThrow('torn.db-wal')
  expect(readFileSync(join(folder, 'torn.db-wal'), 'utf8')).toBe('all records')
})

test('changes deep in a row last', async () => {
  interface Family {
    id: number
    names: unknown
  }
  const open = async () => {
    vi.resetModules()
    const { openDatabase, table } = await import('./records')
    const families = table<Family>('families')
    const { db, close } = openDatabase(join(folder, 'deep'))
    return { families: db(families), close }
  }
  const steps: unknown[] = [
    { a: [1, { b: null }] },
    { a: [1, { b: 0 }] },
    { a: [1, {}] },
    { a: [1] },
    { a: {} },
    { a: [] },
    {},
  ]
  const first = await open()
  const { id } = first.families.add({ names: 'none' })
  first.close()
  for (const names of steps) {
    const { families, close } = await open()
    families.get(id)!.names = names
    close()
    const again = await open()
    expect(again.families.get(id)!.names).toEqual(names)
    again.close()
  }
})

test('a second server does not start on the same records', async () => {
  const { close } = await start('shared', { notes: [{ id: 1, text: 'a' }] })
  await expect(start('shared')).rejects.toThrow(/shared cannot be opened: another server/)
  close()
  expect((await start('shared')).texts()[0]).toBe('a')
})

test.each([
  ['older.db', 'older.json', 'older.json'],
  ['named.json', 'named.json', 'named.json.old'],
])('%s takes over once what an older version kept in %s', async (file, older, kept) => {
  const tables = {
    notes: [
      { id: 2, text: 'own' },
      { id: 100_001, text: 'added' },
    ],
    gone: [{ id: 1 }],
  }
  const stored = { tables, lastIds: { notes: 100_007 }, lastSamples: { notes: 3 }, told: ['news'] }
  writeFileSync(join(folder, older), JSON.stringify(stored))
  const samples = { notes: [3, 4].map(id => ({ id, text: `s${id}` })), once: ['news'] }
  const first = await start(file, samples)
  expect(first.texts()[0]).toBe('own s4 added')
  expect(first.notes.add({ text: 'new' }).id).toBe(100_008)
  first.notes.remove(({ text }) => text === 'own')
  first.close()
  expect(JSON.parse(readFileSync(join(folder, kept), 'utf8'))).toEqual(stored)
  expect((await start(file, samples)).texts()[0]).toBe('s4 added new')
})
