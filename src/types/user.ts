import type { Choice, Id, ValueOf } from './common'

declare module '@/utils/events' {
  interface AppEvents {
    /** The user's name, picture or frame was changed. */
    'user-profile-change': void
    /** The reader follows this user now, or no longer. */
    'user-follow': { id: number; isFollow: boolean }
  }
}

/** The account in whose name the app reads while nobody is signed in. */
export const GUEST_ID = 1

/** The account that the app holds: a signed-in user's, or the guest account. */
export interface UserRecord {
  id: number
  token: string
  /** The account kind, sent as the `appId` header. */
  zqAppId?: number | string | null
  /** The home that the user chose: 0 the Mobrin entry page, 1 the Tavo tab. */
  defaultPage?: number
  /** The referral value that rides on shared links. */
  shareValue?: string | null
  nickName?: string
  photo?: string | null
  phone?: string | null
  /** The user's surname. */
  firstName?: string | null
  /** The family, lineage and village that the user belongs to. */
  projectId?: number | null
  clanId?: number | null
  villageId?: number | null
  /** When the account was opened. */
  createTime?: string
}

/** The request of both sign-in pages; fields that a page lacks stay out. */
export interface SignInForm {
  phone: string
  /** The code sent by SMS. */
  code?: string
  /** Beside a code it becomes the account's new password. */
  password?: string
  confirmPassword?: string
  /** The keyword that led the user to the app. */
  fromKw?: string
  /** The push client's id. */
  cid?: string | null
  /** The advertising ids of Android and iOS. */
  oaid?: string | null
  idfa?: string | null
}

export interface PhoneChange {
  oldPhone: string
  phone: string
  code: string
}

export interface PasswordChange {
  oldPassword: string
  newPassword: string
}

export type Sex = '男' | '女'

/** The profile as its editor sends it, whole. */
export interface ProfileForm {
  id: number
  photo: string
  /** Address of the worn avatar frame; empty for none. */
  avatarBox: string
  nickName: string
  firstName: string
  realName: string
  sex: Sex
  /** Year, month and day as `2026-01-05`, or empty. */
  birthDay: string
  province: string
  city: string
  district: string
  address: string
  /** The profile as it was read. It goes back with the save and tells what was changed. */
  original?: string
}

export interface GrowLevel {
  level: number
  name: string
  /** The level's badge. */
  photo: string
  /** The growth value that reaches the level. */
  value: number
}

/** The account's data on the user's own pages. */
export interface BaseInfo extends ProfileForm {
  /** The worn system avatar; none while the picture is the user's own. */
  avatarId: number | null
  phone: string
  postCount: number
  fansCount: number
  followCount: number
  /** Coins, shown as they come. */
  coin: number
  /** Yuan left in red packets. */
  hongbao: number
  point: number
  coupon: { total: number; new: number; soonExpired: number }
  /** Unread messages, and news on the bookshelf. */
  isNotice: boolean
  isBook: boolean
  /** Its `value` is the user's own growth value, not the level's threshold. */
  currentGrowLevel: GrowLevel
  /** None at the highest level. */
  nextGrowLevel: Pick<GrowLevel, 'level' | 'name'> | null
}

/** How users come by an avatar or its frame: for nothing, with the growth level `levelId`, or by buying it. */
export const DressType = { free: 0, level: 1, sold: 2 } as const
export type DressType = ValueOf<typeof DressType>

/** An avatar or an avatar frame to wear. */
export interface DressItem {
  id: number
  name: string
  img: string
  type: DressType
  /** Yuan. */
  price: number
  levelId: number | null
  own: boolean
  isDressUp: boolean
}

/** A user as others see them. */
export interface UserProfile {
  id: number
  nickName: string
  photo: string
}

/** Somebody whom the user follows, or who follows the user. */
export interface FriendRecord extends UserProfile {
  /** For a follower: the user follows them, too. */
  friend: boolean
}

/** The account behind a family's member or visitor. */
export interface UserCard extends UserProfile {
  phone: string
  /** The role in the family that was asked about. */
  identity?: Choice | null
  postCount: number
  fansCount: number
  followCount: number
  /** The asking user follows this one. */
  isFriend: boolean
}

export interface Currency {
  /** Coins, in hundredths. */
  clanBalance: number
}

/** A kind of feedback to choose from. */
export interface FeedbackType {
  id: number
  name: string
}

/** An uploaded picture; the uploader's other fields travel with it. */
export interface UploadedPicture {
  path: string
}

export interface FeedbackForm {
  /** The `id` of a `FeedbackType`. */
  type: number
  name: string
  phone: string
  content: string
  imgs: UploadedPicture[]
}

/** One user's report against another. */
export interface ReportForm {
  userId: Id
  toUserId: Id
  media: UploadedPicture[]
  content: string
}

/** A frequent question of the help desk with its answer. */
export interface QuestionRecord {
  id: number
  title: string
  content: string
}

export interface QuestionVote {
  id: number
  /** 0 helpful, 1 not helpful. */
  type: 0 | 1
}

/** A released version of the app. */
export interface VersionRecord {
  name: string
  createTime: string
  /** Release notes; line breaks may come as a backslash and an n. */
  info: string
}
