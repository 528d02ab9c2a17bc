import { storage } from './storage'

/** Font files are large: each is fetched once and then kept on the phone. */
const SHELF = 'fonts'

/** Families that are there, or on their way. */
const families = new Map<string, Promise<void>>()

async function openShelf() {
  // Only pages from a safe origin may save files.
  return globalThis.caches?.open(SHELF).catch(() => undefined)
}

async function register(family: string, file: Response) {
  const face = new FontFace(family, await file.arrayBuffer())
  await face.load()
  document.fonts.add(face)
  return face
}

async function fetchFont(address: string) {
  const answer = await fetch(address)
  // A server without the font answers with nothing, or with a refusal.
  const isFont = answer.status !== 204 && !answer.headers.get('content-type')?.includes('json')
  if (!answer.ok || !isFont) throw new Error(`font answered ${answer.status}`)
  return answer
}

async function load(family: string, address: string) {
  const shelf = await openShelf()
  const saved = storage.get(family)
  const file = saved && (await shelf?.match(saved))
  if (file) {
    console.log('使用缓存资源，跳过下载步骤')
    try {
      await register(family, file)
      return
    } catch {
      await shelf?.delete(saved)
    }
  }
  const answer = await fetchFont(address)
  const copy = answer.clone()
  await register(family, answer)
  // A full phone shows the font all the same, and fetches it again next time.
  await shelf?.put(address, copy).then(
    () => storage.set(family, address),
    () => {},
  )
}

/** Makes a font family available, from its saved file when there is one. Without the font the page keeps its default one. */
export function loadFont(family: string, address: string): Promise<void> {
  const known = families.get(family)
  if (known || !globalThis.FontFace) return known ?? Promise.resolve()
  const loading = load(family, address).catch(() => {
    families.delete(family)
    console.log('下载失败')
  })
  families.set(family, loading)
  return loading
}

let rare: FontFace | undefined
let asked = 0

/**
 * Draws the rare characters of one family's names, under the font family "makefont". The file grows with the family's
 * members, so it is never kept, and it takes the place of the last family's.
 */
export async function loadRareCharacters(address: string) {
  if (!globalThis.FontFace) return
  const mine = ++asked
  // Without a font the phone draws those characters, if it knows them.
  const face = await fetchFont(address)
    .then(file => register('makefont', file))
    .catch(() => undefined)
  const late = mine === asked ? rare : face
  if (late) document.fonts.delete(late)
  if (mine === asked) rare = face
}
