/*
 * Checks what the prompts hand to the platform: a modal goes to the current page, a toast into
 * shared feedback state. A fake page records the modal's options and confirms at once, so the
 * tests can compare the complete options and the order of steps.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { feedback } from '@/platform/feedback'
import { pages, type ModalOptions, type Page } from '@/platform/pages'
import { $navigate } from './navigate'
import { $prompt } from './prompt'

const showModal = vi.fn(async (_: ModalOptions) => ({ confirm: true, cancel: false, errMsg: 'showModal:ok' }))

beforeEach(() => {
  feedback.toast = null
  showModal.mockClear()
  // Changes the array in place, because the platform module holds the same one.
  pages.splice(0, pages.length, { modal: { showModal } } as unknown as Page)
})

const record = { content: '余额不足', showCancel: true, cancelText: '取消支付' }

// A boolean in second place is taken as `showCancel`, and null there falls back to the default. A
// given record passes unchanged, as its content does not contain 取消.
test.each([
  [['确定退出?'], { content: '确定退出?', title: '提示', showCancel: true }],
  [['确定取消订单?'], { content: '确定取消订单?', title: '提示', showCancel: true, cancelText: '不取消' }],
  [['已退出', false], { content: '已退出', title: '提示', showCancel: false }],
  [['已退出', null, false], { content: '已退出', title: '提示', showCancel: false }],
  [['请重试', '失败', null], { content: '请重试', title: '失败', showCancel: true }],
  [[null, '失败', false], { content: '', title: '失败', showCancel: false }],
  [[record], record],
] as [Parameters<typeof $prompt.modal>, ModalOptions][])('asks with %j', async (given, shown) => {
  expect((await $prompt.modal(...given)).confirm).toBe(true)
  expect(showModal).toHaveBeenCalledWith(shown)
})

test('a toast blocks touches unless told not to; without a text there is none', () => {
  $prompt.toast('保存成功')
  // Four characters would give 600 ms, so the minimum of 1500 holds.
  expect(feedback.toast).toEqual({ title: '保存成功', icon: 'none', duration: 1500, mask: true })
  // Options given as an object keep their own fields; not even the success icon is added.
  $prompt.success({ title: '好', duration: 3000, mask: false })
  expect(feedback.toast).toEqual({ title: '好', duration: 3000, mask: false })
  feedback.toast = null
  $prompt.toast(undefined)
  expect(feedback.toast).toBeNull()
})

test('an error is told before the page is left', async () => {
  const back = vi.spyOn($navigate, 'back').mockResolvedValue()
  const closed = $prompt.error()
  // The modal is awaited first, so leaving cannot have begun when the call returns.
  expect(back).not.toHaveBeenCalled()
  await closed
  expect(showModal).toHaveBeenCalledWith({
    content: '您访问的页面发生错误，请重试',
    title: '提示',
    showCancel: false,
  })
  expect(back).toHaveBeenCalledOnce()
})
