import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'
import HTextareaModal from './h-textarea-modal.vue'

function open(props: InstanceType<typeof HTextareaModal>['$props'], muted = false) {
  session.hold({ id: 2, token: 'mine' })
  vi.spyOn(api.user, 'isPublishLock').mockResolvedValue({ msg: 1, data: muted })
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  const order: unknown[] = []
  const popup = mount(HTextareaModal, {
    props: {
      visible: true,
      ...props,
      onInput: text => order.push(['input', text]),
      'onUpdate:visible': visible => order.push(['visible', visible]),
      onChange: () => order.push('change'),
    },
    global: { plugins: [createPinia()] },
  })
  return { popup, order, toast, submit: () => popup.get('.h-button').trigger('click').then(flushPromises) }
}

test('gives the typed text, then closes, then tells', async () => {
  const { popup, order, submit } = open({ value: '旧' })
  await popup.get('textarea').setValue('新的回复')
  await submit()
  expect(order).toEqual([['input', '新的回复'], ['visible', false], 'change'])
})

test('closing empties the bound text', async () => {
  const { popup, order } = open({ value: '旧' })
  await popup.get('[aria-label=关闭]').trigger('click')
  expect(order).toEqual([
    ['input', ''],
    ['visible', false],
  ])
})

test('a muted user keeps the text and is told, unless it publishes nothing', async () => {
  const { popup, order, toast, submit } = open({ value: '一段话' }, true)
  await submit()
  expect(toast).toHaveBeenCalledWith('您已被禁言！')
  expect(order).toEqual([])
  expect(popup.get('textarea').element.value).toBe('一段话')
  await popup.setProps({ allMute: true })
  await submit()
  expect(order).toHaveLength(3)
})
