import { DAY, MINUTE } from '@/utils/time'
import { refuse, type Call } from './operations'
import { table, type Row } from './records'
import { isPause } from './time'

/** How often in a row somebody was wrong about something secret. */
interface Guesses extends Row {
  key: string
  wrong: number
  /** In ms. Guesses are refused until the first moment, and forgotten at the second. */
  pauseUntil: number
  forgetAt: number
}
const guesses = table<Guesses>('guesses')

const FREE = 5
const LONGEST = 30 * MINUTE

const pauseAfter = (wrong: number) => (wrong < FREE ? 0 : Math.min(MINUTE * 2 ** (wrong - FREE), LONGEST))

/**
 * Gives what the caller proved with a password or the like, and nothing for a wrong one. After five wrong ones in a row there
 * is a pause, which grows. The key names the secret and who guesses it, so that nobody can keep others out.
 */
export function guess<T>(
  { db }: Pick<Call, 'db'>,
  key: string,
  check: () => T | false | undefined,
): T | undefined {
  const now = Date.now()
  db(guesses).remove(({ forgetAt }) => forgetAt <= now)
  const known = db(guesses).find(row => row.key === key)
  if (known && isPause(known.pauseUntil, pauseAfter(known.wrong)))
    refuse(`错误次数过多，请${Math.ceil((known.pauseUntil - now) / MINUTE)}分钟后再试`)
  const proven = check()
  if (proven) {
    db(guesses).remove(row => row === known)
    return proven
  }
  const wrong = (known?.wrong ?? 0) + 1
  const row = { key, wrong, pauseUntil: now + pauseAfter(wrong), forgetAt: now + DAY }
  if (known) Object.assign(known, row)
  else db(guesses).add(row)
  return undefined
}
