import type { Choice, Id, SentList, ValueOf } from './common'
import type { MediaItem } from './content'

declare module '@/utils/events' {
  interface AppEvents {
    /** An activity was deleted, or got other pictures. */
    'activity-list-update': void
    /** The pictures of this activity changed. */
    'activity-details-update': Id
  }
}

export const MediaKind = { photo: 1, video: 2, recording: 3 } as const
export type MediaKind = ValueOf<typeof MediaKind>

/** A gathering of a family as its form holds it. */
export interface ActivityForm {
  id: number | null
  title: string
  /** "2026-04-05" */
  date: string
  introduce: string
}

/** An activity as a card of the list. */
export interface ActivityRow {
  id: number
  title: string
  date: string
  coverList: SentList<string>
  isLike: boolean
  likeCount: number
  /** The creator. */
  userId: number
}

/** The file of a photo, video or recording, and the picture that stands for it. */
export type ActivityFile = Pick<MediaItem, 'path' | 'cover' | 'duration'>

/** The answer to an upload. */
export interface ActivityStored {
  userFileId: number
  media: ActivityFile
}

/** A photo, video or recording as it is described and saved; `id` is 0 until then. */
export interface ActivityUpload extends ActivityStored {
  id: number
  activityId: number
  type: MediaKind
  introduce: string
}

/** A photo, video or recording of an activity. */
export interface ActivityMedia extends ActivityStored {
  id: number
  activityId: number
  /** The title of the activity. */
  title: string
  type: Choice<MediaKind>
  introduce: string
  isCover: boolean
  isLike: boolean
  likeCount: number
  replyCount: number
  shareCount: number
  /** The uploader. */
  userId: number
}

export interface ActivityDetails extends ActivityForm {
  id: number
  isLike: boolean
  imgCount: number
  videoCount: number
  details: SentList<ActivityMedia>
}

/** How much of a family's file space is taken, in words that are ready to read. */
export interface FileSpace {
  total: string
  used: string
  surplus: string
  percent: number
}
