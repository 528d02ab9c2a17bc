import type { Id, PageQuery, SentList, ValueOf } from './common'
import type { LifeStatus, MemberForm } from './member'
import type { Sex } from './user'

/** A family's appeal to its relatives to register their households. */
export interface CollectCampaign {
  id: number
  projectId: number | null
  projectName: string
  photo: string
  /** The people who appeal, such as the family's editorial board. */
  title: string
  description: string
  endTime: string | null
  /** The lowest generation that may head a household, or 0 for any. */
  startGeneration: Id
  shareImage: string
  config: CollectConfig
  isExpired: boolean
  /** The reader's own id as a collector. */
  adminId?: number | null
  /** The reader looks after a part of the family at most; the campaign's settings and collectors are for others. */
  isHelper?: boolean
  /** The lineages that can be shared: a collector's own, or all. */
  clanList: SentList<NamedId>
  adminList: SentList<NamedId>
  createTime: string
  villageCount: number
  familyCount: number
  collectedFamilyCount: number
  unCollectedFamilyCount: number
  collectedMemberCount: number
  livingCount: number
  livingManCount: number
  unMarriedWomenCount: number
}

export interface NamedId {
  id: number
  name: string
}

/**
 * The fields that relatives fill in about members and about spouses, in this order. Null stands for the usual fields, an empty
 * list for none.
 */
export interface CollectConfig {
  fields: CollectField[] | null
  spouses?: CollectField[] | null
}

export interface CollectField {
  name: string
  /** Key of the member's field. */
  value: string
}

/** How far a household is on its way into the tree. */
export const HouseholdStatus = { void: -1, open: 0, submitted: 1, linked: 2 } as const
export type HouseholdStatus = ValueOf<typeof HouseholdStatus>

/** A household of a campaign, registered under its head; saved whole. */
export interface Household {
  /** 0 for a new one. */
  id: number
  clanId: number | null
  collectId: number
  /** The collector who looks after it. */
  adminId: Id | null
  /** The head. */
  name: string
  phone: string
  sex: Sex
  generation: number | ''
  province: string
  city: string
  county: string
  countyId: number | ''
  town: string
  townId: number | ''
  village: string
}

/** A household as the lists show it. */
export interface HouseholdRow extends Household {
  status: HouseholdStatus
  address: string
  collectedCount: number
  manCount: number
  fatherName?: string
  adminName?: string
  adminPhone?: string
  /** The reader helps to fill it in. */
  isAssist: boolean
  createUserId: number
  createTime: string
  /** The head as a member of the tree. While there is one, the household's people are changed in the tree alone. */
  memberId?: number
}

/** A household with what its members' page needs of the campaign. */
export interface HouseholdDetails extends HouseholdRow {
  projectId: number
  projectName: string
  /** The head among the members; another may be chosen while a form is open. */
  headId?: number
  /** The reader manages the campaign. */
  isManager: boolean
  isExpired: boolean
  shareImage: string
  startGeneration: number
  /**
   * Turns a link to the household into an invitation to edit it; only users who may edit it get one. It is empty while the server
   * can't save one.
   */
  inviteKey?: string
  /** The record as it was read. It goes back with the save and tells what was changed. */
  original?: string
}

/** Where the eldest of a household may stand in the tree: as a member who is there already, or as somebody's child. */
export interface HouseholdPlace {
  /** 0 for a new member. */
  memberId: number
  fatherId: number
  /** In words: "陈建光即10世陈建光（父陈志成，1908年生）". */
  name: string
}

export interface HouseholdQuery extends PageQuery {
  query?: string
  userId?: Id
  adminId?: Id | null
  status?: HouseholdStatus | null
  /** Names joined by a comma. */
  village?: string | null
  orderBy?: 'Village' | 'CollectedCount' | 'Status' | null
  order?: 'ascending' | 'descending' | null
}

/** A household whose head seems to be the same. */
export interface DuplicateHousehold extends Pick<
  Household,
  'id' | 'name' | 'generation' | 'phone' | 'village'
> {
  createUserName: string
  createUserPhoto: string
}

/** A member of a household, as its form loads and saves it, whole. */
export interface CollectedMember extends MemberForm {
  /** 0 for a new one. */
  id: number
  familyId: number
  isWife: 0 | 1
  fatherId: number
  motherId: number
  /** For a spouse: the member that the spouse is married to. */
  husbandId: number
  /** For a parent added above a member: that member. */
  childId: number
  generation: number | ''
  status: LifeStatus
  statusText?: '是' | '否'
  /** Not printed. */
  remarkText: string
  /** Only the server writes these, as in a member's record. */
  fullName?: string
  otherRanking?: number
  original?: string
}

export interface HouseholdPerson {
  id: number
  familyId: number
  fullName: string
  firstName?: string
  photo: string
  sex: Sex
  isWife: 0 | 1
  relation?: string
}

/** A member in the tree of a household. */
export interface HouseholdMember extends HouseholdPerson {
  /** 0 at the top. */
  fatherId: number
  motherId: number
  generation: number
  firstName: string
  relation: string
  rankingText: string
  /** From 0 among the father's children of the same sex. */
  rankingOfSex: number
  /** 1 for the head. */
  isMain: 0 | 1
  /** Older than the head's generation. */
  isParent?: boolean
  wife: SentList<HouseholdPerson>
  children: SentList<HouseholdMember>
}

/** Members of a household as the book will print them. */
export interface HouseholdTextGroup {
  groupName: string
  list: SentList<{ id: number; isWife: 0 | 1; fullName: string; relation: string; showText: string }>
}

/** A choice of parents; `value` is the mother's id. */
export interface ParentChoice {
  value: number
  name: string
}

/** Somebody who collects households for a campaign. */
export interface Collector {
  /** 0 for a new one. */
  id: number
  collectId: Id
  name: string
  phone: string
  remarks: string | null
  /** The lineages to look after. Null stands for all of them, an empty list for none. */
  clanIds: number[] | null
}

export interface CollectorRow extends Collector {
  photo?: string
  memberCount: number
  familyCount: number
  unFinishedCount: number
  /** Names of the lineages. */
  clanList: SentList<string>
}

/** A collector as the invited person sees it. */
export interface CollectorDetails extends Collector {
  projectId: number
  projectName: string
  clanList: SentList<string>
  createUserName: string
  createUserPhoto: string
}

declare module '@/utils/events' {
  interface AppEvents {
    /** A member of the household changed; the id is the one to mark. */
    'collect-member-change': number | undefined
  }
}
