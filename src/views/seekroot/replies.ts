import { reactive } from 'vue'
import { api } from '@/api'
import { toReport } from '@/composables/actions'
import { useSending } from '@/composables/useSending'
import type { SeekRootReply } from '@/types/seekRoot'
import { $prompt } from '@/utils'
import { dataOf } from '@/utils/reply'
import { session } from '@/utils/session'

interface Liked {
  id: number
  isLike: boolean
  likeCount: number
}

/** The actions on a reply, on its floor or in the drawer: likes, and its menu. */
export function useReplies() {
  /** Likes a post or a reply, or takes the like back, by the operation of its kind. */
  const [like] = useSending(
    async (record: Liked, send: typeof api.seekRoot.like) => {
      const liked = reactive(record)
      const isLike = !liked.isLike
      dataOf(await send(liked.id, isLike))
      liked.isLike = isLike
      liked.likeCount += isLike ? 1 : -1
    },
    { signedIn: true },
  )

  const [remove] = useSending(async (id: number) => {
    const { confirm } = await $prompt.modal('确认删除当前评论？')
    if (!confirm) return false
    dataOf(await api.seekRoot.replyDelete(id))
    $prompt.success('删除成功')
    return true
  })

  /** Tells whether the reply was deleted. */
  async function openMenu({ id, userId }: SeekRootReply) {
    const isOwn = session.hasLogin && userId === session.user?.id
    if ((await $prompt.sheet([isOwn ? '删除' : '举报'])) !== 0) return false
    if (isOwn) return remove(id)
    await toReport(userId)
    return false
  }

  return { like, openMenu }
}
