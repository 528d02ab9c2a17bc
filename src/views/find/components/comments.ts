import { api } from '@/api'
import type { NewComment } from '@/components/comment-drawer/comment-drawer.vue'
import type { MediaComment } from '@/types/comment'
import type { DiscoverWork, WorkComment } from '@/types/find'

/** A comment as the comment drawer draws it. */
function shown({ nickname, likeType, zan, cai, children, ...comment }: WorkComment): MediaComment {
  return {
    ...comment,
    nickName: nickname,
    isLike: likeType === 0,
    likeCount: zan,
    isDislike: likeType === 1,
    dislikeCount: cai,
    isManage: false,
    children: children?.map(shown),
  }
}

/** The comments of a work, for the comment drawer. */
export const commentsOf = (work: DiscoverWork) => ({
  async list() {
    const reply = await api.findComment.getList(work.id)
    if (reply.msg !== 1) return reply
    const { total, comments } = reply.data
    work.comment = total
    return { ...reply, data: { total, list: (comments ?? []).map(shown) } }
  },
  add: (comment: NewComment) => api.findComment.add({ findId: work.id, ...comment }),
  like: ({ id }: MediaComment) => api.findComment.like({ commentId: id, type: 0 }),
  dislike: ({ id }: MediaComment) => api.findComment.like({ commentId: id, type: 1 }),
})
