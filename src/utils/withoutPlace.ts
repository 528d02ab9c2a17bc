import { drawJpeg, MOST_PX, readPicture } from '@/platform/canvas'
import { isBoxedPhoto } from './filmNotes'
import { headOf, withoutNotes } from './withoutNotes'

const isJpeg = (head: string) => head.startsWith('\xff\xd8')
/** In bytes: a smaller photo is hardly ever too large to be drawn. */
const LARGE = 4 * 2 ** 20

async function drawn(photo: Blob): Promise<Blob> {
  const picture = await drawJpeg(await readPicture(photo))
  return new File([picture], 'photo.jpg', { type: picture.type })
}

/** Draws a photo anew that many phones couldn't show. Where this one can't either, it stays as it is. */
async function limited(photo: Blob): Promise<Blob> {
  if (photo.size < LARGE || !isJpeg(await headOf(photo))) return photo
  try {
    const { width, height } = await readPicture(photo)
    return width * height > MOST_PX ? await drawn(photo) : photo
  } catch {
    return photo
  }
}

/**
 * A file as it may be sent. Phones note in photos and films where they were taken, and by whom: that is nobody's business. Gives
 * nothing for a photo of a kind that only some phones know, when this one doesn't.
 */
export async function withoutPlace(file: Blob): Promise<Blob | undefined> {
  if (isBoxedPhoto(await headOf(file))) return drawn(file).catch(() => undefined)
  const clean = await withoutNotes(file)
  const named =
    clean === file ? file : new File([clean], file instanceof File ? file.name : 'file', { type: file.type })
  return limited(named)
}
