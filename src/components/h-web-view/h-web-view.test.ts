import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { BuildConfig } from '@/config'
import { $navigate } from '@/utils'
import HWebView from './h-web-view.vue'

const own = new URL(BuildConfig.siteUrl).origin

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
