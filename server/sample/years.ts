import { stamp } from '../base/time'

/** "2026-04-05 09:12" and two years give "2028-04-05 09:12". */
export const addYears = (date: string, years: number) => Number(date.slice(0, 4)) + years + date.slice(4)

/**
 * How many whole years have passed since a moment. Samples are dated in 2026 and add these, so that a new installation looks
 * lively in any year: what happened at "2026-04-05 18:20" is told of 2026 until 2027 reaches that minute.
 */
export function yearsSince(moment: string) {
  const years = new Date().getFullYear() - Number(moment.slice(0, 4))
  return addYears(moment, years) > stamp() ? years - 1 : years
}
