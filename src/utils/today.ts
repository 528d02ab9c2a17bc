import { shallowRef } from 'vue'
import { events } from './events'
import { DAY, HOUR, MINUTE } from './time'

/** Today's date. An app that is left open overnight goes on with the next day. */
export const today = shallowRef(new Date())

/**
 * The number of a day in China, by which the server counts anniversaries and what ends. It begins a minute late: pages whose phone
 * runs ahead would read yesterday's once more.
 */
const dayInChina = (date: Date) => Math.floor((date.getTime() + 8 * HOUR - MINUTE) / DAY)

/** Looks whether another day has begun. The app does so every second, and when it comes to the front: a locked phone stops it. */
export function followDay() {
  const now = new Date()
  const last = today.value
  if (now.toDateString() === last.toDateString() && dayInChina(now) === dayInChina(last)) return
  today.value = now
  events.emit('day-changed')
}
