import { flushPromises, mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { $prompt } from '@/utils/prompt'
import { $upload } from '@/utils/upload'
import HImageUploader from './h-image-uploader.vue'

const files = (...paths: string[]) => paths.map(path => ({ path }))

test.each([
  ['one', 3, files('a', 'b'), { path: 'c' }, files('a', 'b', 'c')],
  ['several', 9, files('a'), files('b', 'c'), files('a', 'b', 'c')],
  ['none', 9, files('a'), undefined, undefined],
])('adds what was sent: %s', async (_, number, value, sent, result) => {
  const file = vi.spyOn($upload, 'file').mockResolvedValue(sent as never)
  const uploader = mount(HImageUploader, { props: { value, number } })
  await uploader.get('button').trigger('click')
  await flushPromises()
  expect(file).toHaveBeenCalledWith('image', number - value.length)
  expect(uploader.emitted('input')?.[0]?.[0]).toEqual(result)
})

test('removes a picture after a question', async () => {
  const answer = { confirm: false, cancel: true, errMsg: '' }
  const ask = vi.spyOn($prompt, 'modal').mockResolvedValue(answer)
  const uploader = mount(HImageUploader, { props: { value: files('a', 'b'), number: 2 } })
  const remove = async () => {
    await uploader.get('.van-uploader__preview-delete').trigger('click')
    await flushPromises()
  }
  await remove()
  expect(uploader.emitted('input')).toBeUndefined()
  ask.mockResolvedValue({ ...answer, confirm: true })
  await remove()
  expect(uploader.emitted('input')).toEqual([[files('b')]])
})
