import {
  closeSync,
  existsSync,
  mkdirSync,
  openSync,
  readFileSync,
  readSync,
  renameSync,
  statSync,
} from 'node:fs'
import { basename, dirname, resolve } from 'node:path'
import { DatabaseSync } from '@photostructure/sqlite'

interface StoredRow {
  id: number
}

export interface Stored {
  tables: Record<string, StoredRow[]>
  lastIds: Record<string, number>
  /** The highest id of the samples that each table has been given. */
  lastSamples?: Record<string, number>
  /** The names of the `seedOnce` calls that were made. Stored records have it under this key. */
  told?: string[]
}

/** The kind of the one row that tells what is known beside the tables. */
const ABOUT = ''
const BUSY = 5
type Sql = InstanceType<typeof DatabaseSync>

/** Hears the text of each row that is stored, and of nothing where one is deleted. */
type Hear = (kind: string, id: number, text?: string) => void

/** Opens the file with all records, which no other server can open meanwhile. */
export function openRecords(file: string, hear: Hear) {
  try {
    return openFile(file, hear)
  } catch (error) {
    const { message, errcode } = error as Error & { errcode?: number }
    const reason = errcode === BUSY ? 'another server has them open' : message
    throw new Error(`The records in ${resolve(file)} cannot be opened: ${reason}`)
  }
}

function openFile(file: string, hear: Hear) {
  mkdirSync(dirname(file), { recursive: true })
  // SQLite would take the file for a new one and delete its log, which may have all that was ever saved.
  if (!sizeOf(file) && sizeOf(`${file}-wal`))
    throw new Error(`the file is empty or gone, but its log ${basename(file)}-wal is not`)
  if (sizeOf(file) && isJson(file)) {
    readJson(file)
    // Another server may have taken them over meanwhile.
    if (isJson(file)) renameSync(file, `${file}.old`)
  }
  const sql = new DatabaseSync(file)
  try {
    needOwn(sql)
  } catch (error) {
    sql.close()
    throw error
  }
  try {
    sql.exec(`
      PRAGMA journal_mode = WAL;
      PRAGMA synchronous = FULL;
      CREATE TABLE IF NOT EXISTS records
        (place INTEGER PRIMARY KEY, kind TEXT NOT NULL, id INTEGER NOT NULL, text TEXT NOT NULL, UNIQUE (kind, id));
    `)
    const { stored, write } = readAll(sql, file, hear)
    const log = emptyLogAtRest(sql)
    return {
      stored,
      write(...records: Parameters<typeof write>) {
        if (write(...records)) log.wait()
      },
      close() {
        log.leave()
        release(sql)
      },
    }
  } catch (error) {
    release(sql)
    throw error
  }
}

const sizeOf = (file: string) => statSync(file, { throwIfNoEntry: false })?.size ?? 0

/** Takes the file for this server alone, unless another program made it. That one's is not changed in any way. */
function needOwn(sql: Sql) {
  const tables: unknown[] = []
  // After a prepared statement the file would stay locked.
  sql.function('tell', (name: unknown) => {
    tables.push(name)
    return null
  })
  sql.exec(`
    PRAGMA locking_mode = EXCLUSIVE;
    BEGIN EXCLUSIVE;
    SELECT tell(name) FROM sqlite_master WHERE type = 'table';
    COMMIT;
  `)
  if (tables.length && !tables.includes('records')) throw new Error('another program made this database')
}

/** For how many ms nothing is saved before the log is emptied. */
const REST = 2000

/**
 * Moves what is in SQLite's log into the file itself, so that a copy of the file alone has everything. All calls wait
 * meanwhile, so it is done once nothing was saved for some time.
 */
function emptyLogAtRest(sql: Sql) {
  let resting: ReturnType<typeof setTimeout> | undefined
  function wait() {
    clearTimeout(resting)
    resting = setTimeout(empty, REST)
  }
  function empty() {
    try {
      sql.exec('PRAGMA wal_checkpoint(TRUNCATE)')
    } catch {
      // On a full disk it stays in the log, which is read as well.
      wait()
    }
  }
  wait()
  return { wait, leave: () => clearTimeout(resting) }
}

/** Looks at the first byte alone: a database may be larger than what can be read at once. */
function isJson(file: string) {
  const first = Buffer.alloc(1)
  const opened = openSync(file, 'r')
  try {
    readSync(opened, first)
  } finally {
    closeSync(opened)
  }
  return first.toString() === '{'
}

