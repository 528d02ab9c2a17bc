import { disableTypes, imageSize, types } from 'image-size'

// Browsers can't show the others, and some of them take minutes to measure.
const shown = ['jpg', 'png', 'gif', 'webp', 'bmp', 'ico']
disableTypes(types.filter(type => !shown.includes(type)))

export interface PictureSize {
  width: number
  height: number
}

/** No photo has so many parts before its picture. One that does would keep everybody waiting. */
const MOST_PARTS = 10_000

/**
 * A JPEG without the data of its picture: the library would look through them byte by byte for a size that stands nowhere. An empty
 * comment begins it, since some cameras begin with the size, where the library doesn't look.
 */
function withoutPixels(picture: Uint8Array) {
  if (picture[0] !== 0xff || picture[1] !== 0xd8) return picture
  const parts: Uint8Array[] = [Uint8Array.of(0xff, 0xd8, 0xff, 0xfe, 0, 2)]
  for (let at = 2, end; parts.length < MOST_PARTS; at = end) {
    // Any number of these may stand between two parts.
    while (picture[at + 1] === 0xff) at++
    if (picture[at] !== 0xff || picture[at + 1] === 0xda) break
    end = at + 2 + ((picture[at + 2]! << 8) | picture[at + 3]!)
    parts.push(picture.subarray(at, end))
  }
  return Buffer.concat(parts)
}

export const measure = (picture: Uint8Array) => imageSize(withoutPixels(picture))

/** How large a picture is when it is shown: phones store upright photos lying, with a mark to turn them. */
export function pictureSize(picture: Uint8Array): PictureSize | undefined {
  try {
    const { width, height, orientation = 1 } = measure(picture)
    return orientation > 4 ? { width: height, height: width } : { width, height }
  } catch {
    return undefined
  }
}

/** In bytes: a picture's size stands among its first ones. */
const HEAD = 4 * 2 ** 20

/** The same for a file, of which only the beginning is read. */
export const sizeOf = async (file: Blob, head = HEAD) =>
  pictureSize(new Uint8Array(await file.slice(0, head).arrayBuffer()))
