import { computed, ref } from 'vue'
import { onPageScroll } from '@/platform/pages'

/** Where the picture ends, in px. */
const HEAD = 130

/**
 * The top bar of a page that begins with a dark picture: white on it, then dark on white. Until the picture is there,
 * it is dark as well. Bind it to `<HTopNavBar>`.
 */
export function useLightBar(isReady = () => true) {
  const scroll = ref(0)
  onPageScroll(({ scrollTop }) => (scroll.value = scrollTop))
  return computed(() => ({
    isShowTitle: true,
    scroll: scroll.value,
    sH: HEAD,
    color: !isReady() || scroll.value > HEAD ? '#000000' : '#ffffff',
  }))
}
