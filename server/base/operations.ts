import type { ApiSuccess, PageReply, Whole } from '@/types/common'
import type { Account } from './accounts'
import { readList } from './lists'
import type { Database } from './records'
import { refuse, unlessRefused } from './refusals'
import type { Uploads } from './storage'

export { notSaved, refuse, Refusal, unlessRefused } from './refusals'

/** The values that were sent, and functions that read one of them as a text, a number and so on. */
export interface Values {
  /** Path values, query and body fields together: what an operation was given, wherever it stood. */
  input: Record<string, unknown>
  text: (name: string) => string
  /** A text, not longer than its form takes. One that is stored longer may stay as long. */
  limited: (name: string, most: number) => string
  int: (name: string) => number
  /** Query booleans arrive as text. */
  flag: (name: string) => boolean
}

/** Reads each value once. Operations ask for one at every row that they look at, and a list may have millions of places. */
function readOnce<T>(input: Values['input'], read: (value: unknown) => T) {
  const known = new Map<unknown, T>()
  return (name: string) => {
    const value = input[name]
    if (!known.has(value)) known.set(value, read(value))
    return known.get(value)!
  }
}

/** Reads what was sent; `stored` is the record so far, where one is edited. */
export function valuesOf(input: Values['input'], stored: Values['input'] = {}): Values {
  const text = readOnce(input, value => String(value ?? ''))
  return {
    input,
    text,
    limited: (name, most) => limitedText(input[name], Math.max(most, [...String(stored[name] ?? '')].length)),
    int: readOnce(input, value => Math.trunc(Number(value)) || 0),
    flag: name => text(name) === 'true' || text(name) === '1',
  }
}

/** A file that came with a call. It goes with the call, unless `saveFile` keeps it. */
export interface SentFile {
  /** As it is called where it comes from. */
  name: string
  type: string
  size: number
  /** Its name among the uploads. */
  place: string
  isKept: boolean
}

/** One call of an operation: who calls, what was sent, and the records. */
export interface Call extends Values {
  /** The account that the token names; the guest account when nobody is signed in. */
  user: Account
  signedIn: boolean
  /** The address that the server was called at. */
  origin: string
  /** The network address of who calls, or what all addresses of their connection have in common. */
  sender: string
  /** Tells when who calls has hung up. */
  signal: AbortSignal
  /** The token that the call came with; empty for none. */
  token: string
  db: Database
  /** The body as it came, for operations that take a whole record or a list. */
  body: unknown
  files: SentFile[]
  /** The part of a file that is asked for, as in `bytes=0-`; phones play videos piece by piece. */
  range: string
  /** Writes a line on the server's console. */
  log: (line: string) => void
  uploads: Uploads
  /** The family and lineage that the app's project-scoped client is bound to; 0 for none. */
  projectId: number
  clanId: number
  /** The records that the call has made. An operation that raises one instead, such as a line of the cart, adds it here. */
  made: Made[]
  /** Run once the call was carried out; never when it was refused. */
  afterwards: (() => void)[]
}

/** A record by the name of its table. */
export interface Made {
  table: string
  id: number
}

export interface Operation<Reply = unknown> {
  (call: Call): Reply | Response | Promise<Reply | Response>
  /** Whether it also edits what it has added. */
  isEditable?: boolean
}

/** Values in a query arrive by name, so the server's paths end before it. */
type Path<K> = K extends `${infer Start}?${string}` ? Start : K

/**
 * Operations by verb and path, as in `'GET /address/get/:id'`, answering what the app's `Replies` declare.
 * `Others` names those that the app declares nowhere, such as pictures.
 */
export type Operations<Replies = Record<string, unknown>, Others extends string = never> = {
  [K in keyof Replies as Path<K>]?: Operation<Replies[K]>
} & { [K in Others]?: Operation }

/** Refuses muted users, wherever they would publish words. */
export function needVoice({ user }: Call) {
  if (user.isMuted) refuse('您已被禁言')
}

/** Refuses values that the app's forms never send. */
export const malformed = (): never => refuse('参数不正确')

/** The result of `read`. Where it throws, the call is refused: `read` can't understand what was sent. */
export function wellFormed<T>(read: () => T): T {
  try {
    return read()
  } catch {
    return malformed()
  }
}

