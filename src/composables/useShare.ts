import { computed, reactive, shallowRef } from 'vue'
import { api } from '@/api'
import { BuildConfig } from '@/config'
import { device } from '@/platform/device'
import { onShareAppMessage as onMenuShare, type ShareEvent } from '@/platform/pages'
import { shareProviders, shareTo } from '@/platform/share'
import type { Id } from '@/types/common'
import { appImage } from '@/utils/images'
import { $onLaunched } from '@/utils/launched'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'

export interface SharePayload {
  id: Id | null
  title: string
  /** A page with its query, the same in the app, on the web site and in the mini program. */
  path: string
  imageUrl: string
}

export interface ShareChannel {
  name: string
  provider: string
  scene?: string
  type?: number
  icon: string
  sort: number
}

const channels: ShareChannel[] = [
  { name: '微信好友', provider: 'weixin', icon: appImage('share/icon_weixinhaoyou.png'), sort: 0 },
  {
    name: '朋友圈',
    provider: 'weixin',
    scene: 'WXSenceTimeline',
    icon: appImage('share/icon_pengyouquan.png'),
    sort: 1,
  },
  { name: '小程序', provider: 'weixin', type: 5, icon: appImage('share/icon_xiaochengxu.png'), sort: 2 },
  { name: 'QQ', provider: 'qq', icon: appImage('share/icon_qq.png'), sort: 3 },
  { name: '微博', provider: 'sinaweibo', icon: appImage('share/icon_weibo.png'), sort: 4 },
]

const isMiniProgram = ({ type }: ShareChannel) => type === 5

/** The apps that the device can share to are the same for every page, so they are asked for once. */
const providers = shallowRef<string[]>([])
let asked: Promise<void> | undefined
let complained = false

const getShareProvider = () =>
  (asked ??= $onLaunched.then(async () => {
    try {
      providers.value = await shareProviders()
    } catch (error) {
      // The next page tries again, but the user is told only once.
      asked = undefined
      console.error('share providers', error)
      if (!complained) void $prompt.modal('获取分享通道失败', false)
      complained = true
    }
  }))

const idPath = (path: string, id = '') => `${path}?id=${encodeURIComponent(id)}`
const invitation = { title: '快来和我一起编修族谱吧', imageUrl: appImage('share_clan.png') }

/** The card for each type of share button, made of that button's data: its words, and the page that it leads to. */
const cards: Record<string, (data: Record<string, string | undefined>) => Partial<SharePayload>> = {
  post: ({ id }) => ({ title: 'Qarvel', path: idPath('/content/details', id) }),
  donation: ({ id }) => ({ title: 'Qarvel', path: idPath('/content/notice-details', id) }),
  bind: ({ id, name = '', key }) => ({
    title: 'Qarvel邀您绑定家谱',
    path: `${idPath('/clan/bind', id)}&name=${encodeURIComponent(name)}${key ? `&key=${encodeURIComponent(key)}` : ''}`,
  }),
  team: ({ id }) => ({ ...invitation, path: idPath('/clan/team/inviteFriend', id) }),
  collect: ({ id }) => ({ ...invitation, path: idPath('/clan/collect/assist-bind', id) }),
  find: ({ id = '', title = '', style }) => ({
    id,
    title,
    path: idPath(style === 'video' ? '/find/video' : '/find/details', id),
  }),
  activity: ({ id, title = '', project = '' }) => ({
    title,
    path: `/clan/activity/details?projectId=${encodeURIComponent(project)}&id=${encodeURIComponent(id ?? '')}`,
  }),
}

export const shareCard = (type: string, data: Record<string, string | undefined>): Partial<SharePayload> =>
  cards[type]?.(data) ?? {}

interface ShareMembers {
  /** Runs after the platform's own menu has filled the card. */
  onShareHandle?: () => unknown
  /** Another page's card, to be sent in place of one of its own. */
  share?: SharePayload | null
  /** Offers the mini program on every phone, and gives WeChat's timeline the name that feeds know it by. */
  ofFeed?: boolean
}

/** The share card of a page, and the ways to send it. */
export function useShare({ onShareHandle = () => {}, share: given, ofFeed }: ShareMembers = {}) {
  const share =
    given ??
    reactive<SharePayload>({
      id: null,
      title: 'Qarvel-全球领先数字家谱在线编修平台',
      path: '/pages/index/index',
      imageUrl: '',
    })
  void getShareProvider()
  const shareProvider = computed(() =>
    channels
      .filter(({ provider }) => providers.value.includes(provider))
      .filter(channel => ofFeed || !device.isIos || !isMiniProgram(channel))
      .map(channel => (ofFeed && channel.scene ? { ...channel, scene: 'WXSceneTimeline' } : channel)),
  )

  /** Adds the user's referral, which the app reads back when it is opened with the link. */
  function refer(mark: string) {
    const referral = session.user?.shareValue
    if (referral && !share.path.includes(mark))
      share.path += `${share.path.includes('?') ? '&' : '?'}scene=s%3D${encodeURIComponent(referral)}`
    share.imageUrl ||= appImage('share-cover.png')
  }

  async function onShare(channel: ShareChannel, onDone?: (result: unknown) => void) {
    refer('scene')
    const { provider } = channel
    const type = { qq: [1, 2, 3].includes(channel.type ?? 0) ? channel.type! : 1, sinaweibo: 0 }[provider]
    const href = BuildConfig.h5Url + share.path
    try {
      const result = await shareTo({
        provider,
        type: type ?? channel.type ?? 0,
        scene: channel.scene ?? 'WXSceneSession',
        title: share.title,
        summary: '三步成谱：录入族员->体例选版->自动排版',
        href,
        imageUrl: share.imageUrl,
        miniProgram: { id: BuildConfig.miniProgramId, path: share.path, type: 0, webUrl: href },
      })
      if (result === 'copied') $prompt.toast('链接已复制')
      onDone?.(result)
    } catch (error) {
      console.error('share', error)
    }
  }

  async function onShareBefore({ from, target }: ShareEvent) {
    const data = target?.dataset ?? {}
    if (from === 'button') {
      // Only counts the share; the link does not wait for it.
      if (data.type === 'post' && data.id) api.content.share(data.id).catch(() => {})
      Object.assign(share, shareCard(data.type ?? '', data))
    }
    refer('scene=s%3D')
  }

  async function onShareAppMessage(event: ShareEvent) {
    await onShareBefore(event)
    await onShareHandle()
    return share
  }
  onMenuShare(onShareAppMessage)

  return {
    share,
    shareProvider,
    getShareProvider,
    onShare,
    onShareBefore,
    onShareAppMessage,
    onShareTimeline: onShareAppMessage,
  }
}
