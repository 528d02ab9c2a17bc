import { api } from '@/api'
import type { FeedItem } from '@/types/content'
import { events } from '@/utils/events'
import { dataOf, refuse } from '@/utils/reply'
import { session } from '@/utils/session'
import { toggle } from '@/utils/toggle'
import { useSending } from './useSending'

/** Likes an item of the feeds, or takes the like back. Whatever shows it hears "post-details-sync". */
export function useContentLike(itemOf: () => Pick<FeedItem, 'id' | 'contentType' | 'isLike'>) {
  return useSending(
    async () => {
      const { id, contentType, isLike } = itemOf()
      let nickname = session.user?.nickName ?? ''
      const now = await toggle({ isLike }, 'isLike', {
        read: () => api.content.get(id),
        async send() {
          nickname = (dataOf(await api.content.like(id)) || refuse()).nickname
        },
      })
      events.emit('post-details-sync', { id, contentType, isLike: now, nickname })
      return now
    },
    { signedIn: true },
  )
}
