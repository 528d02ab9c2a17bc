/** A work of the discover feed: pictures, or a video. */
export interface DiscoverWork {
  id: number
  title: string
  photos: { path: string }[]
  video: { path: string }[]
  videoCover: string
  isLike: boolean
  likeCount: number
  isCollect: boolean
  shareCount: number
}

export interface WorkQuery {
  pageIndex: number
  pageSize: number
  order?: string
  orderType?: string
  type?: string
  /** The work that was opened; the list begins with it. */
  topId?: number | string
  isDetail?: boolean
}

/** Somebody's wish to have a genealogy compiled. */
export interface CourseSignUp {
  name: string
  phone: string
  province: string
  city: string
  district: string
}
