import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, expectTypeOf, test, vi } from 'vitest'
import { h, shallowReactive } from 'vue'
import { api } from '@/api'
import HPageBody from '@/components/h-page-body/h-page-body.vue'
import { feedback } from '@/platform/feedback'
import { loadRareCharacters } from '@/platform/fonts'
import { callHook, PAGE, pages, type Page, type PageQuery } from '@/platform/pages'
import type { ApiReply } from '@/types/common'
import { events } from '@/utils/events'
import { $navigate } from '@/utils/navigate'
import { $prompt } from '@/utils/prompt'
import { dataOf, refuse } from '@/utils/reply'
import { RequestError } from '@/utils/request'
import { useFamilyPage } from './useFamilyPage'
import type { Loaded } from './useLoad'
import { openInstead, usePageLoad } from './usePageLoad'

vi.mock('@/platform/fonts')
enableAutoUnmount(afterEach)

const entry = (query: PageQuery = {}) =>
  shallowReactive({ hooks: {}, called: {}, title: '', query, spinners: 0 }) as unknown as Page
const silent = () => Promise.reject(new RequestError('no answer'))
const refusal = (msbox: string) => ({ msg: 0 as const, msbox })

/** The messages that the user saw, and the pages that she was taken to, in that order. */
let acts: string[]

beforeEach(() => {
  acts = []
  pages.length = 0
  feedback.toast = null
  vi.spyOn($prompt, 'error').mockImplementation(async text => void acts.push(`error ${text ?? ''}`))
  vi.spyOn($prompt, 'toast').mockImplementation(text => {
    if (text) acts.push(`toast ${text}`)
  })
  vi.spyOn($navigate, 'redirect').mockImplementation(url => void acts.push(`redirect ${url}`))
  vi.spyOn(api.project, 'auth').mockImplementation(async (projectId, clanId) => ({
    msg: 1,
    data: { projectId: Number(projectId ?? 5), clanId: Number(clanId ?? 9) },
  }))
  vi.spyOn(api.project, 'checkAdmin').mockResolvedValue({ msg: 1, data: null })
})

/** Opens a page on top of the stack, as its frame does. */
async function open<P extends Loaded<unknown>>(use: () => P, query: PageQuery = {}) {
  const page = entry(query)
  pages.push(page)
  let opened!: P
  const frame = mount(
    {
      setup() {
        opened = use()
        return () => h(HPageBody, { page: opened }, { default: () => 'content' })
      },
    },
    { global: { provide: { [PAGE as symbol]: page } } },
  )
  const show = async () => {
    callHook(page, 'show')
    await flushPromises()
  }
  callHook(page, 'load', query)
  await show()
  return { opened, page, frame, show }
}

test('a family page gets its ids, the lineage that the server settled, and what it reads', async () => {
  const { opened, page, frame } = await open(
    () =>
      useFamilyPage({
        ids: ['projectId', 'id', 'clanId?'],
        right: 'projectEditClan',
        load: async (family, { id }, { name }): Promise<ApiReply<{ text: string }>> => ({
          msg: 1,
          data: { text: `${family.projectId}-${family.clanId}-${id}-${name}` },
        }),
        title: ({ text }, { id }) => `${id}: ${text}`,
      }),
    { projectId: '5', id: '7', name: 'x' },
  )
  expectTypeOf(opened.data).toEqualTypeOf<{ text: string }>()
  expectTypeOf(opened.ids).toEqualTypeOf<{ projectId: number; id: number; clanId: number }>()
  expect(opened).toMatchObject({
    ids: { projectId: 5, id: 7, clanId: 0 },
    data: { text: '5-9-7-x' },
    family: { projectId: 5, clanId: 9 },
  })
  expect(frame.text()).toBe('content')
  expect(page.title).toBe('7: 5-9-7-x')
  expect(acts).toEqual([])
})

