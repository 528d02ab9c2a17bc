import { reactive } from 'vue'
import { useUnsavedForm } from '@/composables/useUnsavedForm'
import type { MediaComment } from '@/types/comment'
import { newForm, type Keyed } from '@/utils/newForm'

/** A comment that was not sent yet, and whom it answers. */
export interface CommentDraft extends Keyed {
  text: string
  answered: MediaComment | undefined
}

export const newDraft = (): CommentDraft => newForm({ text: '', answered: undefined })

/**
 * Keeps what was written about each article, picture or video of a page, as long as the page lives, and asks before the
 * user leaves it.
 */
export function useDrafts() {
  const drafts = new Map<number, CommentDraft>()
  useUnsavedForm(() => [...drafts.values()].map(({ text }) => text.trim()).join(''))
  return (id: number) => {
    const draft = drafts.get(id) ?? reactive(newDraft())
    drafts.set(id, draft)
    return draft
  }
}
