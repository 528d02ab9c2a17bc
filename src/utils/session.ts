import { shallowReactive } from 'vue'
import type { UserRecord } from '@/types/user'
import { $cache } from './cache'
import { events } from './events'

const GUEST_ID = 1

/** The one user record that the app holds. The `user` store module presents it to pages. */
const state = shallowReactive<{ user: UserRecord | null }>({ user: null })

export const session = {
  get user() {
    return state.user
  },
  get hasLogin() {
    return !!state.user && state.user.id !== GUEST_ID
  },
  hold(user: UserRecord | null) {
    const changed = state.user?.id !== user?.id
    state.user = user
    if (changed) events.emit('user-changed', user)
  },
  /** Holds the record and keeps it for the next start. */
  login(user: UserRecord) {
    session.hold(user)
    $cache.set('userInfo', user)
  },
  stored: () => $cache.get<UserRecord>('userInfo') ?? null,
  forget: () => $cache.remove('userInfo'),
}
