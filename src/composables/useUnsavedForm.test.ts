/*
 * Checks when a page counts as holding text that would be lost. The forms register themselves
 * while a test page is set up, and `wouldLoseText` then tells whether leaving would cost
 * something. The tests cover a plain form, one whose fields rewrite their values when drawn, and
 * data read from a server.
 */
import { enableAutoUnmount, flushPromises } from '@vue/test-utils'
import { defineComponent, h, reactive, ref } from 'vue'
import { afterEach, expect, test, vi } from 'vitest'
import HFormRow from '@/components/h-form-row/h-form-row.vue'
import { wouldLoseText } from '@/platform/leaving'
import { $prompt } from '@/utils/prompt'
import { inTestPage, openTestPage } from '../../tests/page'
import { useUnsavedChanges } from './useUnsavedChanges'
import { useUnsavedForm } from './useUnsavedForm'
import { usePageLoad } from './usePageLoad'

enableAutoUnmount(afterEach)

test('what was typed holds the page until it is undone or sent', async () => {
  const form = reactive({ name: '', pictures: [] as string[] })
  const isOpen = ref(true)
  const { begin, mayClose } = inTestPage(() => useUnsavedForm(() => isOpen.value && form))
  const ask = vi.spyOn($prompt, 'modal')
  expect([wouldLoseText(), await mayClose()]).toEqual([false, true])

  form.pictures.push('a.png')
  expect(wouldLoseText()).toBe(true)
  // A closed sheet gives no form and so holds nothing, but its starting text is kept: opened
  // again, the picture counts as before.
  isOpen.value = false
  expect(wouldLoseText()).toBe(false)
  isOpen.value = true

  // Declining leaves the change in place. Confirming moves the starting point to the present text,
  // so the page is free although the picture is still in the form.
  for (const confirm of [false, true]) {
    ask.mockResolvedValueOnce({ confirm, cancel: !confirm, errMsg: '' })
    expect([await mayClose(), wouldLoseText()]).toEqual([confirm, !confirm])
  }
  form.name = '陈晓岚'
  begin()
  expect(wouldLoseText()).toBe(false)
})

test('a form that was only opened holds nothing, whatever its fields make of numbers and of what is missing', async () => {
  // Once drawn, the fields may turn these into an empty text and "2". Both states are compared as
  // `{"rank":"2"}`, so no change is seen.
  const form = reactive<Record<string, string | number | boolean | null>>({ hall: null, rank: 2 })
  const page = openTestPage(
    defineComponent(() => {
      useUnsavedForm(() => form)
      return () =>
        Object.keys(form).map(name =>
          h(HFormRow, { modelValue: form[name], 'onUpdate:modelValue': value => (form[name] = value!) }),
        )
    }),
  )
  await flushPromises()
  expect(wouldLoseText()).toBe(false)
  await page.get('input').setValue('颍川堂')
  expect(wouldLoseText()).toBe(true)
})

test('data that were read count from each reading, by the part that is typed', async () => {
  let visits = 0
  const page = inTestPage(() => {
    const opened = usePageLoad({ load: () => ({ note: '', visits: ++visits }) })
    useUnsavedChanges(opened, ({ note }) => note)
    return opened
  })
  await flushPromises()
  // Only `note` is compared, so a new count of visits does not hold the page.
  page.data.visits = 9
  expect(wouldLoseText()).toBe(false)
  page.data.note = '清明'
  expect(wouldLoseText()).toBe(true)
  await page.reload()
  await flushPromises()
  expect(wouldLoseText()).toBe(false)
})
