import { onScopeDispose } from 'vue'
import { pageAt, usePageEntry } from '@/platform/pages'
import { events, type AppEvents } from '@/utils/events'

/** Hears an app event for as long as the page or component lives, also while other pages lie over it. */
export function useEvent<K extends keyof AppEvents>(name: K, handler: (payload: AppEvents[K]) => void) {
  onScopeDispose(events.on(name, handler))
}

/** Hears what is chosen on the page right above. Forms further below, such as another family's, may wait for the same event. */
export function useChoice<K extends keyof AppEvents>(name: K, handler: (payload: AppEvents[K]) => void) {
  const entry = usePageEntry()
  useEvent(name, payload => {
    if (pageAt(1) === entry) handler(payload)
  })
}
