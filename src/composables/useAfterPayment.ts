import { onScopeDispose } from 'vue'
import { usePageEntry, whenShown } from '@/platform/pages'
import { useEvent } from './useEvent'

/**
 * Runs `read` once a payment has proved paid, since what it bought and what it cost may be shown anywhere: at once on the
 * shown page, on those below as soon as they are seen again. Call the result whenever the same is read for another reason.
 */
export function useAfterPayment(read: () => unknown) {
  const page = usePageEntry()
  let isStale = false
  const settle = () => void (isStale = false)
  onScopeDispose(settle)
  useEvent('payment-paid', async () => {
    if (isStale) return
    isStale = true
    await whenShown(page)
    if (isStale) await read()
  })
  return settle
}
