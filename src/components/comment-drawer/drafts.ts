import { reactive } from 'vue'
import type { MediaComment } from '@/types/comment'

/** A comment that was not sent yet, and whom it answers. */
export interface CommentDraft {
  text: string
  answered: MediaComment | undefined
}

/** Keeps what was written about each picture or video of a feed, as long as the feed lives. */
export function useDrafts() {
  const drafts = new Map<number, CommentDraft>()
  return (id: number) => {
    const draft = drafts.get(id) ?? reactive<CommentDraft>({ text: '', answered: undefined })
    drafts.set(id, draft)
    return draft
  }
}
