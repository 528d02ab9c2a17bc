import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { api } from '@/api'
import { PAGE, pages, type Page } from '@/platform/pages'
import { $cache } from '@/utils/cache'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'
import SignInByLink from './h5-auto.vue'
import SignIn from './index.vue'
import Register from './register.vue'

const account = { id: 5, token: 't', phone: '13800000001', defaultPage: 1 }
const toast = vi.fn()
const launch = vi.fn()
const back = vi.fn()

beforeEach(() => {
  setActivePinia(createPinia())
  for (const spy of [toast, launch, back]) spy.mockReset()
  vi.spyOn($prompt, 'toast').mockImplementation(toast)
  vi.spyOn($navigate, 'launch').mockImplementation(launch)
  vi.spyOn($navigate, 'back').mockImplementation(back)
  $cache.clear()
  session.hold(null)
})

function open(page: Component, query = {}) {
  const entry = { hooks: {}, called: { load: [query] } } as unknown as Page
  pages.splice(0, Infinity, entry)
  return mount(page, { global: { provide: { [PAGE as symbol]: entry } } })
}

const CONSENT = '请先阅读并同意《服务协议》和《隐私政策》'

/** Fills the fields in their order on the screen and taps the main button. */
async function submit(page: Component, agreed: boolean, byCode: boolean, ...texts: string[]) {
  const view = open(page)
  if (byCode) await view.get('.mode').trigger('click')
  const fields = view.findAll('input').filter(field => !byCode || field.isVisible())
  for (const [i, text] of texts.entries()) await fields[i]!.setValue(text)
  if (agreed) await view.get('[role=checkbox]').trigger('click')
  await view.get('.h-button').trigger('click')
  await flushPromises()
  return toast.mock.calls.at(-1)?.[0]
}

test.each([
  [false, false, ['', ''], CONSENT],
  [true, false, ['', ''], '手机号不能为空'],
  [true, false, ['138', ''], '密码不能为空'],
  [true, false, ['138', '12345'], '请输入6-12位字符的密码'],
  [true, false, ['138', '1234567890123'], '请输入6-12位字符的密码'],
  [true, false, ['138', '123456'], '密码错误'],
  [true, false, ['138', '123456789012'], '密码错误'],
  [true, true, ['138', ''], '手机验证码不能为空'],
  [true, true, ['138', '1234'], '验证码错误'],
])('sign-in with consent %s, by code %s and %o says %s', async (agreed, byCode, texts, said) => {
  vi.spyOn(api.user, 'loginWithAccount').mockResolvedValue({ msg: 0, msbox: '密码错误' })
  vi.spyOn(api.user, 'loginWithPhone').mockResolvedValue({ msg: 0, msbox: '验证码错误' })
  expect(await submit(SignIn, agreed, byCode, ...texts)).toBe(said)
})

test.each([
  [false, ['138', '1234', 'secret', 'secret'], CONSENT],
  [true, ['', '', '', ''], '手机号不能为空'],
  [true, ['138', '', '', ''], '手机验证码不能为空'],
  [true, ['138', '1234', 'short', 'short'], '请输入6-12位字符的密码'],
  [true, ['138', '1234', 'secret', ''], '确认密码不能为空'],
  [true, ['138', '1234', 'secret', 'Secret'], '两次密码输入不一致'],
])('registration with consent %s and %o says %s', async (agreed, texts, said) => {
  const send = vi.spyOn(api.user, 'loginWithPhone')
  expect(await submit(Register, agreed, false, ...texts)).toBe(said)
  expect(send).not.toHaveBeenCalled()
})

test.each([
  [{}, true, account, '参数不能为空'],
  [{ phone: '13800000001', code: '1' }, false, account, undefined],
  [{ phone: '13800000001', code: '1' }, true, { msg: 0, msbox: '验证码错误' }, '验证码错误'],
  [{ phone: '13800000001', code: '1' }, true, '<html>', ''],
  [{ phone: '13800000001', code: '1' }, true, null, '操作失败，请重试'],
])('a link with %o, agreed to: %s, answered %o, signs nobody in', async (query, confirm, reply, said) => {
  vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm, cancel: !confirm, errMsg: '' })
  const error = vi.spyOn($prompt, 'error').mockResolvedValue()
  const send = vi.spyOn(api.user, 'loginWithPhone')
  if (reply) send.mockResolvedValue(reply as never)
  else send.mockRejectedValue(new Error('offline'))
  open(SignInByLink, query)
  await vi.waitFor(() => expect(error.mock.calls.length + back.mock.calls.length).toBe(1))
  expect(error.mock.calls[0]?.[0]).toBe(said)
  expect(session.user).toBeNull()
})

test('a link that the user agrees to signs her in for good', async () => {
  vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
  vi.spyOn(api.user, 'loginWithPhone').mockResolvedValue(account as never)
  open(SignInByLink, { phone: account.phone, code: '1234' })
  await flushPromises()
  expect([session.stored(), $cache.get('phone')]).toEqual([account, account.phone])
  expect(launch.mock.calls).toEqual([['/pages/index/index']])
})

test('whoever leaves before the answer is signed in, and stays where she is', async () => {
  let answer!: (reply: never) => void
  vi.spyOn(api.user, 'loginWithAccount').mockReturnValue(new Promise(resolve => (answer = resolve)))
  await submit(SignIn, true, false, '138', 'secret')
  pages.splice(0, Infinity, {} as Page)
  answer(account as never)
  await flushPromises()
  expect(session.stored()).toEqual(account)
  expect([launch.mock.calls, back.mock.calls]).toEqual([[], []])
})
