import type { ContentComment } from '@/types/surname'

/** What somebody has written and not sent yet, and whom it answers. */
export interface Draft {
  details: string
  replyItem: ContentComment | null
}
