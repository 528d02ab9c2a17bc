import { hasPushService, push, type PushMessage } from '@/platform/push'
import { NOT_FOUND } from '@/router/routes'
import { delay } from './delay'
import { openablePath } from './links'
import { $navigate } from './navigate'

const TAP_PAUSE = 1500

async function findClientId(): Promise<string | null> {
  for (let failures = 0; hasPushService && failures < 2; await delay(50))
    try {
      const cid = await push.clientId()
      if (cid) return cid
    } catch (error) {
      failures++
      console.error('Failed to get the push client id', error)
    }
  return null
}

let asked: Promise<string | null> | undefined
/** Asked once, and again only after it failed. */
const clientId = () => (asked ??= findClientId().then(cid => (cid || (asked = undefined), cid)))

/** Hands over the push client's id as soon as there is one. A browser never has one. */
export function getClientId(callback: (client: { cid: string }) => void) {
  void clientId().then(cid => cid && callback({ cid }))
}

/** The push client's id, if it is known within the given time. */
export const clientIdWithin = (ms: number) => Promise.race([clientId(), delay(ms).then(() => null)])

let pending: ReturnType<typeof setTimeout> | undefined

/** Opens the page that a message names. Of several taps in a row the last one counts. */
function onTap({ payload }: PushMessage) {
  clearTimeout(pending)
  pending = setTimeout(() => payload && $navigate.nav(openablePath(payload) ?? NOT_FOUND), TAP_PAUSE)
}

/** Hears the push service for as long as the app runs. */
export function pushListener() {
  push.onTap(onTap)
  push.onReceive(message => message.type === 'receive' && push.notify(message))
}
