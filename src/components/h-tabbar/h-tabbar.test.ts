import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { beforeEach, expect, test, vi, type MockInstance } from 'vitest'
import { api } from '@/api'
import { pages, type Page } from '@/platform/pages'
import { $cache } from '@/utils/cache'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import HTabbar from './h-tabbar.vue'

let launch: MockInstance<typeof $navigate.launch>
beforeEach(() => {
  launch = vi.spyOn($navigate, 'launch').mockImplementation(() => {})
  $cache.set('surname-first-name', '陈')
})

async function pick(text: string, active = 'mine/index') {
  const bar = mount(HTabbar, { props: { active }, global: { plugins: [createPinia()] } })
  const tab = bar.findAll('[role=tab]').find(found => found.text() === text)
  await tab!.trigger('click')
  await flushPromises()
}

test('opens a main page in place of the whole stack', async () => {
  for (const tab of ['Tavo', '寻根', '发现', '我的']) await pick(tab)
  expect(launch.mock.calls.flat()).toEqual(['/pages/index/index', '/seekroot/index', '/find/index'])
})

test('asks for the hall of the surname that was chosen, and forgets it once there is one', async () => {
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  const check = vi.spyOn(api.surname, 'check').mockResolvedValueOnce({ msg: 0, msbox: '查询失败' })
  await pick('Mobrin')
  check.mockResolvedValueOnce({ msg: 1, data: null })
  await pick('Mobrin')
  expect(toast.mock.calls.flat()).toEqual(['查询失败', '无法跳转'])
  expect(launch).not.toHaveBeenCalled()

  check.mockResolvedValueOnce({ msg: 1, data: { id: 7, isNew: true, isDefault: false } })
  await pick('Mobrin')
  expect($cache.get('surname-init-modal')).toBeUndefined()
  check.mockResolvedValueOnce({ msg: 1, data: { id: 8, isNew: false, isDefault: true } })
  await pick('Mobrin')
  expect(check.mock.calls.flat()).toEqual(['陈', '陈', '陈', undefined])
  expect(launch.mock.calls.flat()).toEqual(['/surname/v2/index?id=7', '/surname/index?id=8'])
  expect([$cache.get('surname-init-modal'), $cache.get('surname-init-modal')]).toEqual([1, undefined])
})

test.each([
  { hall: "another surname's hall", id: 9, isDefault: false, leads: ['/surname/v2/index?id=7'] },
  { hall: "the user's own hall", id: 7, isDefault: false, leads: [] },
  { hall: 'the hall that somebody without a surname has opened', id: 9, isDefault: true, leads: [] },
])('from $hall the same tab leads to $leads', async ({ id, isDefault, leads }) => {
  vi.spyOn(api.surname, 'check').mockResolvedValue({ msg: 1, data: { id: 7, isNew: true, isDefault } })
  pages[0] = { fullPath: `/surname/v2/index?id=${id}` } as Page
  await pick('Mobrin', 'pages/mobrin/index')
  expect(launch.mock.calls.flat()).toEqual(leads)
})

test('a late answer leaves the page alone that a message has opened meanwhile', async () => {
  const hall = { msg: 1, data: { id: 7, isNew: true, isDefault: false } } as const
  vi.spyOn(api.surname, 'check').mockImplementation(async () => {
    pages.push({} as Page)
    return hall
  })
  await pick('Mobrin')
  expect(launch).not.toHaveBeenCalled()
})
