import { computed, onScopeDispose, ref, shallowRef, toRef } from 'vue'
import { storeToRefs } from 'pinia'
import { api as server } from '@/api'
import { BuildConfig } from '@/config'
import { device } from '@/platform/device'
import { loadRareCharacters } from '@/platform/fonts'
import { pageAt, pages, usePageEntry, whenShown } from '@/platform/pages'
import { useBaseStore } from '@/store/modules/base'
import { useMessageStore } from '@/store/modules/message'
import { useUserStore } from '@/store/modules/user'
import type { Id } from '@/types/common'
import { $navigate } from '@/utils/navigate'
import projectApi, { type ProjectApiClient } from '@/utils/projectApi'
import { $prompt } from '@/utils/prompt'
import * as actions from './actions'
import { useErrorTips } from './leave'
import { useShare } from './share'

export type { ShareChannel, SharePayload } from './share'

interface PageMembers {
  /** Runs after the platform's own menu has filled the share card. */
  onShareHandle?: () => unknown
}

const never = new Promise<never>(() => {})

/** What pages share. A page that brings a member of its own simply defines it and leaves the shared one out. */
export function usePage(members: PageMembers = {}) {
  const page = usePageEntry()
  const base = useBaseStore()
  const { oaid, idfa, cid } = storeToRefs(base)
  const user = useUserStore()
  const message = useMessageStore()
  let left = false
  onScopeDispose(() => (left = true))
  const errorTips = useErrorTips()

  /** The client of the page's family, once `projectAuth` has let the user in. */
  const api = shallowRef<ProjectApiClient | null>(null)

  /**
   * Resolves with the family's client when the user may see the family.
   * A refusal leaves the page, and what waits for this never goes on.
   */
  async function projectAuth(
    projectId: Id | null = null,
    clanId: Id | null = null,
  ): Promise<ProjectApiClient> {
    let reply
    try {
      reply = await server.project.auth(projectId, clanId)
    } catch (error) {
      void errorTips()
      console.error(error)
      return never
    }
    await whenShown(page)
    if (reply.msg !== 1) {
      $prompt.toast(reply.msbox)
      $navigate.redirect('/pages/other/not-found')
      return never
    }
    const { data } = reply
    void loadRareCharacters(`${BuildConfig.baseUrl}/app/api/make-font/font-file/${data.projectId}`)
    return (api.value = projectApi(data.projectId, data.clanId))
  }

  return {
    ...actions,
    ...useShare(members),
    loadingVisible: page ? toRef(page, 'loading') : ref(false),
    imgUrl: BuildConfig.imgUrl,
    h5Url: BuildConfig.h5Url,
    isOsgVersion: BuildConfig.isOsgVersion,
    isTemp: device.isTemp,
    api,
    /** The user has left the page while it waited for an answer. */
    isGone: () => left || (!!page && !pages.includes(page)),
    isLocal: base.isLocal,
    oaid,
    idfa,
    cid,
    system: base.system,
    platform: base.platform,
    version: base.version,
    statusBarHeight: base.statusBarHeight,
    topSafeAreaHeight: base.topSafeAreaHeight,
    ...storeToRefs(user),
    msgCount: computed(() => message.msgCount),
    tempLogin: user.tempLogin,
    login: user.login,
    logout: user.logout,
    setCount: message.setCount,
    projectAuth,
    /** What the page n places below shows to others through `defineExpose`. */
    getPrevPage: (n = 0) => pageAt(n)?.instance ?? undefined,
    /** Path and query of that page. */
    getPagePath: (n = 0) => pageAt(n)?.fullPath,
    errorTips,
  }
}
