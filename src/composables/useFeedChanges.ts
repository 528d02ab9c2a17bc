import type { FeedItem } from '@/types/content'
import { useEvent } from './useEvent'
import type { PagedList } from './usePagedList'

/** Lets a list of items follow what its user publishes, pins and deletes, here or on another page. */
export function useFeedChanges(feed: PagedList<FeedItem>, read: () => unknown = feed.refresh) {
  useEvent('onPullDownRefresh', ({ type }) => {
    if (type === 'post') void read()
  })
  useEvent('article-update', feed.refresh)
  useEvent('content-deleted', ({ id, contentType }) => {
    const left = feed.list.filter(item => item.id !== id || item.contentType !== contentType)
    if (left.length < feed.list.length) feed.list = left
  })
}
