import { ref } from 'vue'
import { api } from '@/api'
import { session } from '@/utils/session'

/** Whether the user may not post or reply. Ask with `getMute`; without an answer the server itself refuses what may not be. */
export function useMute() {
  const isMute = ref(false)

  async function getMute() {
    if (!session.user) return
    const reply = await api.user.isPublishLock(session.user.id).catch(() => undefined)
    if (reply?.msg === 1) isMute.value = reply.data
  }

  return { isMute, getMute }
}
