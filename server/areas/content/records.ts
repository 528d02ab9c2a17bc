import { Audience, ContentStatus, isOfficial, PledgeStatus, PublishType } from '@/types/content'
import { MessageType } from '@/types/message'
import { accounts, faceOf } from '../../base/accounts'
import { forgetCommentsWithAccount, forgetRowsWithAccount, forgetWithAccount } from '../../base/closing'
import { notices, notify, type Notice } from '../../base/notify'
import { refuse, unlessRefused, type Call } from '../../base/operations'
import { idsOf, table, type Database, type Row } from '../../base/records'
import { callAs, joinedFamilies, refuseReader, roleIn, standing } from '../../family/access'
import { families } from '../../family/records'
import { forgetWithFamily, lostWithFamily } from '../../family/removal'
import { people } from '../../sample/people'
import { frameOf } from '../mine/userAvatar'
import { sampleContent } from './samples'
import type { ContentLike, ContentRow, PledgeRow, ReplyRow } from './types'

export type * from './types'

const from =
  <K extends keyof ReturnType<typeof sampleContent>>(key: K) =>
  () =>
    sampleContent()[key]

export const contents = table<ContentRow>('contents', from('contents'))
export const pledges = table<PledgeRow>('pledges', from('pledges'))
/** Users who follow another. `blocked` has those who do not want to see another. */
export const follows = table<Row & { userId: number; otherId: number }>('follows', () =>
  sampleFollows.map(([who, whom], i) => ({ id: i + 1, userId: people[who].id, otherId: people[whom].id })),
)
const sampleFollows = [
  ['chenXiaolan', 'chenWenyuan'],
  ['chenXiaolan', 'linXiuying'],
  ['chenXiaolan', 'linGuohua'],
  ['chenWenyuan', 'chenXiaolan'],
  ['linXiuying', 'chenXiaolan'],
  ['chenJianguo', 'chenXiaolan'],
  ['wuLihua', 'chenXiaolan'],
  ['huangMeiling', 'chenXiaolan'],
] as const
export const blocked = table<Row & { userId: number; otherId: number }>('blocked')
export const replies = table<ReplyRow>('contentReplies', from('replies'))
export const likes = table<ContentLike>('contentLikes', from('likes'))

export function follow(db: Database, userId: number, otherId: number) {
  db(follows).add({ userId, otherId })
  notify(db, otherId, { type: MessageType.follower, operateId: userId })
}

/** The family that an item was published in; none for what stands elsewhere. */
export const familyBehind = ({ db }: Call, item: ContentRow) =>
  item.publishType === PublishType.family ? db(families).get(item.projectId) : undefined

/** The reader looks after the posts of the family where the item stands. */
export function managesItem(call: Call, item: ContentRow) {
  const family = familyBehind(call, item)
  return !!family && !!standing(call, family).permission.projectTranPost
}

/** Notices and campaigns speak for the family where they are published, whoever wrote them. */
const isOfFamily = ({ publishType, contentType, status }: ContentRow) =>
  publishType === PublishType.family && isOfficial(contentType) && status === ContentStatus.published

/** The caller has written it, and it isn't the family's. */
export const isOwn = ({ user }: Call, item: ContentRow) => item.userId === user.id && !isOfFamily(item)

/** An item is edited by its writer alone; one that speaks for a family, only while the writer looks after the family's posts. */
export const mayWrite = (call: Call, item: ContentRow) =>
  item.userId === call.user.id && (!isOfFamily(item) || managesItem(call, item))

/** Whether the caller may look at the place where an item stands, and so at what others say about it. */
export function isInReach(call: Call, item: ContentRow) {
  const family = familyBehind(call, item)
  return !family || standing(call, family).canView
}

export function maySee(call: Call, item: ContentRow) {
  const { db, user } = call
  if (isOwn(call, item)) return true
  if (item.status !== ContentStatus.published || !isInReach(call, item)) return false
  if (!item.contentViewType || item.userId === user.id) return true
  // Relatives are those who have a place in one of the author's families.
  const shared = [...joinedFamilies(db, item.userId)].some(projectId => roleIn(db, user.id, projectId))
  return item.contentViewType < Audience.author && shared
}

function needReach(call: Call, item: ContentRow) {
  if (!isInReach(call, item)) refuseReader(item.projectId ?? 0)
}

/** An item that the caller may see. */
export function openItem(call: Call, id = call.int('id')) {
  const item = call.db(contents).get(id)
  if (item && maySee(call, item)) return item
  if (item?.status === ContentStatus.published) needReach(call, item)
  refuse('内容不存在或已删除')
}

