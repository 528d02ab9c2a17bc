import { BuildConfig } from '@/config'

export interface DeviceInfo {
  osName: string
  /** The system's own name with capitals: "iOS", "Android". */
  system: string
  appVersion: string
  /** Height of the status bar above the page, in px. A browser has none. */
  statusBarHeight: number
  deviceBrand: string
  romName: string
  pixelRatio: number
}

interface NativeDevice {
  info?: Partial<DeviceInfo>
  oaid?: () => Promise<string>
  idfa?: () => Promise<string>
}

/** A packaged app puts what only it can know here before the app starts. */
declare global {
  var qarvelDevice: NativeDevice | undefined
}

const native = globalThis.qarvelDevice

function readInfo(): DeviceInfo {
  const agent = globalThis.navigator?.userAgent ?? ''
  const ios = /iPhone|iPad|iPod/.test(agent)
  return {
    osName: ios ? 'ios' : 'android',
    system: ios ? 'iOS' : 'Android',
    appVersion: BuildConfig.version,
    statusBarHeight: 0,
    deviceBrand: '',
    romName: '',
    pixelRatio: globalThis.devicePixelRatio ?? 1,
    ...native?.info,
  }
}

const info = readInfo()

export const device = {
  info,
  /** Sent with every server call: "App-ios", "App-android". */
  platform: `App-${info.osName}`,
  appVersion: info.appVersion,
  isIos: info.osName === 'ios',
  /** These phones' shops do not allow some entries; pages hide them. */
  isTemp: ['huawei', 'oppo'].includes(info.deviceBrand) || info.romName === 'ColorOS',
  /** The advertising ids. They reject where there is none, as in a browser. */
  oaid: () => native?.oaid?.() ?? Promise.reject(new Error('no advertising id')),
  idfa: () => native?.idfa?.() ?? Promise.reject(new Error('no advertising id')),
}
