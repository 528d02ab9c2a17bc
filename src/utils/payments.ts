import type { Transaction } from '@/platform/payment'
import type { ApiReply } from '@/types/common'
import { $cache } from './cache'
import { delay } from './delay'
import { events } from './events'
import { $prompt } from './prompt'
import { httpWrapper } from './request'
import { session } from './session'
import { DAY } from './time'

/** A payment whose end the app has not seen yet. */
export interface Attempt {
  /** When it was begun, which also tells it from the others. */
  time: number
  /** Empty for coins: nobody can be asked about them. */
  outTradeNo: string
  confirmUrl: string
  /** The receipt of Apple's shop. */
  resultData?: Transaction | null
  /** The money may be gone, so only the user can decide to pay again. */
  doubtful: boolean
}

/** How long an open payment is asked about. */
const KEPT = 3 * DAY
/** How long somebody waits who has not asked, and who has paid. The app asks again later. */
const PATIENCE = { quiet: 8000, paid: 20_000 }

const keyOf = (userId: number) => `payments-${userId}`

/** The open payments of an account on this phone. They outlive the page and the app. */
export const attemptsOf = (userId: number) =>
  ($cache.get<Attempt[]>(keyOf(userId)) ?? []).filter(({ time }) => Date.now() - time < KEPT)

/** Says whether the attempt was still open. An order that is paid again keeps its number, and is one thing all the same. */
export function closeAttempt(userId: number, { time, outTradeNo }: Attempt): boolean {
  const all = attemptsOf(userId)
  const others = all.filter(
    attempt => attempt.time !== time && !(outTradeNo && attempt.outTradeNo === outTradeNo),
  )
  if (others.length) $cache.set(keyOf(userId), others)
  else $cache.remove(keyOf(userId))
  return others.length < all.length
}

export function keepAttempt(userId: number, attempt: Attempt) {
  closeAttempt(userId, attempt)
  $cache.set(keyOf(userId), [...attemptsOf(userId), attempt])
}

/** Whether the server says that the order is paid. No answer is no confirmation. */
export async function isPaid(
  { outTradeNo, confirmUrl, resultData }: Attempt,
  patience: keyof typeof PATIENCE = 'quiet',
): Promise<boolean> {
  if (!outTradeNo) return false
  const asked = httpWrapper.post<ApiReply>(confirmUrl, { outTradeNo, resultData }, { quiet: true })
  const reply = await Promise.race([asked, delay(PATIENCE[patience])]).catch(() => undefined)
  return reply?.msg === 1
}

/** Closes those of the held user's open payments that have been paid by now. Say "payment-change" when there are any. */
export async function findPaid(): Promise<Attempt[]> {
  const userId = session.user?.id
  if (!userId) return []
  const open = attemptsOf(userId)
  const paid = await Promise.all(open.map(attempt => isPaid(attempt)))
  if (session.user?.id !== userId) return []
  // Another tab, or the start of the app, may have told already.
  return open.filter((attempt, i) => paid[i] && closeAttempt(userId, attempt))
}

/** Tells the user when an earlier payment turns out to have been paid. */
export async function tellPaid() {
  if (!(await findPaid()).length) return
  events.emit('payment-change')
  await $prompt.modal('之前的一笔支付已经成功。', false)
}
