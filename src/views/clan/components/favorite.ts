import { api } from '@/api'
import { useSending } from '@/composables/useSending'
import type { FamilyScope } from '@/types/common'
import { toggle } from '@/utils/toggle'

/** Keeps the page's family among the user's favourites, or takes it out. */
export function useFamilyFavorite(page: { family: FamilyScope; data: { isFavorite: boolean } }) {
  const [send] = useSending(
    async () => {
      await toggle(page.data, 'isFavorite', {
        read: () => api.project.details(page.family),
        send: () => api.project.favor(page.family),
      })
    },
    { signedIn: true },
  )
  return send
}
