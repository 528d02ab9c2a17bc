import { defineStore } from 'pinia'
import { computed, shallowRef } from 'vue'
import { api } from '@/api'
import { messageKinds, type MessageCount } from '@/types/message'
import { events } from '@/utils/events'
import { listOf } from '@/utils/reply'
import { session } from '@/utils/session'

/** Counts of unread messages. */
export const useMessageStore = defineStore('message', () => {
  const counts = shallowRef<MessageCount[]>([])

  const msgCount = computed(() => {
    const sums = { all: 0, notice: 0, system: 0, comment: 0, zan: 0, correction: 0 }
    for (const { type, unread } of counts.value) {
      sums.all += unread
      const kind = messageKinds[type]
      if (kind) sums[kind.sum] += unread
    }
    return sums
  })

  async function setCount() {
    const owner = session.user?.id
    const reply = await api.user.messageCount()
    if (reply.msg === 1 && session.user?.id === owner) counts.value = listOf(reply)
  }

  events.on('user-changed', user => {
    counts.value = []
    if (user) setCount().catch(() => {})
  })

  return { counts, msgCount, setCount }
})
