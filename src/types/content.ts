import type { Choice, Id, PageQuery, SentList, ValueOf } from './common'

/** The kinds of content. Root-seeking posts and collection campaigns only stand in feeds. */
export const ContentType = {
  post: 0,
  article: 1,
  notice: 2,
  donation: 3,
  seekRoot: 4,
  collection: 5,
} as const
export type ContentType = ValueOf<typeof ContentType>

/** Notices and campaigns: only a family's managers publish them in it. */
export const isOfficial = (type: ContentType) => type === ContentType.notice || type === ContentType.donation

/** Where content is published: nowhere in particular, in a family, a surname's circle or a village. */
export const PublishType = { nowhere: 0, family: 1, surname: 2, village: 3 } as const

/** A post shows pictures or a video below its text. */
export const PostType = { pictures: 0, video: 1 } as const

export const ContentStatus = { draft: 0, published: 3 } as const
export type ContentStatus = ValueOf<typeof ContentStatus>

/** The pieces of an article's body. */
export const BlockType = { text: 0, picture: 1 } as const

/** A picture or video as its upload answered it. */
export interface MediaItem {
  path: string
  /** A video's poster. */
  cover: string
  width: number
  height: number
  duration?: number
}

/** One piece of an article's body: a paragraph of plain text or a picture. */
export type ArticleBlock =
  | {
      type: typeof BlockType.text
      /** CSS declarations of the paragraph. */
      style: string | null
      content: string | null
      media: null
    }
  | {
      type: typeof BlockType.picture
      style: null
      content: null
      /** At most one picture. */
      media: SentList<MediaItem>
    }

/** The terms of a donation campaign. Amounts are in yuan. */
export interface DonationCampaign {
  leader: string
  leaderPhone: string
  bankName: string
  cardNumber: string
  payee: string
  /** The payee's phone. */
  contact: string
  province: string
  city: string
  district: string
  address: string
  totalAmount: number
  minAmount: string | number
  /** The least gift that puts a donor on the merit list. */
  minRankingAmount: string | number
  beginTime: string
  endTime: string
  status: number
}

/** The readers who may see an item. */
export const Audience = { everyone: 0, relatives: 1, clan: 2, author: 3 } as const

/** The other places that show an item. */
export const SyncType = { nowhere: 0, surname: 1, family: 2, village: 3 } as const

/** A post, article, notice or donation campaign as its author writes it. */
export interface ContentItem {
  /** Missing or 0 for a new one. */
  id?: number
  contentType: ContentType
  /** A `PublishType`. */
  publishType: number
  projectId?: Id | null
  /** The surname, for a surname's circle. */
  lastName: string
  villageId: Id
  /** A post's text; the title of anything else. */
  content: string
  /** A `PostType`. */
  postType?: number
  media: SentList<MediaItem>
  body?: SentList<ArticleBlock>
  donation?: DonationCampaign | null
  location?: string
  tagId?: string
  /** An `Audience`. */
  contentViewType: number
  /** A `SyncType`. */
  contentSyncType: number
  status: ContentStatus
}

/** The content item as readers get it. */
export interface ContentDetails extends ContentItem {
  id: number
  userId: number
  nickName: string
  avatar: string
  avatarBox: string
  /** The publisher's lineage, on donation campaigns. */
  clanName?: string
  /** The author's role in the family. */
  identity?: Choice | null
  createTime: string
  /** The time as it is shown. */
  time: string
  isMine: boolean
  /** The reader follows the author. */
  isFollow: boolean
  isLike: boolean
  likeCount: number
  replyCount: number
  shareCount: number
}

/** A reply to a content item, or to another reply. */
export interface ContentReply {
  id: number
  userId: number
  nickname: string
  avatar: string
  content: string
  /** The time as it is shown. */
  time: string
  /** The number of a first reply among the item's. */
  level: number
  /** The first reply of its thread; 0 or missing on a first reply. */
  pParentId?: number
  /** The user whom it answers; 0 for the item itself. */
  toUserId: number
  toNickname: string
  /** How many replies a first reply has; cards and answers may lack it. */
  replyCount?: number
  likeCount: number
  isLike: boolean
  isMine: boolean
}