/** An item with what others say about it. Its writer may have left the family where it stands, and still has the item alone. */
export function openTalk(call: Call, id: number) {
  const item = openItem(call, id)
  needReach(call, item)
  return item
}

/** Tells somebody what the caller has done with an item, unless they may no longer read it there. */
export function tellAbout(
  call: Call,
  { id }: ContentRow,
  userId: number,
  news: Pick<Notice, 'type' | 'content'>,
) {
  const { db, user } = call
  const reader = db(accounts).get(userId)
  if (reader && unlessRefused(() => openTalk(callAs(call, reader), id)))
    notify(db, userId, { operateId: user.id, bill: id, ...news })
}

export function author({ db }: Pick<Call, 'db'>, userId: number) {
  const account = db(accounts).get(userId)
  const { nickName, photo: avatar } = faceOf(db, userId)
  return {
    userId,
    nickName,
    avatar,
    avatarBox: account ? frameOf(account) : '',
  }
}

/** Deletes items with all that was said, liked and pledged there. */
export function dropContents({ db }: Pick<Call, 'db'>, test: (item: ContentRow) => boolean) {
  const gone = idsOf(db(contents).where(test))
  db(contents).remove(({ id }) => gone.has(id))
  db(replies).remove(({ contentId }) => gone.has(contentId))
  db(likes).remove(({ contentId }) => gone.has(contentId))
  db(pledges).remove(({ newsId }) => gone.has(newsId))
  // Notices about a campaign's gifts can still be read, but lead there no more.
  for (const notice of db(notices).all)
    if (gone.has(Number(/^\/content\/.+\?id=(\d+)$/.exec(notice.page ?? '')?.[1]))) notice.page = ''
}
const isIn =
  (familyId: number) =>
  ({ publishType, projectId }: ContentRow) =>
    publishType === PublishType.family && projectId === familyId
forgetWithFamily((call, { id }) => dropContents(call, isIn(id)))
lostWithFamily((db, { id }) => {
  const campaigns = idsOf(db(contents).where(isIn(id)))
  return [db(pledges).where(row => campaigns.has(row.newsId) && row.confirmAmount > 0).length, '笔捐款']
})

forgetRowsWithAccount(follows, blocked, likes)
forgetCommentsWithAccount(replies, 'pParentId', 'content', (db, ids) =>
  db(likes).remove(({ replyId }) => ids.has(replyId)),
)
forgetWithAccount(call => {
  const { db, user } = call
  dropContents(call, item => item.userId === user.id && !isOfFamily(item))
  db(follows).remove(({ otherId }) => otherId === user.id)
  db(blocked).remove(({ otherId }) => otherId === user.id)
  for (const pledge of db(pledges).where(({ userId }) => userId === user.id))
    Object.assign(pledge, { phone: '', message: '', remark: '' })
  for (const { donation } of db(contents).all)
    if (donation?.leaderPhone === user.phone) donation.leaderPhone = ''
})

export const likesOf = ({ db }: Call, contentId: number, replyId = 0) =>
  db(likes).where(row => row.contentId === contentId && row.replyId === replyId)

/** Likes, or takes the like back. Tells whether it is liked now. */
export function toggleLike(call: Call, contentId: number, replyId = 0) {
  const own = likesOf(call, contentId, replyId).find(row => row.userId === call.user.id)
  if (own) call.db(likes).remove(row => row === own)
  else call.db(likes).add({ userId: call.user.id, contentId, replyId })
  return !own
}

export const repliesOf = ({ db }: Call, contentId: number) =>
  db(replies).where(row => row.contentId === contentId)

/**
 * A pledge as everybody sees it. Once it is confirmed, what came counts and not what was promised: 800 of 1000 yuan are a gift of
 * 800. As long as nothing came, the promise is open.
 */
export function standingPledge(pledge: PledgeRow): PledgeRow {
  if (pledge.status !== PledgeStatus.confirmed) return pledge
  const { confirmAmount } = pledge
  return confirmAmount ? { ...pledge, amount: confirmAmount } : { ...pledge, status: PledgeStatus.open }
}

export const pledgesOf = ({ db }: Call, campaignId: number) =>
  db(pledges)
    .where(row => row.newsId === campaignId)
    .sort((a, b) => b.lastTime.localeCompare(a.lastTime))
    .map(standingPledge)
