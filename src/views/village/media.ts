import { BuildConfig } from '@/config'
import type { VillageImage, VillageRecord } from '@/types/village'

/** Stands for a village that has no pictures; it is never saved as one of them. */
export const LANDSCAPE = `${BuildConfig.imgUrl}/images/app2/zhaungzhi-banner@2x.png`

export type VillageMedia = Partial<Pick<VillageRecord, 'video' | 'images' | 'vr' | 'vrCover'>>

/** A picture as villages keep it. */
export const villageImage = (url: string): VillageImage => ({
  url,
  type: 'image',
  poster: '',
  width: 690,
  height: 389,
})