test('whoever comes back to a family sees the rare characters of its names again', async () => {
  const files = () => vi.mocked(loadRareCharacters).mock.calls.map(([address]) => address.split('/').at(-1))
  const { show } = await open(() => useFamilyPage(), { projectId: '5' })
  const above = await open(() => useFamilyPage(), { projectId: '6' })
  vi.mocked(loadRareCharacters).mockClear()
  await above.show()
  expect(files()).toEqual([])
  await show()
  await show()
  expect(files()).toEqual(['5'])
})

test('a lineage alone leads to its family, by whatever name the address gives it', async () => {
  const use = () => useFamilyPage({ ids: ({ id }) => (id ? { clanId: Number(id) } : null) })
  const { opened } = await open(use, { id: '12' })
  expectTypeOf(opened.ids).toEqualTypeOf<{ clanId: number }>()
  expect(opened).toMatchObject({ state: 'ready', family: { projectId: 5, clanId: 12 } })
  await open(use)
  expect(acts).toEqual(['error '])
})

test.each<[string, PageQuery, () => void, string[]]>([
  ['an id is missing', { projectId: 'x' }, () => {}, ['error ']],
  [
    'the right is missing',
    { projectId: '5' },
    () => vi.mocked(api.project.checkAdmin).mockResolvedValue(refusal('')),
    ['error 您没有访问权限'],
  ],
  [
    'the family is closed',
    { projectId: '5' },
    () => vi.mocked(api.project.auth).mockResolvedValue(refusal('没有权限')),
    ['toast 没有权限', 'redirect /pages/other/not-found'],
  ],
])('reads nothing when %s, and says so', async (_, query, arrange, expected) => {
  arrange()
  const load = vi.fn()
  await open(() => useFamilyPage({ right: 'any', load }), query)
  expect(load).not.toHaveBeenCalled()
  expect(acts).toEqual(expected)
})

test('a refused read closes the page, unless the page knows better', async () => {
  const load = async () => dataOf(refusal('已删除') as ApiReply<string>)
  await open(() => usePageLoad({ load: async () => refusal('已删除') }))
  await open(() => usePageLoad({ load: () => refuse() }))
  await open(
    () => usePageLoad({ load, ids: ['id'], refused: (reason, { id }) => acts.push(`${id} ${reason}`) }),
    { id: '3' },
  )
  await open(() => usePageLoad({ load: () => openInstead('/clan/collect/create') }))
  expect(acts.splice(0)).toEqual(['error 已删除', 'error ', '3 已删除', 'redirect /clan/collect/create'])
  const closed = async () => ({ ...refusal('无权限'), projectId: 5 })
  for (const refused of [undefined, 'stay'] as const) {
    await open(() => usePageLoad({ load: closed, refused }))
    expect(acts.splice(0)).toEqual(['toast 无权限', 'redirect /clan/detail?id=5'])
  }

  const { frame } = await open(() => usePageLoad({ load, refused: 'stay' }))
  expect(frame.text()).toContain('已删除')
  expect(acts).toEqual([])
})

test('a silent server leaves a page that can be tried again, and says so once', async () => {
  vi.mocked(api.project.auth).mockImplementationOnce(silent)
  const load = vi.fn<() => Promise<string>>().mockImplementationOnce(silent).mockResolvedValue('read')
  const { opened, frame, show } = await open(() => useFamilyPage({ load }), { projectId: '5' })
  expect(frame.text()).toContain('加载失败')
  expect(feedback.toast).toBeNull()
  await frame.get('button').trigger('click')
  await flushPromises()
  expect(opened.state).toBe('failed')
  // Coming back tries again too.
  await show()
  expect(opened.data).toBe('read')
  expect(api.project.auth).toHaveBeenCalledTimes(2)
  expect(acts).toEqual([])
})

test('a reload keeps what is shown, and only the latest answer counts', async () => {
  const answers: ((reply: ApiReply<string>) => void)[] = []
  const load = () => new Promise<ApiReply<string>>(resolve => answers.push(resolve))
  const { opened, frame, show } = await open(() => usePageLoad({ load, reloadOnShow: true }))
  expect(frame.text()).toBe('')
  answers[0]!({ msg: 1, data: 'first' })
  await flushPromises()
  await show()
  void opened.reload()
  expect(frame.text()).toBe('content')
  answers[2]!({ msg: 1, data: 'third' })
  answers[1]!({ msg: 1, data: 'second' })
  await flushPromises()
  expect(opened.data).toBe('third')

  void opened.reload()
  answers[3]!(refusal('稍后再试'))
  await flushPromises()
  expect(opened).toMatchObject({ data: 'third', state: 'ready' })
  expect(acts).toEqual(['toast 稍后再试'])
})

