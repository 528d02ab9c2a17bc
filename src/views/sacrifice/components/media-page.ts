import { usePagedList } from '@/composables/usePagedList'
import { usePageLoad } from '@/composables/usePageLoad'
import type { ApiReply, PageReply } from '@/types/common'
import type { LifeMediaQuery } from '@/types/sacrifice'
import { mediaTarget } from './media'

/** A page with everything of one kind that is kept of somebody. */
export function useMediaPage<T>(load: (query: LifeMediaQuery) => Promise<ApiReply<PageReply<T>>>) {
  const page = usePageLoad({ ids: mediaTarget })
  const rows = usePagedList(pageIndex => load({ ...page.ids, pageIndex, pageSize: 10 }))
  return { page, rows }
}
