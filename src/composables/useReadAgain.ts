import { onScopeDispose } from 'vue'
import { topPage, usePageEntry, whenShown } from '@/platform/pages'
import { useEvent } from './useEvent'

/** The names of the user, a family, its lineages, members and memorials may be shown anywhere, too. The page that saved them has the new ones. */
const savedAbove = [
  'user-profile-change',
  'project-change',
  'clan-update-back',
  'clan-member-change',
  'clan-member-delete',
  'memorial-change',
] as const

/**
 * Runs `read` once a payment has proved paid, was refused or may be paid, since what is bought and what it costs may be shown
 * anywhere, and once an answer was lost or another day has begun: at once on the shown page, on those below as soon as they are
 * seen again.
 * These also read anew what a page above has saved.
 * Call the result whenever the same is read for another reason.
 */
export function useReadAgain(read: () => unknown) {
  const page = usePageEntry()
  let isStale = false
  const settle = () => void (isStale = false)
  onScopeDispose(settle)
  async function readWhenShown() {
    if (isStale) return
    isStale = true
    await whenShown(page)
    if (!isStale) return
    // The read may not happen now, as while somebody is typing, and the next payment has to ask for it again.
    settle()
    await read()
  }
  useEvent('payment-change', readWhenShown)
  useEvent('answer-lost', readWhenShown)
  useEvent('day-changed', readWhenShown)
  for (const name of savedAbove)
    useEvent(name, () => {
      if (page && page !== topPage()) void readWhenShown()
    })
  return settle
}
