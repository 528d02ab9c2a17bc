import { AsyncLocalStorage } from 'node:async_hooks'
import { copyOf, openRecords, type Stored } from './recordsFile'
import { notSaved } from './refusals'
import { UploadNames, uploadsIn } from './uploadNames'

export interface Row {
  id: number
}

export const idsOf = (rows: Row[]) => new Set(rows.map(({ id }) => id))

/** A kind of record, with its samples. Declared once, beside the operations that own it. */
export interface Table<T extends Row> {
  name: string
  /**
   * The samples of a new installation. They may read other tables. Their ids stay theirs for good, so a later sample gets a
   * higher id than all before it: it is then also added to records that are older.
   */
  seed: (db: Database) => T[]
  /** The whole that a sample is a part of. Its parts come all at once or, where some are known already, not at all. */
  wholeOf?(row: T): number
}

/** Every table that was declared, for what concerns all records at once. */
export const tables: Table<Row>[] = []

const declared = new Set<string>()

/** A name that was given twice would let two areas write into each other's records. */
function declare(kind: string, name: string) {
  if (declared.has(`${kind} ${name}`)) throw new Error(`the ${kind} "${name}" is declared twice`)
  declared.add(`${kind} ${name}`)
}

export function table<T extends Row>(
  name: string,
  seed: Table<T>['seed'] = () => [],
  wholeOf?: Table<T>['wholeOf'],
): Table<T> {
  declare('table', name)
  const added = { name, seed, wholeOf }
  tables.push(added)
  return added
}

const archives = new Set<string>()

/** A table of rows that never change once they are added, however long they are: a save looks for new ones only. */
export function archive<T extends Row>(name: string): Table<Readonly<T>> {
  archives.add(name)
  return table(name)
}

const memos = new Set<string>()

/** A table of what was once sent, such as a form's last try. An upload that is named here alone is not needed any more. */
export function memo<T extends Row>(name: string): Table<T> {
  memos.add(name)
  return table(name)
}
export const isMemo = (name: string) => memos.has(name)

/** How much a memo keeps of one user, in characters: thousands of usual forms, or a hundred long articles. */
const MOST_KEPT = 2 ** 22

/** Forgets what somebody has sent first, but never the last, where it would fill the memory, also after a new start. */
export function forgetFirst<T extends Row & { userId: number; size?: number }>(
  rows: Rows<T>,
  userId: number,
) {
  let sum = 0
  const [, ...earlier] = rows.where(row => row.userId === userId).toReversed()
  const gone = new Set(earlier.filter(({ size = 0 }) => (sum += size) > MOST_KEPT))
  if (gone.size) rows.remove(row => gone.has(row))
}

const seedings = new Map<string, (db: Database) => void>()

/**
 * Writes samples into tables of others, as the operations would: messages, orders, log entries, roles. It is done once
 * for a set of records, whether they are new or older than this. It may read every table, but nothing that another call adds.
 */
export function seedOnce(name: string, write: (db: Database) => void) {
  declare('samples', name)
  seedings.set(name, write)
}

/**
 * Brings records of older versions into today's form, once for a set of records. One that can't be is told of, and keeps no other
 * from it.
 */
export const mendOnce = <T>(
  name: string,
  find: (db: Database) => T[],
  mend: (record: T, db: Database) => void,
) =>
  seedOnce(name, db => {
    for (const record of find(db))
      try {
        mend(record, db)
      } catch (error) {
        console.error(`The mend "${name}" does not fit a record:`, error)
      }
  })

/** Lower ids are for samples, also for those that are yet to come. */
const FIRST_OWN_ID = 100_001

/** The rows of one table. A change to a row lasts: there is nothing to call after an edit. */
export class Rows<T extends Row> {
  /** The highest id that any record of a user has had. */
  lastId: number
  private readonly byId: Map<number, T>
  private readonly indexes = new Map<keyof T, Map<unknown, T>>()

  constructor(
    readonly all: T[],
    lastId = 0,
  ) {
    this.lastId = Math.max(lastId, FIRST_OWN_ID - 1)
    this.byId = new Map(all.map(row => [row.id, row]))
  }

  get(id: unknown): T | undefined {
    return this.byId.get(Number(id))
  }

  /** The row with this value in a field that no two rows share, and that never changes. No count of rows makes it slow. */
  by<K extends keyof T>(field: K, value: T[K]): T | undefined {
    const index = this.indexes.get(field) ?? new Map(this.all.map(row => [row[field], row]))
    this.indexes.set(field, index)
    return index.get(value)
  }

