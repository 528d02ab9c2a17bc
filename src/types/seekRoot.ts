import type { Id, PageQuery, SentList } from './common'
import type { UploadedFile } from './upload'
import type { UserProfile } from './user'
import type { PaymentChoice } from './wallet'

declare module '@/utils/events' {
  interface AppEvents {
    /** Posts of the square were published, answered, spread, deleted or hidden. */
    'seek-root-update': void
    /** The post with this id was deleted. */
    'seek-root-delete': number
    /** The volume with this id is no longer in the user's collection. */
    'seekroot-fav-book': number
    /** Somebody has read on in a volume. */
    'seekroot-book-progress': Pick<LibraryVolume, 'id' | 'progress'>
  }
}

/** A search for one's roots as its author writes it. */
export interface SeekRootForm {
  /** 1 with pictures. */
  type: 0 | 1
  /** The surname whose roots are sought. */
  firstName: string
  /** The names that tell the generations. */
  bei: string
  /** The person to contact. */
  name: string
  phone: string
  content: string
  images: SentList<SeekRootImage>
  videos: SentList<UploadedFile>
  hall?: string | null
  /** The founding ancestor, forebears or clansmen. */
  ancestor: string
  province1: string
  city1: string
  district1: string
  /** Where the ancestors lived. */
  province2?: string | null
  city2?: string | null
  district2?: string | null
}

export interface SeekRootImage extends UploadedFile {
  /** The address under which it is shared, where that is another one. */
  url?: string
}

/** A post of the root-seeking square on its own page. */
export interface SeekRootPost extends SeekRootForm {
  id: number
  userId: number
  nickName: string
  photo: string
  createTime: string
  /** The reader follows the author. */
  isFriend: boolean
  isLike: boolean
  likeCount: number
  replyCount: number
  shareCount: number
}

/** A post in a list. */
export interface SeekRootRow extends Pick<
  SeekRootPost,
  'id' | 'firstName' | 'content' | 'images' | 'replyCount' | 'shareCount'
> {
  title: string
  user: Pick<UserProfile, 'photo' | 'nickName'>
  /** The reader wrote it. */
  isCurrentUser: boolean
}

/** The square's list; the fields without a filter of their own go out empty. */
export interface SeekRootQuery extends PageQuery {
  firstName?: string
  province?: string
  type?: number
  query?: string
  /** The searched text. */
  kw?: string
}

/** The figures above the square: how many seek, and the latest of them. */
export interface SeekRootHead {
  count: number
  list: SentList<Pick<SeekRootPost, 'id' | 'firstName'>>
}

export interface SeekRootReplyForm {
  seekRootId: Id
  /** Null for a reply to the post. */
  parentId: Id | null
  content: string
}

export interface SeekRootReply {
  id: number
  /** 1 for the note that somebody spread the post. */
  type: 0 | 1
  /** The number of a reply to the post. */
  floor: number
  date: string
  createTime: string
  content: string
  userId: number
  photo: string
  nickName: string
  /** Inside a thread: the reply that is answered, and its author. */
  parentId: number | null
  parentNickName?: string
  /** Replies in the thread below it. */
  childrenTotal: number
  isLike: boolean
  likeCount: number
}

/** Hides one post, or everything of one user; the other id is null. */
export interface SeekRootBlock {
  seekRootId: Id | null
  shieldId: Id | null
}

/** A volume of the library of scanned genealogies, as the lists show it. */
export interface LibraryBook {
  id: number
  name: string
  /** The surname. */
  firstName: string
  ancestor: string
  hall: string
  province: string
  period: string
  clanNumber: string
  cover: string
  /** Its label, and how many volumes the book has. */
  volume: string
  volumeNum: number
  /** The volume was scanned, and can be read and bought. */
  hasEBook: boolean
  /** Percent read. */
  progress?: number
  isCollect: boolean
  /** In the user's collection: the volumes of this book that they bought. */
  buyCount?: number
}

/** A volume with everything that its own page tells. */
export interface LibraryVolume extends LibraryBook {
  editDate: string
  editor: string
  version: string
  /** Its number within the book. */
  snIndex: number
  totalPage: number
  isBuy: boolean
  isFree: boolean
  /** The volume as a PDF. */
  url: string
}

export interface LibraryBookDetails extends LibraryVolume {
  volumeList: SentList<LibraryVolume>
  /** The libraries that keep a copy on paper. */
  org: SentList<LibraryHolding>
}

export interface LibraryHolding {
  orgFull: string
  address: string
  /** The call number. */
  fullText: string
}

/** Pictures of a volume's pages, in order. */
export interface LibraryPages {
  list: SentList<string>
  total: number
  pageSize: number
}

export interface LibraryNotice {
  title: string
  content: string
}

export interface ReadInfo {
  canRead: boolean
  message: string
}

export interface HotSurname {
  familyName: string
  volumeNum: number
}

export interface ReadingEntry {
  book: LibraryBook
  readTime: string
}

/** The filters of the library; empty texts for everything. */
export interface CollectionFilter {
  kw: string
  firstName: string
  province: string
  period: string
}

export interface VolumeQuery extends PageQuery {
  firstName?: string
  province?: string
  city?: string
  district?: string
  query?: string
  type?: number
  userId?: Id | null
  /** The searched text. */
  kw?: string
  period?: string
}

/** A volume for sale. */
export interface VolumeOffer extends Pick<
  LibraryVolume,
  'id' | 'name' | 'firstName' | 'ancestor' | 'hall' | 'province' | 'period' | 'totalPage'
> {
  /** Its number within the book. */
  ceShu?: number | null
  /** Yuan. */
  price: number
}

export interface VolumeOrderForm extends PaymentChoice {
  /** The volume. */
  osgClanId: Id
  orderId: 0
  quantity: 1
  platform: string
}

/** The purchase of a volume in a list of orders. Amounts are in cents. */
export interface VolumeOrderRow extends Pick<
  LibraryVolume,
  'id' | 'name' | 'firstName' | 'ancestor' | 'hall' | 'province' | 'period' | 'snIndex' | 'totalPage'
> {
  outTradeNo: string
  /** The volume. */
  osgClanId: number
  orderAmount: number
  totalAmount: number
}

/** The purchase of a volume on its own page. */
export interface VolumeOrder {
  outTradeNo: string
  /** Cents. */
  totalAmount: number
  createTime: string
  /** How it was paid, as it is shown. */
  payType: string
  /** The payment provider's number. */
  tranId: string
  orderItem: LibraryVolume
}
