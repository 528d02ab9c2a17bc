import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defineComponent } from 'vue'
import { api } from '@/api'
import { PAGE, pages, tellShownPage, type Page } from '@/platform/pages'
import type { FamilyGroup, FamilyQuery, FavoriteFamily } from '@/types/project'
import { $auth, $cache, $navigate } from '@/utils'
import { session } from '@/utils/session'
import Home from './index.vue'

enableAutoUnmount(afterEach)

const family = (id: number, name: string, identity: number, more = {}) => ({
  id,
  name,
  firstName: '陈',
  identity: { value: identity },
  isCanView: true,
  ...more,
})
const groups = [
  {
    id: 0,
    isExample: 0,
    name: '我的家族',
    projects: [
      family(1, '颍川陈氏族谱', 1),
      family(1, '采丁中', 5, { isExpire: false }),
      family(2, '采丁已止', 5, { isExpire: true }),
    ],
  },
  { id: 1, isExample: 1, name: '范例家族', projects: [family(3, '范例谱', 6)] },
] as unknown as FamilyGroup[]

const user = (id: number) => ({ id, token: `t${id}` }) as never
const asked: FamilyQuery[] = []

beforeEach(() => {
  setActivePinia(createPinia())
  $cache.clear()
  asked.length = 0
  session.hold(user(5))
  vi.spyOn(api.project, 'groups').mockImplementation(async () => ({ msg: 1, data: groups }))
  for (const name of ['all', 'favotite'] as const)
    vi.spyOn(api.project.list, name).mockImplementation(async query => {
      asked.push(query as FamilyQuery)
      return { msg: 1, data: { list: [], hasNext: false } }
    })
  vi.spyOn(api.clanPrint, 'favoriteList').mockResolvedValue({ msg: 1, data: [] })
})

/** Stand-ins for the sheets that pick a city and a surname. */
const pick: Record<string, (value: unknown) => void> = {}
const sheet = (name: string) =>
  defineComponent({
    emits: ['change', 'update:visible'],
    setup(_, { emit }) {
      pick[name] = value => emit('change', value)
      return () => null
    },
  })

async function open() {
  const page = { hooks: {}, called: {} } as unknown as Page
  pages.splice(0, Infinity, page)
  const home = mount(Home, {
    global: {
      provide: { [PAGE as symbol]: page },
      stubs: { HAreaPicker: sheet('city'), HSurnameIndexed: sheet('surname'), HTabbar: true },
    },
  })
  await flushPromises()
  const tap = async (text: string) => {
    const found = home.findAll('button, [role=tab], .h-button').find(part => part.text().startsWith(text))
    await found!.trigger('click')
    await flushPromises()
  }
  return { home, tap }
}

test('filters, sorts and searches go to the server as the user set them', async () => {
  const { home, tap } = await open()
  expect(asked).toEqual([])
  await tap('Qarvel')
  await tap('家族人数')
  await tap('家族人数')
  await tap('创建时间')
  expect(asked.map(({ orderBy, order }) => [orderBy, order])).toEqual([
    ['', ''],
    ['MemberCount', 'descending'],
    ['MemberCount', 'ascending'],
    ['CreateTime', 'descending'],
  ])

  await tap('姓氏')
  await tap('城市')
  pick.surname!({ name: '欧阳' })
  pick.city!(['福建省', '漳州市'])
  await home.get('input').setValue('族谱')
  await home.get('form').trigger('submit')
  await tap('我的收藏')
  expect(asked.at(-1)).toEqual({
    firstName: '欧阳',
    city: '漳州市',
    query: '族谱',
    queryType: 2,
    orderBy: '',
    order: 'descending',
    pageIndex: 1,
    pageSize: 10,
  })

  pick.surname!({ name: '全部' })
  pick.city!([])
  await tap('取消')
  expect(asked.at(-1)).toMatchObject({ firstName: '', city: '', query: '' })
})

test('a guest stays on the tab from which she chose the favourites', async () => {
  vi.spyOn($auth, 'check').mockReturnValue(new Promise(() => {}))
  const { home, tap } = await open()
  await tap('我的收藏')
  expect(home.get('[aria-selected=true]').text()).toBe('我的家谱')
  expect(asked).toEqual([])
})

test('what was taken out of the favourites on its own page is gone on the way back', async () => {
  const { home, tap } = await open()
  const list = [family(8, '旧藏谱', 0)] as unknown as FavoriteFamily[]
  vi.mocked(api.project.list.favotite).mockResolvedValueOnce({ msg: 1, data: { list, hasNext: false } })
  await tap('我的收藏')
  expect(home.text()).toContain('旧藏谱')
  tellShownPage('show')
  await flushPromises()
  expect(home.text()).not.toContain('旧藏谱')
  expect(api.clanPrint.favoriteList).toHaveBeenCalledTimes(2)
})

test('whose session ends over the favourites sees the first tab, and is not asked to sign in again and again', async () => {
  const { home, tap } = await open()
  await tap('我的收藏')
  asked.length = 0
  vi.mocked(api.clanPrint.favoriteList).mockClear()
  session.hold(null)
  tellShownPage('show')
  session.hold(user(1))
  await flushPromises()
  tellShownPage('show')
  await flushPromises()
  expect(home.text()).toContain('采丁中')
  expect(asked).toEqual([])
  expect(api.clanPrint.favoriteList).not.toHaveBeenCalled()
})

test('each family opens as the role in it asks', async () => {
  const nav = vi.spyOn($navigate, 'nav').mockImplementation(() => {})
  $cache.set('project-mine-swiper', 0)
  const { home } = await open()
  for (const row of home.findAll('.project')) await row.trigger('click')
  await flushPromises()
  expect(nav.mock.calls.flat()).toEqual([
    '/clan/index?id=1',
    '/clan/collect/family?projectId=1',
    '/clan/index?id=3',
  ])
  await vi.waitFor(() => expect(home.text()).toContain('此次采丁已结束或被管理员取消~'))
})

test('the families can be asked for again, and follow the account', async () => {
  const ask = vi.spyOn(api.project, 'groups').mockRejectedValueOnce(new Error('offline'))
  const { home, tap } = await open()
  await tap('加载失败')
  expect(home.text()).toContain('颍川陈氏族谱')

  session.hold(null)
  await flushPromises()
  expect(ask).toHaveBeenCalledTimes(2)
  session.hold(user(1))
  await flushPromises()
  expect(ask).toHaveBeenCalledTimes(3)
  expect(home.text()).toContain('颍川陈氏族谱')
})
