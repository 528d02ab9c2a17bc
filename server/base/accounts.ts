import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'
import type { UserRecord } from '@/types/user'
import { table, type Database, type Row } from './records'

export const GUEST_ID = 1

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
}

interface Session extends Row {
  token: string
  userId: number
}

/** The account that a new installation starts with. */
export const SAMPLE_USER = { id: 2, phone: '13800000001', password: 'qarvel123' }

/** Somebody whom the sample user knows. */
export const COMPANION = 3

export function hashPassword(password: string, salt = randomBytes(16).toString('hex')) {
  return `${salt}:${scryptSync(password, salt, 32).toString('hex')}`
}

export function passwordFits(account: Account, password: string) {
  const [salt] = account.password.split(':')
  if (!salt) return false
  return timingSafeEqual(Buffer.from(account.password), Buffer.from(hashPassword(password, salt)))
}

const newAccount = (phone: string, nickName: string): Omit<Account, 'id'> => ({
  phone,
  password: '',
  nickName,
  photo: '',
  defaultPage: 1,
  shareValue: randomBytes(4).toString('hex'),
  balance: 0,
})

export const accounts = table<Account>('accounts', () => [
  { ...newAccount('', '游客'), id: GUEST_ID, shareValue: '' },
  {
    ...newAccount(SAMPLE_USER.phone, '陈晓岚'),
    id: SAMPLE_USER.id,
    password: hashPassword(SAMPLE_USER.password),
    photo: '/images/app2/people/woman-1.png',
    balance: 268_00,
  },
  {
    ...newAccount('13900000006', '陈文渊'),
    id: COMPANION,
    photo: '/images/app2/people/man-1.png',
  },
])

const sessions = table<Session>('sessions')

export const addAccount = (db: Database, phone: string, nickName = `用户${phone.slice(-4)}`) =>
  db(accounts).add(newAccount(phone, nickName))

/** The account behind a token; nothing when the token is unknown or has ended. */
export function accountOf(db: Database, token: string) {
  const session = db(sessions).find(row => row.token === token)
  return session && db(accounts).get(session.userId)
}

/** Ends every session of an account, as after a new password. */
export const endSessions = (db: Database, userId: number) => db(sessions).remove(row => row.userId === userId)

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
})

export function signIn(db: Database, account: Account): UserRecord {
  const token = randomBytes(24).toString('hex')
  db(sessions).add({ token, userId: account.id })
  return userRecord(account, token)
}
