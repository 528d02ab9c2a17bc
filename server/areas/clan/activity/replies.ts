import type { Replies } from '@/api/activity'
import type { MediaComment } from '@/types/comment'
import { faceOf } from '../../../base/accounts'
import { forUsers, ok, refuse, type Call, type Operations } from '../../../base/operations'
import { sentComment, threadsOf } from '../../../base/threads'
import { friendlyTime } from '../../../base/time'
import { enter, openMedia, replies, toggleLike, type Reply } from './records'

function show(call: Call, reply: Reply, isManager: boolean): MediaComment {
  const { id, parentId, userId, content, createTime, likes } = reply
  return {
    id,
    parentId,
    userId,
    content,
    ...faceOf(call.db, userId),
    ipAddress: null,
    createTime: friendlyTime(createTime),
    isLike: likes.includes(call.user.id),
    likeCount: likes.length,
    isManage: isManager || userId === call.user.id,
  }
}

function openReply(call: Call, id = call.int('id'), mediaId?: number) {
  const reply = call.db(replies).get(id)
  if (!reply || (mediaId ?? reply.mediaId) !== reply.mediaId) refuse('评论不存在或已删除')
  openMedia(call, reply.mediaId)
  return reply
}

export default {
  'GET /project/activity/reply/:id': call => {
    const { isManager } = enter(call)
    const { id } = openMedia(call)
    const all = call
      .db(replies)
      .where(row => row.mediaId === id)
      .map(row => show(call, row, isManager))
    return ok({ total: all.length, list: threadsOf(all) })
  },
  'POST /project/activity/reply': forUsers(call => {
    const { id: mediaId } = openMedia(call, call.int('detailsId'))
    const reply = sentComment(call, id => openReply(call, id, mediaId))
    call.db(replies).add({ ...reply, mediaId, likes: [] })
    return ok()
  }),
  'POST /project/activity/reply/like/:id': forUsers(call => {
    toggleLike(openReply(call), call.user.id)
    return ok()
  }),
  'POST /project/activity/reply/delete/:id': forUsers(call => {
    const { id, userId } = openReply(call)
    if (userId !== call.user.id && !enter(call).isManager) refuse('没有操作权限', 405)
    call.db(replies).remove(row => row.id === id || row.parentId === id)
    return ok()
  }),
} satisfies Operations<Replies>
