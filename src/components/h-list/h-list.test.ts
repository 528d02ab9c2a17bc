import { mount } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import type { PagedList } from '@/composables/usePagedList'
import HList from './h-list.vue'

afterEach(() => vi.unstubAllGlobals())

const numbers = (length: number) => Array.from({ length }, (_, i) => i)

/** Shows a list to somebody who comes near its end only when told to. */
function show(source: number[] | PagedList<number>) {
  let drawn = 0
  let reach = () => {}
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(tell: (entries: { isIntersecting: boolean }[]) => void) {
        reach = () => tell([{ isIntersecting: true }])
      }
      observe() {}
      disconnect() {
        reach = () => {}
      }
    },
  )
  const view = mount(HList<number>, {
    props: { source },
    slots: { default: ({ list }: { list: number[] }) => void (drawn = list.length) },
  })
  return {
    view,
    drawn: () => drawn,
    async toEnd() {
      reach()
      await nextTick()
    },
  }
}

test('a long list is drawn part by part, and a search begins at its top again', async () => {
  const { view, drawn, toEnd } = show(numbers(150))
  expect(drawn()).toBe(60)
  await toEnd()
  await toEnd()
  expect(drawn()).toBe(150)
  expect(view.text()).toContain('没有更多了')

  await view.setProps({ source: numbers(3) })
  expect(drawn()).toBe(3)
  await view.setProps({ source: numbers(150) })
  expect(drawn()).toBe(60)
  await view.setProps({ source: [] })
  expect(view.text()).toBe('暂无数据')
})

test('the next page is asked for once all rows that came are drawn', async () => {
  const next = vi.fn(async () => {})
  const { drawn, toEnd } = show({ list: numbers(100), state: 'more', next } as unknown as PagedList<number>)
  await toEnd()
  expect(drawn()).toBe(100)
  expect(next).not.toHaveBeenCalled()
  await toEnd()
  expect(next).toHaveBeenCalledOnce()
})
