import { shallowRef } from 'vue'

export type Permission =
  'WRITE_EXTERNAL_STORAGE' | 'READ_EXTERNAL_STORAGE' | 'CALL_PHONE' | 'ACCESS_FINE_LOCATION' | 'CAMERA'

/** 1 granted, 0 refused for now, -1 refused for good: the system will not ask again. */
export type PermissionAnswer = 1 | 0 | -1

interface NativePermission {
  request(name: `android.permission.${Permission}`): Promise<PermissionAnswer>
  openSettings(): void
}

declare global {
  /** Given by a packaged app for Android. A browser asks by itself when the camera or the location is used. */
  var qarvelPermission: NativePermission | undefined
}

export const askPermission = async (name: Permission): Promise<PermissionAnswer> =>
  globalThis.qarvelPermission?.request(`android.permission.${name}`) ?? 1

/** Opens the system's settings of this app. */
export const openAppSettings = () => globalThis.qarvelPermission?.openSettings()

/** Why the app asks, shown above the page while the system's own question is up. */
export const explanation = shallowRef<{ title: string; content: string } | null>(null)
