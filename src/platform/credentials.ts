/**
 * Secrets that the app remembers for the user, such as a family's password. They are encrypted with a key that scripts
 * can use but not read. Where the browser offers none, they last as long as the app runs.
 */

const memory = new Map<string, string>()
const KEY = 'key'

interface Sealed {
  iv: Uint8Array<ArrayBuffer>
  data: ArrayBuffer
}

const done = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })

async function use<T>(act: (entries: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const opening = indexedDB.open('credentials', 1)
  opening.onupgradeneeded = () => void opening.result.createObjectStore('entries')
  const database = await done(opening)
  try {
    return await done(act(database.transaction('entries', 'readwrite').objectStore('entries')))
  } finally {
    database.close()
  }
}

async function cipherKey(): Promise<CryptoKey> {
  const held = await use<CryptoKey | undefined>(entries => entries.get(KEY))
  if (held) return held
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
  await use(entries => entries.put(key, KEY))
  return key
}

const isProtected = () => !!globalThis.crypto?.subtle && !!globalThis.indexedDB

export const credentials = {
  async get(name: string): Promise<string | undefined> {
    if (memory.has(name) || !isProtected()) return memory.get(name)
    try {
      const sealed = await use<Sealed | undefined>(entries => entries.get(name))
      if (!sealed) return undefined
      const { iv, data } = sealed
      return new TextDecoder().decode(
        await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, await cipherKey(), data),
      )
    } catch {
      return undefined
    }
  },
  async set(name: string, secret: string) {
    try {
      if (!isProtected()) throw new Error('no protected storage')
      const iv = crypto.getRandomValues(new Uint8Array(12))
      const text = new TextEncoder().encode(secret)
      const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await cipherKey(), text)
      await use(entries => entries.put({ iv, data } satisfies Sealed, name))
      memory.delete(name)
    } catch {
      memory.set(name, secret)
    }
  },
  /** Forgets everything, as when the user signs out. */
  async clear() {
    memory.clear()
    if (isProtected()) await use(entries => entries.clear()).catch(() => {})
  },
}
