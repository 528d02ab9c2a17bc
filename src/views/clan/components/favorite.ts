import { api } from '@/api'
import { useSending } from '@/mixins/sending'
import type { FamilyScope } from '@/types/common'
import { $auth, $prompt } from '@/utils'

/** Keeps the page's family among the user's favourites, or takes it out. */
export function useFamilyFavorite(page: { family: FamilyScope; data: { isFavorite: boolean } }) {
  const [send] = useSending(async () => {
    const reply = await api.project.favor(page.family)
    if (reply.msg === 1) page.data.isFavorite = !page.data.isFavorite
    else $prompt.toast(reply.msbox)
  })
  return async () => {
    await $auth.check()
    await send()
  }
}
