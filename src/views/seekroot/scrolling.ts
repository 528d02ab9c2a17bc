import { onScopeDispose, ref } from 'vue'
import { onPageScroll } from '@/platform/pages'

/** Whether the page is being scrolled, or was within the last second. */
export function useScrolling() {
  const isScroll = ref(false)
  let timer: ReturnType<typeof setTimeout>
  onPageScroll(() => {
    isScroll.value = true
    clearTimeout(timer)
    timer = setTimeout(() => (isScroll.value = false), 1000)
  })
  onScopeDispose(() => clearTimeout(timer))
  return isScroll
}
