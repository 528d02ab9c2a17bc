import type { ContentChange, FeedItem } from '@/types/content'
import { useEvent } from './useEvent'

/** Hears what the reader did to an item of the feeds, here or on another page. */
export function useContentChange(
  itemOf: () => Pick<FeedItem, 'id' | 'contentType'> | undefined,
  change: (change: ContentChange) => void,
) {
  useEvent('post-details-sync', done => {
    const item = itemOf()
    if (item?.id === done.id && item.contentType === done.contentType) change(done)
  })
}
