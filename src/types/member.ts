import type { Choice, Id, PageQuery, ReviewStatus, SentList, ValueOf } from './common'
import type { ClanRecord } from './clan'
import type { DatePickerValue } from './date'
import type { AppConfig, FamilyRole, PermissionFlags } from './project'
import type { Sex, UserCard, UserProfile } from './user'

export const LifeStatus = { living: 0, deceased: 1 } as const
export type LifeStatus = ValueOf<typeof LifeStatus>

/** The tree's setting: its family and lineage, and the rights of the user who looks at it. */
export interface TreeContext {
  project: {
    id: number
    name: string
    memberCount: number
    /** 1 for the app's example family. */
    isExample: number
    appConfig: Pick<AppConfig, 'memberEditType'>
    /** Editing from the lineage text is open to 0 holders of `projectEditMember`, 1 everybody. */
    editType: number
    /** 0 lets the user edit blood relatives from there too. */
    bloodType: number
  }
  clan: Pick<ClanRecord, 'id' | 'name' | 'firstName'> & { ancestorId: number }
  permission: PermissionFlags
  /** The user edits as a member of a team, and only what is marked `myTeam`. */
  isTeamEditor: boolean
  /** The member that the user's account is bound to in this lineage; 0 or missing for none. */
  bindId?: number
  /** The account is bound to a member of this family. */
  isBind: boolean
  /** Where the user's team begins, and where the lineage does. */
  firstTeamMemberId?: number
  mainMemberId: number
  /** A `RankingType`. */
  rankingType: number
}

/** The fields on every card of the tree. */
interface WindowPerson {
  id: number
  sex: Sex
  status: LifeStatus
  photo: string
  fullName: string
  realName?: string
  /** The path to the member: ids of the ancestors joined by "-". */
  dna: string
  /** An account is bound to the member; `bindUser` is its id. */
  isBind: boolean
  bindUser?: number
  isFavorite: boolean
}

export interface WindowSpouse extends WindowPerson {
  isWife: 1
}

/** A member in a window of the tree. */
export interface WindowMember extends WindowPerson {
  isWife: 0
  /** Key of the card, since a member can stand under two fathers. */
  uniqueId: Id
  fatherId: number
  /** 1 for the lineage's first ancestor. */
  isAncestor: 0 | 1
  /** The member has children, in this window or not. */
  hasChild: boolean
  /** The children in the window, by rank. */
  children?: SentList<WindowMember>
  wife: SentList<WindowSpouse>
  generation: number
  firstName: string
  /** Relation word to the father; "无" for none. */
  relation: string
  rankingText: string
  /** From 0 among the father's children of the same sex. */
  rankingOfSex: number
  /** The member is heir to two houses, or by adoption; or was given away as either. */
  chengTiao?: boolean
  chengSi?: boolean
  chuTiao?: boolean
  chuSi?: boolean
  /** In the user's team, and of the user's bloodline. */
  myTeam?: boolean
  blood?: boolean
}

/** Optional texts about a member. */
export interface MemberTexts {
  school?: string
  education?: string
  /** The place of work. */
  major?: string
  job?: string
  hometown?: string
  birthPlace?: string
  habitationDetail?: string
  sideRemark?: string
  preface?: string
  titles?: string
  /** Free text, not a role in the family. */
  identity?: string
  remark?: string
  remark2?: string
  song?: string
  nameRemark?: string
  bei?: string
}

/** The fields of every form about a member, be it the member's record, a correction or a collected member. */
export interface MemberForm extends MemberTexts {
  /** 1 for a spouse. */
  isWife?: 0 | 1
  firstName?: string
  name?: string
  realName?: string
  otherName?: string
  sex?: Sex
  /** 0 when only the father is known. */
  motherId?: number
  /** The name of the father: for a spouse, of the spouse's own. */
  fatherName?: string
  /** How a member stands to the father, or a spouse to the member. */
  relation?: string
  /** The place among siblings or spouses. */
  ranking?: number
  rankingText?: string
  /** 0 single, 1 married, 2 married in as a man into his wife's family, 3 divorced, -1 unknown. */
  married: number
  birthData?: DatePickerValue | null
  /** The word before the date of death; empty for the lineage's own. */
  deathKey?: string
  deathData?: DatePickerValue | null
  /** Age at death, in years. */
  lifeTime?: number
  grave?: string
  /** The square portrait, and the long one for printed books. */
  photo?: string
  printPhoto?: string
  introduction: string
}

/** One person of a lineage, as the editor loads and saves it, whole. */
export interface MemberRecord extends MemberForm {
  /** 0 for a new member; beside a new mother it is the child's. */
  id: number
  generation: number
  firstName: string
  name: string
  realName: string
  otherName: string
  sex: Sex
  /** 0 at the top of a lineage. */
  fatherId: number
  fatherName: string
  motherId: number
  motherName: string
  /** For a spouse: the member that the spouse is married to. */
  husbandId: number
  husbandName: string
  /** For a father who is put above the first ancestor: that one. */
  childId?: number
  relation: string
  ranking: number
  rankingText: string
  birthData: DatePickerValue | null
  isPublicBirth: 0 | 1
  status: LifeStatus
  /** `status` as the form shows it. */
  statusText?: '是' | '否'
  deathData: DatePickerValue | null
  lifeTime: number
  grave: string
  sacrificeStyle: MemorialStyle
  photo: string
  printPhoto: string