export interface ReplyForm {
  contentId: number
  /** 0 for a reply to the item itself. */
  toUserId: number
  content: string
  /** The reply that is answered, or 0. */
  parentId: number
  /** The first reply of the thread that it joins, or 0. */
  pParentId: number
}

export interface ReplyQuery extends PageQuery {
  contentId: Id
  contentUserId: number
  /** 0 for the first replies, else the reply whose answers are wanted. */
  parentId: number
  /** 0 oldest first, 1 newest first. */
  orderBy: number
  /** 1 for the author's replies only. */
  type: number
}

/** The kinds of feeds. `all` is the feed of a family, a member or a village. */
export const FeedType = {
  articles: 3,
  posts: 4,
  notices: 5,
  donations: 6,
  all: 7,
  surnamePosts: 8,
  surnameArticles: 9,
} as const

/** A row of a content feed. */
export interface FeedItem {
  id: number
  contentType: ContentType
  postType: number
  /** The text of a post; the title of an article, notice or donation campaign. */
  content: string
  description?: string | null
  media: SentList<MediaItem>
  location: string
  isFeatured: boolean
  donation?: DonationTotals | null
  userId: number
  nickName: string
  avatar: string
  avatarBox: string
  createTime: string
  /** The family it was published in; 0 or missing outside one. */
  projectId?: number
  projectName: string
  /** The surname of the circle it was published in. */
  firstName: string
  /** The author's role in that family. */
  identity?: Choice | null
  isMine: boolean
  /** The reader may pin it. */
  isManager: boolean
  isTop: boolean
  isLike: boolean
  /** Nicknames. */
  likeList: SentList<string>
  replyList: SentList<ContentReply>
  shareCount: number
}

export interface DonationTotals {
  totalPeople: number
  totalMoney: number
  detail: SentList<Pick<DonationPledge, 'name' | 'confirmAmount' | 'lastTime'>>
}

export interface FeedQuery extends PageQuery {
  /** A `FeedType`. */
  type: Id
  /** As in `ContentItem`; none for one user's items wherever they stand. */
  publishType?: Id | null
  projectId?: Id
  clanId?: Id
  villageId?: Id
  firstName?: string
  userId?: Id
  memberId?: Id
  /** The text that is searched for. */
  key?: string
  isFeatured?: boolean
  lastId?: number
  isClanAdmin?: number
}

/** The reader's like, reply or deleted reply. Root-seeking posts have ids of their own, so its kind belongs to its id. */
export type ContentChange = Pick<FeedItem, 'id' | 'contentType'> &
  ({ isLike: boolean; nickname: string } | { reply: ContentReply } | { deletedReply: ContentReply })

declare module '@/utils/events' {
  interface AppEvents {
    /** Every card and page that shows the item changes with it. */
    'post-details-sync': ContentChange
    /** An article that was on the server before has been published anew. */
    'article-update': void
    /** An item of the feeds was deleted. */
    'content-deleted': Pick<FeedItem, 'id' | 'contentType'>
  }
}

/** The lists of a campaign: what was promised, who stands on the merit list, and what arrived. */
export const DonationList = { pledges: 0, merits: 1, confirmed: 2 } as const
export type DonationList = ValueOf<typeof DonationList>

export interface DonationQuery extends PageQuery {
  /** The campaign. */
  id: Id
  type: DonationList
}

/** A promise is open until its money arrives. A raised one waits for the amount that was added. */
export const PledgeStatus = { open: 0, confirmed: 1, raised: 2 } as const
export type PledgeStatus = ValueOf<typeof PledgeStatus>

/** A donor's promise to a campaign, and the money that arrived. Amounts are in yuan. */
export interface DonationPledge {
  id: number
  /** The campaign. */
  newsId: number
  name: string
  phone: string
  remark: string
  /** The promised amount; once confirmed, the amount that came instead. */
  amount: number
  confirmAmount: number
  message: string
  /** The donor's picture; the lists of the contribution pages call it `photo`. */
  avatar?: string
  photo?: string
  lastTime: string
  status: PledgeStatus
}

export interface ContentTag {
  id: number
  name: string
}
