import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { defineComponent, h, nextTick, reactive } from 'vue'
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import { wouldLoseText } from '@/platform/leaving'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'
import { openTestPage } from '../../../tests/page'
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

test('closing empties the bound text, after a question where something would be lost', async () => {
  const ask = vi.spyOn($prompt, 'modal')
  const { popup, order } = open({ value: '' })
  const close = () => popup.get('[aria-label=关闭]').trigger('click').then(flushPromises)
  await popup.get('textarea').setValue('新的回复')
  ask.mockResolvedValueOnce({ confirm: false, cancel: true, errMsg: '' })
  await close()
  expect(order).toEqual([])
  ask.mockResolvedValueOnce({ confirm: true, cancel: false, errMsg: '' })
  await close()
  const closed = [
    ['input', ''],
    ['visible', false],
  ]
  expect(order).toEqual(closed)

  // A text that the form holds already is not lost, so nothing is asked.
  const filled = open({ value: '漳州市', allMute: true })
  await filled.popup.get('[aria-label=关闭]').trigger('click').then(flushPromises)
  expect(filled.order).toEqual(closed)
  expect(ask).toHaveBeenCalledTimes(2)
})

test('a text that shall be published holds the page until it is sent', async () => {
  const bound = reactive({ visible: true, value: '', onInput: (text: string) => (bound.value = text) })
  const page = openTestPage(defineComponent(() => () => h(HTextareaModal, bound)))
  await page.get('textarea').setValue('节哀')
  expect(wouldLoseText()).toBe(true)
  // Under way, and back after a refusal.
  for (const visible of [false, true]) {
    Object.assign(bound, { visible, value: '节哀' })
    await nextTick()
    expect(wouldLoseText()).toBe(true)
  }
  Object.assign(bound, { visible: false, value: '' })
  await nextTick()
  expect(wouldLoseText()).toBe(false)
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
