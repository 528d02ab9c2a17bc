import { device } from './device'
import { storage } from './storage'

const KEY = 'privacy-agreed'

/** Android's installer asks before the app starts; on iOS the app itself asks. */
const agreed = () => !device.isIos || storage.get(KEY) === '1'

let release: () => void
const agreement = new Promise<void>(resolve => (release = resolve))
if (agreed()) release!()

export const privacy = {
  agreed,
  agree() {
    storage.set(KEY, '1')
    release()
  },
  refuse: () => storage.remove(KEY),
  /** Resolves once the user has agreed to the privacy terms. */
  whenAgreed: () => agreement,
}
