import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import type { Component } from 'vue'
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import { $cache, $navigate, $prompt } from '@/utils'
import { RequestError } from '@/utils/request'
import { session } from '@/utils/session'
import AlterPhone from './alter-phone.vue'
import Logout from './logout.vue'
import Settings from './set.vue'

test('clearing the cache forgets what pages remember, and nothing else', async () => {
  setActivePinia(createPinia())
  const cleared = [
    'seekroot-filter-info',
    'datetime_tab_value',
    'clan-book-history',
    'datetime_century_list',
    'datetime_dynasty_list',
    'phone',
    'surname-first-name',
  ]
  const kept = ['userInfo', 'clan-tree-last', 'clan-search-history', 'surname-init-modal']
  for (const key of [...cleared, ...kept]) $cache.set(key, 1)
  const left = () => [...cleared, ...kept].filter(key => $cache.get(key) === 1)
  const ask = vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: false, cancel: true, errMsg: '' })
  const toast = vi.spyOn($prompt, 'toast').mockReturnValue()
  const tap = async () => {
    await view
      .findAll('.van-cell')
      .find(cell => cell.text() === '清除缓存')!
      .trigger('click')
    await flushPromises()
  }

  const view = mount(Settings)
  await tap()
  expect(left()).toEqual([...cleared, ...kept])

  ask.mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
  await tap()
  expect(left()).toEqual(kept)
  expect(toast).toHaveBeenCalledExactlyOnceWith('清除缓存成功！')
})

/** A page for an account whose server answers what is given, after a call that got no answer. */
async function afterLoss(page: Component, typed: string[], button: string, answer: () => Promise<unknown>) {
  setActivePinia(createPinia())
  session.hold({ id: 2, token: 't', phone: '13700000001' })
  for (const call of ['changePhone', 'logout'] as const)
    vi.spyOn(api.user, call).mockRejectedValue(new RequestError('no answer'))
  vi.spyOn(api.user, 'check2').mockImplementation(answer as typeof api.user.check2)
  vi.spyOn(api.user, 'check').mockRejectedValue(new Error('no answer'))
  vi.spyOn(api.user, 'loginGuest').mockRejectedValue(new Error('no answer'))
  vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
  const told: unknown[] = []
  const view = mount(page, { global: { config: { errorHandler: error => void told.push(error) } } })
  for (const [i, input] of view.findAll('input').entries()) await input.setValue(typed[i])
  async function submit() {
    await view
      .findAll('button')
      .find(one => one.text() === button)!
      .trigger('click')
    await flushPromises()
  }
  await submit()
  return { view, told, submit }
}

test('a new number whose answer got lost is known by the account, and the next sign-in begins with it', async () => {
  const typed = ['13700000001', '13700000002', '123456']
  for (const phone of ['13700000001', '13700000002']) {
    $cache.remove('phone')
    const { view, told } = await afterLoss(AlterPhone, typed, '确认修改', async () => ({
      msg: 1,
      data: { id: 2, phone },
    }))
    const isChanged = phone === typed[1]
    expect([view.text().includes('更换成功'), told.length]).toEqual([isChanged, isChanged ? 0 : 1])
    expect($cache.get('phone')).toBe(isChanged ? phone : undefined)
  }

  // The server can be asked only after the next try, in which the old number is wrong.
  const silent = () => Promise.reject(new RequestError('no answer'))
  const { view, submit } = await afterLoss(AlterPhone, typed, '确认修改', silent)
  vi.mocked(api.user.changePhone).mockResolvedValue({ msg: 0, msbox: '原号码与绑定号码不一致！' })
  vi.mocked(api.user.check2).mockResolvedValue({ msg: 1, data: { id: 2, token: 't', phone: typed[1] } })
  await submit()
  expect(view.text()).toContain('更换成功')
})

test('an account that the server knows no more after a lost answer is closed', async () => {
  const launch = vi.spyOn($navigate, 'launch').mockReturnValue()
  const known = async () => ({ msg: 1, data: { id: 2 } })
  expect((await afterLoss(Logout, ['123456'], '注销', known)).told).toHaveLength(1)
  expect([launch.mock.calls.length, session.hasLogin]).toEqual([0, true])
  const gone = () => Promise.reject(new RequestError('not signed in', 401))
  expect((await afterLoss(Logout, ['123456'], '注销', gone)).told).toEqual([])
  expect([launch.mock.calls.length, session.hasLogin]).toEqual([1, false])
})
