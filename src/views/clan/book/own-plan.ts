import { openInstead, usePageLoad } from '@/composables/usePageLoad'
import { useClanBookStore } from '@/store/modules/clanBook'
import { $navigate } from '@/utils'

/** Opens a step of the book: it edits the plan that the book's main page holds. Without one, that page comes first. */
export function usePlanPage() {
  const book = useClanBookStore()
  const page = usePageLoad({
    ids: ['projectId'],
    load({ projectId }) {
      if (Number(book.plan?.projectId) !== projectId)
        openInstead(`/clan/book/create?projectId=${projectId}`, 'launch')
      return book.plan!
    },
  })
  return { page, cancel: () => $navigate.leave() }
}
