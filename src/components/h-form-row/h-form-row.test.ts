import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import HFormRow from './h-form-row.vue'

test('a field keeps having no value until somebody types one', async () => {
  const row = mount(HFormRow, { props: { modelValue: null, label: '堂号' } })
  expect(row.emitted('update:modelValue')).toBeUndefined()
  await row.get('input').setValue('颍川堂')
  expect(row.emitted('update:modelValue')).toEqual([['颍川堂']])
})

test('a phone number is taken as it is stored, however it is typed, and an older one opens as it is', async () => {
  const props = { modelValue: '0596-6688123', label: '联系电话' }
  const row = mount(HFormRow, { props, attrs: { type: 'tel' } })
  expect(row.emitted('update:modelValue')).toBeUndefined()
  await row.get('input').setValue('+86 138-0000-0001')
  expect(row.emitted('update:modelValue')).toEqual([['13800000001']])
})

test('a text that was stored longer than one may type stays whole, and can be mended', async () => {
  const row = mount(HFormRow, {
    props: { modelValue: '', 'onUpdate:modelValue': text => row.setProps({ modelValue: text }) },
    attrs: { maxlength: '3' },
  })
  const { element } = row.get('input')
  const type = async (text: string) => {
    await row.get('input').setValue(text)
    return element.value
  }
  await row.setProps({ modelValue: '陈启明、陈志远' })
  expect(element.value).toBe('陈启明、陈志远')
  expect(await type('陈启明、')).toBe('陈启明、')
  expect(await type('陈启明、陈志强')).toBe('陈启明、陈志强')

  await row.setProps({ modelValue: '陈启明' })
  expect(await type('陈启明、')).toBe('陈启明')
})
