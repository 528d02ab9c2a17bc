/*
 * Mounts the scrolling list of worship lines under fake timers, with the `scroll` request mocked.
 * Each remark is a single character, so the text on screen reads as a string of remarks in order.
 * The replies also carry a `start`, which the next request has to send back.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import type { WorshipLog } from '@/types/sacrifice'
import SacrificeScroll from './sacrifice-scroll.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const line = (remark: string) => ({ nickName: '阿明', memberName: '', remark }) as WorshipLog
const reply = (remarks: string, start: number) => ({
  msg: 1 as const,
  data: { list: [...remarks].map(line), start },
})

test('new lines come one after the other, and nothing goes on once the scene is left', async () => {
  const scroll = vi.spyOn(api.sacrifice.log, 'scroll').mockResolvedValue(reply('甲乙', 2))
  const view = mount(SacrificeScroll, { props: { target: { tombId: 5 } } })
  await flushPromises()
  // The remark is the last character of a line, so `at(-1)` skips whatever stands before it, such
  // as the name.
  const shown = () =>
    view
      .findAll('.line')
      .map(found => found.text().at(-1))
      .join('')
  expect(shown()).toBe('甲乙')

  scroll.mockResolvedValue(reply('丙丁', 4))
  // After a minute the list asks again from 2, the `start` of the first reply.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(scroll).toHaveBeenLastCalledWith({ tombId: 5, start: 2, end: 0, pageSize: 10 })
  await vi.advanceTimersByTimeAsync(2000)
  expect(shown()).toBe('甲乙丙')
  await vi.advanceTimersByTimeAsync(2000)
  expect(shown()).toBe('甲乙丙丁')

  // Nothing new keeps the place.
  scroll.mockResolvedValue(reply('', 0))
  // The empty reply says start 0, yet the last request still asks from 4.
  await vi.advanceTimersByTimeAsync(120_000)
  expect(scroll).toHaveBeenLastCalledWith({ tombId: 5, start: 4, end: 0, pageSize: 10 })

  const calls = scroll.mock.calls.length
  view.unmount()
  await vi.advanceTimersByTimeAsync(300_000)
  expect(scroll).toHaveBeenCalledTimes(calls)
})
