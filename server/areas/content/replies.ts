/*
 * Lets readers talk under an item: writing, listing, liking and deleting replies. Each route finds
 * the item through openTalk or openItem, which refuse those who may not see it. Threads are two
 * deep: a top reply has its floor number in level, and an answer hangs directly below a top reply
 * through pParentId, with level 0. Counting, listing and deleting rely on that.
 */
import type { Replies } from '@/api/content'
import type { ContentReply } from '@/types/content'
import { MessageType } from '@/types/message'
import { withdraw } from '../../base/notify'
import { forUsers, needVoice, ok, refuse, type Call, type Operations } from '../../base/operations'
import { friendlyTime, stamp } from '../../base/time'
import {
  author,
  likes,
  likesOf,
  isOwn,
  managesItem,
  openItem,
  openTalk,
  replies,
  repliesOf,
  tellAbout,
  toggleLike,
  type ReplyRow,
} from './records'

export function showReply(call: Call, reply: ReplyRow): ContentReply {
  const { nickName, avatar } = author(call, reply.userId)
  const liked = likesOf(call, reply.contentId, reply.id)
  return {
    id: reply.id,
    userId: reply.userId,
    nickname: nickName,
    avatar,
    content: reply.content,
    time: friendlyTime(reply.createTime),
    level: reply.level,
    pParentId: reply.pParentId,
    toUserId: reply.toUserId,
    toNickname: reply.toUserId ? author(call, reply.toUserId).nickName : '',
    replyCount: call.db(replies).where(row => row.pParentId === reply.id).length,
    likeCount: liked.length,
    isLike: liked.some(row => row.userId === call.user.id),
    isMine: reply.userId === call.user.id,
  }
}

function answer(call: Call): ContentReply {
  const { db, user, int, limited } = call
  needVoice(call)
  const item = openTalk(call, int('contentId'))
  const content = limited('content', 100) || refuse('请输入回复内容')
  const answers = int('parentId') || int('pParentId')
  const answered = repliesOf(call, item.id).find(({ id }) => id === answers)
  if (answers && !answered) refuse('该回复已删除')
  // Only a top reply takes a floor. The last number given here is kept on the item, so it isn't
  // given again: when floor 3 is deleted, the next is still 4.
  if (!answered)
    item.floors = Math.max(item.floors ?? 0, ...repliesOf(call, item.id).map(row => row.level)) + 1
  const reply = db(replies).add({
    contentId: item.id,
    userId: user.id,
    content,
    toUserId: answered?.userId ?? 0,
    pParentId: answered?.pParentId || answered?.id || 0,
    level: answered ? 0 : item.floors!,
    createTime: stamp(),
  })
  // The Set keeps a writer who is answered under their own item from being told twice.
  for (const userId of new Set([item.userId, reply.toUserId]))
    tellAbout(call, item, userId, { type: MessageType.comment, content })
  return showReply(call, reply)
}

function replyList(call: Call) {
  const { int } = call
  const item = openTalk(call, int('contentId'))
  const rows = repliesOf(call, item.id).filter(
    row => row.pParentId === int('parentId') && (int('type') !== 1 || row.userId === item.userId),
  )
  // The filter has made a new array, so reversing it leaves the table's own order alone.
  if (int('orderBy') === 1) rows.reverse()
  return { list: rows.map(reply => showReply(call, reply)) }
}

export default {
  'POST /content/reply': forUsers(answer),
  'GET /content/reply/list': replyList,
  'GET /content/reply/like/:id': forUsers(call => {
    const reply = call.db(replies).get(call.int('id')) ?? refuse('该回复已删除')
    toggleLike(call, openTalk(call, reply.contentId).id, reply.id)
    return likesOf(call, reply.contentId, reply.id).length
  }),
  'GET /content/reply/del/:id': forUsers(call => {
    const { db, user } = call
    const reply = db(replies).get(call.int('id')) ?? refuse('该回复已删除')
    // Not openTalk: a writer who has left the family still sees the item alone, and may still
    // delete replies there.
    const item = openItem(call, reply.contentId)
    if (reply.userId !== user.id && !isOwn(call, item) && !managesItem(call, item))
      refuse('您无权删除该回复', 405)
    // A top reply takes its answers along. One level is enough, as answers never hang below
    // answers.
    const gone = db(replies).where(row => row === reply || row.pParentId === reply.id)
    for (const { userId, content } of gone)
      withdraw(db, { type: MessageType.comment, operateId: userId, bill: item.id, content })
    db(replies).remove(row => gone.includes(row))
    db(likes).remove(({ replyId }) => gone.some(({ id }) => id === replyId))
    return ok()
  }),
} satisfies Operations<Replies>
