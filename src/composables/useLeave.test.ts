import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, onTestFinished, test, vi, type MockInstance } from 'vitest'
import { callHook, PAGE, pages, type Page } from '@/platform/pages'
import { events } from '@/utils/events'
import { $navigate } from '@/utils/navigate'
import { useLeave } from './useLeave'

enableAutoUnmount(afterEach)

let back: MockInstance<typeof $navigate.back>

/** A form on top of the stack; gives what closes it. */
function open() {
  const page = { hooks: {}, called: {} } as Page
  pages.push(page)
  let leave!: () => Promise<void>
  mount(
    { setup: () => ((leave = useLeave()), () => null) },
    { global: { provide: { [PAGE as symbol]: page } } },
  )
  return leave
}

beforeEach(() => {
  pages.splice(0, pages.length, {} as Page)
  back = vi.spyOn($navigate, 'back').mockImplementation(async () => void pages.pop())
})

test('a form that is done closes, once it is seen', async () => {
  await open()()
  expect(pages).toHaveLength(1)
  const leave = open()
  const page = pages.at(-1)!
  pages.push({} as Page)
  void leave()
  await flushPromises()
  expect(back).toHaveBeenCalledTimes(1)
  pages.pop()
  callHook(page, 'show')
  await flushPromises()
  expect(back).toHaveBeenCalledTimes(2)
  expect(pages).toHaveLength(1)
})

test('whoever has left the form stays where they are, and sees what it has changed', async () => {
  const read = vi.fn()
  onTestFinished(events.on('answer-lost', read))
  await open()()
  expect(read).not.toHaveBeenCalled()
  back.mockClear()
  const leave = open()
  pages.pop()
  void leave()
  await flushPromises()
  expect(back).not.toHaveBeenCalled()
  expect(read).toHaveBeenCalledTimes(1)
})
