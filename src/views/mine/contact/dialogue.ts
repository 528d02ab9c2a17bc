import type { QuestionRecord, QuestionVote } from '@/types/user'
import { twoDigits } from '@/utils/time'

/** A bubble of the assistant's page. Each has the time above it when that is not empty. */
export type Bubble = { key: number; time: string } & (
  | { kind: 'suggestions'; list: QuestionRecord[]; failed?: boolean }
  | { kind: 'answer'; answer: QuestionRecord; vote?: QuestionVote['type'] }
  | { kind: 'question'; content: string }
)

/** "2024年05月03日 09:05" */
export const stamp = (date: Date) =>
  `${date.getFullYear()}年${twoDigits(date.getMonth() + 1)}月${twoDigits(date.getDate())}日 ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`

/** Seconds without a time between two questions. */
const PAUSE = 300

/** Gives a question the time when the last one is long ago. */
export function useStamps() {
  let last: Date | undefined
  return {
    begin: (now = new Date()) => void (last = now),
    next(now = new Date()) {
      if (!last || now.getTime() - last.getTime() <= PAUSE * 1000) return ''
      last = now
      return stamp(now)
    },
  }
}
