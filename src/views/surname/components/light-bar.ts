import { computed, ref } from 'vue'
import { onPageScroll } from '@/platform/pages'

const HEAD = 130

/** The top bar of a page that begins with a dark picture: white on it, then dark on white. Bind it to `<HTopNavBar>`. */
export function useLightBar() {
  const scroll = ref(0)
  onPageScroll(({ scrollTop }) => (scroll.value = scrollTop))
  return computed(() => ({
    isShowTitle: true,
    scroll: scroll.value,
    sH: HEAD,
    color: scroll.value > HEAD ? '#000000' : '#ffffff',
  }))
}
