/** The photo, video or recording of a feed's item. */
export interface FeedMedia {
  kind: 'photo' | 'video' | 'sound'
  path: string
  cover?: string
  /** In seconds, until the player knows better. */
  duration?: number
}
