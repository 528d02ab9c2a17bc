import { fetchPictures } from '@/platform/pictures'
import { appImage } from '@/utils/images'

/** What the page leads to. */
export const entries = [
  { label: '商城', icon: appImage('find/find_home_icon_shangcheng.png'), path: '/mall/index' },
  { label: '典籍', icon: appImage('find/find_home_icon_dianji.png'), path: '/ebook/index' },
  { label: '课堂', icon: appImage('find/find_home_icon_ketang.png'), path: '/find/list' },
  { label: '黄历', icon: appImage('find/find_home_icon_huangli.png'), path: '/luck/almanac/index' },
  { label: '起名', icon: appImage('find/find_home_icon_qiming.png'), path: '/luck/index?tabId=2' },
]

// The app fetches this file soon after its start.
fetchPictures(entries.map(({ icon }) => icon))
