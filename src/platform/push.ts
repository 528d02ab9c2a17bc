import { shallowRef } from 'vue'

export interface PushMessage {
  title: string
  content: string
  /** The path of the page that a tap opens. */
  payload?: string
  /** "receive" for a message that arrived while the app runs. */
  type?: string
}

type Listener = (message: PushMessage) => void

interface NativePush {
  /** The id under which the push service knows this phone, once it has one. */
  clientId(): Promise<string | null>
  onTap(listener: Listener): void
  onReceive(listener: Listener): void
  /** Shows a message among the phone's notifications. */
  notify(message: PushMessage): void
  setBadge(count: number): void
}

declare global {
  /** Given by a packaged app. */
  var qarvelPush: NativePush | undefined
  /** For trying things from the browser's console. */
  var qarvel: { push(message: PushMessage): void } | undefined
}

/** A message that lies over the app where the browser shows no notifications. */
export const banner = shallowRef<{ message: PushMessage; tap: () => void } | null>(null)

/** Stands in for a push service in browsers: messages come from the console. */
function browserPush(): NativePush {
  const tapped = new Set<Listener>()
  const received = new Set<Listener>()
  const tap = (message: PushMessage) => tapped.forEach(listener => listener(message))
  globalThis.qarvel = {
    push: message => received.forEach(listener => listener({ type: 'receive', ...message })),
  }

  function showBanner(message: PushMessage) {
    const shown = {
      message,
      tap() {
        banner.value = null
        tap(message)
      },
    }
    banner.value = shown
    setTimeout(() => banner.value === shown && (banner.value = null), 6000)
  }

  return {
    clientId: async () => null,
    onTap: listener => tapped.add(listener),
    onReceive: listener => received.add(listener),
    notify(message) {
      try {
        if (globalThis.Notification?.permission !== 'granted') return showBanner(message)
        const notification = new Notification(message.title, { body: message.content })
        notification.onclick = () => {
          window.focus()
          notification.close()
          tap(message)
        }
      } catch {
        // Browsers on phones have notifications, but none that a page may make.
        showBanner(message)
      }
    },
    setBadge(count) {
      if ('setAppBadge' in navigator) navigator.setAppBadge(count).catch(() => {})
    },
  }
}

export const push = globalThis.qarvelPush ?? browserPush()
/** Whether there is a push service that knows this phone. */
export const hasPushService = !!globalThis.qarvelPush
export const setBadge = (count: number) => push.setBadge(count)
