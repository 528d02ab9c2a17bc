import { randomInt } from 'node:crypto'
import { isMobile } from '@/utils/check'
import { DAY, MINUTE } from '@/utils/time'
import { guess } from './guesses'
import { refuse, type Call } from './operations'
import { table, type Row } from './records'
import { isPause } from './time'

interface SmsCode extends Row {
  phone: string
  code: string
  /** The network address that asked for it. */
  sender?: string
  sentAt: number
  wrong: number
  used: boolean
}

const VALID = 5 * MINUTE
/** The app counts down a minute, and its clock may be ahead. */
const PAUSE = MINUTE - 2000
/** How many codes a number gets a day for one address, so that a stranger there can't use up all. */
const DAILY = 10
/** The most for all addresses. */
const DAILY_IN_ALL = 20
const TRIES = 10

const codes = table<SmsCode>('smsCodes')

/** "Sends" a code: it can be read on the console and on the page /dev/sms of the development build. */
export function sendCode({ db, log, sender }: Call, phone: string) {
  if (!isMobile(phone)) refuse('手机号格式错误')
  const now = Date.now()
  db(codes).remove(row => row.sentAt < now - DAY)
  const sent = db(codes).where(row => row.phone === phone)
  const own = sent.filter(row => row.sender === sender)
  if (sent.some(row => isPause(row.sentAt + PAUSE, PAUSE))) refuse('发送太频繁，请稍后再试')
  if (own.length >= DAILY || sent.length >= DAILY_IN_ALL) refuse('今日发送次数已达上限')
  const code = String(randomInt(100_000, 1_000_000))
  db(codes).add({ phone, code, sender, sentAt: now, wrong: 0, used: false })
  log(`SMS to ${phone}: ${code}`)
}

const isOpen = ({ sentAt, wrong, used }: SmsCode) => sentAt > Date.now() - VALID && wrong < TRIES && !used

/** The codes that can still be used, the newest first. */
export const openCodes = ({ db }: Call) => db(codes).where(isOpen).reverse()

/** Accepts one of a number's codes, and then no other: somebody else may have asked for the newest. */
export function useCode(call: Call, phone: string, code: string) {
  const open = call.db(codes).where(row => row.phone === phone && isOpen(row))
  if (!open.length) refuse('验证码已失效，请重新获取')
  // Each code brings new tries where it was asked for, also to an address that its owner shares with somebody who guesses.
  const own = open.findLast(row => row.sender === call.sender)
  const key = `code ${own?.id ?? ''} for ${phone} from ${call.sender}`
  if (!guess(call, key, () => open.some(row => row.code === code))) {
    for (const row of open) row.wrong++
    refuse('验证码错误')
  }
  for (const row of open) row.used = true
}
