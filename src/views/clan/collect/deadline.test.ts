/*
 * Opens three pages of one household after its campaign's deadline, first as a manager and then as
 * the relative who registered it. The manager has to reach the page's button without being sent
 * away, while the relative has to land on the page that says it is over. Both visits share one
 * mock, so the manager's check must come before the second sign-in.
 */
import { enableAutoUnmount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import type { Component } from 'vue'
import { campaigns } from '@server/areas/clan/collect/records'
import { people } from '@server/sample/people'
import { pages, type PageQuery } from '@/platform/pages'
import { $navigate } from '@/utils'
import { signInAs, useLocalServer } from '../../../../tests/local'
import { openTestPage } from '../../../../tests/page'
import FamilyCreate from './family-create.vue'
import MemberEdit from './member-edit.vue'
import MemberMap from './member-map.vue'

const server = useLocalServer()
enableAutoUnmount(afterEach)
// Splicing empties the shared array in place, so no page of one case is left for the next.
afterEach(() => void pages.splice(0))
// The simulated browser does not scroll.
Element.prototype.scrollTo = () => {}

test.each<[string, Component, PageQuery, string]>([
  ['registration', FamilyCreate, { projectId: '1', id: '1' }, '保存'],
  ['tree', MemberMap, { familyId: '1' }, '提交审核'],
  ['member', MemberEdit, { projectId: '1', clanId: '1', id: '1' }, '保存信息'],
])('after the deadline a household’s %s opens to its manager only', async (_name, page, query, button) => {
  server.db(campaigns).get(1)!.endTime = '2001-01-01'
  // Stands for both launch and redirect, so it does not matter which of them a page leaves with.
  const leave = vi.fn<(target: unknown) => void>()
  vi.spyOn($navigate, 'launch').mockImplementation(leave)
  vi.spyOn($navigate, 'redirect').mockImplementation(leave)
  signInAs(server, people.chenXiaolan.id)
  const view = openTestPage(page, query)
  await vi.waitFor(() => expect(view.text()).toContain(button))
  expect(leave).not.toHaveBeenCalled()

  // The relative who registered the household.
  signInAs(server, people.chenJianguo.id)
  openTestPage(page, query)
  await vi.waitFor(() => expect(leave).toHaveBeenCalledWith('/clan/collect/over?projectId=1'))
})
