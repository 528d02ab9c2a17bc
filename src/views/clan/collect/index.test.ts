/*
 * Drives the table of households through sorting, choosing a row, paging and coming back, and
 * checks that its headings and rows still agree. Replies that the sample data would not give are
 * mocked once, so the search after them reaches the local server again. Returning to the page is
 * simulated by calling its show hook.
 */
import { flushPromises } from '@vue/test-utils'
import { people } from '@server/sample/people'
import { expect, test, vi } from 'vitest'
import { api } from '@/api'
import { callHook, topPage } from '@/platform/pages'
import { $prompt } from '@/utils'
import { signInAs, useLocalServer } from '../../../../tests/local'
import { openTestPage } from '../../../../tests/page'
import Index from './index.vue'

const server = useLocalServer()

test('the table says what it shows, also after a refused step and a look at a household', async () => {
  signInAs(server, people.chenXiaolan.id)
  const toast = vi.spyOn($prompt, 'toast').mockImplementation(() => {})
  const view = openTestPage(Index, { projectId: '1', adminId: '1' })
  const button = (text: string) => view.findAll('button').find(one => one.text().includes(text))!
  const heads = () => view.findAll('.name').map(name => name.text())
  await vi.waitFor(() => expect(heads()).toHaveLength(16))

  await view.find('tbody').trigger('click')
  expect(button('联系户主')).toBeDefined()
  // A msg of 0 is a refusal. The rows stay in their old order, so no column may claim to be
  // sorted; the same click further down then succeeds.
  vi.spyOn(api.clanCollect.family, 'search').mockResolvedValueOnce({ msg: 0, msbox: '稍后再试' })
  await button('人数').trigger('click')
  await flushPromises()
  await vi.waitFor(() => expect(toast).toHaveBeenCalledWith('稍后再试'))
  await flushPromises()
  expect(view.find('[aria-sort]').exists()).toBe(false)

  await button('人数').trigger('click')
  await vi.waitFor(() => expect(heads()[0]).toBe('陈国梁'))
  // This button had appeared with the chosen row, so its absence shows that sorting drops the
  // choice.
  expect(button('联系户主')).toBeUndefined()

  // Coming back from a household keeps the order and the collector.
  callHook(topPage()!, 'show')
  await flushPromises()
  expect(button('陈晓峰')).toBeDefined()
  expect(view.find('[aria-sort]').attributes('aria-sort')).toBe('descending')
})

test('the next page of the table begins at its top, and who finds it gone later comes back to the last one', async () => {
  // The mock's contexts hold the element of each call, which proves that the table itself was
  // scrolled to, and just once.
  const toTop = (Element.prototype.scrollIntoView = vi.fn())
  signInAs(server, people.chenXiaolan.id)
  const view = openTestPage(Index, { projectId: '1' })
  const heads = () => view.findAll('.name').length
  await vi.waitFor(() => expect(heads()).toBe(20))
  await view
    .findAll('button')
    .find(one => one.text() === '下一页')!
    .trigger('click')
  await vi.waitFor(() => expect(heads()).toBeLessThan(20))
  expect(toTop.mock.contexts).toEqual([view.get('.table').element])

  // An empty reply with totalPages 1, as if the list had shrunk while page 2 was open. The view
  // has to search again for page 1, whose 20 rows come from the local server.
  const data = { list: [], total: 0, hasNext: false, totalPages: 1 }
  vi.spyOn(api.clanCollect.family, 'search').mockResolvedValueOnce({ msg: 1, data })
  callHook(topPage()!, 'show')
  await vi.waitFor(() => expect(heads()).toBe(20))
  expect(view.get('[aria-label=页码]').attributes('placeholder')).toBe('1')
})
