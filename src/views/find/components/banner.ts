import type { DiscoverWork } from '@/types/find'

/** A slide of a find: a picture, or the video before them. */
export interface FindBannerEntry {
  url: string
  /** Stands for a video until that is wanted. */
  poster: string
  type: 'image' | 'video'
  /** In seconds. */
  duration: number
}

export function bannersOf({ photos, video, videoCover }: DiscoverWork): FindBannerEntry[] {
  const [film] = video ?? []
  const pictures = (photos ?? []).map(({ path }): FindBannerEntry => ({
    url: path,
    poster: '',
    type: 'image',
    duration: 0,
  }))
  return film
    ? [{ url: film.path, poster: videoCover, type: 'video', duration: film.duration }, ...pictures]
    : pictures
}
