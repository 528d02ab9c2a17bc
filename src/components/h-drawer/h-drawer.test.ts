import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import HDrawer from './h-drawer.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function place(props: InstanceType<typeof HDrawer>['$props'] = {}) {
  const drawer = mount(HDrawer, {
    props,
    slots: { default: '选择类型' },
    global: { stubs: { transition: false } },
  })
  return {
    drawer,
    wait: (ms: number) => vi.advanceTimersByTimeAsync(ms),
    present: () => drawer.text() === '选择类型',
    tapMask: () => drawer.get('.van-overlay').trigger('click'),
  }
}

test('comes at once and stays until it has slid out', async () => {
  const { drawer, wait, present } = place()
  expect(present()).toBe(false)
  await drawer.setProps({ visible: true })
  expect(present()).toBe(true)
  await drawer.setProps({ visible: false })
  await wait(299)
  expect(present()).toBe(true)
  await wait(1)
  expect(present()).toBe(false)
})

test('a new opening cancels what an earlier closing had planned', async () => {
  const { drawer, wait, present, tapMask } = place({ visible: true })
  await wait(100)
  await drawer.setProps({ visible: false })
  await wait(50)
  await drawer.setProps({ visible: true })
  await wait(1000)
  expect(present()).toBe(true)

  await tapMask()
  await drawer.setProps({ visible: false })
  await drawer.setProps({ visible: true })
  await wait(1000)
  expect(present()).toBe(true)
  expect(drawer.emitted('close')).toBeUndefined()
})

test('a tap on the dimmed page closes it once, where that is allowed', async () => {
  const { drawer, wait, present, tapMask } = place({ visible: true, maskClose: false })
  await wait(100)
  await tapMask()
  await wait(1000)
  expect(present()).toBe(true)

  await drawer.setProps({ maskClose: true })
  await tapMask()
  await tapMask()
  await wait(200)
  expect(present()).toBe(false)
  expect(drawer.emitted()).toMatchObject({ close: [[]], 'update:visible': [[false]] })
})
