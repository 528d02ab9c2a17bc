import { filmNotes } from '@/utils/filmNotes'
import { isPhoto } from '@/utils/photoNotes'
import { headOf, readerOf, withoutNotes } from '@/utils/withoutNotes'
import { malformed } from './operations'
import { sizeOf } from './pictures'
import type { Uploads } from './storage'

const MB = 2 ** 20
/** In bytes. A photo is read as a whole, and no phone makes larger ones. */
const LARGEST_PHOTO = 100 * MB

/**
 * Whether a photo is as large as before. Where its notes were very long, its size stood behind them, and is not looked for. Which way
 * up it is shown was told by the notes, and not every program reads them as browsers do.
 */
async function isSound(clean: Blob, photo: Blob) {
  const size = await sizeOf(clean)
  const before = await sizeOf(photo, MB / 4)
  return !!size && (!before || size.width * size.height === before.width * before.height)
}

async function cleanPhoto(uploads: Uploads, name: string, photo: Blob) {
  const clean = await withoutNotes(photo)
  if (clean !== photo && (await isSound(clean, photo))) await uploads.receive(name, clean.stream())
}

/** Photos are cleaned one after the other: dozens may come at once, and each needs several times its size in memory. */
let lastPhoto: Promise<unknown> = Promise.resolve()

/**
 * Takes out of a stored photo or film what phones note in it: place, device, owner. The app does so before it sends one, but its
 * older versions don't. Any other file stays as it is. Ends when its sender hangs up, if there is one.
 */
export async function dropNotes(uploads: Uploads, name: string, sender?: AbortSignal) {
  const file = await uploads.blob(name)
  if (!file) return
  const needSender = () => {
    if (sender?.aborted) malformed()
  }
  if (isPhoto(await headOf(file))) {
    if (file.size > LARGEST_PHOTO) return
    const cleaned = lastPhoto.then(() => {
      needSender()
      return cleanPhoto(uploads, name, file)
    })
    lastPhoto = cleaned.catch(() => {})
    return cleaned
  }
  const read = readerOf(file)
  const notes = filmNotes(file.size, (start, end) => {
    needSender()
    return read(start, end)
  })
  return uploads.patch(name, notes)
}
