import { reactive } from 'vue'
import { api } from '@/api'
import type { SeekRootReply } from '@/types/seekRoot'
import { $auth, $navigate, $prompt } from '@/utils'
import { session } from '@/utils/session'

/** What can be done with a reply, on its floor or in the drawer. */

export const report = (userId: number) =>
  $navigate.nav(`/pages/chat/report?userId=${session.user?.id}&toUserId=${userId}`)

interface Liked {
  id: number
  isLike: boolean
  likeCount: number
}

/** Likes a post or a reply, or takes the like back, by the operation of its kind. */
export async function toggleLike(record: Liked, like: typeof api.seekRoot.like) {
  await $auth.check()
  const liked = reactive(record)
  const value = !liked.isLike
  const reply = await like(liked.id, value)
  if (reply.msg !== 1) return $prompt.toast(reply.msbox)
  // A second tap may have been quicker than the first answer.
  if (liked.isLike !== value)
    Object.assign(liked, { isLike: value, likeCount: liked.likeCount + (value ? 1 : -1) })
}

/** The menu of a reply. Tells whether it was deleted. */
export async function openMenu({ id, userId }: SeekRootReply): Promise<boolean> {
  const isOwn = session.hasLogin && userId === session.user?.id
  if ((await $prompt.sheet([isOwn ? '删除' : '举报'])) !== 0) return false
  if (!isOwn) {
    await $auth.check()
    report(userId)
    return false
  }
  const { confirm } = await $prompt.modal('确认删除当前评论？')
  if (!confirm) return false
  const reply = await api.seekRoot.replyDelete(id)
  if (reply.msg !== 1) {
    $prompt.toast(reply.msbox)
    return false
  }
  $prompt.success('删除成功')
  return true
}
