import { twoDigits } from '@/utils/time'

/** A moment of a video as minutes and seconds; the minutes go on past 59. */
export function clockText(seconds: number): string {
  const whole = seconds < 60 ? Math.round(seconds) : Math.floor(seconds)
  return `${twoDigits(Math.floor(whole / 60))}:${twoDigits(whole % 60)}`
}

/** How long something runs, with its hours once there are any. */
export function durationText(seconds = 0): string {
  const whole = Math.floor(seconds)
  const hours = Math.floor(whole / 3600)
  return [...(hours ? [hours] : []), Math.floor(whole / 60) % 60, whole % 60].map(twoDigits).join(':')
}

/** Counts up to ten thousand are exact, larger ones are like "1.23w". */
export const countText = (count = 0) => (count > 10_000 ? `${(count / 10_000).toFixed(2)}w` : String(count))

/** The place of a thumb on its track, from 0 to 1, after the finger has moved by so many px. */
export const dragged = (from: number, moved: number, width: number) =>
  width > 0 ? Math.min(Math.max(from + moved / width, 0), 1) : from

const SHORT = 35
export const isLong = (text: string) => [...text].length > SHORT
export const shortened = (text: string) => (isLong(text) ? `${[...text].slice(0, SHORT).join('')}...` : text)
