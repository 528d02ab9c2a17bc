/*
 * Checks which lineage and member the tree opens with, and when the choice is remembered. The
 * composable runs inside a small page that draws nothing, because it needs a component's setup and
 * a page's query. The stubbed server derives lineage and member from each other's ids, so the pair
 * shown tells which request won. Cache and page stack are shared and emptied before each test.
 */
import { enableAutoUnmount, flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import { pages, type Page } from '@/platform/pages'
import type { MemberDetails, TreeContext } from '@/types/member'
import { $cache, $navigate, $prompt, events } from '@/utils'
import { openTestPage } from '../../../../../tests/page'
import { useTreeContext } from './tree-context'
import { readTreeQuery } from './tree-query'

vi.mock('@/platform/fonts')
enableAutoUnmount(afterEach)

const KEY = 'clan-preview-last'
const OWN = 1
const CLOSED = 9

/** A family whose lineages are all open but one. Members' ids begin with that of their lineage. */
beforeEach(() => {
  pages.splice(0)
  $cache.clear()
  // Without ids the server answers with family 7 and the user's own lineage, the fallback that
  // several cases end in.
  vi.spyOn(api.project, 'auth').mockImplementation(async (projectId, clanId) => ({
    msg: 1,
    data: { projectId: Number(projectId ?? 7), clanId: Number(clanId ?? OWN) },
  }))
  vi.spyOn(api.project, 'visit').mockResolvedValue({ msg: 1, data: null })
  // Member 50 belongs to lineage 5. The division fits ids that end in 0, so member 41 is opened
  // with its lineage in the link.
  vi.spyOn(api.user, 'userAndMemberDetails').mockImplementation(async (_family, _user, member) => ({
    msg: 1,
    data: { member: { clanId: Number(member) / 10 } } as MemberDetails,
  }))
  vi.spyOn(api.clanMember, 'context').mockImplementation(async ({ clanId }) => {
    const id = Number(clanId)
    if (id === CLOSED) return { msg: 0, msbox: '谱系不存在' }
    const context = {
      project: { id: 7, name: '颍川陈氏' },
      clan: { id },
      permission: {},
      mainMemberId: id * 10,
    }
    return { msg: 1, data: context as TreeContext }
  })
  // Calls counted by an earlier test are cleared, since the last test expects none at all.
  vi.spyOn($prompt, 'error').mockClear().mockResolvedValue()
})

async function open(query: Record<string, string> = { projectId: '7' }) {
  let tree!: ReturnType<typeof useTreeContext>
  const view = openTestPage(
    {
      setup() {
        tree = useTreeContext(KEY, readTreeQuery)
        return () => null
      },
    },
    query,
  )
  await flushPromises()
  // Read anew at each call, as the tree changes after it was opened.
  const shown = () => [tree.page.data.clan.id, tree.memberId.value]
  return { ...tree, shown, view }
}

test.each([
  ['the lineage last chosen', { projectId: 7, clanId: 3 }, { projectId: '7' }, 3, 30],
  ['not that of another family', { projectId: 8, clanId: 3 }, { projectId: '7' }, OWN, 10],
  ['not one that is gone', { projectId: 7, clanId: CLOSED }, { projectId: '7' }, OWN, 10],
  ['a lineage that was linked to without its family', { projectId: 7, clanId: 3 }, { clanId: '4' }, 4, 40],
  [
    'the lineage of a member that was linked to',
    { projectId: 7, clanId: 3 },
    { projectId: '7', clanId: '4', memberId: '41' },
    4,
    41,
  ],
  ['the own lineage of a member', { projectId: 7, clanId: 3 }, { projectId: '7', memberId: '50' }, 5, 50],
])('opens %s', async (_, last, query: Record<string, string>, clan, member) => {
  $cache.set(KEY, last)
  const { shown } = await open(query)
  expect(shown()).toEqual([clan, member])
  // A link leaves the remembered lineage as it was. One that the server refuses is forgotten, so
  // that the next visit does not try it again.
  expect($cache.get(KEY)).toEqual(last.clanId === CLOSED ? undefined : last)
})

test('remembers a chosen lineage once it is there, and none that a picked member belongs to', async () => {
  const { shown, bindSearch, onChangeClan } = await open()
  vi.spyOn($navigate, 'nav').mockImplementation(() => void pages.push({} as Page))
  // Not awaited here, because the member is picked only after the search page has opened.
  void bindSearch()
  await flushPromises()
  events.emit('clan-member-selected', { id: 55, clanId: 5, name: '', fullName: '', generation: 1, status: 0 })
  pages.pop()
  await flushPromises()
  expect(shown()).toEqual([5, 55])
  expect($cache.get(KEY)).toBeUndefined()

  await onChangeClan({ id: 3 })
  await onChangeClan({ id: CLOSED })
  // The refused lineage 9 has not replaced 3, which loaded before it.
  expect($cache.get(KEY)).toEqual({ projectId: 7, clanId: 3 })
  expect($prompt.error).toHaveBeenCalledWith('谱系不存在')
})

test('a refusal after the user has left closes no other page', async () => {
  const { onChangeClan, view } = await open()
  void onChangeClan({ id: CLOSED })
  // Another page takes the tree's place while the request is still under way, so the refusal
  // arrives when the tree is gone.
  pages.splice(0, 1, {} as Page)
  view.unmount()
  await flushPromises()
  expect($prompt.error).not.toHaveBeenCalled()
})
