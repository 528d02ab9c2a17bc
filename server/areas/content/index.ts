import type { Replies } from '@/api/content'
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
  type DonationCampaign,
  type FeedItem,
  type MediaItem,
} from '@/types/content'
import { MessageType } from '@/types/message'
import { accounts } from '../../base/accounts'
import { rebased, refuseOnce, withOriginal } from '../../base/edits'
import { readList } from '../../base/lists'
import { withdraw } from '../../base/notify'
import {
  editable,
  firstSigns,
  forUsers,
  needVoice,
  ok,
  paged,
  refuse,
  valuesOf,
  type Call,
  type Operations,
} from '../../base/operations'
import { holdsWords } from '../../base/search'
import { friendlyTime, stamp } from '../../base/time'
import { MOST_PICTURES, sentFile } from '../../base/uploads'
import { roleIn, standing } from '../../family/access'
import { families, lineages } from '../../family/records'
import { tell } from '../../family/requests'
import { roleRecord } from '../../family/rights'
import {
  author,
  blocked,
  contents,
  dropContents,
  familyBehind,
  follows,
  isInReach,
  isOwn,
  likesOf,
  managesItem,
  maySee,
  mayWrite,
  openItem,
  pledgesOf,
  repliesOf,
  tellAbout,
  toggleLike,
  type ContentRow,
} from './records'
import { showReply } from './replies'

/** Posts, articles, notices and campaigns; feeds draw other kinds from records of their own. */
const kindsWritten: ContentType[] = [
  ContentType.post,
  ContentType.article,
  ContentType.notice,
  ContentType.donation,
]

/** The fields that feeds and pages share. */
function common(call: Call, item: ContentRow) {
  // An author who has closed the account is nobody in the family, not even its visitor.
  const family = call.db(accounts).get(item.userId) && familyBehind(call, item)
  return {
    ...author(call, item.userId),
    identity: family ? roleRecord(roleIn(call.db, item.userId, family.id)) : null,
    createTime: friendlyTime(item.createTime),
    isMine: mayWrite(call, item),
    isLike: likesOf(call, item.id).some(row => row.userId === call.user.id),
    shareCount: item.shareCount,
  }
}

function feedItem(call: Call, item: ContentRow): FeedItem {
  const received = pledgesOf(call, item.id).filter(({ confirmAmount }) => confirmAmount)
  const { id, contentType, content, media, isFeatured, isTop } = item
  const isTold = isInReach(call, item)
  return {
    ...common(call, item),
    id,
    contentType,
    content,
    media,
    isFeatured,
    isTop,
    postType: item.postType ?? PostType.pictures,
    description: firstSigns(item.body?.find(block => block.content)?.content ?? '', LONGEST_EXCERPT),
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
    projectName: familyBehind(call, item)?.name ?? '',
    firstName: item.lastName,
    isManager: managesItem(call, item),
    likeList: isTold ? likesOf(call, id).map(row => author(call, row.userId).nickName) : [],
    replyList: (isTold ? repliesOf(call, id) : []).slice(-5).map(reply => showReply(call, reply)),
  }
}

function details(call: Call, item: ContentRow): ContentDetails {
  return {
    ...item,
    ...common(call, item),
    clanName: familyBehind(call, item)?.name,
    time: friendlyTime(item.createTime),
    isFollow: !!call.db(follows).find(row => row.userId === call.user.id && row.otherId === item.userId),
    likeCount: likesOf(call, item.id).length,
    replyCount: repliesOf(call, item.id).length,
  }
}

/** The kind of content in each `type` of a feed; any other holds everything. */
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

/** The surname in whose circle an item stands: its own, or that of its family. */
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
  const rows = readList(() =>
    db(contents).where(
      item =>
        item.status === ContentStatus.published &&
        !unwanted.has(item.userId) &&
        (kinds[int('type')] ?? item.contentType) === item.contentType &&
        (!int('userId') || item.userId === int('userId')) &&
        (!flag('isFeatured') || item.isFeatured) &&
        holdsWords(text('key'), [item.content]) &&
        standsIn(call, item) &&
        maySee(call, item),
    ),
  )
  const isFirst = (item: ContentRow) =>
    item.isTop && item.publishType === PublishType.family && int('publishType') === PublishType.family
  rows.sort(
    (a, b) =>
      Number(isFirst(b)) - Number(isFirst(a)) ||
      b.createTime.localeCompare(a.createTime) ||
      // Both were published within one second.
      b.id - a.id,
  )
  return paged(call, rows, item => feedItem(call, item))
}

/** The records of a list, whatever was sent in its place or stands in it. */
const recordsIn = (value: unknown) =>
  (Array.isArray(value) ? value : []).map(entry => (entry ?? {}) as Record<string, unknown>)

/** Feeds show the text and the pictures whole, and of an article how it begins. */
const LONGEST_TEXT = 5000
const LONGEST_EXCERPT = 200

/** The addresses that an item has already. */
const filesOf = ({ media, body }: ContentRow) =>
  [media, ...recordsIn(body).map(block => block.media)]
    .flatMap(recordsIn)
    .flatMap(({ path, cover }) => [path, cover])

/** The pictures or the film that were sent, field by field: whatever else came with them is never kept. */
const sentMedia = (call: Call, value: unknown, known: unknown[]): MediaItem[] =>
  recordsIn(value)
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
  recordsIn(value).flatMap(({ type, style, content, media }): ArticleBlock[] => {
    if (type === BlockType.text)
      return [{ type, style: sentText(style), content: sentText(content), media: null }]
    return type === BlockType.picture
      ? [{ type, style: null, content: null, media: sentMedia(call, media, known) }]
      : []
  })

