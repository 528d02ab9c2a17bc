import { DAY } from '@/utils/time'

/** A moment as the server writes it: "2026-01-05 08:30:00". */
export const stamp = (date = new Date()) => date.toLocaleString('sv-SE')

/** The moment so many days ago. */
export const daysAgo = (days: number) => stamp(new Date(Date.now() - days * DAY))

/** True while a pause of `length` ms lasts. With more than that left until its end, the clock was set back, and it is over. */
export function isPause(end: number, length: number) {
  const left = end - Date.now()
  return left > 0 && left <= length
}

/** The day that lies so many days ahead. */
export function day(ahead = 0) {
  const date = new Date()
  date.setDate(date.getDate() + ahead)
  return stamp(date).slice(0, 10)
}

/** A moment as people say it: the time of today, else the day with it. */
export function friendlyTime(stamped: string, now = new Date()) {
  const [date = '', time = ''] = stamped.split(' ')
  const clock = time.slice(0, 5)
  if (date === stamp(now).slice(0, 10)) return clock
  const [year, month, day] = date.split('-').map(Number)
  return `${year === now.getFullYear() ? '' : `${year}年`}${month}月${day}日 ${clock}`
}
