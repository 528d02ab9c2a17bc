import { filmNotes } from './filmNotes'
import { isPhoto, photoWithoutNotes, textAt } from './photoNotes'

/** The first bytes of a file. They say what it is, since many bear a wrong name. */
export const headOf = async (file: Blob) =>
  textAt(new Uint8Array(await file.slice(0, 12).arrayBuffer()), 0, 12)

/**
 * A photo or a film without what phones note in it: place, device, owner. Gives the very same file where there is nothing to
 * take out, or when it is neither. A broken one does no harm.
 */
export async function withoutNotes(file: Blob): Promise<Blob> {
  const read = async (start: number, end: number) =>
    new Uint8Array(await file.slice(start, end).arrayBuffer())
  if (isPhoto(await headOf(file))) {
    const photo = photoWithoutNotes(await read(0, file.size))!
    return photo.length === file.size ? file : new Blob([photo], { type: file.type })
  }

  const patches = []
  for await (const patch of filmNotes(file.size, read)) patches.push(patch)
  if (!patches.length) return file
  const parts: BlobPart[] = []
  let end = 0
  for (const { at, bytes } of patches.sort((a, b) => a.at - b.at)) {
    if (at > end) parts.push(file.slice(end, at))
    parts.push(bytes.subarray(Math.max(end - at, 0)))
    end = Math.max(end, at + bytes.length)
  }
  return new Blob([...parts, file.slice(end)], { type: file.type })
}
