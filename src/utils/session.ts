import { shallowReactive } from 'vue'
import { GUEST_ID, type UserRecord } from '@/types/user'
import { $cache } from './cache'
import { events } from './events'

const KEY = 'userInfo'

/** The one user record that the app holds. The `user` store module presents it to pages. */
const state = shallowReactive<{ user: UserRecord | null }>({ user: null })
/** The user who was signed in last. The open pages may still be theirs. */
let lastId: number | undefined

const stored = () => $cache.get<UserRecord>(KEY) ?? null

export const session = {
  get user() {
    return state.user
  },
  get hasLogin() {
    return !!state.user && state.user.id !== GUEST_ID
  },
  /** Whether the open pages were another account's. */
  isOthers: ({ id }: UserRecord) => lastId !== undefined && lastId !== id,
  hold(user: UserRecord | null) {
    const changed = state.user?.id !== user?.id
    state.user = user
    if (session.hasLogin) lastId = user?.id
    if (changed) events.emit('user-changed', user)
  },
  /** Signs a user in: holds the record and keeps it for the next start. */
  login(user: UserRecord) {
    session.hold(user)
    $cache.set(KEY, user)
  },
  /**
   * Takes in what the server answered about the account of a token. By then its user may have signed out, or somebody
   * else may have signed in, here or in another tab: their records stay as they are.
   */
  refresh(token: string | null | undefined, user?: UserRecord | null) {
    if (!token || !user?.id || !user.token) return
    const kept = stored()
    if ((state.user ?? kept)?.token !== token) return
    if (kept?.token === token) $cache.set(KEY, user)
    session.hold(user)
  },
  stored,
  /** Keeps the account no longer for the next start. One that another tab has signed in stays. */
  forget(user = stored(), isMeant = false) {
    if (!user || stored()?.id !== user.id) return
    // Other tabs see by it that the user wants to be signed out.
    if (isMeant) $cache.set(KEY, null)
    $cache.remove(KEY)
  },
  /** Tells when the held user is signed out in another tab, and whether they meant to: a session may also end by itself. */
  onSignOut(tell: (isMeant: boolean) => void) {
    $cache.watch<UserRecord | null>(KEY, (before, now) => {
      if (!now && before && before.id === state.user?.id) tell(now === null)
    })
  },
}
