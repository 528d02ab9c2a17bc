import { storage } from '@/platform/storage'

interface Entry {
  value: unknown
  /** True: the first read takes the entry away. */
  once?: boolean
}

function set(key: string, value: unknown, once?: boolean) {
  storage.set(key, JSON.stringify({ value, once } satisfies Entry))
}

function get<T = unknown>(key: string, once?: boolean): T | undefined {
  const text = storage.get(key)
  if (text == null) return undefined
  let entry: Entry | null
  try {
    entry = JSON.parse(text)
  } catch {
    return undefined
  }
  if (once === true || entry?.once === true) storage.remove(key)
  return entry?.value as T | undefined
}

/** Small lasting values and hand-overs between pages. */
export const $cache = { set, get, remove: storage.remove, clear: storage.clear }
