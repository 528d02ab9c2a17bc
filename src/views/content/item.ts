import { ref } from 'vue'
import { api } from '@/api'
import { useContentChange } from '@/composables/useContentChange'
import { useContentLike } from '@/composables/useContentLike'
import type { SharePayload } from '@/composables/useShare'
import type { ContentDetails } from '@/types/content'

declare module '@/utils/events' {
  interface AppEvents {
    /** An article that was on the server before has been published anew. */
    'article-update': void
  }
}

/** What readers do with an item beside answering it. */
export function useItem(itemOf: () => ContentDetails) {
  const [like] = useContentLike(itemOf)
  useContentChange(itemOf, change => {
    const item = itemOf()
    if ('reply' in change) item.replyCount++
    else if ('deletedReply' in change) item.replyCount -= 1 + change.deletedReply.replyCount
    else if (item.isLike !== change.isLike) {
      item.isLike = change.isLike
      item.likeCount += change.isLike ? 1 : -1
    }
  })

  const share = ref<SharePayload>()
  /** Only counts the share. */
  const onShared = () => api.content.share(itemOf().id).catch(() => {})

  return { like, share, onShared }
}
