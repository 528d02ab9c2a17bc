import type { MessageRecord, MessageType } from '@/types/message'
import { forgetWithAccount } from './closing'
import { accounts } from './accounts'
import { unlessRefused, type Call } from './operations'
import { table, type Database, type Row } from './records'
import { stamp } from './time'

/** A message to a user. Names, pictures and titles of what it speaks of are read when it is shown. */
export interface Notice extends Row, Pick<MessageRecord, 'title' | 'content' | 'bill' | 'page'> {
  type: MessageType
  userId: number
  /** The user who followed, commented, liked or submitted. */
  operateId?: number
  /** The family that it is about, and of a correction the member's lineage. */
  projectId?: number
  clanId?: number
  createTime: string
  isRead: boolean
}

export const notices = table<Notice>('notices')
forgetWithAccount(({ db, user: { id } }) =>
  db(notices).remove(({ userId, operateId }) => userId === id || operateId === id),
)

/** The part of a message that is the same for everybody who gets it. */
type News = Pick<Notice, 'type' | 'operateId' | 'bill' | 'title' | 'content'>

const says = (row: Notice, news: News) =>
  row.type === news.type &&
  row.operateId === news.operateId &&
  row.bill === news.bill &&
  row.title === news.title &&
  row.content === news.content

/** Takes back what users were told of something that is taken back itself, such as a comment. */
export const withdraw = (db: Database, news: News) => db(notices).remove(row => says(row, news))

/**
 * Tells a user something, but not of her own deeds. It takes the place of an unread message that says the same. Nobody reads what
 * is sent to a closed account.
 */
export function notify(
  db: Database,
  userId: number,
  notice: Omit<Notice, 'id' | 'userId' | 'createTime' | 'isRead'> & { createTime?: string },
) {
  if (notice.operateId === userId || !db(accounts).get(userId)) return undefined
  db(notices).remove(row => row.userId === userId && !row.isRead && says(row, notice))
  return db(notices).add({ createTime: stamp(), ...notice, userId, isRead: false })
}

type Reminder = (call: Call) => void
const reminders: Reminder[] = []

/** `remind` writes the notices that a day brings by itself, such as of an anniversary. */
export const addReminder = (remind: Reminder) => void reminders.push(remind)
/** Runs before a user's messages are counted or read, which goes on while nothing can be saved. */
export const writeReminders = (call: Call) => reminders.forEach(remind => unlessRefused(() => remind(call)))
