import { isPhoto } from '@/utils/photoNotes'
import { headOf, withoutNotes } from '@/utils/withoutNotes'
import { pictureSize } from './pictures'
import type { Uploads } from './storage'

const MB = 2 ** 20
/** In bytes. A photo is read as a whole, and no phone makes larger ones. */
const LARGEST_PHOTO = 100 * MB

async function sizeOf(photo: Blob, head: number) {
  return pictureSize(new Uint8Array(await photo.slice(0, head).arrayBuffer()))
}

/** Whether a photo is shown as before. Where its notes were very long, its size stood behind them, and is not looked for. */
async function isSound(clean: Blob, photo: Blob) {
  const size = await sizeOf(clean, 4 * MB)
  const before = await sizeOf(photo, MB / 4)
  return !!size && (!before || (size.width === before.width && size.height === before.height))
}

/**
 * Takes out of a stored photo or film what phones note in it: place, device, owner. The app does so before it sends one, but its
 * older versions don't. Any other file stays as it is.
 */
export async function dropNotes(uploads: Uploads, name: string) {
  const file = await uploads.blob(name)
  if (!file) return
  const photo = isPhoto(await headOf(file))
  if (photo && file.size > LARGEST_PHOTO) return
  const clean = await withoutNotes(file)
  if (clean !== file && (!photo || (await isSound(clean, file)))) await uploads.receive(name, clean.stream())
}
