import { storage } from '@/platform/storage'

interface Entry {
  value: unknown
  /** True: the first read takes the entry away. */
  once?: boolean
}

function set(key: string, value: unknown, once?: boolean) {
  storage.set(key, JSON.stringify({ value, once } satisfies Entry))
}

/** The value in a stored text; nothing when it is none of ours. */
function parse(text: string | null): Entry | undefined {
  try {
    return JSON.parse(text ?? 'null') ?? undefined
  } catch {
    return undefined
  }
}

function get<T = unknown>(key: string, once?: boolean): T | undefined {
  const entry = parse(storage.get(key))
  if (once === true || entry?.once === true) storage.remove(key)
  return entry?.value as T | undefined
}

/** Tells what was kept under a key when another tab of the browser replaces or removes it. */
const watch = <T>(key: string, tell: (before: T | undefined, now: T | undefined) => void) =>
  storage.watch(key, (before, now) => tell(parse(before)?.value as T, parse(now)?.value as T))

/** Small lasting values and hand-overs between pages. */
export const $cache = { set, get, watch, remove: storage.remove, clear: storage.clear }
