import { reactive, ref } from 'vue'
import type { ApiReply, Id } from '@/types/common'
import type { LineageTextQuery, LineageTextWindow } from '@/types/member'
import { $prompt } from '@/utils'
import { latestOnly } from '@/utils/latest'
import { readOpen } from '@/utils/readOpen'
import { NO_ANSWER, refusalOf } from '@/utils/request'

/** Asks the server for a part of the text; `loading` lets the request show that it takes its time. */
type Ask = (query: LineageTextQuery, loading: boolean) => Promise<ApiReply<LineageTextWindow>>

export type TextWindow = ReturnType<typeof useTextWindow>

/** The part of a lineage's text that is shown. The server cuts it; there is never more than one. */
export function useTextWindow(ask: Ask) {
  const query = reactive<LineageTextQuery>({ type: 0, index: null, memberId: null, refresh: false })
  /** None until the first one has come. */
  const part = ref<LineageTextWindow>()
  /** Why the first one did not come. */
  const fault = ref('')

  let shown = { ...query }
  const calls = latestOnly()
  /** Resolves with whether the window is now what was asked for. A later call drops this one. */
  async function getMemberList(loading = true): Promise<boolean> {
    const isLatest = calls.begin()
    fault.value = ''
    const asked = { ...query }
    const reply = await readOpen(() => ask(asked, loading)).catch(refusalOf)
    if (!isLatest()) return false
    if (reply?.msg === 1) {
      part.value = reply.data
      query.refresh = false
      shown = asked
      return true
    }
    if (!part.value) {
      fault.value = reply?.msbox || '加载失败，请检查网络后重试'
      return false
    }
    // The old window stays, and with it the kind of text and the place that it was asked for.
    Object.assign(query, shown, { refresh: query.refresh })
    $prompt.toast(reply?.msbox || NO_ANSWER)
    return false
  }

  /** Asks for the window around a member; without one for the first. */
  function toMember(memberId: Id | null = null) {
    Object.assign(query, { memberId: memberId || null, index: memberId ? null : 0 })
    return getMemberList()
  }

  function toIndex(index: number, loading = true) {
    Object.assign(query, { memberId: null, index })
    return getMemberList(loading)
  }

  /** A deleted member cannot be asked for again, so the window is loaded by its position. */
  const withoutMember = (id: number) =>
    Number(query.memberId) === id ? toIndex(part.value?.startIndex ?? 0) : getMemberList()

  /** Loads the shown part anew, even if some of its members are gone by now. */
  const refresh = () => part.value && toIndex(part.value.startIndex, false)

  /** Another lineage begins with nothing on the screen. */
  const clear = () => (part.value = undefined)

  return { query, part, fault, getMemberList, toMember, toIndex, withoutMember, refresh, clear }
}
