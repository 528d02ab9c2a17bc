import { MessageType, type MessageRecord } from '@/types/message'
import { notify } from '../base/notify'
import type { Call } from '../base/operations'
import { familyOf, peopleWho } from './access'

type News = Required<Pick<MessageRecord, 'title' | 'content' | 'page'>>

/** Tells somebody what the caller has done for them in a family. */
export const tell = ({ db, user }: Call, projectId: number, userId: number, news: News) =>
  notify(db, userId, { type: MessageType.system, operateId: user.id, projectId, ...news })

/** Tells a helper that a family has removed them. Helpers who never had an account there hear nothing. */
export function tellRemoved(call: Call, projectId: number, userId: number | undefined, role: string) {
  const { name } = familyOf(call, projectId)
  const content = `您已不再是「${name}」的${role}。`
  if (userId)
    tell(call, projectId, userId, { title: `${role}变动`, content, page: `/clan/detail?id=${projectId}` })
}

/**
 * Tells all who may decide about something in a family that it waits for them. `mayDecide` is the check that the deciding
 * operation makes of its caller.
 */
export function tellDeciders(call: Call, projectId: number, mayDecide: (call: Call) => boolean, news: News) {
  for (const { id } of peopleWho(call, projectId, mayDecide)) tell(call, projectId, id, news)
}
