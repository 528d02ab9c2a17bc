import type { Choice, Id } from './common'
import type { DatePickerValue } from './date'
import type { GenerationMember } from './member'

declare module '@/utils/events' {
  interface AppEvents {
    /** Somebody was chosen for a hall. */
    'hall-member-selected': GenerationMember
  }
}

/** 1 for one person, 2 for two, 3 for many in sections and pages. */
export type HallType = 1 | 2 | 3
export type HallTypeChoice = Choice<HallType>

/** Wall of a hall: 0 centre, 1 left, 2 right. */
export type HallSection = 0 | 1 | 2

export interface HallRow {
  id: number
  name: string
  image: string
  /** The type's name. */
  type: string
  popularity: number
  viewCount: number
  projectId?: number
  clanId?: number
}

/** An ancestral hall as its scene shows it. */
export interface HallScene {
  id: number
  name: string
  image: string
  type: HallType
  /** While false, the scene explains itself. */
  isFirstVisit: boolean
  isCollect: boolean
  musicUrl: string
  /** The hall's VR work, its address and its share picture. */
  zvr?: Id | null
  hallVRUrl?: string
  hallVRShare?: string
  /** Member id of the master person, and the VR work of their tomb. */
  master?: number | null
  lvr?: Id | null
  clanId: number
}

/** An ancestral hall as its owner edits it; saved whole. */
export interface HallRecord {
  /** 0 for a new hall. */
  id: number
  firstName: string
  type: HallType
  name: string
  image: string
  musicId: number
  musicName: string
  tablets: Tablet[]
}

/** A memorial tablet on a hall's wall. */
export interface Tablet {
  /** 0 for an empty slot. */
  id: number
  hallId: number
  /** 0 for nobody. */
  memberId: number
  name: string
  isMaster: 0 | 1
  photo?: string
  sex?: string
  birthData?: DatePickerValue | null
  deathData?: DatePickerValue | null
  lifeTime?: string
  type: HallSection
  pageNo: number
  /** Its slot on the page, 1 to 30. */
  sort: number
}

export interface TabletPage {
  list: Tablet[]
  master?: Tablet | null
  maxPageNo: number
  hallType: HallType
  name: string
  type: string
}

export interface TabletMatch {
  name: string
  generation: number
  village: string
  type: HallSection
  pageNo: number
  memberId?: number
  projectId: number
}

/** Puts a member's tablet into a slot. */
export interface TabletBinding {
  id: 0
  hallId: Id
  memberId: Id
  name: string
  type: HallSection
  pageNo: number
  sort: number
}
