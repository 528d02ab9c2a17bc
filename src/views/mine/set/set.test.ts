import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import { $cache, $prompt } from '@/utils'
import { session } from '@/utils/session'
import AlterPhone from './alter-phone.vue'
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

test('the next sign-in begins with the new number', async () => {
  setActivePinia(createPinia())
  session.hold({ id: 2, token: 't', phone: '13700000001' })
  vi.spyOn(api.user, 'changePhone').mockResolvedValue({ msg: 1, data: null })
  vi.spyOn(api.user, 'check').mockRejectedValue(new Error('no answer'))
  const view = mount(AlterPhone)
  const typed = ['13700000001', '13700000002', '123456']
  for (const [i, input] of view.findAll('input').entries()) await input.setValue(typed[i])
  await view
    .findAll('button')
    .find(button => button.text() === '确认修改')!
    .trigger('click')
  await flushPromises()
  expect($cache.get('phone')).toBe('13700000002')
})
