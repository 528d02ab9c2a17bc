import { onScopeDispose } from 'vue'
import { events, type AppEvents } from '@/utils/events'

/** Hears an app event for as long as the page or component lives, also while other pages lie over it. */
export function useEvent<K extends keyof AppEvents>(name: K, handler: (payload: AppEvents[K]) => void) {
  onScopeDispose(events.on(name, handler))
}
