/*
 * Mounts the tree list with its request for the tree replaced by promises that the tests settle by
 * hand, so that replies can come late, out of order, refused or not at all. Requests land in the
 * shared `calls` in the order sent, and a test answers them by index. `show` uses up `calls[0]`
 * for the sample family, so the tests count on from 1. Changes made elsewhere in the app are
 * played by events.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import { member, spouse } from '@/components/family-tree/fixtures'
import type { ApiReply } from '@/types/common'
import type { MemberRecord, WindowMember } from '@/types/member'
import { $navigate, $prompt, events } from '@/utils'
import { RequestError } from '@/utils/request'
import { session } from '@/utils/session'
import RelationModal from './relation-modal.vue'
import TreeList from './tree-list.vue'

// The event bus is shared by all tests: a tree left mounted would go on hearing it and add its own
// requests to the next test's `calls`.
enableAutoUnmount(afterEach)

type Answer = (reply?: Partial<ApiReply<WindowMember[]>>) => Promise<void>

/** The tree's calls, each with the way to answer it. */
let calls: { id: number; location: string; answer: Answer }[] = []
const windowOf = (...list: WindowMember[]) => ({ msg: 1 as const, data: list })

beforeEach(() => {
  setActivePinia(createPinia())
  session.hold({ id: 2, token: 't' })
  calls = []
  vi.spyOn(api.clanMember, 'familyV3').mockImplementation(
    (id, location) =>
      new Promise((resolve, reject) =>
        calls.push({
          id: Number(id),
          location,
          // Called with nothing it rejects, as when no answer arrives; a refusal is a resolved
          // reply with `msg: 0`. The tree treats the two differently.
          async answer(reply) {
            if (reply) resolve(reply as ApiReply<WindowMember[]>)
            else reject(new RequestError('no answer'))
            await flushPromises()
          },
        }),
      ),
  )
  // The lineage switcher above the tree is not tested here.
  vi.spyOn($prompt, 'toast').mockReturnValue()
})

// Vitest lifts this above the imports, so the stub is in place before tree-list.vue loads the
// header.
vi.mock('./tree-header.vue', () => ({ default: { template: '<header />' } }))

/**
 * Five people, as `memberCount` says in `show`: member 1 with spouse 20, the children 2 and 4, and
 * 3 as the child of 2.
 */
const family = () =>
  member(1, {
    isAncestor: 1,
    wife: [spouse(20)],
    children: [member(2, { children: [member(3)] }), member(4, { sex: '女' })],
  })

async function show(props: Partial<InstanceType<typeof TreeList>['$props']> = {}) {
  const tree = mount(TreeList, {
    props: {
      projectId: 7,
      clanId: 3,
      memberId: 1,
      permission: { projectEditMember: true },
      editType: 0,
      memberCount: 5,
      rankingType: 2,
      hasBind: false,
      isEdit: true,
      isTeamEditor: false,
      ...props,
    },
  })
  // The tree must ask while it is being mounted, or there would be no `calls[0]` here yet.
  await calls[0]!.answer(windowOf(family()))
  return {
    tree,
    // Takes only the first person of a card, so spouses are left out of the list.
    names: () => tree.findAll('.tree-card > .tree-person:first-child .name').map(name => name.text()),
    chosen: () => tree.findAll('.tree-person.chosen .name').map(name => name.text()),
    tap: (name: string) =>
      tree
        .findAll('.tree-person')
        .find(person => person.text().includes(name))!
        .trigger('click'),
  }
}

test('shows what was asked for last, whatever comes late', async () => {
  const { tree, names, chosen } = await show()
  expect(chosen()).toEqual(['member 1'])
  await tree.setProps({ memberId: 5 })
  await tree.setProps({ memberId: 6 })
  await flushPromises()
  // Member 6 was asked for last and is answered first; the late reply for 5 must then be dropped.
  await calls[2]!.answer(windowOf(member(6)))
  await calls[1]!.answer(windowOf(member(5)))
  expect(names()).toEqual(['member 6'])
})

