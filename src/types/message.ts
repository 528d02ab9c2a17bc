import type { ValueOf } from './common'
import type { UserProfile } from './user'

/** The kinds of messages. Those without a name are notices that the app counts and doesn't draw. */
export const MessageType = { system: 1, comment: 6, follower: 8, like: 9, correction: 10 } as const
export type MessageType = ValueOf<typeof MessageType> | 2 | 3 | 4 | 5 | 7

interface MessageKind {
  /**
   * The sum of unread messages that it counts in. `notice` counts the system's own, the others what users did: a new follower
   * counts in `system`.
   */
  sum: 'notice' | 'system' | 'comment' | 'zan' | 'correction'
  /** How a row draws it. The latest messages leave out those with null. */
  row: 'system' | 'comment' | 'follower' | 'like' | null
  /** A badge counts it until the list of its own kind is opened. Others are read with the latest messages. */
  hasBadge: boolean
}
export type MessageRow = NonNullable<MessageKind['row']>

const notDrawn: MessageKind = { sum: 'notice', row: null, hasBadge: false }

/** The app and the server treat each kind by its line here. A newer server may send kinds without one. */
export const messageKinds: Record<MessageType, MessageKind> & Partial<Record<number, MessageKind>> = {
  [MessageType.system]: { sum: 'notice', row: 'system', hasBadge: false },
  2: notDrawn,
  3: notDrawn,
  4: notDrawn,
  5: notDrawn,
  [MessageType.comment]: { sum: 'comment', row: 'comment', hasBadge: false },
  7: notDrawn,
  [MessageType.follower]: { sum: 'system', row: 'follower', hasBadge: false },
  [MessageType.like]: { sum: 'zan', row: 'like', hasBadge: true },
  [MessageType.correction]: { sum: 'correction', row: null, hasBadge: true },
}

/** Unread messages of one kind. */
export interface MessageCount {
  /** A `MessageType`. */
  type: number
  unread: number
}

type Actor = Pick<UserProfile, 'nickName' | 'photo'>

/** A row of the message centre. Which fields it has depends on its kind. */
export interface MessageRecord {
  id: number
  /** A `MessageType`, as far as the app knows it. */
  type: number
  title?: string
  content?: string
  createTime: string
  /** The user who followed, commented, liked or submitted. */
  operate?: Actor | null
  /** The content that was commented or liked; none once it is gone. */
  contents?: { type: number; title: string; photo: string } | null
  /** On a system notice, the address of the page that it is about. */
  page?: string
  /** The content's id on a comment, the correction's on a correction. */
  bill?: number
  /** Corrections only: the member that the row shows (id 0 for a new one), and the family and lineage. */
  user?: Actor
  status?: number
  projectId?: number
  clanId?: number
}

/** How many letters a chat message may have. */
export const LONGEST_MESSAGE = 1000

/** A one-to-one chat in the list of chats. */
export interface ConversationRecord {
  /** The other user. */
  senderId: number
  avatar: string
  nickname: string
  lastMessage: string
  lastMessageTime: string
  unReadCount: number
}

/** A message as the chat hub delivers it. */
export interface DeliveredMessage {
  id: number
  /** The writer, where the hub says so. */
  senderId?: number
  body: string
  avatar: string
  nickname: string
  createTime: string
  /** The time as it is shown. */
  friendlyTime: string
}

export interface ChatMessage extends DeliveredMessage {
  /** The signed-in user wrote it. */
  isMine: boolean
}
