import { BuildConfig } from '@/config'
import { $utils } from './util'

/** Fetches the serif that books are set in: "SourceHanSerifCN-Medium". */
export const loadBookFont = () =>
  $utils.loadFontCache('SourceHanSerifCN-Medium', `${BuildConfig.imgUrl}/font/SourceHanSerifCN-Medium.ttf`)
