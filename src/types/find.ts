import type { Id, PageQuery, SentList } from './common'

/** A work of the discover feed: pictures, or a video. */
export interface DiscoverWork {
  id: number
  title: string
  cover: string
  isVideo: boolean
  photos: SentList<{ path: string }>
  /** At most the first is played; `duration` in seconds. */
  video: SentList<{ path: string; duration: number }>
  videoCover: string
  /** The text under the work in the feed, and its long description. */
  text: string
  introduction: string
  /** The product or else the e-book that the work leads to; 0 or missing for none. */
  productId?: number
  productImg?: string
  productName?: string
  bookId?: number
  bookImg?: string
  bookName?: string
  views: number
  /** Counts, and whether the user is among them. */
  like: number
  isLike: boolean
  share: number
  collect: number
  isCollect: boolean
  comment: number
  /** A video advertises 1 the course, 2 its product. */
  adType: number
}

export interface WorkQuery extends PageQuery {
  order?: 'Sort'
  orderType?: 'Asc'
  /** Works of both kinds when left out. */
  type?: 'image' | 'video'
  /** The work that was opened; the list holds what follows it. */
  topId?: Id | null
  isDetail?: boolean
}

/** Somebody's wish to have a genealogy compiled. */
export interface CourseSignUp {
  name: string
  phone: string
  province: string
  city: string
  district: string
}

export interface WorkComment {
  id: number
  userId: number
  photo: string
  nickname: string
  ipAddress: string | null
  content: string
  createTime: string
  /** The reader's own vote: 0 liked, 1 disliked. */
  likeType: 0 | 1 | null
  /** Likes and dislikes. */
  zan: number
  cai: number
  /** For a reply: the comment that it stands under. */
  parentId: number | null
  children: SentList<WorkComment>
}

export interface WorkComments {
  total: number
  comments: SentList<WorkComment>
}

export interface NewWorkComment {
  findId: Id
  content: string
  /** The comment that it shall stand under. */
  parentId: number | null
}

export interface WorkCommentVote {
  commentId: number
  /** 0 like, 1 dislike. */
  type: 0 | 1
}