test('once a payment has proved paid, or an answer was lost, every page is read anew when it is seen, and keeps what was typed', async () => {
  let reads = 0
  const load = async () => ({ msg: 1 as const, data: { read: ++reads } })
  const use = (options: object) => () => usePageLoad({ load, ...options })
  const below = await open(use({}))
  const typed = await open(use({}))
  typed.page.unsaved = new Set([() => true])
  const begun = await open(use({ once: true }))
  const top = await open(use({ reloadOnShow: true }))
  const shown = () => [below, typed, begun, top].map(({ opened }) => opened.data.read)
  expect(shown()).toEqual([1, 2, 3, 4])
  events.emit('payment-change')
  await flushPromises()
  expect(shown()).toEqual([1, 2, 3, 5])
  for (const page of [begun, typed, below]) {
    pages.pop()
    await page.show()
  }
  expect(shown()).toEqual([6, 2, 3, 5])
  await below.show()
  expect(reads).toBe(6)

  // The typed text is saved by now.
  pages.push(typed.page)
  typed.page.unsaved.clear()
  events.emit('answer-lost')
  await flushPromises()
  expect(typed.opened.data.read).toBe(7)
})

test('names that a page saves reach those below it when they are seen again', async () => {
  let reads = 0
  const use = () => usePageLoad({ load: async () => ({ msg: 1 as const, data: { read: ++reads } }) })
  const below = await open(use)
  const form = await open(use)
  events.emit('project-change')
  events.emit('user-profile-change')
  await flushPromises()
  expect(reads).toBe(2)
  pages.pop()
  await below.show()
  expect(below.opened.data.read).toBe(3)
  expect(form.opened.data.read).toBe(2)
})

test('a payment that proves paid while a page is read waits for that read', async () => {
  const answers: ((reply: ApiReply<string>) => void)[] = []
  const { opened } = await open(() =>
    usePageLoad({ load: () => new Promise<ApiReply<string>>(resolve => answers.push(resolve)) }),
  )
  events.emit('payment-change')
  await flushPromises()
  expect(answers).toHaveLength(1)
  answers[0]!({ msg: 1, data: 'before' })
  await flushPromises()
  answers[1]!({ msg: 1, data: 'after' })
  await flushPromises()
  expect(opened.data).toBe('after')
})

test('a late refusal waits until the page is seen again, and is dropped with it', async () => {
  const answers: ((reply: ApiReply) => void)[] = []
  const load = () => new Promise<ApiReply>(resolve => answers.push(resolve))
  await open(() => usePageLoad({ load }))
  const { page: covered, show } = await open(() => usePageLoad({ load }))
  pages.push(entry())
  for (const answer of answers) answer(refusal('已删除'))
  await flushPromises()
  expect(acts).toEqual([])
  pages.splice(0, pages.length, covered)
  await show()
  expect(acts).toEqual(['error 已删除'])
})

test('an outdated call that goes on does not cover what the later one has brought', async () => {
  const answers: ((reply: ApiReply<string>) => void)[] = []
  const { opened, page } = await open(() =>
    usePageLoad({ load: () => new Promise<ApiReply<string>>(resolve => answers.push(resolve)) }),
  )
  void opened.reload()
  answers[1]!({ msg: 1, data: 'new' })
  await flushPromises()
  // The page counts as one that shows by itself how its calls stand, until the last has ended.
  expect([opened.data, page.spinners]).toEqual(['new', 1])
  answers[0]!({ msg: 1, data: 'old' })
  await flushPromises()
  expect([opened.data, page.spinners]).toEqual(['new', 0])
})
