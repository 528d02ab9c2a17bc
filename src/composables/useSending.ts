import { hasInjectionContext, ref, type Ref } from 'vue'
import { onUnload } from '@/platform/pages'
import { $auth } from '@/utils/auth'
import { events } from '@/utils/events'
import { $prompt } from '@/utils/prompt'
import { messageOf, Refusal } from '@/utils/reply'
import { isUnanswered } from '@/utils/request'

/**
 * A button's action that cannot run twice: from the tap until the call has answered or failed, further taps do nothing.
 * The refusal that `dataOf` throws ends it and is told to the user. After a lost answer the page reads anew what it shows, as
 * the pages below do when the user went back to them before the answer came.
 * With `signedIn` a guest is asked to sign in instead.
 *
 *     const [remove, removing] = useSending(async (id: number) => {
 *       dataOf(await api.address.del(id))
 *       $prompt.success('删除成功')
 *     })
 *     <HButton :loading="removing" @click="remove(address.id)">
 */
export function useSending<A extends unknown[], R>(
  action: (...args: A) => Promise<R>,
  { signedIn = false } = {},
): [(...args: A) => Promise<R | undefined>, Readonly<Ref<boolean>>] {
  const sending = ref(false)
  let isLeft = false
  // An action that closes the page itself ends at once.
  if (hasInjectionContext()) onUnload(() => setTimeout(() => (isLeft = sending.value)))

  async function run(...args: A) {
    // Asked before the lock, since it never settles for a guest.
    if (signedIn) await $auth.check()
    if (sending.value) return undefined
    sending.value = true
    try {
      return await action(...args)
    } catch (error) {
      if (isUnanswered(error)) events.emit('answer-lost')
      if (!(error instanceof Refusal)) throw error
      $prompt.toast(error.message || messageOf(undefined))
      return undefined
    } finally {
      sending.value = false
      if (isLeft) events.emit('answer-lost')
    }
  }

  return [run, sending]
}
