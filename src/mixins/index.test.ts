import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi, type MockInstance } from 'vitest'
import { shallowReactive } from 'vue'
import { api } from '@/api'
import { feedback } from '@/platform/feedback'
import { PAGE, pages, type Page } from '@/platform/pages'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import { session } from '@/utils/session'
import { usePage } from '.'

let redirect: MockInstance<typeof $navigate.redirect>
let error: MockInstance<typeof $prompt.error>
const settled = () => new Promise(resolve => setTimeout(resolve))

/** The page on the screen. */
function open() {
  const page = shallowReactive({ loading: true, hooks: {}, told: {} }) as unknown as Page
  pages.push(page)
  let taken!: ReturnType<typeof usePage>
  mount(
    { setup: () => ((taken = usePage()), () => null) },
    { global: { provide: { [PAGE as symbol]: page } } },
  )
  return taken
}

beforeEach(() => {
  redirect = vi.spyOn($navigate, 'redirect').mockImplementation(() => {})
  error = vi.spyOn($prompt, 'error').mockResolvedValue()
  setActivePinia(createPinia())
  session.hold({ id: 2, token: 't' })
  feedback.toast = null
  pages.length = 0
})

test('a family page gets the client of the lineage that the server settled', async () => {
  vi.spyOn(api.project, 'auth').mockResolvedValue({ msg: 1, data: { projectId: 5, clanId: 9 } } as never)
  const page = open()
  expect(await page.projectAuth('5')).toMatchObject({ projectId: 5, clanId: 9 })
  expect(page.api.value).toMatchObject({ projectId: 5, clanId: 9 })
})

test.each([
  ['refused', () => Promise.resolve({ msg: 0, msbox: '没有权限' }), 1, 0],
  ['not answered', () => Promise.reject(new Error('no answer')), 0, 1],
])('a family page that is %s goes no further', async (_, answer, redirects, errors) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(api.project, 'auth').mockImplementation(answer as never)
  const goesOn = vi.fn()
  void open().projectAuth(5).then(goesOn)
  await settled()
  expect([redirect.mock.calls.length, error.mock.calls.length]).toEqual([redirects, errors])

  // Once the user has gone back, the page below must not pay for it.
  void open().projectAuth(5).then(goesOn)
  pages.pop()
  await settled()
  expect([redirect.mock.calls.length, error.mock.calls.length]).toEqual([redirects, errors])
  expect(goesOn).not.toHaveBeenCalled()
})
