import type { ChatMessage, DeliveredMessage } from '@/types/message'
import { parseDate } from '@/utils/util'

/** A message as the chat shows it. */
export interface Line {
  /** Tells the drawn lines apart. */
  key: string
  /** Missing on lines that were written here, until the history has them. */
  id?: number
  body: string
  isMine: boolean
  avatar: string
  friendlyTime: string
  /** Seconds since 1970. */
  timestamp: number
  /** For a line without an id: the last message that was known when it was sent. */
  after?: number
  failed?: boolean
}

/** Two lines that lie so many seconds apart have the time between them. */
const PAUSE = 600

export const lineOf = (message: DeliveredMessage & Partial<Pick<ChatMessage, 'isMine'>>): Line => {
  const { id, body, avatar, friendlyTime, createTime, isMine = false } = message
  const timestamp = Math.floor(parseDate(createTime).getTime() / 1000)
  return { key: `m${id}`, id, body, avatar, friendlyTime, isMine, timestamp }
}

export const lastId = (lines: Line[]) => Math.max(0, ...lines.map(({ id }) => id ?? 0))

/**
 * The history, followed by the lines that it does not hold yet. A line that was written here is in the history once a message of
 * its own says the same; each message stands for one line.
 */
export function merge(shown: Line[], history: Line[]): Line[] {
  const taken = new Set<Line>()
  const known = new Set(history.map(({ id }) => id))
  const isStored = (line: Line) => {
    if (line.id) return known.has(line.id)
    const stored = history.find(
      one =>
        one.isMine && one.id! > (line.after ?? 0) && one.body.trim() === line.body.trim() && !taken.has(one),
    )
    if (stored) taken.add(stored)
    return !!stored
  }
  return [...history, ...shown.filter(line => !isStored(line))]
}

/** A line after a long pause has the time above it. */
export const isAfterPause = (lines: Line[], i: number) =>
  !i || lines[i]!.timestamp - lines[i - 1]!.timestamp >= PAUSE