  /** No form edits these; they travel with the record. */
  villageId: number
  birthDate: string
  birthTime: string
  deathDate: string
  deathTime: string
  rawBirthDay: string | null
  rawDeathDay: string | null
  graveCity: SentList<string>
  graveGps: string
  nation: string
  politicalAffiliation: string
  phone: string
  idCard: string
  habitationArea: string
  habitationAreaCity: SentList<string>

  /** Only the server writes these. */
  fullName?: string
  /** The place among the siblings that the member would have with the other sex. */
  otherRanking?: number
  /** The record as it was read. It goes back with the save and tells what was changed. */
  original?: string
  /** The correction that saving the record accepts. */
  correctionId?: number
  lifeTimeText?: string
  /** In the user's team, and a blood relative of the user. */
  myTeam: boolean
  blood: boolean
  motherList?: SentList<MotherChoice>
}

/** The relation as which a member is saved. "ancestor" and "mother" are a father and a mother put above somebody. */
export type MemberRelation = 'child' | 'wife' | 'ancestor' | 'mother'

/** Look of a member's memorial: 0 modern, 1 abstract, 2 the second modern one. */
export type MemorialStyle = 0 | 1 | 2

/** A possible mother: member id and name. */
export interface MotherChoice {
  key: number
  value: string
}

/** The member that a new one is added to. */
export interface MemberAnchor {
  id: number
  name: string
  generation: number
  wife: SentList<{ id: number; fullName: string }>
}

/** A user's proposal to change a member. */
export interface CorrectionRequest extends MemberForm {
  /** Its own id, 0 for a new one. */
  id: number
  memberId: number
  status: ReviewStatus
  /** The proposed answer to whether the member lives. */
  memberStatus: LifeStatus
  /** Anything else that is wrong. */
  content: string
  generation?: number
  /** The reviewer's opinion. */
  feedback?: string
  /** The member as it was read. It goes back with the request and tells what is proposed. */
  original?: string
}

/** A correction as its reviewer gets it: the request and the member as accepting it will save it. */
export interface CorrectionReview {
  correction: CorrectionRequest
  input: MemberRecord
  motherList: SentList<MotherChoice>
}

export interface CorrectionRow extends Pick<CorrectionRequest, 'id' | 'status' | 'feedback'> {
  clanId: number
  clanName: string
  memberName: string
  photo: string
  generation: number
  isWife: 0 | 1
  husbandName?: string
  /** The user who asks for it, and when. */
  userName: string
  createTime: string
}

interface Relative {
  id: number
  fullName: string
  sex: Sex
  /** The relation word; "无" for none. */
  relation: string
}

/** A member as the popups show it: texts come ready-made. */
export interface MemberProfile {
  id: number
  clanId: number
  photo: string
  fullName: string
  realName?: string
  otherName?: string
  generation: number
  sex: Sex
  isWife: 0 | 1
  rankingText: string
  status: LifeStatus
  birthDate?: string
  deathDate?: string
  /** Off when the user may not read that date. */
  showBirthDate: boolean
  showDeathDate: boolean
  father: SentList<Relative>
  mother: SentList<Relative>
  /** The wives; for a wife, her husband. */
  wife: SentList<Relative>
  children: SentList<Relative>
  lifeTimeText?: string
  isAncestor: boolean
  /** The branch that the member belongs to, at one of four levels, and the village. */
  houseId?: number
  houseName?: string
  roomId?: number
  roomName?: string
  branchId?: number
  branchName?: string
  factionId?: number
  factionName?: string
  clanVillageId?: number
  clanVillageName?: string
  /** On any roll of notable members, and on each of the four. */
  isElite: boolean
  elite1: boolean
  elite2: boolean
  elite3: boolean
  elite4: boolean
  isFavorite: boolean
  /** The user whose account is bound to the member. */
  bindUser?: number | null
  showBind: boolean
  showUnbind: boolean
  /**
   * For managers: a user invited with it can be bound to the member, even in a closed family. It is empty while the server can't save
   * one.
   */
  inviteKey?: string
  isEdit: boolean
}

/** A member with the user bound to it, or a user with the member; the one that was asked for is always there. */
export interface MemberDetails {
  member?: MemberProfile | null
  user?: UserCard | null
  /** The reader's own role in the family. */
  identity?: FamilyRole | null
  /** The reader may resign from managing the family or leave it, unbind the member's user, or remove them. */
  showLeave: boolean
  showUnbind: boolean
  showRemove: boolean
}

/** Asks that one's own account be bound to a member. */
export interface BindApplication {
  memberId: Id
  name: string
  phone: string
  village: string
  message: string
}

export interface BindApplicationRow extends BindApplication {
  id: number
  userId: number
  nickName: string
  photo: string
  /** 0 pending, 1 approved, -1 rejected. */
  status: Choice
  clanName: string
  generation: number
  memberName: string
  fatherName?: string
  fatherGeneration?: number
  grandFatherName?: string
  grandFatherGeneration?: number
  friendlyTime: string
}

