import { usePagedList } from '@/composables/usePagedList'
import { useSending } from '@/composables/useSending'
import { BuildConfig } from '@/config'
import { onShow } from '@/platform/pages'
import { httpWrapper } from '@/utils/request'

type Waiting = { id: number | string; name: string }

/** What waits on the local server for somebody outside the app, and the way to do it in their place. */
export function useWaiting(kind: 'orders' | 'households') {
  const address = `${BuildConfig.baseUrl}/dev-console/${kind}`
  const rows = usePagedList(async () => ({
    msg: 1 as const,
    data: await httpWrapper.get<Waiting[]>(address),
  }))
  onShow(() => rows.restart({ keep: true }))
  const [act] = useSending(async ({ id }: Waiting) => {
    await httpWrapper.post(`${address}/${id}`)
    await rows.restart({ keep: true })
  })
  return { rows, act }
}
