import { watch } from 'vue'
import type { Loaded } from './useLoad'
import { useUnsavedForm } from './useUnsavedForm'

/**
 * The same as `useUnsavedForm` for a page whose data, once read, are the form. `typed` tells which part of them that is,
 * where some of it comes by itself.
 */
export function useUnsavedChanges<T>(page: Loaded<T>, typed: (data: T) => unknown = data => data) {
  const { begin } = useUnsavedForm(() => page.data && typed(page.data))
  watch(() => page.data, begin)
  return { begin }
}
