import { flushPromises, mount } from '@vue/test-utils'
import { beforeAll, expect, test, vi } from 'vitest'
import surname from '@/api/surname'
import { $prompt } from '@/utils/prompt'
import { signInSample, useLocalServer } from '../../../tests/local'
import HSurnameIndexed from './h-surname-indexed.vue'

const server = useLocalServer()
beforeAll(() => void signInSample(server))

async function open() {
  const picker = mount(HSurnameIndexed, { props: { visible: true, isPopup: false } })
  await vi.waitFor(() => picker.get('section'))
  return picker
}

test('"全部" comes first, then every surname, then the letters', async () => {
  const picker = await open()
  const [first, ...letters] = picker
    .findAll('section')
    .map(section => section.findAll('.tiles button').map(tile => tile.text()))
  expect(first).toEqual(['全部', ...letters.flat()])
  expect(picker.findAll('.van-sidebar-item').map(item => item.text())).toEqual(
    picker.findAll('h3').map(head => head.text()),
  )
  await picker.get('.tiles button').trigger('click')
  expect(picker.emitted()).toMatchObject({
    change: [[{ id: undefined, name: '全部', index: 0 }]],
    'update:visible': [[false]],
  })
})

test('a typed surname counts only when the list has it', async () => {
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  const picker = await open()
  const confirm = async (text: string) => {
    await picker.get('input').setValue(text)
    await picker.get('form').trigger('submit')
  }
  for (const text of [' ', '欧阳 ', '全部']) await confirm(text)
  expect(toast.mock.calls).toEqual([['请输入姓氏'], ['没有此姓氏'], ['没有此姓氏']])
  expect(picker.emitted('update:visible')).toBeUndefined()
  await confirm('欧阳')
  expect(picker.emitted('change')).toEqual([[{ id: -1, name: '欧阳', index: 0 }]])
  expect(picker.get('input').element.value).toBe('')
})

test('a failed list can be tried again', async () => {
  vi.spyOn(surname, 'groupList').mockResolvedValueOnce({ msg: 0, msbox: '忙' })
  const picker = mount(HSurnameIndexed, { props: { visible: true, isPopup: false } })
  await flushPromises()
  expect(picker.find('section').exists()).toBe(false)
  await picker.get('.h-load-failed').trigger('click')
  await vi.waitFor(() => picker.get('section'))
})
