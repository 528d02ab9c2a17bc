import { DAY, HOUR, MINUTE } from '@/utils/time'
import { notSaved, refuse, type Call } from './operations'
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

/** After how many wrong ones in a row there is a pause, and how long the first and the longest are. */
const SECRET = { free: 5, first: MINUTE, longest: 30 * MINUTE }
/** For a question with a few answers. Whoever could try them all would soon have the right one. */
export const ONE_OF_FEW: typeof SECRET = { free: 2, first: HOUR, longest: DAY }

/**
 * Gives what the caller proved with a password or the like, and nothing for a wrong one. After some wrong ones in a row there
 * is a pause, which grows. The key names the secret and who guesses it, so that nobody can keep others out.
 */
export function guess<T>(
  { db }: Pick<Call, 'db'>,
  key: string,
  check: () => T | false | undefined,
  { free, first, longest } = SECRET,
): T | undefined {
  // A wrong one could not be counted, and whoever tries on would find the right one.
  if (Object.isFrozen(db(guesses).all)) notSaved()
  const pauseAfter = (wrong: number) => (wrong < free ? 0 : Math.min(first * 2 ** (wrong - free), longest))
  const now = Date.now()
  db(guesses).remove(({ forgetAt }) => forgetAt <= now)
  const known = db(guesses).find(row => row.key === key)
  if (known && isPause(known.pauseUntil, pauseAfter(known.wrong))) {
    const left = known.pauseUntil - now
    const time = left > HOUR ? `${Math.ceil(left / HOUR)}小时` : `${Math.ceil(left / MINUTE)}分钟`
    refuse(`错误次数过多，请${time}后再试`)
  }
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