  find(test: (row: T) => boolean): T | undefined {
    return this.all.find(test)
  }

  where(test: (row: T) => boolean): T[] {
    return this.all.filter(test)
  }

  /** Adds a record under an id of its own. Ids are never used twice, or a new record could take over a deleted one's ties. */
  add(row: Omit<T, 'id'>): T {
    const added = { ...row, id: ++this.lastId } as T
    this.all.push(added)
    this.byId.set(added.id, added)
    for (const [field, index] of this.indexes) index.set(added[field], added)
    return added
  }

  remove(test: (row: T) => boolean) {
    const gone = new Set(this.all.filter(test))
    if (!gone.size) return
    let left = 0
    for (const row of this.all) if (!gone.has(row)) this.all[left++] = row
    this.all.length = left
    for (const row of gone) {
      this.byId.delete(row.id)
      for (const [field, index] of this.indexes) index.delete(row[field])
    }
  }
}

/** Notes on a record what only reading it leaves there, such as a count. Nothing is noted while the records are not saved. */
export function noteOn<T extends Row>(row: T, note: Partial<T>) {
  if (!Object.isFrozen(row)) Object.assign(row, note)
}

function freeze<T>(value: T): T {
  if (value && typeof value === 'object') Object.values(Object.freeze(value)).forEach(freeze)
  return value
}

/** A copy of a table that can only be read. Changing it is refused or, on a row itself, ends in a TypeError. */
class FrozenRows<T extends Row> extends Rows<T> {
  constructor({ all, lastId }: Rows<T>) {
    super(freeze(copyOf(all)), lastId)
  }

  override add(): never {
    return notSaved()
  }

  override remove(test: (row: T) => boolean) {
    if (this.all.some(test)) notSaved()
  }
}

/**
 * Gives the rows of a table. After `'read'` they are not to be changed: the next save doesn't look for changes in them, which takes
 * long where there are very many.
 */
export type Database = <T extends Row>(table: Table<T>, use?: 'read') => Rows<T>

const highest = (rows: Row[] = [], start = 0) => rows.reduce((last, { id }) => Math.max(last, id), start)

/** How many ms after a change it is saved, and after a failure the next try is made. */
const SOON = 200
const AGAIN = 5000

