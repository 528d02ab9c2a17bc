/** A file that the server keeps. */
export interface UploadedFile {
  path: string
  /** A picture for it: a video's first frame, an image itself. */
  cover?: string
  /** The size of an image, in px. */
  width?: number
  height?: number
}
