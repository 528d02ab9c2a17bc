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
  private next = 0

  constructor(readonly all: T[]) {}

  get(id: unknown): T | undefined {
    return this.all.find(row => row.id === Number(id))
  }

  find(test: (row: T) => boolean): T | undefined {
    return this.all.find(test)
  }

  where(test: (row: T) => boolean): T[] {
    return this.all.filter(test)
  }

  /** Adds a record under an id of its own. Ids are never used twice while the server runs. */
  add(row: Omit<T, 'id'>): T {
    this.next = Math.max(this.next, ...this.all.map(({ id }) => id)) + 1
    const added = { ...row, id: this.next } as T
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
  const stored = file ? read(file) : {}
  const open = new Map<string, Rows<Row>>()
  let written = ''

  const db: Database = <T extends Row>({ name, seed }: Table<T>) => {
    let rows = open.get(name)
    if (!rows) {
      rows = new Rows<Row>(stored[name] ?? seed())
      open.set(name, rows)
    }
    return rows as unknown as Rows<T>
  }

  /** Writes a new file and then puts it in the old one's place, so that a crash leaves one of the two whole. */
  function save() {
    if (!file) return
    const rows = Object.fromEntries([...open].map(([name, { all }]) => [name, all]))
    const text = JSON.stringify({ ...stored, ...rows })
    if (text === written) return
    mkdirSync(dirname(file), { recursive: true })
    writeFileSync(`${file}.new`, text)
    renameSync(`${file}.new`, file)
    written = text
  }

  return { db, save }
}

function read(file: string): Record<string, Row[]> {
  let text: string
  try {
    text = readFileSync(file, 'utf8')
  } catch {
    return {}
  }
  return JSON.parse(text)
}
