import { beforeEach, expect, test, vi } from 'vitest'
import * as history from '@/platform/history'
import * as stack from '@/platform/pages'
import { $navigate } from './navigate'

// The tests' setup has loaded the real stack already.
vi.hoisted(() => vi.resetModules())
vi.mock('@/platform/history', () => ({ openPage: vi.fn(), backPages: vi.fn() }))
vi.mock('@/platform/pages', () => ({ stackDepth: vi.fn() }))

const { openPage, backPages } = vi.mocked(history)
const { stackDepth } = vi.mocked(stack)
const HOME = [['/pages/index/index', 'relaunch']]

beforeEach(() => {
  vi.clearAllMocks()
  openPage.mockResolvedValue()
})

test.each([
  ['one page of two', 2, [], [[1]], []],
  ['the only page', 1, [], [], HOME],
  ['two pages of three', 3, [2], [[2]], []],
  ['two pages of two', 2, [2], [], HOME],
  ['a number of pages in a record', 3, [{ delta: 2 }], [[2]], []],
  ['a record without a number', 3, [{}], [], HOME],
] as [string, number, Parameters<typeof $navigate.back>, unknown, unknown][])(
  'goes back: %s',
  async (_, depth, given, closed, opened) => {
    stackDepth.mockReturnValue(depth)
    await $navigate.back(...given)
    expect(backPages.mock.calls).toEqual(closed)
    expect(openPage.mock.calls).toEqual(opened)
  },
)

test('a second tap on the way back closes nothing more', async () => {
  stackDepth.mockReturnValue(2)
  let closed!: () => void
  backPages.mockReturnValueOnce(new Promise(resolve => (closed = resolve)))
  const taps = [$navigate.back(), $navigate.back()]
  closed()
  await Promise.all(taps)
  expect(backPages).toHaveBeenCalledOnce()
  await $navigate.back()
  expect(backPages).toHaveBeenCalledTimes(2)
  expect(openPage).not.toHaveBeenCalled()
})

test('tells the caller what became of a move, or the log when nobody asks', async () => {
  const success = vi.fn()
  const fail = vi.fn()
  $navigate.nav({ url: '/clan/index?id=5', success, fail })
  await vi.waitFor(() => expect(success).toHaveBeenCalled())
  openPage.mockRejectedValue(new Error('no such page'))
  $navigate.nav({ url: '/clan/index?id=5', success, fail })
  await vi.waitFor(() => expect(fail).toHaveBeenCalledOnce())
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  $navigate.nav('/clan/index?id=5')
  await vi.waitFor(() => expect(log).toHaveBeenCalledOnce())
  expect(success).toHaveBeenCalledOnce()
})

test('only a main page opens as a tab', async () => {
  const fail = vi.fn()
  $navigate.tab({ url: '/clan/index?id=5', fail })
  await vi.waitFor(() => expect(fail).toHaveBeenCalled())
  expect(openPage).not.toHaveBeenCalled()
  $navigate.tab('mine/index')
  expect(openPage).toHaveBeenCalledWith('mine/index', 'relaunch')
})
