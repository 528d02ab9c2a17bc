import type { SentList } from './common'

/** A comment on a picture or video. Answers stand one level below. */
export interface MediaComment {
  id: number
  /** For an answer: the comment that it stands under. */
  parentId: number | null
  userId: number
  nickName: string
  photo: string
  ipAddress: string | null
  content: string
  createTime: string
  isLike: boolean
  likeCount: number
  /** Only where comments can be disliked. */
  isDislike?: boolean
  dislikeCount?: number
  /** The reader may delete it. */
  isManage: boolean
  children?: SentList<MediaComment>
}

export interface MediaComments {
  /** Answers count too. */
  total: number
  list: SentList<MediaComment>
}
