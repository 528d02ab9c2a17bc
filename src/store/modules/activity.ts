import { defineStore } from 'pinia'
import { ref } from 'vue'
import type { MediaItem } from '@/types/content'

/** A photo, video or recording that was uploaded for an activity and still lacks its text. */
export interface ActivityUpload {
  id: number
  activityId: number
  /** 1 picture, 2 video, 3 recording. */
  type: 1 | 2 | 3
  userFileId: number
  media: Pick<MediaItem, 'path' | 'cover' | 'duration'>
  introduce: string
}

/** What the activity's media picker hands to the upload page. */
export const useActivityStore = defineStore('activity', () => ({ upload: ref<ActivityUpload[]>([]) }))
