import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { usePagedList } from '@/composables/usePagedList'
import { callHook, pages } from '@/platform/pages'
import type { ApiReply, PageReply } from '@/types/common'
import type { SurnameContentGroup } from '@/types/surname'
import { $prompt } from '@/utils'
import { openTestPage } from '../../../../tests/page'
import ContentList from './content-list.vue'

const scrolled = vi.fn()
beforeEach(() => {
  scrolled.mockClear()
  Element.prototype.scrollIntoView = scrolled
  // Nothing comes into view by itself.
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      observe() {}
      disconnect() {}
    },
  )
})
afterEach(() => vi.unstubAllGlobals())

const LAST = 4

/** Opens a list whose mark stands on the given page, and asks for it. The second page may be refused at first. */
async function resume(markedPage: number, refusals = 0) {
  const toast = vi.spyOn($prompt, 'toast').mockClear()
  const load = vi.fn(async (pageIndex: number): Promise<ApiReply<PageReply<SurnameContentGroup>>> => {
    if (pageIndex === 2 && refusals-- > 0) return { msg: 0, msbox: '请稍后再试' }
    const row = {
      id: pageIndex,
      title: `第${pageIndex}篇`,
      description: '',
      isRead: pageIndex === markedPage,
    }
    const group = { name: `第${pageIndex}组`, children: [row] } as SurnameContentGroup
    return { msg: 1, data: { list: [group], hasNext: pageIndex < LAST } }
  })
  const page = openTestPage({
    components: { ContentList },
    setup: () => ({ source: usePagedList(load) }),
    template: '<ContentList :source="source" :surname-id="1" />',
  })
  await flushPromises()
  if (refusals) {
    await page.get('.resume').trigger('click')
    await vi.waitFor(() => expect(toast).toHaveBeenCalledWith('请稍后再试'))
    await flushPromises()
  }
  await page.get('.resume').trigger('click')
  await vi.waitFor(() => expect(page.find('.resume').exists()).toBe(false))
  return { pages: load.mock.calls.length, scrolled: scrolled.mock.calls.length, toasts: toast.mock.calls }
}

test('whoever reads on is led to the mark, on whichever page it stands', async () => {
  expect(await resume(3)).toMatchObject({ scrolled: 1, toasts: [] })
  expect(await resume(0)).toMatchObject({ pages: LAST, scrolled: 1, toasts: [['还没有阅读记录']] })
})

test('whoever has read on since the list came is led to where they stopped', async () => {
  let read = 0
  const group = () => ({
    name: '源流',
    children: [1, 2].map(id => ({ id, title: `${id}`, description: '', isRead: id === read })),
  })
  const load = async () => ({
    msg: 1 as const,
    data: { list: [group() as SurnameContentGroup], hasNext: false },
  })
  const page = openTestPage({
    components: { ContentList },
    setup: () => ({ source: usePagedList(load) }),
    template: '<ContentList :source="source" :surname-id="1" />',
  })
  await flushPromises()
  read = 2
  callHook(pages.at(-1)!, 'hide')
  await page.get('.resume').trigger('click')
  await vi.waitFor(() => expect(scrolled).toHaveBeenCalledTimes(1))
  expect(page.get('.mark + *').text()).toContain('2')
})

test('a page that was refused is asked for again with the next tap', async () => {
  expect(await resume(3, 1)).toMatchObject({ scrolled: 1, toasts: [['请稍后再试']] })
})