/** All records, in memory, and in one file when one is named. */
export function openDatabase(file?: string) {
  const names = new UploadNames()
  const hear = (kind: string, id: number, text?: string) => {
    if (!isMemo(kind)) names.hear(`${kind} ${id}`, text)
  }
  let store = file ? openRecords(file, hear) : undefined
  const stored = store?.stored ?? nothing
  const open = new Map<string, Rows<Row>>()
  const lastSamples = { ...stored.lastSamples }
  const opening = new Set<string>()
  /** The tables that were opened since the last save. Only their rows can have changed. */
  const opened = new Set<string>()
  /**
   * The tables as calls get them from a save that fails until the next good one: nothing is then answered as saved that could be
   * lost. What was changed before waits in the real ones for the next try.
   */
  let frozen: Map<string, unknown> | undefined
  /**
   * The tables that a call has opened, and `frozen` as it was at its start: no call may change one half of something, and then be
   * refused.
   */
  const calls = new AsyncLocalStorage<{ opened: Set<string>; frozen: typeof frozen }>()
  /** What the calls under way have opened. */
  const underWay = new Set<Set<string>>()
  let saving: ReturnType<typeof setTimeout> | undefined
  let pause = SOON

  /** Samples may name records that a user has deleted since. They are then left out, or the server would never start again. */
  function offer<T>(name: string, samples: () => T): T | undefined {
    try {
      return samples()
    } catch (error) {
      if (stored === nothing) throw error
      console.error(`The samples "${name}" do not fit the stored records:`, error)
      return undefined
    }
  }

  /**
   * The stored rows, and the samples that are newer than they, in the order of their ids. A sample that is missing among the
   * rest was deleted.
   */
  function load<T extends Row>({ name, seed, wholeOf }: Table<T>): Rows<T> {
    const rows = (stored.tables[name] ?? []) as T[]
    const samples = offer(name, () => seed(rowsOf)) ?? []
    const lastKnown = lastSamples[name] ?? highest(rows, stored.lastIds[name])
    const older = [...rows, ...samples.filter(({ id }) => id <= lastKnown)]
    const known = new Set(wholeOf && older.map(wholeOf))
    const fresh = samples.filter(row => row.id > lastKnown && !(wholeOf && known.has(wholeOf(row))))
    lastSamples[name] = highest(samples, lastKnown)
    const all = [...rows, ...fresh].sort((one, other) => one.id - other.id)
    return new Rows(all, highest(rows, stored.lastIds[name]))
  }

  /** The rows themselves, also while calls get copies. */
  const rowsOf: Database = <T extends Row>(table: Table<T>, use?: 'read') => {
    const { name } = table
    let rows = open.get(name) as unknown as Rows<T> | undefined
    if (rows && use === 'read') return rows
    if (!rows) {
      if (opening.has(name)) throw new Error(`the samples of ${[...opening].join(', ')} wait for each other`)
      opening.add(name)
      try {
        rows = load(table)
      } finally {
        opening.delete(name)
      }
      open.set(name, rows as unknown as Rows<Row>)
    }
    calls.getStore()?.opened.add(name)
    saveSoon(name)
    return rows
  }

  const db: Database = <T extends Row>(table: Table<T>, use?: 'read') => {
    const rows = rowsOf(table, use)
    const copies = (calls.getStore() ?? { frozen }).frozen
    if (!copies) return rows
    const copy = copies.get(table.name) ?? new FrozenRows(rows)
    copies.set(table.name, copy)
    return copy as Rows<T>
  }

  const done = new Set(stored.told)
  function save(names: Iterable<string>) {
    const tables = Object.fromEntries(
      [...names].map(name => [name, open.get(name)?.all ?? stored.tables[name] ?? []]),
    )
    const lastIds = { ...stored.lastIds }
    for (const [name, { lastId }] of open) lastIds[name] = lastId
    store?.write({ tables, lastIds, lastSamples, told: [...done] }, name => archives.has(name))
  }
  const saveAll = () => save([...Object.keys(stored.tables), ...open.keys()])

  function saveSoon(name: string) {
    if (!store) return
    opened.add(name)
    saving ??= setTimeout(saveNow, pause)
  }

  /** Saving keeps all calls waiting, so tables that take long are saved more seldom. */
  function saveNow() {
    clearTimeout(saving)
    const start = performance.now()
    try {
      save(opened)
      pause = Math.max(SOON, 10 * (performance.now() - start))
      opened.clear()
      saving = frozen = undefined
    } catch (error) {
      console.error('The records are not saved, which is tried again:', error)
      frozen ??= new Map()
      saving = setTimeout(saveNow, AGAIN)
    }
  }

  function close() {
    clearTimeout(saving)
    store?.close()
    store = undefined
  }

  try {
    for (const [name, write] of seedings) {
      if (done.has(name)) continue
      offer(name, () => write(db))
      done.add(name)
    }
    saveAll()
  } catch (error) {
    close()
    throw error
  }

  return {
    db,
    /** Carries out a call. It may change the rows that it has read until its end, also after a save in between. */
    async during<T>(call: () => Promise<T>): Promise<T> {
      const own = { opened: new Set<string>(), frozen }
      underWay.add(own.opened)
      try {
        return await calls.run(own, call)
      } catch (error) {
        if (!own.frozen || !(error instanceof TypeError)) throw error
        // Most likely the call tried to change a frozen row. The terminal tells of any other fault.
        console.error('Refused while the records are not saved:', error)
        return notSaved()
      } finally {
        underWay.delete(own.opened)
        for (const name of own.opened) saveSoon(name)
      }
    },
    /** Tells of an upload whether a record names it by now; nothing while the records are not saved. */
    uploadsNamed(): ((name: string) => boolean) | undefined {
      if (!file) {
        let named: Set<string> | undefined
        const lasting = tables.filter(({ name }) => !isMemo(name))
        const find = () =>
          new Set(lasting.flatMap(table => uploadsIn(JSON.stringify(rowsOf(table, 'read').all))))
        return name => (named ??= find()).has(name)
      }
      for (const own of underWay) for (const name of own) opened.add(name)
      saveNow()
      return frozen ? undefined : names.has
    },
    /** There were no records before. */
    isNew: stored === nothing,
    /** Saves what is left, and gives the file free. */
    close() {
      try {
        saveAll()
      } catch (error) {
        console.error('The last changes of the records are lost:', error)
      }
      close()
    },
  }
}

const nothing: Stored = { tables: {}, lastIds: {} }
