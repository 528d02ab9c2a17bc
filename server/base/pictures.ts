import { disableTypes, imageSize, types } from 'image-size'

// Browsers can't show the others, and some of them take minutes to measure.
const shown = ['jpg', 'png', 'gif', 'webp', 'bmp', 'ico']
disableTypes(types.filter(type => !shown.includes(type)))

export interface PictureSize {
  width: number
  height: number
}

/** How large a picture is when it is shown: phones store upright photos lying, with a mark to turn them. */
export function pictureSize(picture: Uint8Array): PictureSize | undefined {
  try {
    const { width, height, orientation = 1 } = imageSize(picture)
    return orientation > 4 ? { width: height, height: width } : { width, height }
  } catch {
    return undefined
  }
}
