import { randomInt } from 'node:crypto'
import { isMobile } from '@/utils/check'
import { DAY, MINUTE } from '@/utils/time'
import { refuse, type Call } from './operations'
import { table, type Row } from './records'
import { isPause } from './time'

interface SmsCode extends Row {
  phone: string
  code: string
  sentAt: number
  wrong: number
  used: boolean
}

const VALID = 5 * MINUTE
/** The app counts down a minute, and its clock may be ahead. */
const PAUSE = MINUTE - 2000
const DAILY = 10
const TRIES = 5

const codes = table<SmsCode>('smsCodes')

/** "Sends" a code: it can be read on the console and on the page /dev/sms of the development build. */
export function sendCode({ db, log }: Call, phone: string) {
  if (!isMobile(phone)) refuse('手机号格式错误')
  const now = Date.now()
  db(codes).remove(row => row.sentAt < now - DAY)
  const sent = db(codes).where(row => row.phone === phone)
  if (sent.some(row => isPause(row.sentAt + PAUSE, PAUSE))) refuse('发送太频繁，请稍后再试')
  if (sent.length >= DAILY) refuse('今日发送次数已达上限')
  const code = String(randomInt(100_000, 1_000_000))
  db(codes).add({ phone, code, sentAt: now, wrong: 0, used: false })
  log(`SMS to ${phone}: ${code}`)
}

const isOpen = ({ sentAt, wrong, used }: SmsCode) => sentAt > Date.now() - VALID && wrong < TRIES && !used

/** The codes that can still be used, the newest first. */
export const openCodes = ({ db }: Call) => db(codes).where(isOpen).reverse()

/** Accepts a number's newest code, once. */
export function useCode(call: Call, phone: string, code: string) {
  const newest = call.db(codes).all.findLast(row => row.phone === phone)
  if (!newest || !isOpen(newest)) refuse('验证码已失效，请重新获取')
  if (newest.code !== code) {
    newest.wrong++
    refuse('验证码错误')
  }
  newest.used = true
}
