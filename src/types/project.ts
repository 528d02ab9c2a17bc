import type { Region } from './area'
import type { Choice, Id, PageQuery, SentList, ValueOf, Verdict } from './common'
import type { ClanRecord } from './clan'
import type { UserProfile, UserRecord } from './user'

/** A user's role in a family. An invited user registers a household; everybody sees a family that is an example. */
export const Role = {
  visitor: 0,
  administrator: 1,
  coManager: 3,
  collaborator: 4,
  invited: 5,
  example: 6,
  collector: 7,
  member: 8,
} as const
export type Role = ValueOf<typeof Role>

/** The user belongs to the family; others only look in, or register a household. */
export const isInside = (role: number) =>
  role !== Role.visitor && role !== Role.invited && role !== Role.example

/** The user looks after the family's affairs. */
export const manages = (role: number) => role === Role.administrator || role === Role.coManager

/** Its `value` is a `Role`. */
export type FamilyRole = Choice

/** The signed-in user's rights in a family. A missing flag counts as off. */
export interface PermissionFlags {
  /** Created the family; only the creator may delete it. */
  isCreator?: boolean
  /** Compile the genealogy at all: members, collection, essays, books, lineages, the hall. */
  projectEdit?: boolean
  projectEditMember?: boolean
  projectEditCollect?: boolean
  projectEditArticle?: boolean
  projectEditBook?: boolean
  projectEditClan?: boolean
  projectEditHall?: boolean
  /** Manage family affairs at all: the flags below. */
  projectTran?: boolean
  projectTranEdit?: boolean
  projectTranAdmin?: boolean
  projectTranTeam?: boolean
  projectTranPost?: boolean
  projectTranPrivacy?: boolean
  projectTranRequest?: boolean
  projectTranBind?: boolean
  projectTranCorrection?: boolean
  projectTranLog?: boolean
  /** Roles and their permissions. */
  clanPermission?: boolean
  /** Ancestral halls. */
  clanHall?: boolean
  /** Pledges of donation campaigns. */
  clanContribution?: boolean
}

/** An open family can be looked at by everybody, a closed one only by users who found a way in, such as its password. */
export const PrivacyType = { closed: 0, open: 1 } as const
export type PrivacyType = ValueOf<typeof PrivacyType>

/** The ways into a family, and the rights of its visitors and members. Switches are 1 for on. */
export interface AppConfig {
  privacyType: PrivacyType
  /** Ways into a private family, and whether they make the user a member of it. */
  isScan: 0 | 1
  isPassword: 0 | 1
  isAutoJoinForPassword: 0 | 1
  isVerifyByRelative: 0 | 1
  isAutoJoinForRelative: 0 | 1
  isVerifyByBirth: 0 | 1
  isAutoJoinForBirth: 0 | 1
  isJoinRequest: 0 | 1
  /** Users may ask to be bound to a member of the tree; the second is for members of the family. */
  isBindRequest: 0 | 1
  isBindRequestByMember: 0 | 1
  birthViewType: DateAudience
  deathViewType: DateAudience
  /** A user who is bound to a member may edit 0 nothing, 1 that member, 2 also the member's bloodline. */
  memberEditType: 0 | 1 | 2
}

/** The dates of members are shown to 0 nobody, 1 everybody, 2 the family's members, 3 blood relatives. */
export type DateAudience = 0 | 1 | 2 | 3

/** A family as its editor loads and saves it, whole. */
export interface ProjectRecord extends Region {
  /** None for a new family. */
  id: number | null
  name: string
  firstName: string
  /** The first ancestor who settled there. */
  ancestor: string
  hall: string
  description: string
  /** Addresses of uploaded pictures; none for the default ones. */
  circleLogo: string | null
  circleBanner: string | null
  /** 2 when the family's books are published without buying the file first. */
  type?: number
}

