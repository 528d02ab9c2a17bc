// @vitest-environment node
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test } from 'vitest'
import { createLocalServer } from '../index'
import { bookOf, editions, removeEditions, storedContents } from './editions'

const folder = mkdtempSync(join(tmpdir(), 'editions-'))
afterAll(() => rmSync(folder, { recursive: true }))

test('an edition of an older version stays as it was made, until it is deleted', async () => {
  const { db, close } = createLocalServer()
  const [sample] = db(editions).all
  close()
  const chapters = [{ kind: 'essay', title: '旧序', text: '当年所写', upright: false }]
  const tables = { bookEditions: [{ ...sample, chapters }] }
  writeFileSync(join(folder, 'records.json'), JSON.stringify({ tables, lastIds: {} }))

  const file = join(folder, 'records.db')
  createLocalServer({ file }).close()
  const next = createLocalServer({ file })
  const edition = next.db(editions).get(sample!.id)!
  expect((await bookOf(next.db, edition, 'all')).pageCount).toBeGreaterThan(0)
  expect(storedContents(next.db, edition)).toMatchObject({ chapters })
  expect(edition).not.toHaveProperty('chapters')
  removeEditions(next.db, [edition])
  expect(storedContents(next.db, edition)).toBeUndefined()
  next.close()
})
