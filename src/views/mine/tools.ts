import { fetchPictures } from '@/platform/pictures'
import { appImage } from '@/utils/images'

/** What the user's tab leads to besides the services; without `open`, only for who is signed in. */
export const tools = [
  { label: '商城', icon: 'shangcheng-colours', path: '/mall/index', open: true },
  { label: '典籍', icon: 'dianji', path: '/ebook/index', open: true },
  { label: '地址', icon: 'dizhi-colours', path: '/mine/address/index' },
  { label: '任务', icon: 'renwu', path: '/mine/task/index', badge: '签到' },
  { label: '个人信息', icon: 'gerenxinxi-colours', path: '/mine/person/index' },
  { label: '设置', icon: 'set-colours', path: '/mine/set/set', open: true },
].map(tool => ({ ...tool, icon: appImage(`icon/h-icon-${tool.icon}.svg`) }))

// The app fetches this file soon after its start.
fetchPictures(tools.map(({ icon }) => icon))