/** No form nests its answers so deep; what works on them would run out of room somewhere. */
const DEEPEST = 40
/** No record has so many fields. A copy of one with hundreds of thousands takes a second. */
const MOST_FIELDS = 10_000
/** No form has so many values in all its lists. Operations look at each, and nobody else gets an answer meanwhile. */
const MOST_VALUES = 200_000

/** False for values that would break the code that reads them, such as an object with a `toString` of its own. */
function isSound(value: unknown, count = { left: MOST_VALUES }, depth = 0): boolean {
  if (!count.left--) return false
  if (!value || typeof value !== 'object') return true
  if (depth === DEEPEST || Object.hasOwn(value, 'toString') || Object.hasOwn(value, '__proto__')) return false
  const parts = Object.values(value)
  return (
    (Array.isArray(value) || parts.length <= MOST_FIELDS) &&
    parts.every(part => isSound(part, count, depth + 1))
  )
}

/** A value that was sent as JSON. */
export function sentJson(text: string): unknown {
  const value: unknown = wellFormed(() => JSON.parse(text))
  return isSound(value) ? value : malformed()
}

/** The fields of a record that was sent; none of a list, which may have millions of places, or of anything else. */
export const sentFields = (body: unknown): Values['input'] =>
  body && typeof body === 'object' && !Array.isArray(body) ? { ...body } : {}

/** The records of a list that was sent; none when there is no list. */
export function sentRecords<T extends object>(list: unknown): Partial<T>[] {
  if (list == null) return []
  const isList = Array.isArray(list) && list.every(row => row && typeof row === 'object')
  return isList ? list : malformed()
}

/** The beginning of a text. An emoji or a rare character counts once, as in the app's forms, and is never cut in two. */
export const firstSigns = (text: string, most: number) => [...text.slice(0, 2 * most)].slice(0, most).join('')

/** A text as it was sent, not longer than it may be. */
export const limitedText = (value: unknown, most: number) => firstSigns(String(value ?? '').trim(), most)

/** Refuses long texts in a record or list. The shortest are for what is drawn again and again, as on every page of a book. */
export function needShortTexts(record: object, most = 100) {
  for (const value of Object.values(record)) {
    if (typeof value === 'string' && value.length > most && firstSigns(value, most) !== value)
      refuse(`内容过长，每项最多${most}个字`)
    if (value && typeof value === 'object') needShortTexts(value, most)
  }
}

/** The records of a list as `open` gives them to their own pages, without those that it refuses. */
export const stillOpen = <T, Opened>(rows: T[], open: (row: T) => Opened): Opened[] =>
  readList(() => rows.flatMap(row => unlessRefused(() => [open(row)]) ?? []))

export const ok = <T = null>(data: T = null as T, msbox = '') => ({ msg: 1, msbox, data }) as ApiSuccess<T>

/** Lets only signed-in users pass. */
export const forUsers =
  <Reply>(operation: Operation<Reply>): Operation<Reply> =>
  call =>
    call.signedIn ? operation(call) : refuse('请先登录', 401)

/**
 * The same for an operation that adds a record, and edits it when its id is sent: a form that comes again with other contents
 * corrects what it has added.
 */
export const editable = <Reply>(operation: Operation<Reply>): Operation<Reply> =>
  Object.assign(forUsers(operation), { isEditable: true })

type Page<T> = Whole<PageReply<T>> & { total: number }

/**
 * The page that the call asks for. With `show` only its rows are drawn, and one that can't be is left out: it must not take
 * the whole list with it.
 */
export function paged<T>(call: Call, rows: T[]): ApiSuccess<Page<T>>
export function paged<T, Shown>(call: Call, rows: T[], show: (row: T) => Shown): ApiSuccess<Page<Shown>>
export function paged<T, Shown>(call: Call, rows: T[], show?: (row: T) => Shown) {
  const size = Math.max(call.int('pageSize') || 10, 1)
  const start = (Math.max(call.int('pageIndex'), 1) - 1) * size
  const page = rows.slice(start, start + size)

  function drawn(row: T): Shown[] {
    try {
      return [show!(row)]
    } catch (error) {
      call.log(`a row is left out: ${error instanceof Error ? error.stack : error}`)
      return []
    }
  }
  return ok({
    list: show ? readList(() => page.flatMap(drawn)) : page,
    hasNext: start + size < rows.length,
    total: rows.length,
  })
}
