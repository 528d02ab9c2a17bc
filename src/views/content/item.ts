import { ref } from 'vue'
import { api } from '@/api'
import { useSending } from '@/composables/useSending'
import type { SharePayload } from '@/composables/useShare'
import type { ContentDetails } from '@/types/content'
import { dataOf } from '@/utils/reply'

declare module '@/utils/events' {
  interface AppEvents {
    /** An article that was on the server before has been published anew. */
    'article-update': void
  }
}

/** What readers do with an item beside answering it. */
export function useItem(itemOf: () => ContentDetails) {
  const [like] = useSending(
    async () => {
      const item = itemOf()
      dataOf(await api.content.like(item.id))
      item.isLike = !item.isLike
      item.likeCount += item.isLike ? 1 : -1
    },
    { signedIn: true },
  )

  const share = ref<SharePayload>()
  /** Only counts the share. */
  const onShared = () => api.content.share(itemOf().id).catch(() => {})

  return { like, share, onShared }
}
