import type { Replies } from '@/api/user'
import { messageKinds, MessageType, type MessageCount, type MessageRecord } from '@/types/message'
import { accounts } from '../../base/accounts'
import { notices, notify, type Notice, writeReminders } from '../../base/notify'
import { forUsers, ok, paged, unlessRefused, type Call, type Operations } from '../../base/operations'
import { noteOn, seedOnce } from '../../base/records'
import { friendlyTime } from '../../base/time'
import { correctionNotice, decidedUnseen, listsReceived } from '../../family/corrections'
import { nameIn } from '../../family/identity'
import { corrections } from '../../family/records'
import { forgetWithFamily } from '../../family/removal'
import { people } from '../../sample/people'
import { contents, likes, openItem, replies } from '../content/records'

// Notices name the people of their family.
forgetWithFamily(({ db }, { id }) => db(notices).remove(({ projectId }) => projectId === id))

seedOnce('notices: answers to posts', db => {
  const author = people.chenXiaolan.id
  const times = new Map(
    db(contents)
      .where(({ userId }) => userId === author)
      .map(({ id, createTime }) => [id, createTime]),
  )
  const comments = db(replies).all.map(({ userId, contentId, content, createTime }) => ({
    type: MessageType.comment,
    operateId: userId,
    bill: contentId,
    content,
    createTime,
  }))
  const ofPosts = db(likes).where(({ replyId }) => !replyId)
  const praise = ofPosts.map(({ userId, contentId }) => ({
    type: MessageType.like,
    operateId: userId,
    bill: contentId,
    createTime: times.get(contentId) ?? '',
  }))
  const answers = [...comments, ...praise].filter(({ bill }) => times.has(bill))
  answers.sort((a, b) => a.createTime.localeCompare(b.createTime))
  const all = answers.map(one => notify(db, author, one))
  // The latest five are still unread.
  for (const notice of all.slice(0, -5)) if (notice) notice.isRead = true
  notify(db, author, {
    type: MessageType.system,
    title: '欢迎使用Qarvel',
    content: '您的家族“颍川陈氏族谱”已经开修。在树谱里点开族员，可以添加配偶和子女。',
  })
})

/** True if a list shows a type of messages: 0 lists everything, -1 the system's own, any other its own kind. */
function belongs(type: MessageType, listed: number) {
  if (listed === -1) return messageKinds[type].sum === 'notice'
  return !listed || type === listed
}

/** Opening the latest messages leaves likes and corrections unread: those have badges and lists of their own. */
const isRead = (type: MessageType, listed: number) =>
  belongs(type, listed) && (listed !== 0 || !messageKinds[type].hasBadge)

/** The kinds by which the user's notices are listed. A correction that her tab of corrections leaves out is a notice like others. */
function kindsFor({ db, user }: Call) {
  const hasTab = listsReceived(db, user)
  return ({ type }: Notice) => (type === MessageType.correction && !hasTab ? MessageType.system : type)
}

function record(call: Call, notice: Notice): MessageRecord {
  const { db } = call
  const { id, type, title, content, createTime, page, bill, projectId, clanId } = notice
  const actor = db(accounts).get(notice.operateId)
  const operate = actor && { nickName: nameIn(db, actor.id, projectId ?? 0), photo: actor.photo }
  const correction = type === MessageType.correction ? db(corrections).get(bill) : undefined
  const isAnswer = type === MessageType.comment || type === MessageType.like
  const item = isAnswer ? unlessRefused(() => openItem(call, bill ?? 0)) : undefined
  return {
    id,
    type,
    title,
    content: correction ? correctionNotice(db, correction) : content,
    page,
    bill,
    createTime: friendlyTime(createTime),
    operate: operate ?? null,
    contents: item
      ? {
          type: item.contentType,
          title: item.content,
          photo: item.media[0]?.cover || item.media[0]?.path || '',
        }
      : null,
    ...(type === MessageType.correction && {
      title: `${operate?.nickName ?? '用户'}提交了纠错`,
      page: `/clan/admin/correction-details?id=${bill}&projectId=${projectId}&clanId=${clanId}`,
      user: operate,
      status: notice.isRead ? 1 : 0,
      projectId,
      clanId,
    }),
  }
}

export default {
  'GET /user/message/count': call => {
    const { db, user } = call
    writeReminders(call)
    const kindOf = kindsFor(call)
    return ok(
      Object.keys(messageKinds).map((kind): MessageCount => {
        const type = Number(kind)
        const unread = db(notices).where(row => row.userId === user.id && !row.isRead && kindOf(row) === type)
        const decided = type === MessageType.correction ? decidedUnseen(db, user) : 0
        return { type, unread: unread.length + decided }
      }),
    )
  },
  'GET /user/message/list': forUsers(call => {
    const { db, user, int } = call
    const type = int('type')
    writeReminders(call)
    const kindOf = kindsFor(call)
    const all = db(notices).where(row => row.userId === user.id)
    const listed = all.filter(row => belongs(kindOf(row), type)).reverse()
    const page = paged(call, listed, notice => ({ ...record(call, notice), type: kindOf(notice) }))
    for (const notice of all) if (isRead(kindOf(notice), type)) noteOn(notice, { isRead: true })
    return page
  }),
} satisfies Operations<Replies>
