import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { openDatabase, table, type Row } from './records'

const folder = mkdtempSync(join(tmpdir(), 'records-'))
afterAll(() => rmSync(folder, { recursive: true }))

const notes = table<Row & { text: string }>('notes', () => [{ id: 1, text: 'seeded' }])

test('records outlast a restart, and the id of a deleted one is never given out again', () => {
  const file = join(folder, 'records.json')
  const first = openDatabase(file)
  first.db(notes).get(1)!.text = 'edited'
  const { id } = first.db(notes).add({ text: 'deleted' })
  first.db(notes).remove(row => row.id === id)
  first.save()

  const { db } = openDatabase(file)
  expect(db(notes).all).toEqual([{ id: 1, text: 'edited' }])
  expect(db(notes).add({ text: 'new' }).id).toBe(id + 1)
})
