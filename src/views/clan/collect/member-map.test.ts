/*
 * Checks the page that draws a household's members, mostly where its picture and the server's
 * records have drifted apart. The tests start with open, which signs in, stubs the dialogs, mounts
 * the page and returns once names are drawn. Changes are then made behind the page's back, through
 * the API or in the server's records, and an event, a tap or the show hook lets the page find out.
 */
import { enableAutoUnmount, flushPromises } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { households } from '@server/areas/clan/collect/records'
import { people } from '@server/sample/people'
import { api } from '@/api'
import HAppShare from '@/components/h-app-share/h-app-share.vue'
import { callHook, pages, type Page } from '@/platform/pages'
import { $navigate, $prompt, events } from '@/utils'
import { signInAs, useLocalServer } from '../../../../tests/local'
import { openTestPage } from '../../../../tests/page'
import MemberMap from './member-map.vue'

const server = useLocalServer()
enableAutoUnmount(afterEach)
afterEach(() => void pages.splice(0))
// The simulated browser does not scroll.
Element.prototype.scrollTo = () => {}

/** A sample household, for the relative who registered it. */
async function open(familyId: string, { id }: { id: number }) {
  signInAs(server, id)
  // Answers yes to any question, so no step waits for a person.
  vi.spyOn($prompt, 'modal').mockResolvedValue({ confirm: true, cancel: false, errMsg: '' })
  vi.spyOn($prompt, 'success').mockImplementation(() => {})
  const view = openTestPage(MemberMap, { familyId })
  const names = () => view.findAll('.person strong').map(name => name.text())
  await vi.waitFor(() => expect(names()).not.toEqual([]))
  // submit looks the button up anew at each call, and despite the ! it gives undefined when there
  // is none, which the test of a household in the tree relies on.
  return { view, names, submit: () => view.findAll('button').find(one => one.text().includes('提交审核'))! }
}

test('nobody is moved on a drawing from before the last change', async () => {
  const { names } = await open('1', people.chenJianguo)
  const before = names()
  events.emit('collect-member-change', 1)
  // One tick is enough for the old drawing to go; the new one needs a reply from the server and is
  // waited for below.
  await nextTick()
  expect(names()).toEqual([])
  await vi.waitFor(() => expect(names()).toEqual(before))
})

test('a household that somebody else has submitted meanwhile shows so', async () => {
  const { view, submit } = await open('1', people.chenJianguo)
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  // Finishing through the API bypasses the page, which therefore still offers to invite until the
  // tap.
  await api.clanCollect.family.finish(1)
  expect(view.text()).toContain('邀请编辑')
  await submit().trigger('click')
  await vi.waitFor(() => expect(view.text()).not.toContain('邀请编辑'))
  expect(toast).toHaveBeenCalledWith('已提交的家庭无法修改')
})

test('nobody is sent a link that would not open, as while the disk is full', async () => {
  // Writing to a frozen object throws in strict code, so the server cannot change this household's
  // record.
  Object.freeze(server.db(households).get(18))
  const { view } = await open('18', people.chenXiaolan)
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  await view.get('.invite').trigger('click')
  expect(toast).toHaveBeenCalledWith('暂时无法邀请，请稍后再试')
  expect(view.findComponent(HAppShare).exists()).toBe(false)
})

test('a late submission leaves the page that the user has gone to', async () => {
  const { submit } = await open('16', people.chenXiaolan)
  const redirect = vi.spyOn($navigate, 'redirect').mockImplementation(() => {})
  const own = pages[0]!
  await submit().trigger('click')
  // Another page is now on top while the submission is under way. The redirect has to wait until
  // the form's own page is on top again and gets its show hook.
  pages.push({ hooks: {}, path: '/mine/index' } as Page)
  await vi.waitFor(() => expect($prompt.success).toHaveBeenCalled())
  await flushPromises()
  expect(redirect).not.toHaveBeenCalled()
  pages.pop()
  callHook(own, 'show')
  await vi.waitFor(() => expect(redirect).toHaveBeenCalledWith('/clan/collect/family?projectId=1'))
})

test('a household in the tree offers managers to change it there, until its head is taken out', async () => {
  const { view, submit } = await open('5', people.chenXiaolan)
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  const tap = () => view.find('.person').trigger('click')
  expect(submit()).toBeUndefined()
  await tap()
  expect(toast).toHaveBeenCalledWith('该家庭已关联到族谱，请在树谱中修改')

  const nav = vi.spyOn($navigate, 'nav').mockResolvedValue(undefined as never)
  await view
    .findAll('button')
    .find(one => one.text().includes('在树谱中修改'))!
    .trigger('click')
  const { memberId } = (await api.clanCollect.family.get(5, true)).data!
  expect(nav).toHaveBeenCalledWith(`/clan/tree/index?projectId=1&clanId=1&memberId=${memberId}`)

  // Without memberId the household is no longer tied to the tree. The page learns this at its next
  // show, and the submit button comes back.
  delete server.db(households).get(5)!.memberId
  callHook(pages[0]!, 'show')
  await vi.waitFor(() => expect(submit()).toBeDefined())
  // Forgets the refusal of the first tap, which would otherwise fail the check after the second.
  toast.mockClear()
  await tap()
  expect(toast).not.toHaveBeenCalled()
  await vi.waitFor(() => expect(view.text()).toContain('添加儿子'))
})
