import { createHash } from 'node:crypto'
import { DAY } from '@/utils/time'
import { forgetRowsWithAccount } from './closing'
import { refuseOnce } from './edits'
import { sentFields, valuesOf, type Call, type Made, type Operation } from './operations'
import { forgetFirst, isMemo, memo, tables, type Database, type Row, type Table } from './records'

/**
 * A form that adds something has a key, which comes with every try, so that nothing is added twice.
 *
 * A grandmother adds the child 陈小满, and the answer is lost. She taps again: the same form gets the first answer, and there is one
 * 陈小满. Had she corrected the name to 陈小曼 before, the child that is there would be renamed. Had somebody deleted it meanwhile, it
 * would be added anew.
 */

/** The last try of a form that was carried out. */
interface Taken extends Row {
  userId: number
  /** The family that the call was bound to; 0 for none. */
  projectId: number
  key: string
  /** The path that it was sent to: some forms need several calls. */
  path: string
  time: number
  /** Tells whether the same comes again. */
  digest: string
  reply: unknown
  made?: Made
  /** The form as it was sent, where it also edits what it has made. */
  form?: object
  /** How long all this is, in characters. */
  size?: number
}
export const taken = memo<Taken>('takenForms')
forgetRowsWithAccount(taken)

/** A draft may lie on a phone for as long. */
const KEPT = 28 * DAY

/** The same records, telling what is added to them. */
const watched =
  (db: Database, tell: (made: Made) => unknown): Database =>
  <T extends Row>(table: Table<T>, use?: 'read') => {
    const rows = db(table, use)
    const add: typeof rows.add = row => {
      const added = rows.add(row)
      tell({ table: table.name, id: added.id })
      return added
    }
    return Object.create(rows, { add: { value: add } })
  }

const isThere = ({ db }: Call, { table, id }: Made) =>
  !!db(tables.find(({ name }) => name === table)!).get(id)

/** The form as it would edit what it has made. Changes that others have made there since stay. */
function asEdit(call: Call, { key, form, made }: Taken): Call {
  const known = { id: made?.id, original: JSON.stringify({ ...form, copyId: key }) }
  return { ...call, ...valuesOf({ ...call.input, ...known }), body: { ...sentFields(call.body), ...known } }
}

/**
 * Tells whether a form holds the same as before, in whatever order. What its writer knew of a record is no part of that: the page
 * may have read it anew since.
 */
function digestOf(sent: unknown) {
  const ordered = (name: string, value: unknown) => {
    if (name === 'original') return undefined
    if (!value || typeof value !== 'object' || Array.isArray(value)) return value
    return Object.fromEntries(Object.entries(value).sort(([one], [other]) => (one < other ? -1 : 1)))
  }
  return createHash('sha256').update(JSON.stringify(sent, ordered)).digest('base64')
}

/** Calls under way, by their forms. */
const turns = new Map<string, Promise<unknown>>()

/**
 * Carries out a form that came with a key. The same form again gets the first answer. With other contents it edits the record
 * that it has made or, where it can't, tells its user once that it is stored already. A record that was deleted since is made
 * anew.
 */
export async function takeOnce(operation: Operation, call: Call, path: string, key: string) {
  const form = `${call.user.id} ${path} ${key}`
  // It may come again before the first answer is known.
  const turn = Promise.allSettled([turns.get(form)]).then(() => take(operation, call, path, key))
  turns.set(form, turn)
  try {
    return await turn
  } finally {
    if (turns.get(form) === turn) turns.delete(form)
  }
}

async function take(operation: Operation, call: Call, path: string, key: string) {
  const { db, user, signedIn, projectId, clanId, input, body } = call
  const { isEditable } = operation
  // By now the form knows what it has made.
  if (isEditable && call.int('id')) return operation(call)
  db(taken).remove(({ time }) => time < Date.now() - KEPT)
  const earlier = db(taken).find(row => row.userId === user.id && row.key === key && row.path === path)
  const last = earlier && (!earlier.made || isThere(call, earlier.made)) ? earlier : undefined
  const digest = digestOf([projectId, clanId, input, body])
  if (last?.digest === digest) return last.reply

  const edited = isEditable ? last : undefined
  if (last && !edited) refuseOnce(call, `${key} ${last.id}`, '之前的提交已经成功，再点一次将重新提交')
  // The form's own record is made first; notices and log lines follow. A memo of the try is none.
  const made = edited?.made ? [edited.made] : []
  const tell = (one: Made) => isMemo(one.table) || made.push(one)
  const reply = await operation(edited ? asEdit(call, edited) : { ...call, db: watched(db, tell), made })
  db(taken).remove(row => row === earlier)
  // Anybody may send a key with any read, and the disk would fill with the answers. A file can be read only once.
  if (reply instanceof Response || (!signedIn && !made.length)) return reply
  const kept = { reply, made: made[0], ...(isEditable && { form: sentFields(body) }) }
  const size = JSON.stringify(kept).length
  db(taken).add({ userId: user.id, projectId, key, path, time: Date.now(), digest, size, ...kept })
  forgetFirst(db(taken), user.id)
  return reply
}
