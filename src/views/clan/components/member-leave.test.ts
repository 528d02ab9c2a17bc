/*
 * Provides the form's page under PAGE to a bare component, so that useLeave takes it for its own,
 * and checks that it goes back only while that page is on top.
 */
import { mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { PAGE, pages, type Page } from '@/platform/pages'
import { $navigate } from '@/utils'
import { useLeave } from './member-leave'

afterEach(() => void pages.splice(0))

test('a form that was left while it was sent does not close the page below', async () => {
  const back = vi.spyOn($navigate, 'back').mockResolvedValue()
  const [tree, form] = [{ key: 'tree' }, { key: 'form' }] as [Page, Page]
  pages.push(tree, form)
  let leave = async () => {}
  mount(
    { setup: () => ((leave = useLeave()), () => null) },
    { global: { provide: { [PAGE as symbol]: form } } },
  )

  await leave()
  expect(back).toHaveBeenCalledOnce()
  pages.pop()
  await leave()
  // Still one call: the tree is on top now.
  expect(back).toHaveBeenCalledOnce()
})
