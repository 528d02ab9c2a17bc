import { ref } from 'vue'
import { api } from '@/api'
import { useSending } from '@/mixins/sending'
import type { SharePayload } from '@/mixins/share'
import type { ContentDetails } from '@/types/content'
import { $auth, $prompt } from '@/utils'
import { accepted, messageOf } from '@/utils/reply'

declare module '@/utils/events' {
  interface AppEvents {
    /** An article that was on the server before has been published anew. */
    'article-update': void
  }
}

/** Whether the server did it; a refusal is told. */
export function done<T>(reply: T): boolean {
  if (accepted(reply)) return true
  $prompt.toast(messageOf(reply))
  return false
}

/** What readers do with an item beside answering it. */
export function useItem(itemOf: () => ContentDetails) {
  const [toggle] = useSending(async () => {
    const item = itemOf()
    if (!done(await api.content.like(item.id))) return
    item.isLike = !item.isLike
    item.likeCount += item.isLike ? 1 : -1
  })
  async function like() {
    await $auth.check()
    await toggle()
  }

  const share = ref<SharePayload>()
  /** Only counts the share. */
  const onShared = () => api.content.share(itemOf().id).catch(() => {})

  return { like, share, onShared }
}
