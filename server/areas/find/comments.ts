import type { Replies } from '@/api/findComment'
import type { WorkComment } from '@/types/find'
import { faceOf } from '../../base/accounts'
import { forUsers, needVoice, ok, refuse, type Call, type Operations } from '../../base/operations'
import { friendlyTime, stamp } from '../../base/time'
import { comments, workOf, type Comment } from './records'

function show({ db, user }: Call, { likes, dislikes, ...comment }: Comment): WorkComment {
  const { id, userId, parentId, content, createTime } = comment
  const { nickName: nickname, photo } = faceOf(db, userId)
  return {
    id,
    userId,
    parentId,
    content,
    nickname,
    photo,
    ipAddress: null,
    createTime: friendlyTime(createTime),
    likeType: likes.includes(user.id) ? 0 : dislikes.includes(user.id) ? 1 : null,
    zan: likes.length,
    cai: dislikes.length,
    children: null,
  }
}

const commentOf = ({ db }: Call, id: number) => db(comments).get(id) ?? refuse('评论不存在或已删除')

export default {
  'GET /findComment/comments/:workId': call => {
    const { id } = workOf(call, call.int('workId'))
    const all = call
      .db(comments)
      .where(({ workId }) => workId === id)
      .map(comment => show(call, comment))
    const answersTo = (comment: WorkComment) => all.filter(({ parentId }) => parentId === comment.id)
    const first = all.filter(({ parentId }) => !parentId).reverse()
    return ok({
      total: all.length,
      comments: first.map(comment => {
        const children = answersTo(comment)
        return children.length ? { ...comment, children } : comment
      }),
    })
  },
  'POST /findComment/add': forUsers(call => {
    const { db, user } = call
    needVoice(call)
    const { id: workId } = workOf(call, call.int('findId'))
    const content = call.text('content').trim().slice(0, 1000)
    if (!content) refuse('请输入评论内容')
    const parent = call.int('parentId') ? commentOf(call, call.int('parentId')) : null
    if (parent && parent.workId !== workId) refuse('评论不存在或已删除')
    // An answer to an answer stands beside it.
    const parentId = parent && (parent.parentId ?? parent.id)
    const createTime = stamp()
    db(comments).add({ workId, parentId, userId: user.id, content, createTime, likes: [], dislikes: [] })
    return ok()
  }),
  'POST /findComment/addLike': forUsers(call => {
    const comment = commentOf(call, call.int('commentId'))
    const mine = call.int('type') === 1 ? 'dislikes' : 'likes'
    const had = comment[mine].includes(call.user.id)
    const others = (users: number[]) => users.filter(id => id !== call.user.id)
    comment.likes = others(comment.likes)
    comment.dislikes = others(comment.dislikes)
    if (!had) comment[mine].push(call.user.id)
    return ok()
  }),
} satisfies Operations<Replies>
