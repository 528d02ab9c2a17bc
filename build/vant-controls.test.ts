import { mount } from '@vue/test-utils'
import * as vant from 'vant/es'
import { afterEach, expect, test, vi } from 'vitest'
import { defineComponent, h, nextTick, type Component } from 'vue'
import { leave } from '@/platform/leaving'
import '@/platform/popups'
import { vantResolver } from './vant-controls'

const open = (component: Component, props = {}) => mount(component, { props: { show: true, ...props } })
let control: ReturnType<typeof open>
afterEach(() => control.unmount())

/** Takes a step of the way back, and tells whether it closed the page. */
async function closesPage() {
  const closePage = vi.fn()
  leave(closePage)
  await nextTick()
  return closePage.mock.calls.length > 0
}

test.each(['Popup', 'ActionSheet', 'Dialog', 'ImagePreview', 'Popover'] as const)(
  'the way back closes %s before the page',
  async name => {
    // A page gets these files with the control. The imports above do the same here.
    const found = await vantResolver().resolve(`Van${name}`)
    expect(found).toMatchObject({ name, sideEffects: [expect.anything(), '@/platform/popups'] })

    control = open(vant[name] as Component)
    await nextTick()
    expect(await closesPage()).toBe(false)
    await vi.waitFor(() => expect(control.emitted('update:show')).toEqual([[false]]))
    await control.setProps({ show: false })
    expect(await closesPage()).toBe(true)
  },
)

test('a popup may refuse to close, and does not follow the history by itself', async () => {
  const beforeClose = vi.fn(() => false)
  control = open(vant.Popup, { beforeClose, closeOnPopstate: true })
  expect(await closesPage()).toBe(false)
  expect(beforeClose).toHaveBeenCalledTimes(1)
  dispatchEvent(new PopStateEvent('popstate'))
  expect(beforeClose).toHaveBeenCalledTimes(1)
  expect(control.emitted('update:show')).toBeUndefined()
})

test('the styles of every component that draws only a popup reach it', () => {
  const Sheet = defineComponent({ __scopeId: 'data-v-sheet', render: () => h(vant.Popup, { show: true }) })
  control = open(defineComponent({ __scopeId: 'data-v-page-sheet', render: () => h(Sheet) }))
  expect(control.get('.van-popup').attributes()).toMatchObject({
    'data-v-sheet': '',
    'data-v-page-sheet': '',
  })
})
