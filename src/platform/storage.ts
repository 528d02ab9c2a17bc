/** Synchronous key-value storage that survives restarts. Where the browser offers none, values last as long as the app runs. */
const memory = new Map<string, string>()

function store(): Storage | null {
  try {
    return globalThis.localStorage ?? null
  } catch {
    return null
  }
}

export const storage = {
  get(key: string): string | null {
    return memory.get(key) ?? store()?.getItem(key) ?? null
  },
  set(key: string, text: string) {
    try {
      memory.delete(key)
      const lasting = store()
      if (!lasting) throw new Error('no storage')
      lasting.setItem(key, text)
    } catch {
      // Full or refused: the value still has to reach the next page, and the next start must not find the one before.
      memory.set(key, text)
      store()?.removeItem(key)
    }
  },
  remove(key: string) {
    memory.delete(key)
    store()?.removeItem(key)
  },
  clear() {
    memory.clear()
    store()?.clear()
  },
  /** Tells when another tab of the browser has changed or removed the value. */
  watch(key: string, tell: (before: string | null, now: string | null) => void) {
    window.addEventListener('storage', event => {
      if (event.key === key) tell(event.oldValue, event.newValue)
    })
  },
}
