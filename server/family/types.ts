import type { ClanSettings } from '@/types/clan'
import type { ReviewStatus } from '@/types/common'
import type { CorrectionRequest, EliteType, LifeStatus, MemberForm, MemorialStyle } from '@/types/member'
import type { ApplicationType, AppConfig, ProjectRecord, Role } from '@/types/project'
import type { Row } from '../base/records'
import type { Right } from './rights'

export interface Family extends Omit<ProjectRecord, 'id'>, Row {
  /** The user who created it. */
  userId: number
  createTime: string
  /** The day on which the family or its members were last changed. */
  editDate: string
  isExample: number
  appConfig: AppConfig
  /** Lets users in who know it; empty for none. */
  password: string
}

export interface Lineage extends Row {
  projectId: number
  name: string
  firstName: string
  hall: string
  province: string
  city: string
  district: string
  settings: ClanSettings
}

/** A person of a lineage as it is stored. Generation, relatives' names and labels are computed when somebody reads it. */
export interface Member extends Partial<MemberForm>, Row {
  clanId: number
  isWife: 0 | 1
  firstName: string
  name: string
  sex: '男' | '女'
  status: LifeStatus
  fatherId: number
  motherId: number
  husbandId: number
  /** From 1 among siblings by their birth, or among the spouses of one member. */
  ranking: number
  rankingText: string
  /** A rank that somebody has written, and that the place among the known siblings does not tell. */
  writtenRank?: string
  relation: string
  isPublicBirth?: 0 | 1
  sacrificeStyle?: MemorialStyle
  /** The rolls of notable members that name the member. */
  elite?: EliteType[]
}

/** The part of a lineage that somebody looks after. */
export interface Scope {
  clanId: number
  /** The members below whom it lies; none for the whole lineage. */
  memberIds: number[]
}

/** A role of somebody in a family. A member who is also a co-manager or collaborator has a place for each. */
export interface Place extends Row {
  projectId: number
  /** 0 while no account has the phone. */
  userId: number
  role: Exclude<Role, typeof Role.visitor | typeof Role.invited | typeof Role.example>
  createTime?: string
  /** Counts for nothing until it is allowed again. */
  isBarred?: boolean
  /** The number by which somebody was invited. */
  phone?: string
  remarks?: string
  /** For collaborators: the rights that they were given. */
  permissions?: Right[]
  /** For collaborators and collectors: what they look after; null for everything. */
  scopes?: Scope[] | null
}

/** A role of the family council: what it may do, and the members of the tree who have it. */
export interface CouncilRole extends Row {
  projectId: number
  roleName: string
  rights: Right[]
  memberIds: number[]
}

/** Lets an account read a family until a moment. */
export interface Ticket extends Row {
  projectId: number
  /** Guests share one account, so theirs is bound to the token. */
  holder: string
  until: number
  /** The way in which the account was let in. */
  source: 'scan' | 'password' | 'relative' | 'birthday'
}

export interface Binding extends Row {
  userId: number
  projectId: number
  clanId: number
  memberId: number
}

/** A manager's invitation to be bound to a member: who has its key is believed. It ends when somebody is bound. */
export interface Invitation extends Row {
  projectId: number
  memberId: number
  key: string
}

/** A user's request to a family. */
export interface Application extends Row {
  type: ApplicationType
  userId: number
  projectId: number
  /** The member to whom an account is to be bound (type `bind`). */
  memberId?: number
  name: string
  phone: string
  village: string
  /** Only asked for with type `join`. */
  fatherName?: string
  /** Only asked for with type `bind`. */
  message?: string
  status: Exclude<ReviewStatus, typeof ReviewStatus.delayed>
  createTime: string
}

/** A proposal to change a member. It has only the fields that would change. */
export interface Correction
  extends Row, Partial<MemberForm>, Pick<CorrectionRequest, 'memberId' | 'status' | 'content' | 'feedback'> {
  memberStatus?: 0 | 1
  /** Nobody has typed the age at death: it follows from the dates. */
  isAgeCounted?: boolean
  /** The member's values in the same fields when the correction's author saw them. */
  seen?: Partial<Member>
  userId: number
  createTime: string
  /** The user who has decided last. */
  reviewerId?: number
  /** When it was accepted. Older records don't say. */
  acceptTime?: string
  /** The user who is accepting it. That counts once the member is saved. */
  acceptance?: { userId: number; feedback: string }
  /** The status under which its author last saw it. */
  seenStatus?: number
}

export interface MemberFavourite extends Row {
  userId: number
  memberId: number
}
export interface FamilyFavourite extends Row {
  userId: number
  projectId: number
}

/** When a user last looked at a family. */
export interface Visit extends Row {
  projectId: number
  userId: number
  lastTime: string
}