/** Closing alone would leave the file locked for as long as a prepared statement is in memory. */
function release(sql: Sql) {
  try {
    sql.exec('PRAGMA journal_mode = DELETE; PRAGMA locking_mode = NORMAL; SELECT id FROM records LIMIT 1')
  } catch {
    // A file that cannot be written or read stays locked until the process ends.
  }
  sql.close()
}

/** A row that is to be stored, or deleted where there is none. */
interface Change {
  kind: string
  id: number
  row?: StoredRow
  text?: string
}

/** A copy of plain data. It shares their texts, so that comparing the two is several times as quick as writing JSON. */
export function copyOf<T>(value: T): T {
  if (!value || typeof value !== 'object') return value
  if (Array.isArray(value)) return value.map(copyOf) as T
  const copy = { ...value }
  for (const key in copy) copy[key] = copyOf(copy[key])
  return copy
}

function isSame(one: unknown, other: unknown): boolean {
  if (one === other) return true
  if (!isObject(one) || !isObject(other) || Array.isArray(one) !== Array.isArray(other)) return false
  let more = 0
  for (const key in one) {
    if (one[key] !== other[key] && !isSame(one[key], other[key])) return false
    more++
  }
  for (const _ in other) more--
  return !more
}

const isObject = (value: unknown): value is Record<string, unknown> => !!value && typeof value === 'object'

/** Reads what is there, and gives what writes the differences to it. */
function readAll(sql: Sql, file: string, hear: Hear) {
  /** Every row as it is stored, by its table and id. */
  const copies = new Map<string, Map<number, StoredRow>>()
  const copiesOf = (kind: string) => copies.get(kind) ?? copies.set(kind, new Map()).get(kind)!
  const tables: Stored['tables'] = {}
  const rows = sql.prepare('SELECT kind, id, text FROM records ORDER BY place').iterate()
  for (const { kind, id, text } of rows as Iterable<{ kind: string; id: number; text: string }>) {
    const row: StoredRow = JSON.parse(text)
    copiesOf(kind).set(id, copyOf(row))
    hear(kind, id, text)
    ;(tables[kind] ??= []).push(row)
  }
  const { [ABOUT]: [about] = [], ...others } = tables
  const stored = about ? ({ ...about, tables: others } as unknown as Stored) : readOlder(file)

  const put = sql.prepare(
    'INSERT INTO records (kind, id, text) VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET text = excluded.text',
  )
  const remove = sql.prepare('DELETE FROM records WHERE kind = ? AND id = ?')

  /** The rows that are no longer as they are stored. Of those that never change only new ones are looked at. */
  function* differences(kind: string, rows: StoredRow[], areFixed?: boolean): Generator<Change> {
    const known = copiesOf(kind)
    let added = 0
    for (const row of rows) {
      const before = known.get(row.id)
      if (before === undefined) added++
      else if (areFixed || isSame(row, before)) continue
      yield { kind, id: row.id, row }
    }
    if (known.size + added === rows.length) return
    const ids = new Set(rows.map(({ id }) => id))
    for (const id of known.keys()) if (!ids.has(id)) yield { kind, id }
  }

  /** Stores what has changed in some tables: all of it or, where that fails, nothing. Tells whether there was something. */
  function write({ tables, ...about }: Stored, areFixed: (name: string) => boolean) {
    const changes = [...differences(ABOUT, [{ id: 0, ...about }])]
    for (const [name, rows] of Object.entries(tables))
      changes.push(...differences(name, rows, areFixed(name)))
    if (!changes.length) return false
    sql.exec('BEGIN')
    try {
      for (const change of changes) {
        const { kind, id, row } = change
        if (row) put.run(kind, id, (change.text = JSON.stringify(row)))
        else remove.run(kind, id)
      }
      sql.exec('COMMIT')
    } catch (error) {
      if (sql.isTransaction) sql.exec('ROLLBACK')
      throw error
    }
    for (const { kind, id, row, text } of changes) {
      if (row) copiesOf(kind).set(id, copyOf(row))
      else copiesOf(kind).delete(id)
      hear(kind, id, text)
    }
    return true
  }

  return { stored, write }
}

/** Older versions kept everything in one file of JSON. A new database begins with the records of one that lies here. */
const olderFiles = (file: string) => [`${file}.old`, file.replace(/(\.db)?$/, '.json')]

function readOlder(file: string): Stored | undefined {
  const older = olderFiles(file).find(existsSync)
  return older ? readJson(older) : undefined
}

function readJson(file: string): Stored {
  try {
    const stored = JSON.parse(readFileSync(file, 'utf8'))
    if (!stored.tables) throw new Error('there are no tables in it')
    return stored
  } catch (error) {
    throw new Error(`${resolve(file)} cannot be read: ${(error as Error).message}`)
  }
}
