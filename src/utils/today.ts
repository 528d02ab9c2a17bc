import { shallowRef } from 'vue'
import { events } from './events'

/** Today's date. An app that is left open overnight goes on with the next day. */
export const today = shallowRef(new Date())

/** Looks whether another day has begun. The app does so every second, and when it comes to the front: a locked phone stops it. */
export function followDay() {
  const now = new Date()
  if (now.toDateString() === today.value.toDateString()) return
  today.value = now
  events.emit('day-changed')
}
