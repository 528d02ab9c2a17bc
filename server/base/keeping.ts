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
 * for as long as the post or anything else names it. After she has deleted the post, it is gone within minutes.
 */

interface Kept extends Row {
  /** As records name it, without its ending. */
  name: string
  ending: string
  /** Until when it stays without a record that names it; 0 while one does. */
  until: number
}
const kept = memo<Kept>('uploads')

/** How long a file stays that was sent, and that no record has named yet. */
const UNSENT = 7 * DAY
/** How long one stays that a record or a call has named just now: it may be on its way into another record. */
const SOON = 2 * MINUTE
/** For files that other records than these may name. */
const FOR_GOOD = Number.MAX_SAFE_INTEGER

/** In ms, between two files. */
const PAUSE = 20

const nameOf = (file: string) => file.split('.')[0]!

/** Begins to look after a file. */
export function keepUpload(db: Database, file: string, until = Date.now() + UNSENT) {
  db(kept).add({ name: nameOf(file), ending: file.slice(nameOf(file).length), until })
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
  // Whoever begins anew may still go back to the records before.
  if (isNew) for (const name of uploads.names().filter(isUpload)) keepUpload(db, name, FOR_GOOD)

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

    /** Deletes what no record needs any more. */
    tidy(isNamed: (name: string) => boolean) {
      const now = Date.now()
      for (const [name, until] of called) if (until < now) called.delete(name)
      const gone = new Set<Kept>()
      for (const row of db(kept).all) {
        if (isNamed(row.name)) row.until = 0
        else row.until ||= now + SOON
        if (row.until && row.until < now && !called.has(row.name)) gone.add(row)
      }
      if (!gone.size) return
      for (const { name, ending } of gone) uploads.remove(name + ending)
      db(kept).remove(row => gone.has(row))
    },

    /** Takes over the files of earlier versions one by one, which neither looked after them nor took their notes out. */
    async takeOver(isClosed: () => boolean, log: (line: string) => void) {
      const isKept = (upload: string) => !!db(kept, 'read').by('name', nameOf(upload))
      const older = uploads.names().filter(upload => isUpload(upload) && !isKept(upload))
      if (!file || !older.length) return
      const isNamed = uploadsNamed()
      const isShared = hasNeighbours(file)
      for (const upload of older) {
        await dropNotes(uploads, upload).catch(error => log(`the notes in ${upload}: ${error}`))
        if (isClosed()) return
        keepUpload(db, upload, isShared && !isNamed?.(nameOf(upload)) ? FOR_GOOD : undefined)
        // Others have their turn.
        await wait(PAUSE)
      }
    },
  }
}
