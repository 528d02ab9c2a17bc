import { computed, ref } from 'vue'
import { onPageScroll } from '@/platform/pages'

/**
 * The top bar of a page that begins with a dark picture: white on it, then dark on white. Until the picture is there,
 * it is dark as well. Bind it to `<HTopNavBar>`. The picture ends at `head`, in px.
 */
export function useLightBar(isReady = () => true, head = 130) {
  const scroll = ref(0)
  onPageScroll(({ scrollTop }) => (scroll.value = scrollTop))
  return computed(() => ({
    isShowTitle: true,
    scroll: scroll.value,
    sH: head,
    color: !isReady() || scroll.value > head ? '#000000' : '#ffffff',
  }))
}
