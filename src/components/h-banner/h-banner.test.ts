import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { $prompt } from '@/utils/prompt'
import { $upload } from '@/utils/upload'
import HBanner from './h-banner.vue'

const picture = { imgUrls: 'a.png', isVideo: false }
const video = { imgUrls: 'cover.png', videoUrl: 'v.mp4', isVideo: true }

function place(banners: object[], answers: number[], props = {}) {
  const sheet = vi.spyOn($prompt, 'sheet')
  for (const answer of answers) sheet.mockResolvedValueOnce(answer)
  const file = vi.spyOn($upload, 'file').mockResolvedValue({ path: 'new', cover: 'still' })
  const banner = mount(HBanner, {
    props: { banners, isShowEdit: true, ...props },
    global: { plugins: [createPinia()] },
  })
  const tap = async (i: number) => {
    await banner.findAll('.slide')[i]!.trigger('click')
    await flushPromises()
  }
  return { banner, tap, file, sheet }
}

const newPicture = { id: 0, imgUrls: 'new', videoUrl: null, isVideo: false }
const newVideo = { id: 0, imgUrls: 'still', videoUrl: 'new', isVideo: true }

test.each([
  ['adds a picture', [picture], [0], 'image', [picture, newPicture]],
  ['adds a video beside others', [picture, video], [0, 1], 'video', [picture, video, newVideo]],
  ['replaces a picture', [picture, video], [1], 'image', [newPicture, video]],
  ['replaces a video', [video], [1], 'video', [newVideo]],
  ['deletes', [picture, video], [2], undefined, [video]],
])('%s', async (_, before, answers, kind, after) => {
  const { banner, tap, file } = place(before, answers)
  await tap(0)
  expect(file.mock.calls[0]?.[0]).toBe(kind)
  expect(banner.emitted()).toMatchObject({ 'update:banners': [[after]], change: [[after]] })
})

test('keeps the last slide', async () => {
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  const { banner, tap } = place([picture], [2])
  await tap(0)
  expect(toast).toHaveBeenCalledWith('请至少保留一张图片')
  expect(banner.emitted('change')).toBeUndefined()
})

test('tells a tap where nothing is to be previewed', async () => {
  const { banner, tap, sheet } = place([video, picture], [], { isShowEdit: false, isPreview: false })
  await tap(1)
  expect(banner.emitted('click')).toEqual([[picture, 1]])
  expect(sheet).not.toHaveBeenCalled()
})

test('the page count stays true when the slide in view was the last and is removed', async () => {
  const { banner } = place([picture, video], [], { isPaging: true })
  banner.getComponent({ name: 'van-swipe' }).vm.$emit('change', 1)
  await flushPromises()
  expect(banner.get('.paging').text()).toBe('2/2')
  await banner.setProps({ banners: [picture] })
  expect(banner.get('.paging').text()).toBe('1/1')
})
