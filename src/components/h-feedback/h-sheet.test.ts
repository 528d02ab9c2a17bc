import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { nextTick } from 'vue'
import { feedback, showSheet } from '@/platform/feedback'
import { openTestPage } from '../../../tests/page'
import HSheet from './h-sheet.vue'

test('choices go with the page that they are about', async () => {
  openTestPage({ render: () => null })
  const choice = showSheet(['回复', '举报'])
  mount(HSheet)
  openTestPage({ render: () => null })
  await nextTick()
  expect(feedback.sheet).toBeNull()
  expect(await choice).toBeNull()
})
