/** A slide: a picture, or the video before them. */
export interface BannerEntry {
  url: string
  /** Stands for a video until that is wanted. */
  poster: string
  type: 'image' | 'video'
  /** In seconds. */
  duration: number
}

/** The slides of pictures, and of a video in front of them when there is one. */
export function bannersOf(
  pictures: string[],
  film?: { path: string; cover: string; duration: number },
): BannerEntry[] {
  const slides = pictures.map((url): BannerEntry => ({ url, poster: '', type: 'image', duration: 0 }))
  if (film) slides.unshift({ url: film.path, poster: film.cover, type: 'video', duration: film.duration })
  return slides
}
