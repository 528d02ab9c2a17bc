import { onScopeDispose, watch } from 'vue'
import { api } from '@/api'
import type { Loaded } from '@/composables/useLoad'
import { EditionStatus, type BookPreview } from '@/types/book'

const PACE = 10_000

/** Looks every ten seconds how a book is getting on, as long as somebody waits for it. */
export function useProgress(isWaiting: () => boolean, look: () => Promise<unknown>) {
  let timer: ReturnType<typeof setInterval> | undefined
  const stop = () => clearInterval(timer)
  watch(
    isWaiting,
    waits => {
      stop()
      if (waits) timer = setInterval(() => void look().catch(() => {}), PACE)
    },
    { immediate: true },
  )
  onScopeDispose(stop)
}

/** The same for the page of one edition: it is read anew once the edition was made, or published. */
export function useEditionProgress(page: Loaded<BookPreview>) {
  const { making, publishing } = EditionStatus
  useProgress(
    () => [making, publishing].some(status => status === page.data?.status),
    async () => {
      const reply = await api.clanPrint.detail(page.data.id, { quiet: true })
      if (reply.msg === 1 && reply.data.status !== page.data.status) await page.reload()
    },
  )
}