/** A family in a list. */
export interface FamilyEntry extends Region {
  id: number
  /** Entries of group 1 only, which are ordered by it. */
  familyId?: number
  name: string
  firstName: string
  /** The first ancestor who settled there. */
  ancestor: string
  createTime: string
  hall: string
  /** Address of the family's picture; none for the default one. */
  circleBanner: string | null
  volume?: string
  identity: FamilyRole
  /** The user may open the family's home, not only its details. */
  isCanView: boolean
  /** The end of the collection that the user is invited to, and whether it is over. */
  endTime?: string
  isExpire?: boolean
}

export interface FamilyGroup {
  id: number
  /** Other than 0 for the group of example families. */
  isExample: number
  name: string
  projects: SentList<FamilyEntry>
}

/** A family that the user keeps as a favourite. */
export interface FavoriteFamily extends FamilyEntry {
  editDate: string
  description: string
}

export interface FamilyQuery extends PageQuery {
  /** The surname, or empty for all. */
  firstName?: string
  city?: string
  query?: string
  /** 1 all families, 2 the favourites. */
  queryType?: number
  orderBy?: '' | 'MemberCount' | 'CreateTime'
  order?: '' | 'ascending' | 'descending'
}

/** The order in which the user wants the families: the ids of group 0, and the `familyId`s of group 1. */
export interface FamilyOrder {
  projectIds: number[]
  familyIds: number[]
}

/** The family and the lineage that the server opens for the user. */
export interface ProjectAccess {
  projectId: number
  clanId: number
}

export interface AdminCheck {
  projectId: Id
  /** Name of one of the `PermissionFlags`; empty for any management right. */
  permission: string
  /** Collaborators count too. */
  team: boolean
}

/** A family as its home shows it. */
export interface FamilyCircle {
  id: number
  name: string
  firstName: string
  circleLogo: string
  circleBanner: string
  memberCount: number
  isFavorite: boolean
  identity: FamilyRole
  permissions: PermissionFlags
  clans: SentList<ClanRecord>
}

/** A family as everybody may read about it. */
export interface FamilyDetails extends Omit<FamilyCircle, 'circleBanner' | 'identity' | 'clans'>, Region {
  /** The administrator. */
  userId: number
  avatar: string
  nickName: string
  manCount: number
  womanCount: number
  hongDingCount: number
  ancestor: string
  hall: string
  createTime: string
  description: string
  isCanView: boolean
  appConfig: AppConfig
}

/** A family's access options as their page loads and saves them, whole. */
export interface FamilyPrivacy {
  appConfig: AppConfig
  /** The password that lets users in; empty for none. */
  password?: string
}

/** Where a family or a lineage comes from. */
export interface FamilyArea extends Region {
  district_id: number
}

/** A generation to choose, with the characters that names in it share. */
export interface GenerationEntry {
  value: number
  name: string
  bei: SentList<string>
}

/** Looks for people by user number, nickname or phone. */
export interface PeopleQuery extends PageQuery {
  query: string
}

export interface VisitorQuery extends PageQuery {
  projectId: Id
}

export interface VisitorRow {
  avatar: string
  nickName: string
  lastTime: string
}

export interface BoundFamilyQuery {
  isShowNoMember: boolean
  isShowManage: boolean
  isShowTeam: boolean
  isShowCollect: boolean
}

/** One of the user's families and the member that the account is bound to there. */
export interface BoundFamily {
  id: number
  name: string
  photo: string
  memberName: string
}

/** Asks to become a member of a family. */
export interface JoinApplication {
  fatherName: string
  name: string
  phone: string
  village: string
}

export interface JoinApplicationRow extends JoinApplication, Omit<UserProfile, 'id'> {
  id: number
  userId: number
  userPhone?: string
  /** Its `value` is a `ReviewStatus`. */
  status: Choice
  /** Stands for the four texts of the applicant. */
  message?: string
  friendlyTime: string
}

/** Users ask a family to become its members, or to be bound to somebody of its tree. */
export const ApplicationType = { join: 1, bind: 2 } as const
export type ApplicationType = ValueOf<typeof ApplicationType>

export interface ApplicationQuery extends PageQuery {
  type: ApplicationType
  /** A `ReviewStatus`; none for all. */
  status?: number
}

