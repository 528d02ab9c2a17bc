import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { $upload } from '@/utils/upload'
import HMemberPhotoEdit from './h-member-photo-edit.vue'

/** Cuts out a picture that tells the frame's height. */
const HCropper = defineComponent({
  name: 'HCropper',
  inheritAttrs: false,
  props: { url: { type: String, default: '' }, height: { type: Number, default: 0 } },
  emits: ['confirm', 'cancel', 'change'],
  setup(props, { emit, expose }) {
    const onConfirm = () => emit('confirm', { path: cut(props.height) })
    expose({ imageLoad: () => {}, onConfirm })
    return () => props.url && h('button', { class: 'cut', onClick: onConfirm })
  },
})
const cut = (height: number) => `data:text/plain,${height}`

beforeEach(() => {
  vi.useFakeTimers()
  globalThis.qarvelMedia = { pick: async () => [new Blob(['x'])] }
})
afterEach(() => {
  vi.useRealTimers()
  globalThis.qarvelMedia = undefined
})

const portraits = { photo: 'old-square.png', printPhoto: 'old-long.png' }
const open = (props: object = {}) =>
  mount(HMemberPhotoEdit, {
    props: { visible: true, projectId: 7, ...portraits, ...props },
    global: { stubs: { HCropper } },
  })

async function cutBoth(editor: ReturnType<typeof open>) {
  await editor.get('button.tile').trigger('click')
  await flushPromises()
  await editor.get('.cut').trigger('click')
  await vi.advanceTimersByTimeAsync(300)
  expect(editor.find('.cut').exists()).toBe(false)
}
const submit = async (editor: ReturnType<typeof open>) => {
  await editor.get('.h-button').trigger('click')
  await flushPromises()
}

test('one picture gives both portraits, and only a refused one is sent again', async () => {
  const answers = [{ msg: 1, data: 'square.png' }, undefined, { msg: 1, data: 'long.png' }]
  const photo = vi.spyOn($upload, 'photo').mockImplementation(async () => answers.shift() as never)
  const editor = open({ isCollect: true })
  await cutBoth(editor)
  await submit(editor)
  expect(editor.emitted('change')).toBeUndefined()
  await submit(editor)
  expect(photo.mock.calls).toEqual([
    [cut(295), 206, 7, 1, 0],
    [cut(413), 206, 7, 0, 0],
    [cut(413), 206, 7, 0, 0],
  ])
  expect(editor.emitted('change')).toEqual([[{ photo: 'square.png', printPhoto: 'long.png' }]])
  expect(editor.emitted('update:visible')).toEqual([[false]])
})

test('closing forgets what was cut out', async () => {
  const file = vi.spyOn($upload, 'file')
  const editor = open({ projectId: '' })
  await cutBoth(editor)
  await editor.get('.close').trigger('click')
  await editor.setProps({ visible: false })
  await editor.setProps({ visible: true })
  await submit(editor)
  expect(file).not.toHaveBeenCalled()
  expect(editor.emitted('change')).toEqual([[portraits]])
})
