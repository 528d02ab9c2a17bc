import { api } from '@/api'
import { $auth, $prompt, events } from '@/utils'
import { useSending } from './sending'

/** Marks a member as the user's favourite, or takes the mark away. Whatever shows it hears "clan-member-favorite". */
export function useFavorite() {
  const [send] = useSending(async (id: number, value: boolean) => {
    const reply = await api.clanMember.favorite(id, value)
    if (reply.msg === 1) events.emit('clan-member-favorite', { id, value })
    else $prompt.toast(reply.msbox)
  })
  return async (id: number, value: boolean) => {
    await $auth.check()
    await send(id, value)
  }
}