export interface Decision {
  ids: number[]
  status: Verdict
}

/** How users prove that they are somebody of the tree: by pointing out a relative, or by the birthday. */
export const CheckType = { relative: 0, birthday: 1 } as const
export type CheckType = ValueOf<typeof CheckType>

export interface MemberCheck {
  type: CheckType
  clanId: Id
  /** The lineage's surname. */
  firstName: string
  /** The whole name. */
  name: string
  phone: string
  birthday: string
  /** Whom the question was about; empty for a birthday. */
  memberId: number | ''
  /** The name of the relative who was pointed out, where the server itself checks it. */
  answer?: string
  /** The key of an invitation. */
  key?: string
}

/** Pictures among which the user must point out a relative. */
export interface RelativeQuiz {
  memberId: number
  /** The word for the relative. */
  relation: string
  /** `relation` is 0 for pictures of other people, and missing where the server itself checks the answer. */
  list: SentList<{ photo: string; fullName: string; relation?: number }>
  /** "None of them" is an answer too. */
  isMulti: boolean
}

/** Users of a family under one initial letter, or under a title. */
export interface FamilyUserGroup {
  letter: string
  title: string
  total: number
  list: SentList<FamilyUser>
}

export interface FamilyUser extends Omit<UserProfile, 'id'> {
  userId: number
  identity: FamilyRole
  /** The member that the user is bound to. */
  memberId?: number | null
  generation?: number
  memberName?: string
}

export interface FamilyUserQuery {
  key: string
  /** The initial; empty for all. */
  letter: string
  /** 1 users who are bound to no member, 2 those who are; none for all. */
  bind?: 1 | 2
}

/** A co-manager of a family. */
export interface CoManager extends UserProfile {
  /** The record's, not the user's. */
  id: number
  userId: number
  phone: string
  /** -1 barred, 0 active. */
  status: -1 | 0
  createTime: string
}

/** Somebody who helps to edit a family's tree. */
export interface Collaborator extends UserProfile {
  /** The record's, not the user's. */
  id: number
  projectId: number
  /** None while no account has the phone. */
  userId?: number | null
  phone: string
  /** -1 barred, 1 active. */
  status: -1 | 1
  createTime: string
  remarks: string
  /** Values of the permissions granted. */
  permissionList: SentList<Id>
  scopeList: SentList<ScopeEntry>
}

/** The request that invites a collaborator or changes one; the scope goes as JSON text. */
export interface CollaboratorForm extends Partial<Omit<Collaborator, 'projectId' | 'scopeList'>> {
  phone: string
  remarks: string
  scopeList: string
}

export interface CollaboratorPermission {
  value: Id
  name: string
}

/** A lineage that a collaborator may edit: below the members named, or all of it. */
export interface ScopeEntry {
  clanId: number
  clanName: string
  members: SentList<BranchHead>
}

/** A member record; its other fields travel along. */
export interface BranchHead {
  id: number
  fullName: string
  generation?: number
  isSelect?: boolean
}

export interface CollaborationLogRow {
  nickName: string
  remarks: string
  createTime: string
}

export interface OperationLogRow {
  nickName: string
  createTime: string
  title: string
  content: string
}

/** A role of the family council. */
export interface RoleRecord {
  /** 0 for a new role. */
  id: number
  roleName: string
  projectId: Id
  clanId?: number | null
}

export interface RoleRow extends Pick<RoleRecord, 'id' | 'roleName'> {
  canDelete: boolean
}

/** One right of a role; the server's other fields travel along. */
export interface PermissionToggle {
  name: string
  value: boolean | number
}

export interface RolePermissions {
  roleId: Id
  list: SentList<PermissionToggle>
}

declare module '@/utils/events' {
  interface AppEvents {
    /** A family's record was saved. */
    'project-change': void
    /** The lineages of the family changed, or the rules that one follows. */
    'clan-update-back': void
    /** A lineage, named by its id, is gone. */
    'clan-deleted': number
    /** The account goes by the user's identity in another family now. */
    'clan-bind-change': UserRecord
  }
}
