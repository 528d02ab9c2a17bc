import type { VillageImage, VillageRecord } from '@/types/village'
import { isWebAddress } from '@/utils/check'
import { appImage } from '@/utils/images'

/** Stands for a village that has no pictures; it is never saved as one of them. */
export const LANDSCAPE = appImage('zhaungzhi-banner@2x.png')

export type VillageMedia = Partial<Pick<VillageRecord, 'video' | 'images' | 'vr' | 'vrCover'>>

/** The fault in the address of a VR scene; an empty address has none. */
export const sceneFault = (address: string) =>
  !address || isWebAddress(address) ? '' : 'VR地址无效，请填写以https://开头的完整网址'

/** A picture as villages keep it. */
export const villageImage = (url: string): VillageImage => ({
  url,
  type: 'image',
  poster: '',
  width: 690,
  height: 389,
})
