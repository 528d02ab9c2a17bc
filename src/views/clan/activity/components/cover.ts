import { MediaKind } from '@/types/activity'
import { appImage } from '@/utils/images'

/** What stands for an item of an album. All recordings share a picture. */
export const coverOf = (kind: MediaKind, media: { cover: string }) =>
  kind === MediaKind.recording ? appImage('audio_bg.png') : media.cover
