/*
 * Mounts the menu of the tree page with stubbed answers and checks its management links and its
 * lists of members for quick choice. The helper open also opens the menu, because its content does
 * not exist before the first tap. Each menu is unmounted after its test.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import type { MemberGroup } from '@/types/member'
import type { PermissionFlags } from '@/types/project'
import { $prompt } from '@/utils'
import { session } from '@/utils/session'
import ManageMenu from './manage-menu.vue'
import { answerCalls } from '../../../../../tests/answers'

enableAutoUnmount(afterEach)

const shortcut = { memberId: 9, memberName: '陈志诚', generation: 9, isAncestor: false }
const groups: MemberGroup[] = [{ name: '二房', clanId: 4, list: [shortcut] }]

beforeEach(() => {
  session.hold({ id: 2, token: 't' })
  // The branch list is refused while other calls succeed, so one failing list must not take the
  // others with it.
  answerCalls(({ operation }) =>
    operation.endsWith('/groups/branch') ? { msg: 0, msbox: '繁忙' } : { msg: 1, data: groups },
  )
  vi.spyOn($prompt, 'toast').mockReturnValue()
})

async function open(permission?: PermissionFlags) {
  const menu = mount(ManageMenu, { props: { projectId: 7, clanId: 3, permission } })
  await menu.get('[aria-label=操作]').trigger('click')
  await vi.waitFor(() => expect(menu.find('.content').exists()).toBe(true))
  return menu
}

test('offers to manage what the user may, and the family to whoever may manage anything', async () => {
  const links = async (permission?: PermissionFlags) =>
    (await open(permission)).findAll('nav button').map(link => link.text())
  expect(await links()).toEqual([])
  expect(await links({ projectEditMember: true })).toEqual([])
  // The right to edit the book brings its own link and the one to the family. The right to edit
  // members, checked above, brings neither.
  expect(await links({ projectEditBook: true })).toEqual(['制作谱书', '家族管理'])
})

test('a favourite is picked by its name and taken off by its star', async () => {
  const favorite = vi.spyOn(api.clanMember, 'favorite').mockResolvedValue({ msg: 1, data: null })
  const menu = await open()
  // One list was refused; the other is there.
  expect($prompt.toast).toHaveBeenCalledWith('繁忙')
  await menu.findAll('[role=tab]')[1]!.trigger('click')
  await menu.get('.who').trigger('click')
  // The lineage comes from the group, as the entry itself has no clanId.
  expect(menu.emitted('click')).toEqual([[{ id: 9, clanId: 4 }]])

  // The menu is opened again for the second half, which takes the same entry off.
  await menu.get('[aria-label=操作]').trigger('click')
  await flushPromises()
  await menu.get('.star').trigger('click')
  await flushPromises()
  expect(favorite).toHaveBeenCalledWith(9, false)
  expect(menu.find('.star').exists()).toBe(false)
  expect(menu.get('h3').text()).toBe('二房')
  // Still the one event from the pick above: a tap on the star must not count as a pick of the
  // member too.
  expect(menu.emitted('click')).toHaveLength(1)
})
