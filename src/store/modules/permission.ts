import { defineStore } from 'pinia'
import { toRefs } from 'vue'
import { device } from '@/platform/device'
import { openAppSettings } from '@/platform/permission'
import { explained, mapping, requestPermissions } from '@/utils/permission'

/** The phone's permissions for the app. Pages ask with `requestPermissions` itself. */
export const usePermissionStore = defineStore('permission', () => ({
  ...toRefs(explained),
  isIos: device.isIos,
  mapping,
  requestPermissions,
  gotoAppPermissionSetting: openAppSettings,
}))
