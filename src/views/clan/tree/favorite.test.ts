/*
 * Runs the tree page against the local server and changes one member's mark in two places, the
 * relation dialog and the member sheet. After either change the member is tapped again, and the
 * dialog's star must show the latest state whichever of the two set it.
 */
import { enableAutoUnmount, flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { pages } from '@/platform/pages'
import { $cache } from '@/utils'
import { signInSample, useLocalServer } from '../../../../tests/local'
import { openTestPage } from '../../../../tests/page'
import Tree from './index.vue'

enableAutoUnmount(afterEach)
const server = useLocalServer()

beforeEach(() => {
  setActivePinia(createPinia())
  $cache.clear()
  pages.splice(0)
  signInSample(server)
})

test("the dialog's star knows what was marked in it before, and in the member sheet", async () => {
  const tree = openTestPage(Tree, { projectId: '1' })
  await vi.waitFor(() => expect(tree.find('.tree-person.chosen').exists()).toBe(true))

  // Somebody not yet chosen, so that the first tap has to move the tree.
  const name = tree.get('.tree-person:not(.chosen) .name').text()
  const tap = async () => {
    const card = tree.findAll('.tree-person').find(person => person.text().includes(name))!
    await card.trigger('click')
    await vi.waitFor(() => expect(tree.get('.tree-person.chosen').text()).toContain(name))
    await flushPromises()
  }
  // Looked up anew on each use, since a reload may replace the element.
  const star = () => tree.get('.relation-modal .star')
  const lit = () => star().attributes('aria-pressed')

  // The tap loads the tree anew around the card.
  await tap()
  expect(lit()).toBe('false')
  await star().trigger('click')
  await vi.waitFor(() => expect(lit()).toBe('true'))
  await tap()
  expect(lit()).toBe('true')

  await tree.get('.relation-modal .portrait').trigger('click')
  await vi.waitFor(() => expect(tree.get('.h-member .star').text()).toBe('取消收藏'))
  await tree.get('.h-member .star').trigger('click')
  await vi.waitFor(() => expect(tree.get('.h-member .star').text()).toBe('加入收藏'))
  // The sheet took the mark away, and the dialog has to follow.
  await tap()
  expect(lit()).toBe('false')
})
