import type { ApiReply } from '@/types/common'
import { dataOf } from './reply'
import { isSignedOut, RequestError } from './request'

/**
 * Gives a function that sends once what would count twice, such as an amount that is added, however often the user tries.
 * `look` reads what is there before, and gives a question: whether it has arrived. It is asked after a call without an
 * answer, before anything is sent again. The function resolves once it has arrived.
 */
export function onlyOnce() {
  let hasArrived: (() => Promise<boolean>) | undefined
  return async (look: () => Promise<() => Promise<boolean>>, send: () => Promise<ApiReply>) => {
    const isDone = await hasArrived?.()
    hasArrived = undefined
    if (isDone) return
    const question = await look()
    try {
      dataOf(await send())
    } catch (error) {
      if (!(error instanceof RequestError) || isSignedOut(error)) throw error
      hasArrived = question
      if (!(await question())) throw error
      hasArrived = undefined
    }
  }
}
