import type { Id, PageQuery, PageReply, SentList } from './common'
import type { DatePickerValue } from './date'
import type { MemorialStyle } from './member'
import type { PaymentChoice } from './wallet'

declare module '@/utils/events' {
  interface AppEvents {
    /** The music for a memorial or a hall was chosen. */
    'sacrifice-music-selected': MusicEntry
    /** A memorial was edited. */
    'memorial-change': { id: number; style: MemorialStyle }
    /** Something was offered; altars show it. */
    'sacrifice-buy-success': PurchaseNotice
  }
}

/** A line of the ticker: a user's latest offering. */
export interface PurchaseNotice {
  nickName: string
  /** The item, with its picture on the altar. */
  name: string
  photo: string
  count: number
}

/** The owner of offerings, messages and life stories: exactly one of these has a value. */
export interface MemorialTarget {
  hallId?: Id | null
  sacrificeId?: Id | null
  tombId?: Id | null
  workId?: Id | null
}

export type MemorialPageQuery = MemorialTarget & PageQuery

/** Which page shows a memorial. */
export interface MemorialRedirect {
  /** Above 0 when a memorial exists. */
  id: number
  memberId: number | null
  style: MemorialStyle
  /** Set when the memorial opens as a VR scene. */
  vrId?: Id | null
}

/** A memorial as its scene and its tomb show it. */
export interface MemorialRecord {
  id: number
  memberId: number | null
  name: string
  photo: string
  /** Address of the music played on the page. */
  music: string
  /** The picture of the share card, and the one of the tomb's. */
  share: string
  tombShare: string
  isFavorite: boolean
  isEdit: boolean
  vrId?: Id | null
  /** Days until the next death anniversary; 0 on the day itself, and without one. */
  time: number
  birthData: DatePickerValue | null
  deathData: DatePickerValue | null
  inscriptionLeft: string
  inscriptionRight: string
  tombVRUrl?: string
}

/** A memorial as its owner edits it; saved whole. */
export interface CustomMemorial {
  /** 0 for a new memorial. */
  id: number
  sacrificeId: number | null
  type: number
  memberId: number | null
  name: string
  photo: string
  sex: string
  birthData: DatePickerValue | null
  deathData: DatePickerValue | null
  lifeTime: string | null
  musicId: number | null
  musicName: string
  style: MemorialStyle
  /** Reminds the user of the anniversaries. */
  isRemind: boolean
  /** The record as it was given out. It goes back unchanged and tells what the user changed. */
  original?: string
}

export interface MemorialListQuery extends PageQuery {
  key?: string
  userId?: Id | null
}

export interface MemorialFamilyQuery extends PageQuery {
  key: string
  type: 1
  userId?: Id | null
  /** All when missing. */
  generation: number | null
  /** Empty for every lineage. */
  clanId: Id
}

export interface MemorialRow {
  id: number
  memberId: number | null
  name: string
  photo: string
  /** Days until the next death anniversary. */
  time: number | null
  /** 香火值 */
  popularity: number
  lifeTime?: string | null
  generation?: number | null
  clanName?: string | null
}

export interface MemorialRank {
  /** The place in the whole ranking, from 1, also where a search left only some of it. */
  place?: number
  name: string
  photo: string
  rankPoint: number
}

export interface MemorialMessage {
  id: number
  photo: string
  memberName: string
  nickName: string
  content: string
  createTime: string
  isMine: boolean
}

export interface NewMemorialMessage extends MemorialTarget {
  content: string
}

export interface OfferingCategory {
  id: number
  name: string
}

export interface OfferingQuery {
  categoryId?: Id | null
  /** The place whose catalogue is wanted: "祭祀", "陵墓" or "宗祠". */
  display: string
}

/** Something to offer. */
export interface OfferingItem {
  id: number
  name: string
  /** Picture in the catalogue, and on the altar. */
  url: string
  place: string
  /** In coins. */
  price: number
  expireTimeText: string
}

/** An offering that stands on the altar now. */
export interface PlacedOffering {
  id: number
  itemId: number
  /** Its place on the altar, 1 to 8. */
  line: number
  photo: string
}

export interface WorshipQuery extends MemorialPageQuery {
  itemId?: Id | null
}

/** An offering that somebody made. */
export interface WorshipRecord {
  photo: string
  nickName: string
  clanName: string
  memberName: string
  itemName: string
  itemPhoto: string
  quantity: number
  /** 香火值 that it added. */
  popularity: number
  expireTime: string
  createTime: string
}

export interface OfferingPayment extends MemorialTarget, PaymentChoice {
  itemId: number
  count: number
}

/** A person's life: what is known, and the newest of each list. */
export interface LifeStory {
  data: {
    photo: string
    name: string
    birthData: DatePickerValue | null
    deathData: DatePickerValue | null
    popularity: number
    articleCount: number
    videoCount: number
    albumCount: number
    lifeTime: string
  }
  pools: SentList<WorshipRecord>
  articles: SentList<LifeArticleRow>
  videos: SentList<LifeVideo>
  albums: SentList<LifeAlbumRow>
}

/** The owner of videos, albums and texts: a hall; a memorial, tomb or VR work; or a member. */
export const LifeOwner = { hall: 1, memorial: 2, member: 3 } as const

export interface LifeMediaQuery extends PageQuery {
  /** A `LifeOwner`. */
  type: number
  targetId: Id
}

export interface LifeArticleRow {
  id: number
  title: string
  source: string
  friendlyTime: string
  image: string
}

export interface LifeArticle extends Omit<LifeArticleRow, 'image'> {
  details: SentList<LifeTextBlock>
}

export interface LifeTextBlock {
  /** 1 a title, 2 a paragraph, 3 a picture. */
  type: number
  content?: string
  align?: string
  fontSize?: number | string
  fontWeight?: number | string
  image?: { url: string; width: number; height: number }
}

export interface LifeVideo {
  id?: number
  url: string
  preview: string
  durationTime: string
}

export interface LifeAlbumRow {
  id: number
  cover: string
  title: string
  count: number
}

export interface LifeAlbum {
  id: number
  title: string
  details: SentList<{ url: string }>
}

export interface MusicEntry {
  id: number
  name: string
  description: string
  url: string
}

export interface WorshipLog {
  nickName: string
  memberName: string
  clanName: string
  photo: string
  remark: string
  createTime: string
}

export interface WorshipScrollQuery extends MemorialTarget {
  start: number
  end: number
  pageSize: number
}

export interface WorshipScroll extends Pick<PageReply<WorshipLog>, 'list'> {
  /** Sent as `start` by the next call. */
  start: number
}

export interface WorshipHistoryQuery extends PageQuery {
  type: number
}

export interface WorshipHistory {
  name: string
  photo: string
  createTime: string
}

export interface VrWork {
  /** Already carries a query. */
  url: string
  title: string
}
