import type { VillageImage, VillageRecord } from '@/types/village'
import { appImage } from '@/utils/images'

/** Stands for a village that has no pictures; it is never saved as one of them. */
export const LANDSCAPE = appImage('zhaungzhi-banner@2x.png')

export type VillageMedia = Partial<Pick<VillageRecord, 'video' | 'images' | 'vr' | 'vrCover'>>

/** A picture as villages keep it. */
export const villageImage = (url: string): VillageImage => ({
  url,
  type: 'image',
  poster: '',
  width: 690,
  height: 389,
})
