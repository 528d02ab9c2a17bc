import { onScopeDispose, ref } from 'vue'
import { onReady, usePageEntry } from '@/platform/pages'

/** Whether something on the page is being scrolled, or was within the last second. */
export function useScrolling() {
  const isScrolling = ref(false)
  const page = usePageEntry()
  let timer: ReturnType<typeof setTimeout>

  function follow({ target }: Event) {
    // A strip of tabs or pictures moves no text.
    if (!(target instanceof HTMLElement) || target.scrollHeight <= target.clientHeight) return
    isScrolling.value = true
    clearTimeout(timer)
    timer = setTimeout(() => (isScrolling.value = false), 1000)
  }

  // Scrolling does not bubble, and some pages scroll inside.
  onReady(() => page?.element?.addEventListener('scroll', follow, { capture: true, passive: true }))
  onScopeDispose(() => {
    page?.element?.removeEventListener('scroll', follow, { capture: true })
    clearTimeout(timer)
  })
  return isScrolling
}
