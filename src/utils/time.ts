/** These are in ms. */
export const MINUTE = 60_000
export const HOUR = 60 * MINUTE
export const DAY = 24 * HOUR

/** "07" for 7, as in dates and on clocks. */
export const twoDigits = (value: number | string) => String(value).padStart(2, '0')

/** "2026-03-05": the day that it is where the user is, not in Greenwich. */
export const dayText = (date = new Date()) =>
  [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(twoDigits).join('-')
