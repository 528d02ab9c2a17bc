/*
 * Serves the comments below a work: reads them as threads, adds one, and takes votes. Reading and
 * adding open the work first, so a missing work is refused before its comments are looked at; a
 * vote needs just the comment's id. Votes are kept as two lists of user ids, from which `show`
 * derives the counts and the reader's own vote.
 */
import type { Replies } from '@/api/findComment'
import type { WorkComment } from '@/types/find'
import { faceOf } from '../../base/accounts'
import { forUsers, ok, refuse, type Call, type Operations } from '../../base/operations'
import { sentComment, threadsOf } from '../../base/threads'
import { friendlyTime } from '../../base/time'
import { comments, openWork, type Comment } from './records'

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

/**
 * Without a workId the comment's own is compared with itself and passes; with one, a comment of
 * another work is refused like a missing one.
 */
function openComment({ db }: Call, id: number, workId?: number) {
  const comment = db(comments).get(id)
  return comment && (workId ?? comment.workId) === comment.workId ? comment : refuse('评论不存在或已删除')
}

export default {
  'GET /findComment/comments/:workId': call => {
    const { id } = openWork(call, call.int('workId'))
    const all = call
      .db(comments)
      .where(({ workId }) => workId === id)
      .map(comment => show(call, comment))
    // The total is taken before the rows are grouped, so answers count too.
    return ok({ total: all.length, comments: threadsOf(all) })
  },
  'POST /findComment/add': forUsers(call => {
    const { id: workId } = openWork(call, call.int('findId'))
    // The lookup is bound to this work, so it refuses a comment that stands below another.
    const comment = sentComment(call, id => openComment(call, id, workId))
    call.db(comments).add({ ...comment, workId, likes: [], dislikes: [] })
    return ok()
  }),
  'POST /findComment/addLike': forUsers(call => {
    const comment = openComment(call, call.int('commentId'))
    const mine = call.int('type') === 1 ? 'dislikes' : 'likes'
    // Read before the lists are filtered: afterwards it would be false, and repeating a vote could
    // not withdraw it.
    const had = comment[mine].includes(call.user.id)
    const others = (users: number[]) => users.filter(id => id !== call.user.id)
    // The user leaves both lists before joining one, so nobody stands in both.
    comment.likes = others(comment.likes)
    comment.dislikes = others(comment.dislikes)
    if (!had) comment[mine].push(call.user.id)
    return ok()
  }),
} satisfies Operations<Replies>
