import { usePagedList } from '@/composables/usePagedList'
import { useSending } from '@/composables/useSending'
import { BuildConfig } from '@/config'
import { onShow } from '@/platform/pages'
import type { ApiReply } from '@/types/common'
import { $prompt } from '@/utils'
import { dataOf, listOf, messageOf } from '@/utils/reply'
import { httpWrapper } from '@/utils/request'

export type Waiting = { id: number | string; name: string }

/** What waits on the local server for somebody outside the app, and the way to do it in their place. */
export function useWaiting(kind: 'orders' | 'households') {
  const address = `${BuildConfig.baseUrl}/dev-console/${kind}`
  const rows = usePagedList(async () => ({
    msg: 1 as const,
    data: await httpWrapper.get<Waiting[]>(address),
  }))
  onShow(() => rows.restart({ keep: true }))
  const [act] = useSending(async ({ id }: Waiting, choice?: object) => {
    const reply = await httpWrapper.post<ApiReply>(`${address}/${id}`, choice)
    dataOf(reply)
    if (messageOf(reply)) $prompt.toast(messageOf(reply))
    await rows.restart({ keep: true })
  })
  /** What can be chosen for one of them. */
  const choicesFor = async <T>({ id }: Waiting) =>
    listOf(await httpWrapper.get<ApiReply<T[]>>(`${address}/${id}`))
  return { rows, act, choicesFor }
}
