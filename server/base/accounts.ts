import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import { GUEST_ID, type ProfileForm, type UserRecord } from '@/types/user'
import { DAY } from '@/utils/time'
import { people } from '../sample/people'
import { villages } from '../sample/villages'
import { addChore } from './chores'
import { unlessRefused } from './refusals'
import { table, type Database, type Row } from './records'
import { stamp } from './time'

/** A person's account as the server keeps it. */
export interface Account extends Row {
  phone: string
  /** Salt and hash; empty while the user has set no password. */
  password: string
  nickName: string
  photo: string
  defaultPage: 0 | 1
  shareValue: string
  /** Coins, in cents. */
  balance: number
  createTime: string
  profile: Omit<ProfileForm, 'id' | 'photo' | 'nickName' | 'avatarBox'>
  point: number
  /** Points that count towards the next level. */
  growth: number
  /** Avatars and frames that were bought, and the ones being worn; 0 for none. */
  dress: Record<DressKind, { owned: number[]; worn: number }>
  /** The user's own picture, shown while no avatar is worn. */
  ownPhoto: string
  /** The family that the user switched to last, and the village that is theirs. */
  projectId?: number
  villageId?: number
  /** May not publish, comment or reply. */
  isMuted?: boolean
}

export type DressKind = 'userAvatar' | 'userAvatarBox'

interface Session extends Row {
  token: string
  userId: number
  /** When a guest has used it last, to a day. */
  usedAt?: number
}

export function hashPassword(password: string, salt = randomBytes(16).toString('hex')) {
  return `${salt}:${scryptSync(password, salt, 32).toString('hex')}`
}

export function passwordFits(account: Pick<Account, 'password'>, password: string) {
  const [salt] = account.password.split(':')
  if (!salt) return false
  return timingSafeEqual(Buffer.from(account.password), Buffer.from(hashPassword(password, salt)))
}

/** The picture of users who have given none. */
export const NO_PHOTO = '/images/default/photo-round.png'

const newAccount = (phone: string, nickName: string, photo = NO_PHOTO): Omit<Account, 'id'> => ({
  phone,
  password: '',
  nickName,
  photo,
  ownPhoto: photo,
  defaultPage: 1,
  shareValue: randomBytes(4).toString('hex'),
  balance: 0,
  createTime: stamp(),
  profile: {
    firstName: '',
    realName: '',
    sex: '男',
    birthDay: '',
    province: '',
    city: '',
    district: '',
    address: '',
  },
  point: 0,
  growth: 0,
  dress: { userAvatar: { owned: [], worn: 0 }, userAvatarBox: { owned: [], worn: 0 } },
})

export const accounts = table<Account>('accounts', () => {
  // Hashing takes its time, and one password needs it once.
  const password = hashPassword(people.chenXiaolan.password)
  const known = Object.values(people).map(({ id, name, phone, photo }): Account => ({
    ...newAccount(phone, name, photo),
    id,
    password,
    createTime: '2024-03-18 09:20:00',
  }))
  Object.assign(
    known.find(({ id }) => id === people.chenXiaolan.id)!,
    {
      balance: 268_00,
      profile: {
        firstName: '陈',
        realName: '晓岚',
        sex: '女',
        birthDay: '1968-05-12',
        province: '福建省',
        city: '漳州市',
        district: '芗城区',
        address: '新华东路 18 号',
      },
      villageId: villages.gutang,
      point: 1260,
      growth: 430,
      dress: { userAvatar: { owned: [], worn: 0 }, userAvatarBox: { owned: [2], worn: 2 } },
    } satisfies Partial<Account>,
  )
  known.find(({ id }) => id === people.zhangWei.id)!.isMuted = true
  return [{ ...newAccount('', '游客'), id: GUEST_ID, shareValue: '' }, ...known]
})

/** The name and picture that others see. A closed account shows neither. */
export function faceOf(db: Database, userId: number) {
  const { nickName = '已注销用户', photo = NO_PHOTO } = db(accounts).get(userId) ?? {}
  return { nickName, photo }
}

const sessions = table<Session>('sessions')
/** Those of guests who came while nothing could be saved, which is made up for later. */
const unsaved = new Map<string, Session>()
const sessionOf = (db: Database, token: string) =>
  db(sessions, 'read').by('token', token) ?? unsaved.get(token)

export const addAccount = (db: Database, phone: string, nickName = `用户${phone.slice(-4)}`) =>
  db(accounts).add(newAccount(phone, nickName))

/** True for the nickname of a new account, such as 用户0123. */
export const isGivenNickname = (nickName: string) => /^用户\d{4}$/.test(nickName)

/** The account behind a token; nothing when the token is unknown or has ended. */
export function accountOf(db: Database, token: string) {
  const session = sessionOf(db, token)
  if (session?.userId === GUEST_ID) used.add(token)
  return session && db(accounts).get(session.userId)
}

/** Whether a token's session has not ended yet. */
export const isOpen = (db: Database, token: string) => !!sessionOf(db, token)

/** How long a guest's session stays that nobody uses. The app begins a new one at each start. */
const UNUSED = 30 * DAY
/** How many sessions change at once: all calls wait while they are saved. */
const AT_ONCE = 2000

/** The tokens that guests have used since the last chore. */
const used = new Set<string>()
addChore(db => {
  const now = Date.now()
  for (const [token, session] of [...unsaved].slice(0, AT_ONCE)) {
    db(sessions).add(session)
    unsaved.delete(token)
  }
  const guests = db(sessions).where(({ userId }) => userId === GUEST_ID)
  const isSeen = ({ token, usedAt }: Session) => !usedAt || (used.has(token) && usedAt < now - DAY)
  for (const session of guests.filter(isSeen).slice(0, AT_ONCE)) session.usedAt = now
  used.clear()
  const gone = new Set(guests.filter(({ usedAt }) => !!usedAt && usedAt < now - UNUSED).slice(0, AT_ONCE))
  db(sessions).remove(session => gone.has(session))
})

/** Ends every session of an account, as after a new password. */
export const endSessions = (db: Database, userId: number, exceptToken = '') =>
  db(sessions).remove(row => row.userId === userId && row.token !== exceptToken)

/** The record that the app holds for this account. */
export const userRecord = (account: Account, token: string): UserRecord => ({
  id: account.id,
  token,
  zqAppId: 1,
  defaultPage: account.defaultPage,
  shareValue: account.shareValue,
  nickName: account.nickName,
  photo: account.photo,
  phone: account.phone,
  firstName: account.profile.firstName,
  createTime: account.createTime,
})

export function signIn(db: Database, account: Account): UserRecord {
  const token = randomBytes(24).toString('hex')
  const session = { token, userId: account.id }
  const add = () => db(sessions).add(session)
  // Without a token the app doesn't start.
  if (account.id !== GUEST_ID) add()
  else if (!unlessRefused(add)) unsaved.set(token, { ...session, id: 0 })
  return userRecord(account, token)
}