test('keeps the tree when another part of it is refused, and returns to it after a change', async () => {
  const { tree, names, chosen, tap } = await show()
  const before = names()
  await tree.setProps({ memberId: 5 })
  await flushPromises()
  await calls[1]!.answer({ msg: 0, msbox: '族员不存在' })
  expect($prompt.toast).toHaveBeenCalledWith('族员不存在')
  await tap('member 2')
  // A failed request leaves the tree as it was, with the choice on member 1 rather than on the
  // tapped one.
  await calls[2]!.answer()
  expect([names(), chosen()]).toEqual([before, ['member 1']])

  // Another lineage's tree may lie above this one.
  events.emit('clan-member-change', { id: 0, clanId: 4 })
  events.emit('clan-member-delete', { id: 4, fatherId: 3, clanId: 4 })
  expect(tree.emitted('update:memberCount')).toBeUndefined()
  // Id 0 stands for a new member, so the count goes from 5 to 6. The change with id 3 below
  // concerns somebody already counted and emits no further count.
  events.emit('clan-member-change', { id: 0, clanId: 3 })
  expect(tree.emitted('update:memberCount')).toEqual([[6]])
  events.emit('clan-member-change', { id: 3, clanId: 3 })
  expect(tree.emitted('update:memberCount')).toHaveLength(1)
  events.emit('clan-member-delete', { id: 3, fatherId: 2, clanId: 3 })
  events.emit('clan-member-delete', { id: 20, fatherId: 0, husbandId: 1, clanId: 3 })
  // One request for each event of lineage 3, none for lineage 4. Both changes reload around member
  // 1, the deleted 3 leads to the father 2, and the deleted spouse 20, without a father, to the
  // husband 1.
  expect(calls.slice(3).map(({ id }) => id)).toEqual([1, 1, 2, 1])
})

test('after a lost answer it shows what is there, from the father where its own member was deleted', async () => {
  const { tree, names } = await show()
  await tree.setProps({ memberId: 3 })
  await flushPromises()
  await calls[1]!.answer(windowOf(family()))
  events.emit('answer-lost')
  await flushPromises()
  await calls[2]!.answer({ msg: 0, msbox: '族员不存在' })
  await calls[3]!.answer(windowOf(member(1, { children: [member(2)] })))
  // Member 3 is refused as gone, so the tree goes on to the father 2, known from the earlier
  // reply, and does so without a toast.
  expect(calls.slice(2).map(({ id }) => id)).toEqual([3, 2])
  expect(names()).toEqual(['member 1', 'member 2'])
  expect($prompt.toast).not.toHaveBeenCalled()
})

test('after a lost answer the dialog stays open for who is still there, and closes for who was deleted', async () => {
  const { tree, tap } = await show()
  const isOpen = () => tree.getComponent(RelationModal).props('visible')
  await tap('member 4')
  await calls[1]!.answer(windowOf(family()))
  // First round: `calls[2]` still brings member 4 and the dialog stays. Second round: `calls[3]`
  // brings member 1 alone and it closes.
  for (const [i, [left, open]] of [[family(), true] as const, [member(1), false] as const].entries()) {
    events.emit('answer-lost')
    await flushPromises()
    await calls[2 + i]!.answer(windowOf(left))
    expect(isOpen()).toBe(open)
  }
})

test('whoever taps a member or a spouse whom somebody else has deleted is told so, and sees who is left', async () => {
  const { tree, names, tap } = await show()
  await tap('member 3')
  await calls[1]!.answer({ msg: 0, msbox: '族员不存在或已删除' })
  await calls[2]!.answer(windowOf(member(1, { wife: [spouse(20)], children: [member(2)] })))
  expect(calls.slice(1).map(({ id }) => id)).toEqual([3, 2])
  expect(names()).toEqual(['member 1', 'member 2'])
  await tap('spouse 20')
  // This reply succeeds but no longer holds spouse 20, so the tree itself has to notice the loss;
  // the second toast below is its own and not taken from the reply.
  await calls[3]!.answer(windowOf(member(1, { children: [member(2)] })))
  expect(tree.getComponent(RelationModal).props('visible')).toBe(false)
  expect(vi.mocked($prompt.toast).mock.calls).toEqual([['族员不存在或已删除'], ['族员不存在或已删除']])
})

test('shows nobody of the last lineage in the next one', async () => {
  const { tree, names } = await show()
  await tree.setProps({ clanId: 4, memberId: 9 })
  // The old people are gone before any reply, so a refusal cannot leave them standing under the
  // new lineage.
  expect(names()).toEqual([])
  await flushPromises()
  await calls[1]!.answer({ msg: 0, msbox: '繁忙' })
  expect(tree.text()).toContain('繁忙')
  await tree.setProps({ clanId: 5, memberId: 0 })
  expect(tree.text()).toContain('该谱系还没有族员')
})

test('can be tried again when nothing came at first', async () => {
  // The first tree only lends its props and uses up `calls[0]`; the second one's first request is
  // `calls[1]`.
  const tree = mount(TreeList, { props: { ...(await show()).tree.props(), memberId: 1 } })
  await calls[1]!.answer()
  await tree.get('.van-empty button').trigger('click')
  await calls[2]!.answer(windowOf(member(8)))
  expect(tree.text()).toContain('member 8')
})

