import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import HBottomSheet from './h-bottom-sheet.vue'

enableAutoUnmount(afterEach)

test('a tap beside the panel closes it, but not the second of the two that opened it', async () => {
  const view = mount(HBottomSheet, {
    props: { visible: false },
    global: { stubs: { transition: false } },
    attachTo: document.body,
  })
  await view.setProps({ visible: true })
  const shade = document.querySelector<HTMLElement>('.van-overlay')!
  shade.click()
  expect(view.emitted('update:visible')).toBeUndefined()
  await vi.waitFor(() => expect(view.emitted('opened')).toBeDefined())
  shade.click()
  await vi.waitFor(() => expect(view.emitted('update:visible')).toEqual([[false]]))
})
