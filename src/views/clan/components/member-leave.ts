import { topPage, usePageEntry } from '@/platform/pages'
import { $navigate } from '@/utils'

/** Closes a form that is done. Whoever left it while it was being sent stays on the page where they are. */
export function useLeave() {
  const page = usePageEntry()
  return async () => {
    if (topPage() === page) await $navigate.back()
  }
}
