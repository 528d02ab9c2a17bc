/*
 * Opens the page against a mocked `api.surname.check` and watches two effects, the path given to
 * `$navigate.launch` and the cached `surname-init-modal`. The first test runs one reply per row.
 * The second holds the reply back under fake timers, so it decides when each answer arrives.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { api } from '@/api'
import { callHook, pages } from '@/platform/pages'
import { $cache } from '@/utils/cache'
import { $navigate } from '@/utils/navigate'
import { openTestPage } from '../../../../tests/page'
import Mobrin from './index.vue'

const HOME = '/pages/index/index'
const launch = vi.fn()

beforeEach(() => {
  launch.mockReset()
  vi.spyOn($navigate, 'launch').mockImplementation(launch)
  // The cache outlives a test, so the 1 left by the first row would otherwise fail the rows that
  // expect undefined.
  $cache.remove('surname-init-modal')
})

function open() {
  openTestPage(Mobrin)
  return pages.at(-1)!
}

test.each([
  [{ msg: 1, data: { id: 7, isNew: true, isDefault: true } }, '/surname/v2/index?id=7', 1],
  [{ msg: 1, data: { id: 8, isNew: false, isDefault: false } }, '/surname/index?id=8', undefined],
  [{ msg: 1, data: null }, HOME, undefined],
  [{ msg: 0, msbox: '查询失败' }, HOME, undefined],
  [new Error('offline'), HOME, undefined],
])('after %o it opens %s', async (reply, path, ask) => {
  vi.spyOn(api.surname, 'check').mockImplementation(async () => {
    if (reply instanceof Error) throw reply
    return reply as never
  })
  open()
  await flushPromises()
  expect(launch.mock.calls).toEqual([[path]])
  expect($cache.get('surname-init-modal')).toBe(ask)
})

test('waits eight seconds for an answer, and never calls back a user who has gone on', async () => {
  vi.useFakeTimers()
  let answer: (reply: never) => void = () => {}
  vi.spyOn(api.surname, 'check').mockImplementation(() => new Promise(resolve => (answer = resolve)))
  const hall = { msg: 1, data: { id: 7, isNew: true, isDefault: true } } as never

  open()
  await vi.advanceTimersByTimeAsync(7999)
  expect(launch).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(launch.mock.calls).toEqual([[HOME]])
  // The wait has already ended at HOME, so this late answer must neither launch again nor set the
  // cache, as the checks below show.
  answer(hall)

  open()
  pages.pop()
  answer(hall)
  await vi.advanceTimersByTimeAsync(9000)
  vi.useRealTimers()
  // The one call is still HOME from the first opening; the page popped before its answer added
  // none.
  expect(launch).toHaveBeenCalledOnce()
  expect($cache.get('surname-init-modal')).toBeUndefined()

  // A message has opened another page.
  const page = open()
  openTestPage({ render: () => null })
  answer(hall)
  await flushPromises()
  expect(launch).toHaveBeenCalledOnce()
  pages.pop()
  // The answer came while the page was covered, so its launch is held until the page is shown
  // again.
  callHook(page, 'show')
  await flushPromises()
  expect(launch).toHaveBeenLastCalledWith('/surname/v2/index?id=7')
})
