import { ref, type Ref } from 'vue'

/**
 * A button's action that cannot run twice: from the tap until the call has answered or failed, further taps do nothing.
 * Ask `$auth.check` before, not inside: it may never settle.
 *
 *     const [save, saving] = useSending(async () => { … })
 *     <van-button :loading="saving" @click="save()">
 */
export function useSending<A extends unknown[], R>(
  action: (...args: A) => Promise<R>,
): [(...args: A) => Promise<R | undefined>, Readonly<Ref<boolean>>] {
  const sending = ref(false)

  async function run(...args: A) {
    if (sending.value) return undefined
    sending.value = true
    try {
      return await action(...args)
    } finally {
      sending.value = false
    }
  }

  return [run, sending]
}
