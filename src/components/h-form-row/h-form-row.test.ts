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
