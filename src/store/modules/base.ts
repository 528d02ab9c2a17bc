import { defineStore } from 'pinia'
import { ref } from 'vue'
import { device } from '@/platform/device'
import { privacy } from '@/platform/privacy'
import { setBadge } from '@/platform/push'
import type { ApiReply } from '@/types/common'
import { $cache } from '@/utils/cache'
import { getClientId, pushListener } from '@/utils/push'
import { httpWrapper } from '@/utils/request'

/** The height of a page's top bar, in px. */
const TOP_BAR = 44

export const useBaseStore = defineStore('base', () => {
  const fromKw = ref('')
  const oaid = ref<string | null>(null)
  const idfa = ref<string | null>(null)
  const cid = ref<string | null>(null)

  /** Reports this installation to the advertising partner, once, and only after the user agreed to the privacy terms. */
  async function activate() {
    if ($cache.get('advertisement') === 1) return
    const reply = await httpWrapper.post<ApiReply>(
      '/baidu/return',
      { type: 'activate', oaid: oaid.value, idfa: idfa.value },
      { auth: false, loading: false },
    )
    if (reply.msg === 1) $cache.set('advertisement', 1)
  }

  async function readAdvertisingId() {
    await privacy.whenAgreed()
    try {
      if (device.isIos) idfa.value = await device.idfa()
      else oaid.value = await device.oaid()
    } catch {
      // Not every phone has one, and the user may withhold it.
      return
    }
    await activate()
  }

  function init() {
    void readAdvertisingId()
    getClientId(client => (cid.value = client.cid))
    setBadge(0)
    pushListener()
  }

  return {
    isLocal: false,
    fromKw,
    system: device.info,
    oaid,
    idfa,
    cid,
    platform: device.platform,
    version: device.appVersion,
    statusBarHeight: device.info.statusBarHeight,
    topSafeAreaHeight: device.info.statusBarHeight + TOP_BAR,
    init,
    activate,
  }
})
