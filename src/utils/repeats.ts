/**
 * A call that got no answer may have been carried out all the same. The very same call sent again says so in its address,
 * and the server gives what it has answered already: nothing is done twice.
 */

/** How long the server keeps its answers. */
const KEPT = 3 * 60_000
const MOST = 200

interface Note {
  time: number
  /** What was asked for, whatever was sent with it. */
  operation: string
  /** When the very same call was last answered; 0 for never. What was done until then isn't what got lost. */
  answered: number
  isLost: boolean
}

/** What was sent lately, the oldest first. */
const notes = new Map<string, Note>()

function note(call: string, operation: string, isLost: boolean) {
  const time = Date.now()
  const answered = isLost ? (notes.get(call)?.answered ?? 0) : time
  notes.delete(call)
  notes.set(call, { time, operation, answered, isLost })
  for (const [oldest, { time: noted }] of notes) {
    if (notes.size <= MOST && time - noted < KEPT) break
    notes.delete(oldest)
  }
}

/**
 * Something else was asked of an operation since, such as to move somebody down again. Who then sends what got lost before
 * wants it done anew.
 */
function overtake(operation: string, begun: number) {
  for (const earlier of notes.values())
    if (earlier.isLost && earlier.operation === operation && earlier.time < begun)
      Object.assign(earlier, { isLost: false, answered: Date.now() })
}

/** Sends a call, and marks it in its address when it is a repeat. */
export async function sendNoted<T>(
  address: URL,
  sent: { method: string },
  send: () => Promise<T>,
): Promise<T> {
  const call = JSON.stringify([address, sent])
  const operation = `${sent.method} ${address.pathname}`
  const begun = Date.now()
  const earlier = notes.get(call)
  // For how long no answer has come: what the server has done since then is what got lost.
  if (earlier?.isLost) address.searchParams.set('repeat', String(Math.min(begun - earlier.answered, KEPT)))
  try {
    const answer = await send()
    overtake(operation, begun)
    note(call, operation, false)
    return answer
  } catch (error) {
    note(call, operation, true)
    throw error
  }
}

let isAnew = false

/**
 * Begins a call that is to be carried out however often it was sent: a payment that the user wants to try again, or what
 * was looked at before.
 */
export function anew<T>(begin: () => T): T {
  isAnew = true
  try {
    return begin()
  } finally {
    isAnew = false
  }
}

/** Whether the call that begins right now is one of those. */
export const beginsAnew = () => isAnew
