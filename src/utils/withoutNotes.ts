import { filmNotes } from './filmNotes'
import { isPhoto, photoWithoutNotes, textAt } from './photoNotes'

/** The first bytes of a file. They say what it is, since many bear a wrong name. */
export const headOf = async (file: Blob) =>
  textAt(new Uint8Array(await file.slice(0, 12).arrayBuffer()), 0, 12)

/** Reads a file from one byte to before another. */
export const readerOf = (file: Blob) => async (start: number, end: number) =>
  new Uint8Array(await file.slice(start, end).arrayBuffer())

/**
 * A photo or a film without what phones note in it: place, device, owner. Gives the very same file where there is nothing to
 * take out, or when it is neither. A broken one does no harm.
 */
export async function withoutNotes(file: Blob): Promise<Blob> {
  const read = readerOf(file)
  if (isPhoto(await headOf(file))) {
    const photo = photoWithoutNotes(await read(0, file.size))!
    return photo.length === file.size ? file : new Blob([photo], { type: file.type })
  }

  const parts: Blob[] = []
  let end = 0
  for await (const { at, bytes } of filmNotes(file.size, read)) {
    // As blobs they need not stay in the phone's memory.
    parts.push(file.slice(end, at), new Blob([bytes]))
    end = at + bytes.length
  }
  return parts.length ? new Blob([...parts, file.slice(end)], { type: file.type }) : file
}
