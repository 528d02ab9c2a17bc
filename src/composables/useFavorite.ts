import { api } from '@/api'
import { events } from '@/utils'
import { dataOf } from '@/utils/reply'
import { useSending } from './useSending'

/** Marks a member as the user's favourite, or takes the mark away. Whatever shows it hears "clan-member-favorite". */
export function useFavorite() {
  const [send] = useSending(
    async (id: number, value: boolean) => {
      dataOf(await api.clanMember.favorite(id, value))
      events.emit('clan-member-favorite', { id, value })
    },
    { signedIn: true },
  )
  return send
}
