/*
 * Runs the whole tree page against a local server whose records the tests change directly, to show
 * which lineage it opens on and how it follows changes made elsewhere. Records, session and cache
 * are set up before the page is opened, since it reads them while loading; the tests then wait for
 * the DOM. Where a second page lies above the tree, both are mounted together, and the news
 * reaches the tree by an event or by its show hook.
 */
import { accounts, signIn } from '@server/base/accounts'
import { foundLineage } from '@server/family/founding'
import { families, lineages, members, places } from '@server/family/records'
import { people } from '@server/sample/people'
import { enableAutoUnmount, flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { callHook, pages } from '@/platform/pages'
import { Role } from '@/types/project'
import { GUEST_ID } from '@/types/user'
import { $cache, $navigate, $prompt } from '@/utils'
import { session } from '@/utils/session'
import { signInAs, signInSample, useLocalServer } from '../../../../tests/local'
import { openTestPage } from '../../../../tests/page'
import ManageClan from '../admin/manage-clan.vue'
import MemberEdit from '../member/edit.vue'
import Tree from './index.vue'

enableAutoUnmount(afterEach)
const server = useLocalServer()
const FAMILY = 1

// A cached choice would carry the last lineage into the next test, and leftover `pages` would put
// another page at index 0, which a test below takes for the tree.
beforeEach(() => {
  setActivePinia(createPinia())
  $cache.clear()
  pages.splice(0)
  signInSample(server)
})

const open = (query: Record<string, string>) => openTestPage(Tree, query)

const lineagesOf = (id: number) => server.db(lineages).where(row => row.projectId === id)

test('opens on the lineage last chosen, and on the own one when that was deleted', async () => {
  const [own, other] = lineagesOf(FAMILY)
  const opened = async (clanId: number) => {
    $cache.set('clan-tree-last', { projectId: FAMILY, clanId })
    const tree = open({ projectId: String(FAMILY) })
    await vi.waitFor(() => expect(tree.find('.tree-person.chosen').exists()).toBe(true))
    await vi.waitFor(() => expect(tree.get('.clan-select strong').text()).not.toBe(''))
    return tree.get('.clan-select strong').text()
  }
  expect(await opened(other!.id)).toBe(other!.name)
  // There is no lineage 9999, so the request for it is refused, the cached choice is removed and
  // the page asks again without a lineage.
  expect(await opened(9999)).toBe(own!.name)
  expect($cache.get('clan-tree-last')).toBeUndefined()
})

test('a lineage that was deleted above the tree makes room for the own one', async () => {
  const [own, other] = lineagesOf(FAMILY)
  const added = foundLineage(server.db, FAMILY, { ...other!, name: '新谱', ancestor: '始' })
  const name = () => tree.find('.clan-select strong').text()
  const tree = open({ projectId: String(FAMILY), clanId: String(added.id) })
  await vi.waitFor(() => expect(name()).toBe('新谱'))
  const shortcuts = () => tree.findAll('.content h3').map(group => group.text())
  await tree.get('[aria-label=操作]').trigger('click')
  // The menu lists all three before the deletion, so that it has to drop the deleted one by itself
  // afterwards.
  await vi.waitFor(() => expect(shortcuts()).toEqual([own!.name, other!.name, '新谱']))

  vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
  const list = openTestPage(ManageClan, { projectId: String(FAMILY) })
  await vi.waitFor(() => expect(list.findAll('.delete')).toHaveLength(3))
  // Index 2 is the added lineage, the one the tree is showing. Only the deletion of the shown
  // lineage makes the tree ask for lineage 0, which brings the own one.
  await list.findAll('.delete')[2]!.trigger('click')
  await vi.waitFor(() => expect(name()).toBe(own!.name))
  expect(shortcuts()).toEqual([own!.name, other!.name])
})

test('whoever is refused a new first ancestor, since another one was entered meanwhile, finds that one in the tree', async () => {
  const { db } = server
  const [, { id: clanId }] = lineagesOf(FAMILY) as [unknown, { id: number }]
  const first = db(members).find(row => row.clanId === clanId && !row.fatherId && !row.isWife)!
  const family = { projectId: String(FAMILY), clanId: String(clanId) }
  const tree = open({ ...family, memberId: String(first.id) })
  await vi.waitFor(() => expect(tree.find('.tree-person.chosen').exists()).toBe(true))

  const form = openTestPage(MemberEdit, {
    ...family,
    id: String(first.id),
    type: 'ancestor',
    firstName: '陈',
  })
  await vi.waitFor(() => expect(form.text()).toContain('保存信息'))
  const { id: _, ...copy } = first
  // A new row becomes the father of `first` while the form is open. The form still takes `first`
  // for the topmost ancestor, so saving is refused.
  first.fatherId = db(members).add({ ...copy, name: '先到' }).id
  const told = vi.spyOn($prompt, 'toast')
  await form
    .findAll('button')
    .find(button => button.text() === '保存信息')!
    .trigger('click')
  await vi.waitFor(() => expect(told).toHaveBeenCalledWith('始祖刚有变动，请返回树谱查看'))
  // The refusal alone does not reload the tree.
  expect(tree.text()).not.toContain('先到')
  form.unmount()
  pages.pop()
  // The tree was opened first and is `pages[0]`; its show hook plays the return from the form,
  // which is what loads the new ancestor.
  callHook(pages[0]!, 'show')
  await vi.waitFor(() => expect(tree.text()).toContain('先到'))
})

test('members are entered where the helper may do so, and not where the own member is', async () => {
  const { db } = server
  const [own, other] = lineagesOf(FAMILY)
  const { chenJianguo } = people
  const scopes = [{ clanId: other!.id, memberIds: [] }]
  const permissions = ['projectEditMember' as const]
  db(places).add({ projectId: FAMILY, userId: chenJianguo.id, role: Role.collaborator, permissions, scopes })
  signInAs(server, chenJianguo.id)
  const shows = async (query: Record<string, string>, { name }: { name: string }, mode: string) => {
    const tree = open({ projectId: String(FAMILY), ...query })
    await vi.waitFor(() => expect(tree.find('.clan-select strong').text()).toBe(name))
    expect(tree.get('.mode').text()).toBe(mode)
  }
  await shows({}, own!, '阅读中')
  // The helper may not edit in the own lineage, so `mode=edit` makes the page take the first one
  // that the server lists, here `other`.
  await shows({ mode: 'edit' }, other!, '编辑中')
})

test('a shared link opens a closed family to guests, unless the family forbids it', async () => {
  const { db } = server
  session.hold(signIn(db, db(accounts).get(GUEST_ID)!))
  const { appConfig } = db(families).get(FAMILY)!
  Object.assign(appConfig, { privacyType: 0, isScan: 0 })
  const ask = vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
  const leave = vi.spyOn($navigate, 'launch').mockReturnValue()
  // The encoded `preview=` scene counts as a shared link, so the page first asks to admit the
  // guest. With `isScan` 0 that is refused and the page ends; with 1, set further down, the same
  // link opens.
  const scene = `preview%3D${lineagesOf(FAMILY)[0]!.id}`

  const refused = open({ scene })
  await vi.waitFor(() => expect(leave).toHaveBeenCalled())
  expect(ask).toHaveBeenCalledWith('您无权限查看该族谱', false)
  expect(refused.find('.tree-list').exists()).toBe(false)

  // Who comes without such a link is shown the ways into the family.
  const redirect = vi.spyOn($navigate, 'redirect').mockReturnValue()
  open({ projectId: String(FAMILY) })
  await vi.waitFor(() => expect(redirect).toHaveBeenCalledWith(`/clan/detail?id=${FAMILY}`))

  appConfig.isScan = 1
  const tree = open({ scene })
  await vi.waitFor(() => expect(tree.find('.tree-person.chosen').exists()).toBe(true))
  // A guest has neither a bound member nor an editor's rights in the family, and so gets no share
  // button.
  expect(tree.find('[aria-label=分享]').exists()).toBe(false)
})

test('shows once where a family with a single member grows', async () => {
  const [, other] = lineagesOf(FAMILY)
  const first = server.db(members).find(row => row.clanId === other!.id && !row.fatherId && !row.isWife)
  server.db(members).remove(row => row !== first)
  const guide = async () => {
    const tree = open({ projectId: String(FAMILY), clanId: String(other!.id) })
    await vi.waitFor(() => expect(tree.find('.tree-person.chosen').exists()).toBe(true))
    // `find` and not `get`, since the second opening must hand back a missing element instead of
    // throwing.
    return tree.find('.tree-relation-guide')
  }
  await (await guide()).trigger('click')
  await flushPromises()
  expect((await guide()).exists()).toBe(false)
})
