import type { Id, PageQuery } from './common'
import type { PaymentChoice } from './wallet'

/** A post of the root-seeking square. */
export interface SeekRootPost {
  id: number
  userId: number
  /** The surname whose roots are sought. */
  firstName: string
  isLike: boolean
  likeCount: number
  replyCount: number
  shareCount: number
}

export interface SeekRootReplyForm {
  seekRootId: Id
  /** Null for a reply to the post. */
  parentId: Id | null
  content: string
}

export interface SeekRootReply {
  id: number
  userId: number
  parentId: number | null
  content: string
}

/** Hides one post, or everything of one user; the other id is null. */
export interface SeekRootBlock {
  seekRootId: Id | null
  shieldId: Id | null
}

/** A volume of the library of scanned genealogies. */
export interface LibraryBook {
  id: number
  name: string
  org: string
  progress: number
}

export interface ReadInfo {
  canRead: boolean
  message: string
}

/** A volume for sale, in yuan. */
export interface LibraryVolume {
  id: number
  name: string
  price: number
}

export interface VolumeQuery extends PageQuery {
  firstName?: string
}

export interface VolumeOrderForm extends PaymentChoice {
  /** The volume. */
  osgClanId: Id
  orderId: Id
  quantity: number
  platform: string
}

/** The purchase of a volume, in cents. */
export interface VolumeOrder {
  id: number
  totalAmount: number
}
