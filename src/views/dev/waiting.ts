import { usePagedList } from '@/composables/usePagedList'
import { useSending } from '@/composables/useSending'
import { BuildConfig } from '@/config'
import { onShow } from '@/platform/pages'
import type { ApiRefusal, ApiReply } from '@/types/common'
import { $prompt } from '@/utils'
import { dataOf, listOf, messageOf } from '@/utils/reply'
import { httpWrapper } from '@/utils/request'

export type Waiting = { id: number | string; name: string }

/** A list of what the local server has for its developer alone. */
export async function listForDeveloper<T>(name: string): Promise<ApiRefusal | { msg: 1; data: T[] }> {
  const reply = await httpWrapper.get<T[] | ApiRefusal>(`${BuildConfig.baseUrl}/dev-console/${name}`)
  return Array.isArray(reply) ? { msg: 1, data: reply } : reply
}

/** Steps that wait for somebody outside the app, such as sending a parcel; the developer takes them on the local server. */
export function useWaiting(kind: 'orders' | 'households') {
  const address = `${BuildConfig.baseUrl}/dev-console/${kind}`
  const rows = usePagedList(() => listForDeveloper<Waiting>(kind))
  onShow(() => rows.restart({ keep: true }))
  const [act] = useSending(async ({ id }: Waiting, choice?: object) => {
    const reply = await httpWrapper.post<ApiReply>(`${address}/${id}`, choice)
    // Also after a refusal, since somebody else may have been faster.
    await rows.restart({ keep: true })
    dataOf(reply)
    if (messageOf(reply)) $prompt.toast(messageOf(reply))
  })
  /** The choices for one of them, with a note on what to know before one is made. */
  async function choicesFor<T>({ id }: Waiting) {
    const reply = await httpWrapper.get<ApiReply<T[]>>(`${address}/${id}`)
    return { choices: listOf(reply), note: messageOf(reply) }
  }
  return { rows, act, choicesFor }
}
