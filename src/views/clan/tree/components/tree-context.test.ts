import { flushPromises, mount } from '@vue/test-utils'
import { createPinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { usePage } from '@/mixins'
import type { Id } from '@/types/common'
import { $cache, $navigate, $prompt } from '@/utils'
import projectApi from '@/utils/projectApi'
import { client } from '@/utils/request'
import { session } from '@/utils/session'
import { useTreeContext } from './tree-context'

const KEY = 'clan-preview-last'
const OWN = 1
const CLOSED = 9

/** A family whose lineages are all open but one. */
beforeEach(() => {
  $cache.clear()
  session.hold({ id: 2, token: 't' })
  client.defaults.adapter = async config => {
    const reply = (data: object) => ({ config, status: 200, statusText: '', headers: {}, data })
    if (config.url!.includes('/user-and-member'))
      return reply({ msg: 1, data: { member: { clanId: config.params.memberId / 10 } } })
    const id = Number(config.headers.get('clanId'))
    const context = {
      project: { id: 7, name: '颍川陈氏' },
      clan: { id },
      permission: {},
      mainMemberId: id * 10,
    }
    return reply(id === CLOSED ? { msg: 0, msbox: '谱系不存在' } : { msg: 1, data: context })
  }
})

function page() {
  const projectAuth = async (family?: Id | null, clanId?: Id | null) => projectApi(family, clanId || OWN)
  let tree!: ReturnType<typeof useTreeContext>
  const view = mount(
    {
      setup() {
        tree = useTreeContext({ ...usePage(), projectAuth }, KEY)
        return () => null
      },
    },
    { global: { plugins: [createPinia()] } },
  )
  return { ...tree, leave: () => view.unmount() }
}
const link = { projectId: 7, clanId: 0, memberId: 0 }

test.each([
  ['the lineage last chosen', { projectId: 7, clanId: 3 }, link, 3, 30],
  ['not that of another family', { projectId: 8, clanId: 3 }, link, OWN, 10],
  ['not one that is gone', { projectId: 7, clanId: CLOSED }, link, OWN, 10],
  [
    'a lineage that was linked to without its family',
    { projectId: 7, clanId: 3 },
    { projectId: 0, clanId: 4, memberId: 0 },
    4,
    40,
  ],
  [
    'the lineage of a member that was linked to',
    { projectId: 7, clanId: 3 },
    { ...link, clanId: 4, memberId: 41 },
    4,
    41,
  ],
  ['the own lineage of a member', { projectId: 7, clanId: 3 }, { ...link, memberId: 50 }, 5, 50],
])('opens %s', async (_, last, opened, clan, member) => {
  $cache.set(KEY, last)
  const tree = page()
  expect(await tree.open(opened)).toBe(true)
  expect([tree.data.value?.clan.id, tree.memberId.value]).toEqual([clan, member])
  expect($cache.get(KEY)).toEqual(last.clanId === CLOSED ? undefined : last)
})

test('remembers a chosen lineage once it is there, and none that a picked member belongs to', async () => {
  const ask = vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
  const back = vi.spyOn($navigate, 'back').mockResolvedValue()
  const tree = page()
  await tree.open(link)
  await tree.onSearchBack({ id: 55, clanId: 5 })
  expect([tree.data.value?.clan.id, tree.memberId.value, tree.ready.value]).toEqual([5, 55, true])
  expect($cache.get(KEY)).toBeUndefined()

  await tree.onChangeClan({ id: 3 })
  await tree.onChangeClan({ id: CLOSED })
  await flushPromises()
  expect($cache.get(KEY)).toEqual({ projectId: 7, clanId: 3 })
  expect(ask).toHaveBeenCalledWith('谱系不存在')
  expect(back).toHaveBeenCalled()
})

test('a refusal after the user has left closes no other page', async () => {
  const ask = vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
  ask.mockClear()
  const tree = page()
  await tree.open(link)
  const changed = tree.onChangeClan({ id: CLOSED })
  tree.leave()
  await changed
  expect(ask).not.toHaveBeenCalled()
})
