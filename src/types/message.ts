import type { UserProfile } from './user'

/** The kinds of messages that are drawn in a way of their own; others are notices. */
export const MessageType = { system: 1, comment: 6, follower: 8, like: 9, correction: 10 } as const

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
  /** A `MessageType`; 2 to 5 and 7 are other notices. */
  type: number
  title?: string
  content?: string
  createTime: string
  /** Who followed, commented, liked or submitted. */
  operate?: Actor | null
  /** The content that was commented or liked; none once it is gone. */
  contents?: { type: number; title: string; photo: string } | null
  /** On a system notice, the address of the page that it is about. */
  page?: string
  /** The content's id on a comment, the correction's on a correction. */
  bill?: number
  /** Corrections only: whom the row shows, 0 for new, and where the member belongs. */
  user?: Actor
  status?: number
  projectId?: number
  clanId?: number
}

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

/** What the chat hub delivers. */
export interface DeliveredMessage {
  id: number
  /** Who wrote it, where the hub says so. */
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
