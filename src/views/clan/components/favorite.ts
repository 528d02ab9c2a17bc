import { api } from '@/api'
import { useSending } from '@/composables/useSending'
import type { FamilyScope } from '@/types/common'
import { dataOf } from '@/utils/reply'

/** Keeps the page's family among the user's favourites, or takes it out. */
export function useFamilyFavorite(page: { family: FamilyScope; data: { isFavorite: boolean } }) {
  const [send] = useSending(
    async () => {
      dataOf(await api.project.favor(page.family))
      page.data.isFavorite = !page.data.isFavorite
    },
    { signedIn: true },
  )
  return send
}
