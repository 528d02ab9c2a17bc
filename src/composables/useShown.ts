import { pages, usePageEntry, whenShown } from '@/platform/pages'
import { events } from '@/utils/events'

/**
 * For what a page says or does after a wait: `await shown()` first, or it would happen to another page. Once its user has left the
 * page, what waits for this never goes on. What is shown in its place was read before the server was done, and is read anew.
 */
export function useShown() {
  const page = usePageEntry()
  return () => {
    if (page && !pages.includes(page)) events.emit('answer-lost')
    return whenShown(page)
  }
}
