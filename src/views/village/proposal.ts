import { ref } from 'vue'
import { api } from '@/api'
import { useSending } from '@/composables/useSending'
import { useUnsavedForm } from '@/composables/useUnsavedForm'
import { useLayer } from '@/platform/leaving'
import type { VillageCorrection } from '@/types/village'
import { $auth, $prompt } from '@/utils'
import { newForm } from '@/utils/newForm'
import { dataOf } from '@/utils/reply'
import { NO_ANSWER, refusalOf } from '@/utils/request'

/** The correction of a village that the user is writing; none while they only read. */
export function useProposal() {
  const proposal = ref<VillageCorrection>()
  /** The form waits for the user's earlier proposal from the server. */
  const isLoading = ref(false)
  const typed = useUnsavedForm(() => !isLoading.value && proposal.value)

  async function begin(villageId: number) {
    await $auth.check()
    const mine = newForm({ villageId, images: [] })
    proposal.value = mine
    const asked = proposal.value
    isLoading.value = true
    const reply = await api.village.myCorrection(villageId).catch(refusalOf)
    if (proposal.value !== asked) return
    isLoading.value = false
    // A correction that never had pictures may come without a list of them.
    proposal.value =
      reply?.msg === 1 ? { ...mine, ...reply.data, images: reply.data.images ?? [] } : undefined
    typed.begin()
    if (reply?.msg !== 1) $prompt.toast(reply?.msbox || NO_ANSWER)
  }

  /** Gives the proposal up. False when the user would rather go on writing. */
  async function drop() {
    if (isSending.value || !(await typed.mayClose())) return false
    proposal.value = undefined
    return true
  }

  const [submit, isSending] = useSending(async () => {
    if (!proposal.value || isLoading.value) return
    dataOf(await api.village.saveCorrection(proposal.value))
    proposal.value = undefined
    $prompt.success('提交成功，请等待审核')
  })

  useLayer(() => !!proposal.value, drop)

  return { proposal, isLoading, isSending, begin, drop, submit }
}
