import type { DatabaseSync } from '@photostructure/sqlite'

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