export interface MemberSearchResult {
  id: number
  clanId: number
  name: string
  fullName: string
  generation: number
  wifeName?: string
  fatherName?: string
  status: LifeStatus
}

export interface MemberSearchPage {
  list: SentList<MemberSearchResult>
  total: number
}

/** Asks for the part of a lineage's text at a position or around a member. */
export interface LineageTextQuery {
  /** 0 direct line, 1 whole lineage. */
  type: number
  /** From 0. */
  index: number | null
  memberId: Id | null
  /** The text shall be written anew. */
  refresh: boolean
  /** Given where the call carries no lineage of its own. */
  clanId?: Id
}

export interface LineageTextWindow {
  list: SentList<LineageTextEntry>
  /** Positions of the first and the last entry in the whole text, from 0. */
  startIndex: number
  endIndex: number
  /** Length of the whole text. */
  total: number
  /** When the family last changed. */
  lastTime: string
}

/** Somebody in the lineage text with the sentence about them and their children. */
export interface LineageTextPerson {
  id: number
  clanId: number
  relation: string
  isWife: 0 | 1
  lifeTimeText?: string
  boy?: SentList<ChildMention>
  girl?: SentList<ChildMention>
}

export interface LineageTextSpouse extends LineageTextPerson {
  fullName: string
}

export interface LineageTextEntry extends LineageTextPerson {
  sex?: Sex
  generation: Id
  name: string
  fatherId?: number | null
  fatherName?: string
  rankingText: string
  isFavorite: boolean
  myTeam: boolean
  blood: boolean
  wife: SentList<LineageTextSpouse>
}

export interface ChildMention {
  id: number
  name: string
  /** The relation word. */
  value?: string
}

/** Members of one lineage to jump to. */
export interface MemberGroup {
  name: string
  clanId: number
  list: SentList<MemberShortcut>
}

export interface MemberShortcut {
  memberId: number
  memberName: string
  generation: number
  isAncestor: boolean
  /** "我" the user, "房" the head of a branch, "庄" of a village. */
  type?: string
  /** The branch or the village. */
  branchName?: string
}

/** Rolls of notable members: 1 编委员, 2 功名录, 3 科名录, 4 精英录. */
export type EliteType = 1 | 2 | 3 | 4

/** Members of one generation, or of one village. */
export interface GenerationGroup {
  groupName: string
  list: SentList<GenerationMember>
}

export interface GenerationMember extends Pick<MemberProfile, 'id' | `elite${EliteType}`> {
  name: string
  /** Role in the family council. */
  roleName?: string
  /** The person's data on a hall's tablet. */
  fullName: string
  generation: number
  photo: string
  sex: Sex
  status: LifeStatus
  birthDate: string
  deathDate: string
  lifeTimeText: string
  /** The user may not put the member on rolls of notable ones. */
  isFixed?: boolean
}

export interface GenerationQuery extends PageQuery {
  key: string
  wife: boolean
  bindOnly: boolean
  /** 1 for the deceased alone. */
  status?: 1
  /** The order of the generations. */
  orderby: 'ASC' | 'DESC'
}

export interface EliteRow {
  memberId: number
  name: string
  photo: string
  clanName: string
  introduction?: string
  type: EliteType[]
  /** The rolls' names, in the same order. */
  typeName: string[]
}

/** Asks for members to pick from, by generation. */
export interface MemberPickQuery extends PageQuery {
  query: string
  clanId: Id
  /** 1 once a lineage was chosen. */
  type?: number
  status: number
  orderBy: string
  order: string
}

export interface MemberPickGroup {
  groupId: Id
  groupName: string
  list: SentList<PickedMember>
}

export interface PickedMember {
  id: number
  name: string
  avatar: string
  sex: Sex
  birthData: DatePickerValue | null
  deathData: DatePickerValue | null
  lifeTime: string | null
}

/** A correction that the user asked for, with what became of it. */
export interface CorrectionMessage extends Pick<CorrectionRequest, 'status' | 'feedback' | 'memberId'> {
  id: number
  /** The correction. */
  bill: number
  user: Pick<UserProfile, 'nickName' | 'photo'>
  hasRead: 0 | 1
  projectId: number
  clanId: number
  clanName: string
  memberName: string
  createTime: string
  isWife: 0 | 1
  /** For a spouse: the member that the spouse is married to. */
  husbandId?: number
}

declare module '@/utils/events' {
  interface AppEvents {
    /** A member was saved, moved, bound or unbound; one without an id is new. Trees of other lineages may be open below. */
    'clan-member-change': { id?: number; clanId: Id }
    'clan-member-delete': { id: number; fatherId: number; husbandId?: number; clanId: Id }
    /** The user has marked a member as a favourite, or taken the mark away. */
    'clan-member-favorite': { id: number; value: boolean }
    /** A member was picked in the search. */
    'clan-member-selected': MemberSearchResult
    /** A correction was accepted, rejected or postponed. */
    'clan-member-correction-change': { id: number; status: ReviewStatus }
  }
}
