import mitt from 'mitt'
import type { UserRecord } from '@/types/user'

/**
 * Events by which pages tell each other of changes. An area adds its own beside the code that sends them:
 * `declare module '@/utils/events' { interface AppEvents { 'my-event': Payload } }`
 */
export interface AppEvents {
  /** The user's families changed. */
  'clan-swiper-update': void
  /** A list embedded in pages shall start again from its first page. */
  onPullDownRefresh: { type: string }
  /**
   * Something may have been done since the shown pages were read: the answer to a save was lost or came late, or it was refused for
   * what others have changed.
   */
  'answer-lost': void
  /** Another day has begun while the app was open. */
  'day-changed': void
  /** The server no longer accepts the held user's token. */
  'session-expired': void
  /** Another account is held now (or none). */
  'user-changed': UserRecord | null
}

const emitter = mitt<{ [K in keyof AppEvents]: AppEvents[K] }>()

export const events = {
  emit<K extends keyof AppEvents>(name: K, ...payload: AppEvents[K] extends void ? [] : [AppEvents[K]]) {
    emitter.emit(name, payload[0] as AppEvents[K])
  },
  /** Listens until the returned function is called. That is the only way to remove a listener: pages below still need theirs. */
  on<K extends keyof AppEvents>(name: K, handler: (payload: AppEvents[K]) => void): () => void {
    emitter.on(name, handler)
    return () => emitter.off(name, handler)
  },
}
