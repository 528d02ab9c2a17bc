import { ref } from 'vue'
import { api } from '@/api'
import { useContentChange } from '@/composables/useContentChange'
import { useContentLike } from '@/composables/useContentLike'
import { useLeave } from '@/composables/useLeave'
import { useSending } from '@/composables/useSending'
import type { SharePayload } from '@/composables/useShare'
import type { ContentDetails } from '@/types/content'
import { $navigate, $prompt, events } from '@/utils'
import { removeRecord } from '@/utils/removeRecord'

/** The readers' actions on an item, apart from replying. */
export function useItem(itemOf: () => ContentDetails) {
  const [like] = useContentLike(itemOf)
  useContentChange(itemOf, change => {
    const item = itemOf()
    if ('reply' in change) item.replyCount++
    else if ('deletedReply' in change) item.replyCount -= 1 + (change.deletedReply.replyCount ?? 0)
    else if (item.isLike !== change.isLike) {
      item.isLike = change.isLike
      item.likeCount += change.isLike ? 1 : -1
    }
  })

  const share = ref<SharePayload>()
  /** The share is only counted, so a failure needs no notice. */
  const onShared = () => api.content.share(itemOf().id).catch(() => {})

  return { like, share, onShared }
}

/** Shows a menu and does what was chosen. */
export async function choose(entries: Record<string, () => unknown>) {
  const chosen = await $prompt.sheet(Object.keys(entries))
  await Object.values(entries)[chosen ?? -1]?.()
}

/** The authors' actions on an item of their own. */
export function useOwnItem(itemOf: () => ContentDetails) {
  const leave = useLeave()
  const [remove] = useSending(async (question: string, success?: string) => {
    const { confirm } = await $prompt.modal(question)
    if (!confirm) return
    const { id, contentType } = itemOf()
    await removeRecord(
      () => api.content.del(id),
      () => api.content.get(id),
    )
    if (success) $prompt.toast(success)
    events.emit('content-deleted', { id, contentType })
    await leave()
  })
  /** The menu of articles, notices and campaigns. */
  const articleMenu = () =>
    choose({
      编辑: () => $navigate.nav(`/content/article-publish?id=${itemOf().id}`),
      删除: () => remove('是否删除', '删除成功'),
    })
  return { remove, articleMenu }
}
