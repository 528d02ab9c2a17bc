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
      // Full or refused: the value still has to reach the next page.
      memory.set(key, text)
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
}
