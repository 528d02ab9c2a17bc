import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { DatabaseSync } from '@photostructure/sqlite'
import { afterAll } from 'vitest'

/** A folder for one test file, which is gone afterwards. */
export function temporaryFolder(name: string) {
  const folder = mkdtempSync(join(tmpdir(), `${name}-`))
  afterAll(() => {
    try {
      rmSync(folder, { recursive: true })
    } catch (error) {
      // Windows deletes no database that was closed a moment ago.
      if (process.platform !== 'win32') throw error
    }
  })
  return folder
}

type Sql = InstanceType<typeof DatabaseSync>
const opened: Sql[] = []

/** SQLite on a disk that can be full, to stand in for the package. */
export const smallDisk = (sqlite: { DatabaseSync: new (file: string) => Sql }) => ({
  DatabaseSync: class extends sqlite.DatabaseSync {
    constructor(file: string) {
      super(file)
      opened.push(this)
    }
  },
})

/** Lets the database that was opened last grow, or not. */
export const setRoom = (hasRoom: boolean) =>
  opened.at(-1)!.exec(`PRAGMA max_page_count = ${hasRoom ? 10_000 : 1}`)
