import { readdirSync } from 'node:fs'
import { basename, dirname } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { DAY, MINUTE } from '@/utils/time'
import { dropNotes } from './notes'
import { memo, type Database, type openDatabase, type Row } from './records'
import type { Uploads } from './storage'
import { isUpload, uploadsIn } from './uploadNames'

/**
 * Whoever knows an upload's address can open it, also without signing in. So an upload goes once no record names it any more.
 *
 * Lin Xiuying picks a photo for a post and is called away: for some days the form can still be sent. Once it was, the photo stays
 * for as long as the post or anything else names it. After she has deleted the post, nobody can open it within minutes. It lies
 * aside for a month, since her family may go back to a copy of the records in which the post still stands.
 */

interface Kept extends Row {
  /** As records name it, without its ending. */
  name: string
  ending: string
  /** Until when it stays, or lies aside, without a record that names it; 0 while one does. */
  until: number
}
const kept = memo<Kept>('uploads')

/** How long a file stays that was sent, and that no record has named yet. */
const UNSENT = 7 * DAY
/** How long one stays that a record or a call has named just now: it may be on its way into another record. */
const SOON = 2 * MINUTE
/** How long a file lies aside before it is deleted. */
const REGRET = 30 * DAY
/** For files that other records than these may name. */
const FOR_GOOD = Number.MAX_SAFE_INTEGER

/** In ms, between two files. */
const PAUSE = 20

/** A file that lies aside ends like this, and has no address. */
const ASIDE = '.deleted'
const isAside = (file: string) => file.endsWith(ASIDE)
const withoutAside = (file: string) => file.slice(0, -ASIDE.length)

const nameOf = (file: string) => file.split('.')[0]!
const endingOf = (file: string) => file.slice(nameOf(file).length)

/** Begins to look after a file. */
export function keepUpload(db: Database, file: string, until = Date.now() + UNSENT) {
  db(kept).add({ name: nameOf(file), ending: endingOf(file), until })
}

/** Whether something lies beside the file with the records: a copy of it may name uploads that it doesn't. */
function hasNeighbours(file: string) {
  const plain = basename(file, '.db')
  const own = ['-wal', '-shm', '-journal', '.old', '.new'].map(end => basename(file) + end)
  const known = [basename(file), ...own, `${plain}.json`, 'uploads']
  return readdirSync(dirname(file)).some(name => !name.startsWith('.') && !known.includes(name))
}

type Records = Pick<ReturnType<typeof openDatabase>, 'db' | 'uploadsNamed' | 'isNew'>

/** Looks after the uploads of a server whose records lie in `file`. */
export function keeperOf({ db, uploadsNamed, isNew }: Records, uploads: Uploads, file?: string) {
  /** Until when files stay that calls have named. */
  const called = new Map<string, number>()

  function move(row: Kept, ending: string) {
    uploads.rename(row.name + row.ending, row.name + ending)
    row.ending = ending
  }

  /** Lays aside what no record needs any more, and deletes what has lain there for long. */
  function tidy(isNamed: (name: string) => boolean) {
    const now = Date.now()
    for (const [name, until] of called) if (until < now) called.delete(name)
    const isSettled = ({ name, ending, until }: Kept) =>
      isNamed(name) ? !until && !isAside(ending) : until >= now
    // There may be very many, and few of them change.
    if (db(kept, 'read').all.every(isSettled)) return
    const gone = new Set<Kept>()
    for (const row of db(kept).where(one => !isSettled(one))) {
      if (isNamed(row.name)) {
        row.until = 0
        if (isAside(row.ending)) move(row, withoutAside(row.ending))
      } else row.until ||= now + SOON
      if (!row.until || row.until >= now || called.has(row.name)) continue
      if (isAside(row.ending)) gone.add(row)
      else {
        move(row, row.ending + ASIDE)
        row.until = now + REGRET
      }
    }
    if (!gone.size || (file && hasNeighbours(file))) return
    for (const { name, ending } of gone) uploads.remove(name + ending)
    db(kept).remove(row => gone.has(row))
  }

  // Whoever begins anew may still go back to the records before.
  if (isNew) for (const name of uploads.names().filter(isUpload)) keepUpload(db, name, FOR_GOOD)
  // These may be older records than those that have laid a file aside.
  const aside = uploads.names().filter(name => isAside(name) && isUpload(withoutAside(name)))
  for (const file of aside) {
    const row = db(kept).by('name', nameOf(file))
    if (!row) keepUpload(db, file, Date.now() + REGRET)
    else if (!isAside(row.ending)) Object.assign(row, { ending: endingOf(file), until: Date.now() + REGRET })
  }
  const isNamed = aside.length ? uploadsNamed() : undefined
  if (isNamed) tidy(isNamed)

  return {
    /**
     * Hears what a call says before it is carried out. Gives what is to be done after it: a picture that is now in a record was
     * sent, even when the record is deleted a moment later.
     */
    hear(text: string): (() => void) | undefined {
      const sent = uploadsIn(text).flatMap(name => db(kept, 'read').by('name', name) ?? [])
      for (const { name } of sent) called.set(name, Date.now() + SOON)
      if (!sent.some(({ until }) => until)) return undefined
      return () => {
        const isNamed = uploadsNamed()
        for (const { id, name } of sent) {
          const row = db(kept).get(id)
          if (row && isNamed?.(name)) row.until = 0
        }
      }
    },

    tidy,

    /** Takes over the files of earlier versions one by one, which neither looked after them nor took their notes out. */
    async takeOver(isClosed: () => boolean, log: (line: string) => void) {
      const isKept = (upload: string) => !!db(kept, 'read').by('name', nameOf(upload))
      const older = uploads.names().filter(upload => isUpload(upload) && !isKept(upload))
      if (!file || !older.length) return
      const isNamed = uploadsNamed()
      const isShared = hasNeighbours(file)
      for (const upload of older) {
        const fault = await dropNotes(uploads, upload).catch((error: NodeJS.ErrnoException) => error)
        if (isClosed()) return
        if (fault) log(`the notes in ${upload}: ${fault}`)
        // The next server may find room for a copy without them.
        if (fault?.code === 'ENOSPC') continue
        keepUpload(db, upload, isShared && !isNamed?.(nameOf(upload)) ? FOR_GOOD : undefined)
        // Others have their turn.
        await wait(PAUSE)
      }
    },
  }
}
