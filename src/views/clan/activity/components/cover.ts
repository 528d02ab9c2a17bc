import { MediaKind } from '@/types/activity'
import { appImage } from '@/utils/images'

/** The picture of an album's item. All recordings share one. */
export const coverOf = (kind: MediaKind, media: { cover: string }) =>
  kind === MediaKind.recording ? appImage('audio_bg.png') : media.cover
