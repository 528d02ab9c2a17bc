import { watch } from 'vue'
import { useUnsaved } from '@/platform/leaving'
import type { Loaded } from './useLoad'

/**
 * Asks before the user leaves a page whose data, once read, were changed: typed text would be lost. `typed` tells which part
 * of the data that is, where some of it comes by itself.
 */
export function useUnsavedChanges<T>(page: Loaded<T>, typed: (data: T) => unknown = data => data) {
  let begun: string | undefined
  const text = () => JSON.stringify(typed(page.data))
  watch(
    () => page.data,
    () => (begun = text()),
  )
  useUnsaved(() => begun !== undefined && text() !== begun)
}
