import { useLeave } from '@/composables/useLeave'
import { useSending } from '@/composables/useSending'
import type { ApiReply } from '@/types/common'
import { $prompt, events } from '@/utils'
import { dataOf } from '@/utils/reply'

declare module '@/utils/events' {
  interface AppEvents {
    /** A family's collaborators or co-managers changed: somebody came, went, or was barred. */
    'clan-helper-change': void
  }
}

/** The actions on the pages about a collaborator and a co-manager: ask, send, tell, and bring the list below up to date. */
export function useHelperActions() {
  const leave = useLeave()

  const [act, busy] = useSending(
    async (question: string, send: () => Promise<ApiReply | void>, done: string, after: () => unknown) => {
      if (question && !(await $prompt.modal(question)).confirm) return
      dataOf(await send())
      $prompt.toast(done)
      events.emit('clan-helper-change')
      await after()
    },
  )
  return { act, busy, leave }
}
