import { computed, nextTick, onScopeDispose, ref, shallowRef, toRef } from 'vue'
import { storeToRefs } from 'pinia'
import { api as server } from '@/api'
import { BuildConfig } from '@/config'
import { copyText } from '@/platform/clipboard'
import { device } from '@/platform/device'
import { loadRareCharacters } from '@/platform/fonts'
import { pageAt, pages, usePageEntry } from '@/platform/pages'
import { dial } from '@/platform/phone'
import { useBaseStore } from '@/store/modules/base'
import { useMessageStore } from '@/store/modules/message'
import { usePermissionStore } from '@/store/modules/permission'
import { useProjectStore } from '@/store/modules/project'
import { useUserStore } from '@/store/modules/user'
import type { Id } from '@/types/common'
import { $auth } from '@/utils/auth'
import { $cache } from '@/utils/cache'
import { openablePath } from '@/utils/links'
import { $navigate } from '@/utils/navigate'
import projectApi, { type ProjectApiClient } from '@/utils/projectApi'
import { $prompt } from '@/utils/prompt'
import { delay } from '@/utils/sign-in'
import { useShare } from './share'

export type { ShareChannel, SharePayload } from './share'

interface PageMembers {
  /** Runs after the platform's own menu has filled the share card. */
  onShareHandle?: () => unknown
}

const never = new Promise<never>(() => {})
const same = (a: unknown, b: unknown) => String(a) === String(b)

/** These phones' shops do not allow some entries; pages hide them. */
const isTemp = ['huawei', 'oppo'].includes(device.info.deviceBrand) || device.info.romName === 'ColorOS'

/** What pages share. A page that brings a member of its own simply defines it and leaves the shared one out. */
export function usePage(members: PageMembers = {}) {
  const page = usePageEntry()
  const base = useBaseStore()
  const { oaid, idfa, cid } = storeToRefs(base)
  const user = useUserStore()
  const message = useMessageStore()

  /** The user may not post or reply. */
  const isMute = ref(false)
  /** The client of the page's family, once `projectAuth` has let the user in. */
  const api = shallowRef<ProjectApiClient | null>(null)

  let left = false
  onScopeDispose(() => (left = true))
  /** The user has left the page while it waited for an answer, so nothing may be said or closed in its name. */
  const isGone = () => left || (!!page && !pages.includes(page))

  const errorTips = (text?: string) => void nextTick(() => (isGone() ? undefined : $prompt.error(text)))

  /**
   * Every family page begins here: resolves with the family's client when the user may see the family.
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
      errorTips()
      console.error(error)
      return never
    }
    if (isGone()) return never
    if (reply.msg !== 1) {
      $prompt.toast(reply.msbox)
      $navigate.redirect('/pages/other/not-found')
      return never
    }
    const { data } = reply
    void loadRareCharacters(`${BuildConfig.baseUrl}/app/api/make-font/font-file/${data.projectId}`)
    return (api.value = projectApi(data.projectId, data.clanId))
  }

  async function getProject(id: Id) {
    const store = useProjectStore()
    if (!store.info || !same(store.id, id)) await store.get(id)
    return store.info && same(store.id, id) ? store.info : null
  }

  /** Resolves with 1 when the user holds the right in that family. */
  const projectCheckAdmin = async (projectId: Id, permission = '', team = false) =>
    (await server.project.checkAdmin({ projectId, permission, team })).msg

  const toBackHome = () =>
    $navigate.launch(user.user?.defaultPage === 1 ? '/pages/index/index' : '/pages/mobrin/index')

  async function toProjectDetails(id: Id, openHome?: boolean, skipSignIn = false) {
    if (!skipSignIn) await $auth.check()
    $navigate.nav(`${openHome ? '/clan/index' : '/clan/detail'}?id=${id}`)
  }

  async function toSacrificeDetails(id: Id | null = null, memberId: Id | null = null) {
    const reply = await server.sacrifice.redirect(id, memberId)
    if (reply.msg !== 1) return $prompt.toast(reply.msbox)
    const { data } = reply
    if (data.vrId) return $navigate.nav(`/sacrifice/tomb-vr2?id=${data.vrId}`)
    const name = { 1: 'abstract', 2: 'modern' }[data.style as number] ?? 'detail'
    $navigate.nav(`/sacrifice/${name}?${data.id > 0 ? `id=${data.id}` : `memberId=${data.memberId}`}`)
  }

  async function getMute() {
    if (!user.user) return
    const reply = await server.user.isPublishLock(user.user.id)
    if (reply.msg === 1) isMute.value = reply.data
  }

  async function onCopy(value: unknown, showToast = true) {
    if ((await copyText(String(value))) && showToast) $prompt.success('复制成功')
  }

  function toVideo(url: string, poster = '') {
    $cache.set('video-url', url, true)
    $cache.set('video-poster', poster, true)
    $navigate.nav('/pages/other/video')
  }

  async function toChat(userId: Id) {
    await $auth.check()
    if (same(user.user?.id, userId)) $prompt.toast('不能和自己发消息')
    else $navigate.nav(`/pages/chat/index?id=${userId}`)
  }

  async function callPhone(phone: string) {
    if ((await usePermissionStore().requestPermissions('CALL_PHONE')) === 1) dial(phone)
  }

  /** Acts on a scanned code: confirms a sign-in elsewhere, or opens a page. Any other text is left alone. */
  async function onScanHandle(text: string) {
    const code = /^login:\/\/(.+)/s.exec(text)?.[1]
    const path = code
      ? `/pages/account/scan?code=${encodeURIComponent(code)}`
      : openablePath(/^qrvl:\/\/(.+)/s.exec(text)?.[1] ?? '')
    if (!path) return
    // The scanner has to be gone before another page opens.
    await delay(800)
    $navigate.nav(path)
  }

  return {
    ...useShare(members),
    loadingVisible: page ? toRef(page, 'loading') : ref(false),
    imgUrl: BuildConfig.imgUrl,
    h5Url: BuildConfig.h5Url,
    isOsgVersion: BuildConfig.isOsgVersion,
    isTemp,
    isMute,
    api,
    isGone,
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
    getProject,
    projectCheckAdmin,
    toBackHome,
    toProjectDetails,
    toSacrificeDetails,
    getMute,
    onCopy,
    toVideo,
    toChat,
    callPhone,
    onScanHandle,
    /** What the page n places below shows to others through `defineExpose`. */
    getPrevPage: (n = 0) => pageAt(n)?.instance ?? undefined,
    /** Path and query of that page. */
    getPagePath: (n = 0) => pageAt(n)?.fullPath,
    errorTips,
  }
}
