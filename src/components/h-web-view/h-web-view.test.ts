import { mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { BuildConfig } from '@/config'
import { $navigate } from '@/utils'
import HWebView from './h-web-view.vue'

const own = new URL(BuildConfig.siteUrl).origin

afterEach(() => void vi.useRealTimers())

test('hands on what the own pages in its frame post, and opens pages for them', () => {
  const open = vi.spyOn($navigate, 'nav').mockImplementation(() => {})
  const view = mount(HWebView, { props: { url: `${own}/m/#/pweditor2` }, attachTo: document.body })
  const frame = view.get('iframe').element.contentWindow
  const post = (data: unknown, origin = own, source: Window | null = frame) =>
    window.dispatchEvent(new MessageEvent('message', { data, origin, source }))

  post({ message: { category: '家训' } })
  expect(view.emitted('message')).toEqual([[[{ category: '家训' }]]])
  post({ message: 1, open: '/mine/address/index' }, 'https://elsewhere.example')
  post({ message: 1, open: '/mine/address/index' }, own, window)
  post('text')
  post({ open: '/pages/account/h5-auto?phone=1' })
  expect([view.emitted('message')?.length, open.mock.calls.length]).toEqual([1, 0])
  post({ open: '/mine/address/index' })
  expect(open).toHaveBeenCalledWith('/mine/address/index')

  view.unmount()
  post({ open: '/mine/address/index' })
  expect(open).toHaveBeenCalledTimes(1)
})

test('shuts pages of others off from the app, and shows no address that is no web page', () => {
  const open = vi.spyOn($navigate, 'nav').mockImplementation(() => {})
  const show = (url: string) => mount(HWebView, { props: { url, foreign: true }, attachTo: document.body })
  const sandbox = (url: string) => show(url).find('iframe').attributes('sandbox')

  expect(sandbox('https://vr.example/scene')).toBe('allow-scripts allow-pointer-lock allow-same-origin')
  expect(sandbox(`${window.location.origin}/uploads/a.html`)).toBe('allow-scripts allow-pointer-lock')
  expect(show('javascript:alert(1)').find('iframe').exists()).toBe(false)

  const view = show(`${own}/vr/village`)
  const source = view.get('iframe').element.contentWindow
  window.dispatchEvent(
    new MessageEvent('message', { data: { open: '/mine/address/index' }, origin: own, source }),
  )
  expect(open).not.toHaveBeenCalled()
})

test('a page that does not come says so, until it has come after all', async () => {
  vi.useFakeTimers()
  const view = mount(HWebView, { props: { url: 'https://vr.example/scene', foreign: true } })
  expect(view.get('[role=status]').text()).toBe('正在打开')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(view.get('[role=status]').text()).toContain('请检查网络')
  await view.get('iframe').trigger('load')
  expect(view.find('[role=status]').exists()).toBe(false)
})