test('folds at once, also while another part is on its way, and stays folded there', async () => {
  const { tree, names } = await show()
  const button = (label: string) => tree.get(`[aria-label="member 2：${label}"]`)
  await tree.setProps({ memberId: 4 })
  await flushPromises()
  await button('收起子女').trigger('click')
  expect(names()).toEqual(['member 1', 'member 2', 'member 4'])
  // The reply holds member 3 again, yet the fold made while it was on its way must outlast it.
  await calls[1]!.answer(windowOf(family()))
  expect(names()).not.toContain('member 3')
  await button('展开子女').trigger('click')
  expect(names()).toContain('member 3')
})

test('unfolds the way to whoever is searched for', async () => {
  const { tree, names } = await show()
  await tree.get('[aria-label="member 2：收起子女"]').trigger('click')
  expect(names()).not.toContain('member 3')
  await tree.setProps({ memberId: 3 })
  await flushPromises()
  // Member 3 sits under the folded member 2, which has to open for 3 to be seen.
  await calls.at(-1)!.answer(windowOf(family()))
  expect(names()).toContain('member 3')
})

test('a tap asks for the details, or opens the relatives for whoever may edit', async () => {
  const { tree, tap } = await show({ isEdit: false })
  await tap('spouse 20')
  expect(tree.emitted('click')).toEqual([[20, '']])
  await tree.setProps({ isEdit: true })
  await tap('spouse 20')
  expect(tree.get('.relation-modal h2').text()).toBe('spouse 20')
  expect(tree.emitted('click')).toHaveLength(1)
  // The tree moves to the member that the spouse is married to.
  expect(calls.slice(1)).toMatchObject([{ id: 1, location: 'top' }])
})

test('a new child ranks after those that stand below the last row', async () => {
  const go = vi.spyOn($navigate, 'nav').mockReturnValue()
  // `hasChild` without `children` marks a member whose children are not loaded yet. The `&` checks
  // that the address encodes the name, or the parsed value would end at 王.
  const last = member(4, { hasChild: true, children: undefined, firstName: '王&李' })
  const { tree, tap } = await show()
  events.emit('clan-member-change', { id: 1, clanId: 3 })
  await calls
    .at(-1)!
    .answer(windowOf(member(1, { children: [member(2, { children: [member(3, { children: [last] })] })] })))
  await tap('member 4')
  await tree
    .findAll('.little-family > button')
    .find(entry => entry.text() === '添加儿子')!
    .trigger('click')
  // The rank depends on children that are still to come, so the form waits for the reply.
  expect(go).not.toHaveBeenCalled()
  const children = [member(5, { sex: '女' }), member(6), member(7)]
  await calls.at(-1)!.answer(windowOf(member(3, { children: [{ ...last, children }] })))
  const query = new URLSearchParams(go.mock.calls[0]![0].toString().split('?')[1])
  // The new son gets 3, not 4, beside three children of whom member 5 is a daughter.
  expect(Object.fromEntries(query)).toMatchObject({ id: '4', ranking: '3', sex: '男', firstName: '王&李' })
})

test('whoever may not edit the parents learns it before the form of another one opens', async () => {
  const go = vi.spyOn($navigate, 'nav').mockReturnValue()
  const read = vi.spyOn(api.clanMember, 'editData')
  read.mockResolvedValue({ msg: 1, data: { id: 9 } as MemberRecord })
  const { tree, tap } = await show({ permission: {}, editType: 1, hasBind: true, bindId: 5 })
  events.emit('clan-member-change', { id: 1, clanId: 3 })
  await calls.at(-1)!.answer(windowOf(member(5, { fatherId: 9 })))
  await tap('member 5')
  await tree
    .findAll('.little-family > button')
    .find(entry => entry.text() === '添加母亲')!
    .trigger('click')
  await flushPromises()
  // The father is looked up by the `fatherId` 9 of member 5, and the refusal comes before any
  // navigation.
  expect(read).toHaveBeenCalledExactlyOnceWith(9)
  expect($prompt.toast).toHaveBeenCalledWith('您没有编辑其父母的权限')
  expect(go).not.toHaveBeenCalled()
})

test('the star is that of the member at hand', async () => {
  const mark = vi.spyOn(api.clanMember, 'favorite').mockResolvedValue({ msg: 1, data: null })
  const { tree, tap } = await show()
  const lit = () => tree.get('.star').attributes('aria-pressed')
  await tap('member 2')
  await tree.get('.star').trigger('click')
  await flushPromises()
  expect([mark.mock.calls[0], lit()]).toEqual([[2, true], 'true'])
  await tap('member 4')
  expect(lit()).toBe('false')
  // The replies to these taps are left open, so the lit star comes from what was marked here and
  // not from newly loaded data.
  await tap('member 2')
  expect(lit()).toBe('true')
})
