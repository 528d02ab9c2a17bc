import type { Replies } from '@/api/user'
import type { MessageCount, MessageRecord } from '@/types/message'
import { accounts } from '../base/accounts'
import { notices, notify, type Notice } from '../base/notify'
import { forUsers, ok, paged, type Call, type Operations } from '../base/operations'
import { seedOnce } from '../base/records'
import { people } from '../sample/people'
import { contents, likes, replies } from './content'

const [COMMENT, FOLLOWER, LIKE, CORRECTION] = [6, 8, 9, 10]
const TYPES = 10

/** What a list shows: 0 everything, -1 what the system says, any other its own kind. */
function belongs(type: number, listed: number) {
  if (listed === -1) return ![COMMENT, FOLLOWER, LIKE, CORRECTION].includes(type)
  return !listed || type === listed
}

/** Likes and corrections have lists of their own, and stay new until those are read. */
const isRead = (type: number, listed: number) =>
  belongs(type, listed) && (listed !== 0 || ![LIKE, CORRECTION].includes(type))

function record({ db }: Call, notice: Notice): MessageRecord {
  const { id, type, title, content, createTime, bill, projectId, clanId } = notice
  const actor = db(accounts).get(notice.operateId)
  const operate = actor && { nickName: actor.nickName, photo: actor.photo }
  const item = type === COMMENT || type === LIKE ? db(contents).get(bill) : undefined
  return {
    ...{ id, type, title, content, createTime, bill },
    operate: operate ?? null,
    contents: item
      ? {
          type: item.contentType,
          title: item.content,
          photo: item.media[0]?.cover || item.media[0]?.path || '',
        }
      : null,
    ...(type === CORRECTION && { user: operate, status: notice.isRead ? 1 : 0, projectId, clanId }),
  }
}

/** What others have said to the sample user's posts; the latest is still new. */
seedOnce('notices: answers to posts', db => {
  const author = people.chenXiaolan.id
  const own = db(contents).where(({ userId }) => userId === author)
  const times = new Map(own.map(({ id, createTime }) => [id, createTime]))
  const told = [
    ...db(replies).all.map(({ userId, contentId, content, createTime }) => ({
      ...{ type: COMMENT, operateId: userId, bill: contentId, content, createTime },
    })),
    ...db(likes).all.flatMap(({ userId, contentId, replyId }) =>
      replyId ? [] : [{ type: LIKE, operateId: userId, bill: contentId, createTime: times.get(contentId)! }],
    ),
  ].filter(({ bill }) => times.has(bill))
  told.sort((a, b) => a.createTime.localeCompare(b.createTime))
  for (const one of told) notify(db, author, one)
  const all = db(notices).where(({ userId }) => userId === author)
  for (const notice of all.slice(0, -5)) notice.isRead = true
  notify(db, author, {
    type: 1,
    title: '欢迎使用Qarvel',
    content: '您的家族“颍川陈氏族谱”已经开修。长按族员可以添加配偶和子女。',
  })
})

export default {
  'GET /user/message/count': ({ db, user }) =>
    ok(
      Array.from({ length: TYPES }, (_, i): MessageCount => {
        const unread = db(notices).where(row => row.userId === user.id && !row.isRead && row.type === i + 1)
        return { type: i + 1, unread: unread.length }
      }),
    ),
  'GET /user/message/list': forUsers(call => {
    const { db, user, int } = call
    const type = int('type')
    const all = db(notices).where(row => row.userId === user.id)
    const page = paged(call, all.filter(row => belongs(row.type, type)).reverse())
    if (page.msg !== 1) return page
    const list = page.data.list.map(notice => record(call, notice))
    for (const notice of all) if (isRead(notice.type, type)) notice.isRead = true
    return ok({ ...page.data, list })
  }),
} satisfies Operations<Replies>
