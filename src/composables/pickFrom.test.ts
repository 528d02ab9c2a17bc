import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { pages, type Page } from '@/platform/pages'
import type { MemberSearchResult } from '@/types/member'
import { events } from '@/utils/events'
import { $navigate, type NavigateOptions } from '@/utils/navigate'
import { pickFrom } from './pickFrom'

const member = (id: number) => ({ id }) as MemberSearchResult
const back = async () => {
  pages.pop()
  await flushPromises()
}

/** Opens the picker and tells what has been heard from it so far. */
async function pick() {
  const heard = vi.fn()
  void pickFrom('/clan/member/select?projectId=1', 'clan-member-selected').then(heard)
  await flushPromises()
  return heard
}

beforeEach(() => {
  pages.splice(0, pages.length, {} as Page)
  vi.spyOn($navigate, 'nav').mockImplementation(target => {
    pages.push({} as Page)
    ;(target as NavigateOptions).complete?.()
  })
})

test('hears the answer meant for it once the user is back', async () => {
  const outer = await pick()
  const inner = await pick()
  events.emit('clan-member-selected', member(1))
  await back()
  expect(inner.mock.calls).toEqual([[member(1)]])
  expect(outer).not.toHaveBeenCalled()
  events.emit('clan-member-selected', member(2))
  await back()
  expect(outer.mock.calls).toEqual([[member(2)]])
})

test('whoever comes back without an answer, or never gets there, has picked nothing', async () => {
  const first = await pick()
  await back()
  events.emit('clan-member-selected', member(1))
  expect(first.mock.calls).toEqual([[undefined]])

  vi.mocked($navigate.nav).mockImplementation(target => (target as NavigateOptions).complete?.())
  const second = await pick()
  expect(second.mock.calls).toEqual([[undefined]])
})
