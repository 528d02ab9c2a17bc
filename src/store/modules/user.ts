import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { api } from '@/api'
import { isWriting } from '@/platform/leaving'
import type { UserRecord } from '@/types/user'
import { events } from '@/utils/events'
import { $navigate } from '@/utils/navigate'
import { session } from '@/utils/session'

export const useUserStore = defineStore('user', () => {
  /** Coins, in cents. */
  const balance = ref(0)

  const user = computed(() => session.user)

  /** Holds the guest account, which is not kept for the next start. */
  const tempLogin = (record: UserRecord) => session.hold(record)

  /** Holds the guest from now on. `isMeant` says whether the user wants to be signed out, here and in other tabs. */
  async function leave(isMeant: boolean) {
    session.forget(session.user, isMeant)
    session.hold(null)
    void import('@/platform/credentials').then(({ credentials }) => credentials.clear()).catch(() => {})
    const guest = await api.user.loginGuest()
    // Somebody may have signed in meanwhile.
    if (!('msg' in guest) && !session.user) tempLogin(guest)
  }

  const logout = () => leave(true)

  /** Asks for the balance when none is held, or when told to. */
  async function getBalance(force = false) {
    if (balance.value && !force) return
    const owner = session.user?.id
    const { data } = await api.user.currency()
    if (data && session.user?.id === owner) balance.value = data.clanBalance
  }

  // A guest's account that does not come now is asked for at the next navigation.
  const follow = () => void leave(false).catch(() => {})

  events.on('user-changed', () => (balance.value = 0))
  events.on('payment-change', () => {
    if (balance.value) getBalance(true).catch(() => {})
  })

  /** Takes over the same account from another tab that has signed it in anew. */
  function renew() {
    const kept = session.stored()
    const { id, token } = session.user ?? {}
    const isNewer = !!kept && kept.id === id && kept.token !== token
    if (isNewer) session.hold(kept)
    return isNewer
  }

  events.on('session-expired', () => {
    if (!renew()) follow()
  })
  session.onSignOut(isMeant => {
    // A tab that slept hears of it late.
    if (renew()) return
    follow()
    // The next user of this browser would read what is open here. Only text that is being written can still be needed.
    if (isMeant && !isWriting()) $navigate.launch('/pages/index/index')
  })

  return {
    balance,
    user,
    hasLogin: computed(() => session.hasLogin),
    token: computed(() => session.user?.token ?? null),
    appId: computed(() => session.user?.zqAppId ?? null),
    login: session.login,
    tempLogin,
    logout,
    getBalance,
  }
})