/** The terms of a campaign. */
function sentCampaign(value: unknown): DonationCampaign | null {
  if (!value || typeof value !== 'object') return null
  const { text } = valuesOf({ ...value })
  return {
    leader: text('leader'),
    leaderPhone: text('leaderPhone'),
    bankName: text('bankName'),
    cardNumber: text('cardNumber'),
    payee: text('payee'),
    contact: text('contact'),
    province: text('province'),
    city: text('city'),
    district: text('district'),
    address: text('address'),
    totalAmount: 0,
    minAmount: text('minAmount'),
    minRankingAmount: text('minRankingAmount'),
    beginTime: text('beginTime'),
    endTime: text('endTime'),
    status: 1,
  }
}

/** The fields that tell where an item stands. */
const whereabouts = ['publishType', 'projectId', 'lastName', 'villageId'] as const

function save(sent: Call): number {
  const { db, user } = sent
  const old = sent.int('id') ? db(contents).get(sent.int('id')) : undefined
  if (sent.int('id') && !(old && mayWrite(sent, old))) refuse('只能编辑自己发布的内容', 405)
  const call = rebased(sent, old, { content: '标题', body: '正文', donation: '捐款信息' })
  const { input, int, text, limited } = call
  const known = old ? filesOf(old) : []
  const written = {
    contentType: kindsWritten.find(kind => kind === int('contentType')) ?? refuse('不支持发布此类内容'),
    publishType: int('publishType'),
    projectId: int('projectId') || null,
    lastName: limited('lastName', 25),
    villageId: int('villageId'),
    content: text('content').trim(),
    postType: int('postType'),
    // An older post may have more.
    media: sentMedia(call, input.media, known).slice(0, Math.max(MOST_PICTURES, old?.media.length ?? 0)),
    body: sentBody(call, input.body, known),
    donation: sentCampaign(input.donation),
    location: limited('location', 50),
    tagId: limited('tagId', 25),
    contentViewType: int('contentViewType'),
    contentSyncType: int('contentSyncType'),
    // The status that the user's button asks for, whatever has become of the item meanwhile.
    status: sent.int('status') === ContentStatus.published ? ContentStatus.published : ContentStatus.draft,
  } as const
  // An older post may have more, and its writer still choose who sees it.
  if (written.content !== old?.content && [...written.content].length > LONGEST_TEXT)
    refuse(`内容最多${LONGEST_TEXT}个字，请删减后重试`)

  const fresh = { userId: user.id, createTime: stamp(), isFeatured: false, isTop: false, shareCount: 0 }
  const item: ContentRow = { ...fresh, ...old, ...written, id: old?.id ?? 0 }
  // An item that moves is no longer pinned: the managers of its old place chose that.
  if (old && whereabouts.some(key => item[key] !== old[key])) item.isTop = item.isFeatured = false
  if (written.status === ContentStatus.published) {
    needVoice(call)
    if (!written.content && !written.media.length) refuse('请输入内容')
    const family = familyBehind(call, item)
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

/** Refuses once to delete a campaign with what others have given to it. */
function needNoDonors(call: Call, { id, content }: ContentRow) {
  const count = pledgesOf(call, id).filter(({ confirmAmount }) => confirmAmount).length
  if (count)
    refuseOnce(call, `delete campaign ${id}`, `「${content}」已收到${count}笔捐款，再次删除将一并删除`)
}

/** Tells all who have pledged something that their campaign is deleted. */
function tellDonors(call: Call, { id, content, projectId }: ContentRow) {
  for (const userId of new Set(pledgesOf(call, id).map(pledge => pledge.userId)))
    tell(call, projectId ?? 0, userId, {
      title: '捐款活动已删除',
      content: `您登记过捐款的「${content}」已被删除，登记的捐款信息也一并删除了。`,
      page: '',
    })
}

/** The form of a user who has no draft. */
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
    return mayWrite(call, item) ? withOriginal(item) : refuse('只能编辑自己发布的内容', 405)
  }),
  'GET /content/draft': forUsers(call => {
    const { db, user, int, projectId } = call
    const isHere = (row: ContentRow) => (familyBehind(call, row)?.id ?? 0) === projectId
    const drafts = db(contents)
      .where(
        row =>
          row.userId === user.id &&
          row.status === ContentStatus.draft &&
          row.contentType === int('contentType') &&
          // What is written within a family is for its readers alone, and a draft is published where it was begun.
          (!projectId || isHere(row)) &&
          isInReach(call, row),
      )
      .sort((a, b) => Number(isHere(a)) - Number(isHere(b)) || a.createTime.localeCompare(b.createTime))
    return drafts.length ? withOriginal(drafts.at(-1)!) : blank(int('contentType'))
  }),
  'POST /content/add': editable(save),
  'GET /content/del/:id': forUsers(call => {
    const item = openItem(call)
    const host = hostOf(call, item)
    if (isOwn(call, item) || managesItem(call, item)) {
      needNoDonors(call, item)
      tellDonors(call, item)
      dropContents(call, row => row === item)
    }
    // Another family's managers take it out of their feed. Where it was published, it stays.
    else if (host && standing(call, host).permission.projectTranPost) item.contentSyncType = SyncType.nowhere
    else refuse('您无权删除该内容', 405)
    return ok()
  }),
  'GET /content/like/:id': forUsers(call => {
    const { db, user } = call
    const item = openItem(call)
    const type = MessageType.like
    if (toggleLike(call, item.id)) tellAbout(call, item, item.userId, { type })
    else withdraw(db, { type, operateId: user.id, bill: item.id })
    return { nickname: user.nickName }
  }),
  'GET /content/share/:id': call => {
    openItem(call).shareCount++
    return ok()
  },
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
} satisfies Operations<Replies>
