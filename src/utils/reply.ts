import type { ApiRefusal, ApiReply, SentList, Whole } from '@/types/common'
import { $prompt } from './prompt'

type Refused = ApiRefusal | false | '' | null | undefined

/**
 * Whether the server did what was asked, whatever the operation answers: an envelope, or the bare record, list or text.
 * An answer that carries a `msg` other than 1 is a refusal; false and nothing are one too.
 */
export function accepted<T>(reply: T): reply is Exclude<T, Refused> {
  if (reply == null || reply === false || reply === '') return false
  return typeof reply !== 'object' || !('msg' in reply) || reply.msg === 1
}

/** The words in which an answer is told to the user. */
export function messageOf(reply: unknown): string {
  const text = (reply as ApiRefusal | null | undefined)?.msbox
  return text || (accepted(reply) ? '' : '操作失败，请重试')
}

/** The answer of an operation that sends its list bare, as the others answer. */
export const bareList = <T>(reply: SentList<T> | ApiRefusal): ApiReply<T[]> =>
  !reply || Array.isArray(reply) ? { msg: 1, data: reply ?? [] } : reply

/** A refusal, thrown where somebody above tells the user about it. */
export class Refusal extends Error {
  override name = 'Refusal'
  constructor(
    message?: string,
    /** The closed family that refuses, where the server names it. */
    readonly projectId?: number,
  ) {
    super(message)
  }
}

/** Ends a page's first read: the user may not go on, and is told why. */
export function refuse(reason?: string): never {
  throw new Refusal(reason)
}

/** The content of an answer: the `data` of an envelope, or a bare answer itself. */
export type DataOf<R> = R extends ApiRefusal | false ? never : R extends { msg: 1; data: infer T } ? T : R

/**
 * The data of an answer. For code that `useSending` or a page's `load` runs: they tell the user when the server refuses.
 * A bare false is a refusal, too; nothing is not, since some operations have nothing to say.
 */
export function dataOf<R>(reply: R): DataOf<R> {
  if (reply === false) refuse(messageOf(reply))
  if (!reply || typeof reply !== 'object' || !('msg' in reply)) return reply as DataOf<R>
  if (reply.msg !== 1) throw new Refusal(messageOf(reply), (reply as Partial<ApiRefusal>).projectId)
  return (reply as { data?: unknown }).data as DataOf<R>
}

/** The same for an operation that answers a list. */
export const listOf = <T>(reply: ApiReply<T[]> | T[]) => (dataOf(reply) as SentList<T>) ?? []

/** The record with these lists, also where they are empty: for forms, which go on to fill them. */
export const withLists = <T extends object, K extends keyof T>(record: T, ...names: K[]) =>
  ({ ...record, ...Object.fromEntries(names.map(name => [name, record[name] ?? []])) }) as Omit<T, K> &
    Whole<Pick<T, K>>

/** A list is replaced by a list. */
type DataOr<R, T> = T extends unknown[] ? NonNullable<DataOf<R>> | T : DataOf<R> | T

/** The same for a part that a page can go on without: a refusal is told at once, and `otherwise` takes the place of the data. */
export function dataOr<R, T>(reply: R, otherwise: T): DataOr<R, T> {
  try {
    const data = dataOf(reply)
    return (data ?? (Array.isArray(otherwise) ? [] : data)) as DataOr<R, T>
  } catch (error) {
    $prompt.toast((error as Refusal).message)
    return otherwise as DataOr<R, T>
  }
}
