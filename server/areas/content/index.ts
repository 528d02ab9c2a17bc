import type { Replies as ContentReplies } from '@/api/content'
import type { Replies as ReportReplies } from '@/api/report'
import {
  Audience,
  BlockType,
  ContentStatus,
  ContentType,
  FeedType,
  isOfficial,
  PostType,
  PublishType,
  SyncType,
  type ArticleBlock,
  type ContentDetails,
  type ContentItem,
  type ContentReply,
  type FeedItem,
  type MediaItem,
} from '@/types/content'
import { MessageType } from '@/types/message'
import { accounts, faceOf } from '../../base/accounts'
import { forgetCommentsWithAccount, forgetRowsWithAccount, forgetWithAccount } from '../../base/closing'
import { rebased, withOriginal } from '../../base/edits'
import { notify } from '../../base/notify'
import {
  deed,
  forUsers,
  ok,
  paged,
  refuse,
  Refusal,
  userDeed,
  type Call,
  type Operations,
} from '../../base/operations'
import { idsOf, table, type Database, type Row } from '../../base/records'
import { holdsWords } from '../../base/search'
import { friendlyTime, stamp } from '../../base/time'
import { sentFile } from '../../base/uploads'
import { roleIn, standing } from '../../family/access'
import { families, lineages, places } from '../../family/records'
import { forgetWithFamily } from '../../family/removal'
import { roleRecord } from '../../family/rights'
import { people } from '../../sample/people'
import { frameOf } from '../userAvatar'
import { sampleContent } from './samples'
import type { ContentLike, ContentRow, PledgeRow, ReplyRow } from './types'

export type * from './types'

const from =
  <K extends keyof ReturnType<typeof sampleContent>>(key: K) =>
  () =>
    sampleContent()[key]

export const contents = table<ContentRow>('contents', from('contents'))
export const pledges = table<PledgeRow>('pledges', from('pledges'))
/** Who follows whom, and who does not want to see whom. */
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
const blocked = table<Row & { userId: number; otherId: number }>('blocked')
export const replies = table<ReplyRow>('contentReplies', from('replies'))
export const likes = table<ContentLike>('contentLikes', from('likes'))
const reports = table<Row & { userId: number; toUserId: number; content: string; media: unknown }>('reports')

export function follow(db: Database, userId: number, otherId: number) {
  db(follows).add({ userId, otherId })
  notify(db, otherId, { type: MessageType.follower, operateId: userId })
}

/** Posts, articles, notices and campaigns; feeds draw other kinds from records of their own. */
const kindsWritten: ContentType[] = [
  ContentType.post,
  ContentType.article,
  ContentType.notice,
  ContentType.donation,
]

/** Whoever was muted publishes no words, wherever they would stand. */
export function needVoice({ user }: Call) {
  if (user.isMuted) refuse('您已被禁言')
}

const familyOf = ({ db }: Call, item: ContentRow) =>
  item.publishType === PublishType.family ? db(families).get(item.projectId) : undefined

/** The reader looks after the posts of the family where the item stands. */
export function managesItem(call: Call, item: ContentRow) {
  const family = familyOf(call, item)
  return !!family && !!standing(call, family).permission.projectTranPost
}

function maySee(call: Call, item: ContentRow) {
  const { db, user } = call
  if (item.userId === user.id) return true
  const family = familyOf(call, item)
  if (item.status !== ContentStatus.published || (family && !standing(call, family).canView)) return false
  if (!item.contentViewType) return true
  // Relatives are those who have a place in one of the author's families.
  const own = new Set(
    db(places)
      .where(row => row.userId === item.userId)
      .map(row => row.projectId),
  )
  return (
    item.contentViewType < Audience.author &&
    !!db(places).find(row => row.userId === user.id && own.has(row.projectId))
  )
}

