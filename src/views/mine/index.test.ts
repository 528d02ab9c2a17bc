import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import { useUserStore } from '@/store/modules/user'
import type { BaseInfo } from '@/types/user'
import { session } from '@/utils/session'
import Mine from './index.vue'

setActivePinia(createPinia())
useUserStore()

test('the page shows the held user while the server is silent, and follows a change of account', async () => {
  const answers: ((reply: { msg: 1; data: BaseInfo }) => void)[] = []
  vi.spyOn(api.user2, 'getBaseInfo').mockImplementation(() => new Promise(done => answers.push(done)))
  const page = mount(Mine, { global: { stubs: { HTabbar: true } } })
  const name = () => page.get('.name').text()
  expect(name()).toBe('点击登录')

  session.login({ id: 7, token: 'mine', nickName: '陈晓岚', phone: '13700000001' })
  await flushPromises()
  expect(name()).toBe('陈晓岚')
  // All of it was changed on another phone.
  const changed = { id: 7, nickName: '晓岚奶奶', photo: '/new.png', phone: '13700000002' }
  answers[0]!({ msg: 1, data: changed as BaseInfo })
  await flushPromises()
  expect(name()).toBe('晓岚奶奶')
  expect(session.stored()).toEqual({ ...changed, token: 'mine' })

  session.login({ id: 8, token: 'theirs', nickName: '陈文渊' })
  await flushPromises()
  expect(name()).toBe('陈文渊')
  session.hold({ id: 1, token: 'guest' })
  answers[1]!({ msg: 1, data: { id: 8, nickName: '陈文渊' } as BaseInfo })
  await flushPromises()
  expect(name()).toBe('点击登录')
})
