import type { FeedItem } from '@/types/content'

/** The properties of every card of the feed. */
export interface CardProps {
  value: FeedItem
  /** The user may not post. */
  isMuteLock?: boolean
  /** 1 where content is managed. Notices and campaigns keep the readers' tools there, since these can pin. */
  isAdmin?: number | string
  /** The card stands in a surname's circle, where nobody has a role. */
  isSurname?: boolean
  /** The card is pinned to the feed's top, however old it is. */
  isPinned?: boolean
  /** Pages still send it. The author looks the same for every value. */
  userInfoType?: number | string
}
