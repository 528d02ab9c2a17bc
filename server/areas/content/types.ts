import type { Whole } from '@/types/common'
import type { ContentItem, DonationPledge } from '@/types/content'
import type { Row } from '../../base/records'

export interface ContentRow extends Omit<Whole<ContentItem>, 'id'>, Row {
  userId: number
  projectId: number | null
  villageId: number
  createTime: string
  isFeatured: boolean
  isTop: boolean
  shareCount: number
  /** How many floors it has had, with those that were deleted: their numbers are not given again. */
  floors?: number
}

export interface ReplyRow extends Row {
  contentId: number
  userId: number
  content: string
  /** The user and the first reply that it answers; 0 for the item itself. */
  toUserId: number
  pParentId: number
  level: number
  createTime: string
}

/** A like of an item, or of one of its replies. */
export interface ContentLike extends Row {
  userId: number
  contentId: number
  replyId: number
}

export interface PledgeRow extends DonationPledge {
  userId: number
}
