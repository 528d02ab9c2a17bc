import type { Choice, Id, PageQuery } from './common'

/** 0 post, 1 article, 2 notice, 3 donation campaign; feeds also carry 4 root-seeking posts and 5 collection campaigns. */
export type ContentType = 0 | 1 | 2 | 3 | 4 | 5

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
      type: 0
      /** CSS declarations of the paragraph. */
      style: string | null
      content: string | null
      media: null
    }
  | {
      type: 1
      style: null
      content: null
      /** At most one picture. */
      media: MediaItem[] | null
    }

/** What a donation campaign says about itself. Amounts are in yuan. */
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
  /** What a donor must give to stand on the merit list. */
  minRankingAmount: string | number
  beginTime: string
  endTime: string
  status: number
}

/** A post, article, notice or donation campaign as its author writes it. */
export interface ContentItem {
  /** Missing or 0 for a new one. */
  id?: number
  contentType: ContentType
  /** Where it is published: 0 nowhere in particular, 1 a family, 2 a surname's circle, 3 a village. */
  publishType: number
  projectId?: Id | null
  /** The surname, for a surname's circle. */
  lastName: string
  villageId: Id
  /** A post's text; the title of anything else. */
  content: string
  /** A post's media: 0 pictures, 1 a video. */
  postType?: number
  media: MediaItem[]
  body?: ArticleBlock[]
  donation?: DonationCampaign | null
  location?: string
  tagId?: string
  /** Who may see it: 0 everyone, 1 relatives and friends, 2 the clan, 3 the author. */
  contentViewType: number
  /** Where it is shown too: 0 nowhere, 1 the surname's circle, 2 the family's, 3 the village's page. */
  contentSyncType: number
  /** 0 draft, 3 published. */
  status: 0 | 3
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
  /** Whom it answers; 0 for the item itself. */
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

/** A row of a content feed. */
export interface FeedItem {
  id: number
  contentType: ContentType
  postType: number
  /** The text of a post; the title of an article, notice or donation campaign. */
  content: string
  description?: string | null
  media: MediaItem[]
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
  likeList: string[]
  replyList: ContentReply[]
  shareCount: number
}

export interface DonationTotals {
  totalPeople: number
  totalMoney: number
  detail: Pick<DonationPledge, 'name' | 'confirmAmount' | 'lastTime'>[]
}

export interface FeedQuery extends PageQuery {
  /** The kind of list: 3 articles, 4 posts, 5 notices, 6 donation campaigns, 7 a family's, member's or village's feed, 8 and 9 a surname's posts and articles. */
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

/** What the reader did to an item. Root-seeking posts have ids of their own, so its kind belongs to its id. */
export type ContentChange = Pick<FeedItem, 'id' | 'contentType'> &
  ({ isLike: boolean; nickname: string } | { reply: ContentReply } | { deletedReply: ContentReply })

declare module '@/utils/events' {
  interface AppEvents {
    /** Every card and page that shows the item changes with it. */
    'post-details-sync': ContentChange
    /** An item of the feeds was deleted. */
    'content-deleted': Pick<FeedItem, 'id' | 'contentType'>
  }
}

export interface DonationQuery extends PageQuery {
  /** The campaign. */
  id: Id
  /** 0 pledges, 1 merit list, 2 confirmed donations. */
  type: 0 | 1 | 2
}

/** What a donor promised to a campaign, and what arrived. Amounts are in yuan. */
export interface DonationPledge {
  id: number
  /** The campaign. */
  newsId: number
  name: string
  phone: string
  remark: string
  amount: number
  confirmAmount: number
  message: string
  /** The donor's picture; the lists of the contribution pages call it `photo`. */
  avatar?: string
  photo?: string
  lastTime: string
  /** 0 not yet confirmed, 1 confirmed, else an added amount waits. */
  status: number
}

export interface ContentTag {
  id: number
  name: string
}
