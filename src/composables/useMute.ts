import { ref } from 'vue'
import { api } from '@/api'
import { onShow } from '@/platform/pages'
import { session } from '@/utils/session'

/**
 * Whether the user may not post or reply. Ask with `getMute`; it is asked again whenever the page is seen again. Without
 * an answer the server itself refuses what may not be.
 */
export function useMute() {
  const isMute = ref(false)
  let asked = false
  let shown = false

  async function getMute() {
    asked = true
    if (!session.user) return
    const reply = await api.user.isPublishLock(session.user.id, { loading: false }).catch(() => undefined)
    if (reply?.msg === 1) isMute.value = reply.data
  }

  onShow(() => {
    if (shown && asked) void getMute()
    shown = true
  })

  return { isMute, getMute }
}
