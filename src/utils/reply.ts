import type { ApiRefusal } from '@/types/common'

type Refused = ApiRefusal | false | '' | null | undefined

/**
 * Whether the server did what was asked, whatever the operation answers: an envelope, or the bare record, list or text.
 * An answer that carries a `msg` other than 1 is a refusal; false and nothing are one too.
 */
export function accepted<T>(reply: T): reply is Exclude<T, Refused> {
  if (reply == null || reply === false || reply === '') return false
  return typeof reply !== 'object' || !('msg' in reply) || reply.msg === 1
}

/** What to tell the user about an answer. */
export function messageOf(reply: unknown): string {
  const text = (reply as ApiRefusal | null | undefined)?.msbox
  return text || (accepted(reply) ? '' : '操作失败，请重试')
}
