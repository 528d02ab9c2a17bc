import type { Region } from './area'
import type { Id, PageQuery, ReviewStatus, SentList } from './common'

/** A slide of a village's pictures; its size is nominal. */
export interface VillageImage {
  url: string
  type: 'image'
  poster?: string
  width: 690
  height: 389
}

/** The texts of a village that a correction may change. */
interface VillageTexts {
  name: string
  otherName: string
  province: string
  /** Free text. */
  areaSize: string
  location: string
  celebrity: string
  description: string
  video?: { url: string; poster: string } | null
  images?: SentList<VillageImage>
  /** Address of a VR scene, and its picture. */
  vr: string
  vrCover: string
}

/** A village as the gazetteer keeps it; saved whole. */
export interface VillageRecord extends VillageTexts, Region {
  id: number
  town: string
  cover: string
  /** The reader manages the village. */
  isAdmin?: boolean
}

export interface VillageRow extends VillageRecord {
  /** From 1. */
  ranking: number
  /** Popularity. */
  hot: number
}

export interface VillageQuery extends PageQuery, Region {}

export interface VillageMemberQuery extends PageQuery {
  villageId: Id
}

export interface VillageMember {
  firstName: string
  name: string
  job?: string
  photo: string
  lifeTimeText: string
}

/** A proposal to change a village; an empty text changes nothing. */
export interface VillageCorrection extends Partial<VillageTexts> {
  id?: number
  villageId?: number
  images: SentList<VillageImage>
  remark?: string
  /** The user who proposed it. */
  userName?: string
  createTime?: string
  status?: Exclude<ReviewStatus, typeof ReviewStatus.delayed>
}

declare module '@/utils/events' {
  interface AppEvents {
    /** A village was picked. */
    'selection-village-change': { id: number }
    /** A manager changed what the gazetteer says of a village, or decided about a correction. */
    'village-saved': void
  }
}
