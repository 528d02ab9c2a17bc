import { watch } from 'vue'
import { useUnsaved } from '@/platform/leaving'
import { useShown } from '@/platform/pages'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import type { Loaded } from './load'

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

/** Says why the page cannot go on, as soon as it is seen, and closes it. */
export function useErrorTips() {
  const shown = useShown()
  return (text?: string) => void shown().then(() => $prompt.error(text))
}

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
