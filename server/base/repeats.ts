import { createHash } from 'node:crypto'
import type { Call, Operation } from './operations'

/** The app waits for an answer for a minute, and its user may take a while to try again. */
const KEPT = 3 * 60_000
const MOST = 500

interface Answer {
  time: number
  reply: Promise<unknown>
}

const isRefusal = (reply: unknown) =>
  !!reply && typeof reply === 'object' && 'msg' in reply && reply.msg !== 1

/**
 * Gives the function that carries out what changes something, and keeps the answers for some minutes. An app that has heard
 * none sends the same call again and marks it: such a repeat gets the answer that was lost, also while the first call is
 * still under way, and nothing is done twice.
 */
export function keepAnswers() {
  /** By who called and what was sent, the oldest first. */
  const answers = new Map<string, Answer>()

  /** A repeat tells for how many ms its caller has heard no answer: what was done before isn't what got lost. */
  return async (operation: Operation, call: Call, path: string, lost: number) => {
    // Unlike the day's time, this is never set back.
    const now = performance.now()
    for (const [oldest, { time }] of answers) {
      if (answers.size < MOST && now - time < KEPT) break
      answers.delete(oldest)
    }
    const { token, projectId, clanId, input, body } = call
    const sent = JSON.stringify([path, token, projectId, clanId, input, body])
    const key = createHash('sha256').update(sent).digest('base64')
    const earlier = answers.get(key)
    const isRepeat = earlier && now - earlier.time < lost
    const answer = { time: now, reply: isRepeat ? earlier.reply : (async () => operation(call))() }
    answers.delete(key)
    answers.set(key, answer)
    let isDone = false
    try {
      isDone = !isRefusal(await answer.reply)
      return await answer.reply
    } finally {
      if (!isDone && answers.get(key) === answer) answers.delete(key)
    }
  }
}
