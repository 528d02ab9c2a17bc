import type { MessageRecord } from '@/types/message'
import type { Call } from './operations'
import { table, type Database, type Row } from './records'
import { stamp } from './time'

/** A message to a user. Names, pictures and titles of what it speaks of are read when it is shown. */
export interface Notice extends Row, Pick<MessageRecord, 'type' | 'title' | 'content' | 'bill'> {
  userId: number
  /** Who followed, commented, liked or submitted. */
  operateId?: number
  /** Of a correction: where the member belongs. */
  projectId?: number
  clanId?: number
  createTime: string
  isRead: boolean
}

export const notices = table<Notice>('notices')

/**
 * Tells a user something. `type` is as in `MessageRecord`. What users did themselves is no news to them, and what an unread
 * message says already is not said again.
 */
export function notify(
  db: Database,
  userId: number,
  told: Omit<Notice, 'id' | 'userId' | 'createTime' | 'isRead'> & { createTime?: string },
) {
  if (told.operateId === userId) return undefined
  const { type, operateId, bill, title, content } = told
  db(notices).remove(
    row =>
      row.userId === userId &&
      !row.isRead &&
      row.type === type &&
      row.operateId === operateId &&
      row.bill === bill &&
      row.title === title &&
      row.content === content,
  )
  return db(notices).add({ createTime: stamp(), ...told, userId, isRead: false })
}

type Diary = (call: Call) => void
const diaries: Diary[] = []

/** Writes what a day brings by itself, such as an anniversary, before the user's messages are counted or read. */
export const onReading = (diary: Diary) => void diaries.push(diary)
export const writeDue = (call: Call) => diaries.forEach(diary => diary(call))
