import { $navigate } from '@/utils/navigate'
import { useShown } from './useShown'

/**
 * Closes a form that is done, as soon as it is seen: another page may lie over it by then. Whoever left the form while it
 * was being sent stays where they are, and what waits for this never goes on.
 */
export function useLeave() {
  const shown = useShown()
  return async () => {
    await shown()
    await $navigate.back()
  }
}
