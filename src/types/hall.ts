import type { Choice, Id, SentList, ValueOf } from './common'
import type { DatePickerValue } from './date'
import type { GenerationMember } from './member'

declare module '@/utils/events' {
  interface AppEvents {
    /** Somebody was chosen for a hall. */
    'hall-member-selected': GenerationMember
  }
}

/** A hall is for one person, two, or many in sections and pages. */
export const HallType = { one: 1, two: 2, many: 3 } as const
export type HallType = ValueOf<typeof HallType>
export type HallTypeChoice = Choice<HallType>

/** The walls of a hall. */
export const HallSection = { centre: 0, left: 1, right: 2 } as const
export type HallSection = ValueOf<typeof HallSection>

/** The master's tablet stands on the centre's first page, in the place of several others. */
export const hasMaster = (section: HallSection, page: number) => section === HallSection.centre && page === 1
/** The first and last place for a tablet on a page. Beside the master, whose own place is the first, there are fewer. */
export const placesOn = (section: HallSection, page: number) =>
  hasMaster(section, page) ? { first: 2, last: 27 } : { first: 1, last: 30 }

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
  tablets: SentList<Tablet>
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
  list: SentList<Tablet>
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
