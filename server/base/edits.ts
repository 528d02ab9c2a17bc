import { randomUUID } from 'node:crypto'
import { isDeepStrictEqual } from 'node:util'
import { HOUR } from '@/utils/time'
import { isDate } from './calendar'
import { forgetRowsWithAccount } from './closing'
import { refuse, sentFields, sentJson, valuesOf, type Call } from './operations'
import { forgetFirst, memo, type Row } from './records'

/**
 * Several people write one record, and a page may stay open for days. A save takes what its writer changed, and only that: the
 * record goes out with a copy of itself, which comes back with it.
 *
 * Mother and son have one address open. She corrects the phone and saves, then he the street: both stay, though his form still
 * held the old phone. Had he changed the phone, too, he would be told once that it is 13900000002 by now, and by saving again he
 * would replace hers.
 *
 *     'GET /hall/get/:id': call => ok(withOriginal(formOf(editHall(call)))),
 *     'POST /hall/save': call => {
 *       const hall = editHall(call)
 *       Object.assign(hall, sentForm(rebased(call, formOf(hall), { name: '名称', image: '封面' })))
 *     }
 */

type Fields = Record<string, unknown>

/** A list of ticks, such as the names of rights. Each is an answer of its own. */
export const TICKS = Symbol('ticks')

/** An answer in which an empty list says something else than none, such as nothing in place of everything. */
export class Exactly {
  constructor(readonly label: string) {}
}

/**
 * The form's names for the fields that its user answers. Fields with one label are one answer, such as the parts of a region; a
 * record within the record has labels of its own.
 */
export type Labels<T> = { [K in keyof T]?: string | typeof TICKS | Exactly | Labels<NonNullable<T[K]>> }

/** A record for a form, with the copy that tells later what was changed. No other form has the same one. */
export const withOriginal = <T extends object>(record: T) => ({
  ...record,
  original: JSON.stringify({ ...record, copyId: randomUUID() }),
})

/**
 * The call as its form would send it had it been opened just now: what its writer changed, and of the rest what the record says
 * by now. `now` is the whole record as its form gets it, or for fields that are computed there, as it is stored.
 *
 * A missing value counts as a blank one, 0 or false. Where it means something else, the form is given that.
 *
 * A user who would replace what others wrote in the same place is refused once, and told which; saving again means it. So
 * this comes after the checks of rights. Fields without a label are taken without a word, as those that the form computes.
 *
 * Without a copy, or for a new record, everything counts as it was sent. The copy itself is gone from the call in any case.
 */
export function rebased<T extends object>(
  call: Call,
  now?: T,
  labels: Labels<T> = {},
  warning = '刚被他人修改，再次保存将以您填写的为准',
): Call {
  const whole: Fields = sentFields(call.body)
  const { original, ...sent } = whole
  const body =
    now && original ? takeChanges(call, String(original), sent, now as Fields, labels, warning) : sent
  const beside = Object.entries(call.input).filter(([key]) => !(key in whole))
  return { ...call, ...valuesOf({ ...Object.fromEntries(beside), ...body }, now as Fields), body }
}

/** The record as a form was opened with it, from the copy that came back. */
export const openedWith = (original: string): Fields => Object(sentJson(original))

/** The values of a form's answers, by their labels. */
type Answers = Record<string, unknown[]>

/** Somebody's last save from a form, and the answers of others that she was warned of since. */
interface Attempt extends Row {
  userId: number
  /** The copy that the form was opened with. */
  original: string
  time: number
  /** Missing while every try was refused. */
  saved?: Fields
  warned: Answers
  /** How long all this is, in characters. */
  size?: number
}
const attempts = memo<Attempt>('editAttempts')
forgetRowsWithAccount(attempts)

/**
 * Refuses a deed at the first try only. At the second its user knows the reason, and hears it again once the deed is done, or an hour
 * later.
 */
export function refuseOnce(call: Call, deed: string, reason: string) {
  const known = attempt(call, deed, { [reason]: [true] }, '')
  call.afterwards.push(() => call.db(attempts).remove(row => row === known))
}

/** The record may take in the very lists that were sent, and change them later. */
const copyOf = <T>(sent: T): T => JSON.parse(JSON.stringify(sent))

function attempt({ db, user }: Call, original: string, reasons: Answers, warning: string) {
  const isSame = (row: Attempt) => row.userId === user.id && row.original === original
  const last = db(attempts).find(isSame)
  const time = Date.now()
  const isOld = (row: Attempt) => row.time < time - HOUR
  const warned = last && !isOld(last) ? last.warned : {}
  const news = Object.entries(reasons).filter(([label, reason]) => !same(warned[label], reason))
  db(attempts).remove(row => isSame(row) || isOld(row))
  const row = db(attempts).add({
    userId: user.id,
    original,
    time,
    saved: last?.saved,
    warned: { ...warned, ...copyOf(reasons) },
    size: last?.size ?? original.length,
  })
  forgetFirst(db(attempts), user.id)
  if (news.length) refuse(news.map(describe).join('、') + warning)
  return row
}