/** An item that the caller may see. */
export function openItem(call: Call, id = call.int('id')) {
  const item = call.db(contents).get(id)
  if (item && maySee(call, item)) return item
  // Whoever follows a shared link into a closed family may still be let in.
  const family = item?.status === ContentStatus.published && familyOf(call, item)
  if (family && !standing(call, family).canView) throw new Refusal('您无权限查看该族谱', 0, family.id)
  refuse('内容不存在或已删除')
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
function dropContents({ db }: Pick<Call, 'db'>, test: (item: ContentRow) => boolean) {
  const gone = idsOf(db(contents).where(test))
  db(contents).remove(({ id }) => gone.has(id))
  db(replies).remove(({ contentId }) => gone.has(contentId))
  db(likes).remove(({ contentId }) => gone.has(contentId))
  db(pledges).remove(({ newsId }) => gone.has(newsId))
}
forgetWithFamily((call, { id }) =>
  dropContents(call, ({ publishType, projectId }) => publishType === PublishType.family && projectId === id),
)

/** Notices and campaigns speak for the family where they are published, whoever wrote them. */
const isOfFamily = ({ publishType, contentType, status }: ContentRow) =>
  publishType === PublishType.family &&
  (contentType === ContentType.notice || contentType === ContentType.donation) &&
  status === ContentStatus.published

forgetRowsWithAccount(follows, blocked, likes, reports)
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

const likesOf = ({ db }: Call, contentId: number, replyId = 0) =>
  db(likes).where(row => row.contentId === contentId && row.replyId === replyId)

/** Likes, or takes the like back. Tells whether it is liked now. */
function toggleLike(call: Call, contentId: number, replyId = 0) {
  const own = likesOf(call, contentId, replyId).find(row => row.userId === call.user.id)
  if (own) call.db(likes).remove(row => row === own)
  else call.db(likes).add({ userId: call.user.id, contentId, replyId })
  return !own
}

function showReply(call: Call, reply: ReplyRow): ContentReply {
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

const repliesOf = ({ db }: Call, contentId: number) => db(replies).where(row => row.contentId === contentId)
const pledgesOf = ({ db }: Call, campaignId: number) =>
  db(pledges)
    .where(row => row.newsId === campaignId)
    .sort((a, b) => b.lastTime.localeCompare(a.lastTime))

/** What feeds and pages show alike. */
function common(call: Call, item: ContentRow) {
  // Whoever has closed the account is nobody in the family, not even its visitor.
  const family = call.db(accounts).get(item.userId) && familyOf(call, item)
  return {
    ...author(call, item.userId),
    identity: family ? roleRecord(roleIn(call.db, item.userId, family.id)) : null,
    createTime: friendlyTime(item.createTime),
    isMine: item.userId === call.user.id,
    isLike: likesOf(call, item.id).some(row => row.userId === call.user.id),
    shareCount: item.shareCount,
  }
}

function feedItem(call: Call, item: ContentRow): FeedItem {
  const received = pledgesOf(call, item.id).filter(({ confirmAmount }) => confirmAmount)
  const { id, contentType, content, media, isFeatured, isTop } = item
  return {
    ...common(call, item),
    id,
    contentType,
    content,
    media,
    isFeatured,
    isTop,
    postType: item.postType ?? PostType.pictures,
    description: item.body?.find(block => block.content)?.content ?? '',
    location: item.location ?? '',
    donation:
      contentType === ContentType.donation
        ? {
            totalPeople: received.length,
            totalMoney:
              received.reduce((cents, { confirmAmount }) => cents + Math.round(confirmAmount * 100), 0) / 100,
            detail: received.slice(0, 3).map(({ name, confirmAmount, lastTime }) => ({
              name,
              confirmAmount,
              lastTime: lastTime.slice(0, 10),
            })),
          }
        : null,
    projectId: item.projectId ?? 0,
    projectName: familyOf(call, item)?.name ?? '',
    firstName: item.lastName,
    isManager: managesItem(call, item),
    likeList: likesOf(call, id).map(row => author(call, row.userId).nickName),
    replyList: repliesOf(call, id)
      .slice(-5)
      .map(reply => showReply(call, reply)),
  }
}

function details(call: Call, item: ContentRow): ContentDetails {
  return {
    ...item,
    ...common(call, item),
    clanName: familyOf(call, item)?.name,
    time: friendlyTime(item.createTime),
    isFollow: !!call.db(follows).find(row => row.userId === call.user.id && row.otherId === item.userId),
    likeCount: likesOf(call, item.id).length,
    replyCount: repliesOf(call, item.id).length,
  }
}

/** What each `type` of a feed holds; any other holds everything. */
const kinds: Record<number, ContentType> = {
  0: ContentType.article,
  [FeedType.articles]: ContentType.article,
  [FeedType.posts]: ContentType.post,
  [FeedType.notices]: ContentType.notice,
  [FeedType.donations]: ContentType.donation,
  [FeedType.surnamePosts]: ContentType.post,
  [FeedType.surnameArticles]: ContentType.article,
}

/** Items may also be shown in a circle beside the one that they were published in. */
const syncOf: Record<number, number> = {
  [PublishType.family]: SyncType.family,
  [PublishType.surname]: SyncType.surname,
  [PublishType.village]: SyncType.village,
}

/** The family whose feed also shows an item that was published elsewhere. */
const hostOf = ({ db }: Call, { publishType, contentSyncType, projectId }: ContentRow) =>
  publishType !== PublishType.family && contentSyncType === SyncType.family
    ? db(families).get(projectId)
    : undefined

/** What is written in a family belongs to the circle of its surname. */
const surnameOf = ({ db }: Call, item: ContentRow) =>
  item.lastName || db(lineages).find(row => row.projectId === item.projectId)?.firstName

function standsIn(call: Call, item: ContentRow) {
  const { int, text } = call
  const place = int('publishType')
  if (!place) return true
  if (item.publishType !== place && item.contentSyncType !== syncOf[place]) return false
  if (place === PublishType.family) return item.projectId === int('projectId')
  return place === PublishType.surname
    ? surnameOf(call, item) === text('firstName')
    : item.villageId === int('villageId')
}

function list(call: Call) {
  const { db, user, int, text, flag } = call
  const unwanted = new Set(
    db(blocked)
      .where(row => row.userId === user.id)
      .map(row => row.otherId),
  )
  const rows = db(contents).where(
    item =>
      item.status === ContentStatus.published &&
      !unwanted.has(item.userId) &&
      (kinds[int('type')] ?? item.contentType) === item.contentType &&
      (!int('userId') || item.userId === int('userId')) &&
      (!flag('isFeatured') || item.isFeatured) &&
      holdsWords(text('key'), [item.content]) &&
      standsIn(call, item) &&
      maySee(call, item),
  )
  rows.sort((a, b) => Number(b.isTop) - Number(a.isTop) || b.createTime.localeCompare(a.createTime))
  return paged(call, rows, item => feedItem(call, item))
}

const listOf = (value: unknown) =>
  (Array.isArray(value) ? value : []).map(entry => (entry ?? {}) as Record<string, unknown>)

/** The addresses that an item has already. */
const filesOf = ({ media, body }: ContentRow) =>
  [media, ...listOf(body).map(block => block.media)]
    .flatMap(listOf)
    .flatMap(({ path, cover }) => [path, cover])

/** The pictures or the film that were sent, field by field: whatever else came with them is never kept. */
const sentMedia = (call: Call, value: unknown, known: unknown[]): MediaItem[] =>
  listOf(value)
    .map(({ path, cover, width, height, duration }) => ({
      path: sentFile(call, path, known),
      cover: sentFile(call, cover, known),
      width: Number(width) || 0,
      height: Number(height) || 0,
      duration: Number(duration) || 0,
    }))
    .filter(({ path }) => path)

const sentText = (value: unknown) => (value == null ? null : String(value))

/** The paragraphs and pictures of an article. */
const sentBody = (call: Call, value: unknown, known: unknown[]): ArticleBlock[] =>
  listOf(value).flatMap(({ type, style, content, media }): ArticleBlock[] => {
    if (type === BlockType.text)
      return [{ type, style: sentText(style), content: sentText(content), media: null }]
    return type === BlockType.picture
      ? [{ type, style: null, content: null, media: sentMedia(call, media, known) }]
      : []
  })

function save(sent: Call): number {
  const { db, user } = sent
  const old = sent.int('id') ? db(contents).get(sent.int('id')) : undefined
  if (sent.int('id') && old?.userId !== user.id) refuse('只能编辑自己发布的内容', 405)
  const call = rebased(sent, old, { content: '标题', body: '正文', donation: '捐款信息' })
  const { input, int, text } = call
  const known = old ? filesOf(old) : []
  const written = {
    contentType: kindsWritten.find(kind => kind === int('contentType')) ?? refuse('不支持发布此类内容'),
    publishType: int('publishType'),
    projectId: int('projectId') || null,
    lastName: text('lastName'),
    villageId: int('villageId'),
    content: text('content').trim(),
    postType: int('postType'),
    media: sentMedia(call, input.media, known),
    body: sentBody(call, input.body, known),
    donation: (input.donation as ContentItem['donation']) ?? null,
    location: text('location'),
    tagId: text('tagId'),
    contentViewType: int('contentViewType'),
    contentSyncType: int('contentSyncType'),
    status: int('status') === ContentStatus.published ? ContentStatus.published : ContentStatus.draft,
  } as const

  const fresh = { userId: user.id, createTime: stamp(), isFeatured: false, isTop: false, shareCount: 0 }
  const item: ContentRow = { ...fresh, ...old, ...written, id: old?.id ?? 0 }
  if (written.status === ContentStatus.published) {
    needVoice(call)
    if (!written.content && !written.media.length) refuse('请输入内容')
    const family = familyOf(call, item)
    if (written.publishType === PublishType.family && !(family && standing(call, family).canView))
      refuse('您无权在该家族发布', 405)
    const host = hostOf(call, item)
    if (host && !standing(call, host).canView) refuse('您无权同步到该家族', 405)
    if (isOfficial(written.contentType) && !managesItem(call, item)) refuse('只有家族管理员可以发布', 405)
  }
  if (written.status === ContentStatus.draft || old?.status !== ContentStatus.published)
    item.createTime = stamp()
  return old ? Object.assign(old, item).id : db(contents).add(item).id
}

function answer(call: Call): ContentReply {
  const { db, user, int, text } = call
  needVoice(call)
  const item = openItem(call, int('contentId'))
  const content = text('content').trim().slice(0, 100) || refuse('请输入回复内容')
  const answers = int('parentId') || int('pParentId')
  const answered = repliesOf(call, item.id).find(({ id }) => id === answers)
  if (answers && !answered) refuse('该回复已删除')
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
  const notice = { type: MessageType.comment, operateId: user.id, bill: item.id, content }
  for (const userId of new Set([item.userId, reply.toUserId])) if (userId) notify(db, userId, notice)
  return showReply(call, reply)
}

function replyList(call: Call) {
  const { int } = call
  const item = openItem(call, int('contentId'))
  const rows = repliesOf(call, item.id).filter(
    row => row.pParentId === int('parentId') && (int('type') !== 1 || row.userId === item.userId),
  )
  if (int('orderBy') === 1) rows.reverse()
  return { list: rows.map(reply => showReply(call, reply)) }
}

/** A donor's picture: the account's own, but not for the relatives whom its user has entered. */
export function donorPicture({ db }: Call, { userId, name }: PledgeRow) {
  const account = db(accounts).get(userId)
  const { firstName = '', realName = '' } = account?.profile ?? {}
  const isOwn = [account?.nickName, firstName + realName].includes(name)
  return faceOf(db, isOwn ? userId : 0).photo
}

function donationList(call: Call) {
  const { int } = call
  const campaign = openItem(call)
  const floor = Number(campaign.donation?.minRankingAmount ?? 0)
  const all = pledgesOf(call, campaign.id)
  const received = all.filter(({ confirmAmount }) => confirmAmount)
  const rows =
    [
      all,
      received.filter(row => row.confirmAmount >= floor).sort((a, b) => b.confirmAmount - a.confirmAmount),
      received,
    ][int('type')] ?? all
  const end = int('pageIndex') * int('pageSize')
  return {
    // Managers read the donors' phones in lists of their own.
    list: rows.slice(end - int('pageSize'), end).map(pledge => {
      const { userId: _, ...row } = pledge
      return { ...row, phone: '', avatar: donorPicture(call, pledge) }
    }),
    hasNextPage: end < rows.length,
  }
}

/** What a user who has no draft begins with. */
const blank = (contentType: number): ContentItem => ({
  id: 0,
  contentType: contentType as ContentType,
  publishType: PublishType.nowhere,
  lastName: '',
  villageId: 0,
  content: '',
  media: [],
  contentViewType: Audience.everyone,
  contentSyncType: SyncType.nowhere,
  status: ContentStatus.draft,
})

export default {
  'GET /content/v2/list': list,
  'GET /content/:id': call => details(call, openItem(call)),
  'GET /content/get/:id': forUsers(call => {
    const item = openItem(call)
    return item.userId === call.user.id ? withOriginal(item) : refuse('只能编辑自己发布的内容', 405)
  }),
  'GET /content/draft': forUsers(({ db, user, int }) => {
    const drafts = db(contents)
      .where(
        row =>
          row.userId === user.id &&
          row.status === ContentStatus.draft &&
          row.contentType === int('contentType'),
      )
      .sort((a, b) => a.createTime.localeCompare(b.createTime))
    return drafts.length ? withOriginal(drafts.at(-1)!) : blank(int('contentType'))
  }),
  'POST /content/add': forUsers(save),
  'GET /content/del/:id': userDeed(call => {
    const item = openItem(call)
    const host = hostOf(call, item)
    if (item.userId === call.user.id || managesItem(call, item)) dropContents(call, row => row === item)
    // Another family's managers take it out of their feed. Where it was published, it stays.
    else if (host && standing(call, host).permission.projectTranPost) item.contentSyncType = 0
    else refuse('您无权删除该内容', 405)
    return ok()
  }),
  'GET /content/like/:id': userDeed(call => {
    const { id, userId } = openItem(call)
    if (toggleLike(call, id))
      notify(call.db, userId, { type: MessageType.like, operateId: call.user.id, bill: id })
    return { nickname: call.user.nickName }
  }),
  'GET /content/share/:id': deed(call => {
    openItem(call).shareCount++
    return ok()
  }),
  'POST /content/top/:id': forUsers(call => {
    const item = openItem(call)
    if (!managesItem(call, item)) refuse('只有家族管理员可以置顶', 405)
    item.isTop = !item.isTop
    return ok()
  }),
  'GET /content/tag/list': call =>
    paged(
      call,
      ['修谱', '寻根', '祭祖', '家书', '团圆'].map((name, i) => ({ id: i + 1, name })),
    ),

  'POST /content/reply': forUsers(answer),
  'GET /content/reply/list': replyList,
  'GET /content/reply/like/:id': userDeed(call => {
    const reply = call.db(replies).get(call.int('id')) ?? refuse('该回复已删除')
    toggleLike(call, openItem(call, reply.contentId).id, reply.id)
    return likesOf(call, reply.contentId, reply.id).length
  }),
  'GET /content/reply/del/:id': userDeed(call => {
    const reply = call.db(replies).get(call.int('id')) ?? refuse('该回复已删除')
    const item = openItem(call, reply.contentId)
    if (![reply.userId, item.userId].includes(call.user.id) && !managesItem(call, item))
      refuse('您无权删除该回复', 405)
    const gone = new Set(
      [reply, ...call.db(replies).where(row => row.pParentId === reply.id)].map(row => row.id),
    )
    call.db(replies).remove(row => gone.has(row.id))
    call.db(likes).remove(row => gone.has(row.replyId))
    return ok()
  }),

  'GET /content/follow/:userId': userDeed(({ db, user, int }) => {
    const otherId = int('userId')
    if (otherId === user.id) refuse('不能关注自己')
    const own = db(follows).find(row => row.userId === user.id && row.otherId === otherId)
    if (own) db(follows).remove(row => row === own)
    else follow(db, user.id, otherId)
    return ok()
  }),
  'GET /content/blacklist/add/:userId': userDeed(({ db, user, int }) => {
    const otherId = int('userId')
    if (otherId === user.id) refuse('不能屏蔽自己')
    if (!db(blocked).find(row => row.userId === user.id && row.otherId === otherId))
      db(blocked).add({ userId: user.id, otherId })
    return ok()
  }),
  'POST /report/add': forUsers(({ db, user, int, text, input }) => {
    const content = text('content').trim() || refuse('请输入举报说明')
    db(reports).add({ userId: user.id, toUserId: int('toUserId'), content, media: input.media })
    return ok()
  }),

  'GET /content/donation/:id': call => openItem(call).donation ?? refuse('没有捐款信息'),
  'GET /content/donation/list': donationList,
} satisfies Operations<ContentReplies & ReportReplies>
