import { BuildConfig } from '@/config'

/** The address of one of the app's own pictures: `appImage('mine/about_logo.png')`. */
export const appImage = (name: string) => `${BuildConfig.imgUrl}/images/app2/${name}`

/** Stands for somebody who has no photo. */
export const noPhoto = `${BuildConfig.imgUrl}/images/default/photo-round.png`

/** The address of any picture, as styles take it. */
export const cssPicture = (address: string) => `url(${JSON.stringify(address)})`
