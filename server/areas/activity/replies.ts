import type { Replies } from '@/api/activity'
import type { MediaComment } from '@/types/comment'
import { faceOf } from '../../base/accounts'
import { forUsers, needVoice, ok, refuse, type Call, type Operations } from '../../base/operations'
import { friendlyTime, stamp } from '../../base/time'
import { enter, mediaOf, replies, toggleLike, type Reply } from './records'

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

function replyOf(call: Call, id = call.int('id')) {
  const reply = call.db(replies).get(id) ?? refuse('评论不存在或已删除')
  mediaOf(call, reply.mediaId)
  return reply
}

export default {
  'GET /project/activity/reply/:id': call => {
    const { isManager } = enter(call)
    const { id } = mediaOf(call)
    const all = call
      .db(replies)
      .where(row => row.mediaId === id)
      .map(row => show(call, row, isManager))
    const list = all
      .filter(({ parentId }) => !parentId)
      .reverse()
      .map(row => {
        const children = all.filter(({ parentId }) => parentId === row.id)
        return children.length ? { ...row, children } : row
      })
    return ok({ total: all.length, list })
  },
  'POST /project/activity/reply': forUsers(call => {
    const { db, user } = call
    needVoice(call)
    const mediaId = mediaOf(call, call.int('detailsId')).id
    const content = call.text('content').trim().slice(0, 1000)
    if (!content) refuse('请输入评论内容!')
    const parent = call.int('parentId') ? replyOf(call, call.int('parentId')) : null
    if (parent && parent.mediaId !== mediaId) refuse('评论不存在或已删除')
    // An answer to an answer stands beside it.
    const parentId = parent && (parent.parentId ?? parent.id)
    db(replies).add({ mediaId, parentId, userId: user.id, content, createTime: stamp(), likes: [] })
    return ok()
  }),
  'POST /project/activity/reply/like/:id': forUsers(call => {
    toggleLike(replyOf(call), call.user.id)
    return ok()
  }),
  'POST /project/activity/reply/delete/:id': forUsers(call => {
    const { id, userId } = replyOf(call)
    if (userId !== call.user.id && !enter(call).isManager) refuse('没有操作权限', 405)
    call.db(replies).remove(row => row.id === id || row.parentId === id)
    return ok()
  }),
} satisfies Operations<Replies>
