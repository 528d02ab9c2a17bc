import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'

export interface Row {
  id: number
}

/** A kind of record, with what a new installation starts with. Declared once, beside the operations that own it. */
export interface Table<T extends Row> {
  name: string
  seed: () => T[]
}

export const table = <T extends Row>(name: string, seed: () => T[] = () => []): Table<T> => ({ name, seed })

/** The rows of one table. What is changed on a row lasts: there is nothing to call after an edit. */
export class Rows<T extends Row> {
  constructor(
    readonly all: T[],
    /** The highest id that any record has had. */
    public lastId = 0,
  ) {}

  get(id: unknown): T | undefined {
    return this.all.find(row => row.id === Number(id))
  }

  find(test: (row: T) => boolean): T | undefined {
    return this.all.find(test)
  }

  where(test: (row: T) => boolean): T[] {
    return this.all.filter(test)
  }

  /** Adds a record under an id of its own. Ids are never used twice, or a new record could take over a deleted one's ties. */
  add(row: Omit<T, 'id'>): T {
    this.lastId = this.all.reduce((last, { id }) => Math.max(last, id), this.lastId) + 1
    const added = { ...row, id: this.lastId } as T
    this.all.push(added)
    return added
  }

  remove(test: (row: T) => boolean) {
    for (let i = this.all.length - 1; i >= 0; i--) if (test(this.all[i]!)) this.all.splice(i, 1)
  }
}

export type Database = <T extends Row>(table: Table<T>) => Rows<T>

/** All records, in memory, and in one file when one is named. */
export function openDatabase(file?: string) {
  const stored = file ? read(file) : nothing
  const open = new Map<string, Rows<Row>>()
  let written = ''

  const db: Database = <T extends Row>({ name, seed }: Table<T>) => {
    let rows = open.get(name)
    if (!rows) {
      rows = new Rows<Row>(stored.tables[name] ?? seed(), stored.lastIds[name])
      open.set(name, rows)
    }
    return rows as unknown as Rows<T>
  }

  /** Writes a new file and then puts it in the old one's place, so that a crash leaves one of the two whole. */
  function save() {
    if (!file) return
    const tables = { ...stored.tables }
    const lastIds = { ...stored.lastIds }
    for (const [name, { all, lastId }] of open) {
      tables[name] = all
      lastIds[name] = lastId
    }
    const text = JSON.stringify({ tables, lastIds } satisfies Stored)
    if (text === written) return
    mkdirSync(dirname(file), { recursive: true })
    writeFileSync(`${file}.new`, text)
    renameSync(`${file}.new`, file)
    written = text
  }

  return { db, save }
}

interface Stored {
  tables: Record<string, Row[]>
  lastIds: Record<string, number>
}

const nothing: Stored = { tables: {}, lastIds: {} }

function read(file: string): Stored {
  let text: string
  try {
    text = readFileSync(file, 'utf8')
  } catch {
    return nothing
  }
  return JSON.parse(text)
}