function takeChanges(
  call: Call,
  original: string,
  sent: Fields,
  { original: _, ...now }: Fields,
  labels: Labels<Fields>,
  warning: string,
) {
  const last = call.db(attempts).find(row => row.userId === call.user.id && row.original === original)
  const taken: Answers = {}
  const merged = merge(sent, knownTo(openedWith(original), last, now), now, labels, taken)
  const saved = copyOf(sent)
  const row = attempt(call, original, taken, warning)
  const size = original.length + JSON.stringify(saved).length
  call.afterwards.push(() => Object.assign(row, { saved, size }))
  return merged
}

/**
 * The record as its form knows it. After a lost answer a form does not know that it was saved: what it sent then, and the record
 * says now, is its own.
 */
function knownTo(opened: Fields, last: Attempt | undefined, now: Fields): Fields {
  const saved = last?.saved
  if (!saved) return opened
  const present = asSent(now, saved)
  const keys = Object.keys({ ...opened, ...saved })
  const own = keys.filter(key => sameExactly(trimmed(saved[key]), trimmed(present[key])))
  return { ...opened, ...Object.fromEntries(own.map(key => [key, present[key]])) }
}

/** Most operations store a text without the space around it. */
function trimmed(value: unknown): unknown {
  if (typeof value === 'string') return value.trim()
  if (Array.isArray(value)) return value.map(trimmed)
  if (!isRecord(value)) return value
  return Object.fromEntries(Object.entries(value).map(([key, part]) => [key, trimmed(part)]))
}

/** An answer by its label, with what it says now where that is short. */
function describe([label, answer]: [string, unknown[]]) {
  const texts = answer.map(part => (isDate(part) ? part.value : part))
  const text = texts.filter(part => typeof part === 'string').join('')
  return label + (text && text.length <= 12 ? `（现为“${text}”）` : '')
}

/** Adds to `taken` what others have answered since the record was seen, and the caller would replace. */
function merge(sent: Fields, seen: Fields, now: Fields, labels: Labels<Fields>, taken: Answers): Fields {
  const [before, present] = [asSent(seen, sent), asSent(now, sent)]
  const keys = [...new Set([sent, seen, now].flatMap(Object.keys))]
  const merged = keys.map(key => {
    const known = labels[key]
    const label = known instanceof Exactly ? known.label : known
    const equal = known instanceof Exactly ? sameExactly : same
    const answer = typeof known === 'string' ? keys.filter(other => labels[other] === known) : [key]
    const differ = (one: Fields, other: Fields) => answer.some(part => !equal(one[part], other[part]))
    const [mine, old, theirs] = [sent[key], before[key], present[key]]
    if (typeof label === 'object' && isRecord(mine))
      return [key, merge(Object(mine), Object(old), Object(theirs), label as Labels<Fields>, taken)]
    if (!differ(sent, before)) return [key, theirs]
    if (label === TICKS) return [key, mergeTicks(listOf(mine), listOf(old), listOf(theirs))]
    if (typeof label === 'string' && differ(present, before) && differ(present, sent))
      taken[label] = answer.map(part => present[part])
    return [key, mine]
  })
  return Object.fromEntries(merged.filter(([, value]) => value !== undefined))
}

const isRecord = (value: unknown) => typeof value === 'object' && !!value

/** Some forms send a list or a record as text. */
const asSent = (record: Fields, sent: Fields): Fields =>
  Object.fromEntries(
    Object.entries(record).map(([key, value]) => [
      key,
      typeof sent[key] === 'string' && isRecord(value) ? JSON.stringify(value) : value,
    ]),
  )

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

const tickOf = (value: unknown) => JSON.stringify(filled(value))
const ticksOf = (list: unknown[]) => new Set(list.map(tickOf))

function mergeTicks(sent: unknown[], seen: unknown[], now: unknown[]) {
  const mine = ticksOf(sent)
  const before = ticksOf(seen)
  const present = ticksOf(now)
  return [
    ...sent.filter(one => present.has(tickOf(one)) || !before.has(tickOf(one))),
    ...now.filter(one => !before.has(tickOf(one)) && !mine.has(tickOf(one))),
  ]
}

/** Forms don't tell apart what was never filled in, was cleared, is 0 or is off. */
export const isFilled = (value: unknown) => (isDate(value) ? !!value.value : !!value)
export const same = (one: unknown, other: unknown) => isDeepStrictEqual(filled(one), filled(other))

/** Also tells an empty list from a missing one. */
const sameExactly = (one: unknown, other: unknown) =>
  isDeepStrictEqual(filled(one, true), filled(other, true))

/** A value as it is compared: numbers as texts, and nothing where it is blank. */
function filled(value: unknown, exactly = false): unknown {
  if (!isFilled(value)) return undefined
  if (!isRecord(value)) return String(value)
  if (Array.isArray(value))
    return value.length || exactly ? Array.from(value, part => filled(part, exactly)) : undefined
  const parts = Object.entries(value).flatMap(([key, part]) => {
    const says = filled(part, exactly)
    return says === undefined ? [] : [[key, says]]
  })
  return parts.length ? Object.fromEntries(parts) : undefined
}
