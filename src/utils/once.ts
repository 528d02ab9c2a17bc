import type { ApiReply } from '@/types/common'
import { dataOf, refuse } from './reply'
import { isSignedOut, RequestError } from './request'

/**
 * Gives a function that sends once what would count twice, such as an amount that is added, however often the user tries.
 * `look` reads what is there before, and gives a question: whether it has arrived. It is asked after a call without an
 * answer, before anything is sent again. The function resolves once it has arrived. `what` tells a new try from one with
 * other contents, which the earlier one cannot stand for.
 */
export function onlyOnce() {
  let open: { hasArrived: () => Promise<boolean>; what: string } | undefined
  return async (look: () => Promise<() => Promise<boolean>>, send: () => Promise<ApiReply>, what = '') => {
    const earlier = open
    const isDone = await earlier?.hasArrived()
    open = undefined
    if (isDone) return earlier!.what === what ? undefined : refuse('上一次提交已经成功，请核对后再提交')
    const hasArrived = await look()
    try {
      dataOf(await send())
    } catch (error) {
      if (!(error instanceof RequestError) || isSignedOut(error)) throw error
      open = { hasArrived, what }
      if (!(await hasArrived())) throw error
      open = undefined
    }
  }
}
