import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test, vi } from 'vitest'
import type { Table } from './records'

const folder = mkdtempSync(join(tmpdir(), 'records-'))
afterAll(() => rmSync(folder, { recursive: true }))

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
  const { db, save } = openDatabase(join(folder, file))
  const both = [db(notes), db(pages)]
  const texts = () => both.map(({ all }) => all.map(({ text }) => text).join(' '))
  return { notes: db(notes), texts, save }
}

test('records outlast a restart, and the id of a deleted one is never given out again', async () => {
  const first = await start('ids', { notes: [{ id: 1, text: 'sample' }] })
  first.notes.get(1)!.text = 'edited'
  const { id } = first.notes.add({ text: 'deleted' })
  first.notes.remove(row => row.id === id)
  first.save()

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
  first.save()

  const later = {
    notes: [...notes, { id: 4, text: 'd' }],
    // The second book has grown, and a third came.
    pages: [...pages, { id: 4, text: 'more', book: 2 }, { id: 5, text: 'p3', book: 3 }],
    once: ['told', 'news'],
  }
  const second = await start('later', later)
  expect(second.texts()).toEqual(['own told added d news', 'p0 p1 p2 p3'])
  second.notes.remove(({ text }) => text === 'd' || text === 'news')
  second.save()
  expect((await start('later', later)).texts()).toEqual(['own told added', 'p0 p1 p2 p3'])
})

test('samples that speak of a deleted record are left out', async () => {
  const open = async (file: string) => {
    vi.resetModules()
    const { openDatabase, seedOnce, table } = await import('./records')
    const notes = table<Note>('notes', () => [{ id: 1, text: 'a' }])
    const answers = table<Note>('answers', db => [{ id: 1, text: `re: ${db(notes).get(1)!.text}` }])
    seedOnce('praise', db => void (db(notes).get(1)!.text += '!'))
    const { db, save } = openDatabase(join(folder, file))
    return { notes: db(notes), answers: () => db(answers).all, save }
  }
  const { notes, save } = await start('gone', { notes: [{ id: 1, text: 'a' }] })
  notes.remove(() => true)
  save()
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
