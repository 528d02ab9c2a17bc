import { openInstead, usePageLoad } from '@/composables/usePageLoad'
import { useClanBookStore } from '@/store/modules/clanBook'
import { $navigate } from '@/utils'

/** Opens a step of the book: it edits the plan that the book's main page holds. Without one, that page comes first. */
export function usePlanPage() {
  const book = useClanBookStore()
  let before = ''
  const page = usePageLoad({
    ids: ['projectId'],
    load({ projectId }) {
      const plan = book.plans[projectId]
      if (!plan) openInstead(`/clan/book/create?projectId=${projectId}`, 'launch')
      before ||= JSON.stringify(plan)
      return plan
    },
  })

  /** Leaves the plan as the page found it. The arrow back keeps what was changed. */
  async function cancel() {
    // The plan may have been stored meanwhile, and has an id since.
    const { projectId } = page.ids
    book.plans[projectId] = { ...(JSON.parse(before) as typeof page.data), id: book.plans[projectId]?.id }
    await $navigate.back()
  }
  return { page, cancel }
}
