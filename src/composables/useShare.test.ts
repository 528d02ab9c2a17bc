/*
 * Sends share cards through a fake share bridge and compares what arrives there. Each test opens a
 * page of its own, so the card starts fresh, while the list of available apps lives in the module
 * and outlasts a test. The first test therefore has to run while that list is still unread: it
 * goes through failure, retry and success in that order.
 */
import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import { BuildConfig } from '@/config'
import { device } from '@/platform/device'
import { $isResolve } from '@/utils/launched'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'
import { useShare, type ShareChannel } from './useShare'

const sent = vi.fn()

function open(options?: Parameters<typeof useShare>[0]) {
  let taken!: ReturnType<typeof useShare>
  mount({ setup: () => ((taken = useShare(options)), () => null) })
  return taken
}

beforeEach(() => {
  sent.mockReset()
  globalThis.qarvelShare = { providers: async () => ['sinaweibo', 'other', 'weixin'], share: sent }
  session.hold({ id: 2, token: 't', shareValue: '77' })
})
afterEach(() => {
  globalThis.qarvelShare = undefined
  device.isIos = false
})

test('offers what the phone has, in a fixed order, once the app has started', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const modal = vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
  const { providers } = globalThis.qarvelShare!
  globalThis.qarvelShare!.providers = () => Promise.reject(new Error('busy'))
  const { shareProvider, getShareProvider } = open()
  expect(log).not.toHaveBeenCalled()
  // The first request was made when the page opened, but it waits for the launch, so nothing has
  // been logged until here.
  $isResolve()
  await getShareProvider()
  await getShareProvider()
  // A failure clears the remembered request, so the second call asks again: two log entries. The
  // user gets one dialog, as `complained` stays set.
  expect([log.mock.calls.length, modal.mock.calls]).toEqual([2, [['获取分享通道失败', false]]])

  expect(shareProvider.value).toEqual([])
  globalThis.qarvelShare!.providers = providers
  void getShareProvider()
  await vi.waitFor(() => expect(shareProvider.value).not.toEqual([]))
  expect(shareProvider.value.map(({ name }) => name)).toEqual(['微信好友', '朋友圈', '小程序', '微博'])

  device.isIos = true
  // The list is read right after the page opens, with no wait, since the success above filled it
  // for the whole module.
  const offered = (ofFeed: boolean) =>
    open({ ofFeed }).shareProvider.value.map(({ name, scene }) => [name, ...(scene ? [scene] : [])])
  expect(offered(false)).toEqual([['微信好友'], ['朋友圈', 'WXSenceTimeline'], ['微博']])
  expect(offered(true)).toEqual([['微信好友'], ['朋友圈', 'WXSceneTimeline'], ['小程序'], ['微博']])
})

test.each([
  ['/clan/index?id=5', '/clan/index?id=5&scene=s%3D77'],
  ['/find/index', '/find/index?scene=s%3D77'],
  ['/find/index?scene=x', '/find/index?scene=x'],
])('a link to %s carries the referral once', async (path, shared) => {
  const { share, onShare } = open()
  share.path = path
  const done = vi.fn()
  const channel = { provider: 'weixin', name: '', icon: '', sort: 0 }
  await onShare(channel, done)
  // The second send finds `scene` in the path that the first one wrote and adds nothing; the row
  // with `scene=x` is left alone from the start.
  await onShare(channel, done)
  expect(done).toHaveBeenCalledTimes(2)
  expect(sent).toHaveBeenLastCalledWith(
    expect.objectContaining({
      href: BuildConfig.h5Url + shared,
      imageUrl: expect.stringMatching(/share-cover\.png$/),
      miniProgram: expect.objectContaining({ path: shared }),
    }),
  )
})

// QQ takes types 1 to 3 only, so 5 becomes 1; Weibo gets 0 whatever the channel says; WeChat keeps
// its 5, or gets 0 when the channel names no type.
test.each([
  [{ provider: 'weixin' }, 0, 'WXSceneSession'],
  [{ provider: 'weixin', scene: 'WXSenceTimeline' }, 0, 'WXSenceTimeline'],
  [{ provider: 'weixin', type: 5 }, 5, 'WXSceneSession'],
  [{ provider: 'qq', type: 5 }, 1, 'WXSceneSession'],
  [{ provider: 'qq', type: 2 }, 2, 'WXSceneSession'],
  [{ provider: 'sinaweibo', type: 2 }, 0, 'WXSceneSession'],
])('%j takes content of type %i', async (channel, type, scene) => {
  await open().onShare(channel as ShareChannel)
  expect(sent).toHaveBeenCalledWith(expect.objectContaining({ type, scene }))
})

test.each([
  [
    { type: 'post', id: '3' },
    { title: 'Qarvel', path: '/content/details?id=3' },
  ],
  [{ type: 'donation', id: '3' }, { path: '/content/notice-details?id=3' }],
  [{ type: 'bind', id: '3' }, { path: '/clan/bind?id=3&name=' }],
  [{ type: 'bind', id: '3', name: '甲', key: 'a-1' }, { path: '/clan/bind?id=3&name=%E7%94%B2&key=a-1' }],
  [
    { type: 'team', id: '3' },
    { path: '/clan/team/inviteFriend?id=3', imageUrl: /share_clan/ },
  ],
  [
    { type: 'find', id: '3', title: '家', style: 'video' },
    { id: '3', title: '家', path: '/find/video?id=3' },
  ],
  [
    { type: 'activity', id: '3', title: '祭祖', project: '5' },
    { title: '祭祖', path: '/clan/activity/details?projectId=5&id=3' },
  ],
  [{ type: 'none', id: '3' }, { path: '/pages/index/index' }],
] as [Record<string, string>, { path: string; imageUrl?: RegExp }][])(
  'the button %j fills the card',
  async (dataset, { path, imageUrl = /share-cover/, ...card }) => {
    // The call that counts a shared post fails here, and the card still has to come back: the page
    // neither waits for that call nor lets its failure out.
    vi.spyOn(api.content, 'share').mockRejectedValue(new Error('no answer'))
    // The referral is added last, with `&` after a query and `?` otherwise. The unknown type
    // `none` changes nothing, so the home page's path stays.
    expect(await open().onShareAppMessage({ from: 'button', target: { dataset } })).toMatchObject({
      ...card,
      path: `${path}${path.includes('?') ? '&' : '?'}scene=s%3D77`,
      imageUrl: expect.stringMatching(imageUrl),
    })
  },
)
