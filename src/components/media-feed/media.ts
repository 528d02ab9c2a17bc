/** What a feed shows of an item. */
export interface FeedMedia {
  kind: 'photo' | 'video' | 'sound'
  path: string
  cover?: string
  /** In seconds, until the player knows better. */
  duration?: number
}
